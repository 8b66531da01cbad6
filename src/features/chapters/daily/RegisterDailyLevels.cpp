#include "engine/types/TypeRegistry.h"
#include "features/chapters/daily/CTLD_SelectWeaponPanel.h"
#include "features/chapters/daily/ClimbTowerLevelDetail.h"
#include "features/chapters/daily/DailyPanelControl.h"
#include "features/chapters/daily/TrialSelectLevel.h"

namespace Tolvane {

void RegisterDailyLevels(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<CTLD_LevelButton>();
  types.Add<CTLD_SelectWeaponPanel>();
  types.Add<CTLD_WeaponButton>();
  types.Add<CTLD_WeaponIcon>();
  types.Add<ClimbTowerLevelDetail>();
  types.Add<DailyItem>();
  types.Add<DailyPanelControl>();
  types.Add<TrialLevelItem>();
  types.Add<TrialSelectLevel>();
}

}  // namespace Tolvane
