// The modes of levels that prescribe the team.
// Incomplete: their checks, requests and settlements are those of a story level.
#pragma once

#include "battle/levels/StoryModes.h"

namespace Tolvane::Mirel::Playmode {

class ChallengeMode : public NormalMode {
 protected:
  void Init() override { InitAs(ModeType::challenge); }
};

class ActivityChallengeMode : public NormalMode {
 public:
  ActivityChallengeMode(int64_t baseID, int Serial, int BattleCount, int BattleMaxCount)
      : baseID(baseID), Serial(Serial), BattleCount(BattleCount), BattleMaxCount(BattleMaxCount) {}

  int64_t baseID;
  int Serial, BattleCount, BattleMaxCount;

 protected:
  void Init() override { InitAs(ModeType::activityChallenge); }
};

}  // namespace Tolvane::Mirel::Playmode
