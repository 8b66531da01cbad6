// The servant list with 300 servants of four weapons and 500 stacks in the bag. The limits: both servant elements are
// set up in 50 ms, a change of gold or of a material takes 10 ms, and twice the roster 2.5 times as long. The screen
// opens for the first time in 0.4 s, and a still one builds no geometry.
#include <benchmark/benchmark.h>

#include "LargeAccount.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Widget.h"
#include "features/lobby/MainSceneManager.h"
#include "features/servants/ServantListPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;
using Mirel::View::Panel::ServantListPanelController;
using Mirel::View::UIFrame::UISceneID;
using Mirel::View::UIFrame::UISceneManager;

constexpr int64_t kMaterial = 3013, kOther = 3002;

void SetUp(benchmark::State& state) {
  LargeAccount account(state.range(0));
  for (auto _ : state) MainSceneManager::Setup();
}
BENCHMARK(SetUp)->Arg(300)->Arg(600)->Unit(benchmark::kMillisecond);

void GoldChanges(benchmark::State& state) {
  LargeAccount account(state.range(0));
  int64_t gold = 0;
  for (auto _ : state) CurrentPlayer().SetGold(++gold);
}
BENCHMARK(GoldChanges)->Arg(300)->Arg(600)->Unit(benchmark::kMillisecond);

void AnItemChanges(benchmark::State& state, int64_t item) {
  LargeAccount account(state.range(0));
  int change = 1;
  for (auto _ : state) CurrentUser().GetPackage().ChangeItemCount(item, change = -change);
}
BENCHMARK_CAPTURE(AnItemChanges, material, kMaterial)->Arg(300)->Arg(600)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(AnItemChanges, other, kOther)->Arg(300)->Unit(benchmark::kMillisecond);

void OpensFirst(benchmark::State& state) {
  LargeAccount account(state.range(0));
  UISceneManager& screens = UISceneManager::getInstance();
  for (auto _ : state) {
    screens.Show(UISceneID::HERO_LIST_SCENE, nullptr);
    account.player.world.Steps(1);
  }
}
BENCHMARK(OpensFirst)->Arg(300)->Iterations(1)->Unit(benchmark::kMillisecond);

void OpensAgain(benchmark::State& state) {
  LargeAccount account(state.range(0));
  UISceneManager& screens = UISceneManager::getInstance();
  screens.Show(UISceneID::HERO_LIST_SCENE, nullptr);
  account.player.Wait(1);
  int built = 0;
  for (const auto& widget : ServantListPanelController::current->grid->Owner()->GetAllInChildren<engine::Widget>(true))
    widget->AfterFill += [&built](engine::Geometry&) { ++built; };
  for (auto _ : state) {
    screens.Hide(UISceneID::HERO_LIST_SCENE);
    account.player.Wait(0.5f);
    screens.Show(UISceneID::HERO_LIST_SCENE, nullptr);
    account.player.Wait(0.5f);
  }
  state.counters["built"] = built;
  account.player.Wait(1);
  built = 0;
  account.player.Wait(1);
  state.counters["builtWhileStill"] = built;
}
BENCHMARK(OpensAgain)->Arg(300)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Tolvane
