// Small questions that packs and buffs ask about units.
#pragma once

#include <string_view>

#include "battle/units/Entity.h"

namespace Tolvane {

struct MonsterVO;

// The unit, also during the rest of the step in which it was destroyed: a bullet is gone the moment that it hits, and
// its blow is resolved only afterwards. Null from the next step on.
inline Entity* Reach(const Ref<Entity>& unit) { return unit.GetHandle().Reachable() ? &*unit : nullptr; }

inline Entity* Living(const Ref<Entity>& unit) {
  Entity* reached = Reach(unit);
  return reached && !reached->isDead() ? reached : nullptr;
}

// An agent's master, which may be gone; any other unit itself.
inline Entity* Principal(Entity& unit) { return unit.IsAgent() ? Reach(unit.Master()) : &unit; }

// Destroying a unit cuts it off from its own hooks, but its triggers and buffs still hear of the blow that removed it.
template <class Event>
void Raise(Entity& unit, Signal<const Event&> Entity::* hook, const Event& event) {
  if (!Ref(&unit)) unit.RunDelegate(event);
  (unit.*hook)(event);
}

template <class Event>
void RaiseWithMaster(Entity& unit, Signal<const Event&> Entity::* hook, const Event& event) {
  Raise(unit, hook, event);
  if (Entity* master = unit.Master().Get()) Raise(*master, hook, event);
}

float AttributeOf(const Ref<Entity>& unit, int index);  // 0 for an unknown index, or a unit that is gone
float MaxHP(Entity& unit);
int HeroCamp();  // 0 without a hero

// These concern monsters; for any other unit they return null or do nothing.
MonsterVO* MonsterRecord(Entity& unit);
void SendTreeEvent(Entity& unit, std::string_view name);
void PlayMonsterVoice(Entity& unit, std::string_view occasion);

}  // namespace Tolvane
