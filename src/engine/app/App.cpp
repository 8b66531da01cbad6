#include "engine/app/App.h"

#include <SDL.h>
#include <fmt/core.h>

#include <chrono>
#include <climits>
#include <filesystem>
#include <random>

#include "engine/app/CommandLine.h"
#include "engine/app/Pace.h"
#include "engine/app/Window.h"
#include "engine/app/World.h"
#include "engine/content/Bundle.h"
#include "engine/content/pack/Packer.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Options.h"
#include "engine/input/InputSystem.h"
#include "engine/input/Screen.h"
#include "engine/render/Graphics.h"
#include "engine/scene/FrameHooks.h"
#include "engine/scene/Scenes.h"
#include "engine/time/Time.h"
#include "engine/types/TypeListing.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// Outlives the worlds.
struct {
  bool quit = false, restart = false;
  int code = 0;  // that the process ends with
} asked;

double Now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

void TakeEvents() {
  for (SDL_Event event; SDL_PollEvent(&event);) {
    if (event.type == SDL_QUIT)
      asked.quit = true;
    else
      InputSystem::Take(event);
  }
}

void SavePicture(const std::string& folder, int frame) {
  std::string file = fmt::format("{}/{:04}.png", folder, frame);
  if (!Files::Write(file, Graphics::Instance().Capture().Png())) App::Quit(1);
}

// Steps until the program ends, or until the world is to be made anew. Returns the number of steps.
int Drive(World& world, const CommandLine& line, bool draws, int frames) {
  Pace pace;
  int frame = 0;
  while (!asked.quit && !asked.restart && frame < frames) {
    double step = 1.0 / Time::TargetRate();
    if (draws) TakeEvents();
    if (line.fast) world.WaitForWork();
    int due = line.fast ? 1 : pace.DueSteps(Now(), step);
    for (int i = 1; i <= due && !asked.quit && !asked.restart; ++i) {
      world.Step(step, draws && i == due);
      if (++frame % 30 == 0 && !line.shots.empty()) SavePicture(line.shots, frame);
      if (frame == frames) break;
    }
    if (double wait = line.fast ? 0 : pace.UntilNext(Now()); wait > 0) SDL_Delay(static_cast<Uint32>(wait * 1000));
  }
  return frame;
}

WorldOptions OptionsOf(const CommandLine& line) {
  Folders::Set({line.data, line.persistent, ""});
  WorldOptions options;
  options.data = Files::DataPath();
  options.persistent = Files::PersistentPath();
  options.systemClock = !line.fast;
  options.seed = line.seed.value_or(line.fast ? 1 : std::random_device()());
  options.offscreen = line.offscreen;
  options.developer = line.developer;
  return options;
}

int Play(const CommandLine& line, void (*begin)(World&)) {
  int width = line.width ? line.width : 1334, height = line.height ? line.height : 750;
  int frames = line.frames ? line.frames : INT_MAX;
  bool isSeen = !line.headless && !line.offscreen;
  std::optional<Window> window;
  do {
    asked.restart = false;
    World world(OptionsOf(line));
    Folders::RemoveHalfWritten();
    for (const auto& [key, value] : line.options) Options::Set(key, value);
    if (!isSeen)
      Screen::Set(width, height);
    else if (!window)
      window.emplace(width, height);
    if (isSeen && !window->Join()) return 1;
    begin(world);
    if (!line.scene.empty()) {
      Bundle::OpenOnDemand();
      if (!Scenes::LoadAsync(line.scene)) return 1;
    }
    frames -= Drive(world, line, isSeen || line.offscreen, frames);
    if (asked.quit || frames == 0) asked.restart = false;
    if (!asked.restart) FrameHooks::Instance().Quit();
  } while (asked.restart);
  return asked.code;
}

// An installation with nothing but the content's own layers and options, so that content is checked against itself.
class BareInstallation {
 public:
  explicit BareInstallation(const std::string& content) {
    std::string folder = fs::temp_directory_path() / "packing-XXXXXX";
    if (mkdtemp(folder.data())) folder_ = folder;
    std::error_code ignored;
    fs::create_directory_symlink(fs::absolute(content) / "files", Data() + "!assets", ignored);
  }
  ~BareInstallation() {
    std::error_code ignored;
    if (!folder_.empty()) fs::remove_all(folder_, ignored);
  }
  std::string Data() const { return folder_ + "/data"; }

 private:
  std::string folder_;
};

int Pack(const CommandLine& line) {
  BareInstallation installation(line.content);
  World world({.data = installation.Data()});
  auto faults = Packer::Pack(line.content, line.target, line.version);
  for (const std::string& fault : faults) fmt::print(stderr, "{}\n", fault);
  return faults.empty() ? 0 : 1;
}

int WriteTypes(const std::string& file) {
  const std::string list = ListTypes();
  const bool isKnown = Files::Exists(file) && Files::Read(file) == list;
  return isKnown || Files::Write(file, list) ? 0 : 1;
}

}  // namespace

int App::Run(int argc, char** argv, void (*types)(TypeRegistry&), void (*begin)(World&)) {
  std::string reason;
  auto line = CommandLine::Parse({argv + 1, argv + argc}, reason);
  if (!line || line->help) {
    fmt::print(line ? stdout : stderr, "{}{}Known flags:\n{}", reason, line ? "" : "\n", CommandLine::Help());
    return line ? 0 : 2;
  }
  asked = {};
  types(TypeRegistry::Instance());
  if (!line->types.empty()) return WriteTypes(line->types);
  const int code = line->content.empty() ? Play(*line, begin) : Pack(*line);
  asked = {};  // another run in this process starts afresh
  return code;
}

void App::Quit(int code) {
  asked.quit = true;
  asked.code = std::max(asked.code, code);
}
void App::Restart() { asked.restart = true; }
bool App::IsDeveloper() { return World::IsForDeveloper(); }

void App::Fail(const std::string& reason) {
  Log::Error("{}", reason);
  if (SDL_WasInit(SDL_INIT_VIDEO))  // who started it from a menu sees no log
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, Options::Text("title", "Client").c_str(), reason.c_str(), nullptr);
  Quit(1);
}

}  // namespace engine
