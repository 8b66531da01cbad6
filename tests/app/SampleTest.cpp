#include <gtest/gtest.h>

#include "app/Game.h"
#include "engine/app/World.h"
#include "engine/audio/AudioMixer.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Label.h"
#include "support/Player.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

// The content that is shipped, played as a person would.
class SampleTest : public testing::Test {
 protected:
  SampleTest() {
    player_.Expect("is still a key");  // it shows the fallback font
    player_.Expect("input: is a bare box");
    player_.Expect("cell: leads nowhere");
    player_.Wait(0.5f);
  }

  static std::string TextOf(const char* path) { return engine::Find(path)->Get<engine::Label>()->Text(); }
  static Vec2 PixelOf(const char* path) {
    return engine::Find("/ui/camera")->Get<engine::Camera>()->WorldToScreen(engine::Find(path)->Position());
  }

  Player player_{{.scene = "Sample"}};
};

TEST_F(SampleTest, BothViewsShowTheCounter) {
  player_.Tap("counter/more");
  player_.Tap("counter/more");
  player_.Tap("counter/less");
  EXPECT_EQ(TextOf("panel/counter/number"), "1");
  EXPECT_EQ(TextOf("badge/number"), "1");
}

TEST_F(SampleTest, TheListScrollsAndTheSliderSetsTheMusic) {
  Vec2 cell = PixelOf("panel/scroll/list/cell(Clone)");
  player_.Drag("list/cell#1", {0, 120});
  EXPECT_GT(PixelOf("panel/scroll/list/cell(Clone)").y, cell.y + 60);
  player_.Drag("panel/volume", {-500, 0});
  EXPECT_EQ(engine::AudioMixer::Instance().MusicVolume(), 0);
}

TEST_F(SampleTest, ANameIsGreetedAsItWasTyped) {
  player_.Type("panel/input", "[b]小明");
  EXPECT_TRUE(TextOf("panel/greeting").starts_with("Hello, "));
  EXPECT_NE(TextOf("panel/greeting").find("小明"), std::string::npos);
}

TEST_F(SampleTest, TheFloorLiesBesideThePanelInAWindowOfAnyShape) {
  engine::Bounds floor = engine::Find("/floor")->Get<engine::Renderer>()->WorldBounds();
  for (auto [width, height] : {std::pair{1334, 750}, {2340, 1080}, {1024, 768}, {600, 1000}}) {
    engine::Screen::Set(width, height);
    player_.world.Steps(2);
    auto across = [&](float x) { return engine::Camera::Main()->WorldToScreen({x, 0, floor.min.z}).x; };
    EXPECT_GT(across(floor.min.x), 0) << width;
    EXPECT_LT(across(floor.max.x), PixelOf("panel/title").x) << width;
  }
}

TEST(Sample, EqualRunsHaveEqualState) {
  auto run = [] {
    RegisterTypes(engine::TypeRegistry::Instance());
    engine::World world;
    engine::Scenes::Load("Sample");
    world.Steps(1000);
    std::string state;
    for (const auto& component : engine::FindAll<engine::Component>()) {
      Vec3 place = component->Owner()->Position();
      state += fmt::format("{} {} {} {}\n", component->Owner()->Path(), place.x, place.y, place.z);
    }
    for (const engine::Particle& each : engine::FindFirst<engine::ParticleSystem>()->Particles())
      state += fmt::format("{} {}\n", each.position.x, each.remaining);
    return state;
  };
  std::string first = run();
  EXPECT_GT(first.size(), 1000u);
  EXPECT_EQ(run(), first);
}

}  // namespace
}  // namespace Tolvane
