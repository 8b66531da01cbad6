// What the tutorial costs at the login, and its stage while the player reads.
#include <benchmark/benchmark.h>

#include "Allocations.h"
#include "app/Game.h"
#include "config/ManagerCsv.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/hints/PicTextLayer.h"
#include "model/UserInfo.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "support/Stagehand.h"
#include "support/TestLessons.h"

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

// A still conversation with a focused button and a hint: under 0.1 ms a step, and no allocations
void StillStage(benchmark::State& state) {
  using namespace Content;
  RegisterTypes(engine::TypeRegistry::Instance());
  Stagehand player;
  const TestLessons lessons;
  player.Show(R"({"name": "target", "template": "ui/kit/button"})");
  const Ref<Stage> stage = Stage::GetInstance();
  stage->conversationMngr->Begin("Gate", true);
  for (const char* role : {"Ember", "Lumi", "Mira"}) {
    stage->conversationMngr->RoleSpeak({role}, "Well met!", -1, "", -1, "", false);
    player.Wait(2);
  }
  stage->FocusTrigger(player.Part("target"), "Tap here.", Stage::FocusStyle::Default, 0, 0);
  stage->picTextLayer->Show("", "Or read this.", PicTextLayer::Style::Text, 0, 200, PicTextLayer::CloseStyle::NoClose,
                            false);
  player.Wait(2);
  const CountAllocations count(state);
  for (auto _ : state) player.world.Steps(1);
}
BENCHMARK(StillStage)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Tolvane::Mirel::Guide
