#include "ui/items/KindTips.h"

#include "config/NeededRow.h"
#include "config/TypeCsvMonthCard.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/UtilLog.h"
#include "engine/ui/TextLayout.h"
#include "model/GameState.h"
#include "model/bag/LotteryLootData.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void WeaponTips::OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) {
  const TypeCsvServantWeapon* weapon = NeededRow(&ManagerCsv::GetServantWeapon, data->id);
  const auto* servant = weapon ? NeededRow<TypeCsvServant>(&ManagerCsv::GetServant, weapon->servant_id) : nullptr;
  const auto* look = servant ? NeededRow(&ManagerCsv::GetServantClient, servant->client_id) : nullptr;
  SetText(weaponTypeLabel, weapon ? UITool::GetWeaponType(weapon->weapon_type) : "");
  SetText(servantNameLabel, look ? GameTables().GetName(look->name) : "");
  SetIcon(servantIcon, look ? look->head : "");
  ResTips::OpenPanel(std::move(data), target);
}

void WeaponTips::Describe(engine::TypeInfo<WeaponTips>& type) {
  FIELDS(weaponTypeLabel, servantNameLabel, servantIcon);
}

void WeaponAndSvTips::OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) {
  const auto tip = std::dynamic_pointer_cast<ResTipsData>(data);
  const auto pair = tip ? std::dynamic_pointer_cast<LotteryLootData>(tip->uiRawResData) : nullptr;
  if (!pair) return UtilLog::LogError("仅支持LotteryLootData类型.");
  reward_ = pair;
  const auto weapon = std::make_shared<LotteryLootData>(*pair);
  weapon->rawType = GlobalEnum::ResType::Weapon;
  WeaponTips::OpenPanel(std::make_shared<ResTipsData>(weapon), target);
}

void WeaponAndSvTips::DrawHead() {
  ResTips::DrawHead();
  ShowCell(reward_);
}

void FashionTips::OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) {
  SetText(ownLabel, GameTables().GetNameStatic("Belong") + engine::TextLayout::Escape(CurrentPlayer().Rolename()));
  ResTips::OpenPanel(std::move(data), target);
}

void FashionTips::Describe(engine::TypeInfo<FashionTips>& type) { FIELDS(ownLabel); }

void MonthCardTips::OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) {
  const int64_t card = data->id;
  const TypeCsvMonthCard* row = GameTables().GetMonthCard(card);
  const int daysLeft = std::in_range<int>(card) ? CurrentPlayer().GetMonthCardDayById(static_cast<int>(card)) : -1;
  SetText(daysLabel, StaticText("ContinuousDays") + std::to_string(row ? row->days : 0));
  SetText(remainDaysLabel, StaticText("RemainingDays") + std::to_string(daysLeft));
  ResTips::OpenPanel(std::move(data), target);
}

void MonthCardTips::Describe(engine::TypeInfo<MonthCardTips>& type) { FIELDS(daysLabel, remainDaysLabel); }

void VipExpTips::OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) {
  SetText(expLabel, StaticText("CurrentExp") + Grouped(CurrentPlayer().VipExp()));
  ResTips::OpenPanel(std::move(data), target);
}

void VipExpTips::Describe(engine::TypeInfo<VipExpTips>& type) { FIELDS(expLabel); }

void ServantFavorTips::OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) {
  ResTips::OpenPanel(std::move(data), target);
  if (resTipsData) SetText(nameLabel, std::to_string(resTipsData->uiRawResData->rawValue));
}

}  // namespace Tolvane::Mirel::View::Panel
