// What a player waits for, and the memory that the game holds after an evening: once without drawing, where no picture
// is unpacked either, and once drawn by software. The times are those of all threads together.
//                                                   undrawn   drawn
//   from the start to the sign-in                     96 ms    410 ms
//   from "Enter the isles" to the lobby               60 ms    340 ms
//   the first opening of Summon                       15 ms    580 ms
//   that of all screens of the lobby together        220 ms  2,900 ms
//   after all screens and a battle                   105 MB    360 MB
#include <benchmark/benchmark.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <ctime>
#include <fstream>

#include "app/Game.h"
#include "features/growth/equipment/RankUpEquip.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "support/Road.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane {
namespace {

using Mirel::View::UIFrame::UISceneManager;
using ScreenTools::UISceneID;

// Those that open without further ado. Summon comes first.
constexpr UISceneID kScreens[] = {UISceneID::LOTTERY_SCENE,
                                  UISceneID::HERO_LIST_SCENE,
                                  UISceneID::LEVEL_SCENE,
                                  UISceneID::LEVEL_DETAIL_SCENE,
                                  UISceneID::SELECT_HERO_SCENE,
                                  UISceneID::PACKAGE_SCENE,
                                  UISceneID::TRIAL_SCENE,
                                  UISceneID::EXPEDITION,
                                  UISceneID::TASK_SCENE,
                                  UISceneID::SHOP_SCENE,
                                  UISceneID::GUIDE_SCENE,
                                  UISceneID::SERVANT_PREVIEW_SCENE,
                                  UISceneID::GUILD_SCENE,
                                  UISceneID::SETTING_SCENE,
                                  UISceneID::MAIN_CHARACTOR_SCENE,
                                  UISceneID::ACTIVITY_PLAY_ROOT_SCENE,
                                  UISceneID::WEAPON_MATERIAL_LEVEL_SCENE,
                                  UISceneID::STORY_SCENE,
                                  UISceneID::VIP_SCENE,
                                  UISceneID::SERVANT_WEAPON_DEV_SCENE,
                                  UISceneID::SERVANT_WEAPON_PREVIEW_SCENE,
                                  UISceneID::ACTIVITY_PLAY_MATERIAL_LEVEL_SCENE,
                                  UISceneID::BATTLE_SERVANT_PREVIEW_SCENE,
                                  UISceneID::ACTIVITY_PLAY_RULE_1_LEVEL_SCENE,
                                  UISceneID::ACTIVITY_PLAY_ATTR_SCENE,
                                  UISceneID::RECYCLE_SCENE,
                                  UISceneID::SELECT_FASHION_SCENE,
                                  UISceneID::EQUIP_RANkUP_SCENE,
                                  UISceneID::MONEYGAME_SCENE};

// A small window: its pictures are made and sent as for a large one, but software takes little time to fill it. Most
// are shrunk there, so that they get smaller copies too.
constexpr int kWidth = 334, kHeight = 188;

struct Evening {
  double signIn, lobby, summon, screens, megabytes;
};

// Since the process began.
double Milliseconds() {
  timespec now;
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

double ResidentMegabytes() {
  double all = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}

// The time that the game takes until the condition holds, without that of the condition itself.
double StepUntil(Player& player, bool isDrawn, const std::function<bool()>& condition) {
  constexpr int kPatience = 600;
  double sum = 0;
  for (int frame = 0; !condition(); ++frame) {
    if (frame == kPatience) throw std::runtime_error("the player waits in vain");
    const double start = Milliseconds();
    player.world.WaitForWork();
    player.world.Step(1 / 30.0, isDrawn);
    sum += Milliseconds() - start;
  }
  return sum;
}

double Enter(Player& player, bool isDrawn) {
  const Vec2 button = OnScreen::TapPointOf(OnScreen::FindControl("Enter the isles"));
  player.FingerDown(button);
  const double start = Milliseconds();
  player.FingerUp(button);
  return Milliseconds() - start + StepUntil(player, isDrawn, [&] { return player.Sees("corner/adventure"); });
}

double Open(Player& player, bool isDrawn, UISceneID screen) {
  constexpr int kFramesToSettle = 3;
  const bool isOfServant = screen == UISceneID::EQUIP_RANkUP_SCENE;
  const double start = Milliseconds();
  ScreenTools::GoTo(screen, isOfServant ? std::make_shared<Mirel::View::Panel::RankUpEquipData>(1001, 1) : nullptr);
  const double call = Milliseconds() - start;
  int frames = 0;
  return call + StepUntil(player, isDrawn, [&] {
           return UISceneManager::getInstance().CheckSceneIsShow(screen) && ++frames > kFramesToSettle;
         });
}

Evening Play(bool isDrawn) {
  Evening evening{};
  RegisterTypes(engine::TypeRegistry::Instance());
  Player player({.width = kWidth, .height = kHeight, .draws = isDrawn});
  const double begun = Milliseconds();
  evening.signIn = begun + StepUntil(player, isDrawn, [&] { return player.Sees("gameNotice"); });
  player.SignIn();
  evening.lobby = Enter(player, isDrawn);
  player.Settle();

  for (const UISceneID screen : kScreens) {
    evening.screens += Open(player, isDrawn, screen);
    if (screen == kScreens[0]) evening.summon = evening.screens;
  }

  UISceneManager::getInstance().GoBackMainScene();
  player.Wait(2);
  Road::EnterBattle(player);
  Road::Quit(player);
  Road::GoHome(player);
  evening.megabytes = ResidentMegabytes();
  return evening;
}

// Each in a process of its own, as only the first evening of one is like a player's.
void AnEvening(benchmark::State& state, bool isDrawn) {
  for (auto _ : state) {
    int ends[2];
    if (pipe(ends) != 0) return state.SkipWithError("there is no pipe");
    const pid_t child = fork();
    if (child == 0) {
      const Evening evening = Play(isDrawn);
      const bool isTold = write(ends[1], &evening, sizeof evening) == sizeof evening;
      _exit(isTold && !testing::UnitTest::GetInstance()->Failed() ? 0 : 1);
    }
    close(ends[1]);
    Evening evening{};
    const bool isTold = read(ends[0], &evening, sizeof evening) == sizeof evening;
    close(ends[0]);
    int status = 1;
    waitpid(child, &status, 0);
    if (!isTold || status != 0) return state.SkipWithError("the evening has ended early");
    state.counters["sign_in_ms"] = evening.signIn;
    state.counters["lobby_ms"] = evening.lobby;
    state.counters["summon_ms"] = evening.summon;
    state.counters["screens_ms"] = evening.screens;
    state.counters["MB"] = evening.megabytes;
  }
}
BENCHMARK_CAPTURE(AnEvening, undrawn, false)->Iterations(1);
BENCHMARK_CAPTURE(AnEvening, drawn, true)->Iterations(1);

}  // namespace
}  // namespace Tolvane
