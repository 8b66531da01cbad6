// A frame in which no layer of the interface has changed: it may renumber no panel and allocate nothing.
#include "Allocations.h"
#include "app/Game.h"
#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Panel.h"
#include "ui/framework/layers/UIPanelLayer.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

void StillLayers(benchmark::State& state) {
  constexpr int kLayers = 20, kStrayDepth = 7;
  RegisterTypes(engine::TypeRegistry::Instance());
  engine::World world;
  std::vector<Ref<engine::Panel>> panels;
  for (int i = 0; i < kLayers; ++i) {
    const Ref<SceneObject> window = SceneObject::Create("window");
    panels.push_back(window->Add<engine::Panel>());
    window->Add<UIPanelLayer>();
  }
  world.Steps(2);
  if (panels.back()->Depth() == 0) return state.SkipWithError("the layers number nothing");
  for (const Ref<engine::Panel>& panel : panels) panel->SetDepth(kStrayDepth);  // renumbering would undo this
  world.Steps(1);

  {
    CountAllocations count(state);
    for (auto _ : state) world.Steps(1);
  }
  const auto isRenumbered = [](const Ref<engine::Panel>& panel) { return panel->Depth() != kStrayDepth; };
  state.counters["renumbered"] = static_cast<double>(std::ranges::count_if(panels, isRenumbered));
}
BENCHMARK(StillLayers)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
