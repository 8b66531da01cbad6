#include "engine/Presentation.h"

namespace engine {

void AddRender(World& world) {}

}  // namespace engine
