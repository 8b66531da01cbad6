// Controls that step a number up and down.
#pragma once

#include "engine/ui/UiEvents.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {

class ButtonEx;

// The plus or minus button of the quantity dialog above it. Held, it repeats ever faster.
class AddClick : public engine::Component, public engine::UiHandler {
 public:
  enum class state { add, minish };

  state currentState = state::add;
  float interval = 0.3f;  // seconds until it repeats

  void OnClick() override { Step(); }
  void OnPress(bool down) override;
  void Update() override;
  void OnDisable() override { press_ = false; }
  static void Describe(engine::TypeInfo<AddClick>& type);

 private:
  void Step();

  int itemNum_ = 0;  // the dialog's maximum
  bool press_ = false;
  double lastInvokeTime_ = 0;
  float v1_ = 1;  // grows with the steps of a press
};

// Steps the number in a label between 1 and itemNum_. A label without a number is left alone.
class ChangeItemNumber : public engine::Component {
 public:
  void AddNum() { Step(1); }
  void MinishNum() { Step(-1); }
  void AddNumLong() {}
  void MinishNumLong() {}

  Ref<engine::Label> Num;
  int ItemNum = 0;

  static void Describe(engine::TypeInfo<ChangeItemNumber>& type);

 private:
  void Step(int direction);
};

namespace Mirel::View::Panel {

// A wheel of numbers. The one in `centerArea` is selected.
class SelectNumItem : public UIPanelSingle {
 public:
  void RebuildItem(int start, int end);  // both included
  void Prev() { Turn(-1); }
  void Next() { Turn(1); }
  void Select(int index);
  int GetCenter() const;  // -1 between two numbers
  Ref<SceneObject> SelectItem() const { return selectItem_; }

  Ref<ButtonEx> prevButton, nextButton;
  Ref<engine::Widget> centerArea;
  Delegate<void(Ref<SceneObject>)> OnSelectChangeEvent;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<SelectNumItem>& type);

 private:
  Ref<SceneObject> List() const;
  void Turn(int direction);

  int currentIndex_ = -1;
  Ref<SceneObject> selectItem_;
};

}  // namespace Mirel::View::Panel
}  // namespace Tolvane
