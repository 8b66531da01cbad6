// What a player waits for, and the memory that the game holds after an evening. Nothing is drawn, so no picture is
// unpacked either. The times are those of all threads together. On one core of 2.5 GHz:
//   from the start to the sign-in, and from "Enter the isles" to the lobby, 350 ms each
//   the first opening of Summon 250 ms, and of all screens of the lobby together 1,300 ms
//   260 MB after all screens and a battle
#include <benchmark/benchmark.h>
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
double StepUntil(Player& player, const std::function<bool()>& condition) {
  constexpr int kPatience = 600;
  double sum = 0;
  for (int frame = 0; !condition(); ++frame) {
    if (frame == kPatience) throw std::runtime_error("the player waits in vain");
    const double start = Milliseconds();
    player.Wait(1 / 30.0f);
    sum += Milliseconds() - start;
  }
  return sum;
}

double Enter(Player& player) {
  const Vec2 button = OnScreen::TapPointOf(OnScreen::FindControl("Enter the isles"));
  player.FingerDown(button);
  const double start = Milliseconds();
  player.FingerUp(button);
  return Milliseconds() - start + StepUntil(player, [&] { return player.Sees("corner/adventure"); });
}

double Open(Player& player, UISceneID screen) {
  constexpr int kFramesToSettle = 3;
  const bool isOfServant = screen == UISceneID::EQUIP_RANkUP_SCENE;
  const double start = Milliseconds();
  ScreenTools::GoTo(screen, isOfServant ? std::make_shared<Mirel::View::Panel::RankUpEquipData>(1001, 1) : nullptr);
  const double call = Milliseconds() - start;
  int frames = 0;
  return call + StepUntil(player, [&] {
           return UISceneManager::getInstance().CheckSceneIsShow(screen) && ++frames > kFramesToSettle;
         });
}

// Only the first one of a process is like a player's: run it again for more figures.
void AnEvening(benchmark::State& state) {
  for (auto _ : state) {
    RegisterTypes(engine::TypeRegistry::Instance());
    Player player;
    const double begun = Milliseconds();
    state.counters["sign_in_ms"] = begun + StepUntil(player, [&] { return player.Sees("gameNotice"); });
    player.SignIn();
    state.counters["lobby_ms"] = Enter(player);
    player.Settle();

    double sum = 0;
    for (const UISceneID screen : kScreens) {
      sum += Open(player, screen);
      if (screen == kScreens[0]) state.counters["summon_ms"] = sum;
    }
    state.counters["screens_ms"] = sum;

    UISceneManager::getInstance().GoBackMainScene();
    player.Wait(2);
    Road::EnterBattle(player);
    Road::Quit(player);
    Road::GoHome(player);
    state.counters["MB"] = ResidentMegabytes();
  }
}
BENCHMARK(AnEvening)->Iterations(1);

}  // namespace
}  // namespace Tolvane
