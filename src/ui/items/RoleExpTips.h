// The tip of the player's experience, which also tells his level.
#pragma once

#include "ui/items/ResTips.h"

namespace Tolvane::Mirel::View::Panel {

class RoleExpTips : public ResTips {
 public:
  void OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) override;

  Ref<engine::Label> levelLabel, limitExpLabel;

  static void Describe(engine::TypeInfo<RoleExpTips>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
