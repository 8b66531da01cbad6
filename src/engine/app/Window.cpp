#include "engine/app/Window.h"

#include <SDL.h>

#include "engine/audio/SoundDevice.h"
#include "engine/core/Log.h"
#include "engine/files/Options.h"
#include "engine/input/InputSystem.h"
#include "engine/render/Graphics.h"

namespace engine {

constexpr std::pair<SDL_GLattr, int> kGraphics[] = {{SDL_GL_CONTEXT_MAJOR_VERSION, 3},
                                                    {SDL_GL_CONTEXT_MINOR_VERSION, 3},
                                                    {SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE},
                                                    {SDL_GL_DEPTH_SIZE, 24},
                                                    {SDL_GL_STENCIL_SIZE, 8}};

Window::Window(int width, int height) {
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland,KMSDRM");  // else it resorts to windows that nobody sees
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return;
  for (auto [attribute, value] : kGraphics) SDL_GL_SetAttribute(attribute, value);
  window_ = SDL_CreateWindow(Options::Text("title", "Client").c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                             width, height, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
}

Window::~Window() {
  if (window_) SDL_DestroyWindow(window_);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::Join() const {
  if (!window_) {
    Log::Error("no window: {}. Without a display, use --headless; without GLX, set SDL_VIDEO_X11_FORCE_EGL=1",
               SDL_GetError());
    return false;
  }
  SoundDevice::Open();
  InputSystem::Attach(window_);
  Graphics::Instance().Start(window_);
  if (Graphics::Instance().HasContext()) return true;
  Log::Error("the window needs OpenGL 3.3. To draw without the graphics card, set LIBGL_ALWAYS_SOFTWARE=1");
  return false;
}

}  // namespace engine
