/*
 * Runs a PathMover inside a World and checks when it searches, which path it keeps and where it
 * steers. Walker counts the searches and arrivals and moves its object by the velocity the base
 * class works out, so the tests see both the calls and the motion. SearchesIn clears the count
 * before it steps, which lets one test look at several spans in turn.
 */
#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "engine/app/World.h"
#include "engine/paths/PathMover.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

class Walker : public PathMover {
 public:
  void SearchPath() override {
    ++searches;
    PathMover::SearchPath();
  }
  void OnTargetReached() override { ++arrivals; }
  void Update() override {
    Vec3 velocity = CalculateVelocity(GetFeetPosition());
    // One step is a thirtieth of a second, so a speed of 3 moves the walker 0.1 m.
    Owner()->SetPosition(GetFeetPosition() + velocity / 30.0f);
    RotateTowards(targetDirection);
  }
  int searches = 0, arrivals = 0;
};

class PathMoverTest : public testing::Test {
 protected:
  PathMoverTest() {
    TypeRegistry::Instance().Add<Walker>("Test.Walker");
    walker_ = SceneObject::Create("walker")->Add<Walker>();
    walker_->target = SceneObject::Create("target");
  }
  int SearchesIn(int frames) {
    walker_->searches = 0;
    world_.Steps(frames);
    return walker_->searches;
  }
  World world_;
  Ref<Walker> walker_;
};

TEST_F(PathMoverTest, SearchesAgainAtItsRate) {
  world_.Steps(2);
  EXPECT_EQ(walker_->searches, 1) << "at once";
  // Sixty frames are 2 seconds, so 4 searches mean one every 15 frames; the 17 frames below hold
  // just one.
  EXPECT_EQ(SearchesIn(60), 4);
  walker_->target->SetPosition({7, 0, 0});
  EXPECT_EQ(SearchesIn(17), 1);
  EXPECT_EQ(walker_->path->to, Vec3(7, 0, 0)) << "after a target that moved";

  walker_->canSearch = false;
  EXPECT_EQ(SearchesIn(60), 0);
  walker_->canSearch = true;
  EXPECT_GE(SearchesIn(2), 1) << "as soon as it may";
  walker_->target = nullptr;
  EXPECT_EQ(SearchesIn(60), 0);
  walker_->target = Find("target");

  walker_->Owner()->SetActive(false);
  EXPECT_EQ(SearchesIn(60), 0);
  walker_->Owner()->SetActive(true);
  EXPECT_EQ(SearchesIn(60), 4);
}

TEST_F(PathMoverTest, TakesOverWhatWasFound) {
  // Its own searches are off, so no other path can replace the ones handed in here.
  walker_->canSearch = false;
  walker_->canSearchAgain = false;
  walker_->currentWaypointIndex = 3;
  auto good = std::make_shared<Path>(), bad = std::make_shared<Path>();
  bad->error = true;
  walker_->OnPathComplete(good);
  EXPECT_TRUE(walker_->canSearchAgain);
  EXPECT_EQ(walker_->currentWaypointIndex, 0);
  walker_->canSearchAgain = false;
  // A failed path frees the mover to search again but leaves the good path in place.
  walker_->OnPathComplete(bad);
  EXPECT_TRUE(walker_->canSearchAgain);
  EXPECT_EQ(walker_->path, good);
}

TEST_F(PathMoverTest, LooksAheadOnTheSegment) {
  Vec3 a(0, 0, 0), b(10, 0, 0);
  // The aim is 1 m beyond the nearest point of the segment: x = 4 gives 5, and -4 is first held at
  // 0 and gives 1. At 9.5 the end at 10 limits it, and a segment without length gives its own
  // point.
  EXPECT_EQ(walker_->LookAhead({4, 0, 3}, a, b), Vec3(5, 0, 0));
  EXPECT_EQ(walker_->LookAhead({-4, 0, 3}, a, b), Vec3(1, 0, 0));
  EXPECT_EQ(walker_->LookAhead({9.5f, 0, 0}, a, b), b);
  EXPECT_EQ(walker_->LookAhead({1, 0, 0}, a, a), a);
}

TEST_F(PathMoverTest, LeadsASubclassToTheTarget) {
  walker_->target->SetPosition({6, 0, 8});
  world_.Steps(60);
  // The target is 10 m away, so after 2 seconds the walker has done 6 m and is still on its way.
  // Its heading is atan(6 / 8) = 36.9 degrees.
  EXPECT_NEAR(glm::length(walker_->Owner()->Position()), 6, 0.3f) << "3 m a second";
  EXPECT_NEAR(walker_->Owner()->EulerAngles().y, 36.9f, 0.5f);
  world_.Steps(120);
  EXPECT_LT(glm::distance(walker_->Owner()->Position(), Vec3(6, 0, 8)), 0.21f);
  EXPECT_TRUE(walker_->targetReached);
  EXPECT_GE(walker_->arrivals, 1);
}

}  // namespace
}  // namespace engine
