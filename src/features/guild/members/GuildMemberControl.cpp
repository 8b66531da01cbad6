#include "features/guild/members/GuildMemberControl.h"

#include "config/Constants.h"
#include "config/TypeCsvInstallation.h"
#include "core/GUtilTime.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "features/guild/GuildInfoView.h"
#include "features/guild/GuildJoinedPanel.h"
#include "features/guild/members/GuildMemberItemInfo.h"
#include "features/guild/members/MemberInfoViewPanelControl.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::GuildInfoHelper;

namespace {

void Choose(const Ref<ButtonEx>& tab) { tab->Owner()->Get<engine::Toggle>()->SetValue(true); }

template <class Record, class Records>
void ReadAgain(std::shared_ptr<const Record>& shown, const Records& records, int64_t id) {
  const auto found = std::ranges::find(records, id, [](const auto& each) { return each->ID(); });
  if (found != records.end()) shown = *found;
}

}  // namespace

// Opening and closing

void GuildMemberControl::Awake() {
  UIPanelBase::Awake();
  current = this;
  view = GuildJoinedPanel::current->view;
  item_ = AssetsManager::LoadResources("UI/Prefab/Guild/MemberItem", AssetsType::UIPrefab);
  BindButtons();
}

void GuildMemberControl::BindButtons() {
  using Self = GuildMemberControl;
  struct Question {
    Ref<ButtonEx> button;
    bool Self::* isAllowed;
    const char* text;
    void (Self::*action)();
  };
  const Question questions[] = {
      {removeBtn, &Self::IsRemove, GlobalErrorCode::GUILD_KICK_WARNING, &Self::Remove},
      {changeBtn, &Self::IsChange, GlobalErrorCode::GUILD_RESET_PRESIDENT_WARNING, &Self::Change},
      {advanceBtn, &Self::IsAdvance, GlobalErrorCode::GUILD_PROMOTE_WARNING, &Self::Advance},
      {reduceBtn, &Self::IsReduce, GlobalErrorCode::GUILD_DEMOTION_WARNING, &Self::Reduce},
      {DismissBtn, nullptr, GlobalErrorCode::GUILD_DISMISS_PRESIDENT_WARNING, &Self::Dismiss},
  };
  for (const Question& each : questions) {
    OnClick(each.button, {this, [this, each] {
                            if (each.isAllowed && !(this->*each.isAllowed)) return ShowTips();
                            Ask(StaticText(GlobalErrorCode::INFO_TITLE), StaticText(each.text), {this, each.action});
                          }});
  }
  OnClick(removeSpecialBtn, {this, [this] { IsRemoveSpecial ? Remove() : ShowTips(); }});
  OnClick(agreeBtn, {this, &Self::Approve});
  OnClick(refuseBtn, {this, &Self::Refuse});
  OnClick(memberBtn, {this, &Self::ExMember});
  OnClick(requestBtn, {this, &Self::ExRequest});
}

void GuildMemberControl::OpenPanel(UIDataPtr mData) {
  UIPanelBase::OpenPanel(std::move(mData));
  SetText(guildCode, StaticText("GuildCode", CurrentUser().GetGuild().GuildID()));
  SetRemindPoint(Guild().RequestUserNum);
  ReFreshMemberList();
  CancelCalls("SetPresidentIsDismiss");
  if (GetCurrentType() != GuildPrivilege::President && !IsDismissing()) CallEvery("SetPresidentIsDismiss", 0, 1);
}

void GuildMemberControl::ClosePanel(Function action) {
  selectID_ = 0;
  UIPanelBase::ClosePanel(std::move(action));
}

void GuildMemberControl::OnDisable() { CancelCalls(); }

void GuildMemberControl::CloseInvoke() {
  CancelCalls("RemainTime");
  CancelCalls("DismissRemainTime");
}

GuildManagerViewModel& GuildMemberControl::Guild() const { return view->Model(); }
GuildPrivilege GuildMemberControl::GetCurrentType() const { return view->Office(); }
bool GuildMemberControl::IsDismissing() const { return Guild().RecallTime != 0; }

int64_t GuildMemberControl::RecallTime() const {
  return GuildInfoHelper::GetInstance().GetDismissPresidentSuccessRemainSecond();
}

void GuildMemberControl::FinishOperation(GuildOperateEnum operation) {
  switch (operation) {
    case GuildOperateEnum::Kick:
      return ReFreshMemberList();
    case GuildOperateEnum::DismissPresident:
      Hide(DismissBtn);
      return ShowSelected();
    case GuildOperateEnum::Promote:
    case GuildOperateEnum::Demotion:
    case GuildOperateEnum::ResetPresident:
      return ShowSelected();
    case GuildOperateEnum::Approve:
    case GuildOperateEnum::Disapprove:
      return ReFreshRequestList();
    default:
      return;
  }
}

// The lists

void GuildMemberControl::SetRemindPoint(int _number) {
  if (_number == 0) return SetText(requestText, StaticText("GuildPanelRequstButtonText"));
  SetText(requestText, StaticText("GuildPanelRequstButtonPrefixText") + std::to_string(_number) +
                           StaticText("GuildPanelRequstButtonSuffixText"));
}

void GuildMemberControl::ExMember() {
  if (IsBusy()) return Choose(currentList_ == ListState::member ? memberBtn : requestBtn);
  CloseInvoke();
  view->ExecuteSyncMember();
}

void GuildMemberControl::ExRequest() {
  if (IsBusy()) return Choose(currentList_ == ListState::member ? memberBtn : requestBtn);
  CloseInvoke();
  view->ExecuteSyncRequest();
}

void GuildMemberControl::ReFreshMemberList() {
  BeginList(ListState::member, Guild().GuildMember.Count());
  BindMemberData();
  memberScroll->ResetPosition();
}

void GuildMemberControl::ReFreshRequestList() {
  BeginList(ListState::request, Guild().RequestUsers.Count());
  BindRequestData();
  memberScroll->ResetPosition();
}

void GuildMemberControl::BeginList(ListState list, int count) {
  Hide(memberInfoView);
  currentList_ = list;
  Choose(list == ListState::member ? memberBtn : requestBtn);
  CreatePrefab(memberGrid, count, memberGrid->ChildCount(), item_);
  Show(nobody, count == 0);
  ShowMemberCount();
}

void GuildMemberControl::ShowMemberCount() {
  const TypeCsvInstallation* row = GuildInfoHelper::GetInstance().GetGuildLevelCsv();
  const int count = Guild().GuildMember.Count(), limit = row ? row->population_upper_limit : 0;
  SetText(memberCount, fmt::format("{}/{}", count, limit));
  SetTint(memberCount, count < limit ? Kit::kCream : Kit::kRose);
}

Ref<GuildMemberItemInfo> GuildMemberControl::Item(int index) const {
  return memberGrid->Child(index)->Get<GuildMemberItemInfo>();
}

void GuildMemberControl::BindMemberData() {
  std::vector members(Guild().GuildMember.begin(), Guild().GuildMember.end());
  std::ranges::stable_sort(members, std::greater(), [](const auto& member) { return member->Privilege(); });
  for (int i = 0; i < std::ssize(members); ++i) Item(i)->SetInfo(members[i]);
}

void GuildMemberControl::BindRequestData() {
  int index = 0;
  for (const auto& applicant : Guild().RequestUsers) Item(index++)->SetInfo(applicant);
}

// The chosen one

void GuildMemberControl::SetInfo(int64_t _id, std::shared_ptr<const GuildMember> _memberInfo,
                                 std::shared_ptr<const RequestMember> _requestInfo) {
  selectID_ = _id;
  if (_memberInfo) memberInfo_ = std::move(_memberInfo);
  if (_requestInfo) requestInfo_ = std::move(_requestInfo);
}

void GuildMemberControl::UpdateInfo() {
  if (currentList_ == ListState::member)
    ReadAgain(memberInfo_, Guild().GuildMember, selectID_);
  else
    ReadAgain(requestInfo_, Guild().RequestUsers, selectID_);
}

void GuildMemberControl::ShowSelected() {
  ReFreshMemberList();
  UpdateInfo();
  OpenInfoView();
}

void GuildMemberControl::OpenInfoView() {
  Show(memberInfoView);
  CloseInvoke();
  if (currentList_ == ListState::request) {
    if (!requestInfo_) return;
    memberInfoView->SetRequestInfo(*requestInfo_);
    remainValue = std::min(requestInfo_->RemainTime(), GUtilTime::toUtcTimestamp());
    const bool mayAnswer = GetCurrentType() != GuildPrivilege::Member;
    Show(remainTime, mayAnswer);
    Show(memberInfoView->RequestBtn, mayAnswer);
    if (mayAnswer) CallEvery("RemainTime", 0, 1);
    return;
  }
  if (!memberInfo_) return;
  memberInfoView->SetMemeberInfo(*memberInfo_);
  Show(DismissingBtn, IsDismissing());
  Show(dismissTime, IsDismissing());
  if (!IsDismissing()) return;
  Hide(DismissBtn);
  CallEvery("DismissRemainTime", 0, 1);
}

void GuildMemberControl::Operate(GuildOperateEnum operation) { view->Operate(operation, std::to_string(selectID_)); }

void GuildMemberControl::ShowTips() { Warn(GlobalErrorCode::GUILD_NEED_PRIVILEGE); }

// The countdowns

void GuildMemberControl::RemainTime() {
  const int64_t end = remainValue + Constants::Number("ASSOCIATION_ADMITTANCE_TIME");
  const int64_t left = end - GUtilTime::toUtcTimestamp();
  if (left > 0) return SetText(remainTime, StaticText("TimeLeft", UIUtil::GetTimeFormat(left)));
  CancelCalls("RemainTime");
  ExRequest();
}

void GuildMemberControl::DismissRemainTime() {
  const int64_t left = RecallTime();
  if (left > 0) return SetText(dismissTime, StaticText("TimeLeft", UIUtil::GetTimeFormat(left)));
  CancelCalls("DismissRemainTime");
  ExMember();
}

void GuildMemberControl::SetPresidentIsDismiss() {
  if (!GuildInfoHelper::GetInstance().CanDismissPresident()) return;
  UtilLog::LogError("可以弹劾");
  CancelCalls("SetPresidentIsDismiss");
  if (selectID_ == Guild().President) {
    Show(DismissBtn);
    Hide(DismissingBtn);
  }
  for (const auto& each : memberGrid->GetAllInChildren<GuildMemberItemInfo>()) {
    if (each->memberData && each->memberData->Privilege() == GuildPrivilege::President)
      return Show(each->CanDismissIcon);
  }
}

void GuildMemberControl::Describe(engine::TypeInfo<GuildMemberControl>& type) {
  FIELDS(memberInfoView, removeBtn, changeBtn, advanceBtn, reduceBtn, removeSpecialBtn, DismissBtn, DismissingBtn,
         agreeBtn, refuseBtn, memberBtn, requestBtn, requestText, memberScroll, memberGrid, nobody, guildCode,
         memberCount, remainTime, dismissTime);
  METHODS(RemainTime, DismissRemainTime, SetPresidentIsDismiss);
}

}  // namespace Tolvane::Mirel::View::Panel
