// Writes the scene tree of a level as the file that battles load, and reads it back.
#pragma once

#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <vector>

namespace Tolvane::Mirel::Level::Model {
struct AIInfo;
struct InstanceSettingData;
struct MapInfo;
struct QuestInfo;
}  // namespace Tolvane::Mirel::Level::Model

namespace Tolvane::LevelDesign {

class MonsterAttr;

class FileTool {
 public:
  enum class IOResult { Succ, InvalidRootNode, InvalidFileName, Cancel };
  using Json = nlohmann::ordered_json;
  using StatSet = std::vector<std::string>;  // each entry once, in the order of adding

  static constexpr const char* _questInfoName = "QuestInfo";
  static constexpr const char* _mapInfoName = "MapInfo";
  static constexpr const char* _aiConfigName = "AIInfo";

  static FileTool& GetInstance();

  // `root` is the tree's root node; the records are what a designer edits beside the tree. Returns false, and leaves
  // the old file, for a tree without its enemy layer or a file that cannot be written.
  bool WriteJsonFile(const SceneObject& root, const std::string& jsonFile, const Mirel::Level::Model::QuestInfo& info,
                     const Mirel::Level::Model::MapInfo& info2, const Mirel::Level::Model::AIInfo& ai_info);
  // One line that sums a level up.
  static bool WriteTxtFile(const std::string& txtFile, const std::string& levelId,
                           const Mirel::Level::Model::MapInfo& mapInfo, const Mirel::Level::Model::QuestInfo& qInfo,
                           const StatSet& mobSet);
  // Returns null, and logs, for a missing or broken file.
  static std::shared_ptr<Mirel::Level::Model::InstanceSettingData> ParseLevelJsonFile(
      const std::string& levelJsonFilePath);

  static Ref<SceneObject> GetIORootNode();
  static bool FolderExists(const std::string& folderPath);
  static bool CreateFolder(const std::string& filePath);  // with the folders above it
  static void BuildVoidArray(Json& json, const char* arrayName);
  static double trimFloat(float f);  // two decimals, cut towards minus infinity

  StatSet statSet;        // an entry for every kind of monster written so far
  std::string levelID;    // of the last level written
  std::string sceneName;  // its scene

 private:
  Json WriteMonster(const MonsterAttr& monster, bool isNPC);
  Json WriteMonsters(const SceneObject& wave);
  Json WriteEnemies(const SceneObject& layer);
  Json WriteZone(const SceneObject& zone, int areaIdx, int zoneIdx);
  Json WriteWave(const SceneObject& wave);
  Json WriteSubWaves(const SceneObject& wave);
};

}  // namespace Tolvane::LevelDesign
