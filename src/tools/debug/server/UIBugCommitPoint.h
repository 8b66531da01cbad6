// A button above every screen by which testers report a problem. It can be dragged along, and rests at the screen's
// edge.
#pragma once

#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

//   GUtilUISuper::show<UIBugCommitPoint>("UIBugCommitPoint");
class UIBugCommitPoint : public GUtilUISuper {
 public:
  void btnCenterMouseDown();
  void btnCenterMouseUp();  // after a short press it opens the report

  void showSendMsg();
  void btnCommit();
  void btnCancel();

  // Where the button comes to rest when it is let go, on a screen of that size.
  static Vec3 RestingPlace(Vec3 place, Vec2 screen);

  void animShow() override {}  // the report fades in by itself
  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<UIBugCommitPoint>& type);

 private:
  void CloseReport();

  Ref<SceneObject> btnCenter_, uiHelpBugCommit_;
  Ref<engine::TextInput> labelInfo_;
  Ref<engine::PopupList> labelTitlePopup_;
  bool isMouseDownBtnCenter_ = false;
  float btnCenterDownTime_ = 0;
  bool hasPaused_ = false;  // the battle; else another window holds it
};

}  // namespace Tolvane
