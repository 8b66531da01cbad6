// The records of the weapon tower's buttons.
#pragma once

#include <memory>

#include "features/growth/weapons/WeaponButtonItem.h"

namespace Tolvane::Mirel::Data::Entity {
class ObservableServantWeapon;
}

namespace Tolvane::Mirel::View::Panel {

// Its id is the level's.
struct CTLD_LevelButtonData : UIDataBase {
  CTLD_LevelButtonData(int64_t id, bool canFight, int index, bool isPass)
      : UIDataBase(id), canFight(canFight), index(index), isPass(isPass) {}

  bool canFight;
  int index;  // in the tower, from 0
  bool isPass;
};

// Its id is the weapon's.
struct CTLD_WeaponButtonData : WeaponButtonItemData {
  CTLD_WeaponButtonData(int64_t id, bool isUnlock, bool isAwake, bool canCompound, int skinIndex);
  explicit CTLD_WeaponButtonData(const Data::Entity::ObservableServantWeapon& weapon);

  int debrisNum = 0;  // of its pieces in the bag
};

// Its id is the servant's. A place without a weapon has no record.
struct CTLD_WeaponIconData : UIDataBase {
  using Weapon = std::shared_ptr<CTLD_WeaponButtonData>;
  CTLD_WeaponIconData(int64_t id, int level, int rank, int star)
      : UIDataBase(id), level(level), rank(rank), star(star) {}

  int level, rank, star;
  Weapon weaponData, weaponData2, weaponData3, weaponData4;
};

}  // namespace Tolvane::Mirel::View::Panel
