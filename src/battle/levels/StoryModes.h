// The modes of the story line.
#pragma once

#include "battle/levels/BasicPlayMode.h"

namespace Tolvane::Mirel::Playmode {

// The plain mode, from which all but the expedition derive.
class NormalMode : public BasicPlayMode {};

class StoryLineMode : public NormalMode {
 protected:
  void Init() override { InitAs(ModeType::storyline); }
};

// A battle that a lesson starts.
// Incomplete: it has no team, hero body, pre-combat or settlement of its own.
class GuideStoryMode : public NormalMode {
 protected:
  void Init() override {
    modeType = ModeType::guideStory;
    isCheckPreState = false;
  }
};

}  // namespace Tolvane::Mirel::Playmode
