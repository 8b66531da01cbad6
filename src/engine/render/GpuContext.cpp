#include "engine/render/GpuContext.h"

#include <SDL_video.h>
#include <epoxy/egl.h>
#include <epoxy/gl.h>

#include "engine/core/Log.h"

namespace engine {
namespace {

int contexts = 0;
bool open = false;

class WindowContext : public GpuContext {
 public:
  WindowContext(SDL_Window* window, SDL_GLContext context) : window_(window), context_(context) {}
  ~WindowContext() override { SDL_GL_DeleteContext(context_); }

  void Size(int& width, int& height) const override { SDL_GL_GetDrawableSize(window_, &width, &height); }
  void Show() override { SDL_GL_SwapWindow(window_); }
  void SetInterval(int pictures) override { SDL_GL_SetSwapInterval(pictures); }

 private:
  SDL_Window* window_;
  SDL_GLContext context_;
};

class OffscreenContext : public GpuContext {
 public:
  OffscreenContext(EGLDisplay display, EGLContext context) : display_(display), context_(context) {}
  ~OffscreenContext() override {
    eglMakeCurrent(display_, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    eglDestroyContext(display_, context_);
  }

  void Size(int& width, int& height) const override { width = height = 0; }
  void Show() override {}
  void SetInterval(int pictures) override {}

 private:
  EGLDisplay display_;
  EGLContext context_;
};

// The display without a screen, opened once in the process.
EGLDisplay SurfacelessDisplay() {
  static const EGLDisplay display = [] {
    if (!epoxy_has_egl_extension(EGL_NO_DISPLAY, "EGL_MESA_platform_surfaceless")) return EGL_NO_DISPLAY;
    EGLDisplay opened = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    return opened != EGL_NO_DISPLAY && eglInitialize(opened, nullptr, nullptr) ? opened : EGL_NO_DISPLAY;
  }();
  return display;
}

}  // namespace

std::unique_ptr<GpuContext> GpuContext::Open(SDL_Window* window) {
  SDL_GLContext context = SDL_GL_CreateContext(window);
  if (!context) {
    Log::Error("No graphics: {}", SDL_GetError());
    return nullptr;
  }
  SDL_GL_MakeCurrent(window, context);
  if (epoxy_gl_version() < 33) {
    Log::Error("No graphics: the driver only knows OpenGL {}", epoxy_gl_version() / 10.0);
    SDL_GL_DeleteContext(context);
    return nullptr;
  }
  return std::make_unique<WindowContext>(window, context);
}

std::unique_ptr<GpuContext> GpuContext::OpenOffscreen() {
  EGLDisplay display = SurfacelessDisplay();
  const EGLint wanted[] = {EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_RENDERABLE_TYPE, EGL_OPENGL_BIT, EGL_NONE};
  const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_CONTEXT_MINOR_VERSION, 3, EGL_NONE};
  EGLConfig config = nullptr;
  EGLint found = 0;
  EGLContext context = EGL_NO_CONTEXT;
  if (display != EGL_NO_DISPLAY && eglBindAPI(EGL_OPENGL_API) && eglChooseConfig(display, wanted, &config, 1, &found) &&
      found > 0) {
    context = eglCreateContext(display, config, EGL_NO_CONTEXT, version);
  }
  if (context == EGL_NO_CONTEXT || !eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context)) {
    Log::Error("No graphics: there is no off-screen driver");
    return nullptr;
  }
  return std::make_unique<OffscreenContext>(display, context);
}

int GpuContext::Current() { return open ? contexts : 0; }

GpuContext::GpuContext() {
  ++contexts;
  open = true;
}

GpuContext::~GpuContext() { open = false; }

}  // namespace engine
