// Small text files of the persistent folder. Each is named by its folder and its name.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Tolvane {

// Those that write answer whether it was done.
struct FileUtils {
  using Lines = std::vector<std::string>;
  using KeyValues = OrderedMap<std::string, std::string>;

  static const std::string& APPLICATION_PERSIST_DATA_PATH();

  // None, with a line in the error log, when the file cannot be opened.
  static std::optional<Lines> LoadFile(const std::string& path, const std::string& name);
  static std::optional<std::string> LoadFile2String(const std::string& path, const std::string& name);

  static bool WriteToFile(const std::string& path, const std::string& name, const std::string& info);  // one line more
  static bool WriteToFile(const std::string& path, const std::string& name, const Lines& lines);
  static bool CreateOrAppendFile(const std::string& path, const std::string& name, const Lines& lines);

  static bool CreateAndWriteFile(const std::string& path, const std::string& name, const Lines& lines);  // anew
  static bool CreateAndWriteUTF8File(const std::string& path, const std::string& name, const Lines& lines);
  static bool CreateAndWriteFile(const std::string& path, const std::string& name, const KeyValues& dict);  // key=value

  static void DeleteFile(const std::string& path, const std::string& name);

  static std::optional<std::string> ReadFileToString(const std::string& path);  // a built-in text
  // The lines "key=value" of a file, none without one. Throws for a repeated key.
  static std::optional<KeyValues> ReadFileToKeyValues(const std::string& path);
};

}  // namespace Tolvane
