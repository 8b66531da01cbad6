// The login screen's views of notices and of the user agreement.
#pragma once

#include "features/login/RegAndLoginSubView.h"

namespace Tolvane::Mirel::View::Panel {

// A title and a text that scrolls. It is closed by its button or by a tap beside it.
class NoticeViewBase : public RegAndLoginSubView {
 public:
  void AssignUIEvent() override;
  virtual void OnClickCloseBtn() = 0;
  Function BackAction() override { return {this, &NoticeViewBase::OnClickCloseBtn}; }

  Ref<engine::Label> noticeTitle, noticeContent;
  Ref<engine::ScrollView> scrollView;
  Ref<ButtonEx> closeBtn, BackGroudBtn;

  static void Describe(engine::TypeInfo<NoticeViewBase>& type);

 protected:
  void ShowNotice(const std::string& title, const std::string& content);  // from its top
};

// Shown before the sign-in, which it never blocks: without a notice it closes at once.
class GameNoticeView : public NoticeViewBase {
 public:
  void Show() override;
  void TryFetchAndShowGameNotice();
  void OnClickCloseBtn() override;

 private:
  void OnFetched();
};

class GameClauseView : public NoticeViewBase {
 public:
  void OnClickCloseBtn() override;
};

// Shows the zone notices that open by themselves, one after another.
class ZoneNoticeView : public NoticeViewBase {
 public:
  void Show() override;
  void ShowContent();
  void TryFetchAndShowZoneNotice() {}  // the login screen has fetched them
  void OnClickCloseBtn() override;
};

// Lets the player browse all zone notices.
class ZoneNoticeListView : public NoticeViewBase {
 public:
  void Show() override;
  void AssignUIEvent() override;
  void TryFetchAndShowGameNotice();
  void RefreshNotice();
  void OnClickLBtn() { Turn(-1); }
  void OnClickRBtn() { Turn(1); }
  void OnClickCloseBtn() override;

  Ref<engine::Grid> NoticeUIGrid;
  Ref<ButtonEx> LBtn, ReBtn;

  static void Describe(engine::TypeInfo<ZoneNoticeListView>& type);

 private:
  void OnFetched();
  void OnFetchFailed();
  void Turn(int pages);
};

// One entry of that list.
class NoticeBtn : public engine::Component {
 public:
  static constexpr int kHighlighted = 1;

  void Init(int index, Ref<ZoneNoticeListView> list);
  void ChangeState(int newState);
  void OnClickBtn();

  Ref<SceneObject> HighLigntBG, NormalBG;
  Ref<ButtonEx> Btn;
  int state = 0;

  void Awake() override;
  static void Describe(engine::TypeInfo<NoticeBtn>& type);

 private:
  int currentIndex_ = 0;
  Ref<ZoneNoticeListView> zoneNoticeListView_;
};

}  // namespace Tolvane::Mirel::View::Panel
