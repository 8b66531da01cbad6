// The dialog that asks how many of an item to use, sell or recycle.
#pragma once

#include "core/GlobalEnum.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class UIResSpriteEx;

// Its owner calls InitInfo for each item that it shows, and Init whenever the dialog opens.
class ChangePanel : public engine::Component {
 public:
  using ResType = GlobalEnum::ResType;
  using SellDelegate = Signal<>;
  static constexpr int kSliderFrom = 10;  // with fewer items the two buttons are enough

  void InitInfo(int value, int64_t held, int64_t id, ResType resource);  // one item gives `value` of the resource
  void Init();
  SellDelegate sell;  // The owner's handlers of the sell button. They read the fields below.

  void ChangeLabel();  // redraws, as the plus and minus buttons ask after each step
  void ChangeSlider();
  void ChangeNowNumber();  // the player has moved the slider
  void Use();
  void ClosePanel();
  void ReSetUI();  // what was used or sold is gone; the owner closes the dialog when nothing is left

  int StartNumber = 1;
  int NowNumber = 1;  // the chosen number, 1 to ItemNumber
  int ItemNumber = 0;
  int sigleValue = 0;
  std::string Item_id;
  int ItemType = 0;            // kept for the owner: 1 for a piece of equipment
  bool slider_switch = false;  // the slider is following NowNumber, not the player

  Ref<engine::Slider> slider;
  Ref<engine::Label> label;  // the chosen number
  Ref<engine::Label> gold;   // what it brings
  Ref<engine::Sprite> AddButton, MinishButton;
  Ref<engine::Label> PackageItemNumber;  // how many the player has
  Ref<engine::Sprite> Icon;
  Ref<engine::Label> titleText, bodyText;
  Ref<ButtonEx> sellBtn, cannelBtn, useBtn;
  Ref<UIResSpriteEx> itemCell;  // may be absent, like its name
  Ref<engine::Label> itemName;

  void Awake() override;
  void OnEnable() override;  // the back key closes it
  void OnDisable() override;
  static void Describe(engine::TypeInfo<ChangePanel>& type);

 private:
  void Sell();
  void ShowNumber();
  void ShowItem(int64_t id);

  Vec3 numberPlace_;  // above the slider
};

}  // namespace Tolvane::Mirel::View::Panel
