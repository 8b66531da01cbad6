#include <gtest/gtest.h>

#include "core/retired/DelayToInvoke.h"
#include "core/retired/TimeOutUtilsTemp.h"
#include "engine/app/World.h"

namespace Tolvane {
namespace {

TEST(TimersTest, EachCallsOnceAfterItsTime) {
  engine::World world;
  int delayed = 0, stopped = 0;
  auto delay = SceneObject::Create("Delay")->Add<DelayToInvoke>();
  delay->StartRoutine(DelayToInvoke::DealyInvoke([&] { ++delayed; }, 2));
  SceneObject::Create("Timer")->Add<TimeOutUtilsTemp>();
  TimeOutUtilsTemp::SetOnStop([&] { ++stopped; });
  TimeOutUtilsTemp::Begin();
  world.Steps(29);
  EXPECT_EQ(stopped, 0);
  world.Step(2.5);
  world.Steps(60);
  EXPECT_EQ(delayed, 1);
  EXPECT_EQ(stopped, 1) << "a long frame does not pass over its second";
}

}  // namespace
}  // namespace Tolvane
