// What the player has chosen from a chest, and how many chests he opens for it.
#pragma once

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

class UIChestChooseItemInfo : public engine::Component {
 public:
  void SetInfo(int64_t id);
  static std::string GetColor(int64_t id);            // its name in its colour; empty without a quality
  static std::string GetResouceTips(int64_t itemID);  // its kind

  int chestNum = 1;

  Ref<engine::Label> itemName, itemType, descItemText;
  Ref<engine::Label> itemNumber;  // how many chests the player has
  Ref<engine::Label> sellGold;
  Ref<SceneObject> goldIcon;
  Ref<SceneObject> UIspriteObj;     // carries a UIResSpriteEx
  Ref<engine::Sprite> ground, rim;  // around it, in the colour of the quality
  Ref<ButtonEx> confirmBtn, cannelBtn, addBtn, reduceBtn;
  Ref<ButtonEx> maxBtn, minBtn;  // a template with a slider needs neither
  Ref<engine::Slider> slider;
  Ref<engine::Label> numText;

  void Awake() override;
  static void Describe(engine::TypeInfo<UIChestChooseItemInfo>& type);

 private:
  static int Held();
  void Choose(int number);
  void ShowNumber();
  void TakeSlider();
  void Confirm();

  std::string name_;
  int perChest_ = 0;
  int most_ = 1;              // as many chests as there are, and as the bag has room for
  bool isFollowing_ = false;  // the slider follows the number, not the player
};

}  // namespace Tolvane::Mirel::View::Panel
