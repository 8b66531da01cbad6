// The screen on which a new role spends the first part of the tutorial.
// Incomplete: has no template, and asks for no name.
#pragma once

namespace Tolvane::Mirel::View::Panel {

struct GuideScenePanel {
  static void ShowNewNamePanel() {}  // on the one that is open
};

}  // namespace Tolvane::Mirel::View::Panel
