// The festival's tower with 100 floors: a still frame takes under 0.2 ms, allocates nothing and builds no geometry.
#include "Allocations.h"
#include "app/Game.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Widget.h"
#include "features/activities/towers/ActivityGameModeFourPanel.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "proto/activity_play.pb.h"
#include "support/Player.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr int kFloors = 100, kKind = 2;
constexpr int64_t kLevel = 50711, kTowerActivity = 4;

void OpenTower(Player& player) {
  apmod::R4Data tower;
  tower.set_floor(kFloors / 2);
  tower.set_roundtype(kKind);
  for (int floor = 0; floor < kFloors; ++floor) tower.add_instances(kLevel + floor % 10);
  Data::Entity::ActivityPlay& play = CurrentUser().getActivityPlay();
  play.SetSerial(kTowerActivity);
  play.SetActivityData(Data::Entity::ActivityPlayModeData::FromRule4Data(tower));
  ScreenTools::GoTo(ScreenTools::UISceneID::ACTIVITY_PLAY_RULE_4_LEVEL_SCENE);
  player.Wait(3);
}

// No time passes between the frames.
void StillTower(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  Player player;
  player.EnterLobby();
  OpenTower(player);
  const auto screen = engine::FindFirst<ActivityGameModeFourPanel>();
  if (!screen || screen->levels->Children().size() != kFloors) return state.SkipWithError("there are not 100 floors");

  int built = 0;
  for (const auto& widget : screen->levels->Owner()->GetAllInChildren<engine::Widget>())
    widget->AfterFill += [&built](engine::Geometry&) { ++built; };
  player.Wait(1);
  state.counters["built"] = built;

  const auto parts = screen->Owner()->GetAllInChildren<engine::Component>();
  const CountAllocations count(state);
  for (auto _ : state) {
    for (const auto& part : parts) part->Update();
    for (const auto& part : parts) part->LateUpdate();
  }
}
BENCHMARK(StillTower)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
