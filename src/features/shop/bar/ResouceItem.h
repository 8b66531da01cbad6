// A cell of the resource bar.
#pragma once

#include "core/GlobalEnum.h"
#include "engine/ui/UiEvents.h"

namespace Tolvane {

class ButtonEx;

// Shows one resource at a time: its icon and number, where to get more of it, and what else there is to tell. The bar
// writes the number.
class ResouceItem : public engine::Component, public engine::UiHandler {
 public:
  using Type = GlobalEnum::ResouceType;
  using Action = void (ResouceItem::*)();

  void SetInfo(Type type);
  Type Resource() const { return type_; }
  void IsShowAddBtn(bool isShow);
  void HideTips();

  // The button for the free stamina of the activity
  void SetActivityVitBtn();
  void ExGetActivityVit();

  // What the add button does
  void GoldAction();  // also for draw items
  void DiamondAction();
  void VitAction();
  void OpenActivityVit();

  // What a tap on the cell does
  void ShowTips();
  void ShowActivityVitTips();
  void ShowDiamondTips();

  Ref<ButtonEx> addBtn, showVitTips, activityVitBtn;
  Ref<engine::Label> valueText;
  Ref<engine::Sprite> icon;
  Ref<SceneObject> vitTips, activityVitTips, diamondTips;
  Ref<engine::Label> vitTipsRemind, vitTimeText, allVitTimeText, activityVitTimeText, diamondText1, diamondText2;
  Ref<engine::Sprite> activityVitIcon;
  Ref<engine::Label> activityVitText;

  void OnPress(bool down) override;  // tells of the item behind the resource
  void Awake() override;
  static void Describe(engine::TypeInfo<ResouceItem>& type);

 private:
  void Run(Action action);

  Type type_{};
  int64_t currentID_ = 0;  // of that item; 0 for none
  Action add_ = nullptr, show_ = nullptr;
};

// One entry of a bar, as older templates hold it.
struct ResouceBar {
  enum class Resouce { gold, vit, rmb, draw };

  Resouce resouce = Resouce::gold;
  std::string icon;
  int number = 0;
};

}  // namespace Tolvane
