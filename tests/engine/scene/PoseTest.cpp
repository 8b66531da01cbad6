/*
 * Checks how position, rotation and scale pass from parent to child, and what stays the same when
 * an object gets a new parent. The fixture puts a child below a parent that is moved, turned and
 * doubled in size, so a mistake in any of the three shows in the numbers. Other tests cover the
 * change notices that watchers get, poses that cannot be inverted, and turning to a direction.
 */
#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/scene/PoseWatcher.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

#define EXPECT_NEAR_TO(actual, expected) EXPECT_LT(glm::distance(actual, Vec3(expected)), 1e-4f) << #actual

class PoseTest : public testing::Test {
 protected:
  PoseTest() {
    parent_->SetPosition({10, 0, 0});
    parent_->SetEulerAngles({0, 90, 0});
    parent_->SetLocalScale({2, 2, 2});
  }
  World world_;
  // Members are made in the order written: the world before its objects, and the parent before the
  // child that names it.
  Ref<SceneObject> parent_ = SceneObject::Create("parent"), child_ = SceneObject::Create("child", parent_);
};

TEST_F(PoseTest, FollowsTheParent) {
  child_->SetLocalPosition({0, 0, 1});
  // One metre along the child's z is doubled by the scale and turned onto world x: 10 + 2 = 12.
  EXPECT_NEAR_TO(child_->Position(), Vec3(12, 0, 0));
  EXPECT_NEAR_TO(child_->ToWorld({0, 1, 0}), Vec3(12, 2, 0));
  EXPECT_NEAR_TO(child_->ToLocal(child_->ToWorld({1, 2, 3})), Vec3(1, 2, 3));
  // A direction is turned but not scaled, so its length stays 1.
  EXPECT_NEAR_TO(child_->DirectionToWorld({0, 0, 1}), Vec3(1, 0, 0));
  EXPECT_NEAR_TO(child_->WorldScale(), Vec3(2));

  uint32_t version = child_->PoseVersion();
  EXPECT_EQ(child_->PoseVersion(), version);
  parent_->SetPosition({0, 0, 0});
  parent_->Rotate({0, 90, 0});
  EXPECT_NE(child_->PoseVersion(), version);
  // The parent is now turned by 180 degrees and stands at zero, so the same local metre ends at z
  // = -2.
  EXPECT_NEAR_TO(child_->Position(), Vec3(0, 0, -2));
}

TEST_F(PoseTest, WatchersHearTheFirstChangeSinceTheLastRead) {
  struct Watcher : PoseWatcher {
    using PoseWatcher::PoseWatcher;
    void PoseChanged() override { ++changes; }
    int changes = 0;
  };
  auto watcher = std::make_unique<Watcher>(*child_), other = std::make_unique<Watcher>(*child_);
  child_->Position();
  parent_->SetPosition({1, 0, 0});
  parent_->SetPosition({2, 0, 0});
  // The second move comes with no read in between and is not announced. The next call of Position
  // makes the watchers ready for another notice.
  EXPECT_EQ(watcher->changes, 1);
  child_->Position();
  child_->SetParent(nullptr);
  EXPECT_EQ(watcher->changes, 2) << "a place in the tree is part of the pose";
  watcher.reset();
  child_->Position();
  child_->Rotate({1, 0, 0});
  EXPECT_EQ(other->changes, 3);
  DestroyNow(child_);
  world_.Step(0);
  // A watcher may outlive what it watches: the step above has removed the object.
  other.reset();  // behind its object
}

TEST_F(PoseTest, NewParentKeepsTheWorldPose) {
  auto free = SceneObject::Create("free");
  free->SetPosition({1, 2, 3});
  free->SetEulerAngles({10, 20, 30});
  free->SetLocalScale({1, 2, 3});
  parent_->SetLocalScale({4, 4, 4});
  free->SetParent(parent_);
  EXPECT_NEAR_TO(free->Position(), Vec3(1, 2, 3));
  EXPECT_NEAR_TO(free->EulerAngles(), Vec3(10, 20, 30));
  EXPECT_NEAR_TO(free->WorldScale(), Vec3(1, 2, 3));
  // World scale over the parent's 4: 1/4, 2/4 and 3/4.
  EXPECT_NEAR_TO(free->LocalScale(), Vec3(0.25, 0.5, 0.75));

  auto away = SceneObject::Create("away"), odd = SceneObject::Create("odd");
  odd->SetEulerAngles({10, 20, 30});
  odd->SetLocalScale({0.1f, 0.7f, 3});
  odd->SetParent(away);
  EXPECT_EQ(odd->LocalScale(), Vec3(0.1f, 0.7f, 3)) << "exactly, where nothing differs";

  // With false the local values stay and the world pose changes: the world scale falls from 1, 2,
  // 3 to 0.25, 0.5, 0.75.
  free->SetParent(nullptr, false);
  EXPECT_NEAR_TO(free->Position(), free->LocalPosition());
  EXPECT_NEAR_TO(free->LocalScale(), Vec3(0.25, 0.5, 0.75));
}

TEST_F(PoseTest, NothingMakesItUnreadable) {
  // With no extent in x there is no inverse to compute a local position from. The calls below add
  // a rotation of length zero and directions of length zero.
  parent_->SetLocalScale({0, 1, 1});  // a window that opens begins flat
  child_->SetPosition({1, 2, 3});
  child_->SetParent(nullptr);
  child_->SetParent(parent_);
  child_->SetLocalRotation(Quat(0, 0, 0, 0));
  child_->LookAt(child_->Position());
  child_->SetForward({0, 0, 0});
  for (Vec3 each : {child_->Position(), child_->EulerAngles(), child_->LocalScale(), child_->WorldScale(),
                    child_->LocalPosition()}) {
    // One infinite or undefined part spoils the sum, so a single check covers the three.
    EXPECT_TRUE(std::isfinite(each.x + each.y + each.z));
  }
}

TEST_F(PoseTest, Looks) {
  child_->LookAt(child_->Position() + Vec3(0, 0, -5));
  EXPECT_NEAR_TO(child_->Forward(), Vec3(0, 0, -1));
  EXPECT_NEAR_TO(child_->Up(), Vec3(0, 1, 0));
  child_->SetForward({3, 0, 0});
  EXPECT_NEAR_TO(child_->Right(), Vec3(0, 0, -1));
  // The place and rotation given are in world space, so the moved and turned parent does not show
  // in the results.
  auto copy = Instantiate(child_, {1, 1, 1}, Euler({0, 0, 0}), parent_);
  EXPECT_NEAR_TO(copy->Position(), Vec3(1, 1, 1));
  EXPECT_NEAR_TO(copy->Forward(), Vec3(0, 0, 1));
}

}  // namespace
}  // namespace engine
