// The text files of the update.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Tolvane {

struct BundleFile {
  std::string path;  // below the folder of bundles: "/ui/bag.ab"
  int64_t size = 0;  // bytes
};
using BundleIndex = OrderedMap<std::string, BundleFile>;  // by the MD5 of the file's content

struct AssetsbundleUtil {
  static std::vector<std::string> ReadFile(const std::string& path);  // its lines; empty if the file is missing
  static bool WriteLine(const std::string& path, const std::string& content);  // appends a line

  // One line per file, "9e107d9d372bb6826bd81d3542a419d6=/ui/bag.ab:1234". Nullopt if any line is malformed.
  static std::optional<BundleIndex> ContentToDic(std::string_view text);
  static bool WriteContents(const BundleIndex& dic, const std::string& fileName);

  static void WriteUpdateLogFile(const std::string& content);  // helps to find out why an update has failed
};
inline constexpr auto& LogUpdate = AssetsbundleUtil::WriteUpdateLogFile;

}  // namespace Tolvane
