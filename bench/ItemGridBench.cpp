// A still frame of the pooled grid: it may allocate nothing, and ten times the records may cost twelve times as much.
#include "Allocations.h"
#include "app/Game.h"
#include "support/Player.h"
#include "ui/items/ItemStage.h"
#include "ui/items/UIResSpriteExGrid.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

void StillGrid(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  Player player;
  player.EnterLobby();
  Ref<UIResSpriteExGrid> grid = engine::AddChild(AddStage())->Add<UIResSpriteExGrid>();
  UIResSpriteExGrid::Records records;
  for (int i = 0; i < state.range(0); ++i) records.push_back(std::make_shared<UIRawResData>(3002));
  grid->SetData(std::move(records));
  player.world.Steps(2);
  state.counters["cells"] = static_cast<double>(grid->GetChildren().size());

  CountAllocations counted(state);
  for (auto _ : state) grid->Refresh();
}
BENCHMARK(StillGrid)->Arg(500)->Arg(5000)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
