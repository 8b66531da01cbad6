// One battle's outcome for the player.
#pragma once

#include <memory>
#include <vector>

namespace Tolvane {
struct BattleResult;
class LotteryLootData;
}  // namespace Tolvane

namespace Tolvane::Mirel::Data::Entity {

struct PlayerSimple;
struct ProgressSimple;
struct SingleServantSimple;

// Made when a battle is over: it takes the player as he was, applies the result to all his records, and keeps what the
// result screen shows. Of a battle that was never settled it changes nothing.
class UserInfoSimple {
 public:
  explicit UserInfoSimple(BattleResult& battleResult);
  ~UserInfoSimple();

  const PlayerSimple& PlayerS() const { return *playerS_; }  // before and after
  const ProgressSimple& ProgressS() const { return *progressS_; }
  const std::vector<SingleServantSimple>& ServantSL() const { return servantSL_; }
  const std::vector<LotteryLootData>& LootItemDataList() const { return lootItemDataList_; }

  // Afterwards
  int GetLevel() const;
  int64_t GetVit() const, GetVitLimit() const;
  int GetServantLevelLimit() const;

 private:
  void UpdateMem(BattleResult& battleResult);

  std::unique_ptr<PlayerSimple> playerS_;
  std::unique_ptr<ProgressSimple> progressS_;
  std::vector<SingleServantSimple> servantSL_;
  std::vector<LotteryLootData> lootItemDataList_;
};

}  // namespace Tolvane::Mirel::Data::Entity
