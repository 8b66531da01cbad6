#include "engine/render/Graphics.h"

#include <SDL_video.h>
#include <epoxy/gl.h>

#include "engine/app/App.h"
#include "engine/core/Services.h"
#include "engine/devgui/DevGuiSystem.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "engine/render/RenderTexturePool.h"
#include "engine/render/Stage.h"
#include "engine/time/Time.h"

namespace engine {
namespace {

struct DriverReport {
  std::string name, vendor, version, interface;
  int deviceId = 0, vendorId = 0, megabytes = 0;
};

DriverReport AskDriver() {
  auto text = [](GLenum what) {
    const GLubyte* answer = glGetString(what);
    return std::string(answer ? reinterpret_cast<const char*>(answer) : "");
  };
  DriverReport report{text(GL_RENDERER), text(GL_VENDOR), text(GL_VERSION), "OpenGL"};

  // Only Mesa under X tells the numbers; others leave them alone.
  using Query = int (*)(int attribute, unsigned* value);
  const char* display = SDL_GetCurrentVideoDriver();
  if (!display || std::string_view(display) != "x11") return report;
  auto query = reinterpret_cast<Query>(SDL_GL_GetProcAddress("glXQueryCurrentRendererIntegerMESA"));
  constexpr std::pair<int, int DriverReport::*> kNumbers[] = {
      {0x8183, &DriverReport::vendorId}, {0x8184, &DriverReport::deviceId}, {0x8187, &DriverReport::megabytes}};
  for (auto [attribute, field] : kNumbers) {
    unsigned value[3] = {};
    if (query) query(attribute, value);
    report.*field = value[0] == ~0u ? 0 : static_cast<int>(value[0]);  // software has no id
  }
  return report;
}

}  // namespace

struct Graphics::State {
  std::unique_ptr<Painter> painter;  // null: headless
  DriverReport driver;
  std::vector<Camera*> cameras;  // of the picture, in order
  int drawnFrame = -1;
  bool drawing = false, inOverlay = false;
};

Graphics::Graphics() : state_(std::make_unique<State>()) {}

Graphics::~Graphics() = default;

Graphics& Graphics::Instance() { return Services::Get<Graphics>(); }

void Graphics::Start(SDL_Window* window) {
  if (!window) return;
  state_->painter.reset();  // an older context has to go before there is another
  Begin(GpuContext::Open(window));
}

bool Graphics::StartOffscreen() {
  state_->painter.reset();
  Begin(GpuContext::OpenOffscreen());
  return HasContext();
}

void Graphics::Begin(std::unique_ptr<GpuContext> context) {
  if (!context) return;
  state_->driver = AskDriver();
  state_->painter = std::make_unique<Painter>(std::move(context));
  SetVSync(vSync_);
}

bool Graphics::HasContext() const { return state_->painter != nullptr; }

void Graphics::SetVSync(int value) {
  vSync_ = value;
  if (state_->painter) state_->painter->device.Context().SetInterval(value);
}

const std::string& Graphics::DeviceName() const { return state_->driver.name; }
const std::string& Graphics::Vendor() const { return state_->driver.vendor; }
const std::string& Graphics::Version() const { return state_->driver.version; }
const std::string& Graphics::Interface() const { return state_->driver.interface; }
int Graphics::DeviceId() const { return state_->driver.deviceId; }
int Graphics::VendorId() const { return state_->driver.vendorId; }
int Graphics::MemoryMegabytes() const { return state_->driver.megabytes; }

void Graphics::Blit(const Texture& from, RenderTexture* to, const Material* through, float spread) {
  if (state_->painter) state_->painter->Blit(from, to, through, spread);
}

Image Graphics::Capture(Rect pixels) {
  PixelArea all{0, 0, Screen::Width(), Screen::Height()}, area = all;
  if (pixels.width > 0 && pixels.height > 0) {
    int left = std::clamp(RoundEven(pixels.x), 0, all.width), bottom = std::clamp(RoundEven(pixels.y), 0, all.height);
    area = {left, bottom, std::clamp(RoundEven(pixels.width), 0, all.width - left),
            std::clamp(RoundEven(pixels.height), 0, all.height - bottom)};
  }
  if (!state_->painter) return Image::Black(area.width, area.height);

  if (state_->drawnFrame != Time::Frame() || !state_->painter->FitsScreen()) DrawPicture();
  Image image = state_->painter->device.Read(*state_->painter->Screen().target, area);
  for (size_t i = 3; i < image.rgba.size(); i += 4) image.rgba[i] = 255;
  return image;
}

void Graphics::ClearColor(Color color) {
  if (state_->painter) state_->painter->Clear(color);
}

void Graphics::DrawScreen(const Texture& picture, float alpha) {
  if (state_->inOverlay) state_->painter->Cover(picture, alpha);
}

void Graphics::DebugLine(Vec3 from, Vec3 to, Color color) {
  if (!state_->painter || !App::IsDeveloper()) return;
  for (Vec3 end : {from, to}) state_->painter->debugLines.push_back({end, {}, PackColor(color)});
}

void Graphics::DrawPicture() {
  if (state_->drawing) return;
  state_->drawing = true;
  state_->drawnFrame = Time::Frame();
  if (Painter* painter = state_->painter.get()) {
    painter->BeginPicture();
    state_->cameras = Stage::Instance().cameras;
    std::ranges::sort(state_->cameras, [](const Camera* a, const Camera* b) {
      return a->Depth() != b->Depth() ? a->Depth() < b->Depth() : a->Id() < b->Id();
    });
    for (Camera* camera : state_->cameras) {
      if (Ref<Camera>(camera)) Draw(*camera);
    }

    state_->inOverlay = true;
    Overlay.CallGuarded();
    state_->inOverlay = false;
  }
  DevGuiSystem::Run();
  if (state_->painter) state_->painter->Finish();
  state_->drawing = false;
}

void Graphics::Show() {
  if (!state_->painter) return;
  if (state_->drawnFrame == Time::Frame()) state_->painter->Show();
  state_->painter->debugLines.clear();
}

void Graphics::Draw(Camera& camera, const Shader* forAll) {
  if (state_->painter) state_->painter->Draw(camera, forAll, quality_ > 0);
}

}  // namespace engine
