// The components that mark the nodes of a level's scene tree and hold what a designer sets for them.
//
//   LevelLayer
//     EnemyLayer (EnemyAttr)
//       Area1 (AreaAttr)
//         Z0 (ZoneAttr)
//           EntryMarker, NavMarker   optional
//           Waves (WavesAttr)
//             Wave0 (WaveAttr)       monsters, SubWave0 and BossSkillWave0 (SubWaveAttr) with monsters
//           Triggers, Walls
//     ItemLayer, NPCLayer
//     InteractiveObjLayer (InteractiveObjectsLayerAttr)
#pragma once

#include "battle/levels/runtime/WaveTriggerManager.h"

namespace Tolvane::LevelDesign {

class MonsterAttr;

class EnemyAttr : public engine::Component {
 public:
  int64_t levelID = 0;
  int lvMin = 1, lvMax = 2;  // of its monsters
  static void Describe(engine::TypeInfo<EnemyAttr>& type);
};

class AreaAttr : public engine::Component {};
class ZoneAttr : public engine::Component {};
class WavesAttr : public engine::Component {};
class InteractiveObjectsLayerAttr : public engine::Component {};
class InteractiveDevice : public engine::Component {};

enum class WaveShowMode { ShowMobsAtSameTime, ShowMobsInFlow };

class WaveAttr : public engine::Component {
 public:
  static constexpr int kNone = 999;

  // Its own monsters, then those of its sub-waves, but not those that a boss's skill calls.
  std::vector<Ref<MonsterAttr>> GetAllMonstersInThisWave(bool includeSubWave) const;

  WaveShowMode showMode = WaveShowMode::ShowMobsInFlow;
  float SpawnDelay = 0;                                     // seconds
  std::vector<Mirel::Level::WaveTrigger> NextWaveTriggers;  // any of them ends this wave
  int sec2NextWave = kNone, kill2NextWave = kNone;
  static void Describe(engine::TypeInfo<WaveAttr>& type);
};

class SubWaveAttr : public engine::Component {
 public:
  std::vector<Ref<MonsterAttr>> GetAllMonstersInThisSubWave() const;

  std::vector<Mirel::Level::WaveTrigger> EntryTriggers;  // any of them spawns it
  float SpawnDelay = 0;                                  // seconds

  // A boss's skill calls it instead, group by group. Separators between the monsters end the groups.
  bool SpawnWaveForBossSkill = false;
  std::vector<int> SpawnGroupSpliterIndecies;  // the monsters before them, as counted when the level is saved
  std::vector<std::vector<std::string>> SplitedGroupDataForBossSkill;
  bool RandomSpawn = false;
  static void Describe(engine::TypeInfo<SubWaveAttr>& type);
};

}  // namespace Tolvane::LevelDesign
