#include "assets/SceneParts.h"

#include "engine/scene/Scenes.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {

void Navigator::NavigateTo(int level) { engine::Scenes::Load(std::to_string(level)); }

void Navigator::Describe(engine::TypeInfo<Navigator>& type) { METHODS(NavigateTo); }

}  // namespace Tolvane
