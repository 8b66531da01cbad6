// What the player can do with an equipment slot of a servant.
#pragma once

#include <vector>

#include "model/Properties.h"
#include "model/PropertyChangeedObservable.h"

namespace Tolvane::Mirel::Data::Entity {

class EquipSlotInfo : public PropertyChangeedObservable {
 public:
  EquipSlotInfo(int64_t ID, bool isEquip);
  void UpdateEquipIndexInfo(int64_t ID, bool isEquip);  // the bag or the servant has changed

  int64_t EquipID() const { return id_; }  // what belongs there
  KEPT(bool, IsEquip);                     // it is there
  KEPT(bool, IsHave);                      // it is in the bag
  KEPT(bool, IsCanCompose);                // it can be made of what is in the bag

  // What it can be made of, down to the last part
  void GetComposeInfo(int64_t ID);
  bool IsComposeNeedEquip(int64_t id) const;
  bool IsComposeNeedItem(int64_t id) const;
  std::vector<int64_t> ComposeNeedEquipList, ComposeNeedItemList;

 private:
  int64_t id_ = 0;
};

}  // namespace Tolvane::Mirel::Data::Entity
