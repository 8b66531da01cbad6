#include "UiStage.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/UiEvents.h"

namespace engine {
namespace {

// Writes down what its object hears.
class Ear : public Component, public UiHandler {
 public:
  static inline std::string heard;
  void Note(std::string_view what) { heard += Owner()->Name() + "." + std::string(what) + " "; }
  void OnClick() override { Note("click"); }
  void OnDoubleClick() override { Note("double"); }
  void OnPress(bool down) override { Note(down ? "press" : "release"); }
  void OnHover(bool over) override { Note(over ? "hover" : "leave"); }
  void OnSelect(bool selected) override { Note(selected ? "select" : "deselect"); }
  void OnDragStart() override { Note("start"); }
  void OnDrag(Vec2 pixels) override { Note("drag" + std::to_string(static_cast<int>(pixels.x))); }
  void OnDragEnd() override { Note("end"); }
  void OnScroll(float delta) override { Note("scroll"); }
  void OnKey(KeyCode key) override { Note(key == KeyCode::Return ? "return" : "key"); }
  void OnDragOver(Ref<SceneObject> dragged) override { Note("over:" + dragged->Name()); }
  void OnDragOut(Ref<SceneObject> dragged) override { Note("out:" + dragged->Name()); }
};

class UiEventsTest : public UiStage {
 protected:
  UiEventsTest() {
    TypeRegistry::Instance().Add<Ear>("UiEventsTest.Ear");
    Ear::heard.clear();
  }
  Ref<Widget> AddEar(Ref<SceneObject> parent, const char* name, Vec2 position = {0, 0}) {
    Ref<Widget> area = AddArea(parent, position, 100, 100);
    area->Owner()->SetName(name);
    area->Owner()->Add<Ear>();
    return area;
  }
  std::string Heard() {
    std::string heard = std::exchange(Ear::heard, "");
    return heard.substr(0, heard.size() - !heard.empty());
  }
};

TEST_F(UiEventsTest, PressReleaseAndClick) {
  AddEar(root_, "a");
  Ref<Widget> b = AddEar(root_, "b", {200, 0});
  Step();
  Click({0, 0});
  EXPECT_EQ(Heard(), "a.press a.select a.release a.click");
  Click({0, 0});
  EXPECT_EQ(Heard(), "a.press a.release a.click a.double");
  Step(8);
  Click({0, 0});
  EXPECT_EQ(Heard(), "a.press a.release a.click") << "too late for a double click";

  b->Owner()->Get<Ear>()->SetEnabled(false);
  Touch(InputEvent::Down, {200, 0});
  EXPECT_EQ(UiEvents::Touch().pressed, b->Owner());
  EXPECT_TRUE(UiEvents::IsOverUi(0));
  Touch(InputEvent::Up, {0, 0});
  EXPECT_EQ(Heard().find("click"), std::string::npos) << "released over another object";
  Step();
  EXPECT_FALSE(UiEvents::IsOverUi(0));
  Touch(InputEvent::Down, {0, 300});
  Touch(InputEvent::Move, {0, 0});
  EXPECT_FALSE(UiEvents::IsOverUi(0)) << "settled at the press";
  EXPECT_EQ(Heard(), "b.deselect");
}

TEST_F(UiEventsTest, WhatAClickOpensBelowTheFingerGetsNoSecondHalfOfADoubleClick) {
  AddEar(root_, "buy");
  Step();
  Click({0, 0});
  AddEar(root_, "yes")->SetDepth(5);
  Step();
  Heard();
  Click({0, 0});
  EXPECT_EQ(Heard(), "yes.press buy.deselect yes.select yes.release");
  Step(13);
  Click({0, 0});
  EXPECT_EQ(Heard(), "yes.press yes.release yes.click");
  Click({0, 40});
  EXPECT_EQ(Heard(), "yes.press yes.release yes.click yes.double");
}

TEST_F(UiEventsTest, ADragStartsBehindTenPixels) {
  AddEar(root_, "a");
  AddEar(root_, "b", {200, 0});
  Step();
  Touch(InputEvent::Down, {0, 0});
  Touch(InputEvent::Move, {9, 0});
  Heard();
  Touch(InputEvent::Move, {30, 0});
  EXPECT_EQ(Heard(), "a.start a.over:a a.drag30") << "with the way to its start";
  Touch(InputEvent::Move, {200, 0});
  EXPECT_EQ(Heard(), "a.out:a b.over:a a.drag170");
  Touch(InputEvent::Up, {200, 0});
  EXPECT_EQ(Heard(), "b.out:a a.end a.release");

  Touch(InputEvent::Down, {0, 0});
  UiEvents::Touch().clickRule = ClickRule::IfStill;
  Touch(InputEvent::Move, {30, 0});
  Touch(InputEvent::Move, {0, 0});
  Heard();
  Touch(InputEvent::Up, {0, 0});
  EXPECT_EQ(Heard(), "a.out:a a.end a.release") << "no click: the finger was not still";
}

TEST_F(UiEventsTest, TheUppermostIsHit) {
  Ref<SceneObject> upper = Place(root_, {0, 0}), lower = Place(root_, {0, 0});
  upper->Add<Panel>()->SetDepth(2);
  lower->Add<Panel>()->SetDepth(1);
  Ref<Widget> above = AddEar(upper, "above"), below = AddEar(lower, "below");
  below->SetDepth(50);
  Step();
  auto hit = [&] {
    Touch(InputEvent::Down, {0, 0});
    Ref<SceneObject> object = UiEvents::Touch().pressed;
    Touch(InputEvent::Up, {0, 0});
    return object ? object->Name() : "nothing";
  };
  EXPECT_EQ(hit(), "above");
  above->SetAlpha(0);
  Step();
  EXPECT_EQ(hit(), "below") << "what cannot be seen is not hit";
  above->SetAlpha(1);
  upper->Get<Panel>()->SetClipMode(Clipping::Soft);
  upper->Get<Panel>()->SetBaseRegion({200, 0, 100, 100});
  Step();
  EXPECT_EQ(hit(), "below") << "outside the clip";

  Ref<Widget> front = AddEar(lower, "front");
  front->SetDepth(60);
  Ref<SceneObject> bare = Place(lower, {0, 0}, "bare");
  bare->Add<BoxCollider>()->SetSize({100, 100, 0});
  Step();
  EXPECT_EQ(hit(), "front") << "an object without widgets lies behind them all";
  AddWidget(bare, {0, 0}, 10, 10)->SetDepth(70);
  Step();
  EXPECT_EQ(hit(), "bare");
  Destroy(bare);
  EXPECT_EQ(hit(), "front");
}

TEST_F(UiEventsTest, TwoFingersAndTheOtherButtons) {
  AddEar(root_, "a");
  AddEar(root_, "b", {200, 0});
  Step();
  Feed(InputEvent::Down, {0, 0}, 0);
  Touch(InputEvent::Down, {200, 0}, 1);
  EXPECT_EQ(Heard(), "a.press a.select b.press a.deselect b.select");
  Touch(InputEvent::Up, {0, 0}, 0);
  EXPECT_EQ(Heard(), "a.release a.click");
  Touch(InputEvent::Up, {200, 0}, 1);
  Heard();
  Touch(InputEvent::Down, {0, 0}, -2);
  EXPECT_EQ(UiEvents::Touch().id, -2);
  Touch(InputEvent::Up, {0, 0}, -2);
  EXPECT_EQ(Heard(), "a.press b.deselect a.select a.release a.click");
}

TEST_F(UiEventsTest, TheMouseHoversAndScrollsAndKeysGoToTheSelected) {
  Ref<Widget> a = AddEar(root_, "a");
  AddEar(root_, "b", {200, 0});
  Step();
  Touch(InputEvent::Move, {0, 0}, -1);
  Touch(InputEvent::Move, {200, 0}, -1);
  EXPECT_EQ(Heard(), "a.hover a.leave b.hover");
  Input::Feed({.kind = InputEvent::Wheel, .wheel = 1});
  Step();
  EXPECT_EQ(Heard(), "b.scroll");
  UiEvents::Select(a->Owner());
  Input::Feed({.kind = InputEvent::KeyDown, .key = KeyCode::Return});
  Step();
  EXPECT_EQ(Heard(), "a.select a.return");
  Touch(InputEvent::Down, {0, 0});
  EXPECT_EQ(Heard(), "b.leave a.press") << "a finger that comes from elsewhere is no mouse";
}

TEST_F(UiEventsTest, HandlersMayDestroyWhatTheyTouch) {
  Ref<Widget> a = AddEar(root_, "a");
  EventListener::Get(a->Owner())->onPress += [&](Ref<SceneObject> object, bool) { Destroy(object); };
  Step();
  Click({0, 0});
  EXPECT_EQ(Heard(), "a.press");
  EXPECT_FALSE(UiEvents::Selected());
}

}  // namespace
}  // namespace engine
