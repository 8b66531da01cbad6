#include "battle/units/SelectorUtil.h"

#include <algorithm>
#include <ranges>

#include "battle/buffs/BuffUtil.h"
#include "battle/skills/Skill.h"
#include "battle/skills/targets/RangeSelector.h"
#include "battle/units/GroundMath.h"
#include "battle/units/hero/HeroEntity.h"
#include "engine/base/Random.h"
#include "engine/core/Services.h"
#include "engine/physics/Collider.h"

namespace Tolvane {
namespace {

using S = SelectorUtil;
using Exceptions = std::span<const Ref<Entity>>;

constexpr int kMaxDraws = 1000;  // bounds what a broken count can cost
constexpr float kDefaultBodyRadius = 0.5f;

float Metres(int centimetres) { return static_cast<float>(centimetres) / 100; }
float WholeMetres(int centimetres) { return static_cast<float>(centimetres / 100); }

bool IsLiving(const Ref<Entity>& unit) { return unit && !unit->isDead(); }

void Add(Target& target, const Ref<Entity>& unit) {
  if (unit) target.entities.push_back(unit);
}

void AppendNew(EntityList& list, const Ref<Entity>& unit) {
  if (std::ranges::count(list, unit) == 0) list.push_back(unit);
}

size_t DrawIndex(const EntityList& list) { return engine::Random::Shared().Int(0, static_cast<int>(list.size())); }

Ref<Entity> TakeOut(EntityList& list, size_t index) {
  const Ref<Entity> taken = list[index];
  list.erase(list.begin() + static_cast<ptrdiff_t>(index));
  return taken;
}

float DrawSign() { return engine::Random::Shared().Int(0, 100) % 2 == 0 ? 1 : -1; }

// The units of a side. The list is reused: valid until the next call.
EntityList& CampUnits(CampSelection side) {
  struct Buffer {
    EntityList units;
  };
  return CampSelector::SelectCampEntities(side, engine::Services::Get<Buffer>().units);
}

EntityList& CampUnitsInRange(CampSelection side, Vec3 center, float range, Exceptions except) {
  EntityList& units = CampUnits(side);
  std::erase_if(units, [&](const Ref<Entity>& unit) {
    return !(glm::distance(unit->feetPosition(), center) < range) ||
           std::ranges::any_of(except, [&](const Ref<Entity>& other) { return unit->IsEquals(other); });
  });
  return units;
}

// --- Release targets

// One use of a rule by one unit.
class ReleaseSelection {
 public:
  ReleaseSelection(Entity& self, const ReleaseTargetParam& rule, Target& result)
      : self_(self), rule_(rule), result_(result), range_(WholeMetres(rule.arg1)) {}

  // Both return whether the rule's type is one of theirs.
  bool SelectUnits();
  bool SelectPoints();

 private:
  CampSelection Side() const {
    return CampSelector::GetCampTypeByRelation(&self_, static_cast<RelationJudgement>(rule_.arg4));
  }
  Exceptions Excluded(const Ref<Entity>& unit) const { return {&unit, rule_.arg5 == 0 ? 1u : 0u}; }
  int Count() const { return std::min(rule_.arg2, kMaxDraws); }

  void AddSummons();
  void AddNearest(const Ref<Entity>& around);
  void AddRandom(const Ref<Entity>& around, CampSelection side, Exceptions except);
  void AddRandomByBuff();
  void AddPointsAround(Vec3 center, bool scattered, bool atDistance);

  Entity& self_;
  const ReleaseTargetParam& rule_;
  Target& result_;
  const float range_;
};

bool ReleaseSelection::SelectUnits() {
  const Ref<Entity> self = &self_;
  const Ref<Entity> current = self_.currentTarget;
  const Ref<Entity> master = self_.Master();
  switch (rule_.type) {
    case S::TYPE_TARGET_CURRENT:
      if (rule_.arg1 != 0 || self_.isTargetValid()) Add(result_, current);
      return true;
    case S::TYPE_TARGET_SELF:
      Add(result_, self);
      return true;
    case S::TYPE_TARGET_MASTER:
      if (!S::CanNotBeSelected(master)) Add(result_, master);
      return true;
    case S::TYPE_TARGET_MASTER_TARGET:
      if (self_.IsAgent() && !S::CanNotBeSelected(master)) Add(result_, master->currentTarget);
      return true;
    case S::TYPE_TARGET_SUMMON:
      AddSummons();
      return true;
    case S::TYPE_TARGET_HERO:
      Add(result_, HeroEntity::instance);
      return true;
    case S::TYPE_TARGET_FOLLOW:
      Add(result_, self_.GetFollowTarget());
      return true;
    case S::TYPE_TARGET_RANGE_NEAREST_SELF_TARGET:
      AddNearest(self);
      return true;
    case S::TYPE_TARGET_RANGE_NEAREST_TARGET_TARGET:
      if (IsLiving(current)) AddNearest(current);
      return true;
    case S::TYPE_TARGET_RANGE_RANDOM_SELF_TARGET:
      AddRandom(self, Side(), Excluded(self));
      return true;
    case S::TYPE_TARGET_RANGE_RANDOM_CURRENT_TARGET:
      AddRandom(current, Side(), Excluded(current));
      return true;
    case S::TYPE_TARGET_RANGE_SELF_HEALTH_LEAST:  // the one type whose range is given in metres
      Add(result_, S::SelectLeastHealthTarget(rule_.arg2, rule_.arg3, static_cast<float>(rule_.arg1), Side(),
                                              self_.feetPosition(), Excluded(self)));
      return true;
    case S::TYPE_TARGET_RANGE_SELF_NOBUFF:
      AddRandomByBuff();
      return true;
    default:
      return false;
  }
}

bool ReleaseSelection::SelectPoints() {
  const Ref<Entity> current = self_.currentTarget;
  switch (rule_.type) {
    case S::TYPE_TARGET_POINT_CURRENT:
      if (IsLiving(current)) result_.points.push_back(current->centerPosition());
      return true;
    case S::TYPE_TARGET_POINT_SELF:
      result_.points.push_back(self_.feetPosition());
      return true;
    case S::TYPE_TARGET_POINT_RANGE_RANDOM_SELF:
      AddPointsAround(self_.feetPosition(), rule_.arg4 == 0, rule_.arg4 != 0);
      return true;
    case S::TYPE_TARGET_POINT_RANGE_RANDOM_CURRENT:
      if (IsLiving(current)) AddPointsAround(current->feetPosition(), rule_.arg4 == 0, true);
      return true;
    case S::TYPE_TARGET_POINT_SELF_DIRECTION:
      result_.points.push_back(self_.feetPosition() + self_.fixedForward() * range_);
      return true;
    default:
      return rule_.type == S::TYPE_TARGET_POINT_SELF_BTWEEN_SERVANT;
  }
}

void ReleaseSelection::AddSummons() {
  const Ref<Entity> summoner = self_.IsAgent() ? self_.Master() : &self_;
  for (const Ref<Entity>& summon : EntityPool::GetInstance().GetItemSummon(summoner)) {
    if (rule_.arg5 == 0 || summon->GetID() == rule_.arg5) Add(result_, summon);
  }
}

void ReleaseSelection::AddNearest(const Ref<Entity>& around) {
  if (around) Add(result_, S::SelectNearestTarget(range_, Side(), around->feetPosition(), around));
}

void ReleaseSelection::AddRandom(const Ref<Entity>& around, CampSelection side, Exceptions except) {
  if (!around) return;
  S::SelectRangeAndCampRandomTargets(range_, side, around->feetPosition(), Count(), rule_.arg3 != 0, except,
                                     result_.entities);
}

// Argument 4: 1 keeps the units that carry the buff, 0 those that do not, anything else all.
void ReleaseSelection::AddRandomByBuff() {
  EntityList unwanted;
  for (const Ref<Entity>& unit : CampUnits(CampSelection::All)) {
    const bool hasBuff = BuffUtil::GetBuff(rule_.arg5, *unit) != nullptr;
    if (rule_.arg4 == (hasBuff ? 0 : 1)) unwanted.push_back(unit);
  }
  AddRandom(&self_, CampSelection::All, unwanted);
}

void ReleaseSelection::AddPointsAround(Vec3 center, bool scattered, bool atDistance) {
  for (int i = 0; i < Count(); ++i) {
    if (scattered) result_.points.push_back(S::CreateRandomPointInCircle(center, range_));
    if (atDistance) result_.points.push_back(S::CreateDistensPointInCircle(center, range_));
  }
}

// --- Effect ranges

struct RangeArgs {
  int arg1;
  int arg2;
  int arg3;
  int arg4;
};

// The release units that touch a circle at the far end of the skill's reach.
EntityList InReachOfBlow(const Skill& skill, float probeRadius) {
  const Vec3 probe = skill.entity->feetPosition() + skill.entity->fixedForward() * skill.property.distanceMax;
  EntityList reached;
  for (const Ref<Entity>& unit : skill.releaseTarget.entities | std::views::reverse) {
    if (!unit) continue;
    const auto capsule = unit->Owner()->Get<engine::CapsuleCollider>();
    const float bodyRadius = capsule ? capsule->Radius() : kDefaultBodyRadius;
    if (RangeSelector::IsTwoCircleCross(unit->feetPosition(), bodyRadius, probe, probeRadius)) reached.push_back(unit);
  }
  return reached;
}

EntityList InSector(const Entity& caster, const RangeArgs& args) {
  const Vec3 focus = Turned(caster.fixedForward(), static_cast<float>(args.arg3));
  return RangeSelector::SelecteInSector(CampUnits(CampSelection::All), caster.feetPosition(), focus,
                                        static_cast<float>(args.arg2) / 2, Metres(args.arg1));
}

EntityList InRect(const Entity& caster, const Target& release, const RangeArgs& args) {
  const Vec3 focus = Turned(caster.fixedForward(), static_cast<float>(args.arg4));
  const float length = Metres(args.arg2);
  const bool isCentredOnTarget = args.arg3 == 1;
  const Vec3 origin =
      isCentredOnTarget ? release.GetTargetFeetPosition() - focus * (length / 2) : caster.feetPosition();
  return RangeSelector::SelectInRect(CampUnits(CampSelection::All), origin, focus, Metres(args.arg1), length);
}

// No list, as opposed to an empty one, leaves the effect target as it is, its type included.
std::optional<EntityList> UnitsInRange(Skill& skill, int type, const RangeArgs& args) {
  Target& release = skill.releaseTarget;
  switch (type) {
    case S::TYPE_RANGE_SELF:
      return EntityList{skill.entity};
    case S::TYPE_RANGE_SINGLE:
      return InReachOfBlow(skill, Metres(args.arg1));
    case S::TYPE_RANGE_ALL:
      return CampUnits(CampSelection::All);
    case S::TYPE_RANGE_CIRCLE:
      if (EntityList units; S::SelectInCircle(Metres(args.arg1), release, CampUnits(CampSelection::All), units))
        return units;
      return std::nullopt;
    case S::TYPE_RANGE_SECTOR:
      return InSector(*skill.entity, args);
    case S::TYPE_RANGE_RECT:
      return InRect(*skill.entity, release, args);
    case S::TYPE_RANGE_RING:
      return RangeSelector::SelectInRing(CampUnits(CampSelection::All), release.GetTargetCenterPosition(),
                                         Metres(args.arg1), Metres(args.arg2));
    case S::TYPE_RANGE_EXCEPT:
      if (const Ref<Entity> drawn = S::GetExceptOne(release.entities)) return EntityList{drawn};
      return std::nullopt;
    default:
      return std::nullopt;
  }
}

// A unit that was drawn twice counts twice, but not one that an earlier range has found already.
Target& Append(Target& effect, const Target& release) {
  effect.type = release.type;
  const EntityList earlier = effect.entities;
  std::ranges::copy_if(release.entities, std::back_inserter(effect.entities),
                       [&](const Ref<Entity>& unit) { return unit && std::ranges::count(earlier, unit) == 0; });
  effect.points.insert(effect.points.end(), release.points.begin(), release.points.end());
  return effect;
}

// Entry `number`, counted from 1, as a list; empty when there is none.
template <class T>
std::vector<T> OnlyEntry(const std::vector<T>& list, int number) {
  if (number < 1 || number > std::ssize(list)) return {};
  return {list[number - 1]};
}

}  // namespace

Target& SelectorUtil::DoSelectReleaseTarget(Entity& self, const ReleaseTargetParam& rule, Target* eventTarget,
                                            Target& storage) {
  if (rule.type == TYPE_TARGET_EVENT_TARGET && eventTarget) return *eventTarget;
  storage.Clear();
  ReleaseSelection selection(self, rule, storage);
  storage.type = selection.SelectUnits() ? Target::TYPE_ENTITY : selection.SelectPoints() ? Target::TYPE_POINT : 0;
  return storage;
}

Target SelectorUtil::DoSelectReleaseTarget(Entity& self, const ReleaseTargetParam& rule, const Target* eventTarget) {
  if (rule.type == TYPE_TARGET_EVENT_TARGET && eventTarget) return *eventTarget;
  Target result;
  DoSelectReleaseTarget(self, rule, nullptr, result);
  return result;
}

Target& SelectorUtil::DoSelectRangeEntity(Skill& skill, int type, int arg1, int arg2, int arg3, int arg4) {
  Target& effect = skill.effectTarget;
  const bool checksReach =
      skill.releaseTarget.HoldsUnits() && arg1 != 0 && skill.property.distanceType != Skill::DISTANCE_CHECK_NULL;
  if (type == TYPE_RANGE_SINGLE && !checksReach) return Append(effect, skill.releaseTarget);
  if (!skill.entity.GetHandle().Reachable()) return effect;

  const std::optional<EntityList> found = UnitsInRange(skill, type, {arg1, arg2, arg3, arg4});
  if (!found) return effect;
  for (const Ref<Entity>& unit : std::exchange(effect.entities, {})) AppendNew(effect.entities, unit);
  for (const Ref<Entity>& unit : *found) AppendNew(effect.entities, unit);
  effect.type = Target::TYPE_ENTITY;
  return effect;
}

Target& SelectorUtil::DoSelectRangeTargetsSecondery(Entity& self, const Target& release, Target& effect, int type,
                                                    int arg1, int arg2, int arg3, int arg4, int arg5) {
  if (arg3 == TYPE_TARGET_SELECT_RELEASE_TARGET_NO) effect.Except(release);
  if (arg3 == TYPE_TARGET_SELECT_RELEASE_TARGET_YES) effect.Overlay(release);
  if (effect.type == Target::TYPE_POINT) {
    if (type == TYPE_RANGE_SECOND_FILTER_TARGET) effect.points = OnlyEntry(release.points, arg1);
    return effect;
  }

  EntityList& units = CampSelector::SelectCampEntities(effect.entities, static_cast<RelationJudgement>(arg4), &self);
  if (units.empty()) effect.Clear();
  if (type == TYPE_RANGE_SECOND_FILTER_TARGET) units = OnlyEntry(units, arg1);
  if (type == TYPE_RANGE_SECOND_FILTER_RANDOM) {
    EntityList candidates = std::move(units);
    SelectRandomTargets(candidates, arg1, arg2 != 0, arg5, effect.entities);
  }
  return effect;
}

Target& SelectorUtil::ConvertReleaseTargets(Target& release, int targetType) {
  if (!release.HoldsUnits() || targetType != SkillProperty::RELEASE_TARGET_TYPE_POINT) return release;
  release.points.clear();
  for (const Ref<Entity>& unit : release.entities | std::views::reverse) {
    if (unit) release.points.push_back(unit->feetPosition());
  }
  release.entities.clear();
  release.type = Target::TYPE_POINT;
  return release;
}

// --- The parts

Ref<Entity> SelectorUtil::SelectNearestTarget(float range, CampSelection side, Vec3 center, Ref<Entity> except) {
  return RangeSelector::SelectMinDistanceEntity(CampUnitsInRange(side, center, range, {&except, 1}), center);
}

Ref<Entity> SelectorUtil::SelectLeastHealthTarget(int kind, int opposite, float range, CampSelection side, Vec3 center,
                                                  Exceptions except) {
  return RangeSelector::SelectLeastHealthEntity(CampUnitsInRange(side, center, range, except), kind, opposite);
}

EntityList& SelectorUtil::SelectRangeAndCampRandomTargets(float range, CampSelection side, Vec3 center, int count,
                                                          bool canRepeat, Exceptions except, EntityList& out) {
  return SelectRandomTargets(CampUnitsInRange(side, center, range, except), count, canRepeat, 0, out);
}

EntityList& SelectorUtil::SelectRandomTargets(EntityList& list, int count, bool canRepeat, int singleLimit,
                                              EntityList& out) {
  if (canRepeat && singleLimit != 0) return GetSingleTargets(list, singleLimit, out, count);
  out.clear();
  for (int i = 0; i < std::min(count, kMaxDraws) && !list.empty(); ++i) {
    const size_t index = DrawIndex(list);
    if (const Ref<Entity> unit = canRepeat ? list[index] : TakeOut(list, index)) out.push_back(unit);
  }
  return out;
}

EntityList& SelectorUtil::GetSingleTargets(const EntityList& list, int limit, EntityList& out, int count) {
  EntityList pool;
  for (const Ref<Entity>& unit : list) pool.insert(pool.end(), std::clamp(limit, 0, kMaxDraws), unit);
  return SelectRandomTargets(pool, count, false, 0, out);
}

bool SelectorUtil::SelectInCircle(float radius, const Target& release, const EntityList& candidates, EntityList& out) {
  out.clear();
  bool hasCircle = false;
  const auto addAround = [&](Vec3 center) {
    hasCircle = true;
    for (const Ref<Entity>& unit : candidates) {
      if (unit && RangeSelector::IsInCircle(unit->feetPosition(), center, radius)) AppendNew(out, unit);
    }
  };
  if (release.type == Target::TYPE_POINT) std::ranges::for_each(release.points, addAround);
  if (!release.HoldsUnits()) return hasCircle;
  for (const Ref<Entity>& unit : release.entities) {
    if (unit) addAround(unit->feetPosition());
  }
  return hasCircle;
}

Ref<Entity> SelectorUtil::GetExceptOne(EntityList& list) {
  if (list.empty()) return nullptr;
  const size_t index = DrawIndex(list);
  return CanNotBeSelected(list[index]) ? nullptr : TakeOut(list, index);
}

// One draw to a statement: the order of draws is part of a seeded battle.
Vec3 SelectorUtil::CreateRandomPointInCircle(Vec3 center, float range) {
  Vec3 offset(0);
  offset.x = engine::Random::Shared().Unit();
  offset.z = engine::Random::Shared().Unit();
  offset.x *= DrawSign();
  offset.z *= DrawSign();
  return center + offset * range;
}

Vec3 SelectorUtil::CreateDistensPointInCircle(Vec3 center, float range) {
  const Vec3 scatter = CreateRandomPointInCircle(Vec3(0), 1);
  return center + Vec3(scatter.x, 0, std::copysign(1.0f, scatter.z) * range);
}

}  // namespace Tolvane
