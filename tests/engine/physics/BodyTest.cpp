/*
 * Lets bodies move through a running world and compares where they end, and what velocity they
 * keep, with values worked out by hand. Walls are boxes without a body; the moving units are
 * weightless unless a test turns gravity on. Steps(30) is one second, in which a body follows its
 * velocity, loses the part that points into a wall and slides on with the rest. The arena test
 * replaces worked-out values by limits that must hold in every frame.
 */
#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "engine/app/World.h"
#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"
#include "support/TestLog.h"

namespace engine {
namespace {

#define EXPECT_NEAR_TO(actual, expected, within)           \
  EXPECT_LT(glm::distance(actual, Vec3(expected)), within) \
      << #actual << " is " << (actual).x << ", " << (actual).y << ", " << (actual).z

class BodyTest : public testing::Test {
 protected:
  static Ref<SceneObject> AddBox(Vec3 center, Vec3 size, Vec3 turn = {}) {
    auto object = SceneObject::Create("wall");
    object->SetPosition(center);
    object->SetEulerAngles(turn);
    object->Add<BoxCollider>()->SetSize(size);
    return object;
  }
  // Weightless, with the middle at `position`.
  template <class Shape>
  static Ref<Body> AddBody(Vec3 position, Vec3 velocity) {
    auto object = SceneObject::Create("unit");
    object->SetPosition(position);
    object->Add<Shape>();
    auto body = object->Add<Body>();
    body->useGravity = false;
    body->velocity = velocity;
    return body;
  }
  static Vec3 PositionOf(const Ref<Body>& body) { return body->Owner()->Position(); }
  World world_;
};

TEST_F(BodyTest, MovesByItsVelocity) {
  auto body = AddBody<CapsuleCollider>({0, 0, 0}, {0.1f, -0.2f, 0.3f});
  world_.Steps(30);
  EXPECT_EQ(body->velocity, Vec3(0.1f, -0.2f, 0.3f)) << "exactly";
  EXPECT_NEAR_TO(PositionOf(body), Vec3(0.1f, -0.2f, 0.3f), 1e-5f);

  body->velocity = {1, 0, 0};
  // In 0.1 s a drag of 3 takes 3 * 0.1 of the speed and leaves 0.7. A drag of 100 would take ten
  // times the speed, so the loss has to end at zero.
  body->drag = 3;
  world_.Step(0.1);
  EXPECT_NEAR_TO(body->velocity, Vec3(0.7f, 0, 0), 1e-5f);
  body->drag = 100;
  world_.Step(0.1);
  EXPECT_EQ(body->velocity, Vec3(0)) << "drag never turns it round";

  body->drag = 0;
  body->useGravity = true;
  body->velocity = {1, 0, 1};
  body->constraints = Body::FreezeX;
  Vec3 before = PositionOf(body);
  world_.Step(0.1);
  // Gravity changes the velocity before the move: -9.81 * 0.1 = -0.981 m/s, which over 0.1 s makes
  // -0.0981 m. The frozen x stays although the velocity had 1 in it.
  EXPECT_NEAR_TO(PositionOf(body) - before, Vec3(0, -0.0981f, 0.1f), 1e-5f);
  body->constraints = 4 | 16 | 32 | 64;
  float height = PositionOf(body).y, fall = body->velocity.y;
  world_.Steps(10);
  EXPECT_EQ(PositionOf(body).y, height);
  EXPECT_EQ(body->velocity.y, fall) << "nothing gathers while it is held";

  body->isKinematic = true;
  before = PositionOf(body);
  world_.Steps(10);
  Time::SetScale(0);
  body->isKinematic = false;
  world_.Steps(10);
  EXPECT_EQ(PositionOf(body), before);
}

TEST_F(BodyTest, SlidesAlongWhatIsInItsWay) {
  AddBox({0, 0, 5}, {1000, 10, 1});  // its face stands at z = 4.5
  AddBox({20, 0, 0}, {1, 10, 100});  // a corner with it
  struct Case {
    const char* what;
    Ref<Body> body;
    float seconds;
    Vec3 position, velocity;
  };
  // The shapes reach half a metre from their middle towards the walls, so they stop at z 4 and, in
  // the corner, at x 19. The first one touches after two thirds of a second and slides on to x 6 *
  // 2 = 12. At 100 m/s a frame covers 3.3 m, more than the wall's 1 m.
  const Case cases[] = {
      {"a capsule at 45 degrees", AddBody<CapsuleCollider>({0, 0, 0}, {6, 0, 6}), 2, {12, 0, 4}, {6, 0, 0}},
      {"a ball", AddBody<SphereCollider>({-20, 2, 0}, {6, 0, 6}), 2, {-8, 2, 4}, {6, 0, 0}},
      {"a box", AddBody<BoxCollider>({-30, 0, 0}, {6, 0, 6}), 2, {-18, 0, 4}, {6, 0, 0}},
      {"a character", AddBody<CharacterCollider>({-40, 0, 0}, {-6, 0, 6}), 2, {-52, 0, 4}, {-6, 0, 0}},
      {"faster than the wall is thick", AddBody<CapsuleCollider>({0, 0, 1}, {0, 0, 100}), 1, {0, 0, 4}, {0, 0, 0}},
      {"fast and slanting", AddBody<CapsuleCollider>({-100, 0, 1}, {50, 0, 100}), 1, {-50, 0, 4}, {50, 0, 0}},
      {"into the corner", AddBody<CapsuleCollider>({15, 0, 0}, {10, 1, 10}), 2, {19, 2, 4}, {0, 1, 0}},
      {"away from the wall that it touches",
       AddBody<SphereCollider>({-60, 0, 4}, {1, 0, -3}),
       1,
       {-59, 0, 1},
       {1, 0, -3}},
  };
  double now = 0;
  for (float until : {1.0f, 2.0f}) {
    // The small margin keeps rounding in the sum of thirtieths from adding one frame too many.
    for (; now < until - 0.001; now += 1 / 30.0) {
      world_.Step(1 / 30.0);
      // Looked at after each frame, so that a body which slips into the wall and comes back is
      // noticed too.
      for (const Case& each : cases) ASSERT_LT(PositionOf(each.body).z, 4.01f) << each.what << " at " << now;
    }
    for (const Case& each : cases) {
      if (each.seconds != until) continue;
      EXPECT_NEAR_TO(PositionOf(each.body), each.position, 0.03f) << each.what;
      EXPECT_NEAR_TO(each.body->velocity, each.velocity, 0.02f) << each.what;
    }
  }
}

TEST_F(BodyTest, IsNotTurnedThroughAWallBesideItsWay) {
  AddBox({1.2f, 0, 0}, {20, 10, 0.1f}, {0, -45, 0});  // turns it towards z
  AddBox({0, 0, 0.8f}, {40, 10, 0.1f});
  // The slanting wall turns the fast body towards z, so the turned rest of its way has to be held
  // against the walls as well. The second wall's face is at z 0.75; less the radius of 0.5 that
  // leaves 0.25.
  auto body = AddBody<CapsuleCollider>({0, 0, 0}, {100, 0, 0});
  world_.Steps(3);
  EXPECT_NEAR(PositionOf(body).z, 0.25f, 0.01f);
}

TEST_F(BodyTest, StandsOnTheGround) {
  AddBox({0, -0.5f, 0}, {100, 1, 100});
  auto body = AddBody<CapsuleCollider>({0, 3, 0}, {});
  body->useGravity = true;
  world_.Steps(60);
  EXPECT_NEAR_TO(PositionOf(body), Vec3(0, 1, 0), 0.01f);
  Vec3 stand = PositionOf(body);
  // A hundred seconds, so that even a tiny creep in each step would add up to something visible.
  world_.Steps(3000);
  EXPECT_NEAR_TO(PositionOf(body), stand, 0.002f) << "without trembling or wandering";

  body->velocity = {30, 0, 0};
  world_.Steps(30);
  EXPECT_NEAR_TO(PositionOf(body), Vec3(30, 1, 0), 0.02f) << "the ground takes no speed";
}

TEST_F(BodyTest, PassesWhatDoesNotStopIt) {
  AddBox({0, 0, 3}, {4, 4, 1})->Get<BoxCollider>()->SetTrigger(true);
  AddBox({0, 0, 6}, {4, 4, 1})->Add<Body>()->isKinematic = true;
  AddBox({0, 0, 9}, {4, 4, 1})->SetLayer(8);
  // A trigger, a box with a body and a box on layer 8 stand in its way, yet it covers the full 10
  // m of its second.
  auto solid = AddBody<CapsuleCollider>({0, 0, 0}, {0, 0, 10});
  world_.Steps(30);
  EXPECT_NEAR_TO(PositionOf(solid), Vec3(0, 0, 10), 1e-3f);

  AddBox({0, 0, 15}, {4, 4, 1});
  auto trigger = AddBody<CapsuleCollider>({0, 0, 10}, {0, 0, 10});
  trigger->Owner()->Get<Collider>()->SetTrigger(true);
  world_.Steps(30);
  EXPECT_NEAR_TO(PositionOf(solid), Vec3(0, 0, 14), 0.01f);
  EXPECT_NEAR_TO(PositionOf(trigger), Vec3(0, 0, 20), 1e-3f);
}

TEST_F(BodyTest, CollidersBelowBelongToIt) {
  AddBox({0, 0, 5}, {4, 4, 1});
  auto body = AddBody<CapsuleCollider>({0, 0, 0}, {0, 0, 10});
  auto spear = SceneObject::Create("spear", body->Owner());
  spear->SetLocalPosition({0, 0, 2});
  spear->Add<SphereCollider>();
  world_.Steps(30);
  // The child's ball reaches 2.5 m ahead of the body and meets the face at z 4.5 when the body is
  // at 2. The wall has taken the speed by then, hence the new velocity below.
  EXPECT_NEAR_TO(PositionOf(body), Vec3(0, 0, 2), 0.01f);
  Destroy(spear);
  body->velocity = {0, 0, 10};
  world_.Steps(30);
  EXPECT_NEAR_TO(PositionOf(body), Vec3(0, 0, 4), 0.01f);
}

TEST_F(BodyTest, IsPushedOutOfWallsThatMove) {
  auto wall = AddBox({0, 0, 5}, {4, 4, 1});
  auto body = AddBody<CapsuleCollider>({0, 0, 0}, {});
  for (int i = 0; i < 60; ++i) {
    wall->SetPosition(wall->Position() - Vec3(0, 0, 0.1f));
    world_.Step(1 / 30.0);
  }
  // After 60 moves of 0.1 m the wall's near face is at z -1.5, and the body's middle is half a
  // metre before it.
  EXPECT_NEAR_TO(PositionOf(body), Vec3(0, 0, -2), 0.01f);
}

TEST_F(BodyTest, NobodyLeavesAnArenaFullOfObstacles) {
  Random random(5);
  for (float side : {-20.0f, 20.0f}) {
    AddBox({side, 0, 0}, {1, 10, 41});
    AddBox({0, 0, side}, {41, 10, 1});
  }
  std::vector<Ref<SceneObject>> obstacles;
  for (int i = 0; i < 25; ++i) {
    Vec3 place{i % 5 * 7 - 14, 0, i / 5 * 7 - 14};
    obstacles.push_back(
        AddBox(place, {random.Float(0.1f, 4), 10, random.Float(0.1f, 4)}, {0, random.Float(0, 360), 0}));
  }
  std::vector<Ref<Body>> bodies;
  for (int i = 0; i < 20; ++i) {
    // Starts between the obstacles: this grid is shifted by 3.5 m both ways, so the middles are at
    // least 4.9 m apart, while an obstacle of 4 by 4 m reaches out 2.83 m.
    Vec3 place{i % 4 * 7 - 10.5f, 0, i / 4 * 7 - 17.5f};
    bodies.push_back(i % 2 ? AddBody<CapsuleCollider>(place, {}) : AddBody<BoxCollider>(place, {}));
    bodies.back()->constraints = Body::FreezeY;
  }
  for (int frame = 0; frame < 600; ++frame) {
    for (const auto& body : bodies) {
      // Zero comes about once in ten draws and gives the high speed, at which one frame can carry
      // a body past a thin obstacle.
      float speed = random.Int(0, 10) ? 8 : 100;
      if (frame % 10 == 0) body->velocity = Vec3(random.Float(-1, 1), 0, random.Float(-1, 1)) * speed;
    }
    world_.Step(1 / 30.0);
    for (const auto& body : bodies) {
      Vec3 place = PositionOf(body);
      ASSERT_LT(std::max(std::abs(place.x), std::abs(place.z)), 19.02f) << frame;
      ASSERT_EQ(place.y, 0) << frame;
      // Two centimetres less than the bodies' half width, so mere touching does not count. Other
      // bodies may turn up here, which is why the name is asked.
      for (const auto& found : Physics::OverlapSphere(place, 0.48f))
        ASSERT_NE(found->Owner()->Name(), "wall") << "in frame " << frame;
    }
  }
}

TEST_F(BodyTest, MoveBySlidesAlongWallsAndKeepsTheVelocity) {
  AddBox({0, 0, 2}, {20, 4, 0.1f});
  auto body = AddBody<CapsuleCollider>({0, 0, 0}, {0, 0, 1});
  body->constraints = Body::FreezeY;
  body->MoveBy({3, 1, 5});
  body->MoveBy({NAN, 0, 0});
  // It moves without a Step: x slides on, the frozen y stays, and z ends half a metre before the
  // face at 1.95. The second move, with NAN in it, changes nothing.
  EXPECT_NEAR_TO(PositionOf(body), Vec3(3, 0, 1.45f), 0.01f);
  EXPECT_EQ(body->velocity, Vec3(0, 0, 1));
}

TEST_F(BodyTest, ABadNumberStopsIt) {
  TestLog log;
  auto body = AddBody<CapsuleCollider>({1, 2, 3}, {NAN, 0, 0});
  world_.Steps(3);
  EXPECT_EQ(PositionOf(body), Vec3(1, 2, 3));
  // One message for three steps: the complaint is not repeated in every frame.
  EXPECT_EQ(log.Count("velocity"), 1);
}

}  // namespace
}  // namespace engine
