// The player's bag.
#pragma once

#include <memory>
#include <unordered_map>

#include "core/Provided.h"
#include "engine/viewmodel/Collection.h"
#include "model/bag/ObservableSingleItem.h"
#include "model/bag/ObservableSingleRune.h"

namespace mosaicmod {
class MosaicRoleInfo;
class MosaicRune;
class MosaicRunesInfo;
}  // namespace mosaicmod

namespace Tolvane::Mirel::Data::Entity {

// A stack for each kind of thing.
class Stacks : public engine::Collection<std::shared_ptr<ObservableSingleItem>> {
 public:
  using Stack = std::shared_ptr<ObservableSingleItem>;

  const Stack& Find(int64_t id) const;  // null when there is none
  int NumOf(int64_t id) const;

 private:
  void OnChange(const engine::CollectionChange<Stack>& change) override;
  std::unordered_map<int64_t, Stack> of_;
};

class SinglePackage;

// Holds items, servants' equipment, and runes. It tells of stacks that come and go; each stack tells of its count.
class Package : public engine::Object {
 public:
  using ItemPtr = Stacks::Stack;
  using RunePtr = std::shared_ptr<ObservableSingleRune>;
  using SinglePackage = Entity::SinglePackage;  // a stack as plain values

  Package();  // with the sample runes that the rune screen always lists

  Stacks& ObservableItems() { return items_; }
  Stacks& ObservableEquips() { return equips_; }
  engine::Collection<RunePtr>& ObservableRunes() { return runes_; }

  // What is in it. Null: nothing of that kind.
  ItemPtr GetObservableSingleItemByID(int64_t ID) const { return items_.Find(ID); }
  ItemPtr GetObservableSingleEquipByID(int64_t ID) const { return equips_.Find(ID); }
  RunePtr GetObservableSingleRuneByID(int64_t ID) const;  // never a sample
  int GetItemNum(int64_t ID) const { return items_.NumOf(ID); }
  int GetItemOrEquipNum(int64_t ID) const;
  int GetAllCount() const { return items_.Count() + equips_.Count(); }  // stacks, not what is in them
  std::vector<ItemPtr> GetItemsBySubType(int subType) const;

  // Something came, or with a number below 0 went. A stack takes no more than its Max; an empty one goes.
  void ChangeItemCount(int64_t ID, int num);
  void ChangeEquipCount(int64_t ID, int num);
  void AddItem(int64_t ID, int num);  // a new stack, of any size
  void AddEquip(int64_t ID, int num);
  void SellAllItemByType(int type);  // an item sub type; tells the server as well
  static inline Provided<void(const std::vector<int64_t>& ids, const std::vector<int>& counts)> TellSold;

  // From replies
  void UpdateItem(int64_t ID, int num, int max);
  void UpdateEquip(int64_t ID, int num, int max);
  void UpdateRuneByProto(const mosaicmod::MosaicRoleInfo& mosaicRoleInfo);
  void UpdateRuneByMosaicRunesInfo(const mosaicmod::MosaicRunesInfo& MosaicChanged);
  void UseRune(int ID, int num);

  // As many of a kind as one stack takes, by the tables.
  static int MaxOfItem(int64_t ID);
  static int MaxOfEquip(int64_t ID);

  static void Describe(engine::TypeInfo<Package>& type);

 private:
  void UpdateRune(const mosaicmod::MosaicRune& rune);

  Stacks items_, equips_;
  engine::Collection<RunePtr> runes_;
  std::unordered_map<int64_t, RunePtr> runeOf_;
};

}  // namespace Tolvane::Mirel::Data::Entity
