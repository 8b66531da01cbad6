// What lets an object move on by itself.
#pragma once

#include "engine/math/Math.h"
#include "engine/scene/Component.h"

namespace engine {

// Once a frame its object moves by velocity x game time, slides along the solid colliders that have no body, and loses
// the speed into them. The colliders on and below the object stop it; without any it passes through everything.
class Body : public Component {
 public:
  enum Constraint { FreezeX = 2, FreezeY = 4, FreezeZ = 8, FreezeTurnX = 16, FreezeTurnY = 32, FreezeTurnZ = 64 };

  Vec3 velocity;   // metres a second
  float mass = 1;  // only kept, like angularDrag and the constraints of turning: physics never turns a body
  float drag = 0;  // the share of its speed that it loses in a second
  float angularDrag = 0.05f;
  bool useGravity = true;
  bool isKinematic = false;  // moved by hand only
  int constraints = 0;       // bits of Constraint

  // Moves its object by `way` now, sliding along the same walls, and leaves the velocity alone. SetPosition, in
  // contrast, passes through walls.
  void MoveBy(Vec3 way);

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(TypeInfo<Body>& type);
};

}  // namespace engine
