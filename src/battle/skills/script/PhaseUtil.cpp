/*
 * Resolves the numeric codes of script tags against a skill, a buff or a pair of units. The
 * caster's code is answered from the skill directly, while the two target codes go through
 * TargetOf, whose null result gives the lookups a common fallback for unknown codes. The direction
 * functions build on FeetOf and FacingOf, which turn a null unit into the zero vector. A
 * difference of two positions is returned unscaled, so its length is the distance between them.
 */
#include "battle/skills/script/PhaseUtil.h"

#include "battle/buffs/BuffEntity.h"
#include "battle/skills/ConstantBit.h"
#include "battle/skills/Skill.h"
#include "battle/units/Entity.h"

namespace Tolvane {
namespace {

using Code = ConstantBit;

// The pointer leads into the skill and must not outlive it. The caster has no Target, so callers
// handle that code first.
const Target* TargetOf(const Skill& skill, int type) {
  if (type == Code::TARGET_TYPE_RELEASE_TARGET) return &skill.releaseTarget;
  if (type == Code::TARGET_TYPE_EFFECT_TARGET) return &skill.effectTarget;
  return nullptr;
}

Vec3 FeetOf(Ref<Entity> unit) { return unit ? unit->feetPosition() : Vec3(0); }
Vec3 FacingOf(Ref<Entity> unit) { return unit ? unit->fixedForward() : Vec3(0); }

}  // namespace

Ref<Entity> PhaseUtil::FindTarget(const Skill& skill, int type) {
  if (type == Code::TARGET_TYPE_RELEASER) return skill.entity;
  const Target* target = TargetOf(skill, type);
  return target ? target->GetSingleTarget() : nullptr;
}

Vec3 PhaseUtil::FindFeetPosition(const Skill& skill, int type) {
  if (type == Code::TARGET_TYPE_RELEASER) return FeetOf(skill.entity);
  const Target* target = TargetOf(skill, type);
  return target ? target->GetTargetFeetPosition() : Vec3(0);
}

EntityList PhaseUtil::GetEntityListByType(const Skill& skill, int type) {
  if (type == Code::TARGET_TYPE_RELEASER) return {skill.entity};
  const Target* target = TargetOf(skill, type);
  // The list is returned as a copy, so changing it leaves the target's own entries alone.
  return target ? target->entities : EntityList();
}

EntityList PhaseUtil::GetEntityListByTypeFromBuff(const BuffEntity& buff, int type) {
  // Buff scripts have a numbering of their own: 2 is the buff's source here, but the release
  // target in a skill.
  constexpr int kCarrier = 1, kSource = 2;
  if (type == kCarrier) return {buff.entity};
  if (type == kSource) return {buff.source};
  return {};
}

Vec3 PhaseUtil::GetDirectionByType(int type, Ref<Entity> source, Ref<Entity> target) {
  switch (type) {
    case Code::DIRECTION_TYPE_RELEASER:
      return FacingOf(source);
    // Both target codes give the same result, because the caller has already chosen the unit that
    // it passes as `target`.
    case Code::DIRECTION_TYPE_RELEASE_TARGET:
    case Code::DIRECTION_TYPE_EFFECT_TARGET:
      return FacingOf(target);
    case Code::DIRECTION_TYPE_LINE_TO_RELEASE_TARGET:
    case Code::DIRECTION_TYPE_LINE_TO_EFFECT_TARGET:
      // Both units are required: with one missing, FeetOf would give zero for it and the
      // difference would be a bare position. A source at (3,0,4) and a target at (10,0,4) give
      // (7,0,0).
      return source && target ? FeetOf(target) - FeetOf(source) : Vec3(0);
    default:
      return Vec3(0);
  }
}

Vec3 PhaseUtil::GetDirectionByType2(int type, const Skill& skill) {
  Vec3 caster = FeetOf(skill.entity);
  Vec3 release = skill.releaseTarget.GetTargetFeetPosition();
  Ref<Entity> current = skill.currentEffectTarget;
  switch (type) {
    case Code::DIRECTION_TYPE_RELEASER:
      return FacingOf(skill.entity);
    case Code::DIRECTION_TYPE_RELEASE_TARGET:
      return release;
    case Code::DIRECTION_TYPE_EFFECT_TARGET:
      return FeetOf(current);
    case Code::DIRECTION_TYPE_LINE_TO_RELEASE_TARGET:
      // The reverse of what GetDirectionByType gives for this code. With the caster at (5,0,0) and
      // the target at (2,0,0) this is (3,0,0), there it is (-3,0,0).
      return caster - release;
    case Code::DIRECTION_TYPE_LINE_TO_EFFECT_TARGET:
      return current ? caster - FeetOf(current) : Vec3(0);
    case Code::DIRECTION_TYPE_RELEASE_TO_EFFECT_TARGET:
      return current ? release - FeetOf(current) : Vec3(0);
    default:
      return Vec3(0);
  }
}

Ref<SceneObject> PhaseUtil::GetFirstNotActiveTransform(const SceneObject& root, const std::string& stem, int start,
                                                       int max) {
  for (int number = start;; ++number) {
    Ref<SceneObject> child = root.FindChild(stem + std::to_string(number));
    // Also returns the null child at a gap. If children 1 and 2 are active and 3 does not exist,
    // the search ends at 3 even when `max` is 10.
    if (!child || !child->ActiveSelf()) return child;
    // Tested after the child, so `start` itself is tried even if it lies above `max`.
    if (number >= max) return nullptr;
  }
}

}  // namespace Tolvane
