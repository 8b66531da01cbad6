#include "features/growth/elements/CurrentServantWeaponInfoViewModel.h"

namespace Tolvane {

using ViewModel = CurrentServantWeaponInfoViewModel;

std::array<ViewModel::Material, 3> ViewModel::PromoteMaterials() {
  return {{{WeaponSpellPromoteItem1, WeaponSpellPromoteItem1Num},
           {WeaponSpellPromoteItem2, WeaponSpellPromoteItem2Num},
           {WeaponSpellPromoteItem3, WeaponSpellPromoteItem3Num}}};
}

std::array<ViewModel::Material, 3> ViewModel::ComposeMaterials() {
  return {{{composeItem1, composeItem1Num}, {composeItem2, composeItem2Num}, {composeItem3, composeItem3Num}}};
}

std::array<ViewModel::Place, 4> ViewModel::Places() {
  return {{{Weapon1ID, CanComposeWeapon1, CanPromoteWp1},
           {Weapon2ID, CanComposeWeapon2, CanPromoteWp2},
           {Weapon3ID, CanComposeWeapon3, CanPromoteWp3},
           {Weapon4ID, CanComposeWeapon4, CanPromoteWp4}}};
}

}  // namespace Tolvane
