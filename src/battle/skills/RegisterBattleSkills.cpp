#include "battle/skills/SkillTPL.h"
#include "battle/skills/targets/PushHelper.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterBattleSkills(engine::TypeRegistry& types) {
  types.Add<PushHelper>();
  types.Add<SkillTPLManager>();
}

}  // namespace Tolvane
