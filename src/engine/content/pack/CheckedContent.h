// A component that knows more of what its template may say than the types of its fields tell.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

class CheckedContent {
 public:
  struct Fault {
    std::string field, what;
  };
  virtual ~CheckedContent() = default;
  virtual std::optional<Fault> ContentFault() const = 0;  // makes the packer refuse the template

 protected:
  // A file of the content that is being packed, such as a table: there is no bundle to read it from yet.
  static std::optional<std::string> ReadContent(std::string_view path);
};

}  // namespace engine
