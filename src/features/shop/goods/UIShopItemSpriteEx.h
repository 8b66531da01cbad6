// The cell of one goods entry in the shop.
#pragma once

#include "features/shop/goods/UIShopItemData.h"
#include "ui/items/UIResSpriteEx.h"

namespace Tolvane::Mirel::View::Panel {

// Draws a UIShopItemData: writes texts, names sprites, and shows or hides. Where things stand, the template says. Goods
// whose time is over hide their cell.
class UIShopItemSpriteEx : public UIResSpriteEx {
 public:
  static const char* TemplateFor(const UIShopItemData& data);  // of its shop tab: some have large cards

  void UpdatePanel() override;

  static int64_t GetTime(int64_t endTime);  // of a table's yyyyMMddHHmmss in UTC+8, in seconds since 1970

  std::shared_ptr<UIShopItemData> itemData;
  int dataSort = 0;

  static void Describe(engine::TypeInfo<UIShopItemSpriteEx>& type);

 protected:
  void BindChildrenNode() override;
  void InitConfig() override;
  void DrawIcon() override;
  void OnClickAction() override;

 private:
  enum class Cover { None, SoldOut, Owned, NotYet };

  void RenderGoodSpecialAttrs();
  void RenderCountOrExtraImg();
  void ShowCover(Cover cover);
  Cover FindCover() const;
  void CheckTag();
  void RenderPrice();
  void RenderVip();

  // Goods that are on sale for a time
  bool IsPresale() const;
  void SetOtherTime();
  void SetOhterTimeLabel();
  void Expire();

  // Set by the template. A card without a place for something does not show it.
  Ref<engine::Sprite> bgSprite;
  Ref<engine::Sprite> rim;
  Ref<SceneObject> stock;  // around numLabel
  Ref<SceneObject> soldoutSprite;
  Ref<SceneObject> soldOutMark, ownedMark, presellMark;  // on that cover
  Ref<SceneObject> discountSprite;
  Ref<engine::Label> discountValue;
  Ref<engine::Sprite> tagIcon;
  Ref<engine::Label> tagLabel;
  Ref<engine::Label> goodNameLabel;
  Ref<engine::Label> ohterNumber;
  Ref<SceneObject> onlyPrice, firstPrice, secondPrice;  // copies of "ui/kit/price"
  Ref<engine::Label> p1RealDiamondLabel;
  Ref<SceneObject> time;
  Ref<engine::Label> otherTimeLabel;
  Ref<engine::Label> vipText;
  Ref<engine::Label> caphText;

  Vec2 iconRoom_;
  int64_t startTimestamp_ = 0;
  int64_t endTimestamp_ = 0;  // 0 for no end
};

}  // namespace Tolvane::Mirel::View::Panel
