// The dialog that closes the game: who is playing, ways to get help, and the question itself.
#pragma once

#include "engine/scene/Component.h"

namespace Tolvane {

class ButtonEx;

class QuitPanelBehaviour : public engine::Component {
 public:
  static inline Ref<QuitPanelBehaviour> current;

  static bool Show();  // false without its template
  static bool IsShown();

  void OpenConfirmPanel();
  void CloseConfirmPanel();
  void CloseQuit();
  void ClickNeedHelp();
  void ClickOrder();
  void ClickQuit();

  void Awake() override;
  void Start() override;
  static void Describe(engine::TypeInfo<QuitPanelBehaviour>& type);

  Ref<engine::Label> _name, _id;
  Ref<SceneObject> messageBox, confirmPanel;  // the first page and the question; one is shown
  Ref<ButtonEx> closeButton, quitButton, confirm, cannel, needHelp, order;

 private:
  void Back();  // one step, as the back key takes it
};

}  // namespace Tolvane
