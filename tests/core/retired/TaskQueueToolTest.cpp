#include "core/retired/TaskQueueTool.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"

namespace Tolvane {
namespace {

TEST(TaskQueueToolTest, RunsUrgentTasksFirstWithinTheFramesTime) {
  engine::World world({.systemClock = true});
  std::string story;
  auto task = [&](const char* name, double milliseconds = 0) {
    auto run = [&story, name, milliseconds](TaskQueueData&) {
      story += name;
      for (double end = engine::Time::Real() + milliseconds / 1000; engine::Time::Real() < end;) continue;
    };
    return TaskQueueData{.runAction = run};
  };
  Ref<TaskQueueTool> queue = TaskQueueTool::GetInstance();
  EXPECT_EQ(TaskQueueTool::GetInstance(), queue);
  queue->RunGroup({.asyncItemList = {task("c"), task("d")},
                   .onGroupComplete = [&](TaskQueueGroupData&) { story += "!"; },
                   .priority = 5});
  queue->Run(task("b"));
  TaskQueueData urgent = task("a", 18);
  urgent.priority = -1;
  queue->Run(urgent);
  world.Step(0.1);
  EXPECT_EQ(story, "a") << "18 ms more would be too long for a frame";
  world.Step(0.1);
  EXPECT_EQ(story, "abcd!");
  world.Step(0.1);
  EXPECT_EQ(story, "abcd!");

  queue->Run({.onComplete = task("e", 18).runAction});
  queue->Run(task("f"));
  world.Step(0.1);
  EXPECT_EQ(story, "abcd!e") << "the time of a completion counts as well";
  world.Step(0.1);

  queue->RunAsync({.onComplete = [&](TaskQueueData&) { story += "g"; }});
  world.WaitForWork();
  world.Step(0.1);
  EXPECT_EQ(story, "abcd!efg");
  for (auto [rate, stored] : {std::pair(100, 60), {0, 12}}) {
    TaskQueueTool::SetFrameRateMin(rate);
    EXPECT_EQ(TaskQueueTool::FrameRateMin(), stored);
  }
}

}  // namespace
}  // namespace Tolvane
