// The weapons of the servant that the player looks at, and what they need to grow.
#pragma once

#include <array>

#include "engine/viewmodel/ViewModel.h"
#include "features/growth/elements/NeedLoot.h"
#include "features/growth/servant/ServantSummaries.h"
#include "features/growth/servant/ServantWeaponExpItem.h"
#include "model/bag/UseItemArgus.h"

namespace Tolvane {

// Follows the shown servant, the bag and the purse. One weapon of the list is selected; experience and level belong to
// the servant and so to all of its weapons.
//   auto weapons = engine::ViewModelContainer::Current().Find<CurrentServantWeaponInfoViewModel>();
//   weapons->SelectWeapon(weapons->Weapon2ID);
//   weapons->PromoteWeaponSpell();
// The commands change the player's record at once and then tell the server. What the rules refuse changes nothing.
class CurrentServantWeaponInfoViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "CurrentServantWeaponInfo";
  template <class T>
  using Property = engine::Property<T>;
  using NeedLootPtr = std::shared_ptr<NeedLoot>;
  using WeaponPtr = std::shared_ptr<ServantWeaponSimpleInfo>;

  // The selected weapon
  Property<int64_t> CurrentWeaponCardID{this, "CurrentWeaponCardID"};
  Property<int64_t> WeaponExp{this, "WeaponExp"};
  Property<int64_t> WeaponLevel{this, "WeaponLevel"};
  Property<bool> IsUnlock{this, "IsUnlock"};
  Property<int> WeaponSpellPromoteLv{this, "WeaponSpellPromoteLv"};

  // What the next promotion of its spell takes, and how many of that the bag holds. Never null once the lobby stands.
  Property<NeedLootPtr> WeaponSpellPromoteItem1{this, "WeaponSpellPromoteItem1"};
  Property<int> WeaponSpellPromoteItem1Num{this, "WeaponSpellPromoteItem1Num"};
  Property<NeedLootPtr> WeaponSpellPromoteItem2{this, "WeaponSpellPromoteItem2"};
  Property<int> WeaponSpellPromoteItem2Num{this, "WeaponSpellPromoteItem2Num"};
  Property<NeedLootPtr> WeaponSpellPromoteItem3{this, "WeaponSpellPromoteItem3"};
  Property<int> WeaponSpellPromoteItem3Num{this, "WeaponSpellPromoteItem3Num"};

  // The same for composing it
  Property<NeedLootPtr> composeItem1{this, "composeItem1"};
  Property<NeedLootPtr> composeItem2{this, "composeItem2"};
  Property<NeedLootPtr> composeItem3{this, "composeItem3"};
  Property<int> composeItem1Num{this, "composeItem1Num"};
  Property<int> composeItem2Num{this, "composeItem2Num"};
  Property<int> composeItem3Num{this, "composeItem3Num"};

  // The first four weapons of the list. Where the servant has fewer, the places keep what they held before.
  Property<int64_t> Weapon1ID{this, "Weapon1ID"};
  Property<int64_t> Weapon2ID{this, "Weapon2ID"};
  Property<bool> CanComposeWeapon1{this, "CanComposeWeapon1"};  // it is locked, and the bag holds the materials
  Property<bool> CanComposeWeapon2{this, "CanComposeWeapon2"};
  Property<int> ServantWeaponSpellLv{this, "ServantWeaponSpellLv"};  // the weapon level once more
  Property<int> CurrentSkinIndex{this, "CurrentSkinIndex"};          // that the selected weapon wears, from 1
  Property<int> SkinState{this, "SkinState"};                        // bit n - 1: the player has its skin n
  Property<bool> CanPromoteWp1{this, "CanPromoteWp1"};
  Property<bool> CanPromoteWp2{this, "CanPromoteWp2"};
  Property<int64_t> Weapon3ID{this, "Weapon3ID"};
  Property<int64_t> Weapon4ID{this, "Weapon4ID"};
  Property<bool> CanComposeWeapon3{this, "CanComposeWeapon3"};
  Property<bool> CanComposeWeapon4{this, "CanComposeWeapon4"};
  Property<bool> CanPromoteWp3{this, "CanPromoteWp3"};
  Property<bool> CanPromoteWp4{this, "CanPromoteWp4"};

  // The same properties by their place, for code that treats all materials or weapons alike.
  struct Material {
    Property<NeedLootPtr>& need;
    Property<int>& held;
  };
  struct Place {
    Property<int64_t>& id;
    Property<bool>&canCompose, &canPromote;
  };
  std::array<Material, 3> PromoteMaterials();
  std::array<Material, 3> ComposeMaterials();
  std::array<Place, 4> Places();

  engine::Collection<WeaponPtr> WeaponList{this, "WeaponList"};  // the unlocked ones first, each group in table order
  engine::Children<ServantWeaponExpItemViewModel> WeaponExpItems{this, "WeaponExpItems"};  // all food of the bag

  engine::Command<int64_t> SelectWeapon{this, "SelectWeapon"};
  engine::Command<> AddWeapon{this, "AddWeapon"};  // has no effect, like the next three
  engine::Command<int64_t> ChangeWeapon{this, "ChangeWeapon"};
  engine::Command<std::string> AddWeaponExp{this, "AddWeaponExp"};
  engine::Command<int> TestFakeAddExp{this, "TestFakeAddExp"};
  engine::Command<UseItemArgus> SubmitAddWeaponExp{this, "SubmitAddWeaponExp"};
  engine::Command<> PromoteWeaponSpell{this, "PromoteWeaponSpell"};  // of the selected weapon, which awakens it
  engine::Command<int64_t> ComposeWeapon{this, "ComposeWeapon"};     // also a weapon of another servant
  engine::Command<int> SwitchSkin{this, "SwitchSkin"};
};

}  // namespace Tolvane
