// One entry of the servant list: a servant that the player owns or may get.
#pragma once

#include <array>

#include "features/lobby/LobbyController.h"
#include "model/NotifyingRecord.h"

namespace Tolvane {

class ServantListItemInfo : public NotifyingRecord {
 public:
  explicit ServantListItemInfo(int64_t servantID);

  NOTIFYING(std::string, Name);
  NOTIFYING(std::string, Icon);  // the sprites of its card and of its head
  NOTIFYING(int, WeaponType);    // always 0
  NOTIFYING(std::string, Head);
};

// The list's controller keeps it in step with the player's records.
class ServantListItemViewModel : public engine::ViewModel {
 public:
  template <class T>
  using Property = engine::Property<T>;

  ServantListManagerViewModel* ParentServantListManager() const;

  Property<int64_t> ServantID{this, "ServantID"};
  Property<std::shared_ptr<ServantListItemInfo>> Info{this, "Info"};
  Property<int> Lv{this, "Lv"};
  Property<int> Rank{this, "Rank"};
  Property<int> Star{this, "Star"};
  Property<bool> Wp1CanCompose{this, "Wp1CanCompose"};  // it is locked, and the bag holds its materials
  Property<bool> Wp2CanCompose{this, "Wp2CanCompose"};
  Property<bool> isExist{this, "isExist"};         // owned
  Property<int64_t> Weapon1ID{this, "Weapon1ID"};  // in table order; 0: it has fewer weapons
  Property<int64_t> Weapon2ID{this, "Weapon2ID"};
  Property<bool> Weapon1Unlock{this, "Weapon1Unlock"};
  Property<bool> Weapon2Unlock{this, "Weapon2Unlock"};
  Property<int> Fashion{this, "Fashion"};  // the serial of the outfit that it wears
  Property<int> FavQuestStatus{this, "FavQuestStatus"};
  Property<int64_t> FavQuestID{this, "FavQuestID"};
  Property<bool> CanPromoteWp1{this, "CanPromoteWp1"};  // its spell
  Property<bool> CanPromoteWp2{this, "CanPromoteWp2"};
  Property<int> Wp1PromoteLv{this, "Wp1PromoteLv"};  // of its spell
  Property<int> Wp2PromoteLv{this, "Wp2PromoteLv"};
  Property<bool> Wp3CanCompose{this, "Wp3CanCompose"};
  Property<bool> Wp4CanCompose{this, "Wp4CanCompose"};
  Property<int64_t> Weapon3ID{this, "Weapon3ID"};
  Property<int64_t> Weapon4ID{this, "Weapon4ID"};
  Property<bool> Weapon3Unlock{this, "Weapon3Unlock"};
  Property<bool> Weapon4Unlock{this, "Weapon4Unlock"};
  Property<bool> CanPromoteWp3{this, "CanPromoteWp3"};
  Property<bool> CanPromoteWp4{this, "CanPromoteWp4"};
  Property<int> Wp3PromoteLv{this, "Wp3PromoteLv"};
  Property<int> Wp4PromoteLv{this, "Wp4PromoteLv"};
  Property<int> WeaponLevel{this, "WeaponLevel"};  // all its weapons share it

  // The same properties by their place, for code that treats all weapons alike.
  struct Weapon {
    Property<int64_t>& id;
    Property<bool>&unlock, &canCompose, &canPromote;
    Property<int>& promoteLv;
  };
  std::array<Weapon, 4> Weapons();
};

class ServantListItemController : public LobbyController<ServantListItemViewModel> {
 public:
  std::shared_ptr<ServantListItemViewModel> CreateServantListItem() { return Create(); }
};

}  // namespace Tolvane
