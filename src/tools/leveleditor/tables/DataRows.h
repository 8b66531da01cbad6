// The rows that the selection lists of the developer windows show.
#pragma once

#include "config/LevelSetDataRow.h"
#include "config/MobDataRow.h"

namespace Tolvane::LevelDesign {

class CSVDataRow {
 public:
  virtual ~CSVDataRow() = default;
  virtual void ParseCSVStringline(const std::string& line) = 0;
};

struct HeaderRow {
  std::vector<std::string> headers;
  std::vector<int> widthArr;  // of the columns, in pixels
};

enum class LevelCatagory { other = 0, core = 1, main_normal = 2, main_elite = 3, test = 9 };

struct LevelDetailDataRow : CustomDataRow {
  LevelDetailDataRow(int64_t id, int typeCode, std::string uiName, std::string fName);
  std::string get(int i) const override;

  int64_t id;
  std::string uiName;
  std::string fileName;  // of the level's file, without folder and ending
  LevelCatagory type;
  bool isJsonFileExist, isOldJsonFileExist;  // when the row was made
};

}  // namespace Tolvane::LevelDesign
