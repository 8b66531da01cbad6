// The graphics context: made for a window, or without any display.
#pragma once

#include <memory>

struct SDL_Window;

namespace engine {

class GpuContext {
 public:
  // Returns null and logs the reason if there is no OpenGL 3.3.
  static std::unique_ptr<GpuContext> Open(SDL_Window* window);
  static std::unique_ptr<GpuContext> OpenOffscreen();
  virtual ~GpuContext();

  // Counts the contexts of the process; 0 while there is none. What was made in an older one is gone.
  static int Current();

  virtual void Size(int& width, int& height) const = 0;  // of the window in pixels; 0 without one
  virtual void Show() = 0;
  virtual void SetInterval(int pictures) = 0;

 protected:
  GpuContext();  // once it is current
};

}  // namespace engine
