// The records and cells of the bag and of the recycle shop.
#pragma once

#include "ui/items/UIResSpriteEx.h"

namespace Tolvane {
class PackageItemViewModel;
}

namespace Tolvane::Mirel::View::Panel {

class UIPkgItemData : public UIRawResData {
 public:
  explicit UIPkgItemData(std::shared_ptr<PackageItemViewModel> item);

  std::shared_ptr<PackageItemViewModel> packageItem;
  int count;
};

// The bag screen owns the selection frame, so that it can follow a record from one pooled cell to the next.
class UIPkgItemSpriteEx : public UIResSpriteEx {
 public:
  void UpdatePanel() override;
  void Bind(UIDataPtr data) override;
  void Unbind(UIDataPtr data) override;

  std::shared_ptr<UIPkgItemData> itemData;

 protected:
  void InitConfig() override;
  void ConfigBtnEx() override;
  void OnClickAction() override;
};

}  // namespace Tolvane::Mirel::View::Panel

namespace Tolvane {

class UIRecoveryItemData : public Mirel::View::Panel::UIRawResData {
 public:
  UIRecoveryItemData(int64_t resID, int count, int price);
  void InitOtherAttrs() override { rawSelectedIconSpriteName = "Mask_Select"; }

  int count;  // that the shop takes
  int price;  // what recycling one brings
};

// Its template has a second child in the top block: the mark of an item whose recycling is restricted.
class UIRecoveryItemSpriteEx : public Mirel::View::Panel::UIResSpriteEx {
 public:
  void UpdatePanel() override;
  void ClickAction();

  std::shared_ptr<UIRecoveryItemData> itemData;
  Ref<engine::Sprite> RestrictSprite;

 protected:
  void InitConfig() override;
  void BindChildrenNode() override;
  void OnClickAction() override { ClickAction(); }
};

}  // namespace Tolvane
