// How a moving body gets past what stands in its way.
#pragma once

#include <array>
#include <optional>
#include <span>

#include "engine/physics/Solid.h"

namespace engine {

// The body's shapes move together, without turning. They stop a hair's breadth before what they meet, lose the speed
// into it, and go on along it.
class Slide {
 public:
  // freeAxes: 1 for each axis along which the body may move, else 0.
  Slide(std::span<const Solid* const> shapes, std::span<const Solid* const> walls, Vec3 freeAxes)
      : shapes_(shapes), walls_(walls), free_(freeAxes) {}

  void LeaveWalls();  // that have come over the body
  void Move(float seconds);

  Vec3 way;       // so far
  Vec3 velocity;  // along the free axes

 private:
  struct Contact {
    float time;
    Vec3 normal;
  };
  Solid Now(const Solid& shape, Vec3 ahead = {}) const;
  std::optional<Contact> NextContact(float seconds) const;
  std::optional<Contact> NextContact(const Solid& shape, const Solid& wall, float seconds) const;
  void Meet(Vec3 normal);

  std::span<const Solid* const> shapes_, walls_;
  Vec3 free_;
  std::array<Vec3, 8> met_;  // normals of the contacts so far, along the free axes
  size_t contacts_ = 0;
};

}  // namespace engine
