// The Bodies phase: moves what moves by itself, then tells who has come into whose trigger.
#pragma once

#include <vector>

#include "engine/math/Math.h"
#include "engine/physics/Touches.h"

namespace engine {

class Body;
class TypeRegistry;
struct Solid;

void RegisterPhysics(TypeRegistry& types);

class Bodies {
 public:
  static Bodies& Instance();
  void Step();

  // Moves the body at `velocity` for that long, along the walls. Returns what is left of the velocity.
  Vec3 SlideBody(Body& body, Vec3 velocity, float seconds);

  void Add(Body& body) { bodies_.push_back(&body); }
  void Remove(Body& body) { std::erase(bodies_, &body); }

 private:
  void Move(Body& body, float seconds);
  void FindShapes(const Body& body);
  void FindWalls(const Body& body, Vec3 reach);

  std::vector<Body*> bodies_;                 // the enabled ones, in order of enabling
  std::vector<const Solid*> shapes_, walls_;  // of the body that moves, and about it
  Touches touches_;
};

}  // namespace engine
