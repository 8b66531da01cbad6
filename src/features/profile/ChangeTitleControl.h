// The window in which the player chooses his title.
#pragma once

#include "ui/framework/panels/UIPanelBase.h"

namespace engine {
class Label;
class ScrollView;
class Sprite;
}  // namespace engine

namespace Tolvane::Mirel::View::Panel {

class ChangeTitleControl : public UIPanelBase {
 public:
  static inline Ref<ChangeTitleControl> current;

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  void CloseNow() { ClosePanel({}); }
  void SetCurrentSelectTitle(int64_t id, bool unLock);  // for the entries
  void OnConfirm();

  Ref<engine::ScrollView> scroll;
  Ref<SceneObject> grid;
  Ref<ButtonEx> confirmBtn, closePanelBtn;
  Ref<engine::Label> titleDescText;
  Ref<engine::Sprite> titleActivityIcon;
  int64_t titleID = 0;  // the selected one

  void Awake() override;
  static void Describe(engine::TypeInfo<ChangeTitleControl>& type);

 private:
  void Init();

  Ref<SceneObject> titleItem;
};

}  // namespace Tolvane::Mirel::View::Panel
