#include "engine/Presentation.h"

namespace engine {

void AddPresentation(World& world) {
  AddAnimation(world);
  AddAudio(world);
  AddGraphs(world);
  AddModels(world);
  AddRender(world);
  AddTweens(world);
  AddUi(world);
  AddViewModels(world);
}

}  // namespace engine
