#include "core/FileTemplate.h"

#include "core/GameApp.h"
#include "engine/base/Text.h"

namespace Tolvane {

std::string FileTemplate::Format(int type, const std::string& content, int indent) const {
  constexpr const char* kTags[] = {"[DEBUG]", "[INFO]", "[WARN]", "[ERROR]", "[FATAL]"};
  bool tagged = type >= 0 && type < static_cast<int>(std::size(kTags));
  return (tagged ? kTags[type] : "") + Time() + Indent(content, indent);
}

std::string FileTemplate::Indent(const std::string& content, int level) const {
  return std::string(static_cast<size_t>(std::max(0, level)), '\t') + content;
}

std::string FileTemplate::Time() const {
  return fmt::format(" [{}:{}] ", engine::Text::Of(static_cast<float>(engine::Time::Now())), GameApp::curFrame());
}

}  // namespace Tolvane
