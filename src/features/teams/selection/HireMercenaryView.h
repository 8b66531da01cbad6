// Through this view team selection hires servants of the guild, and hears what has come of that.
#pragma once

#include "features/guild/mercenaries/GuildMercenaryManager.h"

namespace Tolvane::Mirel::View::Panel {

class HireMercenaryView : public GuildMercenaryManagerViewBase {
 public:
  static void Describe(engine::TypeInfo<HireMercenaryView>&) {}

 private:
  void Bind(GuildMercenaryManagerViewModel& vm) override;
  void FinishFreshCanHireListExecuted();
  void FinishSelectBattleGroupExecuted();
  void FinishHireMercenaryExecuted();
};

}  // namespace Tolvane::Mirel::View::Panel
