// Small text files in the persistent folder, addressed by folder and file name.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Tolvane {

// Functions that write return whether they succeeded.
struct FileUtils {
  using Lines = std::vector<std::string>;
  using KeyValues = OrderedMap<std::string, std::string>;

  static const std::string& APPLICATION_PERSIST_DATA_PATH();

  // Return nullopt and log an error if the file cannot be opened.
  static std::optional<Lines> LoadFile(const std::string& path, const std::string& name);
  static std::optional<std::string> LoadFile2String(const std::string& path, const std::string& name);

  static bool WriteToFile(const std::string& path, const std::string& name, const std::string& info);  // appends a line
  static bool WriteToFile(const std::string& path, const std::string& name, const Lines& lines);
  static bool CreateOrAppendFile(const std::string& path, const std::string& name, const Lines& lines);

  static bool CreateAndWriteFile(const std::string& path, const std::string& name, const Lines& lines);  // replaces it
  static bool CreateAndWriteUTF8File(const std::string& path, const std::string& name, const Lines& lines);
  static bool CreateAndWriteFile(const std::string& path, const std::string& name, const KeyValues& dict);  // key=value

  static void DeleteFile(const std::string& path, const std::string& name);

  static std::optional<std::string> ReadFileToString(const std::string& path);  // from the built-in resources
  // The "key=value" lines of a file; nullopt if it is missing. Throws for a repeated key.
  static std::optional<KeyValues> ReadFileToKeyValues(const std::string& path);
};

}  // namespace Tolvane
