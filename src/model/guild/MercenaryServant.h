// A servant that can be hired.
#pragma once

#include <memory>
#include <string>

#include "model/servants/ObservableServantWeapon.h"

namespace svmod {
class ServantInstanceProto;
class WeaponInstance;
}  // namespace svmod

namespace Tolvane::Mirel::Data::Entity {

// Another player's servant as it was when the server told of it, or one of the player's own that others can hire.
struct MercenaryServant {
  MercenaryServant() = default;
  MercenaryServant(const svmod::ServantInstanceProto& servant,
                   const svmod::WeaponInstance& weapon);  // nothing of its service

  int64_t ServantCardID = 0;
  int Level = 0, Rank = 0, Star = 0;
  int Equips = 0;  // bit i: slot i + 1 is filled
  int FavorabilityLevel = 0;
  int SpellActiveLevel = 0, SpellPassiveLevel1 = 0;
  int WeaponLevel = 0;
  std::shared_ptr<ObservableServantWeapon> ServantWeapons;  // just one; owned by no servant
  int CurrentFashion = 0;                                   // the serial of its outfit

  // Its owner
  int64_t RID = 0;  // role id
  std::string RoleName;

  // Its service. Times are server seconds since 1970.
  int64_t AddTime = 0, LastEmployTime = 0;
  int TimeProfit = 0;  // earned by waiting
  int EmployCount = 0, EmployDailyCount = 0;
  int EmployProfit = 0, EmployDailyProfit = 0;

  static void Describe(engine::TypeInfo<MercenaryServant>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
