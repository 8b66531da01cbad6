#include "features/login/UILoadingAssetBundle.h"

#include "assets/AssetsBundle.h"
#include "assets/AssetsManager.h"
#include "assets/C2RM.h"
#include "assets/GLoader.h"
#include "assets/_Document.h"
#include "assets/servers/NetEnvRemote.h"
#include "assets/servers/NetMsgRouter.h"
#include "config/ManagerCsv.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/native/Native.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UIAlert.h"
#include "ui/widgets/UtilWebViewHelp.h"

namespace Tolvane {

using ScreenTools::StaticText;

namespace {

AssetsBundle& Driver() { return AssetsBundle::GetInstance(); }

struct Button {
  const char* caption;
  Function action;
};

Ref<UIAlert> ShowBox(const Button& yes, const Button& no = {}) {
  auto alert = GUtilUISuper::show<UIAlert>("UIAlert");
  alert->setListener(yes.action, no.action);
  alert->setButton(true, StaticText(yes.caption), no.caption ? StaticText(no.caption) : "");
  return alert;
}

void Ask(const char* title, const std::string& question, const char* advice, const Button& yes, const Button& no = {}) {
  ShowBox(yes, no)->setDataFormat(StaticText(title), {{30, question, 4}, {24, StaticText(advice), 10}});
}

}  // namespace

// Server addresses

void UILoadingAssetBundle::Start() {
  ShowProgressWidgets(false);
  initNetRouter();
}

void UILoadingAssetBundle::initNetRouter() {
  UtilLog::Log("==initNetRouter ");
  if (!env_) {
    env_ = std::make_shared<NetEnvRemote>();
    env_->OnFinish += {this, &UILoadingAssetBundle::OnTask1Finish};
  }
  env_->Init(_Document::Channel());
}

void UILoadingAssetBundle::OnTask1Finish(int error) {
  if (error != 0) return NetworkError({this, &UILoadingAssetBundle::initNetRouter});
  ShowProgressWidgets(true);
  CheckVersion();
}

// Version check

void UILoadingAssetBundle::CheckVersion() {
  ShowState("AssetsBundleGetVersionText");
  Driver().DoExtraInit_IfCDNLoad();
  Driver().StartCheckVersion({this, &UILoadingAssetBundle::notify}, {this, &UILoadingAssetBundle::notifyError});
}

void UILoadingAssetBundle::notify(int count) {
  if (count == AssetsBundle::UP_TO_DATE) return AssetsManager::LoadScene("LoginFromal");
  if (count == AssetsBundle::NO_INDEX) return NetworkError([] { Driver().Retry(); });
  ShowState("AssetsBundleGetVersionText");
  GetSerVersion();
}

void UILoadingAssetBundle::notifyError(int param) {
  if (param == AssetsBundle::NO_VERSION) {
    ShowState("AssetsBundleColorNetworkError");
    return Ask("AssetsBundleNetworkErrorTitle", StaticText("AssetsBundleGetVersionError"), "AssetsBundleAPKNetworError",
               {"AssetsBundleRetry", {this, &UILoadingAssetBundle::CheckVersion}});
  }
  isStartDownloadingAssets_ = false;
  NetworkError({this, &UILoadingAssetBundle::MsgReDownLoadYesHD});
}

void UILoadingAssetBundle::GetSerVersion() {
  C2RM::Send<C2RM_SER_VERSION>({this, &UILoadingAssetBundle::GetSerVersionSucceed},
                               {this, &UILoadingAssetBundle::GetSerError});
}

void UILoadingAssetBundle::GetSerVersionSucceed(C2RM&) {
  C2RM::Send<C2RM_SER_URL>({this, &UILoadingAssetBundle::GetSerUrlSucceed}, {this, &UILoadingAssetBundle::GetSerError});
}

void UILoadingAssetBundle::GetSerError(C2RM& request) {
  constexpr int kTimes = 6;
  if (request.loadTimes() < kTimes) return request.Load();
  NetworkError({this, &UILoadingAssetBundle::GetSerVersion});
}

void UILoadingAssetBundle::GetSerUrlSucceed(C2RM&) { AskToUpdate(); }

// Questions to the player

void UILoadingAssetBundle::AskToUpdate() {
  ShowState("AssetsBundleGetLocalVersionText");
  if (!Driver().isEnough(Driver().loadSize() * 1024)) {
    std::string text = StaticText("AssetsBundleNoFreeSpaceContent", Driver().LoadSizeText());
    return ShowBox({"AssetsBundleRetry", {this, &UILoadingAssetBundle::AskToUpdate}})
        ->setData(StaticText("AssetsBundleNoFreeSpaceTitle"), text);
  }
  Driver().CheckUpdate() ? MsgLoadAPK() : MsgLoad();
}

void UILoadingAssetBundle::MsgLoad() {
  ShowState("AssetsBundleGetRemoteResourceText");
  Ask("AssetsBundleUpdateTitle", StaticText("AssetsBundleAskIfUpdate", Driver().LoadSizeText()), "AssetsBundleInfo",
      {"AssetsBundleButtonUpdate", {this, &UILoadingAssetBundle::MsgLoadYesHD}},
      {"AssetsBundleQuit", [] { engine::App::Quit(); }});
}

void UILoadingAssetBundle::MsgLoadAPK() {
  ShowState("AssetsBundleFoundNewAPKText");
  Ask("AssetsBundleUpdateTitle", StaticText("AssetsBundleFoundAPK"), "AssetsBundleInfo",
      {"AssetsBundleNavigate", {this, &UILoadingAssetBundle::MsgLoadAPKYesHD}});
}

// The box stays open: a player who returns without the new version has no other option.
void UILoadingAssetBundle::MsgLoadAPKYesHD() {
  MsgLoadAPK();
  std::string& page = VersionUpdateInfo::GetInstance().apkUrl;
  const std::string& ofServers = NetMsgRouter::Instance().domainConfObj->ApkUrl;
  if (!ofServers.empty()) page = ofServers;
  bool hasStore = ManagerCsv::sdkPlatform() == ManagerCsv::SDKPlatform::android_taptap;
  if (hasStore && engine::Native::Call(Mirel::GlobalConstant::ANDROID_DIRECT_CALL, "CheckTapTap")) return;
  UtilWebViewHelp::ShowWeb(page, false);
}

// The download

void UILoadingAssetBundle::MsgLoadYesHD() {
  isStartDownloadingAssets_ = true;
  Driver().StarLoad();
}

void UILoadingAssetBundle::MsgReDownLoadYesHD() {
  isStartDownloadingAssets_ = true;
  Driver().ReDownload();
}

void UILoadingAssetBundle::Update() {
  if (!isStartDownloadingAssets_) return;
  _labelState->SetText(StaticText("AssetsBundleUIProcessText", Driver().LoadNowSizeText(), Driver().LoadSizeText()));
  _scroll->SetFillAmount(static_cast<float>(Driver().loadNowSize()) / static_cast<float>(Driver().loadSize()));
  if (Driver().GetIsDirty()) TakeNewContent();
}

// The request router reloads its routes by itself at its next use.
void UILoadingAssetBundle::TakeNewContent() {
  isStartDownloadingAssets_ = false;
  ShowState("AssetsBundleCompleteNote");
  GLoader::ReloadManifest();
  ManagerCsv::Reload();
  AssetsManager::LoadScene("LoginFromal");
}

// Display

void UILoadingAssetBundle::ShowProgressWidgets(bool show) {
  for (const Ref<engine::BasicSprite>& each : {_scroll, _scrollBg, _barBG, _labelBG}) each->Owner()->SetActive(show);
  _labelState->Owner()->SetActive(show);
}

void UILoadingAssetBundle::ShowState(const char* key) { _labelState->SetText(StaticText(key)); }

void UILoadingAssetBundle::NetworkError(Function retry) {
  ShowState("AssetsBundleColorNetworkError");
  Ask("AssetsBundleNetworkErrorTitle", StaticText("AssetsBundleNetworkError"), "AssetsBundleInfo",
      {"AssetsBundleRetry", std::move(retry)});
}

void UILoadingAssetBundle::Describe(engine::TypeInfo<UILoadingAssetBundle>& type) {
  FIELDS(_scroll, _scrollBg, _scrollLight, _barBG, _labelBG, _labelState);
}

}  // namespace Tolvane
