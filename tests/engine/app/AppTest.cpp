#include "engine/app/App.h"

#include <gtest/gtest.h>

#include "engine/app/CommandLine.h"
#include "engine/app/Pace.h"
#include "engine/app/World.h"
#include "engine/core/Services.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

TEST(CommandLine, ReadsItsFlags) {
  std::string reason;
  auto line = CommandLine::Parse(
      {"--headless", "--frames", "90", "--set", "title=a=b", "--size", "1024x768", "--pack", "from", "to"}, reason);
  ASSERT_TRUE(line) << reason;
  EXPECT_TRUE(line->headless);
  EXPECT_EQ(line->frames, 90);
  EXPECT_EQ(line->options, (std::vector<std::pair<std::string, std::string>>{{"title", "a=b"}}));
  EXPECT_EQ(line->width * 10000 + line->height, 10240768);
  EXPECT_EQ(line->content + line->target, "fromto");
}

TEST(CommandLine, RefusesWhatMakesNoSense) {
  for (std::vector<std::string> arguments : std::vector<std::vector<std::string>>{{"--fullscreen"},
                                                                                  {"headless"},
                                                                                  {"--frames"},
                                                                                  {"--frames", "0"},
                                                                                  {"--frames", "many"},
                                                                                  {"--pack", "from"},
                                                                                  {"--set", "=x"},
                                                                                  {"--set", "title"},
                                                                                  {"--size", "10"},
                                                                                  {"--size", "0x10"},
                                                                                  {"--seed", "-1"},
                                                                                  {"--seed", "4294967296"}}) {
    std::string reason;
    EXPECT_FALSE(CommandLine::Parse(arguments, reason)) << arguments[0];
    EXPECT_NE(reason.find(arguments[0]), reason.npos) << reason;
  }
}

struct Ender : Component {
  static inline int quits = 0, begun = 0;
  void Update() override {
    if (Time::Frame() < 5) return;
    if (begun < 3)
      App::Restart();
    else
      App::Quit();
  }
  void OnQuit() override { ++quits; }
};
struct Memory {
  bool used = false;
};

int RunApp(std::vector<std::string> arguments, void (*begin)(World&)) {
  std::string folder = testing::TempDir() + "app-" + std::to_string(getpid());
  arguments.insert(arguments.begin(), {"client", "--persistent", folder, "--data", folder + "/none"});
  std::vector<char*> words;
  for (std::string& argument : arguments) words.push_back(argument.data());
  return App::Run(
      static_cast<int>(words.size()), words.data(), [](TypeRegistry& types) { types.Add<Ender>("Test.Ender"); }, begin);
}

TEST(App, RestartsWithNothingOfTheOldWorldAndQuitsFromAHook) {
  Ender::quits = Ender::begun = 0;
  int code = RunApp({"--headless", "--fast", "--developer"}, [](World&) {
    ++Ender::begun;
    EXPECT_TRUE(App::IsDeveloper());
    EXPECT_FALSE(Find("Ender"));
    EXPECT_FALSE(std::exchange(Services::Get<Memory>().used, true));
    auto object = SceneObject::Create("Ender");
    object->Add<Ender>();
    object->KeepAcrossScenes();
  });
  EXPECT_EQ(code, 0);
  EXPECT_EQ(Ender::begun, 3);
  EXPECT_EQ(Ender::quits, 1);
}

TEST(App, AQuitWinsOverARestart) {
  Ender::quits = 0;
  RunApp({"--headless", "--fast"}, [](World&) {
    SceneObject::Create("Ender")->Add<Ender>();
    App::Restart();
    App::Quit();
  });
  EXPECT_EQ(Ender::quits, 1);
}

TEST(App, ARestartDoesNotSetRealTimeBack) {
  static std::vector<double> times;
  times.clear();
  RunApp({"--headless"}, [](World& world) {
    if (!times.empty()) return times.push_back(Time::Real()), App::Quit();
    world.AddSystem(Phase::Update, 1, [] {
      if (Time::Frame() == 3) times.push_back(Time::Real()), App::Restart();
    });
  });
  ASSERT_EQ(times.size(), 2u);
  EXPECT_LE(times[0], times[1]);
}

TEST(App, EndsAfterTheFramesAskedFor) {
  static int steps;
  steps = 0;
  EXPECT_EQ(RunApp({"--headless", "--fast", "--frames", "7"},
                   [](World& world) { world.AddSystem(Phase::Update, 1, [] { ++steps; }); }),
            0);
  EXPECT_EQ(steps, 7);
  EXPECT_EQ(RunApp({"--headless", "--scene", "Nowhere"}, [](World&) {}), 1);
  EXPECT_EQ(RunApp({"--windowless"}, [](World&) { ADD_FAILURE(); }), 2);
}

TEST(Pace, StepsAsTheyFallDue) {
  Pace pace;
  EXPECT_EQ(pace.DueSteps(10, 0.1), 1);
  EXPECT_EQ(pace.DueSteps(10.05, 0.1), 0);
  EXPECT_EQ(pace.DueSteps(10.31, 0.1), 3);
  EXPECT_EQ(pace.DueSteps(20.31, 0.1), 5);  // a stall of ten seconds
  EXPECT_EQ(pace.DueSteps(20.35, 0.1), 0);
  EXPECT_EQ(pace.DueSteps(20.42, 0.1), 1);
}

}  // namespace
}  // namespace engine
