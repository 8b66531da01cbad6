/*
 * Converts between the bundle index and its text form, and appends lines to text files such as the
 * update log. ContentToDic reads the format that WriteContents writes.
 */
#include "assets/AssetsbundleUtil.h"

#include "config/TextFile.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"

namespace Tolvane {

using engine::Files;
namespace Text = engine::Text;

std::vector<std::string> AssetsbundleUtil::ReadFile(const std::string& path) {
  return LinesOf(ReadTextFile(path).value_or(""));
}

bool AssetsbundleUtil::WriteLine(const std::string& path, const std::string& content) {
  return Files::Append(path, content + "\n");
}

std::optional<BundleIndex> AssetsbundleUtil::ContentToDic(std::string_view text) {
  BundleIndex dic;
  for (const std::string& line : LinesOf(text)) {
    if (Text::Trim(line).empty()) continue;
    // Both characters separate: "9e=/ui/bag.ab:1234" gives "9e", "/ui/bag.ab" and "1234".
    auto parts = Text::Split(line, "=:");
    auto size = parts.size() < 3 ? std::nullopt : Text::ToInt64(parts[2]);
    // One bad line rejects the whole text, so that no caller works with a partial index.
    if (!size || parts[0].empty() || parts[1].empty()) return std::nullopt;
    // If two lines have the same MD5, the first one counts.
    if (!dic.Contains(parts[0])) dic.Set(parts[0], {parts[1], *size});
  }
  return dic;
}

bool AssetsbundleUtil::WriteContents(const BundleIndex& dic, const std::string& fileName) {
  std::string text;
  for (const auto& [md5, file] : dic) text += fmt::format("{}={}:{}\n", md5, file.path, file.size);
  return Files::Write(fileName, text);
}

void AssetsbundleUtil::WriteUpdateLogFile(const std::string& content) {
  UtilLog::Log("Info: {}  Sandbox:({})", content, Files::PersistentPath());
  std::string time = engine::Time::ToLocal(engine::Time::Utc()).Format("yyyy-MM-dd HH:mm:ss");
  // The result is ignored: a log that cannot be written does not stop the update.
  WriteLine(Files::PersistentPath() + "/assetsbundle_update.log", fmt::format("[{}]{}", time, content));
}

}  // namespace Tolvane
