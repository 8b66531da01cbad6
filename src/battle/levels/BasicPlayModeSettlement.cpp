// The report of a battle to the server, and the way back to the lobby.
#include "assets/AssetsManager.h"
#include "audio/AudioManager.h"
#include "battle/levels/BasicPlayMode.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/UserInfoSimple.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/InteractiveObject.h"
#include "battle/pools/SharedObjectPool.h"
#include "battle/requests/SettlementRequests.h"
#include "battle/units/EntityPool.h"
#include "battle/units/records/BattleData.h"
#include "battle/units/records/BattleDataStore.h"
#include "config/Constants.h"
#include "core/EnumName.h"
#include "core/EventEngine.h"
#include "core/GUtilListener.h"
#include "core/GUtilTime.h"
#include "core/GlobalObjects.h"
#include "core/GuideEvents.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "net/NetIOErrorCode.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/ExpeditionPathRequests.h"
#include "rules/ProgressInfoHelper.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/PreLoadingComp.h"
#include "ui/framework/RunningLesson.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/layers/LessonStage.h"
#include "ui/widgets/UIAlert.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using namespace Data::NetIO;
using Core::Manager::Audio::AudioManager;
using engine::Routine;
using Guide::Event::UIEvtType;
using ScreenTools::StaticText;
using enum PlayModeState;

constexpr float kPollSeconds = 0.1f;

// Gives up after a while: the way back must end even when a scene lacks something.
Routine PollFor(bool (*isThere)()) {
  constexpr int kPatience = 30;
  for (int polls = 0; polls < kPatience && !isThere(); ++polls) co_await engine::Seconds(kPollSeconds);
}

bool IsLoadingScreenUp() {
  const Ref<PreLoadingComp> screen = PreLoadingComp::GetInstance();
  return screen && screen->LateUpdateCount() > 0;
}

bool IsLobbyUp() { return static_cast<bool>(GlobalObjects::MainUIRoot); }

bool IsUnderWay(const IPlayMode::Request& report) {
  return !ProtocolManager::GetInstance().IsMsgConsumed(report->MsgID);
}

// For a battle that was not won: its report is not worth any wait, and the battle waits for the report's end. A server
// that is still working on one says nothing that would end it, however often the player has it sent again. So it fails
// when he is about to be asked about such a silence for the second time.
Routine GiveUpAfterOneRetry(IPlayMode::Request report) {
  constexpr float kPatience = View::Panel::NetworkWatingBoxBase::maxWaitTime - 1;
  for (int silences = 0; silences < 2; ++silences) {
    double end = engine::Time::Now() + kPatience;
    co_await engine::Until([&] {
      if (NetworkAlertUI::CheckIsBlockIngUser()) end = engine::Time::Now() + kPatience;  // it begins with his answer
      return !IsUnderWay(report) || engine::Time::Now() >= end;
    });
  }
  if (IsUnderWay(report)) report->OnFail(NetIOErrorCode::E999999);
}

// Each is sent when the one before has succeeded.
Routine GiveUpEachAfterOneRetry(std::vector<IPlayMode::Request> reports) {
  for (const IPlayMode::Request& report : reports) co_await GiveUpAfterOneRetry(report);
}

bool IsDebugMode(ModeType kind) {
  return kind == ModeType::debugNormal || kind == ModeType::debugLocal || kind == ModeType::debugExpedition;
}

}  // namespace

// The settlement

void BasicPlayMode::HandleFetchBattleResult(bool isWin, int winStarNum) {
  BattleData::Instance().defendIDs = mc.questMngr.GetAliveNPC();
  Data::Entity::ProgressInfoHelper::TrackJPStoryLine(GetInstanceID(), false, isWin);
  const int64_t score = Data::Entity::ServantInfoHelper::GetCombatscore();
  SendSettlement(std::make_shared<PushStoryLineProgress>(isWin, winStarNum, score),
                 {this, &BasicPlayMode::OnBattleResultBack});
}

void BasicPlayMode::RecordQuestTimes() {
  questRemainningTime = mc.questMngr.GetQuestRemainningTime();
  questElapsedTime = mc.questMngr.GetQuestTotalTime() - questRemainningTime;
}

void BasicPlayMode::SendSettlement(const Request& request, Function onSuccess) {
  reports_ = {request};
  if (onSuccess) request->OnSuccessfulDelegate += std::move(onSuccess);
  ProtocolManager::GetInstance().SendNormalMassage(request);
  if (state != PostCombatWin) mc.rootMono->StartRoutine(GiveUpAfterOneRetry(request));
}

void BasicPlayMode::SendSettlementSeq(const std::vector<Request>& requests, Function onSuccess) {
  reports_ = requests;
  ProtocolManager::GetInstance().SendNormalMessageSeq(requests, std::move(onSuccess));
  if (state != PostCombatWin) mc.rootMono->StartRoutine(GiveUpEachAfterOneRetry(requests));
}

bool BasicPlayMode::IsReporting() const { return std::ranges::any_of(reports_, &IsUnderWay); }

bool BasicPlayMode::IsSettlementOver() const {
  return mc.battleResult.isAssignedValue || (!reports_.empty() && !IsReporting());
}

void BasicPlayMode::SettleLocally() {
  mc.battleResult.RoleStamina = CurrentPlayer().Stamina();  // the player keeps what he has
  mc.battleResult.isAssignedValue = true;
}

void BasicPlayMode::OnBattleResultBack() {
  FireGuideMoment(mc.battleResult.Pass ? UIEvtType::CoreCombatWinFinish : UIEvtType::CoreCombatLoseFinish);
}

// Applies the result. Without one it returns false and leaves the battle as an unfinished one.
bool BasicPlayMode::TakeSettlement() {
  if (mc.battleResult.isAssignedValue) {
    generateUserInfoSimple();
    return true;
  }
  mc.battleResult.Pass = false;
  noticeTag_ = "BattleNotSettled";
  OnLoadOutBegin();
  return false;
}

void BasicPlayMode::generateUserInfoSimple() {
  if (std::exchange(mc.battleResult.isDirty, true) && userInfoSimple) return;
  userInfoSimple = std::make_shared<Data::Entity::UserInfoSimple>(mc.battleResult);
}

void BasicPlayMode::HandleSettlementAnimation() {
  TryEndLessonOnBattleInterrupted();
  mc.uiMngr.AddSettlementUI(View::Panel::SettlementAnimTypes::General);
}

// By the server's calendar, whatever the player's own zone.
bool BasicPlayMode::IsSameDay() const {
  const auto day = [](int64_t time) {
    constexpr int64_t kSecondsPerHour = 3600;
    return engine::DateTime::FromUnix(time + CurrentPlayer().TimeZone() * kSecondsPerHour).DayNumber();
  };
  return day(startTime) == day(GUtilTime::toUtcTimestamp());
}

void BasicPlayMode::HandleOpenCondition(int lvB4Battle, int lvA4Battle) {
  const int opensAt = Constants::Number("CORE_INSTANCE_MIN_LEVEL");
  if (lvB4Battle >= opensAt || lvA4Battle < opensAt) return;
  const auto notice = std::make_shared<NotifyUpdateExpedition>();
  notice->OnSuccessfulDelegate +=
      [] { ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<GetExpeditionProgress>()); };
  ProtocolManager::GetInstance().SendNormalMassage(notice);
}

// Quitting

void BasicPlayMode::OnCombatExit() {
  ExpectState({PreCombat, CoreCombat}, "OnCombatExit state err");
  if (!BeginOutcome(PostCombatLose)) return;
  mc.rootMono->StopRunTasks();
  PausePool::Reset();
  HandleFetchBattleResult(false, 0);
  TryEndLessonOnBattleInterrupted();
  StartRunTask(WaitAndBack());
}

Routine BasicPlayMode::WaitAndBack() {
  co_await engine::Until([&] { return IsSettlementOver(); });
  if (TakeSettlement()) OnLoadOutBegin();
}

Routine BasicPlayMode::QuickWinFlow() {
  co_await engine::Until([&] { return IsSettlementOver(); });
  if (!TakeSettlement()) co_return;
  state = LoadOut;
  ClearScreenCache();
  PreLoadingComp::LoadBackScene();
  co_await engine::Seconds(1);
  wayBack_ = StartTransit(LoadOutProcess());
}

// The load-out

void BasicPlayMode::OnLoadOutBegin() {
  ExpectState({PostCombatWin, PostCombatLose}, "state err, currState:" + EnumName(state));
  if (wayBack_) return;
  mc.rootMono->StopRunTasks();
  ClearScreenCache();
  GUtilListener::removeListener(GUtilSceneAnimator::kResetScene);
  if (LessonStage::current) LessonStage::current->MoveIntoRoot();
  AudioManager::GetInstance().StopBGM();
  AudioManager::GetInstance().UnloadAll();
  PreLoadingComp::LoadBackScene();
  wayBack_ = StartTransit(LoadOutProcess());
}

std::string BasicPlayMode::GetLoadOutSceneName() const {
  if (modeType == ModeType::debugNormal) return "DebugForBattle";
  if (modeType == ModeType::debugExpedition) return "DebugForCore";
  if (modeType != ModeType::basic) return "MainRework";
  UtilLog::LogError("玩法模式 异常");
  return "";
}

Routine BasicPlayMode::LoadOutProcess() {
  constexpr float kLobbySettleSeconds = 0.25f;
  co_await engine::Seconds(kPollSeconds);
  mc.entityPool.RemoveAllEntities();
  SharedObjectPool::GetInstance().ClearAll();
  ClearRootNode();
  state = LoadOut;
  ClearScreenCache();
  CurrentUser().GetProgress().TargetWeapon = 0;
  const auto lobby = AssetsManager::LoadSceneAsync(GetLoadOutSceneName());

  co_await PollFor(&IsLoadingScreenUp);
  mc.dataStore.ClearData();
  if (RunningLesson* lesson = RunningLesson::Get()) lesson->StopLessonTree();
  co_await engine::Until([&] { return !lobby || lobby->Done(); });
  if (!IsDebugMode(modeType)) co_await PollFor(&IsLobbyUp);

  // The screen that reopens may renew this mode for another level.
  const std::string level = std::to_string(GetInstanceID());
  OnLoadOutEnd();
  co_await engine::Seconds(kLobbySettleSeconds);

  UtilLog::Log("============== AfterAppLoadMainScene ==============  ");
  if (const Ref<PreLoadingComp> screen = PreLoadingComp::GetInstance()) {
    ClearScreenCache();
    screen->Unload();
  } else {
    UtilLog::LogError("LoadingBackToMainUI NULL");
  }
  SetListenerMuted(false);
  ShowNotice();
  if (!mc.battleResult.isFirstTimeWinCurrInstance) co_return;
  UtilLog::Log("首次通过:{}", level);
  Framework::Event::EventEngine::FireEvent_UIGuide(Guide::Event::GuideUIEvent(UIEvtType::CoreCombatWinReturn, level));
}

void BasicPlayMode::OnLoadOutEnd() {
  ExpectState({LoadOut});
  state = Empty;
  // Many screens have no music of their own, and go on with what plays.
  if (lobbyMusic_ != 0) AudioManager::GetInstance().PlayBGM(lobbyMusic_, true, 0);
  mc.sceneMngr.BackFromBattle();
}

void BasicPlayMode::ShowNotice() {
  const char* tag = std::exchange(noticeTag_, nullptr);
  if (!tag) return;
  if (const Ref<UIAlert> alert = ScreenTools::Alert(StaticText("BattleNoticeTitle"), StaticText(tag)))
    alert->setButton(true, StaticText("BattleNoticeConfirm"), "");
}

}  // namespace Tolvane::Mirel::Playmode
