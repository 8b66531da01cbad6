// What the game gives the engine.
#pragma once

namespace engine {
class TypeRegistry;
class World;
}  // namespace engine

namespace Tolvane {

void RegisterTypes(engine::TypeRegistry& types);  // all that content, names and scripts reach
void Begin(engine::World& world);                 // loads the first scene

}  // namespace Tolvane
