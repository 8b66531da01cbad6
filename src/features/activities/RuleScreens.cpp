#include "features/activities/RuleScreens.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvActivityGamesBuff.h"
#include "config/TypeCsvConstant.h"
#include "core/UtilLog.h"
#include "engine/physics/Collider.h"
#include "features/activities/ActivityPictures.h"
#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/items/LotteryLoot.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::RuleScreens {

using namespace Mirel::View::Panel;

void SetUsable(Ref<ButtonEx> button, bool isUsable) {
  if (button) button->SetState(isUsable ? engine::Button::Normal : engine::Button::Disabled, true);
}

void ShowIcon(Ref<engine::Sprite> icon, const std::string& name) {
  if (name.empty())
    ScreenTools::SetSpriteName(icon, "");  // its atlas may have no empty one
  else
    ScreenTools::SetIcon(icon, name);
}

void ShowItem(Ref<LotteryLoot>& cell, Ref<SceneObject> parent, int64_t item, float scale) {
  const auto record = std::make_shared<LotteryLootData>(item, 1);
  if (cell)
    cell->SetData(record);
  else
    cell = UIPanelBase::Create(record, scale, parent, ScreenTools::AssetsType::UIPrefab).As<LotteryLoot>();
  if (!cell) return;
  cell->SetDisplayState(true);
  for (const auto& collider : cell->Owner()->GetAllInChildren<engine::Collider>(true)) collider->SetEnabled(false);
}

void ShowBuffIcon(Ref<engine::Sprite> icon, int64_t buff) {
  const TypeCsvActivityGamesBuff* row = GameTables().GetActivityGamesBuff(buff);
  if (!row && buff != 0) UtilLog::LogWarning("缺少buff:{}", buff);
  ShowIcon(icon, row ? row->buff_icon : "");
}

std::string BuffText(int64_t buff) {
  const TypeCsvActivityGamesBuff* row = GameTables().GetActivityGamesBuff(buff);
  if (!row) return "";
  return GameTables().GetName(row->name) + ScreenTools::StaticText("：") + UITool::GetActivityGamesDataDesc(buff);
}

int LayersOf(const Mirel::Data::Entity::ActivityPlayModeData::Buffs& owned, int64_t buff) {
  const auto found = std::ranges::find(owned, buff, &Mirel::Data::Entity::ActivityPlayModeBuffInfo::BuffId);
  return found != owned.end() ? found->Count : 0;
}

void ShowFetchedRewards(const ActivityPlaySystemManagerViewModel& element, Function onClosed) {
  std::vector<DrawResultData> won;
  for (const auto* entries : {&element.DrawLoot, &element.ExtraWeapon, &element.ExtraBonus})
    won.insert(won.end(), entries->begin(), entries->end());
  GetAwardsPanel::ShowAwards(UITool::GetLootDataList(won), std::move(onClosed));
}

Badges Badges::Read() {
  constexpr int kBadges = 6;
  Badges badges;
  const TypeCsvActivityGames* activity = ActivityPictures::RunningActivity();
  for (int i = 1; activity && i <= kBadges; ++i) {
    const int64_t id = activity->buff_item(i);
    const int count = CurrentUser().GetPackage().GetItemNum(id);
    if (count > 0) ++badges.owned;
    badges.items.push_back(std::make_shared<LotteryLootData>(id, count));
  }
  return badges;
}

double Badges::Bonus() const {
  constexpr double kPercent = 100;  // tables count in ten-thousandths
  const TypeCsvConstant* rate = GameTables().GetConstant("ACTIVITY_GAMES_BUFF_CURRENCY_RATE");
  return rate ? owned * rate->value4 / kPercent : 0;
}

void Badges::ShowIn(UIPanelSingleContainer& cells, float scale, float missingAlpha) const {
  for (const auto& each : cells.Create(items, scale)) {
    const auto cell = each.As<LotteryLoot>();
    if (!cell) continue;
    cell->ChangeDark(cell->DataAs<LotteryLootData>()->rawNum < 1 ? missingAlpha : 1);
    cell->SetDisplayState(true);
  }
}

}  // namespace Tolvane::RuleScreens
