#include "ui/framework/AdaptiveScreenResolution.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "support/Player.h"

namespace Tolvane {
namespace {

using Adaptive = AdaptiveScreenResolution;

class AdaptiveScreenResolutionTest : public testing::Test {
 protected:
  static Ref<engine::Camera> AddCamera(Adaptive::AdaptiveMode mode) {
    const Ref<engine::Camera> camera = SceneObject::Create("eye")->Add<engine::Camera>();
    camera->SetFieldOfView(60);
    camera->Owner()->Add<Adaptive>()->adaptiveMode = mode;
    return camera;
  }
  void Show(int width, int height) {
    engine::Screen::Set(width, height);
    world.Steps(1);
  }

  engine::World world;
};

TEST_F(AdaptiveScreenResolutionTest, ANarrowScreenKeepsTheDesignsWidthInView) {
  const Ref<engine::Camera> wider = AddCamera(Adaptive::AdaptiveMode::Fov);
  const Ref<engine::Camera> farther = AddCamera(Adaptive::AdaptiveMode::Position);
  const float tan = std::tan(glm::radians(30.0f));
  for (int width : {2000, 1000, 1334}) {
    Show(width, 750);
    const float height = width < 1334 ? 750 * 1334 / static_cast<float>(width) : 750;
    EXPECT_NEAR(std::tan(glm::radians(wider->FieldOfView() / 2)), tan * height / 750, 1e-3f) << width;
    EXPECT_NEAR(farther->Owner()->LocalPosition().z, -height / 2 / tan, 0.1f) << width;
    EXPECT_EQ(farther->FieldOfView(), 60) << width;
  }
}

TEST_F(AdaptiveScreenResolutionTest, ACanvasFollowsTheSideThatLimitsIt) {
  for (const auto& [width, side] : {std::pair{1000, 0}, {2000, 1}}) {
    const Ref<Adaptation> canvas = SceneObject::Create("canvas")->Add<Adaptation>();
    Show(width, 750);
    EXPECT_EQ(canvas->matchWidthOrHeight, side) << width;
  }
}

// Whether what lies between two corners of an object fills the picture of a camera.
bool Fills(const SceneObject& object, Vec2 corner, const engine::Camera& camera) {
  const Vec3 low = camera.WorldToScreen(object.ToWorld(Vec3(-corner, 0)));
  const Vec3 high = camera.WorldToScreen(object.ToWorld(Vec3(corner, 0)));
  return low.x <= 0 && low.y <= 0 && high.x >= engine::Screen::Width() && high.y >= engine::Screen::Height();
}

TEST(CoverScreenTest, TheSkyReachesTheEdgesOfScreensOfAnyShape) {
  constexpr Vec2 kPicture = {813, 501}, kMesh = {46.5f, 28.65f};
  constexpr std::pair<int, int> kShapes[] = {{1334, 750}, {2340, 1080}, {2400, 1000}, {3840, 1080}, {1280, 1024}};
  Player player;
  player.SignIn();
  for (const auto& [width, height] : kShapes) {
    player.Resize(width, height);
    const Ref<engine::Camera> camera = engine::Find("/ui/camera")->Get<engine::Camera>();
    EXPECT_TRUE(Fills(*engine::Find("/ui/panel/picture"), kPicture, *camera)) << width << "x" << height;
  }
  player.Resize(1334, 750);
  player.Tap("Enter the isles");
  player.ArriveInLobby();
  for (const auto& [width, height] : kShapes) {
    player.Resize(width, height);
    const Ref<engine::Camera> camera = engine::Camera::Main();
    EXPECT_TRUE(Fills(*camera->Owner()->FindChild("sky"), kMesh, *camera)) << width << "x" << height;
  }
}

}  // namespace
}  // namespace Tolvane
