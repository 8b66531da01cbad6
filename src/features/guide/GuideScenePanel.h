// The screen on which a new role spends the first part of the tutorial. It has no controls but the form for his name,
// so whom nothing leads on goes to the main screen.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class GuideScenePanel : public UIPanelSingle {
 public:
  static inline Ref<GuideScenePanel> current;

  static void ShowNewNamePanel();  // on the one that is open

  void OpenPanel(UIDataPtr data) override;
  Function BackAction() override { return {}; }

  Ref<SceneObject> newNameContainer;
  Ref<engine::TextInput> newNameInput;
  Ref<ButtonEx> newNameConfirmBtn;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<GuideScenePanel>& type);

 private:
  bool IsLedOn() const;
  void CheckName();
  void Confirm();
  void SyncGuide();
  static void ReportEntering();  // so that the next lesson of this screen starts

  std::string nickName_;
  int idleSteps_ = 0;
};

}  // namespace Tolvane::Mirel::View::Panel
