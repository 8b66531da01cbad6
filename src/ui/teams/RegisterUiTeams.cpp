#include "engine/types/TypeRegistry.h"
#include "ui/teams/AfterBattleMain.h"
#include "ui/teams/SUT_Item.h"
#include "ui/teams/SettlementUI.h"

namespace Tolvane {

void RegisterUiTeams(engine::TypeRegistry& types) {
  types.Add<AfterBattleMain>();
  types.Add<AfterBattleMainQuest>();
  types.Add<AfterBattleQuestItem>();
  types.Add<Mirel::View::Panel::SettlementUI>();
  types.Add<Mirel::View::Panel::SUT_Item>();
}

}  // namespace Tolvane
