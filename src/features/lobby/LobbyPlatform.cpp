// What the lobby does with the publishers' platforms: logout, account binding, messages and sharing.
#include "config/GlobalErrorMsgManager.h"
#include "config/ManagerCsv.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/files/Files.h"
#include "engine/render/Graphics.h"
#include "engine/render/Image.h"
#include "features/lobby/MainScenePanel.h"
#include "features/lobby/MainUIRoot.h"
#include "features/login/BindAccountControl.h"
#include "model/GameState.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/UserAccCacheMngr.h"
#include "net/GuideLessonLocalManager.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/UserFileHelper.h"
#include "platforms/JPSDKHelper.h"
#include "platforms/OrvikHelper.h"
#include "ui/framework/UISceneManager.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {

using namespace Mirel::Data::NetIO;
using Mirel::GlobalConstant;
using Mirel::Data::Entity::UserLoginType;
using Mirel::View::Panel::MainScenePanel;

namespace {

bool IsOrvikClient() { return GlobalConstant::CLIENT_VERSION() == GlobalConstant::CLIENT_VERSION_ORVIK; }

}  // namespace

void MainUIRoot::SetListeningToPlatform(bool listen) {
  auto set = [listen]<class... A>(Signal<A...>& signal, std::type_identity_t<Delegate<void(A...)>> handler) {
    if (listen)
      signal += handler;
    else
      signal -= handler;
  };
  if (IsOrvikClient()) set(OrvikHelper::GetInstance().OrvikLogoutResult, {this, &MainUIRoot::OrvikQuit});
  if (!Mirel::View::Panel::UITool::IsJpPlatform()) return;
  JPSDKHelper& bridge = JPSDKHelper::GetInstance();
  set(bridge.OnFacebookLoginComplete, {this, &MainUIRoot::OnJpFacebookLoginComplete});
  set(bridge.OnGoogleLoginComplete, {this, &MainUIRoot::OnJpGoogleLoginComplete});
  set(bridge.OnTwitterLoginComplete, {this, &MainUIRoot::OnTwitterLoginComplete});
  set(bridge.OnIOSGameCenterLoginComplete, {this, &MainUIRoot::OnIOSGameCenterLoginComplete});
}

void MainUIRoot::OrvikQuit() { NetworkAlertUI::RestartGame(); }

void MainUIRoot::CheckUploadDeviceInfo() {
  if (!Mirel::Guide::GuideLessonLocalManager::GetInstance().IsLocalGuideActive()) UserFileHelper::UploadDeviceInfo();
}

// Binding the account

void MainUIRoot::OnJpFacebookLoginComplete(bool isSucc, Text id, Text name, Text msg) {
  OnPlatformLogin(UserLoginType::jp_fb, "JpFacebookLogin", isSucc, id, name, msg);
}

void MainUIRoot::OnJpGoogleLoginComplete(bool isSucc, Text id, Text name, Text msg) {
  OnPlatformLogin(UserLoginType::jp_google, "JpGoogleLogin", isSucc, id, name, msg);
}

void MainUIRoot::OnTwitterLoginComplete(bool isSucc, Text id, Text name, Text msg) {
  OnPlatformLogin(UserLoginType::jp_Twitter, "JpTwitterLogin", isSucc, id, name, msg);
}

void MainUIRoot::OnIOSGameCenterLoginComplete(bool isSucc, Text id, Text name, Text msg) {
  OnPlatformLogin(UserLoginType::jp_IOSGameCenter, "OnIOSGameCenterLoginComplete", isSucc, id, name, msg);
}

// A platform also signs in for other reasons, such as sharing. That must not bind the account.
void MainUIRoot::OnPlatformLogin(UserLoginType type, const char* label, bool isSucc, Text id, Text name, Text msg) {
  const bool wasAsked = BindAccountControl::TakeAskedPlatform(type);
  if (!isSucc) return UtilLog::Log("{} fail:{}", label, msg);
  if (wasAsked) JpBindAccount(id, name, type);
}

// The platform's id signs the account in from then on, so it stays out of the log.
void MainUIRoot::JpBindAccount(Text token, Text, UserLoginType userLoginType) {
  const std::string type = Mirel::Data::Entity::TypeText(userLoginType);
  UtilLog::Log("JpRegist UserLoginType:{}", type);
  if (token.empty()) return UtilLog::Log("JpRegist fail:the platform has named no id");
  const auto request = std::make_shared<JPBindAccount>(ProtocolConstant::Instance().UID, token, type);
  request->OnSuccessfulDelegate += {this, &MainUIRoot::finishJpBindAccount};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void MainUIRoot::finishJpBindAccount() {
  Mirel::Data::Local::UserAccCacheMngr::GetInstance().DeleteAllUserInfo();
  Mirel::View::UIFrame::UISceneManager::getInstance().GoBackMainScene();
  NetworkAlertUI::TryShowWarningTipBox("Bind Success");
}

// Sharing

bool MainUIRoot::ShareImageForFaceBook() {
  return Share("ShareImageForFaceBook", [](Text path) { OrvikHelper::GetInstance().ShareFacebook(path); });
}

bool MainUIRoot::ShareImageForShareKakao() {
  return Share("ShareImageForShareKakao", [](Text) {
    const auto& texts = Mirel::GlobalErrorMsgManager::GetInstance();
    OrvikHelper::GetInstance().ShareKakao(texts.GetItem(GlobalErrorCode::SHARE_TITLE),
                                          texts.GetItem(GlobalErrorCode::SHARE_CONTENT));
  });
}

bool MainUIRoot::ShareImageForTwitter() {
  return Share("ShareImageForTwitter", [](Text path) {
    JPSDKHelper::GetInstance().DoTwitterShare(GameTables().GetClientPlatformConstant("JPTwitterShareContent"), path);
  });
}

bool MainUIRoot::Share(const char* name, Delegate<void(Text)> send) {
  if (std::exchange(sharelock_, true)) {
    UtilLog::Log("{} lock", name);
    return false;
  }
  const int64_t ticks = engine::Time::ToLocal(engine::Time::Utc()).ticks;
  StartRoutine(TryShareKrImage(fmt::format("{}/{}.png", engine::Files::TemporaryPath(), ticks), std::move(send)));
  return true;
}

// The lock is freed first, so that no failure can leave it set.
engine::Routine MainUIRoot::TryShareKrImage(std::string path, Delegate<void(Text)> action) {
  co_await engine::EndOfFrame();
  sharelock_ = false;
  UtilLog::Log(path);
  if (engine::Files::Write(path, engine::Graphics::Instance().Capture().Png()))
    action(path);
  else
    UtilLog::LogError("the screenshot {} cannot be written", path);
}

// The publisher's messages

void MainScenePanel::QueryPlatformMessages() {
  if (!IsOrvikClient()) return;
  OrvikHelper::GetInstance().msgQueryResult += {this, &MainScenePanel::OrvikMessageResult};
  OrvikHelper::GetInstance().OrvikQueryMessageStatus();
}

void MainScenePanel::ForgetPlatformMessages() { OrvikHelper::GetInstance().msgQueryResult.Clear(); }

}  // namespace Tolvane
