#pragma once

#include <string>
#include <vector>

#include "engine/math/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/EventList.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class Widget;

// Runs its event list when it is clicked, and shows its state by colour and sprite.
class Button : public Component, public UiHandler {
 public:
  enum State : int { Normal, Hover, Pressed, Disabled };

  virtual void OnInit();                         // Runs once, on first use and at the latest in Start.
  virtual void SetState(State state, bool now);  // Changes only the look: it can still be clicked.
  State GetState() const { return state_; }
  bool IsEnabled() const;
  void SetIsEnabled(bool value);  // Switches both the component and its collider.

  EventList onClick;
  static Ref<Button> Current();  // Returns the button whose click is being handled.
  static void SetCurrent(Ref<Button> button);

  Ref<SceneObject> tweenTarget;                 // The object to tint; by default its own.
  Color normal{1, 1, 1, 1}, hover{1, 1, 1, 1};  // White keeps the target's own colour.
  Color pressed{0.7f, 0.7f, 0.7f, 1}, disabled{0.5f, 0.5f, 0.5f, 1};
  std::string normalSprite, hoverSprite, pressedSprite, disabledSprite;  // without a name the normal one stays
  float duration = 0.2f;
  float pressedScale = 1;             // of its own object, while it is held
  std::vector<Ref<Widget>> captions;  // take one of these colours when the button is disabled or enabled
  Color normalCaption{1, 1, 1, 1}, disabledCaption{1, 1, 1, 1};

  void OnClick() override;
  void OnPress(bool down) override;
  void OnHover(bool over) override;
  void OnDragOver(Ref<SceneObject> dragged) override;
  void OnDragOut(Ref<SceneObject> dragged) override;
  void Awake() override;
  void Start() override;
  void OnDisable() override;
  static void Describe(TypeInfo<Button>& type);

 protected:
  bool IsInitialized() const { return initialized_; }
  void RecordState(State state) { state_ = state; }  // for a button that shows its states in its own way
  void Initialize();                                 // Runs OnInit unless it has run.

 private:
  void TakeIsEnabled(bool value);
  void ShowChange(State from, State to);

  State state_ = Normal;
  Vec3 restingScale_{1, 1, 1};  // from before the press
  bool initialized_ = false;
};

}  // namespace engine
