// The modes of levels that are played again and again.
// Incomplete: their checks, requests and settlements are those of a story level.
#pragma once

#include "battle/levels/StoryModes.h"

namespace Tolvane::Mirel::Playmode {

class DailyMode : public NormalMode {
 protected:
  void Init() override { InitAs(ModeType::daily); }
};

class WeaponDailyMode : public NormalMode {
 public:
  int ChooseMateriaTime = 1;

 protected:
  void Init() override {
    InitAs(ModeType::weaponDaily);
    ChooseMateriaTime = 1;
  }
};

class ActivityProgressLineMode : public NormalMode {
 protected:
  void Init() override { InitAs(ModeType::activityProgressLine); }
};

}  // namespace Tolvane::Mirel::Playmode
