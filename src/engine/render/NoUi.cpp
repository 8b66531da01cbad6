#include "engine/ui/UiDrawList.h"

namespace engine {

// Stands in until the interface brings its own.
__attribute__((weak)) const std::vector<const UiDrawPanel*>& UiDrawList() {
  static const std::vector<const UiDrawPanel*> none;
  return none;
}

}  // namespace engine
