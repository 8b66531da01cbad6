#include "core/GUtilUpdate.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "core/GUtilListener.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"

namespace Tolvane {
namespace {

struct Counter : engine::Object {
  void Call() { ++calls; }
  void Fail() { throw std::runtime_error("no " + std::to_string(++calls)); }
  int calls = 0;
};

class GUtilUpdateTest : public testing::Test {
 protected:
  // The scheduler's object gets its first pass in the next frame.
  void SetUp() override {
    GUtilUpdate::init();
    world_.Steps(1);
  }
  void Seconds(int seconds) { world_.Steps(30 * seconds); }

  engine::World world_;
  Counter counter_, other_;
};

TEST_F(GUtilUpdateTest, CallsAtItsIntervalOnEitherClock) {
  struct Case {
    const char* what;
    GUtilUpdate::Registration (*add)(Function);
    int after1, after3, after10;  // calls after so many seconds
  } cases[] = {
      {"every pass", [](Function f) { return GUtilUpdate::addUpdate(f, true); }, 30, 90, 300},
      {"every pass, server", [](Function f) { return GUtilUpdate::addUpdate(f, false); }, 30, 90, 300},
      {"every second", [](Function f) { return GUtilUpdate::addUpdateDelat(f, 1, true); }, 1, 3, 10},
      {"every second, server", [](Function f) { return GUtilUpdate::addUpdateDelat(f, 1, false); }, 1, 3, 10},
      {"faster than the frames", [](Function f) { return GUtilUpdate::addUpdateDelat(f, 0.001, true); }, 30, 90, 300},
      {"four passes", [](Function f) { return GUtilUpdate::addUpdateCount(f, 4, true); }, 4, 4, 4},
      {"four seconds", [](Function f) { return GUtilUpdate::addUpdateCount(f, 4, true, 1); }, 1, 3, 4},
      {"four seconds, server", [](Function f) { return GUtilUpdate::addUpdateCount(f, 4, false, 1); }, 1, 1, 1},
      {"once, later, server", [](Function f) { return GUtilUpdate::addUpdateCount(f, 1, false, 2); }, 0, 1, 1},
      {"for five seconds", [](Function f) { return GUtilUpdate::addUpdateTime(f, 5, true, 1); }, 1, 3, 5},
  };
  for (const Case& each : cases) {
    Counter counter;
    each.add({&counter, &Counter::Call});
    Seconds(1);
    EXPECT_EQ(counter.calls, each.after1) << each.what;
    Seconds(2);
    EXPECT_EQ(counter.calls, each.after3) << each.what;
    Seconds(7);
    EXPECT_EQ(counter.calls, each.after10) << each.what;
  }
}

TEST_F(GUtilUpdateTest, APauseHoldsTheGameClockOnly) {
  GUtilUpdate::addUpdateDelat({&counter_, &Counter::Call}, 1, true);
  GUtilUpdate::addUpdateDelat({&other_, &Counter::Call}, 1, false);
  double before = GUtilTime::gameTime();
  engine::Time::SetScale(0);
  Seconds(5);
  EXPECT_EQ(GUtilTime::gameTime(), before);
  EXPECT_EQ(counter_.calls, 0);
  EXPECT_EQ(other_.calls, 5);
  engine::Time::SetScale(1);
  Seconds(1);
  EXPECT_EQ(counter_.calls, 1);
}

TEST_F(GUtilUpdateTest, TheFirstServerTimeAndALongFrameCostOneCallEach) {
  GUtilUpdate::addUpdateDelat({&counter_, &Counter::Call}, 1, false);
  GUtilTime::SetServerTime(63'636'000'000);
  world_.Steps(1);
  EXPECT_EQ(counter_.calls, 1);
  Seconds(10);
  EXPECT_EQ(counter_.calls, 11) << "it goes on by the second";
  world_.Step(60);
  EXPECT_EQ(counter_.calls, 12);
}

TEST_F(GUtilUpdateTest, AMovedGridMovesTheCalls) {
  GUtilUpdate::addUpdateDelat({&counter_, &Counter::Call}, 10, false)->setOffsetDelat(3);
  GUtilUpdate::addUpdateDelat({&other_, &Counter::Call}, 10, true)->setOffsetDelat(-4);
  Seconds(6);
  EXPECT_EQ(other_.calls, 1);
  Seconds(6);
  EXPECT_EQ(counter_.calls, 0);
  Seconds(1);
  EXPECT_EQ(counter_.calls, 1);
}

TEST_F(GUtilUpdateTest, AFunctionIsRegisteredOnce) {
  GUtilUpdate::addUpdate({&counter_, &Counter::Call}, true);
  auto last = GUtilUpdate::addUpdateDelat({&counter_, &Counter::Call}, 1, false);
  EXPECT_EQ(last->callDelat(), 1);
  EXPECT_FALSE(last->isPauseControl());
  Seconds(2);
  EXPECT_EQ(counter_.calls, 2);
  GUtilUpdate::removeHasEvent({&counter_, &Counter::Call});
  Seconds(2);
  EXPECT_EQ(counter_.calls, 2);
}

TEST_F(GUtilUpdateTest, AFailingCallIsLoggedAndStopsNoOther) {
  GUtilUpdate::addUpdateCount({&counter_, &Counter::Fail}, 2, true);
  GUtilUpdate::addUpdate({&other_, &Counter::Call}, true);
  world_.Steps(3);
  EXPECT_EQ(counter_.calls, 2) << "a failed call counts";
  EXPECT_EQ(other_.calls, 3);
  ASSERT_EQ(UtilLog::Logs().size(), 2u);
  EXPECT_EQ(UtilLog::Logs().back().myValue, "no 2");
  EXPECT_EQ(UtilLog::Logs().back().myType, 2);
}

TEST_F(GUtilUpdateTest, TheNeighbourOfARemovedOneIsCalledAFrameLater) {
  Function removesItself = [&] { GUtilUpdate::removeHasEvent(removesItself); };
  GUtilUpdate::addUpdateDelat(removesItself, 1, true);
  GUtilUpdate::addUpdateDelat({&counter_, &Counter::Call}, 1, true);
  GUtilUpdate::addUpdateDelat({&other_, &Counter::Call}, 1, true);
  Seconds(1);
  EXPECT_EQ(counter_.calls, 0);
  EXPECT_EQ(other_.calls, 1);
  world_.Steps(1);
  EXPECT_EQ(counter_.calls, 1) << "its interval is not lost";
  EXPECT_EQ(other_.calls, 1);
}

TEST_F(GUtilUpdateTest, ADestroyedTargetLeavesTheList) {
  auto counter = std::make_unique<Counter>();
  auto registration = GUtilUpdate::addUpdate({counter.get(), &Counter::Call}, true);
  world_.Steps(1);
  counter.reset();
  world_.Steps(1);
  EXPECT_EQ(registration.use_count(), 1);
}

TEST_F(GUtilUpdateTest, DroppingAllKeepsWhatWaitsForTheNextDelayedCall) {
  GUtilListener::calledTime({&counter_, &Counter::Call}, 1);
  GUtilUpdate::addUpdate({&other_, &Counter::Call}, true);
  GUtilUpdate::removeHasEventAll();
  Seconds(2);
  EXPECT_EQ(counter_.calls + other_.calls, 0);
  GUtilListener::calledTime({&other_, &Counter::Call}, 5);
  Seconds(2);
  EXPECT_EQ(counter_.calls, 1);
  EXPECT_EQ(other_.calls, 0);
}

}  // namespace
}  // namespace Tolvane
