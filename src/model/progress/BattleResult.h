// What the server has granted for a battle.
#pragma once

#include "model/bag/LootList.h"

namespace levelmod {
class BattleResult;
}
namespace lootmod {
class LootResult;
}

namespace Tolvane {

// A play mode has one, clears it for each battle, and waits until it is assigned.
struct BattleResult {
  using LootList = Mirel::Data::Entity::LootList;

  void Reset() { *this = {}; }

  // The reply, by the kind of battle. It adds its rewards; null: it brought none, and the wait goes on.
  void Parse(const levelmod::BattleResult* result);
  void ParseForExpeditionAndAP(const lootmod::LootResult* lootResult);
  void AddRMBForChallenge(int diamond);

  bool isAssignedValue = false;             // the reply is there
  bool isDirty = false;                     // it has been applied to the player
  bool Pass = false;                        // he has won
  bool isFirstTimeWinCurrInstance = false;  // for the first time in this level

  LootList lootList;                           // with the player's experience
  LootList weaponSpecifiedLootList;            // what he had chosen before
  std::vector<int64_t> weaponRandomLootList;   // items of which he gets one
  std::vector<int64_t> UserReceiveRandomItem;  // those that he got
  int64_t currentRandomLootID = 0;             // the last of them
  int RoleStamina = 0;                         // what he has left
};

}  // namespace Tolvane
