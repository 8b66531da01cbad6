// The shop that takes items back.
#pragma once

namespace resourcemod {
class RecycleInstance;
}

namespace Tolvane::Mirel::Data::Entity {

struct RecycleItem {
  int64_t ItemID = 0;
  int Price = 0;  // of one
  int Num = 0;    // how many it takes
};

class RecycleShop : public engine::Object {
 public:
  void UpdateRecycleShop(const resourcemod::RecycleInstance& RecycleInstance);
  RecycleItem* GetItem(int64_t id);  // null when it takes none of these

  // A sale that the server has accepted: takes the items out of the bag and credits their price.
  void SellAll();
  void SellItem(const std::string& itemsarg, const std::string& itemnumsarg);  // ids and counts, joined by "|"

  std::vector<RecycleItem> RecycleItems;
  int64_t TotalPrice = 0;

  static void Describe(engine::TypeInfo<RecycleShop>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
