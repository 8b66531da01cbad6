#include "battle/levels/runtime/MonsterManager.h"

#include "battle/fx/EffectConfParser.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/WaveTriggerManager.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/MonsterVO.h"
#include "core/GlobalVariable.h"
#include "core/GuideEvents.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"

namespace Tolvane::Mirel::Level {
namespace {

using Model::MonsterInfo;
using Playmode::PlayModeMngr;
using Playmode::PlayModeState;
using unit::MonsterEntity;

constexpr const char* kNoZone = "battleZone is null when call LoadMonstorsOfCurrWaveInBattleZone ";
constexpr const char* kNoWave = "currWave has not been assiged , this may block playing progress";
constexpr const char* kNoMonsters = "currWave.monsters has not been assiged , this may block playing progress";

void AnnounceWave(const ZoneState& zone) {
  const Guide::Event::CombatFieldEvent event(zone.GetAreaIdx() + 1, zone.GetZoneIdx() + 1, zone.GetCurrWaveIdx() + 1);
  Framework::Event::EventEngine::FireEvent_UIGuide(event);
}

bool IsOnHeroSide(MonsterEntity& monster) {
  const Ref<HeroEntity> hero = HeroEntity::instance;
  return hero && (hero->camp() == monster.camp() || EntityPool::GetInstance().isFriendly(hero, &monster));
}

void PlaceInLevel(MonsterBornInfo& born, const MonsterManager::MonsterInjectInfo& pending) {
  const std::vector<std::string> position = engine::Text::Split(pending.currAZWInfoToBeInjected, "|");
  if (position.size() < 3) return;
  born.areaIdx = engine::Text::ToInt(position[0]).value_or(-1);
  born.zoneIdx = engine::Text::ToInt(position[1]).value_or(-1);
  born.waveIdx = engine::Text::ToInt(position[2]).value_or(-1);
  born.subWaveIdx = pending.currMonsterSubWaveIndexToBeInjected;
  born.seqIndex = pending.currMonsterSequenceIndexToBeInjected;
}

// A native summon is saved at its master's place in the level, and with its master's type.
void RecordSummon(MonsterBornInfo& born, const MonsterInfo& m, const MonsterManager::ExtraInjectInfo4Master& master) {
  std::vector<std::string> key = engine::Text::Split(m.statID, "-");
  if (key.size() > 1) key[1] = std::to_string(master.typeID);
  born.isNeedExtraRecord = true;
  born.waveIdx = master.waveIdx;
  born.seqIndex = master.seqIdx;
  born.summonData = fmt::format("{}|{}|{}", m.opName, engine::Text::Join(key, "-"), master.typeID);
}

MonsterBornInfo BornInfoOf(const MonsterInfo& m) {
  MonsterBornInfo born{.origPrefab = m.opName, .givenName = m.name};
  born.groupID = m.groupID;
  born.appearType = static_cast<MobAppearType>(m.MobType());
  if (m.ai_config) {
    born.ai_taunt_list_index = m.ai_config->taunt_list_index;
    born.ai_follow_target = m.ai_config->follow_target;
    born.ai_can_be_taunt = m.ai_config->can_be_taunt;
  }
  return born;
}

}  // namespace

MonsterManager& MonsterManager::GetInstance() { return engine::Services::Get<MonsterManager>(); }

// Birth

MonsterManager::MonsterInjectInfo& MonsterManager::MonsterInjectInfo::Instance() {
  return engine::Services::Get<MonsterInjectInfo>();
}

bool MonsterManager::InjectMonsterPosAndVO(MonsterEntity& cb) {
  GetInstance().lastBirthFrame_ = engine::Time::Frame();
  const MonsterInjectInfo pending = std::exchange(MonsterInjectInfo::Instance(), {});
  if (!pending.currMonsterToBeInjected) return false;
  const MonsterInfo& m = *pending.currMonsterToBeInjected;

  cb.groupId = m.groupID;
  MonsterBornInfo born = BornInfoOf(m);
  if (!IsOnHeroSide(cb)) {
    PlaceInLevel(born, pending);
    const Ref<ZoneState> zone = pending.currZoneStateToBeInjected;
    if (zone && zone->GetWavesNodeTransform()) cb.Owner()->SetParent(zone->GetWavesNodeTransform());
  }
  if (pending.isCurrMonsterNeedExtraRecord) RecordSummon(born, m, pending.currMonsterMasterInfoToBeJinjected);
  cb.bornInfo = std::move(born);
  AssignTags(m, cb);

  if (m.statID.empty()) return false;
  cb.monsterVO = BattleDataStore::GetInstance().GetMonsterByID(m.statID, true);
  cb.prefabName = m.opName;
  return true;
}

void MonsterManager::AssignTags(const MonsterInfo& m, MonsterEntity& cb) { cb.bornInfo.ReadTags(m.tag); }

std::string MonsterManager::GetAZWInfo(const ZoneState& battleZone) {
  return fmt::format("{}|{}|{}", battleZone.GetAreaIdx(), battleZone.GetZoneIdx(), battleZone.GetCurrWaveIdx());
}

bool MonsterManager::CanSpawn(const MonsterInfo& m) const {
  return prefabCache.contains(m.opName) && BattleDataStore::GetInstance().monsters.Contains(m.statID);
}

Ref<SceneObject> MonsterManager::Spawn(const MonsterInfo& m, const Origin& origin) {
  const auto cached = prefabCache.find(m.opName);
  if (cached == prefabCache.end()) return nullptr;
  if (!cached->second) {
    UtilLog::LogError(" dict give me nothing");
    return nullptr;
  }
  MonsterInjectInfo::Instance() = {.currMonsterToBeInjected = m,
                                   .currAZWInfoToBeInjected = origin.position,
                                   .currZoneStateToBeInjected = origin.zone,
                                   .currMonsterSequenceIndexToBeInjected = origin.seqIndex,
                                   .currMonsterSubWaveIndexToBeInjected = origin.subWaveIdx};
  const Model::Placement pose(m.PRS, origin.height.value_or(GlobalVariable::Instance().floor_height));
  Ref<SceneObject> object = engine::Instantiate(cached->second, pose.position, pose.rotation);
  const Ref<MonsterEntity> monster = object ? object->GetOrAdd<MonsterEntity>() : nullptr;
  MonsterInjectInfo::clear();  // a unit that failed to wake must not pass its placement on
  if (!monster) return nullptr;

  EffectConfParser::FullFillEffectsBanderProperties(m.opName, monster);
  object->SetLocalScale(pose.scale);
  return object;
}

// Waves

bool MonsterManager::CheckPlaymodeState() {
  const Playmode::IPlayMode* mode = PlayModeMngr::CurrentMode();
  return mode && (mode->GetState() == PlayModeState::PreCombat || mode->GetState() == PlayModeState::CoreCombat);
}

// A new unit joins the entity pool only when it starts, late in the step of its birth.
bool MonsterManager::IsWaveClear() const {
  return isNoMonsterInFlow() && lastBirthFrame_ != engine::Time::Frame() &&
         EntityPool::GetInstance().isNoMonsterInFight();
}

void MonsterManager::EmptyDustbin() {
  for (const Ref<SceneObject>& copy : std::exchange(dustbin_, {})) engine::Destroy(copy);
}

void MonsterManager::LoadMonstersOfCurrentWaveInBattleZone(Ref<ZoneState> battleZone) {
  if (!battleZone) return UtilLog::LogError(kNoZone);
  if (!CheckPlaymodeState()) return;
  EmptyDustbin();
  if (LevelSL_CheckFirstWaveMaybeCorrupted(*battleZone)) return LevelSL_LoadMonstorsOfCurrWaveInBattleZone(battleZone);

  const Model::Wave* wave = battleZone->currWaveInBattle();
  if (!wave || wave->monsters.empty()) {
    UtilLog::LogError("{},z: {} w:{}", wave ? kNoMonsters : kNoWave, battleZone->GetZoneIdx(),
                      battleZone->GetCurrWaveIdx());
  }
  if (!wave) return;
  if (wave->showMode == Model::Wave::kShowAtOnce) SpawnWaveAtOnce(wave->monsters, battleZone);
  if (wave->showMode == Model::Wave::kShowInFlow)
    PlayModeMngr::GetInstance().StartRunTask(LoadMobInFlow(wave->monsters, battleZone));
}

void MonsterManager::SpawnWaveAtOnce(const Placements& mList, Ref<ZoneState> battleZone) {
  {
    const Running running(runningLists_);
    Origin origin{battleZone, GetAZWInfo(*battleZone)};
    for (const MonsterInfo& m : mList) {
      UtilLog::Log(" Load  mob :{}", m.statID);
      ++origin.seqIndex;
      if (Spawn(m, origin)) UtilLog::Log("mob ++ @same time:{}", m.opName);
    }
  }
  AnnounceWave(*battleZone);
}

// The next wave may start a flow while this one still runs.
engine::Routine MonsterManager::LoadMobInFlow(Placements mList, Ref<ZoneState> battleZone) {
  const Running running(runningFlows_);
  Origin origin{battleZone, GetAZWInfo(*battleZone)};
  MonsterPlace place{battleZone->GetAreaIdx(), battleZone->GetZoneIdx(), battleZone->GetCurrWaveIdx()};
  for (; place.SeqId < std::ssize(mList); ++place.SeqId) mobIdxWhenShowInFlow.push_back(place);
  AnnounceWave(*battleZone);

  for (const MonsterInfo& m : mList) {
    while (PausePool::DemiPaused() || PausePool::SkillPaused()) {
      UtilLog::Log("Spawning Paused");
      co_await engine::NextFrame();
    }
    if (!battleZone || !CheckPlaymodeState()) co_return;
    place.SeqId = ++origin.seqIndex;
    std::erase(mobIdxWhenShowInFlow, place);
    if (Spawn(m, origin))
      co_await engine::Seconds(kFlowInterval);
    else
      UtilLog::LogError(" dict give me nothing，mob opname={} wave:{} waveIdx:{}", m.opName, place.WaveId, place.SeqId);
  }
}

void MonsterManager::LoadMonstersOfSubWaveInBattleZone(Ref<ZoneState> battleZone, int SubWaveIdx) {
  if (!battleZone) return UtilLog::LogError(kNoZone);
  if (!CheckPlaymodeState()) return;
  EmptyDustbin();

  const Model::Wave* wave = battleZone->currWaveInBattle();
  if (!wave || SubWaveIdx < 0 || SubWaveIdx >= std::ssize(wave->SubWaves)) return UtilLog::LogError(kNoWave);
  const Placements& monsters = wave->SubWaves[SubWaveIdx].monsters;
  if (monsters.empty()) UtilLog::LogError(kNoMonsters);
  SpawnListFromSubwave(monsters, battleZone, SubWaveIdx);

  WaveTriggerManager& triggers = WaveTriggerManager::GetInstance();
  if (triggers.IsSubWaveWaiting(SubWaveIdx)) triggers.SubWaveStatuses[SubWaveIdx] = SubWaveStatus::InBattle;
}

void MonsterManager::SpawnListFromSubwave(const Placements& mList, Ref<ZoneState> battleZone, int SubWaveIdx) {
  if (!battleZone) return UtilLog::LogError(kNoZone);
  const Running running(runningLists_);
  Origin origin{battleZone, GetAZWInfo(*battleZone), SubWaveIdx};
  for (const MonsterInfo& m : mList) {
    ++origin.seqIndex;
    Spawn(m, origin);
  }
}

// Single units

Ref<SceneObject> MonsterManager::TryLoadNPC(const MonsterInfo& mi, int SeqId, bool enable) {
  EmptyDustbin();
  UtilLog::Log(" Load npc :{}", mi.statID);
  Ref<SceneObject> object = Spawn(mi, {.seqIndex = SeqId});
  if (!object) return nullptr;
  object->SetActive(enable);
  UtilLog::Log("mob ++ @same time:{}", mi.opName);
  return object;
}

void MonsterManager::SpawnSingleMonster(const MonsterInfo& m) {
  const Ref<ZoneState> zone = BattleFieldManager::GetInstance().GetZoneInBattle();
  if (Spawn(m, {zone, zone ? GetAZWInfo(*zone) : ""})) UtilLog::Log("mob ++ @same time:{}", m.opName);
}

// Groups

bool MonsterManager::isGroupInBattle(int gpID) const {
  const GroupState* group = groupStateDict.Find(gpID);
  return group && group->isInBattle;
}

void MonsterManager::NotifyGroupToBattle(int gpID) {
  GroupState* group = groupStateDict.Find(gpID);
  if (!group || group->isInBattle) return;
  group->isInBattle = true;
  ZoneState::isAnyZoneInFight() = true;
}

void MonsterManager::OnMonsterKilled(const MonsterBornInfo& mbInfo) {
  GroupState* group = groupStateDict.Find(mbInfo.groupID);
  if (group && ++group->killedNum == group->totalNum) group->isInBattle = false;
}

void MonsterManager::OnQuestFailed() {
  for (const auto& monster : EntityPool::GetInstance().GetAllMonsterEntity()) {
    if (!monster) continue;
    monster->OnFightOver();
    monster->isGhost = true;
    monster->ClearActiveSkill();
  }
}

}  // namespace Tolvane::Mirel::Level
