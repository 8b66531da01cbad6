#include "features/growth/equipment/ForgeInfo.h"

#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantEquipClient.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "rules/ServantInfoHelper.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr int kParts = 5, kWays = 3;

// The columns of the piece's or the item's client row.
std::vector<int64_t> WaysOf(int64_t id, int64_t (*ofEquip)(const TypeCsvServantEquipClient&, int),
                            int64_t (*ofItem)(const TypeCsvItemClient&, int)) {
  const TypeCsvServantEquip* equip = GameTables().GetServantEquip(id);
  const TypeCsvItem* item = equip ? nullptr : NeededRow(&ManagerCsv::GetItem, id);
  const auto* equipLook = equip ? NeededRow(&ManagerCsv::GetServantEquipClient, equip->client_id) : nullptr;
  const auto* itemLook = item ? NeededRow(&ManagerCsv::GetItemClient, item->item_client_id) : nullptr;
  std::vector<int64_t> ways;
  for (int i = 1; i <= kWays; ++i) {
    const int64_t way = equipLook ? ofEquip(*equipLook, i) : itemLook ? ofItem(*itemLook, i) : 0;
    if (way != 0) ways.push_back(way);
  }
  return ways;
}

bool IsPartOfItself(const ForgeInfo& info) {
  for (ForgeInfoPtr above = info.Target(); above; above = above->Target()) {
    if (above->id == info.id) return true;
  }
  return false;
}

}  // namespace

ForgeInfo::ForgeInfo(int64_t id) : id(id), levelArray(GetInstanceWays(id)), shopArray(GetShopWays(id)) {
  if (const TypeCsvServantEquip* equip = GameTables().GetServantEquip(id)) {
    maxStack = equip->max_stack;
    for (int i = 1; i <= kParts; ++i) infoList.push_back({equip->compound_equip(i), 1});
    infoList.push_back({equip->compound_item, equip->compound_item_num});
    std::erase_if(infoList, [](const ForgeNeedNum& need) { return need.id == 0; });
  } else if (const TypeCsvItem* item = GameTables().GetItem(id)) {
    maxStack = item->max_stack;
  }
  UpdateNum(*this);
}

void ForgeInfo::UpdateNum(ForgeInfo& info) {
  info.num = Data::Entity::ServantInfoHelper::GetServantEquipOrItemCurrentNum(info.id);
}

void ForgeInfo::UpdateAllStepNum(ForgeInfo& info) {
  UpdateNum(info);
  for (const ForgeInfoPtr& material : info.forgeInfoList) UpdateAllStepNum(*material);
}

const std::vector<ForgeInfoPtr>& ForgeInfo::AnalyCurrentStep(const ForgeInfoPtr& info) {
  info->forgeInfoList.clear();
  for (const ForgeNeedNum& need : info->infoList) {
    const auto material = std::make_shared<ForgeInfo>(need.id);
    material->target = info;
    material->depth = info->depth + 1;
    info->forgeInfoList.push_back(material);
  }
  return info->forgeInfoList;
}

void ForgeInfo::AnalyAllStep(const ForgeInfoPtr& info) {
  if (IsPartOfItself(*info)) return UtilLog::LogError("equipment {} is a part of itself", info->id);
  for (const ForgeInfoPtr& material : AnalyCurrentStep(info)) AnalyAllStep(material);
}

std::vector<int64_t> ForgeInfo::GetShopWays(int64_t itemOrEquip) {
  return WaysOf(
      itemOrEquip, [](const TypeCsvServantEquipClient& row, int i) -> int64_t { return row.equip_gain_shop(i); },
      [](const TypeCsvItemClient& row, int i) -> int64_t { return row.item_gain_shop(i); });
}

std::vector<int64_t> ForgeInfo::GetInstanceWays(int64_t itemOrEquip) {
  return WaysOf(
      itemOrEquip, [](const TypeCsvServantEquipClient& row, int i) -> int64_t { return row.equip_gain_instance(i); },
      [](const TypeCsvItemClient& row, int i) -> int64_t { return row.item_gain_instance(i); });
}

}  // namespace Tolvane::Mirel::View::Panel
