#include "features/guild/members/GuildMemberItemInfo.h"

#include "core/UtilLog.h"
#include "engine/ui/TextLayout.h"
#include "features/guild/GuildInfoView.h"
#include "features/guild/members/GuildMemberControl.h"
#include "ui/framework/ListChoice.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/PlayerIcons.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::View::Panel::GuildMemberControl;

void GuildMemberItemInfo::Awake() { OnClick(Btn, {this, &GuildMemberItemInfo::ItemClick}); }

// Its record

template <class Record>
void GuildMemberItemInfo::SetPerson(const Record& info) {
  constexpr bool isMember = std::is_same_v<Record, GuildMember>;
  DisSelect();
  Show(MemberType, isMember);
  Show(RequestType, !isMember);
  id = info.ID();
  IconWidget->SetInfo(info.Head(), info.HeadBox());
  SetText(Name, engine::TextLayout::Escape(info.Name()));
  SetText(Lv, fmt::format("Lv.{}", info.Level()));
  Hide(CanDismissIcon);
  Hide(DismisstIcon);
}

void GuildMemberItemInfo::SetInfo(std::shared_ptr<const GuildMember> info) {
  memberData = info;
  requestData = nullptr;
  SetPerson(*info);
  SetText(PrivilegeText, UIUtil::GetPrivilegeText(static_cast<int>(info->Privilege())));
  SetText(LoginTime, UIUtil::GetFormatLastTime(info->LastTime()));

  const GuildMemberControl& tab = *GuildMemberControl::current;
  if (tab.GetCurrentType() == GuildPrivilege::President || info->Privilege() != GuildPrivilege::President) return;
  Show(DismisstIcon, tab.IsDismissing());
  Show(CanDismissIcon,
       !tab.IsDismissing() && Mirel::Data::Entity::GuildInfoHelper::GetInstance().CanDismissPresident());
}

void GuildMemberItemInfo::SetInfo(std::shared_ptr<const RequestMember> info) {
  requestData = info;
  memberData = nullptr;
  SetPerson(*info);
  SetText(FightingValue, Grouped(static_cast<int64_t>(info->CombatEffectiveness())));
}

// Choosing it

void GuildMemberItemInfo::ItemClick() {
  if (const Ref<GuildMemberItemInfo> last = ListChoice::Take(*this)) last->DisSelect();
  Select();
}

void GuildMemberItemInfo::Select() {
  GuildMemberControl::current->SetInfo(id, memberData, requestData);
  GuildMemberControl::current->OpenInfoView();
  Show(SelectIcon);
}

void GuildMemberItemInfo::DisSelect() {
  ListChoice::Leave(*this);
  Hide(SelectIcon);
}

// The recall

void GuildMemberItemInfo::StartUpdateTime() {
  CancelCalls("GetRecalMemberTime");
  CallEvery("GetRecalMemberTime", 0, 1);
}

void GuildMemberItemInfo::GetRecalMemberTime() {
  UtilLog::Log("成员剩余时间");
  const GuildMemberControl& tab = *GuildMemberControl::current;
  if (!tab.IsDismissing()) return SetText(DismissTime, "");
  if (tab.RecallTime() > 0) return SetText(DismissTime, UIUtil::GetTimeFormat(tab.RecallTime()));
  CancelCalls("GetRecalMemberTime");
  tab.view->ExecuteSyncAfterDismiss();
}

void GuildMemberItemInfo::OnDisable() { CancelCalls("GetRecalMemberTime"); }

void GuildMemberItemInfo::Describe(engine::TypeInfo<GuildMemberItemInfo>& type) {
  FIELDS(Btn, IconWidget, Name, Lv, PrivilegeText, LoginTime, FightingValue, DismissTime, SelectIcon, MemberType,
         RequestType, DismisstIcon, CanDismissIcon);
  METHODS(GetRecalMemberTime);
}

}  // namespace Tolvane
