#include "engine/types/TypeRegistry.h"
#include "features/activities/hub/AP5_Billboard.h"
#include "features/activities/hub/ActivePlayModePanel.h"
#include "features/activities/hub/ActivityBillboardPanel.h"
#include "features/activities/hub/ActivityMaterialPanel.h"

namespace Tolvane {

void RegisterActivityHub(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<AGBP_Item>();
  types.Add<AMP_Item>();
  types.Add<AP5_BillboardAward>();
  types.Add<AP5_BillboardAwardItem>();
  types.Add<AP5_BillboardItem>();
  types.Add<ActivePlayModePanel>();
  types.Add<ActivityBillboardPanel>();
  types.Add<ActivityBillboardRankingDetailPanel>();
  types.Add<ActivityMaterialPanel>();
}

}  // namespace Tolvane
