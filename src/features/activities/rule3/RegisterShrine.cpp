#include "engine/types/TypeRegistry.h"
#include "features/activities/activityplay/ActivityPlayRuleViews.h"
#include "features/activities/rule3/AGP_Cells.h"
#include "features/activities/rule3/ActivityGamePanel.h"

namespace Tolvane {

void RegisterShrine(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<AGP_Buff>();
  types.Add<AGP_HardLevel>();
  types.Add<AGP_LevelButton>();
  types.Add<ActivityGamePanel>();
  types.Add<ActivityPlaySystemManagerView>();
}

}  // namespace Tolvane
