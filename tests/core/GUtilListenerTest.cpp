#include "core/GUtilListener.h"

#include <gmock/gmock.h>

#include <stdexcept>

#include "core/UtilLog.h"
#include "engine/app/World.h"

namespace Tolvane {
namespace {

using testing::ElementsAre;

class GUtilListenerTest : public testing::Test {
 protected:
  void SetUp() override {  // the hub begins with the first delayed call
    GUtilListener::calledTime([] {}, 0);
    world_.Steps(2);
  }
  void Seconds(int seconds) { world_.Steps(30 * seconds); }
  Function Says(std::string text) {
    return [this, text] { heard_.push_back(text); };
  }

  engine::World world_;
  std::vector<std::string> heard_;
};

struct Listener : engine::Object {
  void Hear(const GUtilListenerEvent& event) {
    heard.push_back(event.eventTarget.Text() + ":" + std::to_string(event.GetEventArgs<int>()));
  }
  void Fail(const GUtilListenerEvent&) { throw std::runtime_error("no"); }
  std::vector<std::string> heard;
};

TEST_F(GUtilListenerTest, AListenerIsKnownByItselfAndItsTarget) {
  Listener listener;
  for (Value target : {Value("a"), Value("a"), Value("b"), Value()}) {
    GUtilListener::addEventListener("bell", {&listener, &Listener::Hear}, target);
  }
  GUtilListener::dispatch("bell", 7);
  EXPECT_THAT(listener.heard, ElementsAre("a:7", "b:7", "none:7"));
  GUtilListener::dispatch("bell", "no number");
  EXPECT_EQ(listener.heard.back(), "none:0");

  GUtilListener::removeListener("bell", {&listener, &Listener::Hear});
  GUtilListener::dispatch("bell", 8);
  EXPECT_EQ(listener.heard.size(), 6u);
  EXPECT_FALSE(GUtilListener::hasListener("bell", {&listener, &Listener::Hear}));
  EXPECT_TRUE(GUtilListener::hasListener("bell")) << "the name stays known";
  GUtilListener::removeListener("bell");
  EXPECT_FALSE(GUtilListener::hasListener("bell"));
}

TEST_F(GUtilListenerTest, ADispatchReachesThoseWhoWereThereWhenItBegan) {
  FunctionListenerEvent late = [&](const GUtilListenerEvent&) { heard_.push_back("late"); };
  FunctionListenerEvent last = [&](const GUtilListenerEvent&) { heard_.push_back("last"); };
  GUtilListener::addEventListener("bell", [&](const GUtilListenerEvent&) {
    GUtilListener::removeListener("bell", last);
    GUtilListener::addEventListener("bell", late);
  });
  GUtilListener::addEventListener("bell", last);
  GUtilListener::dispatch("bell");
  EXPECT_THAT(heard_, ElementsAre("last"));
  GUtilListener::dispatch("bell");
  EXPECT_THAT(heard_, ElementsAre("last", "late"));
}

TEST_F(GUtilListenerTest, AFailingListenerIsLoggedAndStopsNoOther) {
  Listener listener;
  GUtilListener::addEventListener("bell", {&listener, &Listener::Fail});
  GUtilListener::addEventListener("bell", {&listener, &Listener::Hear});
  GUtilListener::dispatch("bell", 1);
  EXPECT_EQ(listener.heard.size(), 1u);
  ASSERT_EQ(UtilLog::Logs().size(), 2u);
  EXPECT_EQ(UtilLog::Logs()[0].myValue.substr(0, 5), "bell:");
  EXPECT_EQ(UtilLog::Logs()[1].myValue, "no");
}

TEST_F(GUtilListenerTest, DelayedCallsComeInOrderOfTimeAndOfMaking) {
  GUtilListener::calledTime(Says("2s"), 2);
  GUtilListener::calledTime(Says("1s"), 1);
  GUtilListener::calledTime(Says("1s too"), 1);
  GUtilListener::calledTime(Says("0s"), 0);
  EXPECT_TRUE(heard_.empty()) << "not at once";
  world_.Steps(1);
  EXPECT_THAT(heard_, ElementsAre("0s"));
  world_.Steps(28);
  EXPECT_EQ(heard_.size(), 1u);
  world_.Step(3);
  EXPECT_THAT(heard_, ElementsAre("0s", "1s", "1s too", "2s"));
}

TEST_F(GUtilListenerTest, ACancelledCallNeverRuns) {
  std::string name = GUtilListener::calledTime(Says("cancelled"), 1);
  std::string other = GUtilListener::calledTime(Says("other"), 1);
  EXPECT_NE(name, other);
  GUtilListener::removeListener(name);
  GUtilListener::removeListener("");
  Seconds(2);
  GUtilListener::removeListener(other);
  EXPECT_THAT(heard_, ElementsAre("other"));
  EXPECT_EQ(GUtilListener::calledTime(Function(), 1), "");
  EXPECT_EQ(GUtilListener::calledTime(FunctionListenerEvent(), 1, {}, {}), "");
}

TEST_F(GUtilListenerTest, APauseHoldsDelayedCalls) {
  GUtilListener::calledTime(Says("call"), 1);
  engine::Time::SetScale(0);
  Seconds(5);
  EXPECT_TRUE(heard_.empty());
  engine::Time::SetScale(1);
  Seconds(1);
  EXPECT_EQ(heard_.size(), 1u);
}

TEST_F(GUtilListenerTest, ACallThatArmsItselfAgainRunsOnceAStepAlsoInAPause) {
  engine::Time::SetScale(0);
  Function again = [&] {
    heard_.push_back("again");
    GUtilListener::calledTime(again, 0);
  };
  again();
  world_.Steps(3);
  EXPECT_EQ(heard_.size(), 4u);
}

TEST_F(GUtilListenerTest, ADelayedListenerGetsItsTargetAndArguments) {
  Listener listener;
  GUtilListener::calledTime({&listener, &Listener::Hear}, 1, "target", 5);
  GUtilListener::calledTime({&listener, &Listener::Hear}, 1, {}, Says("an argument that is a function is called too"));
  Seconds(2);
  EXPECT_THAT(listener.heard, ElementsAre("target:5", "none:0"));
  EXPECT_EQ(heard_.size(), 1u);
}

}  // namespace
}  // namespace Tolvane
