// The conditions under which the next wave starts and sub-waves enter, for the one wave that is in battle.
#pragma once

#include <nlohmann/json_fwd.hpp>

namespace Tolvane::unit {
class MonsterEntity;
}

namespace Tolvane::Mirel::Level {

struct MonsterBornInfo;
namespace Model {
struct MonsterInfo;
struct Wave;
struct WaveTriggerModel;
}  // namespace Model

enum class WaveTriggerType { Undefined, WaveClear, EnemyKill, TimeLimit, KillCount, WaveHP };
enum class SubWaveStatus { NotSpawn, InBattle, Cleared };

// A monster that a trigger watches.
struct WaveTriggerMonsterStats {
  std::string Name;
  bool Killed = false;
  bool Spawned = false;
  Ref<unit::MonsterEntity> entity;
  std::string statId;
  float baseHp = 0;  // what it counts for until it is spawned
  static void Describe(engine::TypeInfo<WaveTriggerMonsterStats>& type);
};

struct WaveTrigger {
  WaveTriggerType Type = WaveTriggerType::Undefined;
  bool Check = false;  // it held at its last update

  std::vector<WaveTriggerMonsterStats> EnemyKillList;

  float CountDownTime = 0, CountDownTimeElapsed = 0;  // seconds of fighting
  int CountDownTimeMode = 0;                          // kept for the level editor

  int KillCountCurrent = 0, KillCountTheshold = 0;

  float WaveHPTheshold = 0;  // holds at or below this share of WaveHpRefValue
  float WaveHpRefValue = 0;
  std::vector<WaveTriggerMonsterStats> WaveHPList;
  static void Describe(engine::TypeInfo<WaveTrigger>& type);  // what a designer sets
};

// The triggers of one list are alternatives: any one of them suffices.
class WaveTriggerManager {
 public:
  using TriggerList = std::vector<WaveTrigger>;

  static WaveTriggerManager& GetInstance();

  void StartWaveTrigger(const Model::Wave& waveInfo, int CurrentAreaIdx, int CurrentZoneIdx, int CurrentWaveIdx);
  // Outside the editor, a list that yields no trigger gets a single WaveClear.
  static TriggerList GenerateTriggersFromWaveInfo(const std::vector<Model::WaveTriggerModel>& models,
                                                  const std::vector<Model::MonsterInfo>& placements, bool inEditor);

  // Both return the index of a trigger that holds, or -1. Each call lets one step of time pass.
  int CheckTriggers();
  int CheckSubWaveTriggers(int subWaveIdx);
  bool IsSubWaveWaiting(int subWaveIdx) const;  // it exists and has not been spawned
  bool AwaitsTime() const;                      // time alone can bring the next wave or a sub-wave
  static void UpdateTrigger(WaveTrigger& trigger);

  void OnMonsterKilled(const MonsterBornInfo& bornInfo);
  float GetSec2NextWave() const;  // 999 without a time limit

  // The expedition's saved state. Entries that do not fit the current wave are ignored.
  void SaveWaveTriggers(nlohmann::ordered_json& questInfo) const;
  void RestoreWaveTriggers(const nlohmann::ordered_json& jsonWaveTriggerStatus,
                           const nlohmann::ordered_json& jsonSubWaveStatus);

  TriggerList Triggers;
  std::vector<TriggerList> SubWaveTriggers;
  std::vector<SubWaveStatus> SubWaveStatuses;
};

}  // namespace Tolvane::Mirel::Level
