#include "engine/types/TypeRegistry.h"
#include "features/activities/settlement/ActivityAwards.h"
#include "features/activities/settlement/ActivitySettlement.h"

namespace Tolvane {

void RegisterActivitySettlement(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<ActivityAwardPanel>();
  types.Add<ActivitySettlement>();
  types.Add<AP1_SettlementPanel>();
  types.Add<AP3_SettlementPanel>();
  types.Add<AP4_SettlementPanel>();
  types.Add<AP5_SettlementPanel>();
  types.Add<AP5_SettlementItem>();
  types.Add<AP5_SettlementOtherInfoItem>();
  types.Add<AP3_AwardPanel>();
  types.Add<AP4_AwardPanel>();
  types.Add<AP5_AwardPanel>();
}

}  // namespace Tolvane
