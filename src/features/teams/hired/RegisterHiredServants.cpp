#include "engine/types/TypeRegistry.h"
#include "features/teams/hired/MyServantsInfoExpedition.h"
#include "features/teams/hired/SelectActivityViewControl.h"
#include "features/teams/hired/SelectExpeditionViewControl.h"
#include "features/teams/hired/SelectedTeamItemInfo.h"
#include "features/teams/hired/ServantSpecialInfo.h"
#include "features/teams/hired/SetTeamPanelControl.h"

namespace Tolvane {

void RegisterHiredServants(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<MyServantsInfoExpedition>();
  types.Add<SelectActivityViewControl>();
  types.Add<SelectExpeditionViewControl>();
  types.Add<SelectedTeamItemInfo>();
  types.Add<ServantSpecialInfo>();
  types.Add<SetTeamPanelControl>();
}

}  // namespace Tolvane
