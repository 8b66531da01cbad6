#include <gtest/gtest.h>

#include "engine/core/Living.h"
#include "engine/scene/SceneTops.h"
#include "engine/scene/Scenes.h"
#include "support/Player.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane {
namespace {

constexpr const char* kBack = "";  // the back key

struct Visit {
  const char* name;
  std::vector<const char*> taps;  // from the main screen back to it
};

const Visit kVisits[] = {
    {"Festival",
     {"Festival", "Ranking", "Lamps", kBack, "Lantern Yard", kBack, "Dreaming Maze", "Train", kBack, "Reset", kBack,
      kBack, kBack}},
    {"Expedition", {"Explore", "Expedition", "Ranking", "Earlier levels", kBack, kBack}},
    {"CoinRain", {"Explore", "Trials", "tabs/game", "level_1_3031_1_1010104", kBack, kBack}},
};

int CountBelow(const SceneObject& object) {
  int count = 1;
  for (const Ref<SceneObject>& child : object.Children()) count += CountBelow(*child);
  return count;
}

class VisitsTest : public testing::TestWithParam<Visit> {
 protected:
  void Go(int times) {
    for (int i = 0; i < times; ++i) {
      for (const char* control : GetParam().taps) control == kBack ? player.Back() : void(player.Tap(control));
      player.Wait(1);
    }
  }
  // Close actions, subscriptions and scene objects, without the chat, where lines come in meanwhile.
  static std::string Left() {
    return fmt::format("{} {} {}", UIWindowsManager::GetInstance().Count(), engine::Living::Subscriptions(),
                       engine::SceneTops::Instance().CountObjects() - CountBelow(*engine::Find("UIChat")));
  }

  Player player;
};

TEST_P(VisitsTest, TwentyLeaveNothingBehind) {
  player.EnterLobby();
  Go(2);
  const std::string first = Left();
  Go(18);
  EXPECT_EQ(Left(), first);
}

INSTANTIATE_TEST_SUITE_P(Activities, VisitsTest, testing::ValuesIn(kVisits),
                         [](const auto& visit) { return std::string(visit.param.name); });

}  // namespace
}  // namespace Tolvane
