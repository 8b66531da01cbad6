#include "battle/levels/PlayModeMngr.h"

#include "battle/fx/EffectConfParser.h"
#include "battle/levels/expedition/ExpeditionMode.h"
#include "battle/levels/modes/ActivityAcceleratePlayMode.h"
#include "battle/levels/modes/ChallengeModes.h"
#include "battle/levels/modes/DailyModes.h"
#include "battle/levels/modes/FloorRuleModes.h"
#include "battle/levels/modes/TowerRuleModes.h"
#include "battle/skills/LoggerModual.h"
#include "battle/units/StepOrder.h"
#include "core/UtilLog.h"
#include "engine/input/Input.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"

namespace Tolvane::Mirel::Playmode {
namespace {

constexpr int kStepsPerSecond = 30;
constexpr const char *kRunTasks = "run", *kTransitTask = "transit";

void WarnOfNewMode(const char* family = "") {
  UtilLog::LogWarning("这个方法是用来创建新的{}PlayMode 如果想获取已有的 使用GetCurrPlayMode方法", family);
}

}  // namespace

PlayModeDebugHooks& PlayModeDebugHooks::Instance() { return engine::Services::Get<PlayModeDebugHooks>(); }

// The instance

Ref<PlayModeMngr> PlayModeMngr::instance_;

PlayModeMngr& PlayModeMngr::GetInstance() {
  if (!instance_) SceneObject::Create("LevelManager")->Add<PlayModeMngr>();
  return *instance_;
}

Ref<PlayModeMngr> PlayModeMngr::GetExistedInstance() {
  if (!instance_) UtilLog::LogError("不该出现的错误的调用顺序");
  return instance_;
}

Ref<PlayModeMngr> PlayModeMngr::TryGetExistedInstance() { return instance_; }

void PlayModeMngr::Awake() {
  LoggerInitializer::Init();
  if (instance_) return engine::Destroy(Owner());  // a scene has brought a second one

  instance_ = this;
  Owner()->KeepAcrossScenes();
  Owner()->SetTag("MainLayer");
  MngrCollection& mc = MngrCollection::GetInstance();
  mc.rootMono = this;
  mc.rootNode = Owner();
  engine::Time::SetTargetRate(kStepsPerSecond);
  EffectConfParser::Init();
}

void PlayModeMngr::Update() {
  if (engine::Input::KeyUp(engine::KeyCode::KpMultiply)) UtilLog::Log("load temp guide");
  if (currPlayMode && currPlayMode->GetState() == PlayModeState::CoreCombat) currPlayMode->UpdateLoop4CoreCombat();
}

// The current mode

IPlayMode* PlayModeMngr::GetCurrPlayMode() const {
  if (!currPlayMode) UtilLog::LogError("playmode 的调用可能 发生在错误的时机");
  return currPlayMode.get();
}

void PlayModeMngr::Dispose() {
  if (currPlayMode) currPlayMode->Dispose();
  currPlayMode = nullptr;
  modes_.clear();  // with what they know of the player
}

// New modes

void PlayModeMngr::MakeCurrent(std::shared_ptr<IPlayMode> mode, int64_t instID) {
  WarnOfNewMode(dynamic_cast<BasicActivityPlayMode*>(mode.get()) ? "Activity" : "");
  mode->Renew(instID);
  currPlayMode = std::move(mode);
}

template <class Mode>
Mode& PlayModeMngr::GetNew(int64_t instID) {
  std::shared_ptr<IPlayMode>& mode = modes_[typeid(Mode)];
  if (!mode) mode = std::make_shared<Mode>();
  MakeCurrent(mode, instID);
  return static_cast<Mode&>(*mode);
}

StoryLineMode& PlayModeMngr::GetNewStoryLine(int64_t instID) { return GetNew<StoryLineMode>(instID); }
GuideStoryMode& PlayModeMngr::GetNewGuideStory(int64_t instID) { return GetNew<GuideStoryMode>(instID); }
DailyMode& PlayModeMngr::GetNewDaily(int64_t instID) { return GetNew<DailyMode>(instID); }
WeaponDailyMode& PlayModeMngr::GetNewWeaponDaily(int64_t instID) { return GetNew<WeaponDailyMode>(instID); }
ChallengeMode& PlayModeMngr::GetNewChallenge(int64_t instID, int64_t) { return GetNew<ChallengeMode>(instID); }
ExpeditionMode& PlayModeMngr::GetNewExpedition() { return GetNew<ExpeditionMode>(0); }

ActivityProgressLineMode& PlayModeMngr::GetNewActivityProgressLine(int64_t instID) {
  return GetNew<ActivityProgressLineMode>(instID);
}

ActivityAcceleratePlayMode& PlayModeMngr::GetNewActivityAcceleratePlayMode(int64_t instID) {
  return GetNew<ActivityAcceleratePlayMode>(instID);
}

ActivityChallengeMode& PlayModeMngr::GetNewActivityChallenge(int64_t instID, int64_t baseID, int Serial,
                                                             int BattleCount, int BattleMaxCount) {
  const auto mode = std::make_shared<ActivityChallengeMode>(baseID, Serial, BattleCount, BattleMaxCount);
  modes_[typeid(ActivityChallengeMode)] = mode;
  MakeCurrent(mode, instID);
  return *mode;
}

// A rule mode chooses its level later.
BasicActivityPlayMode* PlayModeMngr::GetNewActivityPlayMode() {
  const auto& activity = CurrentUser().getActivityPlay().ActivityData();
  if (!activity) return nullptr;
  switch (static_cast<ActivityPlayModeRuleType>(activity->GetModeType())) {
    case ActivityPlayModeRuleType::rule1:
      return &GetNew<Rule1ActivityPlayMode>(0);
    case ActivityPlayModeRuleType::rule2:
      return &GetNew<Rule2ActivityPlayMode>(0);
    case ActivityPlayModeRuleType::rule3:
      return &GetNew<Rule3ActivityPlayMode>(0);
    case ActivityPlayModeRuleType::rule4:
      return &GetNew<Rule4ActivityPlayMode>(0);
    case ActivityPlayModeRuleType::rule5:
      return &GetNew<Rule5ActivityPlayMode>(0);
  }
  return nullptr;
}

IPlayMode* PlayModeMngr::GetNewDebug(ModeType kind) {
  std::shared_ptr<IPlayMode>& mode = debugModes_[kind];
  if (!mode) mode = PlayModeDebugHooks::Instance().makeMode(kind);
  if (mode) MakeCurrent(mode, 0);
  return mode.get();
}

// Tasks. They are stopped by name, since the wait for a battle's report runs on this component as well.

engine::RoutineHandle PlayModeMngr::StartRunTask(engine::Routine task) {
  return StartRoutine(std::move(task), kRunTasks);
}

void PlayModeMngr::StopRunTasks() { StopRoutine(kRunTasks); }

engine::RoutineHandle PlayModeMngr::StartTransit(engine::Routine task) {
  StopTransit();
  return StartRoutine(std::move(task), kTransitTask);
}

void PlayModeMngr::StopTransit() { StopRoutine(kTransitTask); }

// Before all units, so that judge and zones see a finished step.
void PlayModeMngr::Describe(engine::TypeInfo<PlayModeMngr>& type) { type.Order(StepOrder::kPushApart - 1); }

}  // namespace Tolvane::Mirel::Playmode
