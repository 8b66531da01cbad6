#include "Pictures.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"

namespace engine {
namespace {

class DrawOrder : public testing::Test {
 protected:
  std::string Middle() {
    world_.Step(0.1, true);
    return PixelAt(Graphics::Instance().Capture(), 50, 50);
  }
  World world_{{.offscreen = true}};
  Ref<Camera> camera_ = AddFlatCamera();
};

TEST_F(DrawOrder, SortingOrderThenQueueThenDistance) {
  auto red = AddQuad({0, 0, 3}, 4, MakeMaterial(kRed, "Engine/Sprite"));
  auto green = AddQuad({0, 0, 2}, 4, MakeMaterial(kGreen, "Engine/Sprite"));
  auto blue = AddQuad({0, 0, 1}, 4, MakeMaterial(kBlue, "Engine/Sprite"));
  EXPECT_EQ(Middle(), "0 0 255") << "the nearest comes last";
  red->SharedMaterial()->SetQueue(3001);
  EXPECT_EQ(Middle(), "255 0 0");
  green->SetSortingOrder(1);
  EXPECT_EQ(Middle(), "0 255 0");
  blue->SetSortingOrder(1);
  blue->Owner()->SetPosition({0, 0, 2});
  EXPECT_EQ(Middle(), "0 0 255") << "all else being equal, the younger one comes last";
}

TEST_F(DrawOrder, BodiesHideEachOtherByDepth) {
  AddQuad({0, 0, 1}, 4, MakeMaterial(kRed));
  AddQuad({0, 0, 3}, 4, MakeMaterial(kGreen))->SetSortingOrder(5);
  EXPECT_EQ(Middle(), "255 0 0");
}

TEST_F(DrawOrder, CamerasDrawTheirLayersByDepth) {
  AddQuad({0, 0, 1}, 4, MakeMaterial(kRed));
  AddQuad({0, 0, 5}, 4, MakeMaterial(kGreen))->Owner()->SetLayer(8);
  camera_->SetCullingMask(~(1u << 8));
  auto second = AddFlatCamera();
  second->SetCullingMask(1u << 8);
  second->SetClearing(ClearMode::Depth);
  second->SetDepth(1);
  EXPECT_EQ(Middle(), "0 255 0");
  second->SetDepth(-1);
  EXPECT_EQ(Middle(), "255 0 0");
}

TEST_F(DrawOrder, WhatIsDestroyedOrHiddenIsNotDrawn) {
  auto red = AddQuad({0, 0, 3}, 4, MakeMaterial(kRed));
  auto green = AddQuad({0, 0, 2}, 4, MakeMaterial(kGreen));
  green->Owner()->SetActive(false);
  EXPECT_EQ(Middle(), "255 0 0");
  Destroy(red);
  EXPECT_EQ(PixelAt(Graphics::Instance().Capture(), 50, 50), "255 0 0") << "the picture of this step stands";
  EXPECT_EQ(Middle(), "0 0 0");
}

TEST_F(DrawOrder, MaterialsGoToPartsAndTheSurplusOverAll) {
  auto quad = AddQuad({0, 0, 0}, 8, MakeMaterial(kRed));
  auto mesh = MakeQuad(8);
  mesh->parts = {3};  // the lower right half is a part of its own
  quad->SetShape(mesh);
  quad->SetMaterials({MakeMaterial(kRed), MakeMaterial(kGreen)});
  world_.Step(0.1, true);
  Image image = Graphics::Instance().Capture();
  EXPECT_EQ(PixelAt(image, 30, 70), "255 0 0");
  EXPECT_EQ(PixelAt(image, 70, 30), "0 255 0");

  quad->SetMaterials({nullptr, MakeMaterial(kGreen)});
  world_.Step(0.1, true);
  EXPECT_EQ(PixelAt(Graphics::Instance().Capture(), 30, 70), "0 0 0");

  auto over = MakeMaterial({0, 0, 1, 1});
  over->SetQueue(2001);
  quad->SetMaterials({MakeMaterial(kRed), MakeMaterial(kGreen), over});
  EXPECT_EQ(Middle(), "0 0 255");
}

TEST_F(DrawOrder, AMaskLetsThroughWhereItWasWritten) {
  constexpr const char* kFile =
      R"({{"name": "Test/{0}", "queue": 3000, "blend": "alpha", "depthTest": false, "depthWrite": false,
    "stencil": "{0}", "properties": {{"_Color": [1, 1, 1, 1]}}}}
---
vec4 shade() {{ return _Color; }}
)";
  auto made = [&](const char* stencil, Color color, int queue) {
    auto material = std::make_shared<Material>(Shader::Parse(fmt::format(fmt::runtime(kFile), stencil)));
    material->SetMainColor(color);
    material->SetQueue(queue);
    return material;
  };
  AddQuad({0, 0, 0}, 4, made("write", {0, 0, 0, 0}, 3000));
  AddQuad({0, 0, 0}, 8, made("test", kRed, 3001));
  AddQuad({0, 0, 0}, 4, made("clear", {0, 0, 0, 0}, 3002));
  AddQuad({0, 0, 0}, 8, made("test", kGreen, 3003));
  EXPECT_EQ(Middle(), "255 0 0");
  EXPECT_EQ(PixelAt(Graphics::Instance().Capture(), 20, 20), "0 0 0");
}

TEST_F(DrawOrder, WithoutDepthTestAPictureMayStillClearTheDepth) {
  auto clear =
      std::make_shared<Material>(Shader::Parse(R"({"name": "Test/ClearDepth", "blend": "alpha", "depthTest": false}
---
vec4 place() { return vec4(uv * 2.0 - 1.0, 1, 1); }
vec4 shade() { return vec4(0); }
)"));
  AddQuad({0, 0, 1}, 4, MakeMaterial(kRed))->SetSortingOrder(-2);
  AddQuad({0, 0, 5}, 1, clear)->SetSortingOrder(-1);
  AddQuad({0, 0, 5}, 4, MakeMaterial(kGreen));
  EXPECT_EQ(Middle(), "0 255 0");
}

TEST_F(DrawOrder, ParticlesMovedByCodeAreDrawnThere) {
  auto system = SceneObject::Create("sparks")->Add<ParticleSystem>();
  system->SetEmissionOn(false);
  system->SetMaterials({MakeMaterial(kWhite)});
  system->SetMaxParticles(10);
  system->SetStartSize(0.5f);
  system->SetStartLifetime(100);
  system->Emit(15);
  ASSERT_EQ(system->Particles().size(), 10u);
  for (size_t i = 0; i < 10; ++i) {
    system->Particles()[i].position = {float(i) - 4.5f, 2, 0};
    system->Particles()[i].velocity = {};
  }
  world_.Step(0.1, true);
  Image image = Graphics::Instance().Capture();
  for (int i = 0; i < 10; ++i) {
    EXPECT_EQ(PixelAt(image, 5 + i * 10, 70), "255 255 255") << i;
    EXPECT_EQ(PixelAt(image, i * 10, 70), "0 0 0") << i;
  }
}

TEST_F(DrawOrder, ASpriteHasAHundredPixelsAMetre) {
  Image half{200, 100, std::vector<uint8_t>(200 * 100 * 4, 255)};
  for (size_t i = 0; i < 200 * 50 * 4; i += 4) half.rgba[i] = 0;  // the upper half is not red
  auto sprite = SceneObject::Create("sprite")->Add<SpriteRenderer>();
  sprite->SetPicture(Texture::Make(half));
  sprite->SetTint({1, 1, 0, 1});
  world_.Step(0.1, true);
  Image image = Graphics::Instance().Capture();
  EXPECT_EQ(PixelAt(image, 41, 53), "0 255 0");
  EXPECT_EQ(PixelAt(image, 58, 46), "255 255 0");
  EXPECT_EQ(PixelAt(image, 38, 46), "0 0 0");
  EXPECT_EQ(PixelAt(image, 50, 56), "0 0 0");
}

}  // namespace
}  // namespace engine
