#include "net/NetworkAlertUI.h"

#include "assets/AssetsManager.h"
#include "audio/AudioManager.h"
#include "config/GlobalErrorMsgManager.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/types/TypeRegistry.h"
#include "net/NetIOErrorCode.h"
#include "net/NetMsgBase.h"
#include "net/NetMsgErrorCodeManager.h"
#include "net/NetworkBox.h"

namespace Tolvane {

using Mirel::GlobalErrorMsgManager;
using Mirel::Core::Manager::Audio::AudioManager;
using Mirel::Data::NetIO::NetIOErrorCode;
using Mirel::Data::NetIO::NetMsgBase;
using Mirel::View::Panel::NetworkWatingBoxBase;

namespace {

struct Container {
  Ref<SceneObject> object;
};
Ref<SceneObject>& BoxContainer() { return engine::Services::Get<Container>().object; }
Ref<NetworkBox> Box() { return NetworkAlertUI::GetBox().As<NetworkBox>(); }

// What goes wrong here must not reach the request that has failed.
template <class Work>
void Guarded(const char* operation, Work work) {
  try {
    work();
  } catch (const std::exception& error) {
    UtilLog::LogError("{} fail : {}", operation, error.what());
  }
}

}  // namespace

// Requests

void NetworkAlertUI::BindDelegate(NetMsgBase& msg, ExceptionMode bindMode) {
  switch (bindMode) {
    case ExceptionMode::loadIntoMainUI:
      msg.OnErrorDelegate += &ShowRestartOnError;
      msg.OnTimeOutDelegate += &ShowRestartOnTimeOut;
      msg.OnFailedDelegate += &ShowRestartOnFailed;
      msg.needShowConnect = false;
      return;
    case ExceptionMode::loadIntoBattle:
      msg.OnErrorDelegate += &ShowRestartOnError;
      msg.OnTimeOutDelegate += &ShowRetryOnTimeOut;
      msg.OnFailedDelegate += &ShowRestartOnFailed;
      return;
    case ExceptionMode::sendNormalMsg:
      msg.OnErrorDelegate += &ShowRestartOnError;
      msg.OnTimeOutDelegate += &ShowRetryOnTimeOut;
      msg.OnFailedDelegate += &HandleNormalMsgFailed;
      return;
    case ExceptionMode::backGroundNoWarning:
      return;
  }
}

void NetworkAlertUI::UnbindDelegate(NetMsgBase& msg) {
  msg.OnErrorDelegate -= &ShowRestartOnError;
  msg.OnTimeOutDelegate -= &ShowRestartOnTimeOut;
  msg.OnTimeOutDelegate -= &ShowRetryOnTimeOut;
  msg.OnFailedDelegate -= &ShowRestartOnFailed;
  msg.OnFailedDelegate -= &HandleNormalMsgFailed;
}

void NetworkAlertUI::ShowRestartOnError(const std::string& code) { ShowRestart(code); }
void NetworkAlertUI::ShowRestartOnTimeOut(engine::HttpState) { ShowRestart("timeout"); }
void NetworkAlertUI::ShowRestartOnFailed(const std::string& detail) { ShowRestart(detail); }
void NetworkAlertUI::ShowRetryOnError(int) { ShowRetry(); }
void NetworkAlertUI::ShowRetryOnTimeOut(engine::HttpState) { ShowRetry(); }

namespace {

void GoBackMainScene(const std::string& detail) {
  try {
    Box()->GoBackMainScene();
  } catch (const std::exception& error) {
    UtilLog::Log("{} Fail to GoBackMainScene {}", detail, error.what());
  }
}

}  // namespace

void NetworkAlertUI::HandleNormalMsgFailed(const std::string& detail) {
  if (detail == "-100") return ShowRestart(detail);
  Guarded("HandleNormalMsgFailed", [&] {
    if (detail == NetIOErrorCode::AP_NOT_OPEN || detail == NetIOErrorCode::E24003) GoBackMainScene(detail);
    auto text = Mirel::Data::NetIO::NetMsgErrorCodeManager::GetInstance().GetItem(detail);
    if (text)
      TryShowWarningTipBox(*text);
    else
      ShowRestart("unknown");
  });
}

// Boxes

namespace {

std::string TextOf(const std::string& key) { return GlobalErrorMsgManager::GetInstance().GetItem(key); }

const char* RestartText(const std::string& tag) {
  constexpr std::pair<std::string_view, const char*> kTexts[] = {
      {"A0", GlobalErrorCode::RESET_GAME_CONTENT},         {"A1", GlobalErrorCode::RESET_GAME_CONTENT},
      {"A2", GlobalErrorCode::RESET_GAME_CONTENT},         {"A5", GlobalErrorCode::RESET_GAME_CONTENT},
      {"A3", GlobalErrorCode::NOT_ALOW_MULTI_DEVICE_TEXT}, {"A4", GlobalErrorCode::RELOGIN_CONTENT}};
  auto text = std::ranges::find(kTexts, tag, &std::pair<std::string_view, const char*>::first);
  return text == std::end(kTexts) ? GlobalErrorCode::DATA_ERROR_TEXT : text->second;
}

}  // namespace

void NetworkAlertUI::ShowConnecting(bool isShow) {
  Guarded("ShowConnecting", [&] { Box()->ShowWait(isShow); });
}

void NetworkAlertUI::ShowRetry() {
  Guarded("ShowRetry", [] { Box()->ShowTimeOut(); });
}

void NetworkAlertUI::ShowRestart(const std::string& tag) {
  if (tag == NetIOErrorCode::F10) return ShowRetry();  // the server was not reached
  Guarded("ShowRestart",
          [&] { Box()->ShowRestartGame(TextOf(GlobalErrorCode::NOTICE_TITLE), TextOf(RestartText(tag)), tag); });
}

void NetworkAlertUI::ShowRestart(const std::string& title, const std::string& content) {
  Guarded("ShowRestart", [&] { Box()->ShowRestartGame(title, content, ""); });
}

bool NetworkAlertUI::CheckIsBlockIngUser() {
  const Ref<NetworkBox> box = BoxContainer() ? BoxContainer()->Get<NetworkBox>() : nullptr;
  return box && box->IsBlockingUser();
}

void NetworkAlertUI::RestartGame() { Box()->OnClickRestartGame(); }

void NetworkAlertUI::ShowBlockAnima(float delay) {
  Guarded("ShowBlockAnima", [&] { Box()->ShowBlockAnima(delay); });
}

void NetworkAlertUI::HideBlockAnima() {
  Guarded("HideBlockAnima", [] { Box()->HideBlockAnima(); });
}

// Tips

void NetworkAlertUI::TryShowWarningTipBox(const std::string& text) {
  Guarded("TryShowTipBox", [&] {
    UtilLog::Log("showTip:{}", text);
    Box()->ShowTips(text);
    AudioManager::PlaySound(AudioManager::UI_SNDEFF_ERROR);
  });
}

void NetworkAlertUI::TryShowWarningTipByTag(const std::string& tag) {
  UtilLog::Log("TryShowWarningTipByTag:" + tag);
  TryShowWarningTipBox(TextOf(tag));
}

void NetworkAlertUI::TryShowWarningTipByErrorCode(int code) {
  TryShowWarningTipBox(GlobalErrorMsgManager::GetInstance().GetItem(code));
}

void NetworkAlertUI::ShowMsgAlert(const std::string& title, const std::string& buttonName,
                                  const std::vector<UIAlertInfo>& lines, Function listener) {
  Guarded("ShowMsgAlert", [&] { Box()->ShowMsgAlert(title, buttonName, lines, std::move(listener)); });
}

// The box itself

Ref<NetworkWatingBoxBase> NetworkAlertUI::GetBox() {
  Ref<NetworkWatingBoxBase> box;
  Guarded("GetBox", [&] {
    Ref<SceneObject>& container = BoxContainer();
    if (!container) {
      container = AssetsManager::LoadAndInstantiate("UI/Prefab/NetworkAlertUI", AssetsManager::AssetsType::UIPrefab);
      container->KeepAcrossScenes();
    }
    box = container->Get<NetworkWatingBoxBase>();
    if (!box) UtilLog::LogError("the template of the network box has no box");
  });
  return box;
}

void NetworkAlertUI::Dispose() {
  Ref<SceneObject>& container = BoxContainer();
  engine::Destroy(container ? container : engine::Find("/NetWorkAlertUI"));
  container = nullptr;
}

void NetworkAlertUI::Describe(engine::TypeInfo<NetworkAlertUI>& type) {
  using Alert = NetworkAlertUI;
  const auto bind = [](const std::shared_ptr<NetMsgBase>& msg, ExceptionMode mode) {
    if (msg) BindDelegate(*msg, mode);
  };
  type.Static("BindDelegate", +bind);
  STATICS(ShowConnecting, ShowRetry);
  type.Static("ShowRestart", static_cast<void (*)(const std::string&)>(&Alert::ShowRestart));
  type.Static("ShowRestart", static_cast<void (*)(const std::string&, const std::string&)>(&Alert::ShowRestart));
  STATICS(CheckIsBlockIngUser, RestartGame, TryShowWarningTipBox, TryShowWarningTipByTag, TryShowWarningTipByErrorCode,
          ShowMsgAlert, ShowBlockAnima, HideBlockAnima, GetBox, Dispose, ShowRestartOnError, ShowRestartOnTimeOut,
          ShowRestartOnFailed, ShowRetryOnError, ShowRetryOnTimeOut, HandleNormalMsgFailed);
}

}  // namespace Tolvane
