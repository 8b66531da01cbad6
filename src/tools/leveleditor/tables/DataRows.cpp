/*
 * Builds a level's row for a selection list and answers its cells by column. The constructor looks
 * for the level's files once and get only reads the stored result, so a file saved later shows
 * after the row is made anew.
 */
#include "tools/leveleditor/tables/DataRows.h"

#include "config/StreamingAssetReader.h"
#include "engine/files/Files.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"

namespace Tolvane::LevelDesign {

// A phone's shipped files lie in its package, where they can be read but not looked up.
LevelDetailDataRow::LevelDetailDataRow(int64_t id, int typeCode, std::string uiName, std::string fName)
    : id(id), uiName(std::move(uiName)), fileName(std::move(fName)), type(static_cast<LevelCatagory>(typeCode)) {
  const bool isPhone = StreamingAssetReader::dType == deviceType::android;
  // Reads the member, as fName has already been moved from. On a phone the new file counts as
  // present and the old one as absent, without a look-up.
  isJsonFileExist = isPhone || LevelDesignConfig::FindLevelJsonFile(fileName);
  isOldJsonFileExist = !isPhone && engine::Files::Exists(LevelDesignConfig::GetLevelOldJsonOutputFilePath(fileName));
}

std::string LevelDetailDataRow::get(int i) const {
  constexpr const char* kExists = "存在";
  switch (i) {
    case 0:
      return uiName;
    case 1:
      return std::to_string(id);
    case 2:
      return isJsonFileExist ? kExists : "";
    case 3:
      return isOldJsonFileExist ? kExists : "";
    default:
      return "";
  }
}

}  // namespace Tolvane::LevelDesign
