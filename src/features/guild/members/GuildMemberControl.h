// The second tab of the player's guild: its members, or those who would like to join, and the one he has chosen.
#pragma once

#include "features/guild/GuildManager.h"
#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
class GuildInfoView;
class GuildMemberItemInfo;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class MemberInfoViewPanelControl;

class GuildMemberControl : public UIPanelBase {
 public:
  static inline Ref<GuildMemberControl> current;
  enum class ListState { member, request };

  void OpenPanel(UIDataPtr mData) override;
  void ClosePanel(Function action) override;
  void FinishOperation(GuildOperateEnum operation);  // shows what it has changed
  void SetRemindPoint(int _number);                  // how many would like to join

  // The lists. ExMember and ExRequest fetch the guild before they switch.
  void ReFreshMemberList();
  void ReFreshRequestList();
  void ExMember();
  void ExRequest();
  void CloseInvoke();  // ends the countdowns

  // The chosen one
  void SetInfo(int64_t _id, std::shared_ptr<const GuildMember> _memberInfo,
               std::shared_ptr<const RequestMember> _requestInfo);  // null keeps the one before
  void UpdateInfo();                                                // reads him again
  void OpenInfoView();
  void ShowSelected();  // after a change: the list and him

  // What can be done with him
  void Remove() { Operate(GuildOperateEnum::Kick); }
  void Change() { Operate(GuildOperateEnum::ResetPresident); }
  void Advance() { Operate(GuildOperateEnum::Promote); }
  void Reduce() { Operate(GuildOperateEnum::Demotion); }
  void Dismiss() { Operate(GuildOperateEnum::DismissPresident); }
  void Approve() { Operate(GuildOperateEnum::Approve); }
  void Refuse() { Operate(GuildOperateEnum::Disapprove); }
  void ShowTips();
  bool IsRemove = false, IsChange = false, IsAdvance = false, IsReduce = false, IsRemoveSpecial = false;

  bool IsDismissing() const;   // the president's recall has begun
  int64_t RecallTime() const;  // seconds until it takes effect
  GuildPrivilege GetCurrentType() const;

  Ref<GuildInfoView> view;
  Ref<MemberInfoViewPanelControl> memberInfoView;
  Ref<ButtonEx> removeBtn, changeBtn, advanceBtn, reduceBtn;  // of the president
  Ref<ButtonEx> removeSpecialBtn;                             // of an officer, who is not asked
  Ref<ButtonEx> DismissBtn, DismissingBtn;
  Ref<ButtonEx> agreeBtn, refuseBtn;
  Ref<ButtonEx> memberBtn, requestBtn;
  Ref<engine::Label> requestText;
  Ref<engine::ScrollView> memberScroll;
  Ref<SceneObject> memberGrid;
  Ref<SceneObject> nobody;       // stands in an empty list
  Ref<engine::Label> guildCode;  // by which others can apply
  Ref<engine::Label> memberCount, remainTime, dismissTime;
  int64_t remainValue = 0;  // when the chosen one applied

  void Awake() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<GuildMemberControl>& type);

 private:
  void BindButtons();
  void Operate(GuildOperateEnum operation);
  void BeginList(ListState list, int count);
  void ShowMemberCount();
  void BindMemberData();
  void BindRequestData();
  Ref<GuildMemberItemInfo> Item(int index) const;
  GuildManagerViewModel& Guild() const;
  void RemainTime();
  void DismissRemainTime();
  void SetPresidentIsDismiss();

  Ref<SceneObject> item_;
  ListState currentList_ = ListState::member;
  int64_t selectID_ = 0;
  std::shared_ptr<const GuildMember> memberInfo_;
  std::shared_ptr<const RequestMember> requestInfo_;
};

}  // namespace Tolvane::Mirel::View::Panel
