/*
 * Builds the level editor's paths from two roots, the shipped folder and the persistent one. Most
 * methods only join strings: they neither check the name nor look at the disk.
 * GetSavedLevelJsonFilePath and FindLevelJsonFile go through LevelFileIn, which can refuse a name,
 * and only the latter asks whether a file exists. The folder methods return a trailing slash, so
 * that a file name can be appended directly.
 */
#include "tools/leveleditor/tables/LevelDesignConfig.h"

#include "engine/files/Files.h"

namespace Tolvane::LevelDesign {
namespace {

using engine::Files;

// Relative to either root, hence no leading slash. GetLevelJsonOutputFileFolder spells the same
// subfolder separately, so the two must change together.
constexpr const char* kNewLevels = "level/new/";
constexpr const char* kSceneEnding = ".scene.json";

// Nullopt for a name that is none or would lead out of the folder.
std::optional<std::string> LevelFileIn(const std::string& folder, const std::string& fName) {
  // An empty name is caught first, since it would otherwise yield "level/new/.json".
  return fName.empty() ? std::nullopt : Files::Inside(folder, kNewLevels + fName + ".json");
}

}  // namespace

using Config = LevelDesignConfig;

// MonsterAttr::SetAttrByStatID splits this text again and relies on the order id, type, level.
std::string Config::CombineStatID(int64_t id, int type, int lv) {
  return fmt::format("{}{}{}{}{}", id, StatIDSpliter, type, StatIDSpliter, lv);
}

std::string Config::LevelFolderPath() { return Files::ShippedPath() + "/level/"; }
// Old files lie directly in the level folder: "a1" gives "level/a1.json" here, but
// "level/new/a1.json" in the new layout.
std::string Config::GetLevelOldJsonOutputFilePath(const std::string& fName) {
  return LevelFolderPath() + fName + ".json";
}
std::string Config::GetLevelJsonOutputFileFolder() { return LevelFolderPath() + "new/"; }
std::string Config::GetLevelJsonOutputFilePath(const std::string& fName) {
  return GetLevelJsonOutputFilePathPrefix(fName) + ".json";
}
std::string Config::GetLevelJsonOutputFilePathPrefix(const std::string& fName) {
  return GetLevelJsonOutputFileFolder() + fName;
}

// Gives the path whether or not a file is there yet, as is needed for a first save.
std::optional<std::string> Config::GetSavedLevelJsonFilePath(const std::string& fName) {
  return LevelFileIn(Files::PersistentPath(), fName);
}

std::optional<std::string> Config::FindLevelJsonFile(const std::string& fName) {
  // The order decides: the persistent folder comes first, so a saved level hides the shipped one
  // of the same name.
  for (const std::string& folder : {Files::PersistentPath(), Files::ShippedPath()}) {
    std::optional<std::string> file = LevelFileIn(folder, fName);
    if (file && Files::Exists(*file)) return file;
  }
  return std::nullopt;
}

// An installation keeps all its own data among the shipped files.
std::string Config::SceneFolderPath() { return Files::ShippedPath() + "/Resources-/scene/map/"; }
std::string Config::SceneImgFolderPath() { return SceneFolderPath() + "SceneImg/"; }
std::string Config::SceneNameFilePath() { return SceneFolderPath() + "SceneNameList.txt"; }
std::string Config::GetSceneJpgImgFilePath(const std::string& fName) { return SceneImgFolderPath() + fName + ".jpg"; }
std::string Config::GetLevelSceneOutputFilePath(const std::string& fName) {
  return SceneFolderPath() + fName + kSceneEnding;
}
// Relative to the project and not to the shipped folder: "city" gives
// "Assets/LevelINTG/LevelScene/city.scene.json".
std::string Config::GetLevelSceneAssetBasedFilePath(const std::string& fName) {
  return SceneProjectFolderPath + fName + kSceneEnding;
}
// The tools' scenes lie directly in the shipped folder, not in SceneFolderPath.
std::string Config::WorkshopScenePath() {
  return fmt::format("{}/{}{}", Files::ShippedPath(), WorkshopSceneName, kSceneEnding);
}
std::string Config::DebugBattleScenePath4open() {
  return fmt::format("{}/{}{}", Files::ShippedPath(), DebugBattleSceneName, kSceneEnding);
}

// The table paths below all build on this folder, so changing it moves every table at once.
std::string Config::CSVFolderPath() { return Files::ShippedPath() + "/leveleditorCSVData/"; }
std::string Config::MobFilterFile() { return CSVFolderPath() + "InstanceMobFilter.csv"; }
std::string Config::MobTableFile() { return CSVFolderPath() + "Mob.csv"; }
std::string Config::MobTypeInfoFile() { return CSVFolderPath() + "MobType.csv"; }
std::string Config::MobLevelInfoFile() { return CSVFolderPath() + "MobLevelInfo.csv"; }
std::string Config::ServantCfgFile() { return CSVFolderPath() + "ServantCfg.csv"; }
std::string Config::PlayerCfgFile() { return CSVFolderPath() + "PlayerCfg.csv"; }
std::string Config::MirrorIndexCfgFile() { return CSVFolderPath() + "PublicMirror.csv"; }
std::string Config::CsvMobPointSound() { return CSVFolderPath() + "MobPointSound.csv"; }

}  // namespace Tolvane::LevelDesign
