#include "core/FileTemplate.h"

#include "core/GameApp.h"
#include "engine/base/Text.h"

namespace Tolvane {

std::string FileTemplate::Time() const {
  return fmt::format(" [{}:{}] ", engine::Text::Of(static_cast<float>(engine::Time::Now())), GameApp::curFrame());
}

std::string FileTemplate::Indent(const std::string& content, int level) const {
  return std::string(static_cast<size_t>(std::max(0, level)), '\t') + content;
}

}  // namespace Tolvane
