// The small entry of the stories on the main screen and the chapter map.
// Incomplete: shows nothing.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class StoryMiniPanel : public UIPanelSingle {
 public:
  void ShowNewStoryTips() {}
};

}  // namespace Tolvane::Mirel::View::Panel
