// The panel beside the bag's grid that describes the chosen item.
#pragma once

#include <string>

#include "config/RowTypes.h"

namespace Tolvane {
class ButtonEx;
class PackageItemViewModel;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

// Offers only the actions that fit the item: sell, use, open or go.
class ItemInfoView : public engine::Component {
 public:
  void SetItemView(const PackageItemViewModel& info);
  void SetEquipProperty(int64_t id);
  void SetItemType(int type);  // a fixed type line, for other screens

  static std::string GetColor(const PackageItemViewModel& info);  // its name in its colour; empty without a quality
  static std::string GetResouceTips(int64_t itemId);              // the type line of an item

  Ref<engine::Label> itemName;
  Ref<engine::Label> itemNumber;
  Ref<engine::Label> sellGold;  // its first child is the coin
  Ref<engine::Label> itemType;
  Ref<ButtonEx> sellBtn;
  Ref<ButtonEx> useBtn;
  Ref<ButtonEx> openBtn;
  Ref<ButtonEx> goBtn;
  Ref<SceneObject> itemPoint;
  Ref<SceneObject> equipPoint;  // its children are the property rows: a sprite with a name and a value label
  Ref<engine::Label> item_descText;
  Ref<engine::Label> equip_descText;
  Ref<engine::Label> descItemText;
  Ref<SceneObject> goldIcon;
  Ref<SceneObject> UIspriteObj;     // carries a UIResSpriteEx
  Ref<engine::Sprite> ground, rim;  // around it, in the colour of the quality
  int64_t itemId = 0;
  int itemSubType = 0;

  void Awake() override;
  static void Describe(engine::TypeInfo<ItemInfoView>& type);

 private:
  void OfferSale(const PackageItemViewModel& info);
  void OfferUse(const PackageItemViewModel& info, const TypeCsvItem& item);
  void ShowPrice(int cost);
  void DescribeEquip();
  void DescribeItem();
  void ShowIcon(bool isEquip);

  void OnSellOrUse();
  void OnOpen();
  void OnGo();
};

}  // namespace Tolvane::Mirel::View::Panel
