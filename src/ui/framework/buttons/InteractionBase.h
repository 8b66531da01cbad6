// The base of controls that show and hide a panel.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class InteractionBase : public engine::Component {
 public:
  Ref<SceneObject> controlPanel;
  Ref<UIPanelSingle> panelSingle;  // that of controlPanel; found on demand

  static void Describe(engine::TypeInfo<InteractionBase>& type) { OPTIONALS(controlPanel, panelSingle); }
};

}  // namespace Tolvane::Mirel::View::Panel
