// The display record of one goods entry of a shop.
#pragma once

#include "config/RowTypes.h"
#include "features/shop/ShopRecords.h"
#include "model/bag/UIRawResData.h"

namespace Tolvane::Mirel::View::Panel {

// The resource that is sold, and around it the prices, the badges and the background of its shop tab. Goods without a
// row are logged and stay empty.
class UIShopItemData : public UIRawResData {
 public:
  // How the cells of a shop tab are arranged.
  enum class Layout { None, Diamond, Bag, Item, Currency, Mystery };

  static constexpr const char* ShopAtlasPath = "UI/FormalAtlas/NewShop/NewShop";
  static constexpr const char* ShopsoldOutAtlasPath = ShopAtlasPath;
  static constexpr const char* ShopItemBgAtlasPath = "UI/FormalAtlas/NewShopItemBg/NewShopItemBg";
  static constexpr const char* ShopExtraImgAtlasPath = "UI/FormalAtlas/NewShop1/NewShop1";

  UIShopItemData(const GoodInfo& goodInfo, int64_t shopID, int64_t shopSetID, int64_t shopBigSetID, int vipExtra);

  const GoodInfo& goodInfo() const { return goodInfo_; }
  int64_t goodID() const { return goodInfo_.ID(); }
  int goodCount() const { return goodInfo_.Num(); }  // 0 when it is sold out
  int goodSort() const { return sort; }
  bool HasSecondPrice() const { return price2Val != -1 && !price2IconSpriteName.empty(); }
  std::string FirstPriceText() const;  // in whole units of money
  bool IsOwned() const;                // and cannot be bought again
  bool IsSoldForMoney() const;
  static bool HasStorePrices();  // the Korean iOS editions price in ten-thousandths, from a column of their own
  static Layout LayoutOf(int64_t bigSet);
  Layout TabLayout() const { return LayoutOf(shopBigSetID); }

  // The steps of the constructor, which the shop repeats after a purchase.
  void InitGoodsInfo();
  void InitGoodSpecialAttrs();
  void InitBgSprite() { bgSpriteName = GetBgSpriteName(); }
  void InitOtherAttrs() override { rawSelectedIconSpriteName = GetRawSelectedIconSpriteName(); }
  void HandlePriceInfo();
  std::string GetOherNumber();  // also sets its caption
  std::string GetExtraImgSpriteName() const;
  std::string GetBgSpriteName() const;
  std::string GetRawSelectedIconSpriteName() const;

  Asset<engine::Atlas> rawSelectedIconAtlas() const override { return LoadAtlas(ShopAtlasPath); }
  Asset<engine::Atlas> extraImgAtlas() const { return LoadAtlas(ShopExtraImgAtlasPath); }
  Asset<engine::Atlas> soldOutAtlas() const { return LoadAtlas(ShopsoldOutAtlasPath); }
  Asset<engine::Atlas> bgAtlas() const { return LoadAtlas(ShopItemBgAtlasPath); }
  Asset<engine::Atlas> price1IconAtlas() const { return LoadAtlas(ShopAtlasPath); }
  Asset<engine::Atlas> price2IconAtlas() const { return LoadAtlas(ShopAtlasPath); }

  const TypeCsvGoods* rawGoodData;
  int64_t shopBigSetID;  // the tab
  int64_t shopSetID;
  int64_t shopID;
  int vipExtra;  // levels that the shop set adds to its VIP requirement
  int sort = 0;
  std::string goodName;
  std::string extraImgSpriteName;
  std::string ohterNumber;  // the bonus of a diamond pack
  std::string extraDesc;    // its caption
  std::string soldOutSpriteName = "Square_Frame_Prop_Soldout";
  std::string discountSpriteName = "Package -Discount";
  std::string bgSpriteName = "Square_Frame_Prop_Normal";
  std::string price1IconSpriteName;
  int price1Val = 0;
  std::string price2IconSpriteName;
  int price2Val = -1;

 private:
  static Asset<engine::Atlas> LoadAtlas(const char* path);
  int Discounted(int price) const;

  GoodInfo goodInfo_;
};

}  // namespace Tolvane::Mirel::View::Panel
