// The frame loop's side of input and screen.
#pragma once

union SDL_Event;
struct SDL_Window;

namespace engine {

template <class... A>
class Signal;

struct InputSystem {
  static void Attach(SDL_Window* window);    // the window whose events come; null: none any more
  static void Take(const SDL_Event& event);  // takes effect in the next Step
  static void Step();                        // the Input phase: size and focus, then touches, keys and text

  static Signal<bool>& Focused();  // the window gains or loses the focus; raised in Step, as Paused
  static Signal<bool>& Paused();   // minimised or restored
};

}  // namespace engine
