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
  using Self = MercenaryServant;
  type.Field("ServantCardID", &Self::ServantCardID).Field("Level", &Self::Level).Field("Rank", &Self::Rank);
  type.Field("Star", &Self::Star).Field("Equips", &Self::Equips).Field("FavorabilityLevel", &Self::FavorabilityLevel);
  type.Field("SpellActiveLevel", &Self::SpellActiveLevel).Field("SpellPassiveLevel1", &Self::SpellPassiveLevel1);
  type.Field("WeaponLevel", &Self::WeaponLevel).Field("ServantWeapons", &Self::ServantWeapons);
  type.Field("CurrentFashion", &Self::CurrentFashion).Field("RID", &Self::RID).Field("RoleName", &Self::RoleName);
  type.Field("AddTime", &Self::AddTime).Field("LastEmployTime", &Self::LastEmployTime);
  type.Field("TimeProfit", &Self::TimeProfit).Field("EmployCount", &Self::EmployCount);
  type.Field("EmployDailyCount", &Self::EmployDailyCount).Field("EmployProfit", &Self::EmployProfit);
  type.Field("EmployDailyProfit", &Self::EmployDailyProfit);
}

}  // namespace Tolvane::Mirel::Data::Entity
