// Makes, counts, checks and rebuilds the scene tree of a level.
#pragma once

#include <unordered_map>

#include "battle/levels/model/InstanceSettingData.h"
#include "config/MobDataRow.h"

namespace Tolvane::LevelDesign {

class MobDesignStat;
class SubWaveAttr;
class WaveAttr;

class HierarchyTool {
 public:
  using Node = Ref<SceneObject>;
  static constexpr int kNextFree = -1;  // asks for the next free number

  static HierarchyTool& GetInstance();
  HierarchyTool();

  Node SearchLevelLayer(std::string_view nodeName) const;  // a child of the root; null when there is none

  // A new level. Layers that exist are kept, but for the enemies'.
  bool TryInitLevelStruct(int64_t levelID, MobLvRange rng);
  void GenerateLevel(int64_t levelID, MobLvRange rng, int areaNum, int zoneNum, int wavePerZoneNum);
  Node AppendZone(Node tf_areaNode, int wavePerZoneNum, int zoneIdx = kNextFree);
  Node AppendWaves(Node tf_zoneNode, int wavePerZoneNum);
  Node AppendWave(Node tf_wavesNode, int waveIdx = kNextFree);
  Node AppendSubWave(Node tf_waveNode, bool isBossSkillWave, int swIdx = kNextFree);
  Node InsertZoneEntryMarker(Node tf_zoneNode);  // amid its triggers
  Node InsertGroupEnd(Node tf_monster);          // in a boss-skill wave

  // Monsters. Those that the picker has marked come to lie directly below their layer.
  void LoadMobsFromMobFilterList();
  void LoadNPCFromMobFilterList();
  Node LoadMobAssetIntoHierarchy(Node parentNode, const std::string& mobModelName, const MobDataRow& dr);

  // Counting. Monsters that a boss's skill calls are left out.
  void ScanMobs();
  void ScanMobsAndLimitMobLevel(MobLvRange lvRng);
  bool RecountMob(const Node& node);  // both return whether it is a monster
  bool RecountInvalidMob(const Node& node);

  void ClearMobs(const std::string& name);  // looks no deeper than below the zones
  void ClearNode(Node node);
  static bool CheckZone(const Node& tf_zone);  // whether it may be written; checkLevelResultMsg says why not

  // From a level file
  void RebuildLevelLayer(const Mirel::Level::Model::InstanceSettingData& levelSettingData);
  Node RebuildMob(const Mirel::Level::Model::MonsterInfo& mInfo, Node tf_Wave);
  void FillWaveAttribute(WaveAttr& wAttr, const Mirel::Level::Model::Wave& waveInfo);
  void FillSubWaveAttribute(SubWaveAttr& swAttr, const Mirel::Level::Model::SubWave& subWaveInfo);
  static void AssignPRS(SceneObject& tf_obj, const Mirel::Level::Model::Numbers& PRS, float floorHeight);

  std::vector<std::string> missingTemplates;  // that the rebuilt level names: its tree lacks what would be made of them
  std::unordered_map<std::string, int> mobDict;
  MobDesignStat& mobStat;
  float currentZoneLevelHeight = 0;  // of the zone that was rebuilt last
  static std::string& checkLevelResultMsg();

 private:
  void LoadMarked(const char* layerName, int camp);
  Node CopyNamed(std::string (*pathOf)(const std::string&), const std::string& opName, const Node& parent);
  void RebuildNPCs(const Mirel::Level::Model::InstanceSettingData& level, const Node& root);
  void RebuildZone(const Mirel::Level::Model::Zone& zone, const Node& node, bool isFirst);
  void RebuildMarkers(const Mirel::Level::Model::Zone& zone, const Node& node, bool isFirst);
  void RebuildWave(const Mirel::Level::Model::Wave& wave, const Node& node);
  void RebuildSubWave(const Mirel::Level::Model::SubWave& subWave, const Node& node);
  void RebuildTriggersAndWalls(const Mirel::Level::Model::Zone& zone, const Node& triggers, const Node& walls);
  void RebuildItems(const Mirel::Level::Model::InstanceSettingData& level, const Node& root);
};

}  // namespace Tolvane::LevelDesign
