// The outfits of the lead character: to look at, to wear and to buy.
#pragma once

#include <vector>

#include "ui/framework/panels/UIPanelSingle.h"

namespace engine {
class RenderTexture;
}

namespace Tolvane {
class ButtonEx;
class FashionForBattleView;
class HeroSwitchSkin;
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
  Ref<SceneObject> foot, shade;  // below the state's word; over an outfit that is neither owned nor selected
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
  void UpdatePanel() override;
  virtual void Select(int64_t outfitID);

  Ref<UIPanelSingleContainer> clothsContainer;
  Ref<ButtonEx> confirmButton, unlockButton;  // wear it; buy it
  Ref<engine::Label> nameLabel, descLabel, needClothMoneyLabel, activityLabel;
  Ref<engine::Sprite> activityIcon;
  Ref<engine::Camera> photoCam;  // both only where the panel brings a stage of its own
  Ref<engine::TextureWidget> photoTex;
  Asset<engine::RenderTexture> photoRT;
  Signal<int64_t> OnSelectSkin;  // by default, the lead character's own panel dresses her
  int64_t selectID = 0;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  static void Describe(engine::TypeInfo<HeroClothPanel>& type);

 private:
  void FitPhoto();  // to the screen
  FashionForBattleView& Outfits() const;
  void ShowActivity(int64_t activityID);
  void ShowOwned();
  void ShowPrice(int price);
  void OnConfirmButtonClick();
  void OnUnlockButtonClick();
  void Buy();
  void GoToCouponShop();
};

// The same as a window or screen of its own, with a stage on which the selected outfit is shown.
class HeroClothForBattlePanel : public HeroClothPanel {
 public:
  using HeroClothPanel::OpenPanel;
  Function BackAction() override { return {this, &HeroClothForBattlePanel::GoBack}; }

  Ref<ButtonEx> backButton;
  Ref<SceneObject> heroModel;
  Ref<HeroSwitchSkin> heroSwitchSkin;  // on that object

  void Awake() override;
  static void Describe(engine::TypeInfo<HeroClothForBattlePanel>& type);

 private:
  void GoBack();
};

}  // namespace Tolvane::Mirel::View::Panel
