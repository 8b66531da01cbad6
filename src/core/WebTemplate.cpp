#include "core/WebTemplate.h"

#include "engine/base/Text.h"

namespace Tolvane {

std::string WebTemplate::Time() const {
  return fmt::format(" [{}] ", engine::Text::Of(static_cast<float>(engine::Time::Now())));
}

std::string WebTemplate::Color(const std::string& content, int color) const {
  constexpr const char* kColors[] = {"blue", "yellow", "red"};
  if (color < COLOR_INFO || color > COLOR_ERROR) return content;
  return fmt::format(R"(<font color="{}">{}</font>)", kColors[color - COLOR_INFO], content);
}

std::string WebTemplate::Indent(const std::string& content, int level) const {
  return fmt::format(R"(<span style="text-indent:{}px">{}</span>)", level * 10, content);
}

}  // namespace Tolvane
