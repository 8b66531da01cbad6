// NetworkWatingBoxBase: the restart of the game.
#include "assets/AssetsManager.h"
#include "audio/AudioManager.h"
#include "battle/levels/PlayModeMngr.h"
#include "core/Edition.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "features/chat/LeanCloudChatSystemManager.h"
#include "features/lobby/PlayerTimeWithVit.h"
#include "model/UserInfo.h"
#include "model/player/ProtocolConstant.h"
#include "platforms/JPSDKHelper.h"
#include "platforms/OrvikHelper.h"
#include "scripting/LuaManager.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/PreLoadingComp.h"

namespace Tolvane {
namespace {

using namespace Mirel;
using Core::Manager::Audio::AudioManager;
using Data::NetIO::ProtocolConstant;
using View::Panel::NetworkWatingBoxBase;

void LoadFirstScene(std::optional<Playmode::ModeType> mode) {
  if (mode == Playmode::ModeType::debugExpedition) return UtilLog::LogError("尚未实现 相关界面");
  if (mode == Playmode::ModeType::debugNormal) return AssetsManager::LoadScene("DebugForBattle");
  UtilLog::Log(mode ? "do reload loginFormal1" : "do reload loginFormal2");
  AssetsManager::LoadScene("LoginFromal");
}

void LeaveBattleForFirstScene() {
  std::optional<Playmode::ModeType> mode;
  if (const Playmode::IPlayMode* current = Playmode::PlayModeMngr::CurrentMode()) mode = current->GetModeType();
  if (const auto battles = Playmode::PlayModeMngr::TryGetExistedInstance()) battles->Dispose();
  LoadFirstScene(mode);
  if (const Ref<PreLoadingComp> loading = PreLoadingComp::GetInstance()) loading->Unload();
}

void LogOutOfPlatform() {
  OrvikHelper& korean = OrvikHelper::GetInstance();
  if (GlobalConstant::CLIENT_VERSION() == GlobalConstant::CLIENT_VERSION_ORVIK) korean.OnDestroy();
  using enum Edition::SDKPlatform;
  const auto isOneOf = [](std::initializer_list<Edition::SDKPlatform> editions) {
    return std::ranges::count(editions, Edition::sdkPlatform()) > 0;
  };
  if (isOneOf({android_jp, android_jp_test, ios_jp, ios_jp_test})) {
    JPSDKHelper& japanese = JPSDKHelper::GetInstance();
    japanese.DoFacebookLogout();
    japanese.DoGoogleLogout();
    japanese.DoTwitterLogout();
  }
  if (isOneOf({android_kr_one, android_kr_google, android_kr_one_test, android_kr_google_test, ios_kr, ios_kr_test})) {
    korean.OrvikLogout();
    korean.OrvikRoleLogout();
    korean.OnDestroy();
  }
}

void ForgetSessionChoices() {
  ProtocolConstant& session = ProtocolConstant::Instance();
  session.IsSkinConfirmDiamond = session.IsSkinConfimrGold = session.IsSkinConfimrDraw = false;
  session.NeedTrackCreateRole = false;
}

void RestartGame(NetworkWatingBoxBase& box) {
  constexpr int kRestartPage = 999;
  UtilLog::Log("DO -Restart");
  NetworkWatingBoxBase::LeaveLobby();
  LeaveBattleForFirstScene();
  GUtilTime::SetServerTime(0);  // the next session's clock may be behind this one's, and timers would wait for it
  Data::Entity::UserInfo::Dispose();
  box.Reset();
  Data::Entity::PlayerTimeWithVit::Dispose();
  AudioManager::GetInstance().Dispose();
  Core::Manager::LeanCloudChatSystemManager::GetInstance().Dispose();
  LogOutOfPlatform();
  ForgetSessionChoices();
  if (const auto scripts = Lunvale::LuaManager::GetInstance())
    scripts->CallFunction("Utils.ShowPageC2L", {kRestartPage});
}

}  // namespace

void ProvideNetworkWatingBoxRestart() { NetworkWatingBoxBase::RestartGame = &RestartGame; }

}  // namespace Tolvane
