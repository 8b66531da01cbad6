#include "ui/widgets/UITool.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServantWeapon.h"

namespace Tolvane {

std::vector<LotteryLootData> UITool::GetLootDataList(const std::vector<DrawResultData>& weapons,
                                                     std::vector<DrawResultData> loots) {
  constexpr int kServant = static_cast<int>(GlobalEnum::ResType::Servant);
  std::vector<LotteryLootData> pairs;
  for (const DrawResultData& weapon : weapons) {
    const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, weapon.LootID);
    auto servant = std::ranges::find_if(loots, [&](const DrawResultData& loot) {
      return row && loot.LootType == kServant && loot.LootID == row->servant_id;
    });
    if (servant == loots.end()) continue;
    pairs.emplace_back(servant->LootID, servant->isFirstGet, weapon.LootID, weapon.isFirstGet, weapon.HaveKnifeStone);
    loots.erase(servant);
  }

  std::vector<LotteryLootData> cells;
  for (const DrawResultData& loot : loots)
    cells.emplace_back(loot.LootID, static_cast<GlobalEnum::ResType>(loot.LootType), loot.Value, loot.Num,
                       loot.isFirstGet);
  cells.insert(cells.end(), pairs.begin(), pairs.end());
  return cells;
}

}  // namespace Tolvane
