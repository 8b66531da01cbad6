#include "engine/types/TypeRegistry.h"
#include "ui/teams/hired/MyServantsInfoExpedition.h"
#include "ui/teams/hired/SelectActivityViewControl.h"
#include "ui/teams/hired/SelectExpeditionViewControl.h"
#include "ui/teams/hired/SelectedTeamItemInfo.h"
#include "ui/teams/hired/ServantSpecialInfo.h"
#include "ui/teams/hired/SetTeamPanelControl.h"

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
