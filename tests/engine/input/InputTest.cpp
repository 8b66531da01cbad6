#include "engine/input/Input.h"

#include <SDL2/SDL.h>
#include <fmt/core.h>
#include <gtest/gtest.h>

#include <cstring>

#include "engine/app/World.h"
#include "engine/base/Signal.h"
#include "engine/core/Services.h"
#include "engine/input/InputSystem.h"
#include "engine/input/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

using enum InputEvent::Kind;

// The list of touches as text: "0 Began 10,5" with the finger, its phase and place; a move adds its way.
std::string Touches() {
  constexpr const char* kPhases[] = {"Began", "Moved", "Stationary", "Ended", "Canceled"};
  std::string text;
  for (const Touch& touch : Input::Touches()) {
    if (!text.empty()) text += "; ";
    text += fmt::format("{} {} {},{}", touch.finger, kPhases[static_cast<int>(touch.phase)], touch.position.x,
                        touch.position.y);
    if (touch.delta != Vec2(0)) text += fmt::format(" by {},{}", touch.delta.x, touch.delta.y);
  }
  return text;
}

std::string NextTouches() {
  InputSystem::Step();
  return Touches();
}

SDL_Event Event(Uint32 type) {
  SDL_Event event{};
  event.type = type;
  return event;
}

void Button(Uint32 type, int button, int x, int y) {
  SDL_Event event = Event(type);
  event.button.button = button;
  event.button.x = x, event.button.y = y;
  InputSystem::Take(event);
}

void Finger(Uint32 type, int id, float x, float y) {
  SDL_Event event = Event(type);
  event.tfinger.touchId = 1, event.tfinger.fingerId = id;
  event.tfinger.x = x, event.tfinger.y = y;
  InputSystem::Take(event);
}

void WindowEvent(Uint8 kind, int width = 0, int height = 0) {
  SDL_Event event = Event(SDL_WINDOWEVENT);
  event.window.event = kind;
  event.window.data1 = width, event.window.data2 = height;
  InputSystem::Take(event);
}

class InputTest : public testing::Test {
 protected:
  InputTest() { Services::Reset(); }
  ~InputTest() override { Services::Reset(); }
};

TEST_F(InputTest, ADragShowsEachPhase) {
  Input::Feed({Down, 0, {10, 5}});
  EXPECT_EQ(Touches(), "") << "nothing before the next Input phase";
  EXPECT_EQ(NextTouches(), "0 Began 10,5");
  EXPECT_TRUE(Input::ButtonDown(0) && Input::Button(0) && !Input::ButtonUp(0));
  EXPECT_EQ(NextTouches(), "0 Stationary 10,5");
  EXPECT_TRUE(!Input::ButtonDown(0) && Input::Button(0));
  Input::Feed({Move, 0, {12, 5}});
  Input::Feed({Move, 0, {15, 6}});
  EXPECT_EQ(NextTouches(), "0 Moved 15,6 by 5,1");
  EXPECT_EQ(Input::Pointer(), Vec2(15, 6));
  Input::Feed({Up, 0, {15, 7}});
  EXPECT_EQ(NextTouches(), "0 Ended 15,7 by 0,1");
  EXPECT_TRUE(!Input::Button(0) && Input::ButtonUp(0));
  EXPECT_EQ(NextTouches(), "");
  EXPECT_FALSE(Input::ButtonUp(0));
}

TEST_F(InputTest, ClicksWithinOneFrameAreTakenApart) {
  for (int i = 0; i < 2; ++i) {
    Input::Feed({Down, 0, {1, 1}});
    Input::Feed({Move, 0, {2, 1}});
    Input::Feed({Up, 0, {2, 1}});
  }
  Input::Feed({Down, 1, {9, 9}});
  EXPECT_EQ(NextTouches(), "0 Began 1,1; 1 Began 9,9");
  EXPECT_EQ(NextTouches(), "0 Ended 2,1 by 1,0; 1 Stationary 9,9");
  EXPECT_EQ(NextTouches(), "1 Stationary 9,9; 0 Began 1,1");
  EXPECT_EQ(NextTouches(), "1 Stationary 9,9; 0 Ended 2,1 by 1,0");
  EXPECT_EQ(NextTouches(), "1 Stationary 9,9");
}

TEST_F(InputTest, FingersTakeTheLowestFreeNumber) {
  Screen::Set(1000, 500);
  Finger(SDL_FINGERDOWN, 70, 0.1f, 0);
  Finger(SDL_FINGERDOWN, 71, 0.2f, 1);
  EXPECT_EQ(NextTouches(), "0 Began 100,500; 1 Began 200,0");
  Finger(SDL_FINGERUP, 70, 0.1f, 0);
  EXPECT_EQ(NextTouches(), "0 Ended 100,500; 1 Stationary 200,0");
  Finger(SDL_FINGERDOWN, 72, 0.5f, 0.5f);
  Finger(SDL_FINGERMOTION, 71, 0.3f, 1);
  EXPECT_EQ(NextTouches(), "1 Moved 300,0 by 100,0; 0 Began 500,250");
}

TEST_F(InputTest, TheNewestFingerPointsWhileAPalmRests) {
  Input::Feed({Down, 0, {0, 300}});
  InputSystem::Step();
  Input::Feed({Down, 1, {50, 60}});
  InputSystem::Step();
  EXPECT_TRUE(Input::ButtonDown(0));
  EXPECT_EQ(Input::Pointer(), Vec2(50, 60));
  Input::Feed({Move, 0, {1, 300}});
  Input::Feed({Up, 1, {51, 60}});
  InputSystem::Step();
  EXPECT_TRUE(Input::ButtonUp(0));
  EXPECT_EQ(Input::Pointer(), Vec2(51, 60));
  InputSystem::Step();
  EXPECT_FALSE(Input::Button(0));
}

TEST_F(InputTest, TheMouseIsAFinger) {
  Button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT, 10, 749);
  Button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 10, 749);
  EXPECT_EQ(NextTouches(), "0 Began 10,0") << "other buttons stay out of the list";
  EXPECT_TRUE(Input::ButtonDown(1));
  EXPECT_FALSE(Input::Button(2));
  Button(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT, 11, 749);
  EXPECT_EQ(NextTouches(), "0 Ended 11,0 by 1,0");
  EXPECT_TRUE(Input::Button(1));

  SDL_Event hover = Event(SDL_MOUSEMOTION), wheel = Event(SDL_MOUSEWHEEL), twin = Event(SDL_MOUSEBUTTONDOWN);
  hover.motion.x = 50, hover.motion.y = 0;
  wheel.wheel.preciseY = 1.5f;
  twin.button.which = SDL_TOUCH_MOUSEID, twin.button.button = SDL_BUTTON_LEFT;
  for (const SDL_Event& event : {hover, wheel, wheel, twin}) InputSystem::Take(event);
  EXPECT_EQ(NextTouches(), "");
  EXPECT_EQ(Input::Pointer(), Vec2(50, 749));
  EXPECT_EQ(Input::Wheel(), 3);
  InputSystem::Step();
  EXPECT_EQ(Input::Wheel(), 0);
}

TEST_F(InputTest, LosingTheFocusCancelsAll) {
  std::vector<bool> focus;
  InputSystem::Focused() += [&](bool focused) { focus.push_back(focused); };
  Button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 0, 749);
  Input::Feed({.kind = KeyDown, .key = KeyCode::A});
  InputSystem::Step();
  Finger(SDL_FINGERDOWN, 3, 0, 0);
  WindowEvent(SDL_WINDOWEVENT_FOCUS_LOST);
  EXPECT_EQ(NextTouches(), "0 Canceled 0,0");
  EXPECT_TRUE(Input::KeyUp(KeyCode::A));
  EXPECT_EQ(focus, std::vector{false});

  WindowEvent(SDL_WINDOWEVENT_FOCUS_GAINED);
  Button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 0, 749);
  EXPECT_EQ(NextTouches(), "0 Began 0,0");
  EXPECT_FALSE(Input::Key(KeyCode::A) || Input::KeyUp(KeyCode::A));
  EXPECT_EQ(focus, (std::vector{false, true}));
}

TEST_F(InputTest, KeysAndTexts) {
  SDL_Event escape = Event(SDL_KEYDOWN), repeat = Event(SDL_KEYDOWN), editing = Event(SDL_TEXTEDITING),
            typed = Event(SDL_TEXTINPUT);
  escape.key.keysym.sym = repeat.key.keysym.sym = SDLK_ESCAPE;
  repeat.key.repeat = 1;
  std::strcpy(editing.edit.text, "ying");
  std::strcpy(typed.text.text, "英");

  InputSystem::Take(escape);
  InputSystem::Take(editing);
  InputSystem::Step();
  EXPECT_TRUE(Input::KeyDown(KeyCode::Escape) && Input::Key(KeyCode::Escape));
  EXPECT_EQ(Input::Composition(), "ying");

  escape.type = SDL_KEYUP;
  for (const SDL_Event& event : {repeat, escape, typed, typed}) InputSystem::Take(event);
  InputSystem::Step();
  EXPECT_TRUE(Input::KeyUp(KeyCode::Escape) && !Input::Key(KeyCode::Escape));
  EXPECT_EQ(Input::TypedText(), "英英");
  EXPECT_EQ(Input::Composition(), "");
  InputSystem::Step();
  EXPECT_EQ(Input::TypedText(), "");
}

TEST_F(InputTest, KeysHaveTheNamesOfTheSystem) {
  const std::pair<KeyCode, SDL_KeyCode> cases[] = {
      {KeyCode::Delete, SDLK_DELETE},
      {KeyCode::Backquote, SDLK_BACKQUOTE},
      {KeyCode::Key9, SDLK_9},
      {KeyCode::M, SDLK_m},
      {KeyCode::Z, SDLK_z},
      {KeyCode::F1, SDLK_F1},
      {KeyCode::F12, SDLK_F12},
      {KeyCode::PageUp, SDLK_PAGEUP},
      {KeyCode::Up, SDLK_UP},
      {KeyCode::NumLock, SDLK_NUMLOCKCLEAR},
      {KeyCode::KpEnter, SDLK_KP_ENTER},
      {KeyCode::Kp1, SDLK_KP_1},
      {KeyCode::KpPeriod, SDLK_KP_PERIOD},
      {KeyCode::Application, SDLK_APPLICATION},
      {KeyCode::LCtrl, SDLK_LCTRL},
      {KeyCode::RGui, SDLK_RGUI},
  };
  for (auto [ours, theirs] : cases) EXPECT_EQ(static_cast<int>(ours), theirs);
}

TEST_F(InputTest, AResizeIsToldOnce) {
  int told = 0;
  Screen::Resized() += [&] { ++told; };
  EXPECT_EQ(Screen::Width(), 1334);
  WindowEvent(SDL_WINDOWEVENT_SIZE_CHANGED, 800, 600);
  WindowEvent(SDL_WINDOWEVENT_SIZE_CHANGED, 900, 600);
  Screen::Set(1000, 0);
  EXPECT_EQ(told, 0);
  InputSystem::Step();
  InputSystem::Step();
  EXPECT_EQ(told, 1);
  EXPECT_EQ(Screen::Width(), 900);
  EXPECT_EQ(Screen::Height(), 600);
}

// Tells in its Update what the frame brought.
class Watcher : public Component {
 public:
  void Update() override { seen += fmt::format("{}x{} {}|", Screen::Width(), told, Touches()); }
  std::string seen;
  int told = 0;
};

TEST_F(InputTest, AComponentSeesTheInputOfItsFrame) {
  World world;
  TypeRegistry::Instance().Add<Watcher>("Test.Watcher");
  auto watcher = SceneObject::Create("watcher")->Add<Watcher>();
  Screen::Resized() += {watcher, [&] { ++watcher->told; }};
  Screen::Set(800, 600);
  Input::Feed({Down, 0, {1, 2}});
  Input::Feed({Up, 0, {1, 2}});
  world.Steps(3);
  EXPECT_EQ(watcher->seen, "800x1 0 Began 1,2|800x1 0 Ended 1,2|800x1 |");
}

}  // namespace
}  // namespace engine
