#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "support/TestContent.h"

namespace engine {
namespace {

class PartsTest : public testing::Test {
 protected:
  PartsTest() {
    content_.Write("resources/button.template.json", R"({"name": "button", "layer": "UI",
      "components": [{"type": "Widget", "width": 10}, {"type": "BoxCollider", "size": [48, 48, 0]}, {"type": "Button"}],
      "children": [
        {"name": "face", "children": [{"name": "label", "components": [{"type": "Label", "text": "a", "width": 20}]}]},
        {"name": "note", "layer": 3, "components": [{"type": "Label", "text": "b"}]}]})");
  }

  // The faults of a screen on layer 5 with this one child.
  std::string Pack(const std::string& child) {
    content_.Write("resources/screen.template.json", R"({"name": "screen", "layer": 5, "children": [)" + child + "]}");
    return content_.Pack();
  }
  Ref<SceneObject> Load(const char* path) {
    if (!world_) world_.emplace(WorldOptions{.data = content_.Data()});
    return Resources::Load<SceneObject>(path);
  }

  TestContent content_;
  std::optional<World> world_;
};

TEST_F(PartsTest, AKeySetsTheFirstFieldOfItsName) {
  ASSERT_EQ(Pack(R"({"name": "ok", "template": "button", "width": 184, "text": "Take all", "tweenTarget": "ok/face",
    "face/fontSize": 30, "note/text": "free", "note/active": false, "face/label/position": [1, 2, 0],
    "face/children": [{"name": "extra"}], "note/name": "hint"})"),
            "");
  Ref<SceneObject> button = Load("screen")->FindChild("ok");
  Ref<Label> label = button->FindChild("face/label")->Get<Label>(), hint = button->FindChild("hint")->Get<Label>();
  EXPECT_EQ(button->Get<Widget>()->Width(), 184);
  EXPECT_EQ(button->Get<Button>()->tweenTarget, button->FindChild("face"));
  EXPECT_EQ(label->Width(), 20);
  EXPECT_EQ(label->Text(), "Take all");
  EXPECT_EQ(label->FontSize(), 30);
  EXPECT_EQ(label->Owner()->LocalPosition(), Vec3(1, 2, 0));
  EXPECT_EQ(hint->Text(), "free");
  EXPECT_FALSE(hint->Owner()->ActiveSelf());
  EXPECT_TRUE(button->FindChild("face/extra"));
  EXPECT_EQ(Load("button")->FindChild("face/label")->Get<Label>()->Text(), "a") << "the part itself stays";
}

TEST_F(PartsTest, WhatNothingTakesIsAFault) {
  const std::pair<const char*, const char*> cases[] = {
      {R"("template": "button", "txet": "x")", "ok.txet: nothing in the part has such a field"},
      {R"("template": "button", "note/duration": 1)", "ok.note/duration: nothing in the part"},
      {R"("template": "button", "icon/text": "x")", "ok.icon/text: the part has no such child"},
      {R"("template": "button", "text": 5)", "ok/face/label Label.text"},
      {R"("template": "button", "isVisible": true)", "ok.isVisible: nothing in the part has such a field"},
      {R"("components": [{"type": "Label", "isVisible": true}])", "Label does not let it be set"},
      {R"("template": "button", "note/active": 5)", "not with the value 5"},
      {R"("template": "button", "children": [{"name": "face"}])", "has a child \"face\" already"},
      {R"("text": "x", "components": [{"type": "Label"}])", "an object has no such member"},
  };
  for (auto [keys, fault] : cases)
    EXPECT_THAT(Pack(std::string(R"({"name": "ok", )") + keys + "}"), testing::HasSubstr(fault));
}

TEST_F(PartsTest, ALargeTemplateIsLoadedInSteps) {
  const std::string button = R"({"name": "ok", "template": "button"})";
  content_.Write("resources/row.template.json", R"({"name": "row", "children": [)" + button + "," + button + "]}");
  ASSERT_EQ(Pack(R"({"name": "first", "template": "row"}, {"name": "second", "template": "row"})"), "");
  world_.emplace(WorldOptions{.data = content_.Data()});
  for (bool isPart : {true, true, false, false}) EXPECT_EQ(Bundle::LoadNextPart("screen"), isPart);
  EXPECT_TRUE(Load("screen")->FindChild("second/ok/face"));
  EXPECT_FALSE(Bundle::LoadNextPart("screen") || Bundle::LoadNextPart("missing"));
}

TEST_F(PartsTest, APartTakesTheLayerOfItsPlace) {
  content_.Write("resources/start.scene.json", R"({"objects": [{"name": "top", "template": "button"}]})");
  ASSERT_EQ(Pack(R"({"name": "ok", "template": "button"}, {"name": "own", "template": "button", "layer": 7})"), "");
  Ref<SceneObject> screen = Instantiate(Load("screen"));
  Scenes::Load("start");
  const std::pair<Ref<SceneObject>, int> copies[] = {
      {screen->FindChild("ok"), 5}, {screen->FindChild("own"), 7}, {AddChild(screen, Load("button")), 5}};
  for (auto [copy, layer] : copies) {
    EXPECT_EQ(copy->Layer(), layer);
    EXPECT_EQ(copy->FindChild("face/label")->Layer(), layer);
    EXPECT_EQ(copy->FindChild("note")->Layer(), 3) << "it had a layer of its own";
  }
  world_->Steps(2);
  EXPECT_EQ(Find("/top")->Layer(), 8) << "the top of a scene has no place to take it from";
}

}  // namespace
}  // namespace engine
