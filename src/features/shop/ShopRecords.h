// What the shop screens show of the player's shops, and what they ask for when he buys.
#pragma once

#include "model/NotifyingRecord.h"

namespace Tolvane {

// One goods entry of a shop.
class GoodInfo : public NotifyingRecord {
 public:
  GoodInfo() = default;
  GoodInfo(int64_t id, int price, int num, int discount = 0, bool isDiscount = false)
      : ID_(id), Price_(price), Num_(num), Discount_(discount), IsDiscount_(isDiscount) {}

  NOTIFYING(int64_t, ID);
  NOTIFYING(int, Price);        // of one
  NOTIFYING(int, Num);          // the remaining stock; below 0 for no limit
  NOTIFYING(int, Discount);     // ten-thousandths off the price
  NOTIFYING(bool, IsDiscount);  // it counts
};

class ShopInfo : public NotifyingRecord {
 public:
  explicit ShopInfo(int64_t id = 0) : ID_(id) {}

  NOTIFYING(int64_t, ID);
  std::vector<GoodInfo> AllGoods;
  int RemainNum = 0;  // how many more goods the player may buy here; below 0 for no limit
  int MaxNum = 0;
};

enum class ShopSetStateEnum { Normal, OutOfDate, Refreshing };

// Shops that open, close and get new goods together.
class ShopSet : public NotifyingRecord {
 public:
  NOTIFYING(int64_t, ID);
  NOTIFYING(bool, AutoRefresh);
  NOTIFYING(bool, ManualRefresh);
  NOTIFYING(ShopSetStateEnum, State);
  NOTIFYING(int, refreshCount);  // by the player's own hand, today
  NOTIFYING(int64_t, StopTime);  // seconds since 1970; 0 for none
  NOTIFYING(int, VipExtra);      // added to the VIP level that it asks for
  std::vector<ShopInfo> Shops;
};

// The argument of a purchase.
class BuyGoodArug : public NotifyingRecord {
 public:
  BuyGoodArug() = default;
  BuyGoodArug(int64_t setID, int64_t shopID, int64_t goodID, int num, int payType)
      : SetID_(setID), ShopID_(shopID), GoodID_(goodID), Num_(num), PayType_(payType) {}

  NOTIFYING(int64_t, SetID);
  NOTIFYING(int64_t, ShopID);
  NOTIFYING(int64_t, GoodID);
  NOTIFYING(int, Num);
  NOTIFYING(int, PayType);  // one of NetMsgField::paytype_...; only for money
};

}  // namespace Tolvane
