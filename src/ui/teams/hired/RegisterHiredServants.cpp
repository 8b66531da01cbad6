#include "engine/types/TypeRegistry.h"
#include "ui/teams/hired/MazeTeamControl.h"
#include "ui/teams/hired/MyServantsInfoExpedition.h"
#include "ui/teams/hired/ReadyFightingControl.h"
#include "ui/teams/hired/SelectActivityViewControl.h"
#include "ui/teams/hired/SelectExpeditionViewControl.h"
#include "ui/teams/hired/SelectMercenarySvControl.h"
#include "ui/teams/hired/SelectedTeamItemInfo.h"
#include "ui/teams/hired/ServantSpecialInfo.h"
#include "ui/teams/hired/SetTeamPanelControl.h"

namespace Tolvane {

void RegisterHiredServants(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  types.Add<ItemShow>();
  types.Add<MazeTeamControl>();
  types.Add<MyServantsInfo>();
  types.Add<MyServantsInfoExpedition>();
  types.Add<ReadyFightingControl>();
  types.Add<SelectActivityViewControl>();
  types.Add<SelectExpeditionViewControl>();
  types.Add<SelectMercenarySvControl>();
  types.Add<SelectedTeamItemInfo>();
  types.Add<ServantSpecialInfo>();
  types.Add<SetTeamPanelControl>();
  types.Add<SvSndRes>();
  types.Add<SynthesisEquipment>();
}

}  // namespace Tolvane
