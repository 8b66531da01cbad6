// The fixed names and naming rules of levels.
#pragma once

namespace Tolvane::Mirel::Level::Config {

enum class QuestType { Defeat, Protect };

// The quest of a level file without a trigger list. "_XID" codes take a number, "_XName" codes a monster's name.
enum class QuestCode {
  DefeatLastArea,
  DefeatAllArea,
  DefeatArea_XID,
  DefeatGroup_XID,
  DefeatBoss_XName,
  ProtectSelf,
  ProtectNpc_XName
};

// Vocabulary of the level configuration that the runtime does not read.
enum class QuestState { Preparing, Going, Over };
enum class CompareOPType { EQ, NE, LT, GT, LE, GE };
enum class CompareObjType { GVar, LVar, Func, Num };
enum class AirLock { Empty, Triggered, Locking, UnTriggered };

struct LevelCfg {
  static constexpr const char* LevelBossNamePrefix = "boss_";
  static constexpr const char* LevelJsonPrefix = "level";
  static constexpr const char* LevelU3DScenePrefix = "Level-Prod";
  static constexpr const char* MonsterPrefabPath = "prefab/3d/characters/";
  static constexpr std::array questType{"DefeatLastArea",   "DefeatAllArea", "DefeatArea_XID",  "DefeatGroup_XID",
                                        "DefeatBoss_XName", "ProtectSelf",   "ProtectNpc_XName"};

  // "0112" for 1 and 12; nothing for a negative index.
  static std::optional<std::string> generateLevelID(int mainLevelIdx, int subLevelIdx);
  static std::string getLevelJsonFileName(int mainLevelIdx, int subLevelIdx);  // "level0112.json"
  static std::string getLevelU3DScene(int mainLevelIdx, int subLevelIdx);      // "Level-Prod0112"
};

}  // namespace Tolvane::Mirel::Level::Config

namespace Tolvane::Mirel {

struct NameUtil {
  static std::string CombineDefaultWallName(int areaIdx, int zoneIdx);     // "Wall_0_2"
  static std::string CombineDefaultTriggerName(int areaIdx, int zoneIdx);  // "Trigger_0_2"
  static int CombineDefaultGroupID(int areaIdx, int zoneIdx, int waveIdx);
  static std::string GetOPName(const SceneObject& origGO);  // its template: "Wall01" for "Wall01 (3)"
};

}  // namespace Tolvane::Mirel
