#include "battle/results/BattleEndings.h"
#include "tour/Tour.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/items/GetLootsPanel.h"

namespace Tolvane::Touring {
namespace {

using namespace BattleEndings;

using ResType = GlobalEnum::ResType;

Step Grant(std::vector<LotteryLootData> (*rewards)()) {
  return [rewards](Player&) { Mirel::View::Panel::GetAwardsPanel::ShowAwards(rewards()); };
}

std::vector<LotteryLootData> Loot() { return {{ResType::Gold, 300}, {3001, 2}, {3002, 5}}; }
std::vector<LotteryLootData> MuchLoot() {
  std::vector<LotteryLootData> rewards = Loot();
  for (const int64_t item : {3003, 3011, 3012, 3021, 3022}) rewards.emplace_back(item, 1);
  return rewards;
}
// In the window that grows.
Step Show(int count) {
  return [count](Player&) {
    std::vector<LotteryLootData> rewards;
    for (int i = 0; i < count; ++i) rewards.push_back(MuchLoot()[i % MuchLoot().size()]);
    Mirel::View::Panel::GetLootsPanel::GetInstance()->OpenPanel(rewards, {});
  };
}
std::vector<LotteryLootData> Portrait() { return {{0, ResType::Avatar, 2, 1, true}}; }

const Tour kResults({
    {"ResultVictory",
     From::Lobby,
     {&Start, &Win, Tap("Tap to go on"), WaitFor("Continue")},
     {"SettlementUI", "SettlementTask", "SUT_Item", "SeetlementWatchmenUI", "SettlementLoot"},
     {Tap("Continue")},
     {},
     1},
    {"ResultDefeat",
     From::Lobby,
     {&Start, &Lose, Tap("Tap to go on"), WaitFor("Leave"), Wait(0.5f)},
     {"SettlementUI", "FailCausePanel", "FCP_Item"},
     {Tap("Leave")},
     {},
     1},
    {"ResultMaterial", From::Lobby, {&WinWeaponMaterial}, {"SettlementBuyItemPanel", "SBIP_Item"}, {Tap("Continue")}},
    {"ResultRewards", From::Lobby, {Grant(&Loot), Wait(2.5f)}, {"GetAwardsPanel"}},
    {"ResultManyRewards", From::Lobby, {Grant(&MuchLoot), Tap("Skip"), Wait(2)}, {"GetAwardsPanel"}},
    {"LootsOne", From::Lobby, {Show(1), Wait(2)}, {"GetLootsPanel"}},
    {"LootsSeven", From::Lobby, {Show(7), Wait(3)}, {"GetLootsPanel"}},
    {"LootsTwenty", From::Lobby, {Show(20), Wait(4)}, {"GetLootsPanel"}},
    {"ResultUniqueItem", From::Lobby, {Grant(&Portrait), WaitFor("Lovely")}, {"GetSoleItemPanel"}, {Back()}, {}, 2},
});

}  // namespace
}  // namespace Tolvane::Touring
