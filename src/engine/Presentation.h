// What the player sees and hears, joined to a world: types, loaders and systems.
#pragma once

namespace engine {

class World;

void AddPresentation(World& world);

// The modules. Each adds its types, its loaders and its place in the frame.
void AddAnimation(World& world);
void AddAudio(World& world);
void AddGraphs(World& world);
void AddModels(World& world);
void AddRender(World& world);
void AddTweens(World& world);
void AddUi(World& world);
void AddViewModels(World& world);

}  // namespace engine
