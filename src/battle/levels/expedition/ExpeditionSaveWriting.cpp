// From a running battle to its document.
#include "battle/levels/MngrCollection.h"
#include "battle/levels/expedition/ExpeditionSave.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/levels/runtime/MonsterManager.h"
#include "battle/levels/runtime/NPCTool.h"
#include "battle/levels/runtime/TriggerText.h"
#include "battle/levels/runtime/WaveTriggerManager.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "core/UtilLog.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using engine::Json;
using Level::HpToSave;
using Level::MonsterBornInfo;
using Level::MonsterPlace;
using Level::Model::MonsterInfo;
using Level::Model::Wave;
using LevelData = ExpeditionSave::LevelData;

constexpr float kNotSpawnedHp = -1;

Json MonsterItem(const MonsterPlace& place, float hp, const std::string& exData = "") {
  return {{"AZWS", place.Text()}, {"hp", hp}, {"exId", exData}};
}

bool IsBornFrom(const MonsterBornInfo& born, const MonsterInfo* placement) {
  return placement && placement->name == born.givenName && placement->opName == born.origPrefab;
}

// A monster that a boss has called is numbered as if it belonged to the wave's own list.
std::optional<MonsterPlace> FindInBossSkillWaves(const MonsterBornInfo& born, const Level::Model::Zone& zone) {
  for (int w = 0; w < std::ssize(zone.waves); ++w) {
    for (int sub = 0; sub < std::ssize(zone.waves[w].SubWaves); ++sub) {
      const Level::Model::SubWave& subWave = zone.waves[w].SubWaves[sub];
      if (!subWave.SpawnWaveForBossSkill) continue;
      const auto found = std::ranges::find_if(subWave.monsters, [&](const auto& m) { return IsBornFrom(born, &m); });
      if (found != subWave.monsters.end())
        return MonsterPlace{born.areaIdx, born.zoneIdx, w, sub, static_cast<int>(found - subWave.monsters.begin())};
    }
  }
  return std::nullopt;
}

// A summon has its master's place.
std::optional<MonsterPlace> PlaceOf(const MonsterBornInfo& born, const LevelData& level) {
  const MonsterPlace place{born.areaIdx, born.zoneIdx, born.waveIdx, born.subWaveIdx, born.seqIndex};
  if (place.FindWave(level)) {
    if (born.isNeedExtraRecord || IsBornFrom(born, place.FindPlacement(level))) return place;
    if (auto called = FindInBossSkillWaves(born, *level.FindZone(born.areaIdx, born.zoneIdx))) return called;
  }
  UtilLog::LogError("[ERROR!]{} out of range,fullname={}_{}", born.givenName, place.Text(), born.summonData);
  return std::nullopt;
}

// Sorts the monsters into the document's four lists.
class MonsterLists {
 public:
  MonsterLists(const LevelData& level, const MonsterPlace& interrupted) : level_(level), interrupted_(interrupted) {}

  void AddLiving(unit::MonsterEntity& monster) {
    const MonsterBornInfo& born = monster.bornInfo;
    const std::optional<MonsterPlace> place = born.seqIndex != -1 ? PlaceOf(born, level_) : std::nullopt;
    if (!place) return;
    if (!born.isNeedExtraRecord) {
      if (IsAlive(*place))
        return UtilLog::Log("[Expedition Save Export!]the same monster!{}_{}_{}", place->Text(),
                            monster.Owner()->Name(), born.origPrefab);
      alive_.push_back(*place);
    }
    Json& list = place->IsInWaveOf(interrupted_) ? inCurrentWave_ : inOldWave_;
    list.push_back(MonsterItem(*place, HpToSave(monster), born.isNeedExtraRecord ? born.summonData : ""));
  }

  // Adds those whom flows have still to bring, and the wave's own members that are not on the field.
  void AddAbsent(const Wave& wave, const std::vector<MonsterPlace>& toCome) {
    for (const MonsterPlace& place : toCome) notSpawned_.push_back(MonsterItem(place, kNotSpawnedHp));
    for (MonsterPlace place = interrupted_; place.SeqId < std::ssize(wave.monsters); ++place.SeqId) {
      if (IsAlive(place) || std::ranges::count(toCome, place) > 0) continue;
      if (wave.spawnDelay > 0)
        notSpawned_.push_back(MonsterItem(place, kNotSpawnedHp));
      else
        died_.push_back(MonsterItem(place, 0));
    }
  }

  void WriteTo(Json& document) const {
    document[ExpeditionSave::JSONKEY_MONSTERS_CURRWAVE] = inCurrentWave_;
    document[ExpeditionSave::JSONKEY_MONSTERS_OLDWAVE] = inOldWave_;
    document[ExpeditionSave::JSONKEY_MONSTERS_DIED] = died_;
    document[ExpeditionSave::JSONKEY_MONSTERS_NOTSPAWNED] = notSpawned_;
  }

 private:
  bool IsAlive(const MonsterPlace& place) const { return std::ranges::count(alive_, place) > 0; }

  const LevelData& level_;
  const MonsterPlace interrupted_;
  std::vector<MonsterPlace> alive_;
  Json inCurrentWave_ = Json::array(), inOldWave_ = Json::array(), died_ = Json::array(), notSpawned_ = Json::array();
};

void WriteMonsters(Json& document, const MngrCollection& battle, const MonsterPlace& interrupted) {
  MonsterLists lists(*battle.eData, interrupted);
  for (const auto& enemy : battle.entityPool.GetAllEnemies()) {
    const bool fightsOn = enemy && (!enemy->isDead() || enemy->WillRevive());
    if (fightsOn && enemy->GetProperty()) lists.AddLiving(*enemy);
  }
  if (const Wave* wave = interrupted.FindWave(*battle.eData))
    lists.AddAbsent(*wave, battle.monsterMngr.mobIdxWhenShowInFlow);
  lists.WriteTo(document);
}

Json QuestInfo(const MngrCollection& battle) {
  Json quest = Json::object();
  battle.questMngr.SaveTriggerStatusToJSON(quest);
  Level::WaveTriggerManager::GetInstance().SaveWaveTriggers(quest);
  return quest;
}

Json GroupStates(const Level::MonsterManager& spawner) {
  Json groups = Json::object();
  for (const auto& [id, group] : spawner.groupStateDict)
    groups[std::to_string(id)] =
        fmt::format("{}_{}_{}", group.killedNum, engine::Text::Of(group.isInBattle), group.totalNum);
  return groups;
}

}  // namespace

std::string ExpeditionSave::Write(const MngrCollection& battle, float heroHp) {
  const Ref<Level::ZoneState> zone = battle.fieldMngr.GetZoneInBattle();
  if (!zone || !battle.eData) {
    UtilLog::Log("[LEVEL SL]Battle Field Manager is null! Can't Save Level!!");
    return "";
  }
  UtilLog::Log("[LEVEL SL]===============SAVE GAME START==================");
  const MonsterPlace here{zone->GetAreaIdx(), zone->GetZoneIdx(), zone->GetCurrWaveIdx()};
  Json document;
  document["hero"] = {
      {"hp", heroHp}, {"currentArea", here.AreaId}, {"currentZone", here.ZoneId}, {"currentWave", here.WaveId}};
  document["questInfo"] = QuestInfo(battle);
  WriteMonsters(document, battle, here);
  Level::NPCTool::GetInstance().SaveNPCInfo(document[JSONKEY_NPC_CURRENT]);
  document["GroupState"] = GroupStates(battle.monsterMngr);
  document["zoneDefeatedNumInArea"] = battle.questMngr.zoneDefeatedNumInArea;

  const std::string text = engine::WriteJson(document);
  UtilLog::Log("[LEVEL SL]==========SAVE EXPORTED==========={}", text);
  return text;
}

}  // namespace Tolvane::Mirel::Playmode
