#include "engine/types/TypeRegistry.h"
#include "features/activities/activityplay/ActivityPlayRuleViews.h"
#include "features/activities/rule1/AGMO_DetailPanel.h"
#include "features/activities/rule1/AGP_ResetPanel.h"
#include "features/activities/rule1/ActivityGameModeOne.h"
#include "features/activities/rule1/ActivityMultModeSlider.h"

namespace Tolvane {

void RegisterMaze(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<AGMO_LevelItem>();
  types.Add<AGMO_LevelItemDetail>();
  types.Add<AGMO_LevelProgressIcon>();
  types.Add<AGMO_NustrumItem>();
  types.Add<AGMO_NustrumItemDetail>();
  types.Add<AGMO_PropItem>();
  types.Add<AGMO_PropAddItem>();
  types.Add<AGMO_DetailPanel>();
  types.Add<AGP_ResetPanel>();
  types.Add<ActivityGameModeOne>();
  types.Add<ActivityMultModeSlider>();
  types.Add<ActivityPlayAttributeView>();
  types.Add<ActivityPlaySystemManagerRule1View>();
}

}  // namespace Tolvane
