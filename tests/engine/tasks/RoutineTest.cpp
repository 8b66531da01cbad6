#include "engine/tasks/Routine.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

std::string told;

struct Local {  // tells its end
  ~Local() { told += "ended;"; }
};

class Worker : public Component {
 public:
  bool flag = false;

  Routine Count(int frames) {
    Local local;
    for (int i = 0; i < frames; ++i) {
      told += std::to_string(i) + ";";
      co_await NextFrame();
    }
  }
  Routine Wait(float seconds) {
    co_await Seconds(seconds);
    told += "waited;";
  }
  Routine Outer() {
    co_await Count(2);
    told += "between;";
    co_await Until([&] { return flag; });
    told += "flag;";
    try {
      co_await Fail();
    } catch (const std::exception& error) {
      told += error.what();
    }
  }
  Routine Fail() {
    co_await NextFrame();
    throw std::runtime_error("failed;");
  }
  Routine Ends() {
    for (;;) {
      co_await EndOfFrame();
      told += "end;";
    }
  }
  Routine DestroyHost(bool now) {
    Local local;
    co_await NextFrame();
    now ? DestroyNow(Owner()) : Destroy(Owner());
    told += "goes on;";
    co_await NextFrame();
    told += "never;";
  }
  struct Successor {  // puts another component on the object at its end
    Ref<SceneObject> object;
    ~Successor() { object->Add<Worker>(); }
  };
  Routine LeaveSuccessor() {
    Successor successor{Owner()};
    co_await Seconds(9);
  }
  Routine StopSelf() {
    Local local;
    co_await NextFrame();
    StopRoutine("self");
    told += "goes on;";
    co_await NextFrame();
    told += "never;";
  }
};

class RoutineTest : public testing::Test {
 protected:
  RoutineTest() {
    TypeRegistry::Instance().Add<Worker>("Test.Worker");
    worker_ = SceneObject::Create("worker")->Add<Worker>();
    told = "";
  }
  std::string Frame() {
    world_.Step(1 / 30.0);
    return std::exchange(told, "");
  }
  World world_;
  Ref<Worker> worker_;
};

TEST_F(RoutineTest, RunsAtOnceToItsFirstWait) {
  auto handle = worker_->StartRoutine(worker_->Count(2));
  EXPECT_EQ(told, "0;");
  EXPECT_EQ(Frame(), "0;1;");
  EXPECT_TRUE(handle);
  EXPECT_EQ(Frame(), "ended;");
  EXPECT_FALSE(handle);
  EXPECT_FALSE(worker_->StartRoutine(worker_->Count(0))) << "it never waited";
}

TEST_F(RoutineTest, WaitsInsideOthers) {
  worker_->StartRoutine(worker_->Outer());
  Frame();
  EXPECT_EQ(Frame(), "ended;between;");
  EXPECT_EQ(Frame(), "");
  worker_->flag = true;
  EXPECT_EQ(Frame(), "flag;");
  EXPECT_EQ(Frame(), "failed;");
}

TEST_F(RoutineTest, SecondsFollowGameTime) {
  for (float seconds : {0.0f, 0.1f}) worker_->StartRoutine(worker_->Wait(seconds));
  EXPECT_EQ(Frame(), "waited;") << "0 is the next frame";
  Time::SetScale(0);
  for (int i = 0; i < 30; ++i) EXPECT_EQ(Frame(), "");
  Time::SetScale(1);
  EXPECT_EQ(Frame(), "");
  EXPECT_EQ(Frame(), "waited;");
}

TEST_F(RoutineTest, EndOfFrameComesOnceInEach) {
  worker_->StartRoutine(worker_->Ends());
  EXPECT_EQ(Frame(), "end;");
  EXPECT_EQ(Frame(), "end;");
}

TEST_F(RoutineTest, HidingTheObjectEndsIt) {
  auto parent = SceneObject::Create("parent");
  worker_->Owner()->SetParent(parent);
  auto handle = worker_->StartRoutine(worker_->Count(9));
  worker_->SetEnabled(false);
  EXPECT_EQ(Frame(), "0;1;");
  parent->SetActive(false);
  EXPECT_EQ(told, "ended;");
  EXPECT_FALSE(handle);
  EXPECT_FALSE(worker_->StartRoutine(worker_->Count(9)));
  parent->SetActive(true);
  EXPECT_EQ(Frame(), "ended;");
}

TEST_F(RoutineTest, Stops) {
  auto handle = worker_->StartRoutine(worker_->Count(9));
  worker_->StartRoutine(worker_->Count(9), "named");
  worker_->StartRoutine(worker_->StopSelf(), "self");
  told = "";
  handle.Stop();
  handle.Stop();
  worker_->StopRoutine("named");
  EXPECT_EQ(told, "ended;ended;");
  EXPECT_EQ(Frame(), "ended;ended;goes on;ended;");
  EXPECT_EQ(Frame(), "");
}

TEST_F(RoutineTest, MayDestroyItsHost) {
  for (bool now : {false, true}) {
    auto worker = SceneObject::Create("host")->Add<Worker>();
    worker->StartRoutine(worker->DestroyHost(now));
    EXPECT_EQ(Frame(), "goes on;ended;");
    EXPECT_FALSE(worker);
  }
}

TEST_F(RoutineTest, WhatItLeavesMayChangeTheObjectThatEnds) {
  auto object = worker_->Owner();
  object->Add<Worker>();
  worker_->StartRoutine(worker_->LeaveSuccessor());
  Destroy(object);
  Frame();
  EXPECT_FALSE(FindFirst<Worker>());
}

}  // namespace
}  // namespace engine
