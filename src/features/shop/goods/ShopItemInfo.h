// The shop's pop-up with the details of one goods entry, its price and how many of it to buy.
#pragma once

#include "features/shop/ShopRecords.h"
#include "features/shop/goods/GoodsPage.h"

namespace Tolvane {
class ButtonEx;
}

namespace engine {
class Slider;
class Table;
class TextureWidget;
}  // namespace engine

namespace Tolvane::Mirel::View::Panel {

class UIShopItemSpriteEx;

//   info->setID(set, shop, goods);  // first: the stock and the largest quantity depend on them
//   info->Open();
//   info->SetInfo(goodInfo, shop);
//
// GoodsQuantity.cpp has the prices and the quantity.
class ShopItemInfo : public engine::Component {
 public:
  void setID(int64_t _setID, int64_t _shopID, int64_t _itemID);
  void Open();
  void Close();
  void SetInfo(const GoodInfo& info, int64_t shopId);

  // How many the player has chosen, and may choose at most: what he can pay and what there is
  int CurrentNumber() const;
  int MaxNumber() const { return maxNumber_; }
  void SetMaxNumber(int number) { maxNumber_ = number; }
  void Drag();  // the slider has moved

  // In one currency. Money of the real world has no balance.
  struct Price {
    int type = 0;
    int64_t currency = 0;  // the item, for prices in items
    int64_t unit = 0;
    Ref<engine::Label> label;
    std::string lead;  // before the number, for a currency without an icon
  };
  const std::vector<Price>& Prices() const { return prices_; }

  int64_t itemId = 0;  // of the goods
  int64_t shopId = 0;
  int64_t setId = 0;

  // Set by the template
  Ref<UIShopItemSpriteEx> goods;           // draws picture, name and prices
  Ref<engine::TextureWidget> img;          // over that picture: a servant's portrait on its ground
  std::vector<Ref<SceneObject>> factRows;  // each has a "name" and a "value"
  Ref<engine::Table> page;                 // for copies of the following three
  Ref<engine::Label> text, heading;        // of the page
  Ref<SceneObject> bagItem;                // a line with a cell or an icon
  Ref<engine::Widget> pageArea;            // ends above the slider
  Ref<SceneObject> sliderWidget;
  Ref<engine::Slider> slider;
  Ref<engine::Label> buyNumber;
  Ref<ButtonEx> minus, plus;
  Ref<ButtonEx> buyBtn;
  Ref<engine::Label> sellGold;                // its price
  Ref<engine::Label> goldValue1, goldValue2;  // or both of them
  Ref<engine::Label> realGems;                // or that in real gems, which have no icon

  void Awake() override;
  void OnEnable() override;  // the back key closes it
  void OnDisable() override;
  static void Describe(engine::TypeInfo<ShopItemInfo>& type);

 private:
  void ShowPortrait(const UIShopItemData& data);
  void DrawFacts(const GoodsPage& content);
  void DrawPage(const GoodsPage& content);
  void AddLine(const GoodsPage::Line& line);
  void ShowBuyButton(const UIShopItemData& data);

  void SetGoPrice(const UIShopItemData& data);
  int64_t GetCurrentPriceNumber(const Price& price) const;
  void GetMaxNumber();
  bool IsOpenSlider();
  void ChangeCurrentValue();
  void Step(int by);

  int itemNum_ = 0;  // the stock; below 0 for no limit
  int maxNumber_ = 0;
  std::vector<Price> prices_;
};

}  // namespace Tolvane::Mirel::View::Panel
