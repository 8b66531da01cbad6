// Steps the tweens that are enabled. For the toolkit's own sources.
#pragma once

#include <vector>

namespace engine {

class UiTween;

class UiTweens {
 public:
  static UiTweens& Instance();
  void Run();

  std::vector<UiTween*> running;  // in order of enabling, with gaps
};

}  // namespace engine
