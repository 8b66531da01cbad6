#include "battle/units/BehaviourTree.h"
#include "battle/units/HeroEntity.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterBattleUnits(engine::TypeRegistry& types) {
  types.Add<BehaviourTree>("Tolvane.BehaviourTree");
  types.Add<HeroEntity>("Tolvane.HeroEntity");
}

}  // namespace Tolvane
