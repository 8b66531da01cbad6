#include "engine/Presentation.h"

namespace engine {

void AddPresentation(World& world) {
  AddGraphs(world);
  AddRender(world);
  AddViewModels(world);
}

}  // namespace engine
