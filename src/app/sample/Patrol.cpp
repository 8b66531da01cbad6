#include "app/sample/Patrol.h"

#include <glm/geometric.hpp>

#include "engine/types/TypeInfo.h"

namespace Tolvane {

void Patrol::Start() {
  if (!corners.empty()) StartRoutine(Walk());
}

engine::Routine Patrol::Walk() {
  for (size_t next = 0;; next = (next + 1) % corners.size()) {
    while (!engine::Near(Owner()->LocalPosition(), corners[next])) {
      StepTowards(corners[next]);
      co_await engine::NextFrame();
    }
    co_await engine::Seconds(rest);
  }
}

void Patrol::StepTowards(Vec3 corner) {
  Vec3 way = corner - Owner()->LocalPosition();
  float step = speed * engine::Time::Delta();
  Owner()->SetLocalPosition(glm::length(way) <= step ? corner
                                                     : Owner()->LocalPosition() + engine::Normalize(way) * step);
  Owner()->SetLocalRotation(
      engine::TurnTowards(Owner()->LocalRotation(), engine::LookRotation(way), turnSpeed * engine::Time::Delta()));
}

void Patrol::Describe(engine::TypeInfo<Patrol>& type) { FIELDS(corners, speed, turnSpeed, rest); }

}  // namespace Tolvane
