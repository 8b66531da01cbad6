// The wave in which a resumed expedition battle was interrupted.
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/ISavedLevel.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/levels/runtime/ZoneState.h"
#include "battle/units/MonsterEntity.h"
#include "core/UtilLog.h"

namespace Tolvane::Mirel::Level {

bool MonsterManager::LevelSL_CheckFirstWaveMaybeCorrupted(const ZoneState& zone) {
  const ISavedLevel* saved = ISavedLevel::Current();
  return saved && saved->IsInterruptedAt(zone.GetAreaIdx(), zone.GetZoneIdx(), zone.GetCurrWaveIdx());
}

void MonsterManager::LevelSL_LoadMonstorsOfCurrWaveInBattleZone(Ref<ZoneState> zone) {
  const ISavedLevel& saved = *ISavedLevel::Current();
  UtilLog::Log("[LevelSL] Spawning CurrentWave {} living monster count={}", zone->GetCurrWaveIdx(),
               saved.MonsterInCurrentWave().size());
  LevelSL_SpawnEnemyList(saved.MonsterInCurrentWave(), zone);
  UtilLog::Log("[LevelSL] Spawning old Wave living monster count={}", saved.MonsterInOldWave().size());
  LevelSL_SpawnEnemyList(saved.MonsterInOldWave(), zone);

  std::vector<SavedMonster> inFlow;
  for (const SavedMonster& monster : saved.MonsterNotSpawned()) {
    if (zone->GetZoneInfo().waves[monster.place.WaveId].showMode == Model::Wave::kShowInFlow)
      inFlow.push_back(monster);
    else
      Respawn(monster, zone, std::nullopt);  // its wave was still waiting for its delay
  }
  UtilLog::Log(" mob @flow time ++ ");
  Playmode::PlayModeMngr::GetInstance().StartRunTask(LevelSL_LoadMobInFlow(std::move(inFlow), zone));
}

void MonsterManager::LevelSL_SpawnEnemyList(const std::vector<SavedMonster>& living, Ref<ZoneState> zone) {
  for (const SavedMonster& saved : living) {
    const Ref<unit::MonsterEntity> monster = Respawn(saved, zone, 0.0f);
    if (!monster) continue;
    UtilLog::Log("mob ++ @same time:{}", saved.info.opName);
    // A last fraction of a point must not kill it before it has joined the battle.
    monster->SetHP(std::max<int64_t>(engine::RoundEven64(std::trunc(saved.hp)), 1), true);
  }
}

engine::Routine MonsterManager::LevelSL_LoadMobInFlow(std::vector<SavedMonster> toCome, Ref<ZoneState> zone) {
  const Running running(runningFlows_);
  for (const SavedMonster& monster : toCome) mobIdxWhenShowInFlow.push_back(monster.place);
  for (const SavedMonster& monster : toCome) {
    while (PausePool::DemiPaused()) co_await engine::NextFrame();
    if (!zone || !CheckPlaymodeState()) co_return;
    std::erase(mobIdxWhenShowInFlow, monster.place);
    Respawn(monster, zone, std::nullopt);
    UtilLog::Log("mob ++ @flow time:{}", monster.info.opName);
    co_await engine::Seconds(kFlowInterval);
  }
}

// An ordinary birth at the saved place. Without its tags the monster makes no entrance.
Ref<unit::MonsterEntity> MonsterManager::Respawn(const SavedMonster& saved, Ref<ZoneState> zone,
                                                 std::optional<float> height) {
  Model::MonsterInfo placement = saved.info;
  placement.tag.clear();
  const MonsterPlace& place = saved.place;
  const std::string position = fmt::format("{}|{}|{}", place.AreaId, place.ZoneId, place.WaveId);
  const Ref<SceneObject> object = Spawn(placement, {zone, position, place.SubWaveId, place.SeqId, height});
  const Ref<unit::MonsterEntity> monster = object ? object->Get<unit::MonsterEntity>() : nullptr;
  if (!monster || !monster->monsterVO) {  // it could neither fight nor be killed
    if (object) engine::Destroy(object);
    return nullptr;
  }
  monster->bornInfo.isNeedExtraRecord = saved.IsSummon();
  monster->bornInfo.summonData = saved.extData;
  return monster;
}

}  // namespace Tolvane::Mirel::Level
