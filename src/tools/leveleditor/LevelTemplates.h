// Copies the battle's templates into a level's scene tree.
#pragma once

namespace Tolvane::LevelDesign {

// Copies for show: what would act in a battle is left out, and a wall or trigger keeps still. `pathOf` knows the
// template's folder. Returns null, and logs, when there is no such template.
Ref<SceneObject> CopyLevelTemplate(std::string (*pathOf)(const std::string&), const std::string& opName,
                                   Ref<SceneObject> parent);

}  // namespace Tolvane::LevelDesign
