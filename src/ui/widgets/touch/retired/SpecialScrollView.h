// A scroll view that stops a little short of its content's top, and whose vertical bar leads a spring.
#pragma once

#include "engine/ui/ScrollView.h"

namespace Tolvane {

class SpecialScrollView : public engine::ScrollView {
 public:
  void SetDragAmount(float x, float y, bool updateBars) override;
  void UpdateBars(bool recalculate) override;
};

}  // namespace Tolvane
