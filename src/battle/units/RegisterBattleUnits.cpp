#include "battle/units/BehaviourTree.h"
#include "battle/units/HeroEntity.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterBattleUnits(engine::TypeRegistry& types) {
  types.Add<BehaviourTree>();
  types.Add<HeroEntity>();
}

}  // namespace Tolvane
