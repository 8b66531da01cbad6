#include "ui/widgets/SceneDecor.h"

#include <gtest/gtest.h>

#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/ui/EventListener.h"
#include "support/Stagehand.h"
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

TEST(SceneDecorTest, GreyModelsShareACopyUntilTheyTurnBack) {
  Stagehand player;
  const auto plain = std::make_shared<engine::Material>(engine::Shader::Find("Kelvarn/Water"));
  const Ref<SceneObject> squad = SceneObject::Create("squad");
  std::vector<Ref<engine::SkinnedMeshRenderer>> models;
  for (const char* name : {"archer", "guard"}) {
    models.push_back(SceneObject::Create(name, squad)->Add<engine::SkinnedMeshRenderer>());
    models.back()->SetMaterials({plain});
  }
  MaterialEffectManager& effects = MaterialEffectManager::getInstance();
  effects.AddGrayScale(squad);
  const Asset<engine::Material> grey = models[0]->SharedMaterial();
  EXPECT_NE(grey, plain);
  EXPECT_EQ(models[1]->SharedMaterial(), grey);
  player.Expect("squad/archer is grey already");
  effects.AddGrayScale(squad);
  effects.RemoveGrayScale(squad);
  for (const auto& model : models) EXPECT_EQ(model->SharedMaterial(), plain);
}

TEST(SceneDecorTest, ARoadScrollsACopyOfItsMaterialAndEffectsTakeTheirPlaceInTheQueue) {
  Stagehand player;
  const auto shared = std::make_shared<engine::Material>(engine::Shader::Find("Engine/Unlit"));
  const Ref<engine::MeshRenderer> road = SceneObject::Create("road")->Add<engine::MeshRenderer>();
  road->SetMaterials({shared});
  road->Owner()->Add<RoadLoop>()->speed = 2;
  const Ref<engine::ParticleSystem> dust = SceneObject::Create("dust", road->Owner())->Add<engine::ParticleSystem>();
  const Ref<ParticleSimpleControl> order = road->Owner()->Add<ParticleSimpleControl>();
  order->sortLayer = 7;
  order->renderQueue = 3100;
  player.world.Steps(1);
  const engine::ShaderId picture("_MainTex");
  EXPECT_NEAR(road->SharedMaterial()->GetOffset(picture).y, 0.2 * engine::Time::Now(), 1e-4);
  EXPECT_EQ(shared->GetOffset(picture), Vec2());
  EXPECT_EQ(dust->SortingOrder(), 7);
  EXPECT_EQ(dust->OwnMaterial()->Queue(), 3100);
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
