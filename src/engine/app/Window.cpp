#include "engine/app/Window.h"

#include <SDL.h>
#include <fmt/core.h>

#include "engine/app/App.h"
#include "engine/audio/SoundDevice.h"
#include "engine/files/Options.h"
#include "engine/input/InputSystem.h"
#include "engine/render/Graphics.h"

namespace engine {

constexpr std::pair<SDL_GLattr, int> kGraphics[] = {{SDL_GL_CONTEXT_MAJOR_VERSION, 3},
                                                    {SDL_GL_CONTEXT_MINOR_VERSION, 3},
                                                    {SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE},
                                                    {SDL_GL_DEPTH_SIZE, 24},
                                                    {SDL_GL_STENCIL_SIZE, 8}};

// Whether the desktop has room for it beside its bars.
static bool Fits(int width, int height) {
  constexpr int kTitleBar = 40;  // at most
  SDL_Rect room;
  return SDL_GetDisplayUsableBounds(0, &room) != 0 || (width <= room.w && height + kTitleBar <= room.h);
}

Window::Window(int width, int height) {
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11,wayland,KMSDRM");  // else it resorts to windows that nobody sees
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return;
  for (auto [attribute, value] : kGraphics) SDL_GL_SetAttribute(attribute, value);
  Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  if (!Fits(width, height)) flags |= SDL_WINDOW_MAXIMIZED;  // its lower end would lie behind the taskbar
  window_ = SDL_CreateWindow(Options::Text("title", "Client").c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                             width, height, flags);
}

Window::~Window() {
  if (window_) SDL_DestroyWindow(window_);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool Window::Join() const {
  if (!window_) {
    App::Fail(
        fmt::format("No window: {}. Without a display, use --headless; without GLX, set SDL_VIDEO_X11_FORCE_EGL=1",
                    SDL_GetError()));
    return false;
  }
  SoundDevice::Open();
  InputSystem::Attach(window_);
  Graphics::Instance().Start(window_);
  if (Graphics::Instance().HasContext()) return true;
  App::Fail("The window needs OpenGL 3.3. To draw without the graphics card, set LIBGL_ALWAYS_SOFTWARE=1");
  return false;
}

}  // namespace engine
