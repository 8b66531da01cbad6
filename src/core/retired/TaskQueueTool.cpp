#include "core/retired/TaskQueueTool.h"

#include "engine/core/Services.h"
#include "engine/core/Threads.h"

namespace Tolvane {
namespace {

struct Queue {
  Ref<TaskQueueTool> current;
  int frameRateMin = 30;
  bool isDestroyOnLoad = false;
};
Queue& TheQueue() { return engine::Services::Get<Queue>(); }

void RunTimed(TaskQueueData& task) {
  double start = engine::Time::Real();
  task.runAction(task);
  task.elapsedMilliseconds = (engine::Time::Real() - start) * 1000;
}

}  // namespace

Ref<TaskQueueTool> TaskQueueTool::GetInstance() {
  if (TheQueue().current) return TheQueue().current;
  Ref<SceneObject> object = SceneObject::Create("[Task Tool]");
  if (!isDestroyOnLoad()) object->KeepAcrossScenes();
  return TheQueue().current = object->Add<TaskQueueTool>();
}

bool& TaskQueueTool::isDestroyOnLoad() { return TheQueue().isDestroyOnLoad; }

int TaskQueueTool::FrameRateMin() { return TheQueue().frameRateMin; }
void TaskQueueTool::SetFrameRateMin(int rate) { TheQueue().frameRateMin = std::clamp(rate, 12, 60); }

void TaskQueueTool::RunAsync(TaskQueueData task) {
  auto shared = std::make_shared<TaskQueueData>(std::move(task));
  engine::RunAsync([shared] { RunTimed(*shared); }, {this, [shared] { shared->onComplete(*shared); }});
}

void TaskQueueTool::Update() {
  double spent = 0;
  groupList_.sort([](const auto& a, const auto& b) { return a.priority < b.priority; });
  for (TaskQueueGroupData& group : groupList_) {
    bool goesOn = RunTasks(group, spent);
    if (group.asyncItemList.empty()) group.onGroupComplete(group);
    if (!goesOn) break;
  }
  groupList_.remove_if([this](const auto& each) { return &each != &defaultGroup_ && each.asyncItemList.empty(); });
}

// False once another task like these would take too long.
bool TaskQueueTool::RunTasks(TaskQueueGroupData& group, double& spent) {
  const double safeTimePerFrame = 1000.0 / FrameRateMin();
  auto& tasks = group.asyncItemList;
  tasks.sort([](const auto& a, const auto& b) { return a.priority < b.priority; });
  for (int done = 1; !tasks.empty(); ++done) {
    TaskQueueData task = std::move(tasks.front());
    tasks.pop_front();
    double start = engine::Time::Real();
    RunTimed(task);
    task.onComplete(task);
    spent += (engine::Time::Real() - start) * 1000;
    if (spent / done + spent > safeTimePerFrame) return false;
  }
  return true;
}

}  // namespace Tolvane
