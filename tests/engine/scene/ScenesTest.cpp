/*
 * Checks how scenes replace one another or stand side by side, and what survives the change. Loads
 * are only noted when asked for and take effect in the next frame, so the tests look at the state
 * before and after Frames. The fixture points the static scene finder at FindScene, which builds a
 * tiny template for a name, and puts the usual finder back afterwards, as other tests share that
 * pointer.
 */
#include "engine/scene/Scenes.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/scene/SceneLoads.h"
#include "engine/scene/Teller.h"

namespace engine {
namespace {

// Each scene has one top-level object of its name, with a part below it; "none" is missing.
Ref<SceneObject> FindScene(std::string_view name) {
  if (name == "none") return {};
  // A template runs no hooks, so the tellers speak only once a load has copied it into the world.
  auto scene = SceneObject::CreateTemplate("scene");
  auto top = SceneObject::Create(name, scene);
  top->Add<Teller>();
  SceneObject::Create("part", top);
  return scene;
}

class ScenesTest : public testing::Test {
 protected:
  ScenesTest() {
    Teller::Register();
    SceneLoads::find = &FindScene;
  }
  ~ScenesTest() {
    SceneLoads::find = &LoadSceneTemplate;
    Teller::Told();
  }
  void Frames(int count) { world_.Steps(count); }
  World world_;
};

TEST_F(ScenesTest, SingleSceneTakesTheOldObjectsOut) {
  Scenes::Load("One");
  EXPECT_EQ(Scenes::Active(), "");
  Frames(1);
  EXPECT_EQ(Scenes::Active(), "One");
  EXPECT_EQ(Find("One/part")->Path(), "One/part");
  EXPECT_FALSE(Find("One")->Parent());
  EXPECT_FALSE(Find("scene(Clone)")) << "the scene itself is no object of the game";
  auto kept = SceneObject::Create("kept", Find("One")), freed = SceneObject::Create("freed");
  // This takes "kept" out of One. "freed" is marked too, but is then put below One and loses its
  // protection.
  kept->KeepAcrossScenes();
  freed->KeepAcrossScenes();
  freed->SetParent(Find("One"));
  Teller::Told();

  auto nameless = SceneObject::Create("", kept);
  Scenes::Load("Two");
  EXPECT_TRUE(Find("One"));
  Frames(1);
  // The old scene has its last hooks before the new one wakes, and the new one gets a full frame
  // in the same step.
  EXPECT_EQ(Teller::Told(),
            "OnDisable One, OnDestroy One, Awake Two, OnEnable Two, Start Two, Update Two, LateUpdate Two");
  EXPECT_FALSE(Find("One"));
  EXPECT_FALSE(freed) << "it goes with the scene that it stands in";
  // A slash at the end is ignored, so this finds "kept" and not its nameless child. An empty path
  // finds nothing, though an object with an empty name exists.
  EXPECT_EQ(Find("kept/"), kept);
  EXPECT_EQ(kept->Child(0), nameless);
  EXPECT_FALSE(Find(""));

  Scenes::Load("none");
  EXPECT_FALSE(Scenes::LoadAsync("none"));
  Frames(2);
  EXPECT_EQ(Scenes::Active(), "Two") << "a missing scene changes nothing";
}

TEST_F(ScenesTest, TheFirstKeptObjectMayComeFromALastHook) {
  auto leaving = SceneObject::Create("leaving")->Add<Teller>();
  leaving->when = "OnDestroy";
  // Made while the old scene is being taken down, it must not be swept out with it.
  leaving->act = [](Teller&) { SceneObject::Create("manager")->KeepAcrossScenes(); };
  Scenes::Load("One");
  Frames(1);
  EXPECT_TRUE(Find("/manager"));
  Find("One")->KeepAcrossScenes();
  // A leading slash starts at the top level, where kept objects count as well.
  EXPECT_TRUE(Find("/One/part"));
}

TEST_F(ScenesTest, AdditiveScenesStandSideBySide) {
  Scenes::Load("Main");
  Scenes::Load("Hud", SceneMode::Additive);
  auto load = Scenes::LoadAsync("Common", SceneMode::Additive);
  EXPECT_EQ(load->Progress(), 0);
  Frames(1);
  EXPECT_TRUE(load->Done());
  EXPECT_EQ(Scenes::Active(), "Main");
  // Scene names are compared without regard to case.
  EXPECT_TRUE(Scenes::IsLoaded("hud"));
  // All three scenes have a "part"; the one from the scene loaded first is found.
  EXPECT_EQ(Find("part"), Find("/Main/part")) << "in order of loading";
  EXPECT_TRUE(Find("/Hud/part"));
  EXPECT_TRUE(Find("/Common/part"));
}

TEST_F(ScenesTest, HeldLoadWaits) {
  auto held = Scenes::LoadAsync("Held", SceneMode::Additive);
  auto behind = Scenes::LoadAsync("Behind", SceneMode::Additive);
  held->AllowActivation(false);
  Frames(100);
  // A load that may not activate stops at 0.9 however many frames pass, and holds up those asked
  // for after it.
  EXPECT_FLOAT_EQ(held->Progress(), 0.9f);
  EXPECT_FALSE(behind->Done()) << "they come in in the order asked";
  held->AllowActivation(true);
  Frames(1);
  EXPECT_TRUE(held->Done() && behind->Done());

  held = Scenes::LoadAsync("Dropped", SceneMode::Additive);
  held->AllowActivation(false);
  Scenes::Load("Single");
  Frames(1);
  // The single scene has dropped the waiting load, so letting it go on brings nothing in. "Held"
  // had come in earlier and was replaced.
  held->AllowActivation(true);
  Frames(1);
  EXPECT_FALSE(Scenes::IsLoaded("Dropped") || Scenes::IsLoaded("Held"));
  EXPECT_TRUE(Scenes::IsLoaded("Single"));
}

}  // namespace
}  // namespace engine
