// The state behind Input. Internal to the engine.
#pragma once

#include <string>
#include <vector>

#include "engine/input/Input.h"

namespace engine {

class InputState {
 public:
  using Presses = std::vector<Touch>;

  void Step();    // one frame further, with the events that wait
  void Cancel();  // in the next step all touches end as Canceled and all keys go up; what waits is forgotten

  std::vector<InputEvent> waiting;
  Presses fingers;  // with the right and the middle button, -2 and -3
  Presses touches;  // without them
  Presses keys;     // by their KeyCode in place of a finger
  int newest = 0;   // the finger that came down last
  Vec2 pointer;
  Vec2 mouse{-1, -1};  // where it was last seen without a button; fingers do not change it
  float wheel = 0;
  std::string typed, composition;
  bool isTyping = false;  // into a text field: then letters, digits and signs press no key

 private:
  bool Apply(const InputEvent& event);  // false: it must wait for the next frame

  std::vector<InputEvent> events_;  // those of this step; kept for its memory
  bool cancel_ = false;
};

// The press of that finger or key, or null.
Touch* FindPress(InputState::Presses& presses, int number);

}  // namespace engine
