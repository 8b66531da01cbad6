// Searches paths for its object.
#pragma once

#include "engine/paths/Paths.h"
#include "engine/scene/Component.h"

namespace engine {

class PathSeeker : public Component {
 public:
  // See Paths::Request. Newer searches do not cancel older ones.
  PathPtr StartPath(Vec3 from, Vec3 to, Delegate<void(PathPtr)> done = {}) {
    return Paths::Request(from, to, std::move(done));
  }
};

}  // namespace engine
