#include "engine/scene/SceneObject.h"
#include "support/DevWindow.h"
#include "tools/leveleditor/LevelEditorWindow.h"
#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const PlayerSetup kWorkshop{.scene = "WorkShopScene", .developer = true};

const Step kSelectMonster = [](Player& player) {
  engine::FindFirst<LevelDesign::LevelEditorWindow>()->selected =
      engine::Find("/LevelLayer/EnemyLayer/Area0/Z0/Waves/Wave0/mob_slime");
  DevWindow(player, "Level editor").Press("tabs/Node");
};

Step Turn(const char* tab) {
  return [=](Player& player) { DevWindow(player, "Level editor").Press(std::string("tabs/") + tab); };
}

const Tour kLevelEditor({
    {"LevelEditor", From::Start, {Wait(1), kSelectMonster}, {"LevelEditorWindow"}, {}, kWorkshop},
    {"LevelEditorAdditions", From::Start, {Wait(1), kSelectMonster, Turn("Add")}, {"LevelEditorWindow"}, {}, kWorkshop},
    {"LevelEditorMonsters", From::Start, {Wait(1), Turn("Monsters")}, {"LevelEditorWindow"}, {}, kWorkshop},
    {"LevelEditorRules", From::Start, {Wait(1), Turn("Rules")}, {"LevelEditorWindow"}, {}, kWorkshop},
});

}  // namespace
}  // namespace Tolvane::Touring
