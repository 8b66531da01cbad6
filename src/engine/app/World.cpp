#include "engine/app/World.h"

#include <malloc.h>

#include <array>
#include <filesystem>
#include <map>
#include <stdexcept>

#include "engine/Presentation.h"
#include "engine/base/Random.h"
#include "engine/base/Signal.h"
#include "engine/core/Arrivals.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Settings.h"
#include "engine/http/HttpClient.h"
#include "engine/input/InputSystem.h"
#include "engine/lua/LuaServices.h"
#include "engine/lua/LuaTasks.h"
#include "engine/paths/PathMover.h"
#include "engine/physics/Bodies.h"
#include "engine/render/Graphics.h"
#include "engine/scene/FrameHooks.h"
#include "engine/scene/Removal.h"
#include "engine/scene/SceneLoads.h"
#include "engine/scene/SceneTops.h"
#include "engine/tasks/DelayedCalls.h"
#include "engine/tasks/RoutineRunner.h"
#include "engine/time/Clock.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

constexpr std::array kPhaseNames{"Clock",  "Arrivals", "Scenes",  "Start", "Input",  "Fixed", "Bodies",
                                 "Update", "Calls",    "Animate", "Late",  "Layout", "Draw",  "End"};

// What stands at order 0 of its phase.
constexpr std::pair<Phase, void (*)()> kOwnWork[] = {
    {Phase::Arrivals, &Arrivals::Deliver},
    {Phase::Arrivals, &HttpClient::Step},
    {Phase::Scenes, [] { SceneLoads::Instance().Step(); }},
    {Phase::Start, [] { FrameHooks::Instance().Start(); }},
    {Phase::Input, &InputSystem::Step},
    {Phase::Fixed, [] { FrameHooks::Instance().FixedUpdate(); }},
    {Phase::Bodies, [] { Bodies::Instance().Step(); }},
    {Phase::Update, [] { FrameHooks::Instance().Update(); }},
    {Phase::Calls, [] { Removal::Instance().DestroyDue(); }},
    {Phase::Calls, [] { DelayedCalls::Instance().Step(); }},
    {Phase::Calls, [] { RoutineRunner::Instance().Step(); }},
    {Phase::Calls, &LuaTasks::StepAll},
    {Phase::Late, [] { FrameHooks::Instance().Start(); }},
    {Phase::Late, [] { FrameHooks::Instance().LateUpdate(); }},
    {Phase::Late, [] { FrameHooks::Instance().Start(); }},
    {Phase::End, [] { RoutineRunner::Instance().EndFrame(); }},
    {Phase::End, [] { Removal::Instance().EndFrame(); }},
    {Phase::End, &Settings::Save},
};

bool exists = false, isForDeveloper = false;

// The size from which a block goes back to the system as soon as it is free. Left to itself, the heap raises it to the
// largest picture that it has seen, and never shrinks again.
constexpr int kLargeBlock = 4 << 20;
constexpr int kSpareHeap = 32 << 20;  // stays for the small blocks to come, until the scene changes

std::string NewFolder() {
  std::string folder = std::filesystem::temp_directory_path() / "world-XXXXXX";
  if (!mkdtemp(folder.data())) throw std::runtime_error("cannot make a folder like " + folder);
  return folder;
}

}  // namespace

struct World::State {
  using Systems = std::multimap<int, std::function<void()>>;  // by order; one may be added while they run

  std::array<Systems, kPhaseNames.size()> phases;
  std::string ownFolder;  // gone with the world
  double seconds = 0;     // of this frame
  bool isStepping = false;

  void Run(Phase phase);
};

World::World(WorldOptions options) : state_(std::make_unique<State>()) {
  if (exists) throw std::logic_error("there is a world already");
  if (options.persistent.empty()) options.persistent = state_->ownFolder = NewFolder();
  isForDeveloper = options.developer;
  mallopt(M_MMAP_THRESHOLD, kLargeBlock);
  mallopt(M_TRIM_THRESHOLD, kSpareHeap);
  Folders::Set({options.data, options.persistent, ""});
  Random::Shared().Seed(options.seed);
  Clock::Instance().Set(options.utc == DateTime() ? *DateTime::Of(2024, 6, 3, 12) : options.utc, options.systemClock);

  AddSystem(Phase::Clock, 0, [this] { Clock::Instance().Advance(state_->seconds); });
  for (const auto& [phase, work] : kOwnWork) AddSystem(phase, 0, work);
  InputSystem::Focused() += [](bool focused) { FrameHooks::Instance().Focus(focused); };
  InputSystem::Paused() += [](bool paused) { FrameHooks::Instance().Pause(paused); };

  TypeRegistry::Instance().Add<SceneObject>("SceneObject");
  TypeRegistry::Instance().Add<Time>("Time");
  RegisterServices(TypeRegistry::Instance());
  RegisterPhysics(TypeRegistry::Instance());
  RegisterPaths(TypeRegistry::Instance());
  AddPresentation(*this);
  if (options.offscreen) Graphics::Instance().StartOffscreen();
  exists = true;
}

World::~World() {
  SceneTops::Instance().RemoveAll();
  state_->phases = {};  // what the systems hold may still use services
  Services::Reset();
  exists = isForDeveloper = false;
  std::error_code ignored;
  if (!state_->ownFolder.empty()) std::filesystem::remove_all(state_->ownFolder, ignored);
}

void World::Step(double seconds, bool draw) {
  if (std::exchange(state_->isStepping, true)) throw std::logic_error("a frame cannot begin inside another");
  state_->seconds = seconds > 0 ? seconds : 0;
  for (size_t i = 0; i < kPhaseNames.size(); ++i) {
    auto phase = static_cast<Phase>(i);
    if (phase == Phase::Fixed) {
      while (Clock::Instance().BeginFixedStep()) state_->Run(phase);
    } else if (phase != Phase::Draw || draw) {
      state_->Run(phase);
    }
  }
  state_->isStepping = false;
}

void World::Steps(int count, double seconds) {
  for (int i = 0; i < count; ++i) Step(seconds);
}

void World::WaitForWork() { Arrivals::WaitForWork(); }

bool World::IsForDeveloper() { return isForDeveloper; }

void World::AddSystem(Phase phase, int order, std::function<void()> system) {
  state_->phases[static_cast<int>(phase)].emplace(order, std::move(system));
}

void World::State::Run(Phase phase) {
  Log::Running running(kPhaseNames[static_cast<int>(phase)]);
  for (auto& [order, system] : phases[static_cast<int>(phase)]) {
    try {
      system();
    } catch (...) {
      Log::Caught();
    }
  }
}

}  // namespace engine
