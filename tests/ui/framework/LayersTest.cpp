#include <gmock/gmock.h>

#include "engine/render/Graphics.h"
#include "engine/render/Image.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "support/Stagehand.h"
#include "ui/framework/layers/UIMixWidget.h"
#include "ui/framework/layers/UIPanelLayer.h"
#include "ui/widgets/HalfColorUISprite.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using testing::ElementsAre;

class LayersTest : public testing::Test {
 protected:
  void ShowTwoLayers() {
    player.Show(R"(
        {"name": "a", "components": [{"type": "Panel", "depth": 5}, {"type": "UIPanelLayer"}], "children": [
          {"name": "top", "active": false, "components": [{"type": "Panel", "depth": 9}]},
          {"name": "low", "components": [{"type": "Panel", "depth": 1}]},
          {"name": "nested", "components": [{"type": "Panel"}, {"type": "UIPanelLayer", "layerType": "Overlay"}]}]},
        {"name": "b", "components": [{"type": "Panel"}, {"type": "UIPanelLayer"}], "children": [
          {"name": "top", "components": [{"type": "Panel", "depth": 1}]}]})");
  }
  std::vector<int> Depths(std::initializer_list<const char*> paths) {
    player.world.Steps(1);
    std::vector<int> depths;
    for (const char* path : paths) depths.push_back(player.Part<engine::Panel>(path)->Depth());
    return depths;
  }
  int QueueOf(const char* path) { return player.Part<engine::Renderer>(path)->OwnMaterial()->Queue(); }

  Stagehand player;
};

TEST_F(LayersTest, LayersOfOneTypeTakeConsecutiveDepths) {
  ShowTwoLayers();
  EXPECT_THAT(Depths({"a/low", "a", "a/top", "b", "b/top", "a/nested"}),
              ElementsAre(100000, 100001, 100002, 100003, 100004, 999999));
  player.Part("a")->SetActive(false);
  EXPECT_THAT(Depths({"b", "b/top"}), ElementsAre(100000, 100001));
  player.Part("a")->SetActive(true);
  EXPECT_THAT(Depths({"b", "a/low"}), ElementsAre(100000, 100002));
  player.Part<UIPanelLayer>("b")->SetLayer(UIPanelLayerTypes::System);
  EXPECT_THAT(Depths({"b", "a/low"}), ElementsAre(9000000, 100002));
}

TEST_F(LayersTest, AFrameInWhichNoLayerChangedRenumbersNothing) {
  ShowTwoLayers();
  player.Part<engine::Panel>("b/top")->SetDepth(7);
  player.Wait(1);
  player.Part("a/nested")->SetActive(false);
  EXPECT_THAT(Depths({"b/top"}), ElementsAre(7)) << "only another type has changed";
  UIPanelLayer::SetDirty();
  EXPECT_THAT(Depths({"b/top"}), ElementsAre(100003));
}

TEST_F(LayersTest, EffectsDrawInTheQueueOfTheirNearestOwner) {
  player.Expect("废弃!  name:old");
  player.Show(R"(
      {"name": "plate", "template": "ui/kit/plate"},
      {"name": "mix", "components": [{"type": "UIMixWidget"}], "children": [
        {"name": "sparks", "components": [{"type": "ParticleSystem"}]},
        {"name": "inner", "components": [{"type": "UIMixPanel", "depth": 3}], "children": [
          {"name": "plate", "template": "ui/kit/plate", "components": [{"type": "UIDirty"}]},
          {"name": "sparks", "components": [{"type": "ParticleSystem"}]}]}]},
      {"name": "mask", "components": [{"type": "UIStencilWidget"}]},
      {"name": "clear", "components": [{"type": "UIClearDepth"}]},
      {"name": "fixed", "components": [{"type": "ParticleSystem"}, {"type": "UIRenderQueueModify", "renderQueue": 3456}]},
      {"name": "old", "components": [{"type": "ParticleSystem"}, {"type": "UIEffectSortOrder", "depthOffset": 2}]})");
  player.Part<UIEffectSortOrder>("old")->depthOffset = 3;
  player.world.Steps(2);
  const auto stage = engine::Panel::Of(player.Part("mix"));
  const auto mask = player.Part<UIStencilWidget>("mask");
  EXPECT_GT(QueueOf("mix/sparks"), player.Part<engine::Widget>("plate")->FinalQueue());
  EXPECT_EQ(QueueOf("mix/sparks"), player.Part<UIMixWidget>("mix")->FinalQueue());
  EXPECT_EQ(QueueOf("mix/inner/sparks"), player.Part<UIMixPanel>("mix/inner")->StartQueue());
  EXPECT_EQ(QueueOf("fixed"), 3456);
  EXPECT_EQ(QueueOf("old"), stage->StartQueue() + stage->DrawCalls() + 3);
  EXPECT_EQ(mask->DrawMaterial()->Queue(), mask->FinalQueue());
  EXPECT_GT(player.Part<UIClearDepth>("clear")->FinalQueue(), mask->FinalQueue());
}

TEST(MaskWidgetsTest, TheyLeaveThePictureAsItIs) {
  Stagehand player(true);
  player.Expect("未全屏清除模版测试信息");
  player.Show(R"({"name": "plate", "template": "ui/kit/window"},
      {"name": "masks", "active": false, "children": [
        {"name": "mix", "components": [{"type": "UIMixWidget"}]},
        {"name": "add", "components": [{"type": "UIStencilWidget"}]},
        {"name": "clear", "components": [{"type": "UIStencilWidget", "m_Kind": "ClearMask"}]},
        {"name": "depth", "components": [{"type": "UIClearDepth"}]}]})");
  const auto before = engine::Graphics::Instance().Capture().Png();
  player.Part("masks")->SetActive(true);
  player.world.Steps(2);
  EXPECT_TRUE(engine::Graphics::Instance().Capture().Png() == before);
}

TEST_F(LayersTest, AHalfColourSpriteLooksNormalAtHalfGreyAndIsCutNotSqueezed) {
  player.Show(R"({"name": "plain", "template": "ui/kit/sprite", "spriteName": "white"},
      {"name": "half", "components": [{"type": "HalfColorUISprite", "spriteName": "white", "pivot": "BottomLeft"}]})");
  const auto sprite = player.Part<HalfColorUISprite>("half");
  sprite->SetSheet(player.Part<engine::Sprite>("plain")->Sheet());
  EXPECT_EQ(sprite->Tint(), HalfColorUISprite::HALF_COLOR);
  sprite->SetClipRect({0, 10, 50, 40});
  sprite->SetSkew({3, 5});
  engine::Geometry quad;
  sprite->Fill(quad);
  EXPECT_THAT(quad.vertices, ElementsAre(Vec3(3, 10, 0), Vec3(0, 50, 0), Vec3(50, 55, 0), Vec3(53, 15, 0)));
  EXPECT_NEAR(quad.uv[2].x, (sprite->DrawUv().x + sprite->DrawUv().z) / 2, 1e-6f);
  EXPECT_THAT(quad.colors, testing::Each(Color{1, 1, 1, 1}));
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
