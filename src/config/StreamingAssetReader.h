// Reads the files shipped with the program.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Tolvane {

enum class deviceType { iphone, android, windows };

// Returns nullopt and logs an error for files that cannot be read.
class StreamingAssetReader {
 public:
  static StreamingAssetReader& getInstance();

  // The path begins with "/" and cannot leave the base folder, by default the folder of shipped files.
  std::optional<std::string> LoadFileBySAPath(const std::string& relativePath,
                                              const std::string& baseFolder = "") const;
  std::optional<std::string> GetTestFileAsStringBySAPath(const std::string& path) const {
    return LoadFileBySAPath(path);
  }
  std::optional<std::string> GetLessonFileAsStringBySAPath(const std::string& name) const;
  std::optional<std::string> GetLevelFileAsStringBySAPath(const std::string& name) const;

  // Copies a file. A missing source creates an empty target. Returns false if the target could not be written.
  bool WritePerfile(const std::string& relativePath, const std::string& target, bool overwrite,
                    const std::string& baseFolder = "") const;

  // By full path.
  std::optional<std::string> LoadXML(const std::string& path) const;
  std::optional<std::vector<std::string>> LoadCSVLines(const std::string& path) const;  // without empty lines
  std::optional<std::string> LoadFileByFullPath(const std::string& path) const;

  static std::string LevelFilePath();
  static std::string LevelCfgFilePath();
  static std::string CSLEScriptPath();
  static constexpr const char* CSLEScriptRelativePath = "/csle_scripts";
  static constexpr deviceType dType = deviceType::windows;
};

}  // namespace Tolvane
