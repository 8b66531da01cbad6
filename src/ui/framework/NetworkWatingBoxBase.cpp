#include "ui/framework/NetworkWatingBoxBase.h"

#include "assets/AtlasPool.h"
#include "audio/AudioManager.h"
#include "core/GlobalObjects.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/player/ProtocolConstant.h"
#include "model/progress/CurrentBattle.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "ui/framework/MngrAntMethod.h"
#include "ui/framework/PreLoadingComp.h"
#include "ui/framework/RunningLesson.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/widgets/CommonBoxes.h"
#include "ui/widgets/UIAlert.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using Core::Manager::Audio::AudioManager;
using Data::NetIO::ProtocolConstant;
using Data::NetIO::ProtocolManager;
using Sprite = Ref<engine::Sprite>;

constexpr const char* kTimeOutCall = "ShowTimeOutAfterMaxWaitTime";
constexpr const char* kUnblockCall = "HideBlockAnima";

bool IsRequestPending() { return ProtocolManager::GetInstance().getNormalMsgCount() > 0; }

// A box would only keep the player from the fight, or from his pause window. But a lesson waits for all that is
// pending.
bool CanFightOn() {
  const Playmode::IPlayMode* battle = Playmode::CurrentBattle::CurrentMode();
  return battle && battle->CanFightOn() && !RunningLesson::Get();
}

void SetActive(const Ref<SceneObject>& part, bool active) {
  if (part) part->SetActive(active);
}

void ShowDialog(const Ref<SceneObject>& dialog, Sprite frame, Sprite title, Sprite icon, Sprite button) {
  UITool::LoadMissingAtlas({frame}, UITool::kFrameAtlas);
  UITool::LoadMissingAtlas({title, icon}, "UI/FormalAtlas/NewUpdate/NewUpdate");
  UITool::LoadMissingAtlas({button}, UITool::kButtonAtlas);
  SetActive(dialog, true);
}

}  // namespace

// States

void NetworkWatingBoxBase::Show(BoxState state, bool isShow) {
  if (boxState_ >= state) return;
  if (state < BoxState::restart && CanFightOn()) {
    due_ = std::max(due_, state);
    return;
  }
  Reset();
  boxState_ = state;
  hasRequests_ = IsRequestPending();
  if (state == BoxState::restart) return ShowDialog(ReStartBox, RestartBG, RestartTitle, RestartIcon, RestartBtn);
  if (state == BoxState::timeout) return ShowDialog(TimeOutBox, TimeOutBG, TimeOutTitle, TimeOutIcon, TimeOutBtn);
  CallLater(kTimeOutCall, maxWaitTime);
  if (!isShow || !WaitBox) return;
  UITool::LoadMissingAtlas({WaitBG, WaitIcon}, UITool::kFrameAtlas);
  WaitBox->OpenPanel(nullptr);
}

void NetworkWatingBoxBase::Reset() {
  boxState_ = due_ = BoxState::none;
  CancelCalls(kTimeOutCall);
  if (WaitBox) WaitBox->ClosePanel({});
  SetActive(TimeOutBox, false);
  SetActive(ReStartBox, false);
}

void NetworkWatingBoxBase::ShowWait(bool isShow) { Show(BoxState::wait, isShow); }

void NetworkWatingBoxBase::StartCountDown() {
  constexpr float kPatience = 4;
  CallLater("ShowWaitIfPending", kPatience);
}

void NetworkWatingBoxBase::ShowWaitIfPending() {
  if (IsRequestPending()) ShowWait(true);
}

// After a late answer, too: the game goes on with it, and there is nothing left to send again.
void NetworkWatingBoxBase::CloseIfAnswered() {
  const bool isAsked = boxState_ == BoxState::wait || (boxState_ == BoxState::timeout && hasRequests_);
  if ((isAsked || due_ != BoxState::none) && !IsRequestPending()) Reset();
}

void NetworkWatingBoxBase::Update() {
  CloseIfAnswered();
  if (!CanFightOn()) return Show(std::exchange(due_, BoxState::none), true);
  if (boxState_ != BoxState::wait && boxState_ != BoxState::timeout) return;
  const BoxState due = std::max(due_, boxState_);  // it is open since before the fight
  Reset();
  due_ = due;
}

void NetworkWatingBoxBase::ShowTimeOutAfterMaxWaitTime() {
  ProtocolManager::GetInstance().ShowMsgInPool();
  UtilLog::Log("ShowTimeOutAfterMaxWaitTime time out at last!");
  ShowTimeOut();
}

void NetworkWatingBoxBase::HideTimeOut() {
  if (boxState_ == BoxState::timeout) SetActive(TimeOutBox, false);
}

void NetworkWatingBoxBase::ShowRestartGame(const std::string& title, const std::string& content,
                                           const std::string& code) {
  constexpr int kCodeLength = 8;
  Show(BoxState::restart, true);
  if (ReStartTitle) ReStartTitle->SetText(title);
  const std::string cause = code.empty() ? "" : ":" + engine::Text::Slice16(code, 0, kCodeLength);
  if (ReStartContant) ReStartContant->SetText(content + cause);
}

// Tips

void NetworkWatingBoxBase::ShowTips(const std::string& tipStr) {
  if (!TipsBox) return NetworkAlertUI::ShowRestart("conflict");
  UITool::LoadMissingAtlas({TipsBG, TipsIcon}, UITool::kFrameAtlas);
  TipsBox->OpenPanel(tipStr);
}

void NetworkWatingBoxBase::ShowMsgAlert(const std::string& title, const std::string& buttonName,
                                        const std::vector<UIAlertInfo>& lines, Function listener) {
  const Ref<UIAlert> alert = GUtilUISuper::show<UIAlert>("UIAlert");
  if (!alert) return;
  alert->setDataFormat(title, lines);
  alert->setListener(std::move(listener), {});
  alert->setButton(true, buttonName, "");
}

void NetworkWatingBoxBase::ShowBlockAnima(float Delay) {
  SetActive(WaitAnimaBlock, true);
  CancelCalls(kUnblockCall);  // the end of an earlier block must not cut this one short
  if (Delay > 0) CallLater(kUnblockCall, Delay);
}

void NetworkWatingBoxBase::HideBlockAnima() { SetActive(WaitAnimaBlock, false); }

void NetworkWatingBoxBase::GoBackMainScene() { UIFrame::UISceneManager::getInstance().GoBackMainScene(); }

// Buttons

void NetworkWatingBoxBase::OnClickResendMsg() {
  Reset();
  ShowWait(true);
  UtilLog::Log("DO -Resend");
  ProtocolManager::GetInstance().ResendMsgInPool();
}

void NetworkWatingBoxBase::LeaveLobby() {
  GlobalObjects::MainUIRoot = nullptr;
  ProtocolConstant::Instance().IsInGame = false;
  AudioManager::GetInstance().StopBGM();
  UIFrame::UISceneManager& screens = UIFrame::UISceneManager::getInstance();
  screens.DisposeAll();
  UIWindowsManager::GetInstance().ClearActions();
  AtlasPool::DisposeAll();
  ProtocolManager::GetInstance().DisposeAll();
  if (RunningLesson* lesson = RunningLesson::Get()) lesson->TryEndLessonOnInterrupted();
  MngrAntMethod::instance()->Clear();  // the next role must not see this one's rewards
  screens.backLua.clear();
}

void NetworkWatingBoxBase::Describe(engine::TypeInfo<NetworkWatingBoxBase>& type) {
  using Box = NetworkWatingBoxBase;
  FIELDS(WaitBox, TimeOutBox, ReStartBox, TipsBox, WaitAnimaBlock, ReStartTitle, ReStartContant);
  OPTIONALS(TipsBG, TipsIcon, WaitBG, WaitIcon, TimeOutBG, TimeOutTitle, TimeOutIcon, TimeOutBtn, RestartBG,
            RestartTitle, RestartIcon, RestartBtn);
  type.Method(kTimeOutCall, &Box::ShowTimeOutAfterMaxWaitTime);
  METHODS(ShowWaitIfPending);
  type.Method(kUnblockCall, &Box::HideBlockAnima);
  METHODS(OnClickResendMsg, OnClickRestartGame);
}

}  // namespace Tolvane::Mirel::View::Panel
