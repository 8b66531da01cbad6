// The window that gives stamina: for items of the bag, for diamonds a few times a day, and as a gift at meal times.
#pragma once

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {

class AddVit : public Mirel::View::Panel::UIPanelBase {
 public:
  enum class Selected { Item1, Item2 };

  void Open();
  void Close();
  Function BackAction() override;
  void Init();   // chooses the first item
  void Fresh();  // after a purchase or a use, if it is open
  void FreshMeal();

  void ItemBtn();      // uses the chosen item
  void OpenConfirm();  // Korean players are asked first
  void DiamondBuy();

  int64_t item1ID = 40330099, item2ID = 40340009;
  Selected SelectItem = Selected::Item1;

  Ref<engine::Label> DiamondValue, VitValue;  // of the next purchase
  Ref<engine::Label> numText;                 // how many are left today
  Ref<engine::Label> item1Count, item2Count, item1GetVit, item2GetVit;
  Ref<engine::Sprite> item1Icon, item2Icon;
  Ref<SceneObject> select1, select2;
  Ref<SceneObject> meal;  // while one waits
  Ref<engine::Label> mealGetVit;
  Ref<ButtonEx> item1Btn, item2Btn, itemBtn, diamondBtn, mealBtn, closeBtn;

  void Awake() override;
  static void Describe(engine::TypeInfo<AddVit>& type);

 private:
  void Select(Selected item);
  void FreshItem();
  void FreshDiamond();
  void Eat();

  bool holdsLobby_ = false;
};

}  // namespace Tolvane
