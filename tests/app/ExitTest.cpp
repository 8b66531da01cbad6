// The way out of the program, by the back key.
#include <gtest/gtest.h>

#include "app/Game.h"
#include "engine/app/App.h"
#include "engine/app/World.h"
#include "engine/http/Http.h"
#include "engine/input/Input.h"
#include "engine/types/TypeRegistry.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "support/TestContent.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane {
namespace {

using engine::Input;
using engine::InputEvent;

TEST(ExitTest, TheBackKeyAsksWhereNothingIsLeftToClose) {
  Player player;
  player.SignIn();
  player.Tap("Notices");
  player.Back();
  EXPECT_FALSE(player.Sees("UIAnnouncement"));
  player.Back();
  EXPECT_TRUE(player.Sees("Leave the game"));
  player.Back();
  EXPECT_FALSE(player.Sees("Leave the game"));

  player.Tap("Enter the isles");
  player.ArriveInLobby();
  player.Tap("Explore");
  player.Back();
  player.WaitFor("Bag");
  player.Back();
  EXPECT_TRUE(player.Sees("Leave the game"));
  player.Tap("QuitPanel/window/close");
  EXPECT_FALSE(player.Sees("Leave the game"));
  EXPECT_EQ(UIWindowsManager::GetInstance().Count(), 1);
}

TEST(ExitTest, ThePlayerMayLeaveWhileNoServerAnswers) {
  Player player({.servers = [](const engine::HttpRequest&) { return engine::HttpReply{.error = "none", .delay = 1}; }});
  player.Expect("No reply");
  player.Expect("F10");
  player.WaitFor("Try again");
  player.Back();
  EXPECT_TRUE(player.Sees("Leave the game"));
}

// Presses the back key at the sign-in, and then the button that quits.
struct Leaver : engine::Component {
  static inline int frames = 0;

  void Start() override { StartRoutine(Leave()); }
  void Update() override { ++frames; }
  engine::Routine Leave() {
    co_await engine::Until([] { return OnScreen::FindControl("Continue") != nullptr; });
    for (const auto kind : {InputEvent::KeyDown, InputEvent::KeyUp, InputEvent::KeyDown, InputEvent::KeyUp}) {
      Input::Feed({.kind = kind, .key = engine::KeyCode::Escape});
      co_await engine::Seconds(0.5f);
    }
    const Ref<SceneObject> quit = OnScreen::FindControl("Quit");
    for (const auto kind : {InputEvent::Down, InputEvent::Up}) {
      Input::Feed({.kind = kind, .position = OnScreen::TapPointOf(quit)});
      co_await engine::NextFrame();
    }
  }
};

TEST(ExitTest, QuitEndsTheProgram) {
  constexpr int kFrames = 3000;
  const engine::TestContent folder;
  const std::string kept = folder.Data(), frames = std::to_string(kFrames);
  const char* words[] = {"client", "--headless", "--fast", "--frames", frames.c_str(), "--persistent", kept.c_str()};
  Leaver::frames = 0;
  const int code =
      engine::App::Run(std::size(words), const_cast<char**>(words), RegisterTypes, [](engine::World& world) {
        engine::TypeRegistry::Instance().Add<Leaver>("Test.Leaver");
        Begin(world);
        const Ref<SceneObject> leaver = SceneObject::Create("leaver");
        leaver->KeepAcrossScenes();
        leaver->Add<Leaver>();
      });
  EXPECT_EQ(code, 0);
  EXPECT_GT(Leaver::frames, 0);
  EXPECT_LT(Leaver::frames, kFrames);
}

}  // namespace
}  // namespace Tolvane
