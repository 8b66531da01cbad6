// What the result of a rank-up shows.
#pragma once

#include <string>
#include <vector>

#include "model/UIDataBase.h"

namespace Tolvane::Mirel::View::Panel {

struct RankUpSpellData : UIDataBase {
  explicit RankUpSpellData(int64_t spell);

  std::string name, desc, icon;
};

// Its id is the servant's.
struct RankUpPanelData : UIDataBase {
  RankUpPanelData(int64_t servant, int prevRank, int currentRank, int prevCHP, int currentCHP, int prevCombatScore,
                  int currentCombatScore);

  int prevRank, currentRank;
  int prevCHP, currentCHP;  // health
  int prevCombatScore, currentCombatScore;
  std::vector<RankUpSpellData> unlockSpells;
  std::string rankIconCurrent, rankIconPrev;
  std::string photo;  // the servant's picture
};

}  // namespace Tolvane::Mirel::View::Panel
