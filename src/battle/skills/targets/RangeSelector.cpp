/*
 * Tests points against circles, rings, rectangles and sectors, and picks one unit of a list by
 * distance or health. The list functions hand a test on the feet position to SelectByFeet, which
 * copies the matching units into a new list. The single choices go through SelectBest, which
 * compares the units pair by pair with the matching BetweenTwo function. Nothing is stored between
 * calls, and the input lists stay as they are except in CombinSelection.
 */
#include "battle/skills/targets/RangeSelector.h"

#include <glm/geometric.hpp>
#include <ranges>

#include "battle/skills/PropertiesVO.h"
#include "battle/units/Entity.h"

namespace Tolvane {
namespace {

float SquaredDistance(Vec3 a, Vec3 b) { return glm::dot(a - b, a - b); }

// The units whose feet pass the test.
EntityList SelectByFeet(const EntityList& list, auto isInside) {
  EntityList inside;
  for (const Ref<Entity>& unit : list) {
    if (unit && isInside(unit->feetPosition())) inside.push_back(unit);
  }
  return inside;
}

// Walks from the last unit to the first; `choose(candidate, best)` returns the one that goes on.
Ref<Entity> SelectBest(const EntityList& list, auto choose) {
  Ref<Entity> best;
  for (const Ref<Entity>& unit : list | std::views::reverse) {
    // The first unit found becomes the best without a comparison, so `choose` gets two existing
    // units. An empty list gives a null reference.
    if (unit) best = best ? choose(unit, best) : unit;
  }
  return best;
}

float HealthOf(Entity& unit, int type) {
  constexpr int kShareOfMaximum = 1;
  const PropertiesVO* attributes = unit.GetProperty();
  // A unit without attributes counts as having no health, so it tends to win when the least is
  // wanted.
  if (!attributes) return 0;
  return type == kShareOfMaximum ? attributes->HP / attributes->BHP.GetValue() : attributes->HP;
}

}  // namespace

EntityList RangeSelector::SelectInCircle(const EntityList& list, Vec3 origin, float radius, Ref<Entity> except) {
  EntityList inside = SelectByFeet(list, [&](Vec3 feet) { return IsInCircle(feet, origin, radius); });
  // The exclusion runs after the shape test and goes by IsEquals, not by comparing references.
  if (except) std::erase_if(inside, [&](const Ref<Entity>& unit) { return except->IsEquals(unit); });
  return inside;
}

EntityList RangeSelector::SelectInRing(const EntityList& list, Vec3 origin, float innerRadius, float outerRadius) {
  return SelectByFeet(list, [&](Vec3 feet) {
    float distance = glm::distance(feet, origin);
    return innerRadius < distance && distance < outerRadius;
  });
}

EntityList RangeSelector::SelectInRect(const EntityList& list, Vec3 origin, Vec3 focus, float width, float height) {
  return SelectByFeet(list, [&](Vec3 feet) { return GraphUtils::IsInRect(origin, focus, width, height, feet); });
}

EntityList RangeSelector::SelecteInSector(const EntityList& list, Vec3 originPosition, Vec3 focus, float angle,
                                          float radius) {
  return SelectByFeet(list, [&](Vec3 feet) {
    bool isInReach = radius == 0 || glm::distance(feet, originPosition) <= radius;
    return isInReach && engine::Angle(feet - originPosition, focus) <= angle;
  });
}

Ref<Entity> RangeSelector::SelectMinDistanceEntity(const EntityList& list, Vec3 center) {
  return SelectBest(list, [&](auto unit, auto best) { return SelectMinDistanceEntityBetweenTwo(unit, best, center); });
}

Ref<Entity> RangeSelector::SelectMinDistanceEntityBetweenTwo(Ref<Entity> entity1, Ref<Entity> entity2, Vec3 center) {
  bool isNearer =
      SquaredDistance(entity1->centerPosition(), center) < SquaredDistance(entity2->centerPosition(), center);
  // On a tie entity2 is returned. SelectBest passes the best so far as entity2, which stands later
  // in the list. Both must exist.
  return isNearer ? entity1 : entity2;
}

Ref<Entity> RangeSelector::SelectLeastHealthEntity(const EntityList& list, int type, int opp) {
  return SelectBest(list,
                    [&](auto unit, auto best) { return SelectLeastHealthEntityBetweenTwo(unit, best, type, opp); });
}

Ref<Entity> RangeSelector::SelectLeastHealthEntityBetweenTwo(Ref<Entity> entity1, Ref<Entity> entity2, int type,
                                                             int opp) {
  bool hasLess = HealthOf(*entity1, type) < HealthOf(*entity2, type);
  bool wantsLeast = opp == 0;
  // With health 30 against 50, hasLess is true: `opp` 0 returns entity1, any other value entity2.
  // Equal health makes hasLess false, so `opp` 0 keeps entity2 and the others take entity1.
  return hasLess == wantsLeast ? entity1 : entity2;
}

bool RangeSelector::IsInCircle(Vec3 target, Vec3 center, float radius) {
  return glm::distance(target, center) < radius;
}

bool RangeSelector::IsTwoCircleCross(Vec3 center1, float radius1, Vec3 center2, float radius2) {
  return IsInCircle(center1, center2, radius1 + radius2);
}

bool RangeSelector::isOneCircleInOtherCirlce(Vec3 center1, float radius1, Vec3 center2, float radius2) {
  // Either circle may be the inner one. Radii 1 and 4 need centres less than 3 apart; equal radii
  // give false even for the same centre.
  return IsInCircle(center1, center2, std::abs(radius2 - radius1));
}

EntityList& RangeSelector::CombinSelection(EntityList& list, const EntityList& list2) {
  // `list2` must be another object than `list`, since a vector cannot insert a range of itself.
  list.insert(list.end(), list2.begin(), list2.end());
  return list;
}

bool GraphUtils::IsInSector(Vec3 origin, Vec3 focus, float width, float radius, Vec3 target) {
  // Unlike in SelecteInSector, a radius of 0 is a real limit here.
  return engine::Angle(target - origin, focus) <= width && SquaredDistance(target, origin) <= radius * radius;
}

bool GraphUtils::IsInRect(Vec3 origin, Vec3 focus, float width, float height, Vec3 targetPos) {
  float along = glm::dot(targetPos - origin, focus);
  // Pythagoras gives the squared distance from the middle line, which holds only for a `focus` of
  // length 1. With focus (0, 0, 1) and an offset of (3, 0, 4), along is 4 and asideSquared 25 - 16
  // = 9, just inside a width of 6.
  float asideSquared = SquaredDistance(targetPos, origin) - along * along;
  return along >= 0 && along <= height && asideSquared <= width * width / 4;
}

bool GraphUtils::IsInCircle(Vec3 origin, float radius, Vec3 target) {
  return SquaredDistance(target, origin) < radius * radius;
}

bool GraphUtils::IsInRange(const Entity& target1, const Entity& target2, float radius) {
  return IsInCircle(target1.feetPosition(), radius, target2.feetPosition());
}

}  // namespace Tolvane
