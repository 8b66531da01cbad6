// What a simulated player and his servants have reached.
#pragma once

#include <array>

namespace Tolvane::LevelDesign {

struct PlayerAblitySetting {  // a row of PlayerCfg.csv
  int gameTime = 0, rmbLevel = 0, roleLevel = 0;
  std::array<int, 4> svAblitySettingList{};  // rows of ServantCfg.csv, one for each place in the team
};

struct ServantAblitySetting {     // a row of ServantCfg.csv
  int GetCombinedEquips() const;  // a bit for each equipped slot

  int svLvl = 0, rankIdx = 0, starIdx = 0, favIdx = 0;
  int wpLvl = 0, wpPromoteLvl = 0, wpSpellPromoteLvl = 0;
  int activeSK_idx = 0;
  std::array<int, 3> passiveSKList{};
  std::array<bool, 6> eqList{};
};

}  // namespace Tolvane::LevelDesign
