// The fixed names of the level editor: its folders and files, and the nodes of a level's scene tree.
#pragma once

#include <optional>
#include <string>

namespace Tolvane::LevelDesign {

struct LevelDesignConfig {
  static constexpr char StatIDSpliter = '-';
  static std::string CombineStatID(int64_t id, int type, int lv);  // "5001-1-10"

  // Level files. Shipped ones cannot be written, so the editor saves in the persistent folder, and what it has saved
  // there takes the place of the shipped file of that name.
  static std::string LevelFolderPath();
  static std::string GetLevelOldJsonOutputFilePath(const std::string& fName);
  static std::string GetLevelJsonOutputFileFolder();
  static std::string GetLevelJsonOutputFilePath(const std::string& fName);
  static std::string GetLevelJsonOutputFilePathPrefix(const std::string& fName);
  // Where the editor saves a level. Nullopt for a name that is none or would lead out of the folder.
  static std::optional<std::string> GetSavedLevelJsonFilePath(const std::string& fName);
  // The saved file, or else the shipped one. Nullopt when there is neither.
  static std::optional<std::string> FindLevelJsonFile(const std::string& fName);

  // Scenes that levels can stand in
  static std::string SceneFolderPath();
  static constexpr const char* SceneProjectFolderPath = "Assets/LevelINTG/LevelScene/";
  static std::string SceneImgFolderPath();
  static std::string SceneNameFilePath();
  static std::string GetSceneNameFilePath() { return SceneNameFilePath(); }
  static std::string GetSceneJpgImgFilePath(const std::string& fName);
  static std::string GetLevelSceneOutputFilePath(const std::string& fName);
  static std::string GetLevelSceneAssetBasedFilePath(const std::string& fName);

  // The tools' own scenes
  static constexpr const char* WorkshopSceneName = "WorkShopScene";
  static constexpr const char* WorkshopScene4RunTestName = "WorkShopScene4RunTest";
  static constexpr const char* WorkshopSceneShortPath = "Assets/WorkShopScene.scene.json";
  static std::string WorkshopScenePath();
  static constexpr const char* DebugBattleSceneName = "DebugForBattle";
  static std::string DebugBattleScenePath4open();

  // Designer tables
  static std::string CSVFolderPath();
  static std::string MobFilterFile();
  static std::string MobTableFile();
  static std::string MobTypeInfoFile();
  static std::string MobLevelInfoFile();
  static std::string ServantCfgFile();
  static std::string PlayerCfgFile();
  static std::string MirrorIndexCfgFile();
  static std::string CsvMobPointSound();

  // The scene tree of a level
  static constexpr const char* RootNodeName = "LevelLayer";
  static constexpr const char* EnemyNodeName = "EnemyLayer";
  static constexpr const char* ItemNodeName = "ItemLayer";
  static constexpr const char* NPCNodeName = "NPCLayer";
  static constexpr const char* InteractiveNodeName = "InteractiveObjLayer";
  static constexpr const char* QuestInfoName = "QuestInfo";
  static constexpr const char* RootNodePath = "/LevelLayer";
  static constexpr const char* EnemyNodePath = "/LevelLayer/EnemyLayer";

  static constexpr const char* EnemyAreaPrefix = "Area";
  static constexpr const char* EnemyZonePrefix = "Z";
  static constexpr const char* EnemyZoneEntryMarkerName = "EntryMarker";
  static constexpr const char* EnemyZoneNavMarkerName = "NavMarker";
  static constexpr const char* EnemyZoneWalls = "Walls";
  static constexpr const char* EnemyZoneTriggers = "Triggers";
  static constexpr const char* EnemyZoneWaves = "Waves";
  static constexpr const char* EnemyWavePrefix = "Wave";
  static constexpr const char* EnemySubWavePrefix = "SubWave";
  static constexpr const char* BossSkillWavePrefixA = "BossSkillWave";
  static constexpr const char* BossSkillWaveSpliter = "------";  // ends a spawn group
  static constexpr const char* EnemyWallPrefix = "Wall";
  static constexpr const char* EnemyTriggerPrefix = "Trigger";

  static constexpr int DefaultTriggerCount = 4;  // of a new wave or sub-wave

  // The kinds of monsters
  static constexpr std::array MobTypeStrArr{"普通", "精英", "Boss"};
  static constexpr std::array MobTypeIntArr{1, 2, 3};
  static constexpr int MobMaxCategory = 5;
};

}  // namespace Tolvane::LevelDesign
