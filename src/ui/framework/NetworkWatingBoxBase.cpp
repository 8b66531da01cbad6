#include "ui/framework/NetworkWatingBoxBase.h"

#include "assets/AssetsManager.h"
#include "assets/AtlasPool.h"
#include "assets/PreLoadingComp.h"
#include "audio/AudioManager.h"
#include "battle/levels/PlayModeMngr.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "model/UserInfo.h"
#include "model/player/PlayerTimeWithVit.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolConstant.h"
#include "net/ProtocolManager.h"
#include "scripting/LuaManager.h"

namespace Tolvane::Mirel::View::Panel {

using Data::NetIO::ProtocolConstant;
using Data::NetIO::ProtocolManager;

namespace {

constexpr float kMaxWaitTime = 30, kTipTime = 1;  // seconds

void SetActive(const Ref<SceneObject>& part, bool active) {
  if (part) part->SetActive(active);
}

}  // namespace

void NetworkWatingBoxBase::ShowWait(bool isShow) {
  if (!Enter(BoxState::wait)) return;
  CallLater("OnMaxWaitTime", kMaxWaitTime);
  SetActive(WaitBox, isShow);
}

void NetworkWatingBoxBase::ShowTimeOut() {
  if (Enter(BoxState::timeout)) SetActive(TimeOutBox, true);
}

void NetworkWatingBoxBase::ShowRestartGame(const std::string& title, const std::string& content,
                                           const std::string& code) {
  if (Enter(BoxState::restart)) SetActive(ReStartBox, true);
  if (ReStartTitle) ReStartTitle->SetText(title);
  const std::string cause = code.empty() ? "" : ":" + engine::Text::Slice16(code, 0, 8);
  if (ReStartContant) ReStartContant->SetText(content + cause);
}

bool NetworkWatingBoxBase::Enter(BoxState state) {
  if (boxState_ >= state) return false;
  boxState_ = state;
  CloseAll();
  return true;
}

void NetworkWatingBoxBase::CloseAll() {
  CancelCalls("OnMaxWaitTime");
  for (const auto& part : {WaitBox, TimeOutBox, ReStartBox}) SetActive(part, false);
}

void NetworkWatingBoxBase::Update() {
  if (boxState_ != BoxState::wait || ProtocolManager::GetInstance().getNormalMsgCount() > 0) return;
  boxState_ = BoxState::none;
  CloseAll();
}

void NetworkWatingBoxBase::OnMaxWaitTime() {
  ProtocolManager::GetInstance().ShowMsgInPool();
  UtilLog::Log("ShowTimeOutAfterMaxWaitTime time out at last!");
  ShowTimeOut();
}

// Tips

void NetworkWatingBoxBase::ShowTips(const std::string& tipStr) {
  if (!TipsBox) return NetworkAlertUI::ShowRestart("conflict");
  if (TipsLabel) TipsLabel->SetText(tipStr);
  TipsBox->SetActive(true);
  CancelCalls("HideTips");
  CallLater("HideTips", kTipTime);
}

void NetworkWatingBoxBase::HideTips() { SetActive(TipsBox, false); }

void NetworkWatingBoxBase::ShowBlockAnima(float delay) {
  SetActive(WaitAnimaBlock, true);
  if (delay > 0) CallLater("HideBlockAnima", delay);
}

void NetworkWatingBoxBase::HideBlockAnima() { SetActive(WaitAnimaBlock, false); }

// Buttons

void NetworkWatingBoxBase::OnClickResendMsg() {
  boxState_ = BoxState::none;
  ShowWait(true);
  UtilLog::Log("DO -Resend");
  ProtocolManager::GetInstance().ResendMsgInPool();
}

void NetworkWatingBoxBase::OnClickRestartGame() {
  UtilLog::Log("DO -Restart");
  ProtocolConstant& session = ProtocolConstant::Instance();
  session.IsInGame = session.NeedTrackCreateRole = false;
  session.IsSkinConfirmDiamond = session.IsSkinConfimrGold = session.IsSkinConfimrDraw = false;
  if (const auto battles = Playmode::PlayModeMngr::TryGetExistedInstance()) battles->Dispose();
  AtlasPool::DisposeAll();
  ProtocolManager::GetInstance().DisposeAll();
  AssetsManager::LoadScene("LoginFromal");
  if (Ref<PreLoadingComp> loading = PreLoadingComp::GetInstance()) loading->Unload();
  Data::Entity::UserInfo::Dispose();
  Data::Entity::PlayerTimeWithVit::Dispose();
  boxState_ = BoxState::none;
  CloseAll();
  Core::Manager::Audio::AudioManager::GetInstance().Dispose();
  if (auto scripts = Lunvale::LuaManager::GetInstance()) scripts->CallFunction("Utils.ShowPageC2L", {999});
}

void NetworkWatingBoxBase::Describe(engine::TypeInfo<NetworkWatingBoxBase>& type) {
  using Box = NetworkWatingBoxBase;
  type.Field("WaitBox", &Box::WaitBox).Field("TimeOutBox", &Box::TimeOutBox).Field("ReStartBox", &Box::ReStartBox);
  type.Field("TipsBox", &Box::TipsBox).Field("WaitAnimaBlock", &Box::WaitAnimaBlock);
  type.Field("ReStartTitle", &Box::ReStartTitle).Field("ReStartContant", &Box::ReStartContant);
  type.Field("TipsLabel", &Box::TipsLabel);
  type.Method("OnMaxWaitTime", &Box::OnMaxWaitTime).Method("HideTips", &Box::HideTips);
  type.Method("HideBlockAnima", &Box::HideBlockAnima);
  type.Method("OnClickResendMsg", &Box::OnClickResendMsg).Method("OnClickRestartGame", &Box::OnClickRestartGame);
}

}  // namespace Tolvane::Mirel::View::Panel
