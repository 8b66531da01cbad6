// The load-in and the settlement of the activity rules 1, 3, 4 and 5.
#pragma once

#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "model/activities/BuffGain.h"
#include "model/bag/DrawResultData.h"

namespace actionmod {
class ExtraInfo;
}

namespace Tolvane::Mirel::Playmode {

// A loss is not reported. A win takes up to four requests, each after the success of the one before:
//
//   the win report -> the server's time -> the floor's reward -> the extra bonus of a tower
class RewardingActivityPlayMode : public BasicActivityPlayMode {
 public:
  std::vector<Request> BuildInitialNetMsgList() override;
  virtual int CurBattleScore() const;  // only rule 5 keeps one

  // Reply handlers, also for screens that claim a reward themselves. Both give the loot to the player.
  void dealGetRuleDataResult(int result, const Data::Entity::LootObjects& loots, const actionmod::ExtraInfo& extraInfo,
                             int mode, const std::string& difficult, bool isspecial);
  void dealGetExtraBonusDataResult(int result, const Data::Entity::LootObjects& loots);

  // What the last win has brought, for the result screens.
  std::vector<DrawResultData> DrawLoot, ExtraWeapon;  // the floor's reward
  std::vector<DrawResultData> ExtraBonus;
  std::vector<int64_t> LootBuff;   // at most one
  std::vector<int> LootBuffLayer;  // the layers that it has gained

 protected:
  // The steps in which the rules differ, in the order of a settlement.
  virtual int CountBuffs() const { return BuffCountBeforeBattle; }
  virtual void OnWinReply(const actionmod::ExtraInfo&) {}
  virtual std::vector<Request> BuildRewardMsgList();
  virtual void OnRewardReply(const actionmod::ExtraInfo&, const std::string& /*difficult*/, bool /*isspecial*/) {}

  Request MakeFloorReward(int floor, int64_t levelID, const std::string& difficult, bool isspecial);
  void SetBuffLoot(Data::Entity::BuffLayers gain);
  std::string DifficultyText() const;  // both are empty unless it is rule 5
  std::string SpecialText() const;

  void HandleFetchBattleResult(bool isWin, int winStarNum) override;
  engine::Routine HandleFurtherRewards() override;

 private:
  Request MakeWinReport();
  void ClaimRewards();
};

}  // namespace Tolvane::Mirel::Playmode
