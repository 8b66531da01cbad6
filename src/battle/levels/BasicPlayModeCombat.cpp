// One run of a level, from the entry into its first area to its outcome; the restart; the disposal.
#include "audio/AudioManager.h"
#include "battle/fx/SkillAnimManager.h"
#include "battle/fx/camera/CameraMoves.h"
#include "battle/levels/BasicPlayMode.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattleMaps.h"
#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/ISavedLevel.h"
#include "battle/levels/runtime/InteractiveObject.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/levels/runtime/NPCTool.h"
#include "battle/pools/SharedObjectPool.h"
#include "battle/requests/CombatRequests.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/hero/HeroVoice.h"
#include "battle/units/input/ManagerAutoCombat.h"
#include "battle/units/records/BattleData.h"
#include "core/Edition.h"
#include "core/GUtilListener.h"
#include "core/GameApp.h"
#include "core/GlobalVariable.h"
#include "core/GuideEvents.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "net/NetworkAlertUI.h"
#include "platforms/AdjustJP.h"
#include "platforms/GameAnalytics.h"
#include "rules/ProgressInfoHelper.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/RunningLesson.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using namespace Level::Event;
using Core::Manager::Audio::AudioManager;
using engine::Routine;
using Framework::Event::EventEngine;
using Guide::Event::UIEvtType;
using Level::Model::NumberAt;
using enum PlayModeState;
using Line = Core::Manager::Audio::CharacterVoice::CVMainRoleEventType;

constexpr float kWinPoseSeconds = 1.75f, kLosePoseSeconds = 1.5f;

}  // namespace

// Before combat

void BasicPlayMode::BeginRun() {
  pendingRestart_ = nullptr;
  reports_.clear();
  userInfoSimple = nullptr;
  mc.battleResult.Reset();
  BattleData::Instance().Reset();
  unit::MonsterEntity::ResetMobSignID();
}

void BasicPlayMode::OnPreCombatBegin() {
  PreparePreCombat();
  EnterFirstArea();
  AudioManager::PlayMainFightBgm(true);
  Data::Entity::ProgressInfoHelper::TrackJPStoryLine(GetInstanceID(), true, false);
}

void BasicPlayMode::PreparePreCombat() {
  constexpr const char* kRule = "===============<<<<<<<<<<<<           >>>>>>>>>>================";
  ExpectState({LoadIn, PreCombat, CoreCombat, PostCombatLose});
  state = PreCombat;
  UtilLog::Log(kRule);
  UtilLog::Log("=============== BeginLevel  fire EnterAreaEvent ================");
  UtilLog::Log(kRule);
  if (!mc.eData) return;
  // The last run may have ended on other ground, and some NPCs come before a zone is entered.
  const Level::ISavedLevel* saved = GetSavedLevel();
  GlobalVariable::Instance().floor_height =
      GetHeroEntryPR(saved ? saved->InterruptedAreaId() : 0, saved ? saved->InterruptedZoneId() : 0).y;
  Level::NPCTool::GetInstance().InitNPCInfo(mc.eData->NPCLayer);
  Level::MonsterBornInfo::InitAIConfig(mc.eData->AIInfo);
}

void BasicPlayMode::EnterFirstArea() { EventEngine::FireEvent(PlayerEnterAreaEvent(0)); }

void BasicPlayMode::OnPlayerEnterInitialArea(const PlayerEnterInitialAreaEvent&) {
  if (IsFirstGuideBattle()) TrackInJapan(AdjustJP::JP_ADJUST_EVENT_GUIDE_LVL1_BEGIN().c_str());
  UtilLog::Log("OnPlayerEnterInitialArea(PlayerEnterInitialAreaEvent e)");
  if (const Ref<HeroEntity> hero = HeroEntity::instance) {
    hero->ShowAtBirthPoint(0, 0);
    hero->Init_OnEnterInitalArea();
    hero->SetCurrHP(hero->GetMaxHP());
  }
  StartRunTask(HandlePreCombatAnimation());
}

Routine BasicPlayMode::HandlePreCombatAnimation() {
  const float seconds = mc.uiMngr.AddStartAnimation(0);
  mc.uiMngr.SetCanRecvPlayerTouch(true);
  SayAsHero(Line::MAIN_CV_BATTLE_START);
  co_await engine::Seconds(seconds);
  FireGuideMoment(UIEvtType::PreCombatOver);
  EventEngine::FireEvent_UIGuide(Guide::Event::CombatBeginEvent());
  OnCoreCombatBegin();
}

// Core combat

void BasicPlayMode::OnCoreCombatBegin() {
  ExpectState({PreCombat});
  state = CoreCombat;
}

void BasicPlayMode::UpdateLoop4CoreCombat() {
  if (state != CoreCombat || PausePool::DemiPaused()) return;
  mc.questMngr.CheckAllTriggers();
  if (const Ref<Level::ZoneState> zone = mc.fieldMngr.GetZoneInBattle()) zone->OnCheckFightState();
}

void BasicPlayMode::OnUnitPerished(const UnitPerishedEvent& e) {
  if (e.GetUnit() && e.GetUnit()->IsHero()) return mc.questMngr.TriggerStats_OnHeroKilled();
  const auto monster = e.GetUnit().As<unit::MonsterEntity>();
  if (!monster) return;
  mc.monsterMngr.OnMonsterKilled(monster->bornInfo);
  mc.questMngr.TriggerStats_OnMonsterPerished(monster->bornInfo);
  Level::NPCTool::GetInstance().OnMonsterPerished(*monster);
  if (monster->isNative()) mc.fieldMngr.OnMonsterKill(monster->bornInfo);
}

engine::Vec4 BasicPlayMode::GetHeroEntryPR(int areaIdx, int zoneIdx) const {
  const Level::Model::Zone* zone = mc.eData ? mc.eData->FindZone(areaIdx, zoneIdx) : nullptr;
  if (!zone) return {};
  const Level::Model::Numbers& entry = zone->entryPR;
  return {NumberAt(entry, 0), NumberAt(entry, 1), NumberAt(entry, 2), NumberAt(entry, 3)};
}

Vec3 BasicPlayMode::GetNavPoint(int areaIdx, int zoneIdx) const {
  const Level::Model::Zone* zone = mc.eData ? mc.eData->FindZone(areaIdx, zoneIdx) : nullptr;
  if (!zone || zone->navP.size() < 3) return {};
  return {NumberAt(zone->navP, 0), NumberAt(zone->navP, 1), NumberAt(zone->navP, 2)};
}

int BasicPlayMode::GetGlobalBuffType() const { return mc.CurrentMapInfo() ? mc.CurrentMapInfo()->globalBuff : 0; }

// The outcome

bool BasicPlayMode::BeginOutcome(PlayModeState outcome) {
  if (IsDecided(state)) {
    UtilLog::LogError("The run has its outcome already; another one is dropped");
    return false;
  }
  state = outcome;
  WithdrawRestart();
  mc.battleResult.Reset();  // the settlement of the run before a restart may have been answered late
  RecordQuestTimes();
  outcome == PostCombatWin ? mc.uiMngr.OnCombatWin() : mc.uiMngr.OnCombatLose();
  return true;
}

void BasicPlayMode::OnCombatWin(const QuestAccomplishedEvent&) {
  ExpectState({CoreCombat});
  if (!BeginOutcome(PostCombatWin)) return;
  mc.battleResult.Pass = true;
  UtilLog::Log("===Instance OnCombatWin ===");
  if (HeroEntity::instance) HeroEntity::instance->AdvExecShowWinPose();
  HandleFetchBattleResult(true, mc.questMngr.AnalyzeQuestAchievedStar());
  mc.entityPool.PauseAllEntityAllBuffs();
  mc.entityPool.StopAllEntityAIs();
  StartRunTask(WaitAndShowCombatWinAnimation());
  OnCombatWinKillMoster();  // after the report, so that these deaths do not count
}

void BasicPlayMode::OnCombatWinKillMoster() {
  for (const auto& enemy : mc.entityPool.GetAllEnemies()) {
    if (enemy) enemy->ExecKillMe();
  }
}

Routine BasicPlayMode::WaitAndShowCombatWinAnimation() {
  co_await engine::Seconds(kWinPoseSeconds);
  SayAsHero(Line::MAIN_CV_BATTLE_WIN_END);
  UtilLog::Log("== WaitAndShowCombatWinAnimation==");
  const Ref<SceneObject> animation = mc.uiMngr.Switch2WinUI();
  co_await engine::Until([&] { return !animation && IsSettlementOver(); });
  co_await HandleFurtherRewards();
  UtilLog::Log("战斗胜利处理战斗结果 可能会升级 不应该在这个处理后再次升级了");
  if (TakeSettlement()) HandleSettlementAnimation();
}

void BasicPlayMode::OnCombatLose(const QuestFailedEvent& e) {
  ExpectState({CoreCombat});
  if (!BeginOutcome(PostCombatLose)) return;
  mc.entityPool.PauseAllEntityAllBuffs();
  mc.entityPool.StopAllEntityAIs();
  if (HeroEntity::instance && mc.questMngr.IsCombaseLoseByHeroKilled(e)) HeroEntity::instance->AdvExecShowFailedPose();
  mc.monsterMngr.OnQuestFailed();
  HandleFetchBattleResult(false, 0);
  StartRunTask(WaitAndShowCombatLoseAnimation());
}

Routine BasicPlayMode::WaitAndShowCombatLoseAnimation() {
  co_await engine::Seconds(kLosePoseSeconds);
  SayAsHero(Line::MAIN_CV_BATTLE_LOSE_END);
  UtilLog::Log("==WaitAndShowCombatLoseAnimation==");
  const Ref<SceneObject> animation = mc.uiMngr.Switch2LoseUI();
  co_await engine::Until([&] { return !animation; });
  UtilLog::Log("动画播放完了");
  OnLoseAnimationOver();

  co_await engine::Until([&] { return IsSettlementOver(); });
  if (TakeSettlement()) HandleSettlementAnimation();
}

// The restart

void BasicPlayMode::OnCombatRestart() {
  SendRestart(std::make_shared<Data::NetIO::ReBattleLogic>(std::to_string(GetInstanceID())));
}

void BasicPlayMode::SendRestart(const Request& request) {
  ExpectState({PreCombat, CoreCombat, PostCombatLose});  // the opening can be paused, too
  if (wayBack_ || pendingRestart_) return;
  pendingRestart_ = request;
  // By the time of the answer the player may have quit, and may even be in his next battle.
  const auto isAwaited = [this, order = request.get()] { return pendingRestart_.get() == order; };
  const auto restart = [this, isAwaited] {
    if (isAwaited()) RestartProcess();
  };
  const auto goOn = [this, isAwaited](const std::string& reason) {
    if (isAwaited()) RestartFailed(reason);
  };
  SendCharged(request, {this, restart}, {this, goOn});
}

// The player has fought on without an answer. An order that reached the server now, or was sent again together with the
// settlement, would take the entry for a run that nobody plays.
void BasicPlayMode::WithdrawRestart() {
  const Request restart = std::exchange(pendingRestart_, nullptr);
  if (!restart) return;
  HTTP::Forget(*restart);
  NetworkAlertUI::UnbindDelegate(*restart);
  restart->OnFail("the fight has ended");  // gives the entry back
  // Else the box would ask about the settlement, which is sent in a moment, in the restart's place.
  if (const auto box = NetworkAlertUI::GetBox()) box->CloseIfAnswered();
}

void BasicPlayMode::RestartFailed(const std::string& failStr) {
  pendingRestart_ = nullptr;
  if (!mc.uiMngr.HoldsBattle()) PausePool::ResumeButton();  // the pause window has closed with the order
  UtilLog::LogError("reload消耗体力的监测 失败，尚未做后续处理:{}", failStr);
}

// A restart holds the fight, without the pause window, until it is answered.
bool BasicPlayMode::CanFightOn() const {
  return GetState() == CoreCombat && (!PausePool::AllPaused() || mc.uiMngr.HoldsBattle());
}

// The mode, the field, the hero and the HUD live on and keep their listeners; what is destroyed takes its own along.
void BasicPlayMode::RestartProcess() {
  if (wayBack_ || !mc.eData) return;
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_BATTLE);
  GUtilListener::dispatch(GUtilSceneAnimator::kResetScene);
  EndRun();
  BeginRun();
  mc.monsterMngr.ResetAITree(mc.eData->EnemyLayer, mc.eData->NPCLayer);
  mc.monsterMngr.ResetGroups(mc.eData->EnemyLayer, mc.eData->NPCLayer);
  HandleRestartCustomPart();
  if (const auto autoCombat = ManagerAutoCombat::instance()) autoCombat->Reset();

  UtilLog::Log("trigger PreCombatBegin");
  FireGuideMoment(UIEvtType::PreCombatBegin);
  OnPreCombatBegin();
  mc.uiMngr.ResetStatusWindows();
  ApplyLevelCamera();
  if (mc.uiMngr.HoldsBattle()) PausePool::PauseButton();  // opened while the server restarted
}

void BasicPlayMode::HandleRestartCustomPart() {
  mc.questMngr.OnRestart(*mc.eData);
  mc.fieldMngr.OnRestart(mc.eData, mc.rootNode, GetSavedLevel() != nullptr);
  mc.mapMngr.OnRestart();
  if (!GetSavedLevel()) mc.fieldMngr.OnRestart();  // it would rewind the interrupted zone
  mc.uiMngr.OnRestart();
  SharedObjectPool::GetInstance().ClearAll();
  if (HeroEntity::instance) HeroEntity::instance->OnRestart();
  mc.playerSettingMngr.ReloadServants();
  mc.uiMngr.OnRestart();
}

// Leaves the scenes and the hero, and nothing else of the run.
void BasicPlayMode::EndRun() {
  mc.rootMono->StopRunTasks();
  GameApp::Reset();
  SkillAnimManager::Abort();
  PausePool::ResumeButton();
  PausePool::ResumeSkill();
  EventEngine::FireEvent(PlayerExitBattleFieldFromAreaEvent(mc.fieldMngr.currAreaIdx));
  TryEndLessonOnBattleInterrupted();
  mc.uiMngr.SetCanRecvPlayerTouch(false);
  if (const Ref<CameraControllBoss> shot = CameraControllBoss::instance()) shot->Cancel();
  mc.entityPool.RemoveAllEntitiesByDestory();
  ClearRootNode();
}

void BasicPlayMode::Dispose() {
  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_NORMALUI);
  if (state < TryStart && !wayBack_) return;
  if (state == LoadIn) UtilLog::LogError("战斗异常 结束等待LoadInProcess  可能是因为中途出错重启");
  if (state >= PostCombatWin && !wayBack_ && !mc.battleResult.isDirty)
    UtilLog::LogError("战斗异常 结束等待WaitAndShowCombatWinAnimation  可能是因为中途出错重启");

  WithdrawRestart();
  mc.rootMono->StopTransit();
  EndRun();
  SharedObjectPool::GetInstance().ClearAll();
  mc.monsterMngr.Clear();
  mc.evtEngine.ClearAllListener();
  SetListenerMuted(false);
  state = Empty;
}

void BasicPlayMode::TryEndLessonOnBattleInterrupted() {
  if (RunningLesson* lesson = RunningLesson::Get()) lesson->TryEndLessonOnInterrupted();
}

void BasicPlayMode::TrackInJapan(const char* event) {
  if (Edition::languageDefault() == Edition::Language::jp)
    GameAnalytics::GetInstance(GameAnalytics::JP_Adjust)->TriggerEvent(event);
}

}  // namespace Tolvane::Mirel::Playmode
