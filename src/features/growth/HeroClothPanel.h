// The outfits of the lead character: to look at, to wear and to buy.
// Incomplete: it has no stage of its own. Over her close-up in the lobby, the lead character puts the selected one on.
#pragma once

#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
class FashionForBattleView;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

// Its id is the outfit's.
struct SgcClothItemData : UIDataBase {
  SgcClothItemData(int64_t id, bool own, bool isNew, int64_t equipID)
      : UIDataBase(id), own(own), isNew(isNew), equipID(equipID) {}

  bool own, isNew;
  int64_t equipID;  // the outfit that is worn
};

class SgcClothItem : public UIPanelSingle {
 public:
  void UpdatePanel() override;
  void SetSelectState(bool isSelected);
  void OnClick() { OnClickEvent(id); }

  Ref<engine::Sprite> icon, activityIcon;
  Ref<engine::Label> stateLabel;
  Ref<SceneObject> lockIcon, select;
  Delegate<void(int64_t)> OnClickEvent;

  void Start() override;
  static void Describe(engine::TypeInfo<SgcClothItem>& type);
};

// Opens on the outfit that is worn, or on that of a ClothUIData.
class HeroClothPanel : public UIPanelSingle {
 public:
  static inline Ref<HeroClothPanel> current;

  void OpenPanel(UIDataPtr data) override;
  void OpenPanel(int64_t outfitID);
  void ClosePanel(Function action) override;
  void UpdatePanel() override;
  virtual void Select(int64_t outfitID);

  Ref<UIPanelSingleContainer> clothsContainer;
  Ref<ButtonEx> confirmButton, unlockButton;  // wear it; buy it
  Ref<engine::Label> nameLabel, descLabel, needClothMoneyLabel, activityLabel;
  Ref<engine::Sprite> activityIcon;
  Signal<int64_t> OnSelectSkin;
  int64_t selectID = 0;

  void Awake() override;
  void OnEnable() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<HeroClothPanel>& type);

 private:
  FashionForBattleView& Outfits() const;
  void ShowOwned();
  void ShowPrice(int price);
  void OnConfirmButtonClick();
  void OnUnlockButtonClick();
  void Buy();
  void GoToCouponShop();
};

// The same as a window or screen of its own.
class HeroClothForBattlePanel : public HeroClothPanel {
 public:
  using HeroClothPanel::OpenPanel;
  Function BackAction() override { return {this, &HeroClothForBattlePanel::GoBack}; }

  Ref<ButtonEx> backButton;

  void Awake() override;
  static void Describe(engine::TypeInfo<HeroClothForBattlePanel>& type);

 private:
  void GoBack();
};

}  // namespace Tolvane::Mirel::View::Panel
