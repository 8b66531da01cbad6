/*
 * Checks what rays and spheres find among colliders. Single shapes are asked first, with distances
 * worked out by hand; then come the questions to Physics, which look through the world's colliders
 * and sort out layers, triggers and length. No test steps the world between a change and the next
 * question, so answers must follow moves, sizes and switches at once. A random test compares
 * Physics with asking each collider in turn, and the last two read physics settings from the
 * project file.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/app/World.h"
#include "engine/base/Random.h"
#include "engine/physics/Physics.h"
#include "engine/scene/SceneObject.h"
#include "support/TestContent.h"
#include "support/TestLog.h"

namespace engine {
namespace {

// Stands for a miss. A hit lies at no negative distance, so hits and misses can share one
// comparison.
constexpr float kNone = -1;

class RaysTest : public testing::Test {
 protected:
  template <class T>
  static Ref<T> Add(const char* name, Vec3 position = {}) {
    auto object = SceneObject::Create(name);
    object->SetPosition(position);
    return object->Add<T>();
  }
  static float Distance(const Collider& collider, Ray ray, float length = 100) {
    auto hit = collider.Raycast(ray, length);
    return hit ? hit->distance : kNone;
  }
  static std::string Names(const std::vector<RayHit>& hits) {
    std::string names;
    for (const RayHit& hit : hits) names += hit.object->Name();
    return names;
  }
  World world_;
};

TEST_F(RaysTest, MeetShapesWhereTheyBegin) {
  auto box = Add<BoxCollider>("box", {0, 0, 10});
  box->SetSize({2, 4, 2});
  auto board = Add<BoxCollider>("board", {0, 0, 10});
  board->SetSize({2, 2, 0});
  auto ball = Add<SphereCollider>("ball", {0, 0, 10});
  auto capsule = Add<CapsuleCollider>("capsule", {0, 0, 10});
  auto lying = Add<CapsuleCollider>("lying", {0, 0, 10});
  lying->SetAxis(2);
  auto character = Add<CharacterCollider>("character", {0, 0, 10});
  // A character stays upright however its object is turned: from above it is met 1 m over its
  // middle, where a capsule laid down would be met at 0.5 m.
  character->Owner()->SetEulerAngles({90, 0, 0});

  // Its length of 2 shows that distances are measured in the world and not in multiples of the
  // direction.
  Vec3 forward(0, 0, 2), down(0, -1, 0);
  // Half the chord through a circle of radius 0.5, 0.3 beside its middle: 0.4. The ball and the
  // capsule's side are therefore met at 9.6, and so is the capsule's round end at y 0.8, as that
  // is 0.3 above the end's centre at 0.5.
  float side = std::sqrt(0.5f * 0.5f - 0.3f * 0.3f);
  struct Case {
    const char* what;
    const Collider* collider;
    Ray ray;
    float distance;
  };
  const Case cases[] = {
      {"a side", box.Get(), {{0.9f, -1.9f, 0}, forward}, 9},
      {"past the side", box.Get(), {{1.01f, 0, 0}, forward}, kNone},
      {"slanting", box.Get(), {{-9, 0, 0}, {1, 0, 1}}, 9 * std::sqrt(2.0f)},
      {"away from it", box.Get(), {{0, 0, 0}, -forward}, kNone},
      {"from inside", box.Get(), {{0, 0, 10}, forward}, kNone},
      {"a board", board.Get(), {{0.9f, 0.9f, 0}, forward}, 10},
      {"a board from behind", board.Get(), {{0, 0, 20}, -forward}, 10},
      {"a ball's middle", ball.Get(), {{0, 0, 0}, forward}, 9.5f},
      {"a ball's edge", ball.Get(), {{0.3f, 0, 0}, forward}, 10 - side},
      {"past a ball", ball.Get(), {{0.51f, 0, 0}, forward}, kNone},
      {"from inside a ball", ball.Get(), {{0, 0.4f, 10}, forward}, kNone},
      {"a capsule's side", capsule.Get(), {{0.3f, 0.4f, 0}, forward}, 10 - side},
      {"a capsule's end", capsule.Get(), {{0, 0.8f, 0}, forward}, 10 - side},
      {"a capsule from above", capsule.Get(), {{0, 5, 10}, down}, 4},
      {"a capsule from above, beside its middle", capsule.Get(), {{0.3f, 5, 10}, down}, 4.5f - side},
      {"out of a capsule's end", capsule.Get(), {{0, 1.1f, 10}, -down}, kNone},
      {"past a capsule's end", capsule.Get(), {{0.4f, 0.9f, 0}, forward}, kNone},
      {"a lying capsule", lying.Get(), {{0, 0, 0}, forward}, 9},
      {"a turned character", character.Get(), {{0, 5, 10}, down}, 4},
      {"no direction", box.Get(), {{0, 0, 0}, {}}, kNone},
  };
  for (const Case& each : cases) EXPECT_NEAR(Distance(*each.collider, each.ray), each.distance, 1e-4f) << each.what;

  auto hit = capsule->Raycast({{0.3f, 0, 0}, forward}, 100);
  EXPECT_LT(glm::distance(hit->point, Vec3(0.3f, 0, 10 - side)), 1e-5f);
  // From the axis to the point it is (0.3, 0, -0.4); divided by the radius of 0.5 that makes the
  // normal.
  EXPECT_LT(glm::distance(hit->normal, Vec3(0.6f, 0, -0.8f)), 1e-5f);
  EXPECT_EQ(hit->object, capsule->Owner());
  EXPECT_EQ(box->Raycast({{-9, 0, 0}, {1, 0, 1}}, 100)->normal, Vec3(0, 0, -1));
  EXPECT_FALSE(box->Raycast({{0, 0, 0}, forward}, 8.99f));
}

TEST_F(RaysTest, SizesScaleWithTheObject) {
  auto parent = SceneObject::Create("parent");
  parent->SetLocalScale({3, 2, 3});
  parent->SetEulerAngles({0, 90, 0});
  auto object = SceneObject::Create("object", parent);
  auto box = object->Add<BoxCollider>();
  box->SetCenter({1, 0, 0});
  box->SetSize({1, 2, 4});
  Bounds bounds = box->WorldBounds();
  // The scale makes the centre's x 3, and the turn takes x to -z, hence the middle at z -3. The
  // scaled half sizes are 1.5, 2 and 6, with x and z changing places.
  EXPECT_LT(glm::distance(bounds.min, Vec3(-6, -2, -4.5f)), 1e-4f);
  EXPECT_LT(glm::distance(bounds.max, Vec3(6, 2, -1.5f)), 1e-4f);
  EXPECT_LT(glm::distance(object->Add<CapsuleCollider>()->WorldBounds().max, Vec3(1.5f, 2, 1.5f)), 1e-4f);
  // The ball takes the greatest scale for every direction: 0.5 * 3 = 1.5, also in y, where the
  // scale is 2.
  EXPECT_LT(glm::distance(object->Add<SphereCollider>()->WorldBounds().max, Vec3(1.5f)), 1e-4f);
}

TEST_F(RaysTest, ComeNearestFirstAndAskWhatTheyAreTold) {
  Ray ray{{0, 0, 0}, {0, 0, 1}};
  Add<BoxCollider>("c", {0, 0, 30});
  auto a = Add<BoxCollider>("a", {0, 0, 10}), b = Add<BoxCollider>("b", {0, 0, 20});
  // The ray begins inside this box, so it must be missing from every answer below.
  Add<BoxCollider>("x", {0, 0, 0});
  auto unseen = Add<BoxCollider>("u", {0, 0, 5});
  unseen->Owner()->SetLayer(2);
  b->SetTrigger(true);

  // Unless a mask asks for it, layer 2 is passed over, though "u" is the nearest. Triggers such as
  // "b" count until the last argument leaves them out.
  EXPECT_EQ(Names(Physics::RaycastAll(ray)), "abc");
  EXPECT_EQ(Names(Physics::RaycastAll(ray, 25)), "ab");
  EXPECT_EQ(Names(Physics::RaycastAll(ray, 100, ~0u, false)), "uac");
  EXPECT_EQ(Physics::Raycast(ray)->collider, a);
  EXPECT_EQ(Physics::Raycast(ray, 100, 1 << 2)->collider, unseen);
  a->Owner()->SetLayer(20);
  EXPECT_EQ(Physics::Raycast(ray, 100, 1 << 0)->collider, b) << "a new layer counts at once";

  // The sides that face the centre are at z 10.5 and 19.5, each 4.5 away from it.
  EXPECT_EQ(Physics::OverlapSphere({0, 0, 15}, 4.4f).size(), 0u);
  EXPECT_EQ(Physics::OverlapSphere({0, 0, 15}, 4.6f), (std::vector<Ref<Collider>>{a, b}));
}

TEST_F(RaysTest, SeeEveryChangeAtOnce) {
  Ray ray{{0, 0, 0}, {0, 0, 1}};
  auto distance = [&] {
    auto hit = Physics::Raycast(ray);
    return hit ? hit->distance : kNone;
  };
  auto parent = SceneObject::Create("parent");
  auto wall = SceneObject::Create("wall", parent)->Add<BoxCollider>();
  parent->SetPosition({0, 0, 10});
  EXPECT_EQ(distance(), 9.5f);
  parent->SetPosition({0, 0, 20});
  EXPECT_EQ(distance(), 19.5f) << "moved by its parent";
  wall->Owner()->SetLocalPosition({0, 0, 0.01f});
  EXPECT_FLOAT_EQ(distance(), 19.51f);
  wall->SetSize({1, 1, 3});
  EXPECT_FLOAT_EQ(distance(), 18.51f);
  wall->SetCenter({0, 0, -1});
  EXPECT_FLOAT_EQ(distance(), 17.51f);
  // A place that is no number or far too distant is not met, and it must not spoil what follows:
  // back at 5, the face is at 5 + 0.01 - 1 - 1.5 = 2.51.
  parent->SetPosition({NAN, 0, 0});
  EXPECT_EQ(distance(), kNone);
  parent->SetPosition({0, 0, 1e30f});
  EXPECT_EQ(distance(), kNone);
  parent->SetPosition({0, 0, 5});
  EXPECT_FLOAT_EQ(distance(), 2.51f);
  parent->SetActive(false);
  EXPECT_EQ(distance(), kNone);
  parent->SetActive(true);
  EXPECT_FLOAT_EQ(distance(), 2.51f);
  Destroy(wall);
  EXPECT_EQ(distance(), kNone) << "before its last hooks";
}

// Against the plain way: ask every collider.
TEST_F(RaysTest, MissNothingAmongMany) {
  Random random(7);
  auto place = [&] { return Vec3(random.Float(-20, 20), random.Float(-20, 20), random.Float(-20, 20)); };
  std::vector<Ref<Collider>> all;
  for (int i = 0; i < 300; ++i) {
    all.push_back(Add<BoxCollider>("box", place()));
    all.push_back(Add<CapsuleCollider>("capsule", place()));
    all.back()->Owner()->SetEulerAngles(place());
  }
  for (int round = 0; round < 300; ++round) {
    // With a few moved in each round, a place remembered from before would show as a missing or a
    // false hit.
    for (int i = 0; i < 5; ++i) all[random.Int(0, 600)]->Owner()->SetPosition(place());
    Ray ray{place(), place()};
    std::vector<RayHit> expected;
    for (const auto& each : all) {
      if (auto hit = each->Raycast(ray, 30)) expected.push_back(*hit);
    }
    // Just the distances are compared, as hits equally far away could come in either order. They
    // have to be equal to the last bit, so both ways must reckon alike.
    std::ranges::sort(expected, {}, &RayHit::distance);
    auto hits = Physics::RaycastAll(ray, 30);
    ASSERT_EQ(hits.size(), expected.size());
    for (size_t i = 0; i < hits.size(); ++i) EXPECT_EQ(hits[i].distance, expected[i].distance);
    auto first = Physics::Raycast(ray, 30);
    EXPECT_EQ(first ? first->distance : kNone, expected.empty() ? kNone : expected[0].distance);
  }
}

TEST(PhysicsSettings, StandInTheProjectFile) {
  TestContent content;
  content.Write("files/project.json",
                R"({"layers": {"Wall": 3}, "physics": {"gravity": [0, -20, 0], "sleepSpeed": "slow"}})");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  TestLog log;
  EXPECT_EQ(Physics::Gravity(), Vec3(0, -20, 0));
  // The entry of the wrong type falls back to its default and is reported, while the gravity
  // beside it still counts.
  EXPECT_EQ(Physics::SleepSpeed(), 0.005f);
  EXPECT_EQ(log.Count("project.json: sleepSpeed"), 1);
  EXPECT_EQ(log.Count(), 1);
}

TEST(PhysicsSettings, MayBeBroken) {
  TestContent content;
  content.Write("files/project.json", "[]");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  TestLog log;
  // An array where an object belongs leaves the default gravity and gives one message, not one for
  // each setting.
  EXPECT_EQ(Physics::Gravity(), Vec3(0, -9.81f, 0));
  EXPECT_EQ(log.Count("project.json: "), 1);
}

}  // namespace
}  // namespace engine
