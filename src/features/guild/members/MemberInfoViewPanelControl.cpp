#include "features/guild/members/MemberInfoViewPanelControl.h"

#include "config/NeededRow.h"
#include "config/TypeCsvTitle.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/TextLayout.h"
#include "features/guild/members/GuildMemberControl.h"
#include "model/GameState.h"
#include "rules/ReminderInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/PlayerIcons.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ReminderInfoHelper;

namespace {

std::string TitleOf(int id) {
  const TypeCsvTitle* title = id != 0 ? NeededRow(&ManagerCsv::GetTitle, id) : nullptr;
  return title ? GameTables().GetName(title->name) : "";
}

void ShowShare(Ref<engine::Label> label, Ref<engine::ProgressBar> bar, int count, int total) {
  SetText(label, fmt::format("{}/{}", count, total));
  bar->SetValue(total > 0 ? static_cast<float>(count) / static_cast<float>(total) : 0);
}

// What an office may do with a member of another one.
struct Rights {
  GuildPrivilege player, selected;
  bool removes, changes, advances, reduces;
};
constexpr Rights kRights[] = {
    {GuildPrivilege::President, GuildPrivilege::Admin, true, true, false, true},
    {GuildPrivilege::President, GuildPrivilege::Member, true, true, true, false},
    {GuildPrivilege::Admin, GuildPrivilege::Member, true, false, false, false},
};

Rights RightsOf(GuildPrivilege player, GuildPrivilege selected) {
  for (const Rights& each : kRights) {
    if (each.player == player && each.selected == selected) return each;
  }
  return {player, selected, false, false, false, false};
}

}  // namespace

template <class Record>
void MemberInfoViewPanelControl::SetPerson(const Record& _info) {
  IconWidget->SetInfo(_info.Head(), _info.HeadBox());
  SetText(Name, engine::TextLayout::Escape(_info.Name()));
  SetText(Lv, fmt::format("Lv.{}", _info.Level()));
  SetText(fightingValue, Grouped(static_cast<int64_t>(_info.CombatEffectiveness())));
  SetText(TitleText, TitleOf(_info.Title()));
  constexpr bool isMember = std::is_same_v<Record, GuildMember>;
  for (const Ref<SceneObject>& part : {MemberTypeBody, MemberBtn}) Show(part, isMember);
  for (const Ref<SceneObject>& part : {RequestTypeBody, RequestBtn}) Show(part, !isMember);
}

void MemberInfoViewPanelControl::SetMemeberInfo(const GuildMember& _info) {
  SetPerson(_info);
  SetText(Privilege, UIUtil::GetPrivilegeText(static_cast<int>(_info.Privilege())));
  SetBtnEnable(GuildMemberControl::current->GetCurrentType(), _info.Privilege());
  SetText(LoginTime, UIUtil::GetFormatLastTime(_info.LastTime()));
  SetText(JoinTime, UIUtil::GetFormatLastTime(_info.EnterTime()));
  SetText(TodayValue, Grouped(_info.DailyVitality()));
  SetText(TotelValue, Grouped(_info.TotalVitality()));
}

void MemberInfoViewPanelControl::SetRequestInfo(const RequestMember& _info) {
  SetPerson(_info);
  SetText(Privilege, "");
  ShowShare(ServantValue, ServantSlider, _info.ServantCount(), ReminderInfoHelper::GetServantCompleteness().total);
  ShowShare(WeaponValue, WeaponSlider, _info.WeaponCount(), ReminderInfoHelper::GetWeaponCompleteness().total);
  ShowShare(StoryValue, StorySlider, 0, 0);  // the server tells nothing of these two
  ShowShare(AchievementValue, AchievementSlider, 0, 0);
}

void MemberInfoViewPanelControl::SetBtnEnable(GuildPrivilege _userType, GuildPrivilege _selectType) {
  GuildMemberControl& tab = *GuildMemberControl::current;
  const Rights rights = RightsOf(_userType, _selectType);
  const bool isPresident = _userType == GuildPrivilege::President, isOfficer = _userType == GuildPrivilege::Admin;
  const auto allow = [](bool& flag, const Ref<ButtonEx>& button, bool allowed) {
    flag = allowed;
    button->SetState(allowed ? ButtonEx::Normal : ButtonEx::Disabled, true);  // still answers taps
  };
  allow(tab.IsRemove, tab.removeBtn, isPresident && rights.removes);
  allow(tab.IsRemoveSpecial, tab.removeSpecialBtn, isOfficer && rights.removes);
  allow(tab.IsChange, tab.changeBtn, rights.changes);
  allow(tab.IsAdvance, tab.advanceBtn, rights.advances);
  allow(tab.IsReduce, tab.reduceBtn, rights.reduces);

  const bool mayRecall = !isPresident && _selectType == GuildPrivilege::President;
  Show(BossType, isPresident);
  Show(AdminType, isOfficer || mayRecall);
  Show(tab.removeSpecialBtn, isOfficer);
  Show(DismissTypeBtn, mayRecall);
  Show(tab.DismissBtn, mayRecall && Data::Entity::GuildInfoHelper::GetInstance().CanDismissPresident());
}

void MemberInfoViewPanelControl::Describe(engine::TypeInfo<MemberInfoViewPanelControl>& type) {
  FIELDS(IconWidget, Name, Lv, Privilege, TitleText, fightingValue, MemberTypeBody, RequestTypeBody, MemberBtn,
         RequestBtn, BossType, AdminType, DismissTypeBtn, LoginTime, JoinTime, TodayValue, TotelValue, ServantValue,
         WeaponValue, StoryValue, AchievementValue, ServantSlider, WeaponSlider, StorySlider, AchievementSlider);
}

}  // namespace Tolvane::Mirel::View::Panel
