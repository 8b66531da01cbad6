// The expedition's map with 16 icons and 100 houses. A still frame takes less than 0.2 ms, allocates nothing and builds
// no geometry.
#include "Allocations.h"
#include "app/Game.h"
#include "engine/render/MeshRenderer.h"
#include "engine/ui/Widget.h"
#include "features/activities/expedition/ExpeditionUI.h"
#include "support/Player.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr size_t kHouses = 100;

bool IsHouse(const Ref<engine::MeshRenderer>& part) { return part->Owner()->Name().starts_with("1_"); }

void FillCity(const ExpeditionUI& map) {
  auto houses = map.city->GetAllInChildren<engine::MeshRenderer>(true);
  std::erase_if(houses, [](const auto& part) { return !IsHouse(part); });
  for (size_t i = 0; houses.size() < kHouses; ++i)
    houses.push_back(engine::Instantiate(houses[i], houses[i]->Owner()->Parent()));
}

void StillMap(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  Player player;
  player.EnterLobby();
  player.Tap("Explore");
  player.Tap("Expedition");
  player.Wait(1);
  const ExpeditionUI& map = *ExpeditionUI::current;
  FillCity(map);
  player.Wait(1);

  int built = 0;
  for (const auto& widget : map.Owner()->GetAllInChildren<engine::Widget>(true)) {
    const bool isFirefly = widget->Owner()->Path().find("firefly") != std::string::npos;  // which never rests
    if (!isFirefly) widget->AfterFill += [&built](engine::Geometry&) { ++built; };
  }
  player.Wait(1);
  state.counters["built"] = built;

  const auto parts = map.Owner()->GetAllInChildren<engine::Component>();
  const CountAllocations counted(state);
  for (auto _ : state) {
    for (const Ref<engine::Component>& part : parts) part->Update();
    for (const Ref<engine::Component>& part : parts) part->LateUpdate();
  }
}
BENCHMARK(StillMap)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
