/*
 * Answers questions about the units or points of a cast and combines such sets. The type decides
 * which of the two lists is read, and the position getters look at its first entry. Since listed
 * units can die or vanish later, the living are filtered at each query and the list itself is left
 * alone.
 */
#include "battle/skills/targets/Target.h"

#include <ranges>

#include "battle/units/Entity.h"
#include "engine/physics/Collider.h"

namespace Tolvane {
namespace {

bool IsAlive(const Ref<Entity>& unit) { return unit && !unit->isDead(); }

template <class T>
bool Contains(const std::vector<T>& list, const T& entry) {
  return std::ranges::find(list, entry) != list.end();
}

}  // namespace

Vec3 Target::GetTargetCenterPosition() const {
  if (!HoldsUnits()) return GetSinglePoint();
  // Unlike the feet position, the centre is still given for a dead unit, as long as it exists.
  Ref<Entity> first = GetSingleTarget();
  return first ? first->centerPosition() : Vec3(0);
}

Vec3 Target::GetTargetFeetPosition() const {
  if (!HoldsUnits()) return GetSinglePoint();
  Ref<Entity> first = GetSingleTarget();
  return IsAlive(first) ? first->feetPosition() : Vec3(0);
}

Vec3 Target::GetTargetRotate() const {
  Ref<Entity> first = GetSingleTarget();
  return HoldsUnits() && IsAlive(first) ? first->fixedForward() : Vec3(0);
}

std::optional<float> Target::GetCapsuleRadius() const {
  Ref<Entity> first = GetSingleTarget();
  // The type is not checked here. A missing collider or one of another shape makes the cast null
  // and so gives no radius.
  const auto* capsule = first ? dynamic_cast<const engine::CapsuleCollider*>(first->collider().Get()) : nullptr;
  return capsule ? std::optional(capsule->Radius()) : std::nullopt;
}

EntityList Target::GetEntities() const {
  EntityList living;
  std::ranges::copy_if(entities, std::back_inserter(living), IsAlive);
  return living;
}

int Target::GetCount() const { return static_cast<int>(std::ranges::count_if(entities, IsAlive)); }

void Target::Clear() {
  entities.clear();
  points.clear();
}

void Target::Overlay(const Target& other) {
  if (type != other.type) return;
  if (HoldsUnits()) {
    for (const Ref<Entity>& unit : other.entities | std::views::reverse) {
      // Overlaying {B, C, A} on {A} gives {A, C, B}: A is known already, then C and B follow.
      if (unit && !Contains(entities, unit)) entities.push_back(unit);
    }
    return;
  }
  for (const Vec3& point : other.points | std::views::reverse) {
    if (!Contains(points, point)) points.push_back(point);
  }
}

void Target::Except(const Target& other) {
  if (!HoldsUnits() || !other.HoldsUnits()) return;
  // Entries of destroyed units stay, as they no longer tell which unit they meant.
  std::erase_if(entities, [&](const Ref<Entity>& unit) { return unit && Contains(other.entities, unit); });
}

std::string Target::ToString() const {
  if (!HoldsUnits()) return {};
  // The number covers dead and destroyed entries too, so it can exceed GetCount and the units
  // listed after it.
  std::string text = fmt::format("entity count：{}", entities.size());
  for (const Ref<Entity>& unit : entities | std::views::reverse) {
    if (unit) text += unit->ToString();
  }
  return text;
}

}  // namespace Tolvane
