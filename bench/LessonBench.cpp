// What the tutorial costs at the login.
#include <benchmark/benchmark.h>

#include "app/Game.h"
#include "config/ManagerCsv.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"
#include "features/guide/GuideLessonProgressRecorder.h"
#include "model/UserInfo.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"

namespace Tolvane::Mirel::Guide {
namespace {

constexpr int kTriggers = 1000, kQuests = 500;

// Most records are free ones, and each waits for a quest of its own or of another.
std::string Triggers() {
  std::string table = "recID,nextID,quest1,uiEvtType,uiEvtParam,channel_group\n-\n-";
  for (int id = 1; id <= kTriggers; ++id)
    table += fmt::format("\n{},{},{},PreCombatBegin,{},", id, id + 1, 1 + id % kQuests, id);
  return table;
}

// At most 5 ms
void ProgressFromQuests(benchmark::State& state) {
  engine::World world;
  UtilLog::SetLogOpen(false);
  RegisterTypes(engine::TypeRegistry::Instance());
  ManagerCsv::ReadFrom([triggers = Triggers()](const std::string& path) {
    return path.find("LessonTrigger") == path.npos ? "ID,channel_group\n-\n-" : triggers;
  });
  for (int id = 1; id <= kQuests; ++id)
    Data::Entity::UserInfo::GetInstance().GetQuest().QuestJob.Add(
        std::make_shared<Data::Entity::ObservableJob>(id, 0, 1, 0, false));
  GuideLessonProgressRecorder& recorder = GuideLessonProgressRecorder::GetInstance();
  for (auto _ : state) recorder.BuildProgressFromQuest();
  if (!recorder.IsForceGuideFinish()) state.SkipWithError("the chain is not finished");
}
BENCHMARK(ProgressFromQuests)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Tolvane::Mirel::Guide
