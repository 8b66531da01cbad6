// The window in which the player chooses his title.
#pragma once

#include "features/profile/SettingWindow.h"

namespace Tolvane::Mirel::View::Panel {

class ChangeTitleControl : public SettingWindow {
 public:
  static inline Ref<ChangeTitleControl> current;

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
  void Init() override;

  Ref<SceneObject> titleItem_;
};

}  // namespace Tolvane::Mirel::View::Panel
