// The player goes back to a floor of his choice, in rules 1 and 3.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class AGP_ResetPanel : public UIPanelSingle {
 public:
  using UIPanelSingle::OpenPanel;
  // `checkCanReset` answers kAllowed or the key of a reason.
  void OpenPanel(int currentLayer, int myMaxLayer, int64_t tipsID, Delegate<std::string(int)> checkCanReset,
                 Delegate<void(int)> onReset);
  Function BackAction() override { return {this, &AGP_ResetPanel::Leave}; }
  void UpdatePanel() override;
  void OnSliderChange();
  virtual void ResetLayer();

  int currentLayer = 1, myMaxLayer = 1;
  int selectLayer = 1;  // 1 to myMaxLayer
  Delegate<std::string(int)> CheckCanReset;
  Delegate<void(int)> OnReset;

  Ref<ButtonEx> cancelButton, confirmButton, bgCloseButton, prevButton, nextButton;
  Ref<engine::Label> currentLayerLabel, maxLayerLabel, selectLayerLabel, warningLabel;
  Ref<engine::Slider> layerSlider;
  Ref<engine::Sprite> sliderBar;
  Ref<SceneObject> free, currency;  // of which one is shown: resets that cost nothing, or the price
  Ref<engine::Label> freeCountLabel, currencyLabel;
  Ref<SceneObject> currencyIcon;

  void Awake() override;
  static void Describe(engine::TypeInfo<AGP_ResetPanel>& type);

 private:
  void Leave() { ClosePanel({}); }
  void Step(int floors);
  void MoveSlider();
  void ShowPrice();
};

}  // namespace Tolvane::Mirel::View::Panel
