#include "engine/input/Input.h"

#include "engine/core/Services.h"
#include "engine/input/InputState.h"

namespace engine {
namespace {

InputState& State() { return Services::Get<InputState>(); }

bool Is(InputState::Presses& presses, int number, bool (*so)(const Touch&)) {
  Touch* press = FindPress(presses, number);
  return press && so(*press);
}
bool IsHeld(const Touch& press) { return !IsOver(press); }
bool IsNew(const Touch& press) { return press.phase == TouchPhase::Began; }

int FingerOf(int button) { return button == 0 ? State().newest : -1 - button; }

}  // namespace

std::span<const Touch> Input::Touches() { return State().touches; }
const Touch* Input::Find(int finger) { return FindPress(State().fingers, finger); }
Vec2 Input::Pointer() { return State().pointer; }
float Input::Wheel() { return State().wheel; }

bool Input::Button(int button) { return Is(State().fingers, FingerOf(button), IsHeld); }
bool Input::ButtonDown(int button) { return Is(State().fingers, FingerOf(button), IsNew); }
bool Input::ButtonUp(int button) { return Is(State().fingers, FingerOf(button), IsOver); }

bool Input::Key(KeyCode key) { return Is(State().keys, static_cast<int>(key), IsHeld); }
bool Input::KeyDown(KeyCode key) { return Is(State().keys, static_cast<int>(key), IsNew); }
bool Input::KeyUp(KeyCode key) { return Is(State().keys, static_cast<int>(key), IsOver); }

const std::string& Input::TypedText() { return State().typed; }
const std::string& Input::Composition() { return State().composition; }

void Input::Feed(const InputEvent& event) { State().waiting.push_back(event); }

}  // namespace engine
