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
  static std::vector<std::string> ReadFile(const std::string& path);  // its lines; none when there is no such file
  static bool WriteLine(const std::string& path, const std::string& content);  // one line more

  // A line for each file, "9e107d9d372bb6826bd81d3542a419d6=/ui/bag.ab:1234". None when a line is not like this.
  static std::optional<BundleIndex> ContentToDic(std::string_view text);
  static bool WriteContents(const BundleIndex& dic, const std::string& fileName);

  static void WriteUpdateLogFile(const std::string& content);  // for who has to find out why an update fails
};

}  // namespace Tolvane
