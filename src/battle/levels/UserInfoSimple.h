// One battle's outcome for the player.
#pragma once

#include "battle/levels/PlayerSimple.h"
#include "battle/levels/SingleServantSimple.h"
#include "model/bag/LotteryLootData.h"
#include "model/progress/Progress.h"

namespace Tolvane::Mirel::Data::Entity {

// Made when a battle is over: it takes the player as he was, applies the result to all his records, and keeps what the
// result screen shows. Of a battle that was never settled it changes nothing.
class UserInfoSimple {
 public:
  UserInfoSimple() = default;  // of no battle
  explicit UserInfoSimple(BattleResult& battleResult);
  void Reset() {}  // nothing

  // Before and after
  const PlayerSimple& PlayerS() const { return playerS_; }
  const std::vector<SingleServantSimple>& ServantSL() const { return servantSL_; }  // his team, hired ones as well

  const ProgressSimple& ProgressS() const { return progressS_; }
  const std::vector<LotteryLootData>& LootItemDataList() const { return lootItemDataList_; }  // the rewards

  // Afterwards
  int GetLevel() const { return playerS_.PlayerLevelCurrent; }
  int64_t GetVit() const { return playerS_.PlayerVitCurrent; }
  int64_t GetVitLimit() const { return playerS_.PlayerVitLimitCurrent; }
  int GetServantLevelLimit() const { return playerS_.PlayerMaxLevel; }

 private:
  void StayTheSame();
  void UpdateMem(BattleResult& battleResult);
  void ListRewards(const BattleResult& battleResult);
  void UpdatePlayer() const;
  void TakeTeam(int64_t exp);
  void UpdateServants() const;
  void UpdateLevel(BattleResult& battleResult) const;

  PlayerSimple playerS_;
  ProgressSimple progressS_;
  std::vector<SingleServantSimple> servantSL_;
  std::vector<LotteryLootData> lootItemDataList_;
};

}  // namespace Tolvane::Mirel::Data::Entity
