// The window in which the player renames himself, for one rename item.
#pragma once

#include "features/profile/SettingWindow.h"

namespace Tolvane::Mirel::View::Panel {

class ChangeNameControl : public SettingWindow {
 public:
  void OnConfirm();

  Ref<ButtonEx> ConfirmBtn, CannelBtn;
  Ref<SceneObject> ItemWidget;  // takes the item's cell
  Ref<engine::Label> Number;
  Ref<engine::TextInput> input;

  void Awake() override;
  static void Describe(engine::TypeInfo<ChangeNameControl>& type);

 private:
  void Init() override;
};

}  // namespace Tolvane::Mirel::View::Panel
