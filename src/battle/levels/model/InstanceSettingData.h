// The level file as records. Members are named after the JSON keys; an absent key leaves the default.
#pragma once

#include <nlohmann/json_fwd.hpp>

namespace Tolvane::Mirel::Level::Model {

// A member whose absence means something else than its default value.
template <class T>
struct Optional : std::optional<T> {
  using std::optional<T>::operator=;
  bool Read(const nlohmann::ordered_json& json);
};

// Position arrays may be too short: missing coordinates and angles read as 0, missing scales as 1.
using Numbers = std::vector<double>;
float NumberAt(const Numbers& numbers, size_t index, float fallback = 0);

// The four-number form "x, z, angle, scale" of monsters, walls, triggers and items.
struct Placement {
  Placement(const Numbers& PRS, float height);
  void ApplyTo(SceneObject& object) const;  // as its local pose

  Vec3 position;
  Quat rotation;
  Vec3 scale;
};

// Names in a level file come from outside. False for one that is empty or could leave its asset folder.
bool IsAssetName(std::string_view name);

struct QuestInfo {
  struct TriggerModel {
    std::string type;  // a member name of QuestTriggerType, or its number
    std::vector<std::string> param;
    static void Describe(engine::TypeInfo<TriggerModel>& type);
  };

  // The older form of a quest, read only when there is no trigger list.
  int code = 0;  // a QuestCode
  std::string optStr;
  int sec = 0;

  int LevelObjectiveType = 0;
  int BonusType = 0;  // a LevelBonusType: what a win must achieve to unlock sweeping
  double BonusParam = 0;
  Optional<std::vector<TriggerModel>> Triggers;
  std::vector<int> WinJudgement, LoseJudgement;  // three rows of three trigger indexes; -1 is an empty cell
  static void Describe(engine::TypeInfo<QuestInfo>& type);
};

struct MapInfo {
  std::string sceneName;
  int globalBuff = 0;
  int servantInitialEnergyRate = 0;        // percent of a full gauge
  std::string levelInitialCameraRotation;  // a row of the CameraControlMap table
  bool isForceGuideMap = false;            // a tutorial map: reduced HUD, no time limit
  static void Describe(engine::TypeInfo<MapInfo>& type);
};

struct AIInfo {
  std::vector<std::string> ai_taunt_list_presets;  // each a list of names separated by ";"
  static void Describe(engine::TypeInfo<AIInfo>& type);
};

struct AIConfig {
  int taunt_list_index = 0;  // into the presets of AIInfo; -1 for none
  bool can_be_taunt = false;
  std::string follow_target;
  static void Describe(engine::TypeInfo<AIConfig>& type);
};

// One placement of a monster or NPC.
struct MonsterInfo {
  std::string name;       // by which triggers, taunt lists and the camera find the unit
  std::string opName;     // its template
  std::string givenName;  // of an NPC: it also counts as dead when a unit of this name dies
  std::string statID;     // the monster key "mob id-type-level"
  int groupID = 0;        // camp * 100 + group number
  int appearType = 0;     // 1 normal, 2 elite, 3 boss
  Numbers PRS;
  Optional<AIConfig> ai_config;
  std::string tag;  // flags separated by ";", see MonsterBornInfo

  // Parts of the monster key; 0 where it has none.
  int64_t MobId() const;
  int MobType() const;
  std::string KindKey() const;  // "mob id-type"
  static void Describe(engine::TypeInfo<MonsterInfo>& type);
};

struct WaveTriggerModel {
  std::string type;  // a member name of WaveTriggerType, or its number
  std::string param;
  static void Describe(engine::TypeInfo<WaveTriggerModel>& type);
};

// Reinforcements that join a running wave.
struct SubWave {
  double spawnDelay = 0;
  bool SpawnWaveForBossSkill = false;  // its one entry trigger then lists the spawn groups
  std::vector<WaveTriggerModel> EntryTriggers;
  std::vector<MonsterInfo> monsters;
  static void Describe(engine::TypeInfo<SubWave>& type);
};

struct Wave {
  static constexpr int kShowAtOnce = 0, kShowInFlow = 1;

  std::string name;
  int showMode = kShowAtOnce;  // any other value spawns nothing
  int kill = 0;                // its share of the zone's kill target
  int sec = 0;                 // unused
  double spawnDelay = 0;
  Optional<std::vector<WaveTriggerModel>> NextWaveTriggers;  // older files have none
  std::vector<MonsterInfo> monsters;
  std::vector<SubWave> SubWaves;
  static void Describe(engine::TypeInfo<Wave>& type);
};

struct WallInfo {
  std::string name, opName;
  bool canByPass = false;  // passable until its zone's fight starts
  Numbers PRS;
  static void Describe(engine::TypeInfo<WallInfo>& type);
};

struct ColliderTriggerInfo {
  std::string name, opName;
  bool allowSkillPenetration = false;  // unused
  bool triggerCameraFocusOnFirstMob = false;
  double triggerCameraAnimationDurationInSec = 0;
  Numbers PRS;
  static void Describe(engine::TypeInfo<ColliderTriggerInfo>& type);
};

struct Zone {
  std::string name;
  Numbers entryPR;  // x, y, z and angle of the hero's entry; y is the zone's ground height
  Numbers navP;     // x, y, z of the point that automatic play walks to
  std::vector<WallInfo> walls;
  std::vector<ColliderTriggerInfo> triggers;
  std::vector<Wave> waves;
  static void Describe(engine::TypeInfo<Zone>& type);
};

struct Area {
  std::string name;
  std::vector<Zone> zones;
  static void Describe(engine::TypeInfo<Area>& type);
};

struct EnemyInfo {
  std::string levelID;  // this and the level range are the editor's bookkeeping
  int lvMin = 0, lvMax = 0;
  std::vector<Area> areas;
  static void Describe(engine::TypeInfo<EnemyInfo>& type);
};

struct ItemInfo {
  std::string name, opName;
  Numbers PRS;
  static void Describe(engine::TypeInfo<ItemInfo>& type);
};

struct NPCInfo {
  int npc_spawn_mode = 0;  // an NPCTool::NPC_SPAWN_ value
  int npc_related_zoneIdx = 0;
  MonsterInfo npc_monster_info;
  static void Describe(engine::TypeInfo<NPCInfo>& type);
};

struct InteractiveObjInfo {
  std::string name;
  int type = 0;  // an InteractiveObject::InteractiveType
  std::string param;
  Numbers PRS;  // x, y, z, angle and three scales
  static void Describe(engine::TypeInfo<InteractiveObjInfo>& type);
};

struct InstanceSettingData {
  // Returns null when the text is no JSON object or a value has the wrong type.
  static std::shared_ptr<InstanceSettingData> Parse(std::string_view json);

  int getTotalWave(int areaIdx) const;                   // -1 when there is no such area
  const Zone* FindZone(int areaIdx, int zoneIdx) const;  // null when there is none
  void SetMonsterLevel(int level);                       // rewrites the level in every monster key

  Model::QuestInfo QuestInfo;
  Optional<Model::MapInfo> MapInfo;  // a level without it cannot be played
  Model::AIInfo AIInfo;
  EnemyInfo EnemyLayer;
  std::vector<ItemInfo> ItemLayer;
  std::vector<NPCInfo> NPCLayer;
  std::vector<InteractiveObjInfo> InteractiveObjLayer;
  static void Describe(engine::TypeInfo<InstanceSettingData>& type);
};

// Visits the placements of a zone: each wave's own, then those of its sub-waves.
template <class ZoneRecord, class Visitor>
void ForEachPlacement(ZoneRecord& zone, Visitor&& visit) {
  for (auto& wave : zone.waves) {
    for (auto& placement : wave.monsters) visit(placement);
    for (auto& subWave : wave.SubWaves) {
      for (auto& placement : subWave.monsters) visit(placement);
    }
  }
}

// Visits the placements of a whole level: zone by zone, then the NPCs.
template <class Enemies, class NPCs, class Visitor>
void ForEachPlacement(Enemies& enemies, NPCs& npcs, Visitor&& visit) {
  for (auto& area : enemies.areas) {
    for (auto& zone : area.zones) ForEachPlacement(zone, visit);
  }
  for (auto& npc : npcs) visit(npc.npc_monster_info);
}

}  // namespace Tolvane::Mirel::Level::Model
