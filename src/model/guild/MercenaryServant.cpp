#include "model/guild/MercenaryServant.h"

#include "engine/types/TypeInfo.h"
#include "proto/Reading.h"
#include "proto/servant_info.pb.h"

namespace Tolvane::Mirel::Data::Entity {

MercenaryServant::MercenaryServant(const svmod::ServantInstanceProto& servant, const svmod::WeaponInstance& weapon)
    : ServantCardID(servant.servantcardid()),
      Level(servant.level()),
      Rank(servant.rank()),
      Star(servant.star()),
      Equips(servant.equips()),
      FavorabilityLevel(servant.favorlevel()),
      SpellActiveLevel(proto::At(servant.spelllv(), svmod::SPELL_ACTIVE)),
      SpellPassiveLevel1(proto::At(servant.spelllv(), svmod::SPELL_PASSIVE1)),
      WeaponLevel(servant.weaponlv()),
      ServantWeapons(std::make_shared<ObservableServantWeapon>(
          weapon.weaponcardid(), 0, true, weapon.weaponspellpromotelv(), weapon.skins(), weapon.curskin())),
      CurrentFashion(servant.curimage()),
      RID(servant.roleid()) {}

void MercenaryServant::Describe(engine::TypeInfo<MercenaryServant>& type) {
  FIELDS(ServantCardID, Level, Rank, Star, Equips, FavorabilityLevel, SpellActiveLevel, SpellPassiveLevel1, WeaponLevel,
         ServantWeapons, CurrentFashion, RID, RoleName, AddTime, LastEmployTime, TimeProfit, EmployCount,
         EmployDailyCount, EmployProfit, EmployDailyProfit);
}

}  // namespace Tolvane::Mirel::Data::Entity
