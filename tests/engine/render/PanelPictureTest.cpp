#include <gmock/gmock.h>

#include "Pictures.h"
#include "engine/render/Texture.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiRoot.h"

namespace engine {
namespace {

// Panels on a screen whose units are pixels, its middle at 667, 375.
class PanelPicture : public testing::Test {
 protected:
  PanelPicture() {
    auto view = SceneObject::Create("view", root_);
    view->SetPosition({0, 0, -5});
    auto camera = view->Add<Camera>();
    camera->SetOrthographic(true);
    camera->SetOrthographicSize(1);
    camera->SetBackground(kBlack);
  }

  Ref<Panel> AddPanel(int depth) {
    auto panel = SceneObject::Create("panel", root_)->Add<Panel>();
    panel->SetDepth(depth);
    panel->Owner()->SetLocalScale({1, 1, 1});
    return panel;
  }
  Ref<TextureWidget> AddPicture(Ref<Panel> panel, Color color, int depth, int size = 100) {
    auto widget = AddChild(panel->Owner())->Add<TextureWidget>();
    widget->SetPicture(Texture::White());
    widget->SetTint(color);
    widget->SetDepth(depth);
    widget->SetWidth(size);
    widget->SetHeight(size);
    return widget;
  }
  std::string At(int x, int y) {
    world_.Step(0.1, true);
    return PixelAt(Graphics::Instance().Capture(), 667 + x, 375 + y);
  }

  World world_{{.offscreen = true}};
  Ref<SceneObject> root_ = SceneObject::Create("root")->Add<UiRoot>()->Owner();
};

TEST_F(PanelPicture, PanelsAndWidgetsLieByTheirDepth) {
  auto low = AddPanel(1), high = AddPanel(2);
  auto red = AddPicture(low, kRed, 9);
  AddPicture(low, kGreen, 3);
  AddPicture(high, kBlue, 0, 20);
  EXPECT_EQ(At(0, 0), "0 0 255");
  EXPECT_EQ(At(30, 30), "255 0 0");
  red->SetDepth(1);
  EXPECT_EQ(At(30, 30), "0 255 0");
  low->SetDepth(3);
  EXPECT_EQ(At(0, 0), "0 255 0");
  high->SetSortingOrder(1);
  EXPECT_EQ(At(0, 0), "0 0 255");
  red->SetWidth(200);
  EXPECT_EQ(At(99, 30), "255 0 0");
  EXPECT_EQ(At(101, 30), "0 0 0");
}

TEST_F(PanelPicture, APanelWithoutADepthLiesAboveTheOneAroundIt) {
  auto screen = AddPanel(10), list = AddPanel(0), window = AddPanel(0), inWindow = AddPanel(0);
  list->Owner()->SetParent(screen->Owner(), false);
  window->Owner()->SetParent(screen->Owner(), false);
  inWindow->Owner()->SetParent(window->Owner(), false);
  AddPicture(inWindow, kWhite, 0, 20);
  AddPicture(window, kGreen, 0, 50);
  AddPicture(list, kBlue, 0, 80);
  AddPicture(screen, kRed, 0);
  auto colors = [&] { return std::vector{At(0, 0), At(20, 20), At(30, 30), At(45, 45)}; };
  EXPECT_THAT(colors(), testing::ElementsAre("255 255 255", "0 255 0", "0 0 255", "255 0 0"));
  AddPicture(AddPanel(5), {1, 1, 0, 1}, 0, 60);
  EXPECT_EQ(At(0, 0), "255 255 255");
  inWindow->Owner()->SetParent(root_, false);
  EXPECT_EQ(At(0, 0), "0 255 0") << "it has left the screen";
}

TEST_F(PanelPicture, AnAdditiveMaterialAddsTheSpriteToWhatLiesBelow) {
  auto panel = AddPanel(1);
  AddPicture(panel, kRed, 0);
  auto light = AddPicture(panel, {0, 0.5f, 0, 1}, 1);
  EXPECT_EQ(At(0, 0), "0 128 0");
  light->SetDrawMaterial(MakeMaterial(kWhite, "Engine/SpriteAdditive"));
  EXPECT_EQ(At(0, 0), "255 128 0");
  light->SetAlpha(0.5f);
  EXPECT_EQ(At(0, 0), "255 64 0");

  auto atlasMaterial = MakeMaterial(kWhite, "Engine/Sprite");
  atlasMaterial->SetMainTexture(Texture::Make(Image{2, 1, {255, 255, 255, 255, 0, 0, 0, 0}}));
  auto star = AddChild(panel->Owner())->Add<Sprite>();
  star->SetSheet(std::make_shared<Atlas>("sky", atlasMaterial, std::vector{AtlasSprite{"star", {0, 0, 1, 1}}}));
  star->SetSpriteName("star");
  star->SetTint({0, 0, 1, 0.2f});
  star->SetDrawMaterial(light->DrawMaterial());
  star->SetDepth(2);
  EXPECT_EQ(At(0, 0), "255 64 51") << "with its own texture";
}

TEST_F(PanelPicture, AFinePatternShownSmallTurnsGreyAndOneNearItsSizeStaysSharp) {
  const auto makePicture = [](auto isWhite) {
    constexpr int kSide = 144;
    Image image = Image::Black(kSide, kSide);
    for (int i = 0; i < kSide * kSide; ++i) {
      if (isWhite(i % kSide, i / kSide)) std::fill_n(&image.rgba[size_t(i) * 4], 3, uint8_t{255});
    }
    return Texture::Make(image);
  };
  auto panel = AddPanel(1);
  AddPicture(panel, kWhite, 0, 48)->SetPicture(makePicture([](int x, int y) { return (x + y) % 2 == 0; }));
  for (int x : {-20, -7, 0, 13}) EXPECT_NEAR(std::stoi(At(x, x / 2)), 128, 2);

  const Asset<Texture> halves = makePicture([](int x, int) { return x >= 72; });
  for (int size : {48, 96}) AddPicture(panel, kWhite, size, size)->SetPicture(halves);
  At(0, 0);
  EXPECT_EQ(At(-1, 0), "0 0 0") << "though it is also shown small";
  EXPECT_EQ(At(0, 0), "255 255 255");
}

TEST_F(PanelPicture, APictureBetweenTwoLayoutsLeavesOutWhatHasGone) {
  auto panel = AddPanel(1);
  AddPicture(panel, kRed, 0);
  EXPECT_EQ(At(0, 0), "255 0 0");
  world_.AddSystem(Phase::End, -1, [panel] { Destroy(panel); });
  world_.Step(0.1);
  EXPECT_EQ(PixelAt(Graphics::Instance().Capture(), 667, 375), "0 0 0");
  std::string early;
  world_.AddSystem(Phase::Update, 0, [&] { early = PixelAt(Graphics::Instance().Capture(), 667, 375); });
  world_.Step(0.1);
  EXPECT_EQ(early, "0 0 0");
}

TEST_F(PanelPicture, AMeshGoesBetweenTwoWidgets) {
  auto panel = AddPanel(1);
  auto below = AddPicture(panel, kRed, 0), above = AddPicture(panel, kBlue, 2, 20);
  above->SetPicture(Texture::Make(Image{1, 1, {255, 255, 255, 255}}));  // a draw call of its own
  auto mesh = AddQuad({}, 50, MakeMaterial(kGreen, "Engine/Sprite"));
  mesh->Owner()->SetParent(panel->Owner(), false);
  world_.Step(0.1);
  ASSERT_LT(below->FinalQueue(), above->FinalQueue());
  mesh->SharedMaterial()->SetQueue(below->FinalQueue());
  EXPECT_EQ(At(20, 20), "0 255 0");
  EXPECT_EQ(At(0, 0), "0 0 255");
  EXPECT_EQ(At(30, 30), "255 0 0");
}

TEST_F(PanelPicture, AClipFadesAtItsEdge) {
  auto panel = AddPanel(1);
  AddPicture(panel, kWhite, 0, 300);
  panel->SetClipMode(Clipping::Soft);
  panel->SetBaseRegion({50, 0, 100, 100});
  panel->SetSoftness({20, 1});
  EXPECT_EQ(At(50, 0), "255 255 255");
  EXPECT_EQ(At(-1, 0), "0 0 0");
  EXPECT_EQ(At(50, 55), "0 0 0");
  int half = std::stoi(At(9, 0));
  EXPECT_NEAR(half, 122, 16) << "half-way through the edge";
}

}  // namespace
}  // namespace engine
