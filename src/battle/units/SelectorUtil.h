// Decides which units or points a skill acts on.
#pragma once

#include <cstdint>
#include <span>

#include "battle/skills/targets/Target.h"
#include "battle/units/EntityPool.h"

namespace Tolvane {

class Skill;

// Integer arguments come from scripts and tables: distances in centimetres, angles in degrees. Floats are metres.
struct SelectorUtil {
  // Types of release targets.
  static constexpr int TYPE_TARGET_CURRENT = 1;
  static constexpr int TYPE_TARGET_SELF = 2;
  static constexpr int TYPE_TARGET_MASTER = 3;
  static constexpr int TYPE_TARGET_MASTER_TARGET = 4;
  static constexpr int TYPE_TARGET_EVENT_TARGET = 5;
  static constexpr int TYPE_TARGET_SUMMON = 6;
  static constexpr int TYPE_TARGET_HERO = 7;
  static constexpr int TYPE_TARGET_FOLLOW = 8;
  static constexpr int TYPE_TARGET_RANGE_NEAREST_SELF_TARGET = 10;
  static constexpr int TYPE_TARGET_RANGE_NEAREST_TARGET_TARGET = 11;
  static constexpr int TYPE_TARGET_RANGE_RANDOM_SELF_TARGET = 12;
  static constexpr int TYPE_TARGET_RANGE_RANDOM_CURRENT_TARGET = 13;
  static constexpr int TYPE_TARGET_RANGE_SELF_HEALTH_LEAST = 14;
  static constexpr int TYPE_TARGET_RANGE_SELF_NOBUFF = 15;
  static constexpr int TYPE_TARGET_POINT_CURRENT = 100;
  static constexpr int TYPE_TARGET_POINT_SELF = 101;
  static constexpr int TYPE_TARGET_POINT_RANGE_RANDOM_SELF = 102;
  static constexpr int TYPE_TARGET_POINT_RANGE_RANDOM_CURRENT = 103;
  static constexpr int TYPE_TARGET_POINT_SELF_DIRECTION = 104;
  static constexpr int TYPE_TARGET_POINT_SELF_BTWEEN_SERVANT = 105;

  // Types of effect ranges.
  static constexpr int TYPE_RANGE_SINGLE = 1;
  static constexpr int TYPE_RANGE_ALL = 2;
  static constexpr int TYPE_RANGE_CIRCLE = 3;
  static constexpr int TYPE_RANGE_SECTOR = 4;
  static constexpr int TYPE_RANGE_RECT = 5;
  static constexpr int TYPE_RANGE_RING = 6;
  static constexpr int TYPE_RANGE_EXCEPT = 7;
  static constexpr int TYPE_RANGE_SELF = 99;

  // Types of refinements, and whether a refinement adds or takes away the release target.
  static constexpr int TYPE_RANGE_SECOND_FILTER_ALL = 1;
  static constexpr int TYPE_RANGE_SECOND_FILTER_RANDOM = 2;
  static constexpr int TYPE_RANGE_SECOND_FILTER_TARGET = 3;
  static constexpr int TYPE_TARGET_SELECT_RELEASE_TARGET_YES = 1;
  static constexpr int TYPE_TARGET_SELECT_RELEASE_TARGET_NO = 2;

  // --- The three questions

  // Where a cast is aimed. Fills and returns `storage`, except that TYPE_TARGET_EVENT_TARGET returns the event target
  // itself when there is one.
  static Target& DoSelectReleaseTarget(Entity& self, const ReleaseTargetParam& rule, Target* eventTarget,
                                       Target& storage);
  static Target DoSelectReleaseTarget(Entity& self, const ReleaseTargetParam& rule,
                                      const Target* eventTarget = nullptr);  // always a copy

  // Whom the effect reaches. Adds them to the skill's effect target and returns that.
  static Target& DoSelectRangeEntity(Skill& skill, int type, int arg1, int arg2, int arg3, int arg4);

  // Which of these stay. Changes and returns `effect`.
  static Target& DoSelectRangeTargetsSecondery(Entity& self, const Target& release, Target& effect, int type, int arg1,
                                               int arg2, int arg3, int arg4, int arg5);

  // For a skill that aims at points, turns the units of `release` into their positions, the last one first.
  static Target& ConvertReleaseTargets(Target& release, int targetType);

  // --- Their parts. Lists named `out` are replaced and returned.

  static bool CanNotBeSelected(Ref<Entity> entity) { return !EntityPool::IsCanSelected(entity); }
  static Ref<Entity> SelectNearestTarget(float range, CampSelection side, Vec3 center, Ref<Entity> except);
  // Kind 1 compares shares of the maximum, any other hit points; `opposite` asks for the healthiest.
  static Ref<Entity> SelectLeastHealthTarget(int kind, int opposite, float range, CampSelection side, Vec3 center,
                                             std::span<const Ref<Entity>> except);
  static EntityList& SelectRangeAndCampRandomTargets(float range, CampSelection side, Vec3 center, int count,
                                                     bool canRepeat, std::span<const Ref<Entity>> except,
                                                     EntityList& out);
  // Without repeats the drawn units leave `list`. With them, a `singleLimit` other than 0 caps each unit's draws.
  static EntityList& SelectRandomTargets(EntityList& list, int count, bool canRepeat, int singleLimit, EntityList& out);
  static EntityList& GetSingleTargets(const EntityList& list, int limit, EntityList& out, int count);
  // Returns false when the release target has no unit or point to draw a circle around.
  static bool SelectInCircle(float radius, const Target& release, const EntityList& candidates, EntityList& out);
  static Ref<Entity> GetExceptOne(EntityList& list);  // takes one out at random; null when that cannot be chosen

  static Vec3 CreateRandomPointInCircle(Vec3 center, float range);   // really in the square around it
  static Vec3 CreateDistensPointInCircle(Vec3 center, float range);  // that far along +z or -z, up to 1 m aside
};

}  // namespace Tolvane
