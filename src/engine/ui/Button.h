#pragma once

#include <string>
#include <vector>

#include "engine/math/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/EventList.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class Widget;

// Runs a list when it is clicked, and shows how it stands by colour and sprite.
class Button : public Component, public UiHandler {
 public:
  enum State : int { Normal, Hover, Pressed, Disabled };

  virtual void OnInit();                         // once, at first need, at the latest in Start
  virtual void SetState(State state, bool now);  // only a look: a button shown as disabled can still be clicked
  State GetState() const { return state_; }
  bool IsEnabled() const;
  void SetIsEnabled(bool value);  // the component and its collider

  EventList onClick;
  static Ref<Button> Current();  // whose click is being handled
  static void SetCurrent(Ref<Button> button);

  Ref<SceneObject> tweenTarget;                 // what it colours; by default its own object
  Color normal{1, 1, 1, 1}, hover{1, 1, 1, 1};  // when white: as the target is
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
  void Initialize();  // OnInit, if it has not run

 private:
  void TakeIsEnabled(bool value);
  void ShowChange(State from, State to);

  State state_ = Normal;
  Vec3 restingScale_{1, 1, 1};  // from before the press
  bool initialized_ = false;
};

}  // namespace engine
