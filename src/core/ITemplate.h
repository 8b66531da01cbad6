// How the lines of a trace look in one kind of output.
#pragma once

#include <string>

namespace Tolvane {

class ITemplate {
 public:
  virtual ~ITemplate() = default;
  std::string Format(int type, const std::string& content, int indent) const;  // type: 0 debug to 4 fatal
  virtual std::string Time() const = 0;
  virtual std::string Color(const std::string& content, int color) const = 0;
  virtual std::string Bold(const std::string& content) const = 0;
  virtual std::string Italic(const std::string& content) const = 0;
  virtual std::string Indent(const std::string& content, int level) const = 0;
  virtual std::string LineEnd() const = 0;
};

}  // namespace Tolvane
