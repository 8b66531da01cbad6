// The cell of one goods entry in the shop.
#pragma once

#include "ui/items/UIResSpriteEx.h"
#include "ui/items/UIShopItemData.h"

namespace Tolvane::Mirel::View::Panel {

// Draws a UIShopItemData on a copy of "UI/Prefab/Shop/GoodsCell", arranged for its shop tab. Goods whose time is over
// hide their cell.
class UIShopItemSpriteEx : public UIResSpriteEx {
 public:
  void UpdatePanel() override;

  static int64_t GetTime(int64_t endTime);  // of a table's yyyyMMddHHmmss in UTC+8, in seconds since 1970

  std::shared_ptr<UIShopItemData> itemData;
  int dataSort = 0;

  static void Describe(engine::TypeInfo<UIShopItemSpriteEx>& type);

 protected:
  void BindChildrenNode() override;
  void InitConfig() override;
  void OnClickAction() override;

 private:
  enum class Cover { None, SoldOut, Owned };

  void RenderGoodSpecialAttrs();
  void RenderCountOrExtraImg();
  void ShowCover(Cover cover);
  bool CheckOwned() const;
  void CheckTag();
  void RenderPrice();
  std::string FirstPriceText() const;
  void AdjustPricePos(bool isOnlyShowPrice1);
  void SetItemUI();
  void RenderVip();
  void StyleFix();

  // The layouts of the shop tabs
  void SetDiamond();
  void SetBag();
  void SetItem();
  void SetCurrency();
  void SetMystery();
  void SetCommonLayout(const char* coverSprite, bool isGiftPack);
  void SetNumberPosition();
  float CenteredPriceX() const;

  // Goods that are on sale for a time
  void SetOtherTime();
  void SetOhterTimeLabel();
  void Expire();

  Ref<engine::Sprite> soldoutSprite;  // its children are the marks: sold out, owned, and that of gift packs
  Ref<engine::Sprite> bgSprite;
  Ref<engine::Sprite> discountSprite;
  Ref<engine::Label> discountValue;
  Ref<engine::Sprite> presellSprite;  // its children are the usual mark and that of gift packs
  Ref<engine::Sprite> tagIcon;
  Ref<engine::Label> tagLabel;
  Ref<engine::Label> goodNameLabel;
  Ref<SceneObject> extraImg;
  Ref<engine::Label> ohterNumber;
  Ref<engine::Label> extraDesc;
  Ref<engine::Sprite> p1IconSprite;
  Ref<engine::Label> p1ValLabel;
  Ref<engine::Sprite> p2IconSprite;
  Ref<engine::Label> p2ValLabel;
  Ref<engine::Label> otherTimeLabel;
  Ref<engine::Label> itemText;
  Ref<engine::Label> vipText;
  Ref<engine::Label> caphText;
  Ref<engine::Label> caphValue;
  Ref<engine::Label> p1RealDiamondLabel;
  int64_t _startTimestamp = 0;
  int64_t _endTimestamp = 0;  // 0 for no end
};

}  // namespace Tolvane::Mirel::View::Panel
