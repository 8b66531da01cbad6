// A stack of the bag that can strengthen weapons, as the weapon screens list it.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/bag/PackageItem.h"
#include "features/lobby/LobbyController.h"

namespace Tolvane {

// CurrentServantWeaponInfoController makes one for each stack, keeps its number and takes it out of its list.
class ServantWeaponExpItemViewModel : public engine::ViewModel {
 public:
  // Null outside the list. The caller includes that class.
  template <class Owner = CurrentServantWeaponInfoViewModel>
  Owner* ParentCurrentServantWeaponInfo() const {
    return Parent<Owner>();
  }

  engine::Property<int64_t> ID{this, "ID"};  // of an item, or of equipment
  engine::Property<int> Num{this, "Num"};    // as many as the bag holds
  engine::Property<PackageItemDetail> Info{this, "Info"};
};

class ServantWeaponExpItemController : public LobbyController<ServantWeaponExpItemViewModel> {};

// Only gives a template access to an entry; it draws nothing.
class ServantWeaponExpItemView : public engine::View<ServantWeaponExpItemViewModel> {};

}  // namespace Tolvane
