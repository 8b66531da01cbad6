// The spawner: turns the placements of a level into monster units, and keeps their templates and groups.
#pragma once

#include "battle/levels/model/InstanceSettingData.h"
#include "battle/levels/runtime/MonsterBornInfo.h"
#include "battle/levels/runtime/SavedMonster.h"

namespace Tolvane {
struct MonsterVO;
}

namespace Tolvane::Mirel::Level {

class ZoneState;

// Monsters of one group wake together.
struct GroupState {
  bool isInBattle = false;
  int totalNum = 1;
  int killedNum = 0;
};

class MonsterManager {
 public:
  using Placements = std::vector<Model::MonsterInfo>;
  using NPCs = std::vector<Model::NPCInfo>;

  static MonsterManager& GetInstance();

  // Birth. A unit is created by copying a template, which takes no arguments. So its creator fills in the pending
  // placement first, and the unit takes it while it wakes:
  //
  //   MonsterManager::MonsterInjectInfo::Instance().currMonsterToBeInjected = placement;
  //   Ref<SceneObject> object = engine::Instantiate(prefab);  // MonsterEntity calls InjectMonsterPosAndVO
  struct ExtraInjectInfo4Master {  // the master of a native summon
    int waveIdx = -1, seqIdx = -1, typeID = -1;
  };
  struct MonsterInjectInfo {
    static MonsterInjectInfo& Instance();
    static void clear() { Instance() = {}; }

    std::optional<Model::MonsterInfo> currMonsterToBeInjected;
    std::string currAZWInfoToBeInjected;  // GetAZWInfo of the zone; empty outside a zone
    Ref<ZoneState> currZoneStateToBeInjected;
    ExtraInjectInfo4Master currMonsterMasterInfoToBeJinjected;
    int currMonsterSequenceIndexToBeInjected = -1;
    bool isCurrMonsterNeedExtraRecord = false;
    int currMonsterSubWaveIndexToBeInjected = -1;
  };
  // Gives the unit its group, birth record and monster record, and empties the pending placement. Returns false when
  // nothing was pending or the placement has no monster key.
  static bool InjectMonsterPosAndVO(unit::MonsterEntity& cb);
  static void AssignTags(const Model::MonsterInfo& m, unit::MonsterEntity& cb);
  static std::string GetAZWInfo(const ZoneState& battleZone);  // "area|zone|wave"

  // Spawning. A placement whose template was not preloaded is skipped.
  bool CanSpawn(const Model::MonsterInfo& m) const;  // it has a template and a monster record
  void LoadMonstersOfCurrentWaveInBattleZone(Ref<ZoneState> battleZone);
  void LoadMonstersOfSubWaveInBattleZone(Ref<ZoneState> battleZone, int SubWaveIdx);
  void SpawnListFromSubwave(const Placements& mList, Ref<ZoneState> battleZone, int SubWaveIdx);
  Ref<SceneObject> TryLoadNPC(const Model::MonsterInfo& mi, int SeqId, bool enable);
  void SpawnSingleMonster(const Model::MonsterInfo& m);  // into the zone in battle, for developer tools
  static bool CheckPlaymodeState();                      // the run has begun and is not decided: waves may spawn
  bool isNoMonsterInFlow() const { return !inFlowSpawn(); }
  bool IsWaveClear() const;  // no enemy is fighting, waking or still to come in a flow
  bool inFlowSpawn() const { return runningFlows_ > 0; }
  bool isInSpawningWave() const { return runningLists_ > 0 || inFlowSpawn(); }

  // Groups. Unknown ones are never in battle.
  bool isGroupInBattle(int gpID) const;
  void NotifyGroupToBattle(int gpID);
  void OnMonsterKilled(const MonsterBornInfo& mbInfo);
  void OnQuestFailed();  // every monster stops fighting

  // Pool sizes: how many monsters of each kind ("mob id-type") can be alive at once, summons included.
  using KindCounts = OrderedMap<std::string, int>;
  static void ResetAITree(const Model::EnemyInfo& eInfo, const NPCs& npcInfo);
  static KindCounts CalculateMobMaxAppearance(const Model::EnemyInfo& eInfo, const NPCs& npcInfo);
  static KindCounts CalculateMobMaxAppearanceInBattleZone(const Model::Zone& battleZone);

  // Preloading. The routine loads one template a frame and counts the groups.
  engine::Routine ResetEnemysPrefabSetting2(std::shared_ptr<const Model::InstanceSettingData> level);
  void ResetGroups(const Model::EnemyInfo& eInfo, const NPCs& npcInfo);
  static Placements GetAllMonsterInfos(const Model::EnemyInfo& eInfo, const NPCs& npcInfo);
  void LoadMonsterPrefab(const std::string& opn, Vec3 faraway);
  void Clear();  // the battle data store

  OrderedMap<int, GroupState> groupStateDict;
  std::unordered_map<std::string, Ref<SceneObject>> prefabCache;  // by template name
  std::vector<MonsterPlace> mobIdxWhenShowInFlow;                 // the placements that flows have still to bring
  bool isResetEnemysFinished = false;

 private:
  static constexpr float kFlowInterval = 0.75f;  // seconds between the monsters of a flow

  // Counts a spawn as running for as long as it lives, which also covers a routine that is stopped.
  class Running {
   public:
    explicit Running(int& count) : count_(++count) {}
    ~Running() { --count_; }
    Running(const Running&) = delete;
    Running& operator=(const Running&) = delete;

   private:
    int& count_;
  };

  // Where in the level a placement is spawned. NPCs have no zone.
  struct Origin {
    Ref<ZoneState> zone;
    std::string position;
    int subWaveIdx = -1;
    int seqIndex = -1;
    std::optional<float> height;  // by default the floor's
  };
  Ref<SceneObject> Spawn(const Model::MonsterInfo& m, const Origin& origin);
  void SpawnWaveAtOnce(const Placements& mList, Ref<ZoneState> battleZone);
  engine::Routine LoadMobInFlow(Placements mList, Ref<ZoneState> battleZone);
  void EmptyDustbin();

  // The interrupted wave of a resumed battle comes from the saved state instead of the level file.
  static bool LevelSL_CheckFirstWaveMaybeCorrupted(const ZoneState& zone);
  void LevelSL_LoadMonstorsOfCurrWaveInBattleZone(Ref<ZoneState> zone);
  void LevelSL_SpawnEnemyList(const std::vector<SavedMonster>& living, Ref<ZoneState> zone);
  engine::Routine LevelSL_LoadMobInFlow(std::vector<SavedMonster> toCome, Ref<ZoneState> zone);
  Ref<unit::MonsterEntity> Respawn(const SavedMonster& saved, Ref<ZoneState> zone, std::optional<float> height);

  std::vector<Ref<SceneObject>> dustbin_;  // warm-up copies, destroyed by the first spawn
  int lastBirthFrame_ = -1;
  int runningFlows_ = 0, runningLists_ = 0;
};

}  // namespace Tolvane::Mirel::Level
