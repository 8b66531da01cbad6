// Small switches and tabs that the templates of the battle carry.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/UiEvents.h"

namespace Tolvane {

class HoldableButton;

// Each click moves the targets' animators on to the next of the named flags.
class MutiStateController : public engine::Component {
 public:
  virtual void switchToNext();

  std::vector<Ref<SceneObject>> targets;
  Ref<HoldableButton> button;
  std::vector<std::string> States;
  int current = 0;

  void Start() override;
  static void Describe(engine::TypeInfo<MutiStateController>& type);

 private:
  void ShowState() const;
};

// Stays at a share of the way from the camera to the battle's main layer, scaled by that share.
class SubLayer : public engine::Component {
 public:
  float scalePercent = 0.5f;

  void Update() override;
  static void Describe(engine::TypeInfo<SubLayer>& type);
};

class TaskTab : public engine::Component {
 public:
  void ShowTab(Ref<SceneObject> grid);  // gives its own sprite and the page the state `IsAction`

  bool IsAction = false;

  static void Describe(engine::TypeInfo<TaskTab>& type);
};

class TabShow : public engine::Component {
 public:
  void Show(Ref<SceneObject> go);  // gives its parts and the page the state `IsActive`

  Ref<engine::Label> label1, label2;
  Ref<engine::Sprite> bg;
  bool IsActive = false;

  static void Describe(engine::TypeInfo<TabShow>& type);
};

// Two captions, of which the chosen one is black on its plate.
class SwitchButton : public engine::Component {
 public:
  void Switch();

  Ref<engine::Sprite> back_1, back_2;
  Ref<engine::Label> text_1, text_2;
  bool state = true;  // the first is chosen

  static void Describe(engine::TypeInfo<SwitchButton>& type);
};

// For testing templates: logs its touches.
class ToggleButton : public engine::Component, public engine::UiHandler {
 public:
  void OnClick() override;
  void OnPress(bool down) override;
};

}  // namespace Tolvane
