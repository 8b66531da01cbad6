// The window in which the player renames himself, for one rename item.
#pragma once

#include "ui/framework/panels/UIPanelBase.h"

namespace engine {
class Label;
class TextInput;
}  // namespace engine

namespace Tolvane::Mirel::View::Panel {

class ChangeNameControl : public UIPanelBase {
 public:
  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override;
  void CloseNow() { ClosePanel({}); }
  void Init();
  void OnConfirm();

  Ref<ButtonEx> ConfirmBtn, CannelBtn;
  Ref<SceneObject> ItemWidget;  // takes the item's cell
  Ref<engine::Label> Number;
  Ref<engine::TextInput> input;

  void Awake() override;
  static void Describe(engine::TypeInfo<ChangeNameControl>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
