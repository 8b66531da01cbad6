// The lists of servants for the expedition and the activity, which the team screen creates on first use.
// Incomplete: they show no rosters or mercenaries, and send no request.
#pragma once

#include "features/servants/SetTeamPanelControl.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class SelectExpeditionViewControl : public UIPanelBase {
 public:
  static inline Ref<SelectExpeditionViewControl> current;

  Ref<SetTeamPanelControl> team;
  Ref<SceneObject> NoGuildView;
};

class SelectActivityViewControl : public UIPanelBase {
 public:
  static inline Ref<SelectActivityViewControl> current;
  void OpenSelectMercenaryView(bool _isFresh) {}

  std::vector<Data::Entity::MercenaryServant> mercenaryServants;  // whom the player would like to hire
};

}  // namespace Tolvane::Mirel::View::Panel
