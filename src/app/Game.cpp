#include "app/Game.h"

#include "engine/scene/Scenes.h"

namespace Tolvane {

void RegisterTypes(engine::TypeRegistry&) {}

void Begin(engine::World&) { engine::Scenes::Load("Sample"); }

}  // namespace Tolvane
