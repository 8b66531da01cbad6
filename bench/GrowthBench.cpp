// The growth screen with 300 servants of four weapons: new data with its redraw takes 5 ms, and a tick on a held
// material with 999 pieces 3 ms. A still growth screen allocates nothing.
#include "Allocations.h"
#include "LargeAccount.h"
#include "features/growth/development/VGUMain.h"
#include "features/growth/weapons/IntensifyPanel.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/UIResSpriteExGrid.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;

constexpr int64_t kEilin = 1001, kFood = 3021;

class GrowthScreen : public LargeAccount {
 public:
  explicit GrowthScreen(int64_t servant = kFirst) : LargeAccount(300) {
    CurrentUser().GetPackage().ChangeItemCount(kFood, 999 - CurrentUser().GetPackage().GetItemNum(kFood));
    CurrentPlayer().SetGold(1'000'000'000);
    GoTo(UISceneID::SERVANT_DEVELOP_SCENE, std::make_shared<ServantDevelopUIData>(servant));
    player.Wait(2);
  }
};

void Redraw(benchmark::State& state) {
  const GrowthScreen screen;
  for (auto _ : state) {
    SingleServantEvent::GetInstance().Rebind();
    VGUMain::current->UpdatePanel();
  }
}
BENCHMARK(Redraw)->Unit(benchmark::kMillisecond);

void Tick(benchmark::State& state) {
  GrowthScreen screen(kEilin);
  VGUMain::current->OpenIntensifyPanel();
  screen.player.Wait(1);
  Ref<IntensifyLootItem> held;
  for (const auto& cell : IntensifyPanel::current->itemContainer->GetChildren<IntensifyLootItem>()) {
    if (cell->id == kFood) held = cell;
  }
  for (auto _ : state) {
    held->Increase(1);
    held->Decrease(1);
  }
}
BENCHMARK(Tick)->Unit(benchmark::kMillisecond);

// Only the screen itself: the lobby's delayed calls go on behind it.
void Still(benchmark::State& state) {
  GrowthScreen screen;
  const auto parts = VGUMain::current->Owner()->GetAllInChildren<engine::Component>(true);
  const CountAllocations count(state);
  for (auto _ : state) {
    for (const Ref<engine::Component>& part : parts) part->Update();
  }
}
BENCHMARK(Still)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
