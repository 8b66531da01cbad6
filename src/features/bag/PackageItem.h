// One stack of the bag, as its screens show it.
#pragma once

#include "config/RowTypes.h"
#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"
#include "model/NotifyingRecord.h"

namespace Tolvane {

namespace Mirel::View::Panel {
class UIPkgItemSpriteEx;
}

// What the tables tell of an item or of equipment. Without a row, all of it stays empty.
class PackageItemDetail : public NotifyingRecord {
 public:
  PackageItemDetail() = default;
  explicit PackageItemDetail(int64_t id);

  NOTIFYING(int, BackGround);  // the quality, 1 to 5
  NOTIFYING(std::string, Icon);
  NOTIFYING(int, Cost);  // the sale price of one; below 1 if it cannot be sold
  NOTIFYING(int, ItemType);
  NOTIFYING(int, ItemValue);
  NOTIFYING(std::string, ItemName);
  NOTIFYING(std::string, ItemDesc);  // stays empty
  NOTIFYING(int, ItemSequence);
  NOTIFYING(int, ConsumedNumber);  // stays 0
  NOTIFYING(bool, IsEquip);
  NOTIFYING(int, WeaponValue);  // the experience that it gives to a weapon

 private:
  void ReadItem(const TypeCsvItem& item);
  void ReadEquip(const TypeCsvServantEquip& equip);
};

class PackageItemViewModel : public engine::ViewModel {
 public:
  // The bag that lists it, or null. The caller includes that class.
  template <class Owner = PackageManagerViewModel>
  Owner* ParentPackageManager() const {
    return Parent<Owner>();
  }

  engine::Property<int64_t> ID{this, "ID"};  // of an item, or of equipment
  engine::Property<std::string> Name{this, "Name"};
  engine::Property<int64_t> Num{this, "Num"};
  engine::Property<PackageItemDetail> Detail{this, "Detail"};
};

class PackageItemController : public LobbyController<PackageItemViewModel> {
 public:
  std::shared_ptr<PackageItemViewModel> CreatePackageItem() { return Create(); }
};

// Keeps the count of a bag cell up to date.
class PackageItemView : public engine::View<PackageItemViewModel> {
 public:
  void NumChanged(int64_t value);

  Ref<engine::Label> number;
  Ref<engine::Sprite> bg, itemSprite, typeSprite;
  int serialNum = 0;  // its place in a grid that sorts by it
  Ref<Mirel::View::Panel::UIPkgItemSpriteEx> spriteEx;

  static void Describe(engine::TypeInfo<PackageItemView>& type);

 private:
  void Bind(PackageItemViewModel& item) override;
};

}  // namespace Tolvane
