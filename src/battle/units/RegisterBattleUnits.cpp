#include "battle/units/AgentEntity.h"
#include "battle/units/HeroEntity.h"
#include "battle/units/MonsterEntity.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterBattleUnits(engine::TypeRegistry& types) {
  types.Add<AgentEntity>();
  types.Add<unit::MonsterEntity>();
  types.Add<HeroEntity>();
}

}  // namespace Tolvane
