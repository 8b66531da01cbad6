#include "ui/widgets/UIAlert.h"

#include <gtest/gtest.h>

#include "app/Game.h"
#include "assets/AssetsManager.h"
#include "engine/app/World.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/UiCamera.h"

namespace Tolvane {
namespace {

class UIAlertTest : public testing::Test {
 protected:
  UIAlertTest() {
    RegisterTypes(engine::TypeRegistry::Instance());
    AssetsManager::LoadScene("LoginFromal");
    world.Step(0.1);
  }
  void Ask(bool isLocked, const char* no) {
    auto alert = GUtilUISuper::show<UIAlert>("UIAlert");
    alert->setData("Question", "Yes or no?");
    alert->setListener([this] { answers += "yes "; }, [this] { answers += "no "; });
    alert->setButton(isLocked, "Yes", no);
    world.Steps(2);
  }
  void Click(Vec3 place) {
    Vec2 pixel = engine::UiCamera::All()[0]->Owner()->Get<engine::Camera>()->WorldToScreen(place);
    for (auto kind : {engine::InputEvent::Down, engine::InputEvent::Up}) {
      engine::Input::Feed({.kind = kind, .position = pixel});
      world.Step(0.1);
    }
  }
  static Vec3 PlaceOf(const char* path) { return engine::Find(path)->Position(); }

  engine::World world;
  std::string answers;
};

TEST_F(UIAlertTest, WaitsForItsButtons) {
  Ask(true, "No");
  Click(PlaceOf("UIAlert/Center/btnYes"));
  EXPECT_FALSE(engine::Find("UIAlert"));
  Ask(true, "No");
  Click(PlaceOf("UIAlert/Center/btnNo"));
  EXPECT_EQ(answers, "yes no ");
}

TEST_F(UIAlertTest, CanBeLeftBesideTheBoxUnlessItIsLocked) {
  Ask(true, "");
  EXPECT_FALSE(engine::Find("UIAlert/Center/btnNo"));
  EXPECT_EQ(engine::Find("UIAlert/Center/btnYes")->LocalPosition().x, 0);
  Vec3 beside = PlaceOf("UIAlert/Center/labelTitle") * 2.0f;
  Click(beside);
  EXPECT_EQ(answers, "");
  GUtilUISuper::show<UIAlert>("UIAlert")->setButton(false, "Yes", "");
  Click(beside);
  EXPECT_EQ(answers, "no ");
}

}  // namespace
}  // namespace Tolvane
