#include "engine/graph/Task.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "engine/graph/Param.h"

namespace engine {
namespace {

// Ends only when told.
struct Job : ActionTask {
  std::string error;
  int inits = 0, starts = 0;
  std::string OnInit() override { return ++inits, error; }
  void OnExecute() override { ++starts; }
};

struct Actions : testing::Test {
  Blackboard board;
  Job job;
  Status Execute() { return job.Execute({}, board); }
};

TEST_F(Actions, AnswerASuccessBetweenTwoCallsOnce) {
  EXPECT_EQ(Execute(), Status::Running);
  job.EndAction(true);
  EXPECT_EQ(Execute(), Status::Success);
  EXPECT_EQ(job.starts, 1);
  EXPECT_EQ(Execute(), Status::Running);
  EXPECT_EQ(job.starts, 2);

  job.EndAction(false);
  EXPECT_EQ(Execute(), Status::Running);  // a failure starts anew at once
  EXPECT_EQ(job.starts, 3);

  job.EndAction(true);
  job.EndAction({});  // reset meanwhile
  EXPECT_EQ(Execute(), Status::Running);
  EXPECT_EQ(job.starts, 4);
}

TEST_F(Actions, FailWhenTheyCannotBeginOrBreak) {
  job.error = "it cannot";
  EXPECT_EQ(Execute(), Status::Failure);
  EXPECT_EQ(Execute(), Status::Failure);
  EXPECT_EQ(job.inits, 1);
  EXPECT_EQ(job.starts, 0);

  struct Broken : ActionTask {
    void OnUpdate() override { throw std::runtime_error("broken"); }
  } broken;
  EXPECT_EQ(broken.Execute({}, board), Status::Failure);
  broken.enabled = false;
  EXPECT_EQ(broken.Execute({}, board), Status::Optional);
}

TEST(Param, FollowsItsVariableFromBoardToBoard) {
  Param<float> speed = 2;
  ASSERT_TRUE(speed.Read({{"var", "speed"}}));
  Blackboard first, second;
  first.Set("speed", 5);  // a whole number will do
  EXPECT_EQ(speed.Get(first), 5);
  EXPECT_EQ(speed.Get(second), 2);  // made with the value given in code
  EXPECT_EQ(*second.Find<float>("speed"), 2);
  second.ResetNumbers();
  EXPECT_EQ(speed.Get(second), 0);
  speed.Set(first, 1.5f);
  EXPECT_EQ(*first.Find<float>("speed"), 1.5f);
  EXPECT_EQ(first.Find<int>("speed"), nullptr);

  Variables other;
  other.values.Set("health", 3);
  first.variables = other;
  EXPECT_EQ(speed.Get(first), 2);
  EXPECT_TRUE(speed.Read(7));
  speed.Set(first, 8);
  EXPECT_EQ(speed.Get(second), 8);
}

}  // namespace
}  // namespace engine
