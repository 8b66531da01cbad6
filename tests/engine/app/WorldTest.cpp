#include "engine/app/World.h"

#include <fmt/core.h>
#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "engine/core/Services.h"
#include "engine/core/Threads.h"
#include "engine/files/Files.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

// A lift that goes up, a lamp that blinks, and a bell that the lift calls by name.
class Lift : public Component {
 public:
  float speed = 2;
  void Update() override {
    Owner()->SetPosition(Owner()->Position() + Vec3(0, speed * Time::Delta(), 0));
    if (Owner()->Position().y > 10) Owner()->SendMessage("Ring", {Random::Shared().Int(1, 4)});
  }
  static void Describe(TypeInfo<Lift>& type) { FIELDS(speed); }
};

class Lamp : public Component {
 public:
  int changes = 0;
  void Start() override { StartRoutine(Blink()); }

 private:
  Routine Blink() {
    for (;;) {
      co_await Seconds(Random::Shared().Float(0.1f, 0.5f));
      ++changes;
    }
  }
};

class LiftBell : public Component {
 public:
  int rung = 0;
  void Ring(int times) { rung += times; }
  static void Describe(TypeInfo<LiftBell>& type) { METHODS(Ring); }
};

std::string StateAfter(int steps, uint32_t seed) {
  auto& types = TypeRegistry::Instance();
  types.Add<Lift>("Test.Lift");
  types.Add<Lamp>("Test.Lamp");
  types.Add<LiftBell>("Test.LiftBell");

  World world({.seed = seed});
  auto house = SceneObject::Create("house");
  house->Add<Lift>();
  auto lamp = house->Add<Lamp>();
  auto bell = house->Add<LiftBell>();
  world.Steps(steps);
  return fmt::format("{} {} {}", house->Position().y, lamp->changes, bell->rung);
}

TEST(World, EqualRunsHaveEqualStates) {
  std::string first = StateAfter(3000, 7);
  EXPECT_TRUE(first.starts_with("199.99")) << first;  // single precision
  EXPECT_EQ(StateAfter(3000, 7), first);
  EXPECT_NE(StateAfter(3000, 8), first);
}

TEST(World, SystemsRunByOrderInTheirPhase) {
  World world;
  std::string ran;
  auto add = [&](Phase phase, int order, const char* name) {
    world.AddSystem(phase, order, [&ran, name] { ran += name; });
  };
  add(Phase::End, 0, "end ");
  add(Phase::Draw, 0, "draw ");
  add(Phase::Update, 1, "last ");
  add(Phase::Update, 0, "a ");
  add(Phase::Update, 0, "b ");
  add(Phase::Update, -1, "first ");
  add(Phase::Fixed, 0, "fixed ");
  world.AddSystem(Phase::Update, 0, [&] {
    EXPECT_THROW(world.Step(1), std::logic_error);
    throw std::runtime_error("costs one log line");
  });
  world.Step(0.04);
  EXPECT_EQ(ran, "fixed fixed first a b last end ");
  ran = "";
  world.Step(0, true);
  EXPECT_EQ(ran, "first a b last draw end ");
}

TEST(World, LeavesNothingBehind) {
  struct Counter {
    int count = 0;
  };
  std::string folder;
  {
    World world;
    EXPECT_THROW(World(), std::logic_error) << "there is one at a time";
    folder = Files::PersistentPath();
    EXPECT_TRUE(Files::Write(folder + "/deep/file", "text"));
    Services::Get<Counter>().count = 1;
    MainThread::Post([] { ADD_FAILURE() << "the world was over"; });
  }
  EXPECT_FALSE(Files::Exists(folder));
  World next;
  EXPECT_EQ(Services::Get<Counter>().count, 0);
  next.Step(0.1);
  EXPECT_EQ(Time::Frame(), 1);
}

TEST(World, WaitsForWork) {
  World world;
  int done = 0;
  for (int i = 0; i < 10; ++i) RunAsync([] {}, {[&] { ++done; }});
  world.WaitForWork();
  EXPECT_EQ(done, 0);
  world.Step(0);
  EXPECT_EQ(done, 10);
}

}  // namespace
}  // namespace engine
