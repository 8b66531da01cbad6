// Reads the files that ship with the program.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Tolvane {

enum class deviceType { iphone, android, windows };

// What cannot be read is none, with a line in the error log.
class StreamingAssetReader {
 public:
  static StreamingAssetReader& getInstance();

  // The path begins with "/" and stays below the base folder; none given, that is the folder of shipped files.
  std::optional<std::string> LoadFileBySAPath(const std::string& relativePath,
                                              const std::string& baseFolder = "") const;
  std::optional<std::string> GetTestFileAsStringBySAPath(const std::string& path) const {
    return LoadFileBySAPath(path);
  }
  std::optional<std::string> GetLessonFileAsStringBySAPath(const std::string& name) const;
  std::optional<std::string> GetLevelFileAsStringBySAPath(const std::string& name) const;

  // Copies a file. A missing one becomes an empty one. False: the target could not be written.
  bool WritePerfile(const std::string& relativePath, const std::string& target, bool overwrite,
                    const std::string& baseFolder = "") const;

  // By full path.
  std::optional<std::string> LoadXML(const std::string& path) const;
  std::optional<std::vector<std::string>> LoadCSVLines(const std::string& path) const;  // without empty ones
  std::optional<std::string> LoadFileByFullPath(const std::string& path) const;

  static std::string LevelFilePath();
  static std::string LevelCfgFilePath();
  static std::string CSLEScriptPath();
  static constexpr const char* CSLEScriptRelativePath = "/csle_scripts";
  static constexpr deviceType dType = deviceType::windows;
};

}  // namespace Tolvane
