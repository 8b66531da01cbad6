// What screens show of equipment, items and the rewards of achievements, and what a servant can wear.
#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvAchievement.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantEquipClient.h"
#include "config/TypeCsvServantRankInfo.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GlobalEnum.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/DrawResultData.h"
#include "model/bag/Package.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

const TypeCsvServantEquip* Equip(const std::string& id) {
  return NeededRow(&ManagerCsv::GetServantEquip, engine::Text::ToInt64(id).value_or(0));
}

}  // namespace

// Equipment and items

int GameDataHelper::GetPackageType(int64_t id) {
  using Types = GlobalEnum::PackageTypes;
  return static_cast<int>(GameTables().GetServantEquip(id) ? Types::Equip : Types::Item);
}

GameDataHelper::Cells GameDataHelper::GetEquipDetailByID(const std::string& ID, int type) {
  if (type == static_cast<int>(GlobalEnum::PackageTypes::Equip)) {
    const TypeCsvServantEquip* equip = Equip(ID);
    const auto* row = equip ? NeededRow(&ManagerCsv::GetServantEquipClient, equip->client_id) : nullptr;
    if (!row) return {};
    return {ID, GameTables().GetName(row->name), GameTables().GetName(row->description), row->icon, row->quality};
  }
  const TypeCsvItem* item = NeededRow(&ManagerCsv::GetItem, engine::Text::ToInt64(ID).value_or(0));
  const auto* row = item ? NeededRow(&ManagerCsv::GetItemClient, item->item_client_id) : nullptr;
  if (!row) return {};
  return {ID, GameTables().GetName(row->item_name), GameTables().GetName(row->item_desc), row->item_icon,
          row->item_quality};
}

std::vector<std::shared_ptr<ObservableSingleItem>> GameDataHelper::GetAllSpStaminaItems() const {
  std::vector<std::shared_ptr<ObservableSingleItem>> held;
  for (int64_t id : spStaminaItems_) {
    if (auto item = CurrentUser().GetPackage().GetObservableSingleItemByID(id)) held.push_back(item);
  }
  return held;
}

// Equipment is made of other pieces, or else of an item.

namespace {

GameDataHelper::Cells Parts(const TypeCsvServantEquip& equip) {
  return {equip.compound_equip1, equip.compound_equip2, equip.compound_equip3, equip.compound_equip4,
          equip.compound_equip5};
}

GameDataHelper::Cells Material(const TypeCsvServantEquip& equip) {
  return {equip.compound_item, equip.compound_item_num};
}

}  // namespace

GameDataHelper::Cells GameDataHelper::GetEquipCompoundElements(int64_t ID) {
  const TypeCsvServantEquip* equip = NeededRow(&ManagerCsv::GetServantEquip, ID);
  if (!equip) return {};
  Cells parts = Parts(*equip);
  if (std::ranges::count(parts, Cell(int64_t{0})) < std::ssize(parts)) return parts;
  return equip->compound_item == 0 ? Cells() : Material(*equip);
}

GameDataHelper::Cells GameDataHelper::GetServantEquipComposeEquipNum(const std::string& ID) {
  const TypeCsvServantEquip* equip = Equip(ID);
  return equip ? Parts(*equip) : Cells();
}

GameDataHelper::Cells GameDataHelper::GetServantEquipItemComposeNum(const std::string& ID) {
  const TypeCsvServantEquip* equip = Equip(ID);
  return equip ? Material(*equip) : Cells();
}

bool GameDataHelper::IsValid(Cells* objs, int max) {
  if (!objs) return false;
  const auto checked = max == 0 ? std::span(*objs) : std::span(*objs).first(std::min<size_t>(max, objs->size()));
  bool valid = true;
  for (Cell& cell : checked) {
    if (!std::holds_alternative<std::monostate>(cell)) continue;
    cell = 0;
    valid = false;
  }
  return valid;
}

// Servants

int GameDataHelper::GetMaxStar(int64_t) { return Constants::Number("CHARACTER_MAX_STAR"); }
int GameDataHelper::GetMaxRank(int64_t) { return Constants::Number("CHARACTER_MAX_RANK"); }

int64_t GameDataHelper::GetSkillId(int64_t servantId, int skillIndex) {
  if (skillIndex == 1 || skillIndex == 2) {
    const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, servantId);
    if (!servant) return 0;
    return skillIndex == 1 ? servant->spell_active : servant->spell_passive1;
  }
  if (skillIndex == 31 || skillIndex == 32) {
    const TypeCsvServantWeapon* weapon = NeededRow(&ManagerCsv::GetServantWeapon, servantId);
    if (!weapon) return 0;
    return skillIndex == 31 ? weapon->spell_weapon1 : weapon->spell_weapon2;
  }
  return 0;
}

int64_t GameDataHelper::CanEquipOn(int64_t servantID, int equipIndex) {
  constexpr int64_t kYes = 0, kFilled = 1000, kNotInBag = 2000;
  const UserInfo& info = CurrentUser();
  const ObservableSingleServant* servant = info.GetServantInfo().GetObservableServantsByID(servantID);
  if (!servant) return UtilLog::LogError("there is no servant {}", servantID), kNotInBag;
  if (servant->GetEquip(equipIndex - 1) > 0) return kFilled;
  const TypeCsvServantRankInfo* rank = servant->GetRankTD();
  const auto needed = info.GetPackage().GetObservableSingleEquipByID(rank ? rank->equipment(equipIndex) : 0);
  return needed && needed->Num() >= 1 ? kYes : kNotInBag;
}

// Achievements and quests

GameDataHelper::Cells GameDataHelper::GetFinishAchieveDetailByID(int64_t ID) {
  const TypeCsvAchievement* row = NeededRow(&ManagerCsv::GetAchievement, ID);
  if (!row) return {};
  return {ID,
          GameTables().GetName(row->achievement_name),
          GameTables().GetName(row->achievement_desc),
          row->achievement_icon,
          GameTables().GetName(row->achievement_tips),
          row->achievement_desc_icon,
          row->achievement_argu1,
          row->achievement_argu2,
          row->achievement_argu3};
}

std::vector<DrawResultData> GameDataHelper::getAchievementOrQuestRewardList(int64_t currentID) {
  std::vector<DrawResultData> rewards;
  const TypeCsvAchievement* row = NeededRow(&ManagerCsv::GetAchievement, currentID);
  for (int i = 1; row && i <= 5; ++i) {
    if (row->attachment_type(i) != 0)
      rewards.push_back(
          {row->attachment_type(i), row->attachment_id(i), row->attachment_value(i), row->attachment_num(i)});
  }
  return rewards;
}

GameDataHelper::Cells GameDataHelper::GetAchieveRewardEquip(int64_t id) {
  const TypeCsvServantEquip* equip = GameTables().GetServantEquip(id);
  const auto* row = equip ? NeededRow(&ManagerCsv::GetServantEquipClient, equip->client_id) : nullptr;
  return row ? Cells{row->icon, row->quality} : Cells();
}

GameDataHelper::Cells GameDataHelper::GetAchieveRewardItem(int64_t id) {
  const TypeCsvItem* item = GameTables().GetItem(id);
  const auto* row = item ? NeededRow(&ManagerCsv::GetItemClient, item->item_client_id) : nullptr;
  return row ? Cells{row->item_icon, row->item_quality, item->item_type} : Cells();
}

}  // namespace Tolvane::Mirel::Data::Entity
