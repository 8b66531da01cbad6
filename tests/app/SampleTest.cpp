#include <gtest/gtest.h>

#include "app/Game.h"
#include "engine/app/World.h"
#include "engine/audio/AudioMixer.h"
#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scenes.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Label.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

using engine::Input;
using engine::InputEvent;

// The content that is shipped, played as a person would.
class SampleTest : public testing::Test {
 protected:
  SampleTest() {
    RegisterTypes(engine::TypeRegistry::Instance());
    engine::Scenes::Load("Sample");
    world_.Steps(3);
  }

  static std::string TextOf(const char* path) { return engine::Find(path)->Get<engine::Label>()->Text(); }
  static Vec2 PixelOf(const char* path) {
    return engine::Find("/ui/camera")->Get<engine::Camera>()->WorldToScreen(engine::Find(path)->Position());
  }
  void Click(Vec2 pixel) {
    Input::Feed({.kind = InputEvent::Down, .position = pixel});
    world_.Step(1 / 30.0);
    Input::Feed({.kind = InputEvent::Up, .position = pixel});
    world_.Step(1 / 30.0);
  }
  void Drag(Vec2 from, Vec2 to) {
    Input::Feed({.kind = InputEvent::Down, .position = from});
    world_.Step(1 / 30.0);
    for (float share : {0.25f, 0.5f, 0.75f, 1.0f}) {
      Input::Feed({.kind = InputEvent::Move, .position = from + (to - from) * share});
      world_.Step(1 / 30.0);
    }
    Input::Feed({.kind = InputEvent::Up, .position = to});
    world_.Step(1 / 30.0);
  }

  engine::World world_;
  engine::TestLog log_;
};

TEST_F(SampleTest, BothViewsShowTheCounter) {
  Click(PixelOf("panel/counter/more"));
  Click(PixelOf("panel/counter/more"));
  Click(PixelOf("panel/counter/less"));
  EXPECT_EQ(TextOf("panel/counter/number"), "1");
  EXPECT_EQ(TextOf("badge/number"), "1");
  EXPECT_EQ(log_.Count(), 0) << log_.All();
}

TEST_F(SampleTest, TheListScrollsAndTheSliderSetsTheMusic) {
  Vec2 cell = PixelOf("panel/scroll/list/cell(Clone)");
  Drag(cell, cell + Vec2(0, 120));
  EXPECT_GT(PixelOf("panel/scroll/list/cell(Clone)").y, cell.y + 60);
  Drag(PixelOf("panel/volume/knob"), PixelOf("panel/volume/knob") - Vec2(500, 0));
  EXPECT_EQ(engine::AudioMixer::Instance().MusicVolume(), 0);
}

TEST_F(SampleTest, ANameIsGreetedAsItWasTyped) {
  Click(PixelOf("panel/input"));
  Input::Feed({.kind = InputEvent::Typed, .text = "[b]小明"});
  world_.Step(1 / 30.0);
  EXPECT_TRUE(TextOf("panel/greeting").starts_with("Hello, "));
  EXPECT_NE(TextOf("panel/greeting").find("小明"), std::string::npos);
}

TEST_F(SampleTest, TheFloorLiesBesideThePanelInAWindowOfAnyShape) {
  engine::Bounds floor = engine::Find("/floor")->Get<engine::Renderer>()->WorldBounds();
  for (auto [width, height] : {std::pair{1334, 750}, {2340, 1080}, {1024, 768}, {600, 1000}}) {
    engine::Screen::Set(width, height);
    world_.Steps(2);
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
