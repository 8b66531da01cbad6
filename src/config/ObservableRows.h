// Table rows that notify when they change, for views that show one.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Tolvane {

//   ServantEquipment equipment;
//   equipment.PropertyChanged += {this, &ForgeView::Refresh};
//   equipment.EquipName = "Ring";  // calls Refresh(equipment, "EquipName")
struct ObservableRow {
  template <class T>
  class Property {
   public:
    Property(ObservableRow* row, const char* name) : row_(row), name_(name) {}
    Property& operator=(T value) {  // notifies even if the value is the same
      value_ = std::move(value);
      row_->OnPropertyChanged(name_);
      return *this;
    }
    const T& Get() const { return value_; }
    operator const T&() const { return value_; }

   private:
    ObservableRow* row_;
    const char* name_;
    T value_{};
  };

  ObservableRow() = default;
  ObservableRow(const ObservableRow&) = delete;  // its properties point to it

  Signal<const ObservableRow&, std::string_view> PropertyChanged;  // with the property's name
  void OnPropertyChanged(std::string_view propertyName) const { PropertyChanged(*this, propertyName); }
};

// clang-format off
#define TEXT(name) Property<std::string> name{this, #name};
#define NUMBER(name) Property<int> name{this, #name};

struct InstanceSet : ObservableRow {
  TEXT(ID) TEXT(instanceSetName) TEXT(instanceSetDesc) TEXT(instanceSetIcon) TEXT(instanceSetImage)
  NUMBER(instanceSetType) TEXT(instanceSetNext)
  NUMBER(instanceSetEnterLimit) NUMBER(instanceSetEnterLevel) NUMBER(instanceSetSweepLevel)
  TEXT(firstInstance) TEXT(frontInstance)

  InstanceSet() = default;
  explicit InstanceSet(const std::vector<Value>& row);  // cells by column; reads id, name and limit
};

struct Instance : ObservableRow {
  TEXT(ID) TEXT(instanceName) TEXT(instanceDesc) TEXT(instanceIcon) TEXT(instanceSetAttached)
  NUMBER(instanceType) NUMBER(instanceSubType) TEXT(instanceMobConfig) TEXT(instanceReward) TEXT(instanceSpecialReward)
  NUMBER(instanceSpecialEnterLevel) NUMBER(instanceTimeLimit) NUMBER(instanceEnterLevel) NUMBER(instanceEnterLimit)
  TEXT(instanceZone1) TEXT(instanceZone2) TEXT(instanceZone3)
  NUMBER(instanceRepeatable) NUMBER(instanceStamina) NUMBER(instancePower)
  TEXT(instanceBuffer1) TEXT(instanceBuffer2) TEXT(instanceBuffer3)
};

struct Item : ObservableRow {
  NUMBER(ID) NUMBER(itemClientID) NUMBER(itemType) NUMBER(itemAppear) NUMBER(itemSequence)
  NUMBER(maxStack) NUMBER(sellPrice) NUMBER(favorabilityValue) NUMBER(itemLootID)
};

struct ItemClient : ObservableRow {
  NUMBER(ID) NUMBER(itemName) NUMBER(itemDesc) TEXT(itemIcon) NUMBER(itemQuality)
  NUMBER(itemGain) NUMBER(itemGainInstance1) NUMBER(itemGainInstance2) NUMBER(itemGainInstance3)
};

struct ServantClient : ObservableRow {
  NUMBER(ID) NUMBER(promotionLevel) NUMBER(isShow) NUMBER(name) NUMBER(talk) TEXT(icon) TEXT(head) TEXT(model)

  ServantClient() = default;
  explicit ServantClient(const std::vector<Value>& row) {}  // ignores the cells
};

struct ServantLevelInfo : ObservableRow {
  NUMBER(ID) NUMBER(levelupExp1) NUMBER(levelupExp2) NUMBER(levelupExp3) NUMBER(levelupExp4) NUMBER(levelupExp5)
  NUMBER(levelFavorability) NUMBER(spellCost) TEXT(spellFavorability)
};

struct ServantEquipment : ObservableRow {
  TEXT(EquipID) TEXT(EquipName) NUMBER(EquipColor) TEXT(EquipDesc) TEXT(EquipIcon)
  TEXT(EquipFragmentID) NUMBER(EquipFragmentNum)
};

#undef TEXT
#undef NUMBER
// clang-format on

}  // namespace Tolvane
