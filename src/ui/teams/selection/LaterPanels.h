// The side panels and lists that the team screen creates on first use.
// Incomplete: they show no properties, bonuses, rosters or mercenaries, and send no request.
#pragma once

#include <span>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

class SelectProperty : public UIPanelBase {
 public:
  using Ids = std::span<const int64_t>;
  void SetInfo(Ids servants, Ids weapons, Ids rids) { OpenPanel(nullptr); }
};

class SelectActivityAdvance : public UIPanelBase {};
class SelectExpeditionViewControl : public UIPanelBase {};
class SelectActivityViewControl : public UIPanelBase {};

class HireMercenaryView : public engine::Component {
 public:
  void ExecuteFreshCanHireList() {}
};

}  // namespace Tolvane::Mirel::View::Panel
