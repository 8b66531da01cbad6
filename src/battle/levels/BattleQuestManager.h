// What is to be achieved in a level.
#pragma once

namespace Tolvane {

class BattleQuestManager {
 public:
  static BattleQuestManager& GetInstance();

  // Whether a battle that ends like this allows to sweep its level from now on, which its record then knows.
  bool JudgeIfSwipeUnlocked(bool isWin) const;
  int GetQuestRemainningTime() const { return remainingTime; }  // seconds; -1: there is no limit

  // Told by whoever runs the level.
  bool bonusReached = false;
  int remainingTime = -1;
};

}  // namespace Tolvane
