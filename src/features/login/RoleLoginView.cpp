#include "features/login/RoleLoginView.h"

#include "assets/VersionComparator4Login.h"
#include "core/Edition.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextLayout.h"
#include "features/login/LineUpView.h"
#include "features/login/LoginFormal.h"
#include "model/GameState.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/ZoneRoleInfo.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/NoticeRequests.h"
#include "net/requests/RoleRequests.h"
#include "platforms/AdjustJP.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace Data::NetIO;
using Data::Entity::SvrZone;
using Data::Entity::UserLoginType;
using Data::Entity::ZoneRoleInfo;
using ScreenTools::StaticText;

namespace {

constexpr float kEnterCoolDown = 5;  // seconds
constexpr int kVersionRetries = 3;
constexpr float kWaitingAfter = 2.5f;  // seconds, as for requests

bool IsForJapan() { return Edition::languageDefault() == Edition::Language::jp; }
bool IsIn(const SvrZone& zone, int state) { return zone.status == std::to_string(state); }

// Returns the text key of a state in which nobody can enter, else null.
const char* WhyClosed(const SvrZone& zone) {
  if (IsIn(zone, ProtocolConstant::SERVER_STATE_MAINTAIN)) return "ServerStateMaintain";
  if (IsIn(zone, ProtocolConstant::SERVER_STATE_OFFLINE)) return "ServerStateOffline";
  return nullptr;
}

// Returns nullopt where the template decides.
std::optional<bool> MaySwitchAccount() {
  using enum Edition::SDKPlatform;
  if (GlobalConstant::CLIENT_VERSION() == GlobalConstant::CLIENT_VERSION_YIJIE) return false;
  if (Edition::sdkPlatform() == android_tw || Edition::sdkPlatform() == ios_tw) return std::nullopt;
  return !IsForJapan() && Edition::languageDefault() != Edition::Language::kr;
}

}  // namespace

void RoleLoginView::Show() {
  CancelEnterGameCD();
  UtilLog::Log("role view show called");
  RegAndLoginSubView::Show();
  ShowZone();
  ShowAcc();
  if (!IsForJapan()) return;
  for (const auto& label : enterGameBtn->Owner()->GetAllInChildren<engine::Label>())
    label->Owner()->SetLocalPosition({4, 0, 0});
}

void RoleLoginView::Hide() {
  StopEntering();
  DropNotices();
  RegAndLoginSubView::Hide();
}

void RoleLoginView::AssignUIEvent() {
  switchZoneBtn->onClick.Add({this, &RoleLoginView::OnClickSwitchZoneBtn});
  switchAccBtn->onClick.Add({this, &RoleLoginView::OnClickSwitchAccBtn});
  enterGameBtn->onClick.Add({this, &RoleLoginView::CheckBeforeEnterGame});
  zoneNoticeBtn->onClick.Add({this, &RoleLoginView::OnClickZoneNoticeBtn});
  JpBackBtn->onClick.Add({this, &RoleLoginView::OnClickJpBackBtn});
}

void RoleLoginView::ShowZone() {
  ZoneRoleInfo& zones = ZoneRoleInfo::GetInstance();
  const SvrZone* last = zones.GetLastVisitZone();
  const SvrZone* zone = zones.GetCurrZone() ? zones.GetCurrZone() : last;
  const bool isProposed = !zone && (zone = zones.GetLatestZone());
  SwitchText->SetActive(isProposed);
  if (isProposed) switchZoneBtn->SetIsEnabled(true);
  if (!zone) {
    currUserZone_.reset();
    return UtilLog::LogError("no zone server");
  }
  currUserZone_ = *zone;

  std::string text = zone->name;
  if (last && last->zid == zone->zid) text += " " + StaticText("LastLogin");
  const char* closed = WhyClosed(*zone);
  switchZoneLabel->SetText(closed ? StaticText(closed) + " " + text : text);
  enterGameBtn->SetIsEnabled(!closed);
  TryBindRID();
}

void RoleLoginView::TryBindRID() {
  if (!currUserZone_) return;
  ZoneRoleInfo& zones = ZoneRoleInfo::GetInstance();
  ProtocolConstant::Instance().BindZRPair(currUserZone_->zid, zones.GetExistedRoleIDOfZone(currUserZone_->zid));
  zones.SetSvrZone(currUserZone_->zid);
}

void RoleLoginView::ShowAcc() {
  if (const std::optional<bool> may = MaySwitchAccount()) switchAccBtn->Owner()->SetActive(*may);
  const Data::Entity::UserAccCache* account = Data::Local::UserAccCacheMngr::GetInstance().GetCurrUser();
  if (!account) return UtilLog::LogError("流程异常 这里不应该拿不到 cache");
  if (IsForJapan()) JpBackBtn->Owner()->SetActive(account->logintype != UserLoginType::guest);
  switchAccLabel->SetText(engine::TextLayout::Escape(account->ShownName()));
}

// Entering

void RoleLoginView::OnClickEnterGameBtn() {
  if (check_) return ShowWaiting();
  if (std::exchange(isEnterGameCD_, true)) return UtilLog::Log("isEnterGameCD");
  CallLater("CancelEnterGameCD", kEnterCoolDown);
  if (IsForJapan()) GameAnalytics::GetInstance(GameAnalytics::JP_Adjust)->TriggerEventRoleLogin();
  DropNotices();
  if (ScreenTools::IsBusy()) return;
  if (!currUserZone_) {
    UtilLog::LogError("异常流程，currUserZone未付值");
    return ShowTipOf(GlobalErrorCode::PLEASE_CHOOSE_ZONE_SERVER);
  }
  ProtocolConstant::SetGameURLBaseByZone(*currUserZone_);
  CheckVersion();
}

void RoleLoginView::StopEntering() {
  EndVersionCheck();
  if (request_) std::exchange(request_, nullptr)->Cancel();
}

void RoleLoginView::Send(const Request& request) {
  request_ = request;
  LoginFormal::Send(request);
}

void RoleLoginView::CancelEnterGameCD() {
  isEnterGameCD_ = false;
  CancelCalls("CancelEnterGameCD");  // it would cut the next cool-down short
}

void RoleLoginView::CheckVersion() {
  retryCount_ = 0;
  CallLater("ShowWaiting", kWaitingAfter);
  StartVersionCheck();
}

void RoleLoginView::StartVersionCheck() {
  const auto check = check_ = std::make_shared<VersionComparator4Login>();
  check->OnVersionComplete = {this, &RoleLoginView::FinishCheckVersion};
  check->OnVersionError = {this, &RoleLoginView::FailCheckVersion};
  check->OnCheckVersionTimeOut = {this, &RoleLoginView::CheckVersionTimeOut};
  check->CheckVersion();
}

void RoleLoginView::CheckVersionTimeOut() {
  if (++retryCount_ <= kVersionRetries)
    StartVersionCheck();
  else
    FinishCheckVersion(0);
}

void RoleLoginView::EndVersionCheck() {
  if (check_) std::exchange(check_, nullptr)->Cancel();
  CancelCalls("ShowWaiting");
  waiting->SetActive(false);
}

void RoleLoginView::ShowWaiting() { waiting->SetActive(true); }

void RoleLoginView::FinishCheckVersion(int status) {
  EndVersionCheck();
  if (status != 0) return ShowOutdatedAlert();
  if (!currUserZone_) return;
  const std::string& zid = currUserZone_->zid;
  const std::string rid = ZoneRoleInfo::GetInstance().GetExistedRoleIDOfZone(zid);
  UtilLog::Log("登陆 检查，zid=" + zid);
  UtilLog::Log("登陆 检查，rid=" + (rid.empty() ? " null" : rid));
  if (!rid.empty()) {
    UtilLog::Log("准备进入 登录role流程");
    ProtocolConstant::Instance().BindZRPair(zid, rid);
    return CheckServerBeforeNormalLogin();
  }
  UtilLog::Log("此账号在此区 从未登录过,zid:" + zid);
  UtilLog::Log("准备进入 创建role流程");
  if (IsIn(*currUserZone_, ProtocolConstant::SERVER_STATE_FULL))
    return ShowTipOf(GlobalErrorCode::CANNOT_CREATE_ROLE_CHOOSE_OTHER_ZONE);
  CheckServerBeforeCreate();
}

void RoleLoginView::ShowOutdatedAlert() {
  NetworkAlertUI::ShowMsgAlert(StaticText("CheckVersionTitle"), StaticText("CheckVersionBtn"),
                               {{.size = 30, .info = StaticText("CheckVersionContent"), .spacing = 4}},
                               {this, &RoleLoginView::MsgGetVersionYesHD});
}

void RoleLoginView::MsgGetVersionYesHD() { engine::App::Quit(); }

void RoleLoginView::CheckServerBeforeNormalLogin() {
  if (!ScreenTools::IsBusy()) CheckServer({this, &RoleLoginView::AfrerCheckServerState});
}

void RoleLoginView::CheckServerBeforeCreate() { CheckServer({this, &RoleLoginView::BeginRoleCreate}); }

void RoleLoginView::CheckServer(Function onSuccess) {
  const auto request = std::make_shared<GetGameSVState>();
  request->OnSuccessfulDelegate += std::move(onSuccess);
  request->OnFailedDelegate += {this, &RoleLoginView::ChechServerFail};
  request->OnErrorDelegate += {this, &RoleLoginView::ChechServerFail};
  request->OnTimeOutDelegate += {this, &RoleLoginView::ChechServerTimeOut};
  Send(request);
}

void RoleLoginView::ChechServerFail(Text) {
  NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::CAN_NOT_CONNECT_TO_SERVER);
}

void RoleLoginView::BeginRoleCreate() {
  const std::string& zid = currUserZone_.value().zid;
  const std::string key = ProtocolConstant::Instance().Token + "|" + zid;
  Request& request = creations_[key];
  if (request) {
    ProtocolManager::GetInstance().AddMsgIntoPool(request->MsgID, request);
    request_ = request;
    return request->ReSendMsg();
  }
  request = std::make_shared<RoleCreateLogic>(zid);
  request->OnSuccessfulDelegate += {this, &RoleLoginView::OnRoleCreateSucc};
  request->OnFailedDelegate += {this, &RoleLoginView::OnRoleCreateFail};
  request->OnFailedDelegate += {this, [this, key](Text) { creations_.erase(key); }};
  request->OnErrorDelegate += {this, &RoleLoginView::OnRoleCreateError};
  request->OnTimeOutDelegate += {ctrl, &LoginFormal::LoginTimeout};
  Send(request);
}

void RoleLoginView::OnRoleCreateSucc() {
  ProtocolConstant::Instance().NeedTrackCreateRole = true;
  StartRoleLogin();
}

void RoleLoginView::OnRoleCreateFail(Text text) {
  ShowTipOf(GlobalErrorCode::CAN_NOT_CREATE_ROLE);
  UtilLog::LogError(text);
}

void RoleLoginView::StartRoleLogin() {
  if (ProtocolManager::GetInstance().getNormalMsgCount() > 0) return;
  UtilLog::Log("===== 开始role登陆流程 =====");
  const auto request = std::make_shared<RoleLoginLogic>();
  request->OnSuccessfulDelegate += {this, &RoleLoginView::OnRoleLoginSucc};
  request->OnErrorDelegate += {this, &RoleLoginView::OnRoleLoginFail};
  request->OnFailedDelegate += {this, &RoleLoginView::OnRoleLoginFail};
  request->OnTimeOutDelegate += {ctrl, &LoginFormal::LoginTimeout};
  Send(request);
}

void RoleLoginView::OnRoleLoginSucc() {
  CancelEnterGameCD();
  ProtocolManager::GetInstance().StartRoleLogin();
}

void RoleLoginView::OnRoleLoginFail(Text error) {
  CancelEnterGameCD();
  if (!LineUpView::IsQueueError(error)) return NetworkAlertUI::TryShowWarningTipByTag(error);
  if (const std::optional<int> ahead = LineUpView::PlayersAhead(error)) ctrl->lineUpView->ShowLineUp(*ahead);
}

// Side buttons

void RoleLoginView::OnClickSwitchZoneBtn() {
  StopEntering();
  DropNotices();
  if (ScreenTools::IsBusy()) return;
  ctrl->SwitchSubView(LoginSubView::roleLoginView, LoginSubView::selectServerView);
}

void RoleLoginView::OnClickSwitchAccBtn() {
  StopEntering();
  DropNotices();
  if (ScreenTools::IsBusy()) return;
  ctrl->SwitchSubView(LoginSubView::roleLoginView, LoginSubView::selectAccView);
}

void RoleLoginView::OnClickZoneNoticeBtn() {
  StopEntering();
  if (ScreenTools::IsBusy()) return;
  const auto request = std::make_shared<GetGameZoneNotice>();
  notices_ = request;
  request->OnSuccessfulDelegate += {this, &RoleLoginView::GetNoticeSuccessful};
  request->OnFailedDelegate += {this, &RoleLoginView::GetNoticeFail};
  request->OnErrorDelegate += {this, &RoleLoginView::GetNoticeFail};
  request->OnTimeOutDelegate += {this, &RoleLoginView::GetNoticeTimeOutDelegate};
  LoginFormal::Send(request);
}

// Whoever goes on does not wait for them.
void RoleLoginView::DropNotices() {
  if (notices_) std::exchange(notices_, nullptr)->Cancel();
}

void RoleLoginView::GetNoticeSuccessful() {
  ctrl->SwitchSubView(LoginSubView::roleLoginView, LoginSubView::zoneNoticeListView);
}

void RoleLoginView::GetNoticeFail(Text) { ShowTipOf(GlobalErrorCode::CAN_NOT_GET_NOTICE); }

void RoleLoginView::OnClickJpBackBtn() {
  StopEntering();
  DropNotices();
  if (!ScreenTools::IsBusy()) ctrl->ChoosePlatform();
}

void RoleLoginView::Describe(engine::TypeInfo<RoleLoginView>& type) {
  FIELDS(enterGameBtn, zoneNoticeBtn, switchZoneBtn, switchZoneLabel, switchAccBtn, switchAccLabel, JpBackBtn,
         SwitchText, waiting);
  METHODS(CancelEnterGameCD, ShowWaiting);
}

}  // namespace Tolvane::Mirel::View::Panel
