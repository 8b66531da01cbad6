#include "battle/fx/AniEvent.h"
#include "battle/fx/AnimatorController.h"
#include "battle/fx/MeshYYManager.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/AgentEntity.h"
#include "battle/units/Entity.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/Selecter.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterBattleUnits(engine::TypeRegistry& types) {
  types.Add<AgentEntity>();
  types.Add<unit::MonsterEntity>();
  types.AddEnum<PauseType>("PauseType", VALUES(PauseType, None, SkillAndButton, OnlyPauseButton));
  types.Add<ActionMngr>();
  types.Add<AniEvent>();
  types.Add<AniEventListener>();
  types.Add<AnimatorController>();
  types.Add<CharacterBase>();
  types.Add<Entity>();
  types.Add<EntityDouble>();
  types.Add<MeshYYManager>();
  types.Add<MonsterActionMngr>();
  types.Add<Selecter>();
}

}  // namespace Tolvane
