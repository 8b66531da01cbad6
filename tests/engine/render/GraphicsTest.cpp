#include "engine/render/Graphics.h"

#include "Pictures.h"
#include "engine/render/PackedImage.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Texture.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiRoot.h"

namespace engine {
namespace {

TEST(Graphics, CapturesTheStepInTheScreensSize) {
  World world({.offscreen = true});
  AddFlatCamera();
  auto material = MakeMaterial(kRed);
  AddQuad({2.5f, 2.5f, 0}, 5, material);
  world.Step(0.1);
  Image image = Graphics::Instance().Capture();
  EXPECT_EQ(PixelAt(image, 75, 75), "255 0 0") << "drawn first if the loop has not";
  EXPECT_EQ(PixelAt(image, 25, 25), "0 0 0");

  Image part = Graphics::Instance().Capture({40, 40, 20, 30});
  EXPECT_EQ(part.width, 20);
  EXPECT_EQ(part.height, 30);
  EXPECT_EQ(PixelAt(part, 9, 29), "0 0 0");
  EXPECT_EQ(PixelAt(part, 10, 29), "255 0 0");

  Screen::Set(200, 80);
  world.Step(0.1, true);
  image = Graphics::Instance().Capture();
  EXPECT_EQ(image.width, 200);
  EXPECT_EQ(image.height, 80);
}

TEST(Graphics, HeadlessEverythingIsTheSameButThePicture) {
  std::vector<std::string> states;
  for (bool offscreen : {false, true}) {
    World world({.offscreen = offscreen});
    EXPECT_EQ(Graphics::Instance().HasContext(), offscreen);
    auto camera = AddFlatCamera();
    int drawnEffects = 0;
    camera->Effects += {[&](const RenderTexture& from, RenderTexture* to) {
      ++drawnEffects;
      Graphics::Instance().Blit(from, to);
    }};
    AddQuad({0, 0, 0}, 5, MakeMaterial(kRed));
    auto sparks = SceneObject::Create("sparks")->Add<ParticleSystem>();
    sparks->SetShapeRadius(1);
    sparks->SetStartColor(kRed);
    auto widget = AddChild(SceneObject::Create("root")->Add<UiRoot>()->Owner())->Add<TextureWidget>();
    widget->SetPicture(Texture::White());
    widget->Owner()->SetLocalPosition({500, 0, 0});
    for (int i = 0; i < 100; ++i) world.Step(1 / 30.0, true);

    Vec3 corner = camera->WorldToScreen(widget->WorldCorners()[0]);
    std::string state = fmt::format("{} {} {}\n", corner.x, corner.y, corner.z);
    EXPECT_GT(widget->FinalQueue(), 0);
    for (const Particle& each : sparks->Particles()) {
      Vec3 pixel = camera->WorldToScreen(each.position);
      state += fmt::format("{} {} {} {}\n", pixel.x, pixel.y, pixel.z, each.remaining);
    }
    states.push_back(state);
    EXPECT_EQ(drawnEffects, offscreen ? 100 : 0);
    Image image = Graphics::Instance().Capture();
    EXPECT_EQ(image.width, 100);
    EXPECT_EQ(PixelAt(image, 50, 40), offscreen ? "255 0 0" : "0 0 0");
    EXPECT_EQ(image.rgba[3], 255);
  }
  EXPECT_GT(states[0].size(), 1000u);
  EXPECT_EQ(states[0], states[1]);
}

TEST(Graphics, TheOverlayLiesOverAllCameras) {
  World world({.offscreen = true});
  AddFlatCamera();
  AddQuad({0, 0, 0}, 10, MakeMaterial(kRed));
  Graphics& graphics = Graphics::Instance();
  graphics.DrawScreen(*Texture::White(), 1);  // outside the overlay: nothing
  graphics.Overlay += {[&] { graphics.DrawScreen(*Texture::White(), 0.5f); }};
  world.Step(0.1, true);
  EXPECT_EQ(PixelAt(graphics.Capture(), 50, 50), "255 128 128");
}

TEST(Graphics, BlitsWithASpread) {
  World world({.offscreen = true});
  Image dot = Image::Black(8, 8);
  dot.rgba[(3 * 8 + 3) * 4] = 255;
  auto from = Texture::Make(dot);
  from->SetSmooth(false);
  auto to = RenderTexture::Temporary(8, 8);
  Graphics::Instance().Blit(*from, to.get());
  EXPECT_EQ(PixelAt(to->Read(), 3, 4), "255 0 0");
  Graphics::Instance().Blit(*from, to.get(), nullptr, 1);
  Image blurred = to->Read();
  EXPECT_EQ(PixelAt(blurred, 3, 4), "0 0 0");
  for (auto [x, y] : {std::pair{2, 3}, {2, 5}, {4, 3}, {4, 5}}) EXPECT_EQ(PixelAt(blurred, x, y), "64 0 0");
}

TEST(Graphics, RenderTexturesGoBackToTheirPool) {
  World world;
  auto first = RenderTexture::Temporary(64, 32);
  const RenderTexture* place = first.get();
  EXPECT_NE(RenderTexture::Temporary(64, 32).get(), place);
  first.reset();
  EXPECT_NE(RenderTexture::Temporary(64, 32, 24).get(), place) << "one with depth is another";
  EXPECT_EQ(RenderTexture::Temporary(64, 32).get(), place);
}

TEST(Graphics, PicturesGoIntoFilesAndBack) {
  Image image{2, 1, {10, 20, 30, 255, 200, 100, 50, 40}};
  auto again = Image::Decode(image.Png());
  ASSERT_TRUE(again);
  EXPECT_EQ(again->rgba, image.rgba);
  EXPECT_TRUE(Image::Decode(image.Jpeg(90)));
  EXPECT_EQ(Image::Decode(PackedImage::Pack(image))->rgba, image.rgba);
  for (std::string cut : {image.Png(), PackedImage::Pack(image)}) {
    cut.resize(cut.size() / 2);
    EXPECT_FALSE(Image::Decode(cut));
  }
  EXPECT_FALSE(Image::Decode("no picture"));
  EXPECT_EQ((Image{5, 5, {1, 2}}.Png()), "") << "pixels are missing";
}

TEST(Graphics, APictureThatNobodySeesLeavesTheCardAndComesBack) {
  constexpr int kLong = 2200;
  World world({.offscreen = true});
  AddFlatCamera();
  int made = 0;
  Asset<Material> material = MakeMaterial(kWhite);
  material->SetMainTexture(Texture::MakeLater(1, 1, [&] {
    ++made;
    return Image{1, 1, {255, 0, 0, 255}};
  }));
  const Ref<SceneObject> quad = AddQuad({}, 2, material)->Owner();
  const auto centerAfter = [&](int pictures) {
    for (int i = 0; i < pictures; ++i) world.Step(0, true);
    return PixelAt(Graphics::Instance().Capture(), 50, 50);
  };
  EXPECT_EQ(centerAfter(kLong), "255 0 0");
  EXPECT_EQ(made, 1);
  quad->SetActive(false);
  EXPECT_EQ(centerAfter(kLong), "0 0 0");
  quad->SetActive(true);
  EXPECT_EQ(centerAfter(1), "255 0 0");
  EXPECT_EQ(made, 2);

  material->MainTexture()->Write(0, 0, {1, 1, {0, 255, 0, 255}});  // what is written could not be made again
  EXPECT_EQ(centerAfter(1), "0 255 0");
  quad->SetActive(false);
  centerAfter(kLong);
  quad->SetActive(true);
  EXPECT_EQ(centerAfter(1), "0 255 0");
}

TEST(Graphics, ATextureCanGrowInPieces) {
  World world({.offscreen = true});
  auto texture = Texture::Make(Image::Black(4, 4));
  auto to = RenderTexture::Temporary(4, 4);
  texture->SetSmooth(false);
  texture->Write(0, 0, Image{1, 1, {255, 0, 0, 255}});
  Graphics::Instance().Blit(*texture, to.get());
  texture->Write(3, 3, Image{1, 1, {0, 255, 0, 255}});
  texture->Write(3, 3, Image{2, 1, {9, 9, 9, 9, 9, 9, 9, 9}});  // does not fit
  Graphics::Instance().Blit(*texture, to.get());
  Image image = to->Read();
  EXPECT_EQ(PixelAt(image, 0, 3), "255 0 0");
  EXPECT_EQ(PixelAt(image, 3, 0), "0 255 0");
}

}  // namespace
}  // namespace engine
