// The window that a world is seen, heard and played through.
#pragma once

struct SDL_Window;

namespace engine {

class Window {
 public:
  Window(int width, int height);
  ~Window();
  Window(const Window&) = delete;

  // Joins pictures, sound and input of the present world to it. False, with a log line, where no window can be opened.
  bool Join() const;

 private:
  SDL_Window* window_ = nullptr;
};

}  // namespace engine
