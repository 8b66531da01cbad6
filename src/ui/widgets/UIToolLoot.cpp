// Turns rewards into the records of their cells.
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvRank.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/UtilLog.h"
#include "model/bag/DrawResultData.h"
#include "model/bag/LotteryLootData.h"
#include "proto/loot_info.pb.h"
#include "rules/UserInfoHelper.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using Data::Entity::LootObjects;
using Data::Entity::UserInfoHelper;
using LootCells = UITool::LootCells;
using ResType = GlobalEnum::ResType;

constexpr int kRankRewardSlots = 6;
constexpr int kItemSetSlots = 15;
constexpr int kDecomposeSlots = 3;

LotteryLootData CellOf(int64_t id, int type, int64_t value, int num, bool isFirstGet = false) {
  return {id, static_cast<ResType>(type), value, num, isFirstGet};
}

// Removes the paired servants from `loots`.
LootCells TakePairs(const std::vector<DrawResultData>& weapons, std::vector<DrawResultData>& loots) {
  LootCells pairs;
  for (const DrawResultData& weapon : weapons) {
    const TypeCsvServantWeapon* row = NeededRow(&ManagerCsv::GetServantWeapon, weapon.LootID);
    if (!row) continue;
    auto servant = std::ranges::find_if(loots, [row](const DrawResultData& loot) {
      return static_cast<ResType>(loot.LootType) == ResType::Servant && loot.LootID == row->servant_id;
    });
    if (servant == loots.end()) continue;
    pairs.emplace_back(servant->LootID, servant->isFirstGet, weapon.LootID, weapon.isFirstGet, weapon.HaveKnifeStone);
    loots.erase(servant);
  }
  return pairs;
}

bool Matches(const lootmod::LootObject& record, const LotteryLootData& cell) {
  const auto type = static_cast<ResType>(record.type());
  if (type == ResType::Weapon) return cell.rawType == ResType::WeaponAndServant && cell.weaponID == record.id();
  return cell.OriginType == type && cell.OriginID == record.id() && cell.OriginValue == record.value() &&
         cell.OriginNum == record.num();
}

std::string LogText(int type, int64_t id, int64_t value, int64_t num) {
  return fmt::format("type:{}|Id:{}|Value:{}|Num:{}", type, id, value, num);
}
std::string LogText(const lootmod::LootObject& record) {
  return LogText(record.type(), record.id(), record.value(), record.num());
}
std::string LogText(const LotteryLootData& cell) {
  return LogText(static_cast<int>(cell.rawType), cell.rawID, cell.rawValue, cell.rawNum);
}

void ReportMismatch(const LootObjects& records, int index, const LootCells& ordered, const LootCells& remaining) {
  const std::string headline = "严重错误 掉落不匹配 " + LogText(records[index]);
  UtilLog::LogError("{}", headline);
  engine::Log::Error("{}", headline);
  engine::Log::Error("当前i值为{}", index);
  for (const lootmod::LootObject& record : records) engine::Log::Error("OriginalLoots {}", LogText(record));
  for (const LotteryLootData& cell : ordered) engine::Log::Error("result {}", LogText(cell));
  for (const LotteryLootData& cell : remaining) engine::Log::Error("dataList {}", LogText(cell));
}

LootCells InServerOrder(LootCells remaining, const LootObjects& records) {
  LootCells ordered;
  for (int i = 0; i < records.size() && !remaining.empty(); ++i) {
    auto cell = std::ranges::find_if(remaining, [&](const LotteryLootData& each) { return Matches(records[i], each); });
    if (cell == remaining.end()) {
      ReportMismatch(records, i, ordered, remaining);
      continue;
    }
    ordered.push_back(*cell);
    remaining.erase(cell);
  }
  return ordered;
}

// Scripts pass the flag isRandomSort, which has no effect.
LootCells LootsForScripts(std::vector<DrawResultData> loots, bool) { return UITool::GetLootDataList(std::move(loots)); }
LootCells LootsAndWeaponsForScripts(std::vector<DrawResultData> weapons, std::vector<DrawResultData> loots, bool,
                                    Value records) {
  return UITool::GetLootDataList(weapons, std::move(loots),
                                 records.Is<LootObjects>() ? &records.Get<LootObjects>() : nullptr);
}

}  // namespace

LootCells UITool::GetLootDataList(const std::vector<DrawResultData>& weapons, std::vector<DrawResultData> loots,
                                  const LootObjects* originalLoots) {
  const LootCells pairs = TakePairs(weapons, loots);
  LootCells cells;
  for (const DrawResultData& loot : loots)
    cells.push_back(CellOf(loot.LootID, loot.LootType, loot.Value, loot.Num, loot.isFirstGet));
  cells.insert(cells.end(), pairs.begin(), pairs.end());
  if (!originalLoots || originalLoots->empty()) return cells;
  return InServerOrder(std::move(cells), *originalLoots);
}

LootCells UITool::GetLootDataList(std::vector<DrawResultData> loots) { return GetLootDataList({}, std::move(loots)); }

LootCells UITool::GetLootFromSpecialServiceCsv(int64_t id) {
  LootObjects records = UserInfoHelper::GenerateLootObjectListBySpecialServiceID(id);
  std::vector<DrawResultData> loots, weapons;
  std::vector<int64_t> servantIds, weaponIds, fashionIds;
  UserInfoHelper::DrawtListToDrawResultData(records, loots, weapons, servantIds, weaponIds, fashionIds);
  return GetLootDataList(weapons, std::move(loots));
}

LootCells UITool::GetReward(int64_t rankId) {
  const TypeCsvRank* rank = NeededRow(&ManagerCsv::GetRank, rankId);
  LootCells cells;
  for (int i = 1; rank && i <= kRankRewardSlots; ++i) {
    const int type = rank->rank_reward_10_type(i);
    const int64_t id = rank->rank_reward_10_id(i);
    if (type != 0 || id != 0)
      cells.push_back(CellOf(id, type, rank->rank_reward_10_value(i), rank->rank_reward_10_num(i)));
  }
  std::erase_if(cells, [](const LotteryLootData& cell) { return cell.rawType == ResType::Undefine; });
  return cells;
}

LootCells UITool::GetItemSets(int64_t itemId) {
  const TypeCsvItem* item = NeededRow(&ManagerCsv::GetItem, itemId);
  LootCells cells;
  for (int i = 1; item && i <= kItemSetSlots; ++i) {
    if (item->item_set_id(i) == 0 && item->item_set_value(i) == 0) continue;
    cells.push_back(
        CellOf(item->item_set_id(i), item->item_set_type(i), item->item_set_value(i), item->item_set_num(i)));
  }
  return cells;
}

LootCells UITool::GetServantResolve(const LotteryLootData& pair) {
  const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, pair.svID);
  if (!servant) return {};
  return {LotteryLootData(servant->item_id, ResType::Item, GetServantPieceCount(pair))};
}

int UITool::GetServantPieceCount(const LotteryLootData& pair) {
  const TypeCsvServantWeapon* weapon = NeededRow(&ManagerCsv::GetServantWeapon, pair.weaponID);
  if (!weapon || weapon->weapon_rare < kRareR || weapon->weapon_rare > kRareSSR) return 0;
  return Constants::Number("SERVANT_PIECE_WITH_WEAPON_" + GetRareStr(weapon->weapon_rare));
}

LootCells UITool::GetWeaponResolve(const LotteryLootData& pair) {
  const TypeCsvServantWeapon* weapon = NeededRow(&ManagerCsv::GetServantWeapon, pair.weaponID);
  if (!weapon) return {};
  LootCells cells;
  auto add = [&cells](int64_t id, int count) {
    if (id != 0) cells.emplace_back(id, count);
  };
  for (int i = 1; i <= kDecomposeSlots; ++i) add(weapon->decompose_item_id(i), weapon->decompose_item_num(i));
  if (pair.haveKnifeStone) add(weapon->knife_stone_id, weapon->knife_stone_num);
  return cells;
}

UITool::LootDisplayType UITool::GetLootDisplayType(int lootType) {
  const auto type = static_cast<ResType>(lootType);
  return type >= ResType::Servant && type <= ResType::Rune ? LootDisplayType::PackageIcon : LootDisplayType::Num;
}

void UITool::DescribeLoot(engine::TypeInfo<UITool>& type) {
  type.Static("GetLootDataList", &LootsForScripts).Static("GetLootDataList", &LootsAndWeaponsForScripts);
  type.Static("GetLootFromSpecialServiceCsv", &GetLootFromSpecialServiceCsv);
  type.Static("GetReward", &GetReward).Static("GetItemSets", &GetItemSets);
  type.Static("GetServantResolve", &GetServantResolve).Static("GetWeaponResolve", &GetWeaponResolve);
  type.Static("GetServantPieceCount", &GetServantPieceCount);
  type.Static(
      "TryPlayLootAnim",
      +[](const LotteryLootData& loot, Function onComplete) { return TryPlayLootAnim(loot, std::move(onComplete)); });
  type.Static("IsSoleItem", &IsSoleItem).Static("GetLootDisplayType", &GetLootDisplayType);
}

}  // namespace Tolvane::Mirel::View::Panel
