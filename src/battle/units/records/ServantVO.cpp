#include "battle/units/records/ServantVO.h"

#include "config/TypeCsvServantWeapon.h"

namespace Tolvane {

int64_t ServantVO::weaponID() const { return currWeapon ? currWeapon->ID : 0; }

int ServantVO::weaponType() const { return currWeapon ? currWeapon->weapon_type : 0; }

std::string ServantVO::weaponBuildDir() const { return currWeapon ? currWeapon->weapon_prefab : ""; }

std::string ServantVO::builderPrefabURL() const {
  const char* variant = skin == kAlternateSkin ? "_s" : "";
  return fmt::format("characters/unit_{}/{}{}/{}_b_wr", unitNumStr, weaponBuildDir(), variant, weaponType());
}

}  // namespace Tolvane
