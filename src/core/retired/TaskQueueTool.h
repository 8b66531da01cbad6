// Spreads work over frames, the most urgent first.
#pragma once

#include <list>
#include <vector>

namespace Tolvane {

struct TaskQueueData {
  Delegate<void(TaskQueueData&)> runAction, onComplete;
  int priority = 0;  // lower ones run first, as with groups
  std::vector<Value> args;
  double elapsedMilliseconds = 0;  // what the work took
};

struct TaskQueueGroupData {
  std::list<TaskQueueData> asyncItemList;
  Delegate<void(TaskQueueGroupData&)> onGroupComplete;  // when all are done
  int priority = 0;
  std::vector<Value> args;
};

// Each frame does as much as fits into the time of a frame, but at least one task. One that fails is not tried again.
class TaskQueueTool : public engine::Component {
 public:
  static Ref<TaskQueueTool> GetInstance();
  static bool& isDestroyOnLoad();  // the next one that is made goes with its scene

  void Run(TaskQueueData task) { defaultGroup_.asyncItemList.push_back(std::move(task)); }
  void RunGroup(TaskQueueGroupData group) { groupList_.push_back(std::move(group)); }
  // Works beside the main thread, where `runAction` touches no object; `onComplete` follows on the main thread.
  void RunAsync(TaskQueueData task);

  static int FrameRateMin();  // the frame rate to protect
  static void SetFrameRateMin(int rate);

  void Update() override;

 private:
  bool RunTasks(TaskQueueGroupData& group, double& spent);

  std::list<TaskQueueGroupData> groupList_{1};
  TaskQueueGroupData& defaultGroup_ = groupList_.front();
};

}  // namespace Tolvane
