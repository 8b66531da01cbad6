// The tip of a piece of equipment, which adds what it brings.
#pragma once

#include "ui/items/ResTips.h"

namespace Tolvane::Mirel::View::Panel {

class UIPanelSingleContainer;

class EquipTips : public ResTips {
 public:
  void OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) override;

  Ref<UIPanelSingleContainer> propValues;  // the child "Props" of the table

  void Awake() override;

 protected:
  void DrawPrice() override;
};

}  // namespace Tolvane::Mirel::View::Panel
