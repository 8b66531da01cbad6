// The first opening of the achievements' list, with the second that follows: it grows with their number, not with its
// square. An answer that moves one of them while the list is on screen: with twice as many it may take 2.5 times as
// long. Nothing is left for the end of the frame, since the list keeps its order. And the second opening of the task
// screen, which makes no object.
#include <benchmark/benchmark.h>

#include "app/Game.h"
#include "engine/ui/UiRoot.h"
#include "features/quests/TaskPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/progress/Achievement.h"
#include "model/progress/Quest.h"
#include "proto/achievemod.pb.h"
#include "support/Player.h"
#include "support/TestTables.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using Data::Entity::Achievement;

std::string Rows(int64_t count, int kind) {
  std::string rows = "ID,achievement_type,quest_type,achievement_argu1,attachment_type1,attachment_value1\n";
  for (int64_t id = 1; id <= count; ++id) rows += fmt::format("{},1,{},1000000,13,50\n", id, kind);
  return rows;
}

void GiveAchievements(int64_t count) {
  UseTables({{"Achievement", Rows(count, 1)}, {"SourceTips", "ID\n13"}});
  Achievement::Jobs jobs;
  Achievement::Metas counters;
  for (int64_t id = 1; id <= count; ++id) {
    jobs.push_back({id, -1});
    counters.push_back({id, 0, 1, {"0"}});
  }
  CurrentUser().GetAchievement().UpdateAchievements(jobs, counters);
}

void OpenAchievements(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  Player player;
  player.EnterLobby();
  GiveAchievements(state.range(0));
  for (auto _ : state) {
    ScreenTools::GoTo(ScreenTools::UISceneID::TASK_SCENE,
                      std::make_shared<QuestUIData>(QuestUIData::TaskMode::AchievTask));
    player.world.Steps(30);
  }
}
BENCHMARK(OpenAchievements)->Arg(300)->Arg(1000)->Iterations(1)->Unit(benchmark::kMillisecond);

void MoveOneAchievement(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  Player player;
  player.EnterLobby();
  player.Tap("Quests");
  player.Tap("Honours");
  const int64_t count = state.range(0);
  GiveAchievements(count);
  Achievement& record = CurrentUser().GetAchievement();
  int moved = 0;
  for (auto _ : state) record.ChangeAchievement({}, {{count / 2, 0, 1, {std::to_string(++moved)}}});
}
BENCHMARK(MoveOneAchievement)->Arg(500)->Arg(1000)->Unit(benchmark::kMicrosecond);

void OpenTasksAgain(benchmark::State& state) {
  RegisterTypes(engine::TypeRegistry::Instance());
  Player player;
  player.EnterLobby();
  player.Tap("Quests");
  UseTables({{"Achievement", Rows(300, 2)}, {"SourceTips", "ID\n13"}});
  achievemod::Result quests;
  for (int64_t id = 1; id <= 300; ++id) quests.add_jobs()->set_id(id);
  CurrentUser().GetQuest().UpdateQuest(quests);
  const auto panel = TaskPanelController::current;
  const auto objects = engine::FindAll<engine::Widget>();
  for (auto _ : state) {
    panel->ClosePanel({});
    panel->OpenPanel(nullptr);
  }
  const auto isNew = [&](const auto& each) { return std::ranges::find(objects, each) == objects.end(); };
  state.counters["new objects"] = static_cast<double>(std::ranges::count_if(engine::FindAll<engine::Widget>(), isNew));
}
BENCHMARK(OpenTasksAgain)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
