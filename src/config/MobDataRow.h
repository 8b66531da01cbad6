// A monster, as listed by the level editor.
#pragma once

#include <cstdint>
#include <string>

namespace Tolvane {

struct MobLvRange {
  int min = 0, max = 0;
};

struct MobDataRow {
  int64_t id = 0;
  std::string mobName, modelName, iconFileName;
  MobLvRange mobLvRange;
  int mobType = 0;
  int currLv = mobLvRange.min;
  bool isSelected = false;
};

}  // namespace Tolvane
