#include "app/Game.h"

#include "app/sample/Patrol.h"
#include "engine/scene/Scenes.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

void RegisterTypes(engine::TypeRegistry& types) {
  types.Add<Patrol>("Tolvane.Patrol");
}

void Begin(engine::World&) { engine::Scenes::Load("Sample"); }

}  // namespace Tolvane
