#include <gmock/gmock.h>

#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"
#include "support/Stagehand.h"
#include "support/TestScripts.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/ColorLayer.h"
#include "ui/widgets/CommonBoxes.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

TEST(UIToolSceneTest, InputIsBlockedUntilTheLatestEndAtEveryWindowSize) {
  Stagehand player;
  player.Show(R"({"name": "far", "template": "ui/kit/button", "position": [560, 330, 0]})");
  player.Part<ButtonEx>("far")->onClick.Add([] {});
  const auto isBlockedAfter = [&](float seconds) {
    player.Wait(seconds);
    return !OnScreen::IsReachable(player.Part("far"));
  };
  UITool::DisabledInput(2);
  EXPECT_TRUE(isBlockedAfter(1));
  UITool::DisabledInput(5);
  UITool::DisabledInput(0.5f);
  EXPECT_TRUE(isBlockedAfter(4.8f));
  EXPECT_FALSE(isBlockedAfter(0.4f));

  UITool::DisabledInput(30);
  player.Resize(2340, 1080);
  EXPECT_EQ(OnScreen::HitAt({2335, 5})->Parent()->Name(), "DisabledInputMask");
  UITool::EnabledInput();
  EXPECT_FALSE(isBlockedAfter(0.1f));
  UITool::DisabledInput(1);
  EXPECT_FALSE(isBlockedAfter(1.1f)) << "the lifted block no longer counts";
}

TEST(UIToolSceneTest, ANumberGetsOneSpriteForEachCharacter) {
  Stagehand player;
  player.Show(
      R"({"name": "number", "components": [{"type": "Grid"}], "children": [{"name": "digit", "components": [{"type": "Sprite"}]}]})");
  const auto show = [&](int64_t value) {
    UITool::Label2ImageLabel(player.Part("number"), value, "num_");
    std::string names;
    for (const auto& sprite : player.Part("number")->GetAllInChildren<engine::Sprite>())
      names += sprite->SpriteName() + ' ';
    return names;
  };
  EXPECT_EQ(show(305), "num_3 num_0 num_5 ");
  EXPECT_EQ(show(7), "num_7 ");
  EXPECT_EQ(show(-120), "num_- num_1 num_2 num_0 ");
}

TEST(UIToolSceneTest, PathsOfObjectsAlsoForScripts) {
  engine::World world;
  const Ref<SceneObject> top = SceneObject::Create("A");
  const Ref<SceneObject> leaf = SceneObject::Create("C", SceneObject::Create("B", top));
  EXPECT_EQ(UITool::GetObjectPath(leaf, false), "/A/B");
  EXPECT_EQ(UITool::GetObjectPath(leaf, top, true, false), "B/C");
  EXPECT_EQ(UITool::GetObjectPath(leaf, leaf->Parent(), false, false), "");
  StartScripts(world);
  EXPECT_EQ(RunScript("return Tolvane.Mirel.View.Panel.UITool.GetObjectPath(SceneObject.Find('C'), true)"), "/A/B/C");
}

TEST(UIToolSceneTest, ComponentsThatOnlyTemplatesCarryWork) {
  Stagehand player;
  player.Show(R"({"name": "text", "template": "ui/kit/text"},
      {"name": "flash", "components": [{"type": "AnimActionHelper"}]},
      {"name": "box", "components": [{"type": "ConfirmBoxPanel", "titleLabel": "text", "descriptionLabel": "text",
                                      "OnConfirm": [{"target": "flash", "method": "DestroySelf"}]}]},
      {"name": "veil", "template": "ui/kit/sprite", "components": [{"type": "TweenColor"}, {"type": "ColorLayer", "texture": "veil", "tweenColor": "veil"}]})");
  const Ref<SceneObject> flash = player.Part("flash");
  const auto box = player.Part<ConfirmBoxPanel>("box");
  box->OpenPanel("Title", "Sure?");
  box->Confirm();
  EXPECT_FALSE(flash || box->IsOpen());

  const Ref<ColorLayer> veil = ColorLayer::GetInstance();
  veil->Show(ColorLayerType::Top, true, {0, 0, 0, 0}, {1, 0, 0, 1}, 0.5f);
  player.Wait(1);
  EXPECT_EQ(veil->texture->Depth(), 3010);
  EXPECT_EQ(veil->texture->Tint(), (Color{1, 0, 0, 1}));
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
