// All of input and screen that touches the window.
#include "engine/input/InputSystem.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <optional>

#include "engine/base/Signal.h"
#include "engine/core/Services.h"
#include "engine/devgui/DevGui.h"
#include "engine/input/InputState.h"
#include "engine/input/Screen.h"

namespace engine {
namespace {

// Tells a change once, in the next Input phase.
struct Change {
  bool now, told = now;
  Signal<bool> signal = {};

  void Tell() {
    if (now == told) return;
    told = now;
    signal.CallGuarded(now);
  }
};

using FingerId = std::pair<SDL_TouchID, SDL_FingerID>;
constexpr FingerId kMouse(SDL_MOUSE_TOUCHID, 0);
constexpr int kNoFinger = -1;  // a mouse that presses nothing

struct Window {
  SDL_Window* window = nullptr;
  int width = 1334, height = 750;
  bool resized = false;
  Signal<> resizedSignal;
  Change focused{true}, paused{false};
  std::vector<std::optional<FingerId>> fingers;  // who is finger 0, 1 ...

  void Resize(int newWidth, int newHeight) {
    if (newWidth <= 0 || newHeight <= 0 || (newWidth == width && newHeight == height)) return;
    width = newWidth;
    height = newHeight;
    resized = true;
  }
  void Measure() {
    int pixelsX = 0, pixelsY = 0;
    SDL_GL_GetDrawableSize(window, &pixelsX, &pixelsY);
    Resize(pixelsX, pixelsY);
  }

  // Pixels of the picture for each of the window's own units.
  float Density() const {
    int units = width;
    if (window) SDL_GetWindowSize(window, &units, nullptr);
    return units > 0 ? static_cast<float>(width) / units : 1;
  }
  Vec2 Pixel(int x, int y) const { return {x * Density(), height - (y + 1) * Density()}; }

  int Number(FingerId finger) const {
    auto found = std::find(fingers.begin(), fingers.end(), finger);
    return found == fingers.end() ? kNoFinger : static_cast<int>(found - fingers.begin());
  }
  int TakeNumber(FingerId finger) {  // the lowest free one
    if (int number = Number(finger); number != kNoFinger) return number;
    auto free = std::find(fingers.begin(), fingers.end(), std::nullopt);
    if (free == fingers.end()) free = fingers.emplace(free);
    *free = finger;
    return static_cast<int>(free - fingers.begin());
  }
  int GiveNumberBack(FingerId finger) {
    int number = Number(finger);
    if (number != kNoFinger) fingers[number].reset();
    return number;
  }
};

Window& Current() { return Services::Get<Window>(); }
InputState& State() { return Services::Get<InputState>(); }

int NumberFor(InputEvent::Kind kind, FingerId finger) {
  if (kind == InputEvent::Down) return Current().TakeNumber(finger);
  return kind == InputEvent::Up ? Current().GiveNumberBack(finger) : Current().Number(finger);
}

void TakeFinger(InputEvent::Kind kind, const SDL_TouchFingerEvent& event) {
  if (event.touchId == SDL_MOUSE_TOUCHID) return;  // it comes as a mouse too
  Vec2 position(event.x * Current().width, (1 - event.y) * Current().height);
  Input::Feed({.kind = kind, .finger = NumberFor(kind, {event.touchId, event.fingerId}), .position = position});
}

void TakeButton(InputEvent::Kind kind, const SDL_MouseButtonEvent& event) {
  if (event.which == SDL_TOUCH_MOUSEID || event.button > SDL_BUTTON_RIGHT) return;  // it comes as a finger too
  int finger = event.button == SDL_BUTTON_LEFT ? NumberFor(kind, kMouse) : event.button == SDL_BUTTON_RIGHT ? -2 : -3;
  Input::Feed({.kind = kind, .finger = finger, .position = Current().Pixel(event.x, event.y)});
}

void TakeWindow(const SDL_WindowEvent& event) {
  Window& window = Current();
  switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      if (window.window)
        window.Measure();
      else
        window.Resize(event.data1, event.data2);
      break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      window.focused.now = true;
      break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
      window.focused.now = false;
      window.fingers.clear();
      State().Cancel();
      break;
    case SDL_WINDOWEVENT_MINIMIZED:
      window.paused.now = true;
      break;
    case SDL_WINDOWEVENT_RESTORED:
      window.paused.now = false;
      break;
  }
}

}  // namespace

void InputSystem::Attach(SDL_Window* window) {
  Current().window = window;
  if (!window) return;
  Current().Measure();
  SDL_StopTextInput();  // it is on at first, and would keep keys to itself
}

void InputSystem::Take(const SDL_Event& event) {
  if (DevGui::Take(event)) return;
  switch (event.type) {
    case SDL_WINDOWEVENT:
      TakeWindow(event.window);
      break;
    case SDL_FINGERDOWN:
      TakeFinger(InputEvent::Down, event.tfinger);
      break;
    case SDL_FINGERMOTION:
      TakeFinger(InputEvent::Move, event.tfinger);
      break;
    case SDL_FINGERUP:
      TakeFinger(InputEvent::Up, event.tfinger);
      break;
    case SDL_MOUSEBUTTONDOWN:
      TakeButton(InputEvent::Down, event.button);
      break;
    case SDL_MOUSEBUTTONUP:
      TakeButton(InputEvent::Up, event.button);
      break;
    case SDL_MOUSEMOTION:
      if (event.motion.which == SDL_TOUCH_MOUSEID) break;
      Input::Feed({.kind = InputEvent::Move,
                   .finger = Current().Number(kMouse),
                   .position = Current().Pixel(event.motion.x, event.motion.y)});
      break;
    case SDL_MOUSEWHEEL:
      Input::Feed(
          {.kind = InputEvent::Wheel,
           .wheel = event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -event.wheel.preciseY : event.wheel.preciseY});
      break;
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      if (event.key.repeat) break;
      Input::Feed({.kind = event.type == SDL_KEYDOWN ? InputEvent::KeyDown : InputEvent::KeyUp,
                   .key = static_cast<KeyCode>(event.key.keysym.sym)});
      break;
    case SDL_TEXTEDITING:
      State().composition = event.edit.text;
      break;
    case SDL_TEXTINPUT:
      State().composition.clear();
      Input::Feed({.kind = InputEvent::Typed, .text = event.text.text});
      break;
  }
}

void InputSystem::Step() {
  if (std::exchange(Current().resized, false)) Current().resizedSignal.CallGuarded();
  Current().focused.Tell();
  Current().paused.Tell();
  State().Step();
}

Signal<bool>& InputSystem::Focused() { return Current().focused.signal; }
Signal<bool>& InputSystem::Paused() { return Current().paused.signal; }

int Screen::Width() { return Current().width; }
int Screen::Height() { return Current().height; }
Signal<>& Screen::Resized() { return Current().resizedSignal; }

void Screen::Set(int width, int height) {
  Window& window = Current();
  if (!window.window || width <= 0 || height <= 0) return window.Resize(width, height);
  float density = window.Density();
  SDL_SetWindowSize(window.window, std::lround(width / density), std::lround(height / density));
  window.Measure();  // the desktop may give another size
}

void Input::BeginText(Rect field) {
  State().isTyping = true;
  Window& window = Current();
  if (!window.window) return;
  float density = window.Density();
  SDL_Rect place{static_cast<int>(field.x / density),
                 static_cast<int>((window.height - field.y - field.height) / density),
                 static_cast<int>(field.width / density), static_cast<int>(field.height / density)};
  SDL_StartTextInput();
  SDL_SetTextInputRect(&place);
}

void Input::EndText() {
  State().isTyping = false;
  State().composition.clear();
  if (Current().window) SDL_StopTextInput();
}

}  // namespace engine
