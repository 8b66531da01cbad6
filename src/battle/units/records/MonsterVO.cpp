#include "battle/units/records/MonsterVO.h"

#include <ranges>

#include "battle/skills/SkillTPL.h"

namespace Tolvane {

std::vector<const SkillProperty*> MonsterVO::GetSkillProperties() const {
  std::vector<const SkillProperty*> properties;
  for (int64_t id : std::views::reverse(skillIds)) {
    if (const SkillTPL* skill = SkillTPLManager::GetInstance().GetSkillTPL(id)) properties.push_back(&skill->property);
  }
  return properties;
}

std::string MonsterVO::PoolKey() const { return fmt::format("{}-{}", ID, monsterType); }

}  // namespace Tolvane
