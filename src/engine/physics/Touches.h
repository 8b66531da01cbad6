// Who is inside whose trigger, and the events that follow from it.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

class Collider;
struct PlacedCollider;

// A pair counts when one side is a trigger and one has a body. Disabling or destroying a side ends it in silence.
class Touches {
 public:
  void Step();

 private:
  struct Side {
    explicit Side(const PlacedCollider& placed);
    bool Stands() const;  // since then without a break

    Ref<Collider> collider;
    int64_t turn;
  };
  struct Pair {
    Side first, second;
    auto Order() const { return std::pair(first.turn, second.turn); }
  };
  struct Event {
    Pair pair;
    uint16_t hook;  // of Type::Hooks
  };
  void FindPairs();
  void Compare();  // with those of the last frame

  std::vector<Pair> before_, now_;
  std::vector<Event> events_;
};

}  // namespace engine
