// The button of every screen, and the registry in which lessons find it.
#pragma once

#include <string>
#include <unordered_map>

#include "engine/ui/Button.h"
#include "ui/framework/buttons/UIBtnType.h"

namespace Tolvane {

// Adds a click sound, a long press and tab groups to the toolkit's button. One click is handled at a time, and during a
// lesson only that of the awaited button. A double click sends a request once. Every button of the kit is one:
//   { "name": "yes", "template": "ui/kit/button", "btnType": "confirmpanel_ok", "sndType": "confirm" }
class ButtonEx : public engine::Button {
 public:
  static constexpr float LONG_PRESS_DURATION_LIMIT = 1;  // seconds
  static constexpr int MOVE_DISTANCE_LIMIT = 10;         // pixels

  void Register();          // joins its group, once
  void OnInit() override;   // enters the registry
  void RegisterKeyLater();  // enters it again in the next frame, for a type or key that is set after the button started

  // Shows the child "Normal" or "Disabled". Switching to Normal shows the rest of the group as disabled.
  void SetState(State state, bool immediate) override;
  void PlayAnimation(const std::string& name);
  engine::Routine WaitingAnimInit(std::string animation);
  void SetBtnName(const std::string& text);  // writes every label below

  // A state child's sprite "x_Normal" becomes "x_Pressed" while the button is held.
  void SetPressedState(bool isPressed);
  static std::string GetPressed(const std::string& spriteName, bool isPressed);  // empty for a name with neither ending

  void InvokeOnClickEvent() { OnClick(); }
  void PlaySoundEff() const { PlaySoundEff(sndType); }
  void PlaySoundEff(UIBtnSoundType sType) const;

  UIBtnType btnType = UIBtnType::Empty;
  UIBtnSoundType sndType = UIBtnSoundType::Empty;
  std::string btnTypeKey;  // in a list: the ids that the cell stands for, separated by commas
  std::string group;       // empty for none
  bool IsClickSound = true;
  bool ignoresLessons = false;  // acts during any lesson, as the network box must
  engine::EventList onlongPress;

  // Only scripts use these.
  static bool& isCurrGuidingBtnTrigger();
  bool isBtnIn3DCamera = false;
  std::string btnName;

  void OnClick() override;
  void OnPress(bool down) override;
  void OnHover(bool over) override {}
  void OnDragOver(Ref<SceneObject> dragged) override {}
  void OnDragOut(Ref<SceneObject> dragged) override {}
  void Awake() override;
  void OnDisable() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<ButtonEx>& type);

 private:
  void RegisterKey();
  void RunClickHandlers();
  void CheckLongPress();
  void ShowHeld(bool isHeld);
  void DisableRestOfGroup();

  Ref<engine::Animator> animator_;
  State recordedState_ = Hover;  // which shows nothing, so that the first real state takes effect
  Vec2 pressBeginPos_;
  int finger_ = 0;  // that has pressed it last
  double restsUntil_ = 0;
  bool isRegister_ = false;
  bool isShownHeld_ = false;
};

// Keys are the names of UIBtnType; a cell of a list is found as "mainmap_icons:3". Of several buttons
// with one key, the latest that is shown counts.
class ButtonExRegCenter : public engine::Object {
 public:
  static constexpr char TypeKeyJoinChar = ':';
  static constexpr const char* TypeKeySplitChar = ",";
  static constexpr const char* ContainerNameEndStr = "s";

  static ButtonExRegCenter& GetInstance();

  void Reg(UIBtnType btnType, const std::string& typeKey, Ref<SceneObject> obj);
  void UnReg(UIBtnType btnType, const std::string& typeKey);
  Ref<SceneObject> GetBtnObj(const std::string& key, bool isAllowNull) const;  // null once the button is destroyed

 private:
  std::unordered_map<std::string, std::vector<Ref<SceneObject>>> id2objMap_;  // in order of registration
};

}  // namespace Tolvane
