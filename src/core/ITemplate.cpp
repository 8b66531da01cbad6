#include "core/ITemplate.h"

namespace Tolvane {

std::string ITemplate::Format(int type, const std::string& content, int indent) const {
  constexpr const char* kTags[] = {"[DEBUG]", "[INFO]", "[WARN]", "[ERROR]", "[FATAL]"};
  bool tagged = type >= 0 && type < static_cast<int>(std::size(kTags));
  return (tagged ? kTags[type] : "") + Time() + Indent(content, indent);
}

}  // namespace Tolvane
