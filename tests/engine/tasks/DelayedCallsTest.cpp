#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

class Bell : public Component {
 public:
  std::string rung;
  int ticks = 0, cancelAt = -1;

  void Start() override { CallEvery("Tick", 0, 1); }
  void Tick() {
    if (++ticks == cancelAt) CancelCalls("Tick");
  }
  void A() { rung += "A"; }
  void B() {
    rung += "B";
    CallLater("A", 0);
  }
  static void Describe(TypeInfo<Bell>& type) { METHODS(Tick, A, B); }
};

class DelayedCallsTest : public testing::Test {
 protected:
  DelayedCallsTest() {
    TypeRegistry::Instance().Add<Bell>("Test.Bell");
    bell_ = SceneObject::Create("bell")->Add<Bell>();
  }
  World world_;
  Ref<Bell> bell_;
};

TEST_F(DelayedCallsTest, EverySecondComesSixtyTimesInAMinute) {
  bell_->Owner()->SetActive(true);
  world_.Step(1 / 30.0);
  bell_->SetEnabled(false);
  bell_->Owner()->SetActive(false);  // they go on
  world_.Steps(1799);
  EXPECT_EQ(bell_->ticks, 60);
  world_.Step(10);
  EXPECT_EQ(bell_->ticks, 61) << "missed ones are not made up";
  world_.Steps(30);
  EXPECT_EQ(bell_->ticks, 62) << "it keeps its grid";
}

TEST_F(DelayedCallsTest, InOrderOfTime) {
  bell_->CallLater("A", 0.2f);
  bell_->CallLater("B", 0.1f);
  bell_->CallLater("B", 0.2f);
  world_.Step(0.2);
  EXPECT_EQ(bell_->rung, "BAB");
  world_.Step(0);
  EXPECT_EQ(bell_->rung, "BABAA") << "what a call asks for waits for the next frame";
}

TEST_F(DelayedCallsTest, ScaleZeroHoldsThem) {
  bell_->CallEvery("A", 0.1f, 0);
  Time::SetScale(0);
  world_.Steps(30);
  EXPECT_EQ(bell_->rung, "");
  Time::SetScale(1);
  world_.Steps(5);
  EXPECT_EQ(bell_->rung, "AAA") << "once a frame at most";
}

TEST_F(DelayedCallsTest, Cancel) {
  bell_->cancelAt = 2;
  world_.Steps(150);
  EXPECT_EQ(bell_->ticks, 2) << "from inside the call";
  EXPECT_FALSE(bell_->HasCall("Tick"));

  bell_->CallLater("A", 1);
  bell_->CallLater("A", 2);
  bell_->CallLater("B", 1);
  bell_->CallLater("NoSuchMethod", 1);
  EXPECT_FALSE(bell_->HasCall("NoSuchMethod"));
  bell_->CancelCalls("A");
  EXPECT_TRUE(bell_->HasCall("B"));
  Destroy(bell_);
  world_.Steps(90);
}

}  // namespace
}  // namespace engine
