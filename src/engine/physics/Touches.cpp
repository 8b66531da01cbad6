/*
 * Each step finds the pairs that overlap now, compares them with those of the step before, and
 * tells both sides whether the other entered, stayed or left. All events are gathered before the
 * first hook runs, so hooks cannot disturb the search.
 */
#include "engine/physics/Touches.h"

#include <algorithm>

#include "engine/physics/Colliders.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/Type.h"

namespace engine {

Touches::Side::Side(const PlacedCollider& placed) : collider(placed.collider), turn(placed.turn) {}

bool Touches::Side::Stands() const {
  const PlacedCollider* placed = collider ? Colliders::Of(*collider) : nullptr;
  return placed && placed->turn == turn && placed->Stands();
}

void Touches::Step() {
  FindPairs();
  Compare();
  for (const Event& each : events_) {
    for (auto [side, other] :
         {std::pair(&each.pair.first, &each.pair.second), std::pair(&each.pair.second, &each.pair.first)}) {
      // Asked anew before each call, because an earlier hook may have disabled or destroyed a
      // side.
      if (side->Stands() && other->Stands()) side->collider->Owner()->CallTriggerHook(each.hook, other->collider);
    }
  }
}

void Touches::FindPairs() {
  std::swap(before_, now_);
  now_.clear();
  Colliders& colliders = Colliders::Instance();
  for (const PlacedCollider* each : colliders.OfBodies()) {
    if (!each->Stands()) continue;
    for (const PlacedCollider* other : colliders.Near(each->solid.Around())) {
      if (!each->collider->Trigger() && !other->collider->Trigger()) continue;
      if (other->body == each->body || !CanTouch(*each->object, *other->object) || !other->Stands()) continue;
      // Two bodies meet twice in these loops. With turns 4 and 9, the pair is kept from 4 and
      // skipped from 9.
      if (other->body && other->turn < each->turn) continue;  // found from the other side
      if (GapBetween(each->solid, other->solid).distance > 0) continue;
      now_.push_back(each->turn < other->turn ? Pair{Side(*each), Side(*other)} : Pair{Side(*other), Side(*each)});
    }
  }
  std::ranges::sort(now_, {}, &Pair::Order);
}

// Walks both lists once, which works only because they are sorted by Order. From (1,4), (2,3) to
// (1,4), (2,5) it yields a stay, an exit for (2,3) and an enter for (2,5).
void Touches::Compare() {
  events_.clear();
  auto before = before_.begin();
  auto leave = [&](auto isPast) {
    for (; before != before_.end() && isPast(*before); ++before) events_.push_back({*before, Type::TriggerExit});
  };
  for (const Pair& pair : now_) {
    leave([&](const Pair& old) { return old.Order() < pair.Order(); });
    bool stays = before != before_.end() && before->Order() == pair.Order();
    events_.push_back({pair, stays ? Type::TriggerStay : Type::TriggerEnter});
    if (stays) ++before;
  }
  leave([](const Pair&) { return true; });
}

}  // namespace engine
