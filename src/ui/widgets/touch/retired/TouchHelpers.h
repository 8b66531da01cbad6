// Small components that react to presses and drags, or mark places for them.
#pragma once

#include <string>

#include "engine/ui/UiEvents.h"

namespace Tolvane {

namespace Frameworks::UI::Utils {

// Plays the states of a button's animator. The button's events call these by name.
class ButtonEffect : public engine::Component {
 public:
  void Press() { Play("Press"); }
  void Normal() { Play("Normal"); }
  void Play(const std::string& stateName);

  Ref<engine::Animator> animator;  // by default the one on this object

  void Awake() override;
  static void Describe(engine::TypeInfo<ButtonEffect>& type);
};

}  // namespace Frameworks::UI::Utils

// Turns one page of GlobalObjects' list for each sideways flick, and slides the panel to that page.
class DragMove : public engine::Component, public engine::UiHandler {
 public:
  Ref<SceneObject> dragPanel;

  void OnDrag(Vec2 pixels) override;
  void OnPress(bool down) override;
  void Update() override;
  static void Describe(engine::TypeInfo<DragMove>& type);

 private:
  bool isTouch_ = false;  // the first drag of this press has been seen
  int flick_ = 0;         // pages to turn
};

// A place that can be found by its object's name. Of several with one name, the first to start keeps it.
class FocusableRect : public engine::Component {
 public:
  static void RegRect(Ref<FocusableRect> rect);
  static Ref<FocusableRect> GetObject(const std::string& name);

  void Start() override { RegRect(this); }
};

class LimitWhitinRect : public engine::Component {};

// Marks the first of four team slots whose HeroId is empty.
class CheckBox : public engine::Component {
 public:
  void Check();  // changes nothing when all are taken

  Ref<SceneObject> box1, box2, box3, box4;
  bool isBox1 = false, isBox2 = false, isBox3 = false, isBox4 = false;

  static void Describe(engine::TypeInfo<CheckBox>& type);
};

}  // namespace Tolvane
