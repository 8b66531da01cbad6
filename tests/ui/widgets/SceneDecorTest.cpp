#include "ui/widgets/SceneDecor.h"

#include <gtest/gtest.h>

#include "engine/render/Camera.h"
#include "engine/ui/EventListener.h"
#include "support/Player.h"
#include "support/TestScripts.h"
#include "ui/items/ItemStage.h"
#include "ui/widgets/HelpPanelControl.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

TEST(SceneDecorTest, AMarkerCoversItsTargetOnTheScreen) {
  Player player;
  player.EnterLobby();
  Ref<PositionSync> marker = engine::AddChild(AddStage())->Add<PositionSync>();
  marker->targetByCamera = SceneObject::Create("eye")->Add<engine::Camera>();
  marker->target = SceneObject::Create("tower");
  marker->target->SetPosition({2, 1, 10});
  player.world.Steps(1);
  const Vec2 target(marker->targetByCamera->WorldToScreen({2, 1, 10}));
  EXPECT_LT(glm::distance(Vec2(UITool::GetMainCamera()->WorldToScreen(marker->Owner()->Position())), target), 0.5f);

  marker->target->SetPosition({0, 0, -4});
  marker->Follow(false);
  EXPECT_LT(marker->rawDistance, 0);
}

TEST(SceneDecorTest, AHelpIdOpensItsPageOfTheEncyclopedia) {
  Player player;
  player.Expect("is not three numbers");
  player.EnterLobby();
  StartScripts(player.world);
  RunScript("UIBigLibrary = {AddShow = function(...) page = table.concat({...}, '/') end}");
  Ref<OpenBigLibraryComponent> link = SceneObject::Create("link")->Add<OpenBigLibraryComponent>();
  player.world.Steps(1);
  for (const auto& [id, page] : {std::pair{"2.1.3", "2/1/3"}, {"0.3.1", ""}, {"2.1", ""}, {"2.x.3", "closed"}}) {
    RunScript("page = 'closed'");
    link->helpID = id;
    engine::EventListener::Get(link->Owner())->OnClick();
    EXPECT_EQ(RunScript("return page"), page) << id;
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
