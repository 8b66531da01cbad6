// The steps of the running lesson.
// Incomplete: has no steps, only the buttons that it waits for.
#pragma once

#include <algorithm>
#include <vector>

#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::Guide {

class GuideLessonTree {
 public:
  bool IsValidButtonExObj(Ref<ButtonEx> button) const { return std::ranges::count(awaited, button->Owner()) > 0; }

  std::vector<Ref<SceneObject>> awaited;
};

}  // namespace Tolvane::Mirel::Guide
