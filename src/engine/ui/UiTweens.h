// Steps the tweens that are enabled. Internal to the toolkit.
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
