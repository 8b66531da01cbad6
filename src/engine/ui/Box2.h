// An axis-aligned rectangle.
#pragma once

#include "engine/math/Math.h"

namespace engine {

struct Box2 {
  Vec2 min, max;

  Vec2 Size() const { return max - min; }
  Vec2 Center() const { return (min + max) * 0.5f; }
  Vec2 At(Vec2 share) const { return min + Size() * share; }  // 0..1 from the bottom left
  void Add(Vec2 point) {
    min = glm::min(min, point);
    max = glm::max(max, point);
  }
  void Add(const Box2& other) {
    Add(other.min);
    Add(other.max);
  }
  bool Touches(const Box2& other) const {
    return min.x < other.max.x && max.x > other.min.x && min.y < other.max.y && max.y > other.min.y;
  }
  bool operator==(const Box2&) const = default;
};

}  // namespace engine
