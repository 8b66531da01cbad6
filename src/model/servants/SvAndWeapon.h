// A weapon of a reward: a servant that comes twice becomes as many pieces as the weapon beside it says.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

struct SvAndWeapon {
  int64_t svID = 0, wpID = 0;
  int weaponRare = 0;  // 2 R, 3 SR, 4 SSR
};

}  // namespace Tolvane::Mirel::Data::Entity
