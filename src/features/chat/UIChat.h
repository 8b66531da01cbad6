// The chat window, with its entry on the main screen.
// Incomplete: there is no window, so Open makes none.
#pragma once

namespace Tolvane {

class UIChat : public engine::Component {
 public:
  static Ref<UIChat> GetExisting() { return engine::FindFirst<UIChat>(); }
  static void Open() {}

  void ShowMain() {}
  void HideMain() {}
};

}  // namespace Tolvane
