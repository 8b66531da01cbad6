// The side panels and lists that the team screen creates on first use.
// Incomplete: they show no properties, bonuses, rosters or mercenaries, and send no request.
#pragma once

#include <span>

#include "features/servants/SetTeamPanelControl.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class SelectProperty : public UIPanelBase {
 public:
  using Ids = std::span<const int64_t>;
  void SetInfo(Ids servants, Ids weapons, Ids rids) { OpenPanel(nullptr); }
};

class SelectActivityAdvance : public UIPanelBase {};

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
