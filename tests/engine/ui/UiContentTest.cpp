#include "UiStage.h"
#include "engine/audio/AudioSource.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/render/Image.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Button.h"
#include "engine/ui/Font.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiDrawList.h"
#include "engine/ui/UiTween.h"
#include "support/TestContent.h"
#include "support/TestLog.h"

namespace engine {
namespace {

constexpr const char* kWindow = R"({"name": "Window", "components": [
  {"type": "Panel", "depth": 3, "clipMode": "Soft", "baseRegion": [0, 0, 300, 200], "softness": [4, 4]}],
 "children": [
  {"name": "title", "position": [0, 80, 0], "components": [
    {"type": "Label", "text": "Bag", "width": 200, "height": 30, "fontSize": 24, "tint": "#FFCC00", "align": "Left", "style": "Bold",
     "overflowMethod": "ResizeHeight", "pivot": "TopLeft", "depth": 2, "leftAnchor": {"target": ".", "relative": 0, "absolute": 10}}]},
  {"name": "ok", "components": [
    {"type": "Widget", "width": 100, "height": 40, "resizeCollider": true}, {"type": "BoxCollider"},
    {"type": "Button", "tweenTarget": "title", "pressed": "#808080", "onClick": [{"target": "tab", "method": "OnClick"}]}]},
  {"name": "tab", "components": [
    {"type": "Toggle", "value": true, "mark": "title", "onChange": [{"target": "title", "method": "PlayForward"}]}]}]})";

class UiContentTest : public UiStage {};

TEST_F(UiContentTest, ATemplateSetsEverythingAndItsCopyEqualsIt) {
  TestLog log;
  Ref<SceneObject> window = Instantiate(ParseTemplate(kWindow), root_);
  ASSERT_EQ(log.All(), "");
  Ref<SceneObject> copy = Instantiate(window, root_);
  Step();
  for (const Ref<SceneObject>& each : {window, copy}) {
    EXPECT_EQ(each->Get<Panel>()->Depth(), 3);
    EXPECT_EQ(each->Get<Panel>()->FinalRegion(), Vec4(0, 0, 300, 200));
    Ref<Label> title = each->FindChild("title")->Get<Label>();
    EXPECT_EQ(title->Text(), "Bag");
    EXPECT_EQ(title->FontSize(), 24);
    EXPECT_EQ(title->Pivot(), Side::TopLeft);
    EXPECT_EQ(title->Style(), FontStyle::Bold);
    EXPECT_EQ(title->Tint(), (Color{1, 0.8f, 0, 1}));
    EXPECT_EQ(title->leftAnchor.target, each) << "references stay inside the copy";
    EXPECT_EQ(title->Owner()->LocalPosition().x, -140);
    Ref<Toggle> tab = each->FindChild("tab")->Get<Toggle>();
    EXPECT_EQ(tab->mark, title);
    EXPECT_EQ(each->FindChild("ok")->Get<Button>()->onClick.calls.at(0).target, tab->Owner());
    EXPECT_EQ(each->FindChild("ok")->Get<BoxCollider>()->Size().x, 100);
  }
  EXPECT_EQ(log.All(), "") << "the first value of a template runs no list";
}

TEST_F(UiContentTest, NumbersThatNameNothingDoNoHarm) {
  Ref<SceneObject> object = AddChild(root_, ParseTemplate(R"({"name": "odd", "components": [{"type": "Button"},
      {"type": "TextureWidget", "pivot": 9, "kind": "Filled", "direction": 7}, {"type": "Anchor", "corner": -1}]})"));
  object->Get<TextureWidget>()->SetPicture(Texture::White());
  object->SendMessage("SetState", {4, true});
  Step();
  EXPECT_EQ(object->Get<Widget>()->LocalCorners()[0], Vec3(-50, -50, 0));
  EXPECT_EQ(object->Get<Button>()->GetState(), Button::Normal);
}

TEST_F(UiContentTest, WhatATemplateNamesInVainHasItsPlainStandIn) {
  TestLog log;
  Ref<SceneObject> object = AddChild(root_, ParseTemplate(R"({"name": "bare", "components": [
      {"type": "TextureWidget", "picture": "no/picture"}, {"type": "MeshRenderer", "materials": ["no/material"]},
      {"type": "AudioSource", "clip": "no/sound", "playOnAwake": true}], "children": [
      {"name": "icon", "components": [{"type": "Sprite", "sheet": "no/atlas", "spriteName": "star"}]},
      {"name": "text", "components": [{"type": "Label", "textFont": "no/font", "text": "abc"}]}]})"));
  Step();
  EXPECT_EQ(object->Get<TextureWidget>()->Picture(), Texture::White());
  ASSERT_TRUE(object->Get<MeshRenderer>()->SharedMaterial());
  EXPECT_EQ(object->Get<MeshRenderer>()->SharedMaterial()->Program()->Name(), "Engine/Unlit");
  EXPECT_FALSE(object->Get<AudioSource>()->IsPlaying());
  EXPECT_EQ(object->GetInChildren<Sprite>()->FinalQueue(), -1);
  EXPECT_EQ(object->GetInChildren<Label>()->PrintedSize(), TextLayout::Size("abc", {}));
  EXPECT_EQ(log.Count(), 5) << "one line each:\n" << log.All();
}

TEST(UiFiles, APictureThatCannotBeReadIsWhite) {
  TestContent content;
  content.Write("resources/ui/face.png", Image::Black(2, 2).Png());
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  Resources::AddLoader<Texture>(".png", [](const AssetSource&) { return nullptr; });  // as if damaged since
  TestLog log;
  auto object = ParseTemplate(R"({"name": "face", "components": [{"type": "TextureWidget", "picture": "ui/face"}]})");
  EXPECT_EQ(object->Get<TextureWidget>()->Picture(), Texture::White());
  EXPECT_EQ(log.Count(), 1) << log.All();
}

TEST(UiFiles, AtlasesAndFontsComeFromContent) {
  TestContent content;
  Image picture{4, 2, std::vector<uint8_t>(32, 255)};
  content.Write("resources/ui/icons.png", picture.Png());
  content.Write("resources/ui/icons.atlas.json", R"({"image": "icons.png", "premultiplied": true, "sprites": {
    "sword": {"rect": [0, 0, 2, 2]}, "frame": {"rect": [2, 0, 2, 1], "border": [1, 0, 1, 0]}}})");
  content.Write("resources/fonts/small.font.json", R"({"file": "missing.ttf", "size": 18})");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  Ref<SceneObject> root = SceneObject::Create("Root");
  root->Add<Panel>();

  Asset<Atlas> atlas = Resources::Load<Atlas>("ui/icons");
  ASSERT_TRUE(atlas);
  EXPECT_EQ(atlas->SpriteNames(), (std::vector<std::string>{"sword", "frame"}));
  Ref<Sprite> sprite = AddChild(root)->Add<Sprite>();
  sprite->SetSheet(atlas->Copy());
  sprite->SetSpriteName("frame");
  sprite->FitPicture();
  EXPECT_EQ(sprite->Width(), 2);
  EXPECT_EQ(sprite->DrawUv(), Vec4(0.5f, 0.5f, 1, 1));
  sprite->SetWidth(10);
  sprite->SetKind(FillKind::Sliced);
  sprite->SetTint({1, 1, 1, 0.5f});
  world.Step(0.1);
  const auto& vertices = UiDrawList().at(0)->calls.at(0).vertices;
  ASSERT_EQ(vertices.size(), 12u);
  EXPECT_EQ(vertices[2].position.x - vertices[0].position.x, 1) << "borders keep their size";
  EXPECT_EQ(vertices[0].color.r, 0.5f) << "premultiplied";
  TestLog log;
  sprite->SetSpriteName("unknown");
  for (float alpha : {1.0f, 0.9f}) sprite->SetAlpha(alpha), world.Step(0.1);
  EXPECT_EQ(log.Count("unknown"), 1);
  EXPECT_EQ(sprite->Width(), 10);
  EXPECT_TRUE(UiDrawList().empty());

  Asset<Font> font = Resources::Load<Font>("fonts/small");
  ASSERT_TRUE(font);
  EXPECT_EQ(font->Name(), "small");
  TextStyle own{.font = font}, standard;
  EXPECT_EQ(TextLayout::Size("abc", own), TextLayout::Size("abc", standard)) << "the default font stands in";
}

}  // namespace
}  // namespace engine
