#include "UiStage.h"
#include "engine/render/Material.h"
#include "engine/render/Texture.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiDrawList.h"

namespace engine {
namespace {

class UiLayoutTest : public UiStage {
 protected:
  // Draws its picture and counts how often it was asked to.
  Ref<TextureWidget> AddPicture(Ref<SceneObject> parent, Vec2 position, Asset<Texture> picture = Texture::White()) {
    auto widget = AddWidget<TextureWidget>(parent, position, 100, 50);
    widget->SetPicture(picture);
    widget->AfterFill += [this](Geometry&) { ++fills_; };
    return widget;
  }
  int fills_ = 0;
};

TEST_F(UiLayoutTest, TheScreenInUnits) {
  struct Case {
    int width, height, unitsWide, unitsHigh;
  };
  for (auto [width, height, unitsWide, unitsHigh] : {Case{1334, 750, 1334, 750}, Case{2340, 1080, 1625, 750},
                                                     Case{1024, 768, 1334, 1001}, Case{750, 1334, 1334, 2373}}) {
    Screen::Set(width, height);
    Ref<UiRoot> root = UiRoot::All().at(0);
    EXPECT_EQ(root->ActiveWidth(), unitsWide);
    EXPECT_EQ(root->ActiveHeight(), unitsHigh);
    Step();
    EXPECT_FLOAT_EQ(root_->LocalScale().y, 2.0f / unitsHigh);
  }
}

TEST_F(UiLayoutTest, ACornerChildStandsThereInItsFirstFrame) {
  Screen::Set(2340, 1080);
  Step();
  Ref<Anchor> anchor = Place(root_, {0, 0})->Add<Anchor>();
  anchor->SetCorner(Side::TopRight);
  EXPECT_EQ(anchor->Owner()->LocalPosition(), Vec3(812.5f, 375, 0)) << "at once";
  anchor->SetView(camera_);
  anchor->SetPixelOffset({-108, 0});
  Anchor::SetSideCut(72);
  Step();
  EXPECT_NEAR(anchor->Owner()->LocalPosition().x, 812.5f - 108 - 50, 0.1f);
  anchor->SetUnCareCut(true);
  EXPECT_NEAR(anchor->Owner()->LocalPosition().x, 812.5f - 108, 0.1f);

  Screen::Set(1024, 768);
  anchor->SetPixelOffset({});
  Step();
  EXPECT_NEAR(anchor->Owner()->LocalPosition().y, 500.5f, 0.1f);
}

TEST_F(UiLayoutTest, AnAnchorKeepsToTheViewportOfItsCamera) {
  camera_->SetViewport({0.5f, 0, 0.5f, 1});
  Ref<Anchor> anchor = Place(root_, {0, 0})->Add<Anchor>();
  anchor->SetView(camera_);
  anchor->SetCorner(Side::Left);
  EXPECT_NEAR(camera_->WorldToScreen(anchor->Owner()->Position()).x, 667, 0.5f);
}

TEST_F(UiLayoutTest, EdgesFollowTheirTargets) {
  Ref<Widget> frame = AddWidget(root_, {100, 0}, 300, 200);
  Ref<Widget> inner = AddWidget(Place(frame->Owner(), {40, 40}), {7, 7}, 10, 10);
  inner->SetPivot(Side::TopLeft);
  inner->leftAnchor = {frame->Owner(), 0, 10};
  inner->rightAnchor = {frame->Owner(), 1, -10};
  inner->topAnchor = {frame->Owner(), 1, 0};
  Step();
  EXPECT_EQ(inner->Width(), 280);
  EXPECT_EQ(Vec2(inner->Owner()->LocalPosition()), Vec2(-180, 60));
  EXPECT_EQ(inner->Height(), 63) << "the lower edge stays where it was";
  frame->SetWidth(400);
  Step();
  EXPECT_EQ(inner->Width(), 380);

  Ref<Widget> screen = AddWidget(root_, {0, 0}, 10, 10);
  screen->leftAnchor = {camera_->Owner(), 0, 0};
  screen->rightAnchor = {camera_->Owner(), 1, 0};
  Anchor::SetSideCut(20);
  screen->UpdateAnchors();
  EXPECT_EQ(screen->Width(), 1334 - 40);
}

TEST_F(UiLayoutTest, AnAnchoredButtonKeepsItsPlaceHoweverOftenItIsPressed) {
  Ref<Widget> button = AddWidget(root_, {358, -328}, 116, 58);
  button->bottomAnchor = {root_, 0, 18};
  button->topAnchor = {root_, 0, 76};
  for (int press = 0; press < 20; ++press) {
    for (float scale : {0.96f, 1.0f}) {
      button->Owner()->SetLocalScale(Vec3(scale));
      Step();
    }
  }
  EXPECT_EQ(Vec2(button->Owner()->LocalPosition()), Vec2(358, -328));
  EXPECT_EQ(button->Width(), 116);
  EXPECT_EQ(button->Height(), 58);
}

TEST_F(UiLayoutTest, PanelsAndWidgetsTakeTheirQueuesInOrder) {
  auto other = std::make_shared<Material>(Shader::Find("Engine/Sprite"));
  auto a = AddPicture(root_, {0, 0}), b = AddPicture(root_, {0, 0});
  auto over = Place(root_, {0, 0})->Add<Panel>();
  auto c = AddPicture(over->Owner(), {0, 0});
  Ref<Widget> holder = AddWidget(over->Owner(), {0, 0}, 10, 10);
  Step();
  EXPECT_EQ(a->FinalQueue(), 3000);
  EXPECT_EQ(b->FinalQueue(), 3000) << "neighbours of one picture share a call";
  EXPECT_EQ(c->FinalQueue(), 3001);
  EXPECT_EQ(over->StartQueue(), 3001);
  EXPECT_EQ(holder->FinalQueue(), -1);

  holder->SetDrawMaterial(other);
  holder->SetDepth(-1);
  int rendered = 0;
  holder->OnRender += [&](Material& material) { rendered += &material == other.get() && holder->FinalQueue() == 3001; };
  Step();
  EXPECT_EQ(holder->FinalQueue(), 3001) << "its material holds a place though it fills nothing";
  EXPECT_EQ(c->FinalQueue(), 3002);
  EXPECT_EQ(over->DrawCalls(), 2);
  Step();
  EXPECT_EQ(rendered, 2);

  over->SetDepth(-1);
  Step();
  EXPECT_EQ(c->FinalQueue(), 3001);
  EXPECT_EQ(a->FinalQueue(), 3002);
  Destroy(holder->Owner());
  Step();
  EXPECT_EQ(a->FinalQueue(), 3001) << "what is destroyed takes no place in the same frame";
}

TEST_F(UiLayoutTest, GeometryIsBuiltOnlyWhereSomethingChanged) {
  Ref<SceneObject> window = Place(root_, {0, 0});
  auto panel = window->Add<Panel>();
  auto widget = AddPicture(window, {10, 0});
  AddPicture(window, {20, 0});
  Step();
  EXPECT_EQ(fills_, 2);
  uint32_t version = UiDrawList().at(0)->calls.at(0).version;
  window->SetLocalPosition({50, 0, 0});
  panel->SetClipMode(Clipping::Soft);
  panel->SetBaseRegion({0, 0, 500, 500});
  Step();
  panel->SetClipOffset({30, 0});
  Step();
  EXPECT_EQ(fills_, 2);
  EXPECT_EQ(UiDrawList().at(0)->calls.at(0).version, version) << "moving a panel or its clip changes no vertices";

  widget->Owner()->SetLocalPosition({11, 0, 0});
  Step();
  EXPECT_EQ(fills_, 2) << "a moved widget keeps its own geometry";
  EXPECT_NE(UiDrawList().at(0)->calls.at(0).version, version);
  EXPECT_EQ(UiDrawList().at(0)->calls.at(0).vertices.at(0).position, Vec3(-39, -25, 0));
  widget->SetWidth(120);
  Step();
  EXPECT_EQ(fills_, 3);
}

TEST_F(UiLayoutTest, AlphaIsInheritedAndHides) {
  Ref<SceneObject> window = Place(root_, {0, 0});
  auto panel = window->Add<Panel>();
  auto group = AddWidget(window, {0, 0}, 10, 10);
  auto widget = AddPicture(group->Owner(), {0, 0});
  panel->SetAlpha(0.5f);
  group->SetAlpha(0.5f);
  widget->SetAlpha(0.8f);
  EXPECT_FLOAT_EQ(widget->FinalAlpha(), 0.2f) << "before the first layout";
  Step();
  EXPECT_FLOAT_EQ(UiDrawList().at(0)->calls.at(0).vertices.at(0).color.a, 0.2f);
  panel->SetAlpha(1);
  EXPECT_FLOAT_EQ(widget->FinalAlpha(), 0.4f);
  Step();
  EXPECT_FLOAT_EQ(UiDrawList().at(0)->calls.at(0).vertices.at(0).color.a, 0.4f);
  panel->SetAlpha(0.0005f);
  Step();
  EXPECT_EQ(widget->FinalQueue(), -1);
  EXPECT_FALSE(widget->IsVisible());
  EXPECT_TRUE(UiDrawList().empty());
}

TEST_F(UiLayoutTest, WidgetsGoWithTheirPanel) {
  auto first = Place(root_, {0, 0})->Add<Panel>(), second = Place(root_, {0, 0})->Add<Panel>();
  second->SetAlpha(0.5f);
  Ref<SceneObject> group = Place(first->Owner(), {0, 0});
  auto widget = AddPicture(group, {0, 0});
  Step();
  EXPECT_EQ(first->DrawCalls(), 1);
  group->SetParent(second->Owner());
  Step();
  EXPECT_EQ(first->DrawCalls(), 0);
  EXPECT_EQ(second->DrawCalls(), 1);
  EXPECT_FLOAT_EQ(widget->FinalAlpha(), 0.5f);

  auto between = group->Add<Panel>();
  Step();
  EXPECT_EQ(second->DrawCalls(), 0);
  EXPECT_EQ(between->DrawCalls(), 1);
  between->SetEnabled(false);
  Step();
  EXPECT_EQ(widget->FinalQueue(), -1) << "a panel that is switched off shows nothing";
  Destroy(between);
  Step(2);
  EXPECT_EQ(second->DrawCalls(), 1);

  auto alone = AddPicture(SceneObject::Create("Top"), {0, 0});
  Step();
  EXPECT_TRUE(alone->Owner()->Parent()->Get<Panel>()) << "made at the top";
  EXPECT_GE(alone->FinalQueue(), 3000);
}

TEST_F(UiLayoutTest, ClipsAddUpAndCull) {
  auto outer = Place(root_, {0, 0})->Add<Panel>();
  outer->SetClipMode(Clipping::Soft);
  outer->SetBaseRegion({0, 0, 400, 400});
  auto inner = Place(outer->Owner(), {100, 0})->Add<Panel>();
  inner->SetClipMode(Clipping::Soft);
  inner->SetBaseRegion({0, 0, 400, 100});
  inner->SetSoftness({20, 0});
  auto inside = AddPicture(inner->Owner(), {0, 0}), outside = AddPicture(inner->Owner(), {160, 0});
  std::vector<bool> told;
  outside->OnVisible += [&](bool visible) { told.push_back(visible); };
  Step();
  EXPECT_TRUE(inside->IsVisible());
  EXPECT_FALSE(outside->IsVisible()) << "inside its own clip, outside the upper one";
  const UiDrawPanel& drawing = *UiDrawList().at(0);
  ASSERT_EQ(drawing.clipCount, 2);
  EXPECT_EQ(drawing.clips[0].sharpness.x, 10);
  EXPECT_FLOAT_EQ((drawing.clips[1].toClip * Vec4(100, 0, 0, 1)).x, 1)
      << "the upper clip's edge, seen from the inner panel";
  EXPECT_EQ(drawing.calls.at(0).vertices.size(), 4u);

  inner->Owner()->SetLocalPosition({0, 0, 0});
  Step();
  EXPECT_TRUE(outside->IsVisible());
  outside->Owner()->SetLocalPosition({300, 0, 0});
  Step(2);
  EXPECT_EQ(told, (std::vector<bool>{true, false}));
}

TEST_F(UiLayoutTest, BoundsCoverActiveWidgets) {
  Ref<SceneObject> list = Place(root_, {10, 0});
  EXPECT_EQ(Widget::Around(list, root_), (Bounds{{10, 0, 0}, {10, 0, 0}})) << "empty, at its origin";
  AddWidget(list, {0, 0}, 100, 50);
  Ref<Widget> hidden = AddWidget(list, {200, 0}, 100, 50);
  hidden->Owner()->SetActive(false);
  EXPECT_EQ(Widget::Around(list, root_), (Bounds{{-40, -25, 0}, {60, 25, 0}}));
  EXPECT_EQ(Widget::Around(list, root_, true).max.x, 260);
  hidden->Owner()->SetActive(true);
  Destroy(hidden->Owner());
  EXPECT_EQ(Widget::Around(list, root_).max.x, 60) << "one that is destroyed counts no more";
  EXPECT_EQ(Widget::NextDepth(list), 1);
}

}  // namespace
}  // namespace engine
