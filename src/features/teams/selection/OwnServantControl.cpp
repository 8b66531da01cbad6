#include "features/teams/selection/OwnServantControl.h"

#include "config/Constants.h"
#include "config/TypeCsvInstallation.h"
#include "core/GUtilTime.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ProgressBar.h"
#include "features/guild/GuildInfoHelper.h"
#include "features/guild/mercenaries/GuildMercenaryControl.h"
#include "features/guild/mercenaries/LentServantFace.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::View::Panel::GuildMercenaryControl;

void OwnServantControl::Awake() {
  for (const auto& place : {addBtn, lockBtn}) OnClick(place, {this, &OwnServantControl::Add});
  OnClick(removeBtn, {this, &OwnServantControl::Remove});
  OnClick(lookAtBtn, {this, &OwnServantControl::ShowEarnings});
  OnClick(bgBox, {this, &OwnServantControl::HideEarnings});
}

// On the page, since the list of places would clip both the window and what closes it all around.
void OwnServantControl::ShowEarnings() {
  infoView->SetParent(GuildMercenaryControl::current->OwnListPanel, false);
  Show(infoView);
  infoBox->SetPosition(Owner()->Position());
  infoView->Get<engine::Panel>()->Constrain(infoBox, true);
  UIWindowsManager::GetInstance().Open(bgBox, {this, &OwnServantControl::HideEarnings});
}

void OwnServantControl::HideEarnings() { Hide(infoView); }

void OwnServantControl::ShowOnly(const Ref<SceneObject>& shown) {
  CancelCalls("FreshTime");
  HideEarnings();
  for (const auto& each : {Inner, addIcon, lockIcon}) Show(each, each == shown);
}

void OwnServantControl::IsNullUI() {
  servantID_ = kEmpty;
  ShowOnly(addIcon);
}

void OwnServantControl::LockUI() {
  servantID_ = kLocked;
  ShowOnly(lockIcon);
}

void OwnServantControl::IsExistUI(const GuildMercenarySv& sv) {
  ShowOnly(Inner);
  servantID_ = sv.ID();
  profit_ = sv.TimeProfit();
  addTime_ = sv.AddTime();
  const auto* own = CurrentUser().GetServantInfo().GetObservableServantsByID(servantID_);
  face->SetServant(servantID_, own ? own->CurrentImage() : sv.Fashion(), sv.Level(), sv.Rank(), sv.Star());
  face->SetWeapon(sv.WeaponCardID(), sv.WeaponSpellPromoteLv(), sv.WpCurSkin);
  SetText(Name, NicknameOf(servantID_));
  SetText(Fighting, Grouped(ServantPropertyInfo(servantID_, sv.WeaponCardID(), false, false).SVCS));

  SetText(dailyTimeValue, Grouped(sv.EmployDailyCount()));
  SetText(dailyGoldValue, Grouped(sv.EmployDailyProfit()));
  SetText(totalTimeValue, Grouped(sv.EmployCount()));
  SetText(totalGoldValue, Grouped(sv.EmployProfit()));
  IsRemoveType(false);
  CallEvery("FreshTime", 0, 1);
}

void OwnServantControl::IsRemoveType(bool active) { UIUtil::SetIsAcitonTran(CanRmove, CannotRemove, active); }

// He can go one second after his time has run out.
void OwnServantControl::FreshTime() {
  const int64_t left = addTime_ + Constants::Number("MERCENARY_CD") - GUtilTime::toUtcTimestamp();
  if (left >= 0) return SetText(Time, StaticText("StaysFor", Tinted(UIUtil::GetTimeFormat(left), Kit::kGold)));
  CancelCalls("FreshTime");
  const TypeCsvInstallation* row = Mirel::Data::Entity::GuildInfoHelper::GetInstance().GetGuildLevelCsv();
  const int limit = row ? row->mercenary_rewards_upper_limit : 0;
  SetText(RewardValue, Grouped(profit_) + "/" + Grouped(limit));
  RewardSlider->SetValue(limit > 0 ? static_cast<float>(profit_) / static_cast<float>(limit) : 0);
  IsRemoveType(true);
}

void OwnServantControl::Add() {
  if (servantID_ == kEmpty) return GuildMercenaryControl::current->OpenMyServantList();
  Warn(servantID_ == kLocked ? GlobalErrorCode::GUILD_SV_LOCK : GlobalErrorCode::GUILD_SV_ALREADY_EXIST);
}

void OwnServantControl::Remove() {
  if (servantID_ == kLocked) return Warn(GlobalErrorCode::GUILD_SV_LOCK);
  if (servantID_ == kEmpty) return Warn(GlobalErrorCode::GUILD_SV_IS_NULL);
  GuildMercenaryControl::current->RemoveServant(servantID_);
}

void OwnServantControl::OnDisable() {
  CancelCalls("FreshTime");
  HideEarnings();
}

void OwnServantControl::Describe(engine::TypeInfo<OwnServantControl>& type) {
  FIELDS(Inner, addIcon, lockIcon, addBtn, lockBtn, removeBtn, face, Name, Fighting, CannotRemove, CanRmove, Time,
         RewardValue, RewardSlider, infoView, infoBox, lookAtBtn, bgBox, dailyTimeValue, dailyGoldValue, totalTimeValue,
         totalGoldValue);
  METHODS(FreshTime);
}

}  // namespace Tolvane
