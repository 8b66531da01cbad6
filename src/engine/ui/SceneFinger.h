// Follows the newest finger that has come down beside all widgets. Others may rest on the edge or press buttons
// meanwhile.
#pragma once

#include "engine/input/Input.h"

namespace engine {

class SceneFinger {
 public:
  const Touch* Follow();  // to be called once a frame; null without such a finger

 private:
  static constexpr int kNone = -1;
  int finger_ = kNone;
};

}  // namespace engine
