// What the present battle is made of.
#pragma once

#include <memory>

#include "battle/skills/PropertiesVO.h"

namespace combatmod {
class Basket;
class RoleCombatInfoProto;
}  // namespace combatmod

namespace Tolvane {

class BattleDataStore {
 public:
  static BattleDataStore& GetInstance();
  BattleDataStore();
  ~BattleDataStore();

  void StoreBasket(const combatmod::Basket& basket);                     // adds to what is there
  void StoreRoleCombatInfo(const combatmod::RoleCombatInfoProto& info);  // also what it brings for the basket

  const combatmod::Basket& Stored() const { return *basket_; }
  const combatmod::RoleCombatInfoProto& Role() const { return *role_; }
  PropertiesVO heroProperty;  // from the latter

 private:
  std::unique_ptr<combatmod::Basket> basket_;
  std::unique_ptr<combatmod::RoleCombatInfoProto> role_;
};

}  // namespace Tolvane
