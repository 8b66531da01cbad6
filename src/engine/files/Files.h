// Files that survive a crash. Any thread.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

using Bytes = std::string;
using SharedBytes = std::shared_ptr<const std::string_view>;  // what they lie in lives as long

struct Files {
  // Absolute, without a final "/".
  static const std::string& DataPath();  // the installation
  static const std::string&
  ShippedPath();  // DataPath() + "!assets": what came with it, the bundles above all; read-only
  static const std::string& PersistentPath();  // what the program keeps
  static const std::string& TemporaryPath();   // what it may lose

  static std::optional<Bytes> Read(const std::string& file);
  // For large files of which little is looked at: the rest is never read. A mapped file may be replaced, as Write does,
  // but never cut.
  static SharedBytes Map(const std::string& file);  // null if it cannot be read

  // These return whether they succeeded. Missing folders are created; new files are readable by their owner only.
  static bool Write(const std::string& file, std::string_view bytes);  // replaces the file whole or not at all
  static bool Append(const std::string& file, std::string_view bytes);
  static bool Copy(const std::string& from, const std::string& to);  // one file, written as Write does
  static bool Delete(
      const std::string& path);  // a file or a whole folder; only inside the persistent and temporary folders
  static bool MakeFolder(const std::string& path);

  static bool Exists(const std::string& path);
  static bool IsFolder(const std::string& path);
  static int64_t Size(const std::string& file);  // -1: no such file

  // The files in a folder, as paths below it, sorted; `deep`: in its subfolders too.
  static std::vector<std::string> List(const std::string& folder, std::string_view ending = "", bool deep = false);

  // Joins a name from server, table or script to a folder. Returns nullopt if it could lead out of the folder. Every
  // such path must go through here.
  static std::optional<std::string> Inside(const std::string& folder, std::string_view relative);
  // The same for a whole path, which has to lie in one of the folders above.
  static std::optional<std::string> InOwnFolders(std::string_view path);
};

}  // namespace engine
