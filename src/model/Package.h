// The player's bag.
#pragma once

#include <memory>
#include <unordered_map>

#include "engine/viewmodel/Collection.h"
#include "model/ObservableSingleItem.h"
#include "model/ObservableSingleRune.h"

namespace mosaicmod {
class MosaicRoleInfo;
class MosaicRunesInfo;
}  // namespace mosaicmod

namespace Tolvane::Mirel::Data::Entity {

// Holds a stack for each kind of item and of servants' equipment, and the runes. It tells of stacks that come and go;
// each stack tells of its count.
class Package : public engine::Object {
 public:
  using ItemPtr = std::shared_ptr<ObservableSingleItem>;
  using RunePtr = std::shared_ptr<ObservableSingleRune>;

  Package();  // with the sample runes that the rune screen always lists

  engine::Collection<ItemPtr>& ObservableItems() { return items_; }
  engine::Collection<ItemPtr>& ObservableEquips() { return equips_; }
  engine::Collection<RunePtr>& ObservableRunes() { return runes_; }

  // What is in it. Null: nothing of that kind.
  ItemPtr GetObservableSingleItemByID(int64_t ID) const;
  ItemPtr GetObservableSingleEquipByID(int64_t ID) const;
  RunePtr GetObservableSingleRuneByID(int64_t ID) const;  // never a sample
  int GetItemNum(int64_t ID) const;
  int GetItemOrEquipNum(int64_t ID) const;
  int GetAllCount() const;  // stacks, not what is in them
  std::vector<ItemPtr> GetItemsBySubType(int subType) const;

  // Something came, or with a number below 0 went. A stack takes no more than its Max; an empty one goes.
  void ChangeItemCount(int64_t ID, int num);
  void ChangeEquipCount(int64_t ID, int num);
  void AddItem(int64_t ID, int num);  // a new stack
  void AddEquip(int64_t ID, int num);
  void SellAllItemByType(int type);  // an item sub type; tells the server as well

  // From replies
  void UpdateItem(int64_t ID, int num, int max);
  void UpdateEquip(int64_t ID, int num, int max);
  void UpdateRuneByProto(const mosaicmod::MosaicRoleInfo& mosaicRoleInfo);
  void UpdateRuneByMosaicRunesInfo(const mosaicmod::MosaicRunesInfo& MosaicChanged);
  void UseRune(int ID, int num);

  static void Describe(engine::TypeInfo<Package>& type);

 private:
  engine::Collection<ItemPtr> items_, equips_;
  engine::Collection<RunePtr> runes_;
  std::unordered_map<int64_t, ItemPtr> itemOf_, equipOf_;  // by id
  std::unordered_map<int64_t, RunePtr> runeOf_;
};

}  // namespace Tolvane::Mirel::Data::Entity
