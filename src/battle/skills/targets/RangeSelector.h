// The shapes of area skills, and the choice of one unit among several.
#pragma once

#include "battle/skills/targets/Target.h"

namespace Tolvane {

// Distances are taken in 3D, to a unit's feet unless noted. Results keep the order of `list`; destroyed units are
// skipped.
struct RangeSelector {
  // A unit on the edge of a circle or ring is outside.
  static EntityList SelectInCircle(const EntityList& list, Vec3 origin, float radius, Ref<Entity> except = {});
  static EntityList SelectInRing(const EntityList& list, Vec3 origin, float innerRadius, float outerRadius);
  // `origin` is the middle of the near edge, `focus` the unit vector along `height`. The edges are inside.
  static EntityList SelectInRect(const EntityList& list, Vec3 origin, Vec3 focus, float width, float height);
  // `angle` is half the opening; a radius of 0 has no limit. The edges are inside.
  static EntityList SelecteInSector(const EntityList& list, Vec3 originPosition, Vec3 focus, float angle, float radius);

  // By centre position. Of equally near units the last one wins.
  static Ref<Entity> SelectMinDistanceEntity(const EntityList& list, Vec3 center);
  static Ref<Entity> SelectMinDistanceEntityBetweenTwo(Ref<Entity> entity1, Ref<Entity> entity2, Vec3 center);
  // Type 1 compares the share of hit points left, any other type the hit points. With `opp` 0 the least wins (of equals
  // the last), otherwise the most (of equals the first).
  static Ref<Entity> SelectLeastHealthEntity(const EntityList& list, int type, int opp);
  static Ref<Entity> SelectLeastHealthEntityBetweenTwo(Ref<Entity> entity1, Ref<Entity> entity2, int type, int opp);

  static bool IsInCircle(Vec3 target, Vec3 center, float radius);
  static bool IsTwoCircleCross(Vec3 center1, float radius1, Vec3 center2, float radius2);
  static bool isOneCircleInOtherCirlce(Vec3 center1, float radius1, Vec3 center2, float radius2);
  static EntityList& CombinSelection(EntityList& list, const EntityList& list2);  // appends, duplicates included
};

// The same shapes for single points.
struct GraphUtils {
  static bool IsInSector(Vec3 origin, Vec3 focus, float width, float radius, Vec3 target);  // width: half the opening
  static bool IsInRect(Vec3 origin, Vec3 focus, float width, float height, Vec3 targetPos);
  static bool IsInCircle(Vec3 origin, float radius, Vec3 target);
  static bool IsInRange(const Entity& target1, const Entity& target2, float radius);
};

}  // namespace Tolvane
