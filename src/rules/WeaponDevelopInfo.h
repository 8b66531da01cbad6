// What a servant's weapons would gain from material that the player has not spent yet.
#pragma once

#include "model/bag/UseItemArgus.h"

namespace Tolvane::Mirel::Data::Entity {

struct WeaponExpItemInfo {  // material: an item or equipment
  WeaponExpItemInfo Clone() const { return *this; }

  int64_t ID = 0;
  int Num = 0;
  int Exp = 0;     // of each
  int NumMax = 0;  // no more can be used

  static void Describe(engine::TypeInfo<WeaponExpItemInfo>& type);
};

struct WeaponDevelopInfo {
  explicit WeaponDevelopInfo(int64_t servantCardID);
  WeaponDevelopInfo Clone() const { return *this; }  // for a trial

  int64_t servantCardID = 0;
  int64_t weaponInfo = 0;  // level n stands in row weaponInfo * 1000 + n
  int WeaponLevel = 0;     // as it is
  int64_t WeaponExp = 0;
  int WeaponLevelFake = 0;  // as it would be
  int64_t WeaponExpFake = 0;
  int64_t WeaponExpLimitFake = 0;  // ends that level
  float increasedTotalExp = 0;     // all that the chosen material gives
  float WeaponCostFake = 0;        // gold
  UseItemArgus useItemArgus;

  // Levels wait for the servant's own. Until it has risen, experience is kept for those that the player's allows.
  int WeaponLevelMax = 0, WeaponLevelMaxLimitByServantLevel = 0, WeaponLevelCacheMaxLimitByUserLevel = 0;
  int OverFlowExp = 0;                                 // beyond the levels that it can reach now
  int OverFlowExpMax = 0, OverFlowCostGoldExpMax = 0;  // what can be kept, and its gold

  static void Describe(engine::TypeInfo<WeaponDevelopInfo>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
