#include "features/login/NoticeViews.h"

#include "config/ManagerCsv.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "features/login/LoginFormal.h"
#include "model/GameState.h"
#include "model/player/SystemNoticeMngr.h"
#include "net/requests/NoticeRequests.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace Data::NetIO;
using Data::Entity::SystemNoticeMngr;

namespace {

void OnAnyFailure(NetMsgBase& request, const Function& handler) {
  request.OnFailedDelegate += [handler](const std::string&) { handler(); };
  request.OnErrorDelegate += [handler](const std::string&) { handler(); };
  request.OnTimeOutDelegate += [handler](engine::HttpState) { handler(); };
}

}  // namespace

// NoticeViewBase

void NoticeViewBase::AssignUIEvent() {
  closeBtn->onClick.Add({this, &NoticeViewBase::OnClickCloseBtn});
  BackGroudBtn->onClick.Add({this, &NoticeViewBase::OnClickCloseBtn});
}

void NoticeViewBase::ShowNotice(const std::string& title, const std::string& content) {
  noticeTitle->SetText(title);
  noticeContent->SetText(content);
  closeBtn->Owner()->SetActive(true);
  scrollView->ResetPosition();
}

void NoticeViewBase::Describe(engine::TypeInfo<NoticeViewBase>& type) {
  FIELDS(noticeTitle, noticeContent, scrollView, closeBtn, BackGroudBtn);
}

// GameNoticeView

void GameNoticeView::Show() {
  NoticeViewBase::Show();
  closeBtn->Owner()->SetActive(false);
}

void GameNoticeView::TryFetchAndShowGameNotice() {
  ctrl = LoginFormal::GetInstance();  // the view has not been awake yet
  const auto request = std::make_shared<GetGameNotice>();
  request->OnSuccessfulDelegate += {this, &GameNoticeView::OnFetched};
  OnAnyFailure(*request, {this, &GameNoticeView::OnClickCloseBtn});
  LoginFormal::Send(request);
}

void GameNoticeView::OnFetched() {
  const Data::Entity::GameEntryNotice& notice = SystemNoticeMngr::GetInstance().gameEntryNotice;
  if (engine::Text::Trim(notice.content).empty()) return OnClickCloseBtn();
  Show();
  ShowNotice(notice.title, notice.content);
}

void GameNoticeView::OnClickCloseBtn() {
  Hide();
  ctrl->connRemoteCheckBox->Owner()->SetActive(false);
  ctrl->EnterMainFlow();
}

// GameClauseView

void GameClauseView::OnClickCloseBtn() {
  if (ctrl->CurrentView() == LoginSubView::gameClauseView)
    ctrl->BackToPreView();
  else
    Hide();  // ShowGameClause has laid it over the current view
}

// ZoneNoticeView

void ZoneNoticeView::Show() {
  NoticeViewBase::Show();
  ShowContent();
}

void ZoneNoticeView::ShowContent() {
  const SystemNoticeMngr& notices = SystemNoticeMngr::GetInstance();
  const int index = notices.CurrentPopZoneNoticeIndex;
  if (index < 0 || index >= std::ssize(notices.popZoneEntryNoticeList)) return;
  ShowNotice(notices.popZoneEntryNoticeList[index]->title, notices.popZoneEntryNoticeList[index]->content);
}

void ZoneNoticeView::OnClickCloseBtn() {
  SystemNoticeMngr& notices = SystemNoticeMngr::GetInstance();
  if (++notices.CurrentPopZoneNoticeIndex < std::ssize(notices.popZoneEntryNoticeList)) return ShowContent();
  Hide();  // the switch takes this id for the announcement window
  ctrl->SwitchSubView(LoginSubView::zoneNoticeView, LoginSubView::roleLoginView);
}

// ZoneNoticeListView

void ZoneNoticeListView::Show() {
  NoticeViewBase::Show();
  closeBtn->Owner()->SetActive(false);
  TryFetchAndShowGameNotice();
}

void ZoneNoticeListView::AssignUIEvent() {
  NoticeViewBase::AssignUIEvent();
  LBtn->onClick.Add({this, &ZoneNoticeListView::OnClickLBtn});
  ReBtn->onClick.Add({this, &ZoneNoticeListView::OnClickRBtn});
}

void ZoneNoticeListView::TryFetchAndShowGameNotice() {
  RemoveEntries(NoticeUIGrid->Owner());
  const auto request = std::make_shared<GetGameZoneNotice>();
  request->OnSuccessfulDelegate += {this, &ZoneNoticeListView::OnFetched};
  OnAnyFailure(*request, {this, &ZoneNoticeListView::OnFetchFailed});
  request->SendMsg();
}

void ZoneNoticeListView::OnFetched() {
  SystemNoticeMngr& notices = SystemNoticeMngr::GetInstance();
  notices.CurrentZoneNoticeIndex = 0;
  RemoveEntries(NoticeUIGrid->Owner());  // of an earlier fetch that has just been answered
  for (size_t i = 0; i < notices.zoneEntryNoticeList.size(); ++i)
    AddEntry("UI/Prefab/Login/NoticeBtn", NoticeUIGrid->Owner());
  NoticeUIGrid->Reposition();
  RefreshNotice();
  closeBtn->Owner()->SetActive(true);
}

void ZoneNoticeListView::OnFetchFailed() {
  ShowNotice(GameTables().GetNameStatic("获取游戏公告失败"), "");
  ShowTipOf(GlobalErrorCode::CAN_NOT_GET_NOTICE);
}

void ZoneNoticeListView::RefreshNotice() {
  int index = 0;
  for (const Ref<NoticeBtn>& entry : NoticeUIGrid->Owner()->GetAllInChildren<NoticeBtn>())
    entry->Init(index++, Ref<ZoneNoticeListView>(this));

  const SystemNoticeMngr& notices = SystemNoticeMngr::GetInstance();
  if (notices.CurrentZoneNoticeIndex >= std::ssize(notices.zoneEntryNoticeList)) return ShowNotice("", "");
  const auto& notice = notices.zoneEntryNoticeList[notices.CurrentZoneNoticeIndex];
  ShowNotice(notice->title, notice->content);
}

void ZoneNoticeListView::Turn(int pages) {
  SystemNoticeMngr& notices = SystemNoticeMngr::GetInstance();
  const int count = static_cast<int>(notices.zoneEntryNoticeList.size());
  if (count > 0) notices.CurrentZoneNoticeIndex = (notices.CurrentZoneNoticeIndex + pages + count) % count;
  RefreshNotice();
}

void ZoneNoticeListView::OnClickCloseBtn() {
  Hide();  // the switch takes this id for the announcement window
  ctrl->SwitchSubView(LoginSubView::zoneNoticeListView, LoginSubView::roleLoginView);
}

void ZoneNoticeListView::Describe(engine::TypeInfo<ZoneNoticeListView>& type) { FIELDS(NoticeUIGrid, LBtn, ReBtn); }

// NoticeBtn

void NoticeBtn::Awake() { Btn->onClick.Add({this, &NoticeBtn::OnClickBtn}); }

void NoticeBtn::Init(int index, Ref<ZoneNoticeListView> list) {
  currentIndex_ = index;
  zoneNoticeListView_ = list;
  ChangeState(index == SystemNoticeMngr::GetInstance().CurrentZoneNoticeIndex ? kHighlighted : 0);
}

void NoticeBtn::ChangeState(int newState) {
  state = newState;
  HighLigntBG->SetActive(state == kHighlighted);
  NormalBG->SetActive(state != kHighlighted);
}

void NoticeBtn::OnClickBtn() {
  SystemNoticeMngr::GetInstance().CurrentZoneNoticeIndex = currentIndex_;
  zoneNoticeListView_->RefreshNotice();
}

void NoticeBtn::Describe(engine::TypeInfo<NoticeBtn>& type) { FIELDS(HighLigntBG, NormalBG, Btn); }

}  // namespace Tolvane::Mirel::View::Panel
