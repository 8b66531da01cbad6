// Turns the unit and direction codes of script tags (see ConstantBit) into units, positions and directions.
#pragma once

#include "battle/skills/targets/Target.h"

namespace Tolvane {

class BuffEntity;
class Skill;

// An unknown code or a missing unit gives null, an empty list or the zero vector.
struct PhaseUtil {
  // 1 the caster, 2 the release target, 3 the effect target.
  static Ref<Entity> FindTarget(const Skill& skill, int type);
  static Vec3 FindFeetPosition(const Skill& skill, int type);
  static EntityList GetEntityListByType(const Skill& skill, int type);  // as listed, dead units included
  // 1 the unit that carries the buff, 2 the buff's source.
  static EntityList GetEntityListByTypeFromBuff(const BuffEntity& buff, int type);

  // 1 the source's facing, 2 and 3 the target's facing, 4 and 5 from the source to the target.
  static Vec3 GetDirectionByType(int type, Ref<Entity> source, Ref<Entity> target);
  // 1 the caster's facing; 2 and 3 the position of the release target and of the current effect unit; 4 and 5 from
  // these to the caster; 6 from the current effect unit to the release target.
  static Vec3 GetDirectionByType2(int type, const Skill& skill);

  // The first switched-off one among the children `stem` + number of `root`, counting from `start` up to `max`.
  // A gap in the numbers ends the search.
  static Ref<SceneObject> GetFirstNotActiveTransform(const SceneObject& root, const std::string& stem, int start,
                                                     int max);
};

}  // namespace Tolvane
