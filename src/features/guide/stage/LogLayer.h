// The lines that have been spoken in the current story, to be read again.
// Incomplete: keeps and shows nothing.
#pragma once

#include <string>

namespace Tolvane::Mirel::Guide::Content {

class LogLayer : public engine::Component {
 public:
  void AddLog(const std::string& log) {}
  void ShowOrHide(bool tag) {}
  void SetWidget(int depth) {}  // raises all its widgets, once until it is cleared
  void Clear() {}
  void ClearLog() {}
};

}  // namespace Tolvane::Mirel::Guide::Content
