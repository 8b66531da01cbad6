// Traces as plain text: "[WARN] [12.5:300] \t\thit".
#pragma once

#include "core/ITemplate.h"

namespace Tolvane {

class FileTemplate : public ITemplate {
 public:
  std::string Time() const override;  // game time and game frame
  std::string Color(const std::string& content, int color) const override { return content; }
  std::string Bold(const std::string& content) const override { return "[" + content + "]"; }
  std::string Italic(const std::string& content) const override { return content; }
  std::string Indent(const std::string& content, int level) const override;
  std::string LineEnd() const override { return "\n"; }
};

}  // namespace Tolvane
