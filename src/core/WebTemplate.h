// Traces as a web page.
#pragma once

#include "core/ITemplate.h"

namespace Tolvane {

class WebTemplate : public ITemplate {
 public:
  static constexpr int COLOR_INFO = 1, COLOR_WARNNING = 2, COLOR_ERROR = 3;

  std::string Time() const override;  // game time
  std::string Color(const std::string& content, int color) const override;
  std::string Bold(const std::string& content) const override { return "<b>" + content + "</b>"; }
  std::string Italic(const std::string& content) const override { return "<i>" + content + "</i>"; }
  std::string Indent(const std::string& content, int level) const override;
  std::string LineEnd() const override { return "<br>"; }

  static std::string Info() { return R"(<span class="label label-info">Info</span>)"; }
  static std::string Warnning() { return R"(<span class="label label-warning">Warnning</span>)"; }
  static std::string Error() { return R"(<span class="label label-danger">Error</span>)"; }
};

}  // namespace Tolvane
