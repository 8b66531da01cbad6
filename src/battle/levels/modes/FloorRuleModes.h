// The activity rules in which each floor offers several levels at once.
#pragma once

#include "battle/levels/modes/RewardingActivityPlayMode.h"

namespace Tolvane::Mirel::Playmode {

class FloorRuleMode : public RewardingActivityPlayMode {
 public:
  int GetFloor() const override { return Record().Floor(); }

 protected:
  int MonsterLevel() const override;  // the floor's
};

// The player assigns one of the floor's buffs to a level. One win opens the reward, and the reward the next floor.
class Rule1ActivityPlayMode : public FloorRuleMode {
 public:
  ActionResult CanGetReward(int r5RoundType) const override;
  ActionResult CanGotoNextFloor(int r5RoundType) const override;
  void OnLoadOutBegin() override;

 private:
  ActionResult NeedPassedLevel(bool isRewardTaken) const;
};

// Each win of a buff level adds a layer of its buff. The reward and the next floor need a win of every boss level.
class Rule3ActivityPlayMode : public FloorRuleMode {
 public:
  Rule3ActivityPlayMode() { RuleType = ActivityPlayModeRuleType::rule3; }

  bool isBuffLevel(int64_t levelID) const;  // of the current floor
  ActionResult CanGetReward(int r5RoundType) const override;
  ActionResult CanGotoNextFloor(int r5RoundType) const override { return CanGetReward(r5RoundType); }
  void GenerateBuffLoot(const actionmod::ExtraInfo& extraInfo);

 protected:
  int CountBuffs() const override;
  void OnWinReply(const actionmod::ExtraInfo& extraInfo) override { GenerateBuffLoot(extraInfo); }
  std::vector<Request> BuildRewardMsgList() override;
};

}  // namespace Tolvane::Mirel::Playmode
