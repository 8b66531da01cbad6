// The recycle shop, which takes items of the bag back for a currency of its own.
#pragma once

#include "features/bag/PackageManager.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {

class ButtonEx;
class UIRecoveryItemData;

namespace Mirel::View::Panel {
class ChangePanel;
}

// Sits on the panel: carries out its commands, and has it drawn anew when they have ended.
class RecycleView : public PackageManagerViewBase {
  void Bind(PackageManagerViewModel& vm) override;
};

// The server decides what the shop takes, and at which price.
class RecoveryPanelController : public Mirel::View::Panel::UIPanelSingle {
 public:
  static inline Ref<RecoveryPanelController> current;  // the latest that has opened

  void OpenPanel(Mirel::View::Panel::UIDataPtr data) override;
  void GetShopData();
  void FreshItems(bool _fresh);  // true: chooses the first item; else the same one, while there is any of it
  void ShowItemInfo(std::shared_ptr<UIRecoveryItemData> data);
  static std::string GetResouceTips(int64_t itemID);  // its kind

  void OpenSellPanel();
  void Sell();  // as many of the chosen item as the dialog says
  void SellAll();
  void SellAllEvent();

  Ref<RecycleView> view;
  Ref<ButtonEx> sellAllBtn, goShopBtn, sellBtn;
  Ref<engine::ScrollView> scroll;
  Ref<SceneObject> grid;
  Ref<SceneObject> emptyNote;
  Ref<Mirel::View::Panel::ChangePanel> changePanel;
  Ref<SceneObject> infoPanel;
  Ref<engine::Label> itemName, itemNumber, sellGold, itemType, item_descText, descItemText;
  Ref<engine::Sprite> goldIcon;
  Ref<SceneObject> UIspriteObj;     // carries a UIResSpriteEx
  Ref<engine::Sprite> ground, rim;  // around it, in the colour of the quality

  std::shared_ptr<UIRecoveryItemData> selectData;
  int64_t itemId = 0;

  static void Describe(engine::TypeInfo<RecoveryPanelController>& type);

 private:
  void Prepare();
  void GoToShop();

  Ref<SceneObject> item_;  // the cells' template
};

}  // namespace Tolvane
