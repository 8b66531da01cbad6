// The first opening of the bag: twice as many stacks may take 2.5 times as long.
#include <benchmark/benchmark.h>

#include "app/Game.h"
#include "engine/ui/UiRoot.h"
#include "engine/ui/Widget.h"
#include "features/bag/PackagePanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "support/Player.h"
#include "support/TestTables.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

void OpenBag(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  Player player;
  player.EnterLobby();
  const int64_t stacks = state.range(0);
  std::string items = "ID,item_client_id,item_type,max_stack\n";
  for (int64_t id = 1; id <= stacks; ++id) items += fmt::format("{},3002,1,999\n", id);
  UseTables({{"Item", items}, {"ItemClient", "ID,item_icon,item_quality\n3002,Item00_002,2"}, {"SourceTips", "ID\n3"}});
  for (int64_t id = 1; id <= stacks; ++id) CurrentUser().GetPackage().AddItem(id, 5);

  const Ref<SceneObject> screen =
      AssetsManager::LoadResources("UI/Prefab/Package/PackageRework", AssetsManager::AssetsType::UIPrefab);
  for (auto _ : state) {
    const Ref<SceneObject> opened = engine::AddChild(UITool::GetMainUIRoot()->Owner(), screen);
    opened->Get<PackagePanelController>()->OpenPanel(nullptr);
    state.PauseTiming();
    engine::DestroyNow(opened);
    state.ResumeTiming();
  }
}
BENCHMARK(OpenBag)->Arg(2000)->Arg(4000)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
