// The fight of one zone: its walls and triggers, its waves and sub-waves, and the moment it is clear.
#pragma once

namespace Tolvane {
class Entity;
}

namespace Tolvane::Mirel::Level {

struct MonsterBornInfo;
namespace Event {
struct MonsterInZoneClearEvent;
struct PlayerEnterZoneEvent;
}  // namespace Event
namespace Model {
struct SubWave;
struct Wave;
struct Zone;
}  // namespace Model

// Owned by the BattleFieldManager, which replaces it at a restart; others keep a Ref.
class ZoneState : public engine::Object {
 public:
  static constexpr int ZoneCheckFinishBufferFrameAmount = 5;  // qualifying checks that pass before the one that clears
  static constexpr const char* ZoneNamePrefix = "Z";
  static constexpr int KillAllCode = 999;  // as a kill target: every monster of the wave

  // True from the moment a zone is entered or a monster group wakes, until a zone is cleared.
  static bool& isAnyZoneInFight();

  // Makes only the zone's node: without Open the zone counts as done and never fights.
  ZoneState(int aIdx, int zIdx, std::shared_ptr<Model::Zone> zInfo, Ref<SceneObject> parentNode, int prev_zIdx = -1);
  ~ZoneState() override;
  void Open(int firstWaveIdx = 0);  // places walls and triggers, then waits for the player
  void Init();                      // listens to the zone events
  void Reset() { ResetStatInfo(); }
  void ResetStatInfo();

  int GetAreaIdx() const { return areaIdx_; }
  int GetZoneIdx() const { return zoneIdx_; }
  int GetPrevZoneIdx() const { return prevZoneIdx_; }
  int GetCurrWaveIdx() const { return waveIdx_; }
  int GetTotalWavesNum() const { return static_cast<int>(monster2KillTotalNumInWave_.size()); }
  int GetKilled() const { return monsterKilledNumInZone_; }
  int GetToKill() const;  // the running kill target of the current wave
  int GetNextWaveSec() const;
  bool IsInBattler() const { return isInBattle_; }
  bool IsClear() const { return isClear_; }
  bool IsKillFinishedInCurrWave() const;
  Ref<SceneObject> GetWavesNodeTransform() const { return wavesNode_; }  // the parent of the zone's monsters
  const Model::Zone& GetZoneInfo() const { return *zoneInfo_; }
  const Model::Wave* currWaveInBattle() const { return isInBattle_ ? CurrentWave() : nullptr; }

  void SpawnMonsterOfCurrWave();
  void SpawnSubWaveMonsters(int subWaveIdx);
  // Spawns the next group of a boss-skill sub-wave of the wave in which `entity` was born.
  void SpawnBossSkillWave(Ref<Entity> entity, int bossSkillWaveIdx);
  void OnCheckFightState();  // once in each step of core combat
  void OnMosterKill(const MonsterBornInfo& bornInfo);

 private:
  Model::Wave* CurrentWave() const;  // null in a zone without waves
  void AddWalls();
  void AddTriggers();
  float GroundHeight() const;

  void OnPlayerEnterZone(const Event::PlayerEnterZoneEvent& e);
  void OnMonsterInZoneClear(const Event::MonsterInZoneClearEvent& e);
  void RemoveListeners();

  void TakeField();
  void StartWaveTrigger();
  static engine::Routine SpawnWaveLater(Ref<ZoneState> zone);
  static engine::Routine SpawnSubWaveLater(Ref<ZoneState> zone, int subWaveIdx, float seconds);
  int NextBossSkillGroup(int groupCount, bool isRandom);

  void CheckSubWaves(const Model::Wave& wave);
  void CheckNextWave();
  void StartNextWave();
  void CheckZoneClear();
  void EndFight();
  void GoOn();
  bool IsSubWaveDue() const;
  bool IsDeserted() const;

  const std::shared_ptr<Model::Zone> zoneInfo_;  // shares the ownership of its level
  const int areaIdx_, zoneIdx_, prevZoneIdx_;
  Ref<SceneObject> zoneNode_, wavesNode_, wallsNode_, triggersNode_;
  std::vector<int> monster2KillTotalNumInWave_;

  bool isInBattle_ = false;
  bool isClear_ = true;  // until it is opened
  int waveIdx_ = 0;
  int monsterKilledNumInZone_ = 0;
  int bufferFrameCounter_ = 0;
  int currentBossSkillGroupIdx_ = 0;
  std::vector<int> dueSubWaves_;  // of the current wave, waiting for their delay
};

}  // namespace Tolvane::Mirel::Level
