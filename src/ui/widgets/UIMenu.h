// A small pop-up menu. It unfolds downwards from where its caller puts it, or upwards near the screen's bottom.
#pragma once

#include <string>
#include <vector>

#include "core/GUtilListener.h"
#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

//   GUtilUISuper::close<UIMenu>();
//   if (Ref<UIMenu> menu = GUtilUISuper::show<UIMenu>("UIMenu")) {
//     menu->AddButton("Whisper", {this, &Chat::Whisper}, roleId);
//     menu->Owner()->SetPosition(line->Position());
//   }
class UIMenu : public GUtilUISuper {
 public:
  struct UIMenuButton {
    std::string name;
    FunctionListenerEvent eventHD;
    Value arg;  // the listener's eventArgs
  };

  void AddButton(std::string sName, FunctionListenerEvent sEventHD, Value sArg);  // in the frame in which it is shown

  void btnMenu(const std::vector<std::string>& sArgs);
  void btnClose() { animClose(); }
  Function BackAction() override { return {this, &UIMenu::btnClose}; }
  void animClose() override;

  void Start() override;
  static void Describe(engine::TypeInfo<UIMenu>& type);

 private:
  int Count() const { return static_cast<int>(entries_.size()); }
  int DistanceFromAnchor(int index) const { return isScaleY_ ? Count() - 1 - index : index; }
  void Unfold();

  std::vector<UIMenuButton> listButton_;
  std::vector<Ref<SceneObject>> entries_;
  Ref<SceneObject> viewBack_;
  bool isScaleY_ = false;  // it opens upwards
};

}  // namespace Tolvane
