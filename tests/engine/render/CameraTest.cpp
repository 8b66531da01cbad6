/*
 * Checks how a camera maps between world and screen, which camera is the main one, and what
 * reaches a picture. The first tests need just numbers, with positions whose z is the depth before
 * the camera. The drawing tests use an offscreen world, a flat camera and a quad, and compare
 * single pixels of a target or of the captured screen.
 */
#include "engine/render/Camera.h"

#include "Pictures.h"
#include "engine/render/Texture.h"

namespace engine {
namespace {

void ExpectNear(Vec3 a, Vec3 b, float most = 0.001f) {
  for (int i = 0; i < 3; ++i) EXPECT_NEAR(a[i], b[i], most) << "number " << i;
}

TEST(Camera, TellsWherePointsAreOnTheScreen) {
  World world;
  Screen::Set(1000, 500);
  auto object = SceneObject::Create("camera");
  auto camera = object->Add<Camera>();
  camera->SetFieldOfView(90);
  ExpectNear(camera->WorldToScreen({0, 0, 10}), {500, 250, 10});
  // At 90 degrees the view reaches 10 up at depth 10 and, on a screen twice as wide as high, 20
  // sideways. So x is 500 + 500 * 10 / 20 = 750, and y is the upper edge, 500.
  ExpectNear(camera->WorldToScreen({10, 10, 10}), {750, 500, 10});
  ExpectNear(camera->WorldToViewport({-20, -10, 10}), {0, 0, 10});
  EXPECT_LT(camera->WorldToScreen({1, 1, -5}).z, 0);

  camera->SetViewport({0.5f, 0, 0.5f, 1});
  EXPECT_EQ(camera->PixelWidth(), 500);
  ExpectNear(camera->WorldToScreen({0, 0, 10}), {750, 250, 10});
}

TEST(Camera, ComesBackFromTheScreen) {
  World world;
  auto object = SceneObject::Create("camera");
  object->SetPosition({3, 2, -4});
  object->SetRotation(Euler({20, 130, 5}));
  auto camera = object->Add<Camera>();
  for (bool flat : {false, true}) {
    camera->SetOrthographic(flat);
    for (Vec3 point : {Vec3(1, 2, 3), Vec3(-30, 5, 40), Vec3(4, 1, -20)}) {
      Vec3 pixel = camera->WorldToScreen(point);
      ExpectNear(camera->ScreenToWorld(pixel), point);
      // The ray leads forwards, so it cannot pass through points behind the camera; the way back
      // with the depth must hold for them too.
      if (pixel.z < camera->Near()) continue;
      Ray ray = camera->ScreenToRay(Vec2(pixel));
      Vec3 way = Normalize(ray.direction);
      // The place on the ray nearest to the point has to be the point itself.
      ExpectNear(ray.origin + way * glm::dot(point - ray.origin, way), point);
    }
  }
}

TEST(Camera, TheMainOneIsTheOldestEnabledOneWithTheTag) {
  World world;
  EXPECT_FALSE(Camera::Main());
  // Older than the two below, yet it must not become the main one.
  SceneObject::Create("other")->Add<Camera>();
  auto first = AddFlatCamera(), second = AddFlatCamera();
  EXPECT_EQ(Camera::Main(), first);
  first->SetEnabled(false);
  EXPECT_EQ(Camera::Main(), second);
  first->SetEnabled(true);
  Destroy(first->Owner());
  EXPECT_EQ(Camera::Main(), second);
}

TEST(Camera, DrawsIntoItsTargetWhenAsked) {
  World world({.offscreen = true});
  auto camera = AddFlatCamera();
  AddQuad({0, 0, 0}, 5, MakeMaterial(kRed));
  // Switched off, it draws just when Render or RenderWith is called.
  camera->SetEnabled(false);
  auto target = RenderTexture::Temporary(50, 50, 24);
  camera->SetTarget(target);

  camera->Render();
  Image image = target->Read();
  EXPECT_EQ(image.width, 50);
  EXPECT_EQ(PixelAt(image, 25, 25), "255 0 0");
  EXPECT_EQ(PixelAt(image, 5, 5), "0 0 0");

  auto plain = Shader::Find("Engine/Text");
  camera->RenderWith(*plain);
  EXPECT_EQ(PixelAt(target->Read(), 25, 25), "255 0 0") << "the material's values go to the other shader";
}

TEST(Camera, EachEffectTurnsThePictureIntoTheNext) {
  World world({.offscreen = true});
  auto camera = AddFlatCamera();
  AddQuad({0, 0, 0}, 5, MakeMaterial(kWhite));
  auto halve = MakeMaterial({0.5f, 0.5f, 0.5f, 1}), redden = MakeMaterial({1, 0, 0, 1});
  std::vector<bool> last;
  auto through = [&](const Asset<Material>& material) {
    return [&last, material](const RenderTexture& from, RenderTexture* to) {
      last.push_back(to == nullptr);
      Graphics::Instance().Blit(from, to, material.get());
    };
  };
  camera->Effects += {through(halve)};
  // Throws before it draws or notes anything, so the chain goes on with the halved picture and
  // `last` gets two entries, the second for the screen.
  camera->Effects += {[](const RenderTexture&, RenderTexture*) { throw std::runtime_error("broken"); }};
  camera->Effects += {through(redden)};

  world.Step(0.1, true);
  // White halved is 128, and the red material then leaves only the first channel.
  EXPECT_EQ(PixelAt(Graphics::Instance().Capture(), 50, 50), "128 0 0");
  EXPECT_EQ(last, (std::vector{false, true}));

  Graphics::Instance().SetQuality(0);
  world.Step(0.1, true);
  // White again: at quality 0 the effects are left out, though they are still attached.
  EXPECT_EQ(PixelAt(Graphics::Instance().Capture(), 50, 50), "255 255 255");
}

}  // namespace
}  // namespace engine
