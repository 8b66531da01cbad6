#include "battle/levels/runtime/ZoneState.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/model/LevelCfg.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/ISavedLevel.h"
#include "battle/levels/runtime/LevelEvents.h"
#include "battle/levels/runtime/LevelObjects.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/levels/runtime/NPCTool.h"
#include "battle/levels/runtime/WaveTriggerManager.h"
#include "battle/levels/runtime/ZoneObjects.h"
#include "battle/units/AssetsUtils.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "core/GMath.h"
#include "core/GlobalVariable.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace Tolvane::Mirel::Level {
namespace {

using Event::MonsterInZoneClearEvent;
using Event::PlayerEnterZoneEvent;
using Framework::Event::EventEngine;
using Playmode::PlayModeMngr;

struct FightFlag {
  bool isAnyZoneInFight = false;
};

// Each wave adds its kills to those of the waves before it; "kill all" starts the count anew.
std::vector<int> RunningKillTargets(const std::vector<Model::Wave>& waves) {
  std::vector<int> targets;
  int sum = 0;
  for (const Model::Wave& wave : waves) {
    const bool killAll = wave.kill == ZoneState::KillAllCode;
    sum = killAll ? 0 : GMath::Sum(sum, wave.kill);
    targets.push_back(killAll ? ZoneState::KillAllCode : sum);
  }
  return targets;
}

bool BringsMonsters(const Model::Wave& wave) {
  return !wave.monsters.empty() &&
         (wave.showMode == Model::Wave::kShowAtOnce || wave.showMode == Model::Wave::kShowInFlow);
}

const Model::SubWave* FindBossSkillWave(const Model::Wave& wave, int index) {
  for (const Model::SubWave& subWave : wave.SubWaves) {
    if (subWave.SpawnWaveForBossSkill && index-- == 0) return &subWave;
  }
  return nullptr;
}

// The parameter "false,2,5" of a boss-skill sub-wave: its groups come in order and end at positions 2, 5 and the last.
struct SpawnGroups {
  static std::optional<SpawnGroups> Of(const Model::SubWave& subWave);
  int Count() const { return static_cast<int>(bounds.size()) - 1; }

  bool isRandom = false;
  std::vector<int> bounds{0};  // group g is [bounds[g], bounds[g + 1])
};

std::optional<SpawnGroups> SpawnGroups::Of(const Model::SubWave& subWave) {
  if (subWave.EntryTriggers.empty()) return std::nullopt;
  const std::vector<std::string> parts = engine::Text::Split(subWave.EntryTriggers.front().param, ",");
  const int monsterCount = static_cast<int>(subWave.monsters.size());
  SpawnGroups groups{.isRandom = !parts.empty() && engine::Text::Lower(parts.front()) == "true"};
  for (size_t i = 1; i < parts.size(); ++i) {
    const std::optional<int> last = engine::Text::ToInt(parts[i]);
    if (!last || *last >= monsterCount || *last + 1 < groups.bounds.back()) return std::nullopt;
    groups.bounds.push_back(*last + 1);
  }
  groups.bounds.push_back(monsterCount);
  return groups;
}

}  // namespace

bool& ZoneState::isAnyZoneInFight() { return engine::Services::Get<FightFlag>().isAnyZoneInFight; }

// Layout

ZoneState::ZoneState(int aIdx, int zIdx, std::shared_ptr<Model::Zone> zInfo, Ref<SceneObject> parentNode, int prev_zIdx)
    : zoneInfo_(std::move(zInfo)),
      areaIdx_(aIdx),
      zoneIdx_(zIdx),
      prevZoneIdx_(zIdx > 0 && prev_zIdx >= 0 ? prev_zIdx : zIdx - 1),
      zoneNode_(SceneObject::Create(ZoneNamePrefix + std::to_string(zIdx), parentNode)),
      monster2KillTotalNumInWave_(RunningKillTargets(zoneInfo_->waves)) {}

ZoneState::~ZoneState() { RemoveListeners(); }

void ZoneState::Open(int firstWaveIdx) {
  wavesNode_ = SceneObject::Create("Waves", zoneNode_);
  wallsNode_ = SceneObject::Create("Walls", zoneNode_);
  triggersNode_ = SceneObject::Create("Triggers", zoneNode_);
  AddWalls();
  AddTriggers();
  Init();
  waveIdx_ = firstWaveIdx > 0 && firstWaveIdx < GetTotalWavesNum() ? firstWaveIdx : 0;
  isClear_ = false;
}

float ZoneState::GroundHeight() const { return Model::NumberAt(zoneInfo_->entryPR, 1); }

void ZoneState::AddWalls() {
  for (const Model::WallInfo& info : zoneInfo_->walls) {
    Ref<SceneObject> object = CreateLevelObject(&AssetsUtils::GetDBlockPrefabURL, info.opName, wallsNode_);
    if (!object) continue;
    object->SetName(info.name);
    Model::Placement(info.PRS, GroundHeight()).ApplyTo(*object);
    if (auto wall = object->Get<Trigger::AirWall>()) wall->canByPass = info.canByPass;
  }
}

void ZoneState::AddTriggers() {
  const std::vector<Model::Wave>& waves = zoneInfo_->waves;
  // Nobody makes an entrance in a resumed zone. The first monster may even be dead, and the camera would wait for it.
  const ISavedLevel* saved = ISavedLevel::Current();
  const bool isResumed = saved && saved->IsInterruptedIn(areaIdx_, zoneIdx_);
  const bool hasFirstMonster = !isResumed && !waves.empty() && BringsMonsters(waves.front());
  for (const Model::ColliderTriggerInfo& info : zoneInfo_->triggers) {
    Ref<SceneObject> object = CreateLevelObject(&AssetsUtils::GetTriggerPrefabURL, info.opName, triggersNode_);
    if (!object) continue;
    object->SetName(NameUtil::CombineDefaultTriggerName(areaIdx_, zoneIdx_));
    Model::Placement(info.PRS, GroundHeight()).ApplyTo(*object);

    auto trigger = object->Get<Trigger::ColliderTrigger>();
    if (!trigger) continue;
    trigger->TriggerCameraFocusOnFirstMob = info.triggerCameraFocusOnFirstMob && hasFirstMonster;
    if (!trigger->TriggerCameraFocusOnFirstMob) continue;
    trigger->TriggerCameraFocusOnFirstMobDuration = static_cast<float>(info.triggerCameraAnimationDurationInSec);
    trigger->CameraFocusMonster = waves.front().monsters.front();
  }
}

void ZoneState::Init() {
  RemoveListeners();
  EventEngine::NewListener<PlayerEnterZoneEvent>({this, &ZoneState::OnPlayerEnterZone});
  EventEngine::NewListener<MonsterInZoneClearEvent>({this, &ZoneState::OnMonsterInZoneClear});
}

void ZoneState::RemoveListeners() {
  EventEngine::RmListener<PlayerEnterZoneEvent>({this, &ZoneState::OnPlayerEnterZone});
  EventEngine::RmListener<MonsterInZoneClearEvent>({this, &ZoneState::OnMonsterInZoneClear});
}

void ZoneState::ResetStatInfo() {
  isInBattle_ = isClear_ = false;
  waveIdx_ = 0;
  monsterKilledNumInZone_ = 0;
  bufferFrameCounter_ = 0;
}

// Queries

Model::Wave* ZoneState::CurrentWave() const {
  return waveIdx_ < GetTotalWavesNum() ? &zoneInfo_->waves[waveIdx_] : nullptr;
}

int ZoneState::GetToKill() const { return CurrentWave() ? monster2KillTotalNumInWave_[waveIdx_] : 0; }

int ZoneState::GetNextWaveSec() const {
  return engine::Truncate(std::floor(WaveTriggerManager::GetInstance().GetSec2NextWave()));
}

bool ZoneState::IsKillFinishedInCurrWave() const {
  const bool allAreDead = GetToKill() == KillAllCode && EntityPool::GetInstance().isNoMonsterInFight();
  return allAreDead || monsterKilledNumInZone_ >= GetToKill();
}

// Events

void ZoneState::OnPlayerEnterZone(const PlayerEnterZoneEvent& e) {
  if (!e.IsAbout(areaIdx_, zoneIdx_) || isInBattle_) return;
  isInBattle_ = true;
  TakeField();
  SpawnMonsterOfCurrWave();
  NPCTool::GetInstance().CheckAndLoadNPC(this);
  StartWaveTrigger();
}

void ZoneState::TakeField() {
  float& floorHeight = GlobalVariable::Instance().floor_height;
  floorHeight = Model::NumberAt(zoneInfo_->entryPR, 1, floorHeight);
  isAnyZoneInFight() = true;
  BattleFieldManager::GetInstance().SetZoneInBattle(this);
}

void ZoneState::OnMonsterInZoneClear(const MonsterInZoneClearEvent& e) {
  isAnyZoneInFight() = false;
  if (!e.IsAbout(areaIdx_, zoneIdx_)) return;
  NPCTool::GetInstance().CheckAndLoadNPC(this);
  isInBattle_ = false;
}

void ZoneState::OnMosterKill(const MonsterBornInfo& bornInfo) {
  ++monsterKilledNumInZone_;
  WaveTriggerManager::GetInstance().OnMonsterKilled(bornInfo);
}

// Spawning

void ZoneState::StartWaveTrigger() {
  dueSubWaves_.clear();
  if (const Model::Wave* wave = CurrentWave())
    WaveTriggerManager::GetInstance().StartWaveTrigger(*wave, areaIdx_, zoneIdx_, waveIdx_);
}

void ZoneState::SpawnMonsterOfCurrWave() {
  currentBossSkillGroupIdx_ = 0;
  const Model::Wave* wave = CurrentWave();
  if (wave && wave->spawnDelay > 0) {
    PlayModeMngr::GetInstance().StartRunTask(SpawnWaveLater(this));
    return;
  }
  MonsterManager::GetInstance().LoadMonstersOfCurrentWaveInBattleZone(this);
}

// The delay is used up in the level model itself: the fight check waits for that, and a restart goes without it.
engine::Routine ZoneState::SpawnWaveLater(Ref<ZoneState> zone) {
  co_await engine::Seconds(static_cast<float>(zone->CurrentWave()->spawnDelay));
  while (PausePool::DemiPaused()) co_await engine::NextFrame();
  if (!zone || !zone->isInBattle_) co_return;
  if (!MonsterManager::CheckPlaymodeState()) co_return;  // the battle is lost: a saved one has the wave still to come
  zone->CurrentWave()->spawnDelay = 0;
  MonsterManager::GetInstance().LoadMonstersOfCurrentWaveInBattleZone(zone);
}

void ZoneState::SpawnSubWaveMonsters(int subWaveIdx) {
  const Model::Wave* wave = CurrentWave();
  const bool exists = wave && subWaveIdx >= 0 && subWaveIdx < std::ssize(wave->SubWaves);
  const double delay = exists ? wave->SubWaves[subWaveIdx].spawnDelay : 0;
  if (delay > 0) {
    dueSubWaves_.push_back(subWaveIdx);
    PlayModeMngr::GetInstance().StartRunTask(SpawnSubWaveLater(this, subWaveIdx, static_cast<float>(delay)));
    return;
  }
  MonsterManager::GetInstance().LoadMonstersOfSubWaveInBattleZone(this, subWaveIdx);
}

engine::Routine ZoneState::SpawnSubWaveLater(Ref<ZoneState> zone, int subWaveIdx, float seconds) {
  const int wave = zone->waveIdx_;
  co_await engine::Seconds(seconds);
  while (PausePool::DemiPaused()) co_await engine::NextFrame();
  // The statuses belong to whichever wave was started last, possibly in another zone.
  const bool isSameWave = zone && zone->waveIdx_ == wave && BattleFieldManager::GetInstance().GetZoneInBattle() == zone;
  if (isSameWave && WaveTriggerManager::GetInstance().IsSubWaveWaiting(subWaveIdx))
    MonsterManager::GetInstance().LoadMonstersOfSubWaveInBattleZone(zone, subWaveIdx);
}

void ZoneState::SpawnBossSkillWave(Ref<Entity> entity, int bossSkillWaveIdx) {
  const auto boss = entity.As<unit::MonsterEntity>();
  if (!boss) return;
  const int bornIn = boss->bornInfo.waveIdx;
  const Model::Wave* wave = bornIn >= 0 && bornIn < GetTotalWavesNum() ? &zoneInfo_->waves[bornIn] : nullptr;
  if (wave && !FindBossSkillWave(*wave, 0)) return;

  const Model::SubWave* subWave = wave ? FindBossSkillWave(*wave, bossSkillWaveIdx) : nullptr;
  const std::optional<SpawnGroups> groups = subWave ? SpawnGroups::Of(*subWave) : std::nullopt;
  if (!groups) {
    UtilLog::LogError("SpawnBossSkillWave Failed: no usable sub-wave {} in wave {}", bossSkillWaveIdx, bornIn);
    return;
  }
  const int group = NextBossSkillGroup(groups->Count(), groups->isRandom);
  const auto first = subWave->monsters.begin();
  const MonsterManager::Placements slice(first + groups->bounds[group], first + groups->bounds[group + 1]);
  MonsterManager::GetInstance().SpawnListFromSubwave(slice, this, -1);
}

// All boss-skill sub-waves of a wave share the counter, and may differ in their number of groups.
int ZoneState::NextBossSkillGroup(int groupCount, bool isRandom) {
  if (currentBossSkillGroupIdx_ >= groupCount) currentBossSkillGroupIdx_ = 0;
  if (isRandom) return engine::Random::Shared().Int(0, groupCount);
  return std::exchange(currentBossSkillGroupIdx_, (currentBossSkillGroupIdx_ + 1) % groupCount);
}

// The fight check

void ZoneState::OnCheckFightState() {
  if (!isInBattle_ || BattleQuestManager::GetInstance().WinLoseJudgementStatus != BattleQuestManager::kUndecided)
    return;
  if (const Model::Wave* wave = CurrentWave()) {
    if (wave->spawnDelay > 0) return;
    CheckSubWaves(*wave);
  }
  if (waveIdx_ + 1 < GetTotalWavesNum())
    CheckNextWave();
  else
    CheckZoneClear();
}

void ZoneState::CheckSubWaves(const Model::Wave& wave) {
  WaveTriggerManager& triggers = WaveTriggerManager::GetInstance();
  for (int i = 0; i < std::ssize(wave.SubWaves); ++i) {
    const bool isWaiting = triggers.IsSubWaveWaiting(i) && std::ranges::count(dueSubWaves_, i) == 0;
    if (wave.SubWaves[i].SpawnWaveForBossSkill || !isWaiting || triggers.CheckSubWaveTriggers(i) < 0) continue;
    UtilLog::LogWarning("[怪物刷新] 波次{}中的第{}波增员，条件满足，刷新怪物！", waveIdx_, i);
    SpawnSubWaveMonsters(i);
  }
}

void ZoneState::CheckNextWave() {
  if (!EntityPool::GetInstance().isAllow2AddNewMonster()) return;
  if (WaveTriggerManager::GetInstance().CheckTriggers() >= 0 || IsDeserted()) StartNextWave();
}

void ZoneState::StartNextWave() {
  ++waveIdx_;
  StartWaveTrigger();
  SpawnMonsterOfCurrWave();
}

bool ZoneState::IsSubWaveDue() const {
  return std::ranges::any_of(dueSubWaves_, [](int i) { return WaveTriggerManager::GetInstance().IsSubWaveWaiting(i); });
}

// The kills that a wave waits for may have come before it began, and a monster without a template never comes.
bool ZoneState::IsDeserted() const {
  return MonsterManager::GetInstance().IsWaveClear() && !IsSubWaveDue() &&
         !WaveTriggerManager::GetInstance().AwaitsTime();
}

void ZoneState::CheckZoneClear() {
  if (!MonsterManager::GetInstance().IsWaveClear() || IsSubWaveDue()) return;
  if (++bufferFrameCounter_ <= ZoneCheckFinishBufferFrameAmount) return;
  bufferFrameCounter_ = 0;
  EndFight();
}

void ZoneState::EndFight() {
  isClear_ = true;
  BattleQuestManager& judge = BattleQuestManager::GetInstance();
  judge.TriggerStats_OnZoneFinish(*this);
  judge.CheckAllTriggers();
  EventEngine::FireEvent(MonsterInZoneClearEvent(areaIdx_, zoneIdx_, PlayModeMngr::IsBattleDecided()));
  if (PlayModeMngr::IsBattleDecided()) return;
  if (const Ref<ZoneState> left = BattleFieldManager::GetInstance().FindUnfinishedZone()) left->GoOn();
}

// The hero has run on into another zone, whose fight is over now. It ended with the last monster of both.
void ZoneState::GoOn() {
  TakeField();
  EventEngine::FireEvent(PlayerEnterZoneEvent(areaIdx_, zoneIdx_));
  if (const Model::Wave* wave = CurrentWave(); wave && wave->spawnDelay > 0)
    return StartWaveTrigger();  // still to come
  if (waveIdx_ + 1 < GetTotalWavesNum())
    StartNextWave();
  else
    EndFight();
}

}  // namespace Tolvane::Mirel::Level
