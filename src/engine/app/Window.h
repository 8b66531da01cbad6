// The window that a world is seen, heard and played through.
#pragma once

struct SDL_Window;

namespace engine {

class Window {
 public:
  Window(int width, int height);
  ~Window();
  Window(const Window&) = delete;

  // Connects the current world's graphics, sound and input to it. If no window opens, shows why and returns false.
  bool Join() const;

 private:
  SDL_Window* window_ = nullptr;
};

}  // namespace engine
