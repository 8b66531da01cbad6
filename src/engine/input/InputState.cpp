#include "engine/input/InputState.h"

#include <algorithm>

namespace engine {
namespace {

using Presses = InputState::Presses;

void Age(Presses& presses, bool cancel) {
  std::erase_if(presses, IsOver);
  for (Touch& press : presses) {
    press.phase = cancel ? TouchPhase::Canceled : TouchPhase::Stationary;
    press.delta = {};
  }
}

// Each returns false if the press already shows a change in this frame that it would hide.
bool Press(Presses& presses, int number, Vec2 position) {
  if (Touch* press = FindPress(presses, number)) return !IsOver(*press);
  presses.push_back({number, TouchPhase::Began, position, {}});
  return true;
}

bool Move(Presses& presses, int number, Vec2 position, TouchPhase phase) {
  Touch* press = FindPress(presses, number);
  if (!press || IsOver(*press)) return true;
  if (press->phase == TouchPhase::Began) return false;
  press->delta += position - press->position;
  press->position = position;
  if (phase == TouchPhase::Ended || press->delta != Vec2(0)) press->phase = phase;
  return true;
}

bool IsCharacter(KeyCode key) { return key >= KeyCode::Space && key < KeyCode::Delete; }

bool Same(const InputEvent& a, const InputEvent& b) {
  auto isFinger = [](const InputEvent& event) { return event.kind <= InputEvent::Up; };
  auto isKey = [](const InputEvent& event) {
    return event.kind == InputEvent::KeyDown || event.kind == InputEvent::KeyUp;
  };
  return (isFinger(a) && isFinger(b) && a.finger == b.finger) || (isKey(a) && isKey(b) && a.key == b.key);
}

}  // namespace

void InputState::Step() {
  Age(fingers, cancel_);
  Age(keys, cancel_);
  cancel_ = false;
  wheel = 0;
  typed.clear();

  // A finger or key shows one change a frame: an event that would hide it waits, and so do all behind it.
  events_.clear();
  events_.swap(waiting);
  for (InputEvent& event : events_) {
    bool mustWait =
        std::any_of(waiting.begin(), waiting.end(), [&](const InputEvent& earlier) { return Same(earlier, event); });
    if (mustWait || !Apply(event)) waiting.push_back(std::move(event));
  }

  touches.clear();
  std::copy_if(fingers.begin(), fingers.end(), std::back_inserter(touches),
               [](const Touch& touch) { return touch.finger >= 0; });
}

void InputState::Cancel() {
  waiting.clear();
  composition.clear();
  cancel_ = true;
}

bool InputState::Apply(const InputEvent& event) {
  if (event.kind == InputEvent::Down && event.finger >= 0) newest = event.finger;
  if (event.kind <= InputEvent::Up && (event.finger < 0 || event.finger == newest)) pointer = event.position;
  if (event.kind == InputEvent::Move && event.finger == -1) mouse = event.position;
  switch (event.kind) {
    case InputEvent::Down:
      return Press(fingers, event.finger, event.position);
    case InputEvent::Move:
      return Move(fingers, event.finger, event.position, TouchPhase::Moved);
    case InputEvent::Up:
      return Move(fingers, event.finger, event.position, TouchPhase::Ended);
    case InputEvent::KeyDown:
      return (isTyping && IsCharacter(event.key)) || Press(keys, static_cast<int>(event.key), {});
    case InputEvent::KeyUp:
      return Move(keys, static_cast<int>(event.key), {}, TouchPhase::Ended);
    case InputEvent::Wheel:
      wheel += event.wheel;
      break;
    case InputEvent::Typed:
      typed += event.text;
      break;
  }
  return true;
}

Touch* FindPress(Presses& presses, int number) {
  auto found = std::find_if(presses.begin(), presses.end(), [&](const Touch& press) { return press.finger == number; });
  return found == presses.end() ? nullptr : &*found;
}

bool IsOver(const Touch& press) { return press.phase == TouchPhase::Ended || press.phase == TouchPhase::Canceled; }

}  // namespace engine
