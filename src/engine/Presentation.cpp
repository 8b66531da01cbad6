#include "engine/Presentation.h"

namespace engine {

void AddPresentation(World& world) {
  AddRender(world);
}

}  // namespace engine
