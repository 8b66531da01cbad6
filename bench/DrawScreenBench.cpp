// A still draw screen with ten pools: at most 0.1 ms a frame, and no allocation between two ticks of its countdowns.
#include "Allocations.h"
#include "app/Game.h"
#include "core/GUtilTime.h"
#include "features/gacha/pools/CrystalBallButton.h"
#include "features/gacha/pools/KindButton.h"
#include "features/gacha/pools/LotteryNewPanel.h"
#include "features/gacha/pools/LuckDrawButton.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "proto/activity.pb.h"
#include "support/Player.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr int kActivities = 8, kDrawActivity = 6;
constexpr int64_t kLighthouse = 7001;

void OpenTenPools(Player& player) {
  Data::Entity::Activity::Protos running;
  for (int i = 0; i < kActivities; ++i) {
    activitymod::ActivityInstanceProto& activity = *running.Add();
    activity.set_activitytype(kDrawActivity);
    activity.set_baseid(kLighthouse);
    activity.set_endtime(GUtilTime::toUtcTimestamp() + 3600);
  }
  CurrentUser().SetActivity(Data::Entity::Activity(running));
  ScreenTools::GoTo(ScreenTools::UISceneID::LOTTERY_SCENE);
  player.Wait(2);
}

// No time passes between the frames.
void StillDrawScreen(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  Player player;
  player.EnterLobby();
  OpenTenPools(player);
  std::vector<Ref<engine::Component>> parts;
  const auto add = [&parts](const auto& found) { parts.insert(parts.end(), found.begin(), found.end()); };
  add(engine::FindAll<LotteryNewPanel>());
  add(engine::FindAll<UIContainerWithSlider>());
  add(engine::FindAll<LFP_KindButton>());
  add(engine::FindAll<LuckDrawButton>());
  add(engine::FindAll<CrystalBallButton>());
  if (engine::FindAll<LFP_KindButton>().size() != kActivities + 2) state.SkipWithError("there are not ten pools");
  const CountAllocations count(state);
  for (auto _ : state) {
    for (const Ref<engine::Component>& part : parts) part->Update();
  }
}
BENCHMARK(StillDrawScreen)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
