// Walks from corner to corner, for ever.
#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace Tolvane {

class Patrol : public engine::Component {
 public:
  std::vector<Vec3> corners;
  float speed = 2;        // metres a second
  float turnSpeed = 360;  // degrees a second
  float rest = 0.5f;      // seconds at each corner

  void Start() override;
  static void Describe(engine::TypeInfo<Patrol>& type);

 private:
  engine::Routine Walk();
  void StepTowards(Vec3 corner);
};

}  // namespace Tolvane
