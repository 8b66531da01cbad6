// The shop's pop-up with the details of one goods entry, its price and how many of it to buy.
// Incomplete: has no window; only what the shop screen and the buy button need of it.
#pragma once

#include "features/shop/ShopRecords.h"

namespace engine {
class Label;
}

namespace Tolvane::Mirel::View::Panel {

//   info->setID(set, shop, goods);  // first: the stock and the largest quantity depend on them
//   info->Open();
//   info->SetInfo(goodInfo, shop);
class ShopItemInfo : public engine::Component {
 public:
  void setID(int64_t _setID, int64_t _shopID, int64_t _itemID) {
    setId = _setID;
    shopId = _shopID;
    itemId = _itemID;
  }
  void Open() { Owner()->SetActive(true); }
  void Close() { Owner()->SetActive(false); }
  void SetInfo(const GoodInfo& info, int64_t shopId) { itemId = info.ID(); }

  int CurrentNumber() const { return 1; }  // how many the player has chosen
  int MaxNumber() const { return maxNumber; }
  void SetMaxNumber(int number) { maxNumber = number; }

  int64_t itemId = 0;  // of the goods
  int64_t shopId = 0;
  int64_t setId = 0;
  Ref<engine::Label> sellGold;  // its price

 private:
  int maxNumber = 0;
};

}  // namespace Tolvane::Mirel::View::Panel
