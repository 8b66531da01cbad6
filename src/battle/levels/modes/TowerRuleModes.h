// The activity rules that are played as towers: one level on each floor, and buffs that pile up on the way.
#pragma once

#include "battle/levels/modes/RewardingActivityPlayMode.h"

namespace Tolvane::Mirel::Data::Entity {
struct ClimbData;
}

namespace Tolvane::Mirel::Playmode {

// A tower that the player's record lacks has floor -1, no levels and no reward.
class TowerRuleMode : public RewardingActivityPlayMode {
 public:
  void SetLevel(int levelIndex, int r5RoundType) override;  // also moves the player's record to that floor
  int GetCurrentFloor(int r5RoundType) const override;
  int GetMaxFloor(int r5RoundType) const override;
  ActionResult CanGetReward(int r5RoundType) const override;
  ActionResult CanGotoNextFloor(int r5RoundType) const override;
  void OnLoadOutBegin() override;

 protected:
  virtual Data::Entity::ClimbData* FindTower(int r5RoundType) const = 0;
  const Levels& LevelsOf(int r5RoundType) const override;
};

// One tower.
class Rule4ActivityPlayMode : public TowerRuleMode {
 public:
  Rule4ActivityPlayMode() { RuleType = ActivityPlayModeRuleType::rule4; }

  int64_t GetBuffID() const override { return 0; }
  void GenerateBuffLoot(const actionmod::ExtraInfo& extraInfo);

 protected:
  Data::Entity::ClimbData* FindTower(int r5RoundType) const override;
  int CountBuffs() const override;
  std::vector<Request> BuildRewardMsgList() override;
  void OnRewardReply(const actionmod::ExtraInfo& extraInfo, const std::string&, bool) override {
    GenerateBuffLoot(extraInfo);
  }
};

// Four towers, called rounds. The player also picks the buff that a battle carries.
class Rule5ActivityPlayMode : public TowerRuleMode {
 public:
  Rule5ActivityPlayMode() { RuleType = ActivityPlayModeRuleType::rule5; }

  int64_t GetBuffID() const override { return currentR5BuffID; }
  const Buffs& CurrentLevelBuff(int r5RoundType) const override;
  int CurBattleScore() const override;

 protected:
  Data::Entity::ClimbData* FindTower(int r5RoundType) const override;
  std::vector<Request> BuildRewardMsgList() override;
  void OnRewardReply(const actionmod::ExtraInfo& extraInfo, const std::string& difficult, bool isspecial) override;
};

}  // namespace Tolvane::Mirel::Playmode
