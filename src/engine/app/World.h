// The world that all objects live in, frame by frame.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/base/DateTime.h"

namespace engine {

// The parts of a frame, in order.
enum class Phase {
  Clock,
  Arrivals,
  Scenes,
  Start,
  Input,
  Fixed,
  Bodies,
  Update,
  Calls,
  Animate,
  Late,
  Layout,
  Draw,
  End
};

struct WorldOptions {
  uint32_t seed = 1;         // of Random::Shared
  std::string data;          // the installation; empty: `data` beside the program
  std::string persistent;    // what the program keeps; empty: a new folder, gone with the world
  DateTime utc;              // what the clock shows at first; unset: a fixed day
  bool offscreen = false;    // draws, without a window
  bool systemClock = false;  // Time::Real and Time::Utc follow the device instead of the steps taken
  bool developer = false;    // what App::IsDeveloper answers while this world lives
};

// One at a time; each test makes its own. Its end removes all objects, then resets all services.
class World {
 public:
  explicit World(WorldOptions options = {});
  ~World();
  World(const World&) = delete;
  World& operator=(const World&) = delete;

  void Step(double seconds, bool draw = false);  // one frame
  void Steps(int count, double seconds = 1 / 30.0);
  void WaitForWork();  // blocks until background work has queued its results
  static bool IsForDeveloper();

  // Runs it once in each frame, in Fixed once for each step. The phase's own work stands at order 0: lower orders run
  // before it, equal ones in order of adding. An exception costs one log line.
  void AddSystem(Phase phase, int order, std::function<void()> system);

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine
