// Controls that act while they are held.
#pragma once

#include <vector>

#include "core/Function.h"
#include "engine/math/Curve.h"
#include "engine/ui/Button.h"
#include "ui/framework/buttons/InteractionBase.h"

namespace Tolvane {

// Swells while it is pressed, and reports a press that stays in place for HOLD_TIME.
class HoldableButton : public engine::Button {
 public:
  using VoidDelegate = Delegate<void(Ref<SceneObject>)>;
  static constexpr float HOLD_TIME = 1.5f;  // seconds
  static constexpr float MAX_DIST = 10;     // pixels

  void SetState(State state, bool instant) override;

  VoidDelegate onHold;
  bool holdable = true;
  bool transformColor = false;  // tints its target, a HalfColorUISprite, too

  void OnPress(bool down) override;
  void Update() override;
  static void Describe(engine::TypeInfo<HoldableButton>& type);

 private:
  double pressStartTime_ = 0;
  Vec2 pressStartPos_{};
  int finger_ = 0;  // that has pressed it last
};

// Recolours labels while its control is pressed.
class ChangeLabelColor : public engine::Component, public engine::UiHandler {
 public:
  Color label_color_normal{1, 1, 1, 1};
  Color label_color_press{1, 1, 1, 1};
  std::vector<Ref<engine::Label>> label;

  void OnPress(bool down) override;
  void Start() override { OnPress(false); }
  static void Describe(engine::TypeInfo<ChangeLabelColor>& type);
};

namespace Mirel::View::Panel {

// Tells a click from a long press, which ticks with a growing step, and both from a drag, which reports nothing. Only
// one such button is pressed at a time.
class OnLongPressButton : public engine::Component, public engine::UiHandler {
 public:
  static constexpr float limitBeginTime = 0.8f;  // seconds until the press is a long one
  static constexpr float updateTime = 0.2f;      // seconds between ticks

  engine::Curve speedCurve;  // the step, over the seconds of the long press; at least 1
  Function OnClickEvent, OnBeginEvent, OnEndEvent;
  Delegate<void(int)> OnTickEvent;

  void EndPress();  // also for a handler that opens a window over the finger

  void OnPress(bool down) override;
  void OnDrag(Vec2 pixels) override { dragOffset_ += pixels; }
  void OnDisable() override { EndPress(); }
  static void Describe(engine::TypeInfo<OnLongPressButton>& type);

 private:
  bool IsDragged() const;
  void BeginLongPress();
  void Tick();

  static Ref<OnLongPressButton> target_;  // the pressed one
  bool isLongPress_ = false;
  double beginTime_ = 0;
  Vec2 dragOffset_{};
};

// Shows its panel or object for as long as it is pressed.
class OnPressButton : public InteractionBase, public engine::UiHandler {
 public:
  engine::EventList onPressEvent, onUpEvent;

  void OnPress(bool down) override;
  static void Describe(engine::TypeInfo<OnPressButton>& type);
};

}  // namespace Mirel::View::Panel
}  // namespace Tolvane
