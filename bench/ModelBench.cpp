// What changes of the player's data cost.
#include "Allocations.h"
#include "app/Game.h"
#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"
#include "model/ObservablePlayer.h"
#include "model/SingleServant.h"
#include "model/UserInfo.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// One currency changes while 300 servants watch the record.
void PlayerChange(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  engine::World world;
  UserInfo& info = UserInfo::GetInstance();
  std::vector<SingleServant> servants(300);
  for (size_t i = 0; i < servants.size(); ++i) servants[i] = {.ServantCardID = int64_t(i) + 1, .Level = 30};
  info.SetServantInfo(servants);
  info.GetPlayer().SetLevel(30);
  info.GetPlayer().SetLevel(31);  // servants at the old level look at their experience

  CountAllocations count(state);
  int64_t gold = 0;
  for (auto _ : state) info.GetPlayer().SetGold(++gold);
}
BENCHMARK(PlayerChange)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
