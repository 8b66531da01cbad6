// All animators that play.
#pragma once

#include <vector>

#include "engine/animation/Animator.h"

namespace engine {

class Animators {
 public:
  void Add(Animator& animator);
  void Step();
  void ShowDuePoses();  // of states that were entered since the step

 private:
  std::vector<Ref<Animator>> animators_;
};

}  // namespace engine
