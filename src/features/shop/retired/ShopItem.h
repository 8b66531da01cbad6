// The older cell of one goods entry, for shops that are laid out by hand. The shop screen has UIShopItemSpriteEx.
#pragma once

#include "engine/ui/UiEvents.h"
#include "features/shop/ShopRecords.h"

namespace Tolvane {
struct TypeCsvGoods;
}

namespace Tolvane::Mirel::View::Panel {

//   cell->SetIDS(set, shop, goods);
//   cell->SetInfo(goodInfo, shop);
class ShopItem : public engine::Component, public engine::UiHandler {
 public:
  void SetIDS(int64_t setID, int64_t shopID, int64_t goodID);
  void SetInfo(const GoodInfo& info, int64_t shopId);
  void SetItemType(int type, int rank);  // the frame of an item: 1 whole, 2 a shard, 3 others
  void OnClick() override;               // opens the details in the shop

  // Set by the template
  Ref<engine::Label> _name, _num, _itemGold;
  Ref<engine::Sprite> _icon, _iconRank, _iconFrame;
  Ref<engine::Sprite> img;      // the badge, in place of the stock
  Ref<SceneObject> selectIcon;  // sold out
  Ref<SceneObject> priceType1;  // one price, with its icon
  Ref<engine::Sprite> goldIcon;
  Ref<SceneObject> priceType2;  // or two
  Ref<engine::Sprite> goldIcon1, goldIcon2;
  Ref<engine::Label> goldValue1, goldValue2;

  static void Describe(engine::TypeInfo<ShopItem>& type);

 private:
  void ShowBadge(const std::string& sprite);
  void ShowPrices(const TypeCsvGoods& row);
  void ShowQuality(const TypeCsvGoods& row);

  int64_t setID_ = 0, shopID_ = 0, goodID_ = 0;
  GoodInfo info_;
};

}  // namespace Tolvane::Mirel::View::Panel
