#include "features/lobby/MainUIRoot.h"

#include "assets/AssetsManager.h"
#include "assets/LoginMsgProxy.h"
#include "audio/AudioManager.h"
#include "battle/hud/LogView.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/UserInfoSimple.h"
#include "core/GMath.h"
#include "core/GlobalObjects.h"
#include "core/UtilLog.h"
#include "engine/ui/TextureWidget.h"
#include "features/chapters/progress/ProgressSystemManager.h"
#include "features/guide/Stage.h"
#include "features/lobby/MainCameraController.h"
#include "features/lobby/PlayerTimeWithVit.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/shop/OrderInfo.h"
#include "net/GuideLessonLocalManager.h"
#include "net/NetIOTools.h"
#include "net/ProtocolManager.h"
#include "net/requests/ProgressRequests.h"
#include "ui/framework/PreLoadingComp.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/QueuedRewards.h"
#include "ui/widgets/HeroSwitchSkin.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;
using namespace Mirel::Guide;
using namespace Mirel::Playmode;
using namespace Mirel::View::UIFrame;
using Mirel::Core::Manager::Audio::AudioManager;

namespace {

constexpr float kOrderCheckSeconds = 600;
constexpr float kSceneLoadedRatio = 0.6f;
constexpr float kClockTickSeconds = 0.1f;
constexpr int kClockTicks = 10;
constexpr int kClockRetryTicks = 5;

// The lobby scene's controls and timers may call these by name, but nothing is left for them to do.
constexpr const char* kIdleEntries[] = {"CheckToRefreshCap", "RefreshCap", "RefreshTempStore", "HideAllButHeroList",
                                        "HideSelectLvAndLvDetail"};
void DoNothing(MainUIRoot&) {}

bool IsLocalGuideActive() { return GuideLessonLocalManager::GetInstance().IsLocalGuideActive(); }

bool IsBackFromBattle() {
  const IPlayMode* mode = PlayModeMngr::CurrentMode();
  return mode && mode->GetState() == PlayModeState::LoadOut;
}

// The tutorial's own battle opens the tutorial screen itself on its way back.
bool IsBackFromGuideBattle() {
  return IsBackFromBattle() && PlayModeMngr::CurrentMode()->GetModeType() == ModeType::guideStory;
}

// The lobby may be made anew for a screen on top of the stack. After a battle the play mode opens it.
void OpenFirstScreen() {
  UISceneManager& screens = UISceneManager::getInstance();
  if (!GuideLessonProgressRecorder::GetInstance().IsAllowEnterIntoGuideScene()) {
    if (screens.GetUiSceneStacksCount() == 0)
      screens.Goto(nullptr, StateOf(UISceneID::MAIN_SCENE_NEW));
    else if (!IsBackFromBattle())
      screens.BackPreScene();
  } else if (IsBackFromGuideBattle()) {
    UtilLog::Log("不激活 引导界面");
  } else {
    screens.Goto(nullptr, StateOf(UISceneID::GUIDE_SCENE));
  }
}

void ReportLoading(const char* mark, float ratio) {
  NetIOTools::GetInstance().DelayInLoading(mark);
  if (const Ref<LoginMsgProxy> login = LoginMsgProxy::GetInstance()) login->preloadingData->SetLevelResRatio(ratio);
}

// After a battle it is the play mode that closes the loading screen.
void EndLoading() {
  if (const Ref<LoginMsgProxy> login = LoginMsgProxy::GetInstance()) engine::Destroy(login->Owner());
  if (PreLoadingComp::mode() == PreLoadingComp::LoadMode::LoadingFromBattle) return;
  if (const Ref<PreLoadingComp> loading = PreLoadingComp::GetInstance()) loading->Unload();
}

// The player may have left the game before he saw his last level-up.
void CatchUpOnLogin() {
  if (std::exchange(ProtocolConstant::Instance().finishGetRoleLastLevel, true)) return;
  const ObservablePlayer& player = CurrentPlayer();
  if (player.PreRoleLevel() >= player.Level()) return;
  UtilLog::Log("登陆时升级 弹出升级面板 说明上次战斗没处理完就退游戏了");
  const int granted = LevelUpStamina(player.PreRoleLevel(), player.Level());
  MainUIRoot::showLevelUp(player.PreRoleLevel(), player.Level(),
                          std::max(0, GMath::Difference(player.Stamina(), granted)), player.Stamina());
}

// Entering a battle gives experience, also if the player quits it.
void CatchUpOnBattle() {
  if (!std::exchange(ProtocolConstant::Instance().NotFinishBattleReturnMainUI, false)) return;
  const IPlayMode* mode = PlayModeMngr::CurrentMode();
  const auto outcome = mode ? mode->GetUserInfoSimple() : nullptr;
  if (!outcome) return;
  UtilLog::Log("处理战斗强退后 弹出升级面板 说明上次战斗没处理完就退游戏了");
  const PlayerSimple& before = outcome->PlayerS();
  if (before.PlayerLevelBefore >= before.PlayerLevelCurrent) return;
  MainUIRoot::showLevelUp(before.PlayerLevelBefore, CurrentPlayer().Level(), before.PlayerVitBefore,
                          CurrentPlayer().Stamina());
}

}  // namespace

void MainUIRoot::Awake() {
  UIWindowsManager::GetInstance().ChangeGameState(UIWindowsManager::GameState::GameStateUI);
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_NORMALUI);
  PlayerTimeWithVit::GetInstance().SyncActionInit();
  GlobalObjects::MainUIRoot = this;
  ProtocolConstant::Instance().IsInGame = true;
  CreateGuideStage();
  SetListeningToPlatform(true);
}

void MainUIRoot::CreateGuideStage() {
  if (Content::Stage::GetExistedInstance()) return;
  if (const auto stage = AssetsManager::LoadResources("UI/Prefab/GuideStage", AssetsManager::AssetsType::UnCare))
    engine::AddChild(Owner(), stage);
}

void MainUIRoot::Start() {
  if (const Ref<Content::Stage> stage = Content::Stage::GetExistedInstance()) {
    stage->MoveIntoMainUICamera();
    stage->Init();
  }
  ReportLoading("MainUIRoot", kSceneLoadedRatio);
  OpenFirstScreen();
  ReportLoading("startMainUI", 1);
  EndLoading();
  InitEveryDayRefresh();
  CheckUploadDeviceInfo();
  CatchUpOnLogin();
  CatchUpOnBattle();
}

void MainUIRoot::OnFocus(bool focused) {
  if (focused) PlayerTimeWithVit::GetInstance().SyncAction();
}

void MainUIRoot::OnDestroy() { SetListeningToPlatform(false); }

void MainUIRoot::InitEveryDayRefresh() {
  if (!std::exchange(isInitEveryDayRefresh_, true))
    CallEvery("CheckUnShipOrder", kOrderCheckSeconds, kOrderCheckSeconds);
}

void MainUIRoot::CheckUnShipOrder() { CurrentUser().GetOrderInfo().CheckUnShipOrder(); }

void MainUIRoot::showLevelUp(int BeforeLv, int AfterLv, int StaminaBefore, int StaminaAfter) {
  QueuedRewards::showLevelUp(BeforeLv, AfterLv, StaminaBefore, StaminaAfter);
}

void MainUIRoot::DoGoBackAction() { UIWindowsManager::GetInstance().DoCloseAction(); }
void MainUIRoot::DoGoBackMain() { UISceneManager::getInstance().GoBackMainScene(); }

void MainUIRoot::AddBlockInAnimation(float delay) {
  CancelCalls("CloseBlockInAnimation");
  if (BlockInAnimation) BlockInAnimation->SetActive(true);
  if (delay > 0) CallLater("CloseBlockInAnimation", delay);
}

void MainUIRoot::CloseBlockInAnimation() {
  CancelCalls("CloseBlockInAnimation");
  if (BlockInAnimation) BlockInAnimation->SetActive(false);
}

void MainUIRoot::AddUseSvItemCountClock() {
  countClock_ = kClockTicks;
  if (!HasCall("RefreshUseSvItemCountClock"))
    CallEvery("RefreshUseSvItemCountClock", kClockTickSeconds, kClockTickSeconds);
}

void MainUIRoot::RefreshUseSvItemCountClock() {
  if (countClock_ == 0 || --countClock_ > 0) return;
  ProtocolManager& requests = ProtocolManager::GetInstance();
  if (requests.getNormalMsgCount() > 0)
    countClock_ = kClockRetryTicks;
  else
    requests.BatchSendSvExpItemMsg();
}

void MainUIRoot::RefreshLevelCountStatus() {
  if (!IsLocalGuideActive()) ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<UserAllProgressLogic>());
}

void MainUIRoot::CheckToRefreshLevelCountStatus() {
  if (!IsLocalGuideActive()) ProtocolConstant::Instance().NeedRefreshProgress = false;
}

engine::Routine MainUIRoot::CheckNewRole() {
  while (!GuideLessonProgressRecorder::GetInstance().IsProgresInfoReady()) {
    UtilLog::Log(".*.");
    co_await engine::NextFrame();
  }
}

void MainUIRoot::ShowLogView() { LogView::ToggleInMainUI(); }

void MainUIRoot::Describe(engine::TypeInfo<MainUIRoot>& type) {
  OPTIONALS(BlockInAnimation, _3Dobj, ui, city, control, fxq, bgBox, HeroContainer, heroSkin, HeroPanelBg, uiTV,
            activityImgNext, shop1Obj, shop2Obj, storyText, daily1Text, daily2Text, daily3Text, ExpeditionText,
            daily1TextLock, daily2TextLock, daily3TextLock, ExpeditionTextLock, servantIcon, taskIcon, drawIcon,
            activityRemind, ActivityPlayModeRemind, leadTask, drone, hero, task, servant, guild, draw, shop1, shop2,
            bigAcitivty, shopObj);
  METHODS(ShowLogView, DoGoBackAction, DoGoBackMain, AddBlockInAnimation, CloseBlockInAnimation,
          RefreshUseSvItemCountClock, CheckUnShipOrder, RefreshLevelCountStatus, CheckUploadDeviceInfo,
          CheckToRefreshLevelCountStatus);
  type.Method("CheckNewRole", +[](MainUIRoot& self) { self.StartRoutine(self.CheckNewRole()); });
  for (const char* name : kIdleEntries) type.Method(name, &DoNothing);
  STATICS(showLevelUp);
}

}  // namespace Tolvane
