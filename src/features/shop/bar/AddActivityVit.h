// The window in which the player chooses items that give stamina for the activity.
#pragma once

#include "model/bag/UseItemArgus.h"
#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {

class LotteryLootData;

namespace Mirel::View::Panel {
class LotteryLoot;
class OnLongPressButton;
}  // namespace Mirel::View::Panel

// What he taps is only noted. It is used, all at once, when the window closes.
class AddActivityVit : public Mirel::View::Panel::UIPanelBase {
 public:
  void Init();
  void Use(int64_t item, int count, int stamina);
  void UseItem();  // sends what was noted
  void Leave();
  Function BackAction() override { return {this, &AddActivityVit::Leave}; }

  Ref<engine::Grid> itemTable;  // its children are the cells
  Ref<engine::Label> vitValue;  // the stamina afterwards
  Ref<engine::Label> remindText;
  Ref<ButtonEx> closeBtn;

  void Awake() override;
  static void Describe(engine::TypeInfo<AddActivityVit>& type);

 private:
  void SetRemindText();

  int value_ = 0;
  UseItemArgus argu_;
};

// A tap uses one item; holding it uses more and more.
class ActivityVitItem : public engine::Component {
 public:
  void UpdateItem(std::shared_ptr<LotteryLootData> shown);
  void Click() { Use(1); }
  void LongPress(int count) { Use(count); }

  Ref<SceneObject> place;  // of the item's cell
  Ref<Mirel::View::Panel::OnLongPressButton> btn;
  Ref<engine::Label> text;

  void Awake() override;
  static void Describe(engine::TypeInfo<ActivityVitItem>& type);

 private:
  void Use(int count);

  std::shared_ptr<LotteryLootData> data_;
  Ref<Mirel::View::Panel::LotteryLoot> spriteEX_;
};

}  // namespace Tolvane
