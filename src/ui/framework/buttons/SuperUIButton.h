// Reports the clicks, presses and hovers of a control to its code-built window, by the control's name.
#pragma once

#include <string>
#include <string_view>

#include "engine/ui/UiEvents.h"

namespace Tolvane {

class ButtonEx;

// It reads the name when the event comes, so a renamed copy of a control reports itself.
class SuperUIButton : public engine::Component, public engine::UiHandler {
 public:
  // "btnItem_3" and "MouseDown" give "btnItemMouseDown_3".
  static std::string ListenerName(const SceneObject& control, std::string_view event);

  Ref<SceneObject> superObject;  // the window
  Ref<ButtonEx> btnEx;           // by which a lesson recognises the control

  void OnClick() override { Report(""); }
  void OnPress(bool down) override { Report(down ? "MouseDown" : "MouseUp"); }
  void OnHover(bool over) override { Report(over ? "MouseHover" : "MouseOut"); }
  static void Describe(engine::TypeInfo<SuperUIButton>& type);

 private:
  bool IsHeldByLesson() const;
  void Report(std::string_view event);
};

}  // namespace Tolvane
