// The arc from the hero's head to its current target, while that is not locked.
// Incomplete: no line is drawn.
#pragma once

namespace Tolvane {

class GLineTarget : public engine::Component {
 public:
  static void Show() {}
};

}  // namespace Tolvane
