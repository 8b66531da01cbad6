// What the player may buy, and how shops show it.
#pragma once

namespace Tolvane::Mirel::View::Panel {
struct UIRawResData;
}

namespace Tolvane::Mirel::Data::Entity {

struct ShopGood;

// A check that returns a text returns kAllowed, or the key of the text that gives the reason for the refusal.
class ShopInfoHelper {
 public:
  static ShopInfoHelper& GetInstance();
  std::unordered_map<int64_t, int> GoodRMBPrice;  // of goods that cost money, in whole units

  static std::string CanBuyGood(int64_t setId, int64_t shopId, int64_t goodId, int num, int64_t currency_id);
  static std::string CheckPriceNeed(int price_type, int64_t currency_id, int64_t cost);
  static int getCostAfterDiscount(double realPrice, double pricePercent);  // at least 1
  static double PriceFactor(bool isDiscount, int discount);                // what a discount leaves of a price
  // Books a purchase, since the replies bring only the goods.
  static void TakeFromStock(int64_t setId, int64_t shopId, int64_t goodId, int num);  // what there still is of it
  static void ChargePurchase(int64_t shopId, const ShopGood& good, int num);
  static std::string CanRefreshShopSet(int64_t setId);
  static std::string IsVipShopOpen();
  static bool CanShowShopSet(int64_t setID);
  static bool CanShowShop(int64_t shopID);

  static ShopGood* GetShopGoodByID(int64_t setId, int64_t shopId, int64_t goodId);  // null when there is none
  static int GetGoodNumInShop(int64_t shopID, int64_t goodID);
  static std::vector<int64_t> GetShopSetListInBigSet(int64_t id);

  // The currency beside a price
  static std::string GetGoodPriceSpriteNameByPriceType(int type);
  static std::string GetGoodPriceSpriteNameFromShop(int64_t shopID);
  // What one purchase brings
  static std::vector<View::Panel::UIRawResData> GetGoodsInfo(int64_t _setID, int64_t _shopID, int64_t _goodsID);
  static int64_t GetID(int _type, int64_t _goodsID, int64_t _goodsValue);

  static void Describe(engine::TypeInfo<ShopInfoHelper>& type);

 private:
  static void DescribeDisplay(engine::TypeInfo<ShopInfoHelper>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
