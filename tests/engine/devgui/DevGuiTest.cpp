#include "engine/devgui/DevGui.h"

#include <SDL2/SDL_events.h>
#include <gtest/gtest.h>
#include <imgui/imgui.h>

#include "engine/app/World.h"
#include "engine/input/InputSystem.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/UiCamera.h"

namespace engine {
namespace {

// A window with one button.
class DevGuiTest : public testing::Test {
 protected:
  void SetUp() override {
    DevGui::OnDraw() += draw_;
    Picture();
    Picture();  // the second one knows the window's size
  }
  void Picture() { world_.Step(1 / 30.0, true); }

  bool Send(SDL_EventType type, ImVec2 place) { return DevGui::Take(Mouse(type, place)); }
  static SDL_Event Mouse(SDL_EventType type, ImVec2 place) {
    SDL_Event event{};
    event.type = type;
    if (type == SDL_MOUSEMOTION) {
      event.motion.x = static_cast<int>(place.x), event.motion.y = static_cast<int>(place.y);
    } else {
      event.button.button = SDL_BUTTON_LEFT;
      event.button.x = static_cast<int>(place.x), event.button.y = static_cast<int>(place.y);
    }
    return event;
  }

  World world_;  // headless
  int clicks_ = 0, pictures_ = 0;
  ImVec2 button_, beside_{700, 600};
  Delegate<void()> draw_ = [this] {
    ++pictures_;
    ImGui::SetNextWindowPos(ImVec2(20, 20));
    ImGui::Begin("Battle");
    if (ImGui::Button("Win")) ++clicks_;
    ImVec2 from = ImGui::GetItemRectMin(), to = ImGui::GetItemRectMax();
    button_ = ImVec2((from.x + to.x) / 2, (from.y + to.y) / 2);
    ImGui::End();
  };
};

TEST_F(DevGuiTest, AButtonAnswersAFedClick) {
  ImGuiIO& io = ImGui::GetIO();
  io.MousePos = button_;
  Picture();
  io.MouseDown[0] = true;
  Picture();
  io.MouseDown[0] = false;
  Picture();
  EXPECT_EQ(clicks_, 1);
  world_.Step(1 / 30.0);
  EXPECT_EQ(pictures_, 5) << "windows run only for pictures";
}

TEST_F(DevGuiTest, AWindowTakesWhatHappensOnIt) {
  EXPECT_TRUE(Send(SDL_MOUSEMOTION, button_));
  Picture();
  EXPECT_TRUE(Send(SDL_MOUSEBUTTONDOWN, button_));
  EXPECT_TRUE(Send(SDL_MOUSEBUTTONUP, beside_)) << "the release belongs to the press";
  EXPECT_TRUE(Send(SDL_MOUSEBUTTONDOWN, button_));
  EXPECT_TRUE(Send(SDL_MOUSEBUTTONUP, button_));
  Picture();
  Picture();
  EXPECT_EQ(clicks_, 1) << "a click within one picture counts";

  EXPECT_FALSE(Send(SDL_MOUSEMOTION, beside_));
  EXPECT_FALSE(Send(SDL_MOUSEBUTTONDOWN, beside_));
  EXPECT_FALSE(Send(SDL_MOUSEBUTTONUP, button_));
}

TEST_F(DevGuiTest, AClickOnAWindowDoesNotReachTheScreenBelow) {
  Ref<SceneObject> eye = SceneObject::Create("eye"), wall = SceneObject::Create("wall");
  eye->Add<Camera>();
  eye->Add<UiCamera>();
  wall->SetPosition({0, 0, 5});
  wall->Add<BoxCollider>()->SetSize({100, 100, 1});
  int below = 0;
  EventListener::Get(wall)->onClick += [&](Ref<SceneObject>) { ++below; };
  auto click = [&](ImVec2 place) {
    for (SDL_EventType type : {SDL_MOUSEMOTION, SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONUP}) {
      InputSystem::Take(Mouse(type, place));
      Picture();
    }
    Picture();
  };
  click(button_);
  EXPECT_EQ(clicks_, 1);
  EXPECT_EQ(below, 0);
  click(beside_);
  EXPECT_EQ(below, 1);
}

TEST_F(DevGuiTest, AFaultInAWindowStopsNoOther) {
  DevGui::OnDraw() += [] {
    ImGui::Begin("Broken");
    throw std::runtime_error("no battle");
  };
  Picture();
  Picture();
  EXPECT_EQ(pictures_, 4);
}

TEST_F(DevGuiTest, ARemovedHandlerLeavesNoTrace) {
  DevGui::OnDraw() -= draw_;
  EXPECT_FALSE(Send(SDL_MOUSEBUTTONDOWN, button_));
  Picture();
  EXPECT_EQ(pictures_, 2);
}

}  // namespace
}  // namespace engine
