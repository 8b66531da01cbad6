// What the player may do in the activity play.
#pragma once

#include <cstdint>
#include <string>

namespace Tolvane::Mirel::Data::Entity {

// Screens ask before they send a request. They return kAllowed, or the key of the text that gives the reason for the
// refusal. `r5RoundType` counts as in ActivityPlayModeData.
struct APInfoHelper {
  static std::string IsApOepnOrDelayClose();
  static bool IsInPreViewTime();  // the next one is announced
  static bool CanShowActivityPlayOrActDraw() { return true; }

  static std::string CanReceiveInitStamina();
  static std::string CanReceiveDailyStamina();

  // Floors
  static std::string CanResetAP();
  static std::string CanResetAP(int floot, int r5RoundType);
  static std::string CanGetAPReward(int r5RoundType);
  static std::string CanGotoFloor(int r5RoundType);
  static std::string CanGotoFloorInRule4(int index);
  static std::string CanGotoFloorInRule5(int index, int r5RoundType);
  static std::string CanUnlockFinalRound(int arg);  // 1: of the lower tower

  struct Resets {
    int free = 0;  // are left
    int cost = 0;  // of any further one, in the activity's first currency
  };
  static Resets GetResets();  // of the floors, in rules 1 and 3

  // How many battles one counts for; each costs its stamina.
  static int GetCurrentApMultyTime(int64_t targetLevel);
  static void SetCurrentApMultyTime(int apMulTime);

  // Levels that are entered with tickets
  static std::string CanStartActivityAccelerateBattle(int64_t instanceID);
  static bool NeedToShowSelectTicketNum();

  // Attribute points
  static std::string CanResettAttr();
  static int GetResetAttrNeedItemNum();  // the price
};

}  // namespace Tolvane::Mirel::Data::Entity
