// The shipped parts of the kit, as the scene "Kit" shows them.
#include <gtest/gtest.h>

#include "audio/AudioManager.h"
#include "engine/app/World.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "support/TestLog.h"

namespace engine {
namespace {

class KitTest : public testing::Test {
 protected:
  KitTest() {
    Tolvane::Mirel::Core::Manager::Audio::AudioManager::GetInstance();  // for the click sounds; it logs its volumes
    log_.Clear();
    Scenes::Load("Kit");
    world_.Steps(10);
  }
  ~KitTest() override { EXPECT_EQ(log_.All(), ""); }

  template <class T = Widget>
  static Ref<T> Part(const std::string& path) {
    return Find("/ui/panel/" + path)->Get<T>();
  }
  void Touch(InputEvent::Kind kind, const std::string& path, float right = 0) {
    Vec3 point = Part(path)->Owner()->ToWorld({right, 0, 0});
    Input::Feed({.kind = kind, .position = Vec2(Find("/ui/camera")->Get<Camera>()->WorldToScreen(point))});
    world_.Steps(4);
  }
  void Tap(const std::string& path, float right = 0) {
    Touch(InputEvent::Down, path, right);
    Touch(InputEvent::Up, path, right);
  }

  World world_;
  TestLog log_;
};

TEST_F(KitTest, AButtonShowsThatItIsPressedOrDisabled) {
  Ref<SceneObject> button = Part("button")->Owner();
  Touch(InputEvent::Down, "button");
  EXPECT_FLOAT_EQ(button->LocalScale().x, 0.96f);
  Touch(InputEvent::Up, "button");
  EXPECT_EQ(button->LocalScale(), Vec3(1));

  EXPECT_NE(Part("disabled/label")->Tint(), Part("button/label")->Tint());
  EXPECT_EQ(Part<Sprite>("disabled")->SpriteName(), "button_off");
  Part<Button>("disabled")->SetIsEnabled(true);
  EXPECT_EQ(Part("disabled/label")->Tint(), Part("button/label")->Tint());
  EXPECT_EQ(Part<Sprite>("disabled")->SpriteName(), "button_gold");
}

TEST_F(KitTest, TabsExchangeTheirLooks) {
  const Color on = Part("tabOn/label")->Tint(), off = Part("tabOff/label")->Tint();
  ASSERT_NE(on, off);
  Tap("tabOff");
  EXPECT_EQ(Part("tabOn/glyph")->Tint(), off);
  EXPECT_EQ(Part("tabOff/label")->Tint(), on);
  EXPECT_EQ(Part("tabOn/on")->Alpha(), 0);
}

TEST_F(KitTest, ABarAndASliderFollowTheirWidth) {
  Part("energy")->SetWidth(104);
  Part<ProgressBar>("energy")->SetValue(0.25f);
  Part("dialog/amount")->SetWidth(236);
  Part<Slider>("dialog/amount")->SetValue(0);
  world_.Steps(1);
  EXPECT_EQ(Part("energy/fill")->Width(), 25);

  Touch(InputEvent::Down, "dialog/amount/knob", -12);  // its outer half
  Touch(InputEvent::Move, "dialog/amount", 50);
  Touch(InputEvent::Up, "dialog/amount", 50);
  EXPECT_NEAR(Part<Slider>("dialog/amount")->Value(), 0.75f, 0.01f);
  EXPECT_NEAR(Part("dialog/amount/knob")->Owner()->LocalPosition().x, 50, 1);
}

TEST_F(KitTest, AnInputAndADropdownShowWhatTheyHold) {
  const Color hint = Part("input/label")->Tint();
  EXPECT_EQ(Part("input/focus")->Alpha(), 0);
  Tap("input");
  Part<TextInput>("input")->SetValue("Wayfarer");
  EXPECT_EQ(Part("input/focus")->Alpha(), 1);
  EXPECT_NE(Part("input/label")->Tint(), hint);

  Part<PopupList>("dropdown")->SetValue("Rarity");
  EXPECT_EQ(Part<Label>("dropdown/label")->Text(), "Rarity");
}

}  // namespace
}  // namespace engine
