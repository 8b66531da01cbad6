/*
 * Checks the paths that Paths finds for a unit over ground made of box colliders. The fixture
 * starts a world whose packed project names the layer "AStarMap"; the helpers put boxes on that
 * layer, and a search takes new or destroyed ones into account without a separate call to build.
 * Find asks without a callback and its path can be read at once, while a path asked for with one
 * is handed over in the next Step. Paths are judged by corners, length and error, or by moving a
 * ball along their legs.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <glm/geometric.hpp>
#include <optional>

#include "engine/app/World.h"
#include "engine/base/Random.h"
#include "engine/paths/Paths.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "support/TestContent.h"
#include "support/TestLog.h"

namespace engine {
namespace {

#define EXPECT_NEAR_TO(actual, expected, within)           \
  EXPECT_LT(glm::distance(actual, Vec3(expected)), within) \
      << #actual << " is " << (actual).x << ", " << (actual).y << ", " << (actual).z

class PathsTest : public testing::Test {
 protected:
  // The content has to be packed before a world can be made from its data, hence the optional.
  // AddBox relies on the layer name written here, and a later test loads the empty scene.
  PathsTest() {
    content_.Write("files/project.json", R"({"layers": {"AStarMap": 9}})");
    content_.Write("resources/next.scene.json", R"({"objects": []})");
    EXPECT_EQ(content_.Pack(), "");
    world_.emplace(WorldOptions{.data = content_.Data()});
  }
  static Ref<SceneObject> AddBox(Vec3 center, Vec3 size, float turn = 0) {
    auto object = SceneObject::Create("box");
    object->SetPosition(center);
    object->SetEulerAngles({0, turn, 0});
    object->SetLayer(LayerNumber("AStarMap"));
    object->Add<BoxCollider>()->SetSize(size);
    return object;
  }
  static void AddFloor(float size = 40) { AddBox({0, -0.5f, 0}, {size, 1, size}); }
  // Has a unit of nearly 0.5 m room all along it?
  static bool IsFree(const Path& path) {
    for (size_t i = 1; i < path.corners.size(); ++i) {
      Vec3 from = path.corners[i - 1], way = path.corners[i] - from;
      // A leg of 9.9 m gives a share of 0.1 / 10 = 0.01, thus a ball every 9.9 cm. The 0.1 added
      // to the length keeps a leg of no length from dividing by zero. The ball's lowest point is
      // 0.55 m up, clear of the floor.
      for (float share = 0; share <= 1; share += 0.1f / (glm::length(way) + 0.1f)) {
        if (!Physics::OverlapSphere(from + way * share + Vec3(0, 1, 0), 0.45f).empty()) return false;
      }
    }
    return true;
  }
  static PathPtr Find(Vec3 from, Vec3 to, float radius = 1) { return Paths::Request(from, to, {}, radius); }

  TestContent content_;
  std::optional<World> world_;
};

TEST_F(PathsTest, CallsBackInTheNextFrame) {
  std::vector<PathPtr> found;
  auto done = [&](PathPtr path) { found.push_back(path); };
  auto first = Paths::Request({1, 0, 1}, {4, 0, 5}, done), second = Paths::Request({0, 0, 0}, {0, 0, 0}, done);
  EXPECT_TRUE(found.empty());
  world_->Step(0);
  EXPECT_EQ(found, (std::vector{first, second}));
  EXPECT_EQ(first->corners, (std::vector<Vec3>{{1, 0, 1}, {4, 0, 5}})) << "straight on, as there is no ground";
  EXPECT_EQ(first->Length(), 5);
}

TEST_F(PathsTest, LeadAroundWalls) {
  AddFloor();
  auto path = Find({-5, 0, 0}, {5, 0, 1});
  ASSERT_EQ(path->corners.size(), 2u);
  EXPECT_NEAR_TO(path->corners[0], Vec3(-5, 0, 0), 0.03f);
  EXPECT_NEAR_TO(path->corners[1], Vec3(5, 0, 1), 0.03f);

  auto wall = AddBox({0, 2, 2}, {1, 4, 10});  // reaches from z -3 to 7
  path = Find({-5, 0, 0}, {5, 0, 1});
  ASSERT_GE(path->corners.size(), 3u) << "built anew";
  EXPECT_TRUE(IsFree(*path));
  // Round the end at z -3 the shortest way is about 13.3 m with half a metre of room; round the
  // end at z 7 it is over 16.8 m even without room.
  EXPECT_LT(path->Length(), 13.6f) << "round the nearer end";
  DestroyNow(wall);
  EXPECT_EQ(Find({-5, 0, 0}, {5, 0, 1})->corners.size(), 2u);
}

TEST_F(PathsTest, EndsMustLieOnTheGround) {
  AddFloor(20);
  AddBox({5, 2.5f, 0}, {6, 5, 6});  // a rock
  struct Case {
    const char* what;
    Vec3 from, to;
    // How far from each end ground is looked for. The floor ends at x -10, so from x -12 a radius
    // of 1 finds none, while 4 does.
    float radius;
    bool error;
  };
  const Case cases[] = {
      {"on its edge", {-9.9f, 0, 0}, {0, 0, 0}, 1, false},   {"a little above it", {0, 0.9f, 0}, {0, 0, 0}, 1, false},
      {"far beside it", {-12, 0, 0}, {0, 0, 0}, 1, true},    {"a wide search", {-12, 0, 0}, {0, 0, 0}, 4, false},
      {"the goal far above", {0, 0, 0}, {0, 3, 0}, 1, true}, {"inside the rock", {0, 0, 0}, {5, 0, 0}, 1, true},
      {"no number", {0, 0, 0}, {NAN, 0, 0}, 1, true},
  };
  for (const Case& each : cases) {
    auto path = Find(each.from, each.to, each.radius);
    EXPECT_EQ(path->error, each.error) << each.what;
    EXPECT_EQ(path->corners.empty(), each.error) << each.what;
  }
}

TEST_F(PathsTest, LeadAsNearAsTheyCan) {
  AddFloor(20);
  AddFloor();
  for (float side : {-1.0f, 1.0f}) {  // a closed yard about (10, 0, 0)
    AddBox({10 + side * 5, 2, 0}, {1, 4, 11});
    AddBox({10, 2, side * 5}, {11, 4, 1});
  }
  // Both ends stand on ground, so there is no error although the yard has no way in. The wall's
  // outer face is at x 4.5, and half a metre of room makes x 4 the nearest place.
  auto path = Find({-10, 0, 2}, {7, 0, 2});
  ASSERT_FALSE(path->error);
  EXPECT_NEAR_TO(path->corners.back(), Vec3(4, 0, 2), 0.4f) << "outside, in front of the wall";
}

TEST_F(PathsTest, GoOverRampsButNotOverSteps) {
  AddFloor();
  AddBox({10, 1, 0}, {6, 2, 40});  // a terrace 2 m high
  EXPECT_LT(Find({0, 0, 0}, {10, 2, 0})->corners.back().y, 0.5f);
  // Once tilted, its upper side reaches the terrace's edge at x 7 at the right height: 0.8 + 0.1 /
  // cos 20 + 3 * tan 20 is about 2.
  auto ramp = AddBox({4, 0.8f, 0}, {8, 0.2f, 4});
  ramp->SetEulerAngles({0, 0, 20});
  ramp->Get<BoxCollider>()->SetEnabled(false);
  ramp->Get<BoxCollider>()->SetEnabled(true);
  EXPECT_NEAR(Find({0, 0, 0}, {10, 2, 0})->corners.back().y, 2, 0.15f);
}

TEST_F(PathsTest, SavedGroundGivesEqualPathsUntilItsSceneGoes) {
  AddFloor();
  AddBox({0, 2, 2}, {1, 4, 10}, 30);
  auto expected = Find({-5, 0, 0}, {5, 0, 1})->corners;
  std::string bytes = Paths::Save();

  world_.reset();
  world_.emplace(WorldOptions{.data = content_.Data()});
  TestLog log;
  // The new world has no boxes, so an equal path can come only from the loaded bytes.
  ASSERT_TRUE(Paths::Load(bytes));
  EXPECT_EQ(Find({-5, 0, 0}, {5, 0, 1})->corners, expected);
  EXPECT_EQ(Paths::Save(), bytes);

  // Nothing, half, and all but the last byte: each is refused, and the ground loaded before stays
  // in use.
  for (size_t length : {size_t(0), bytes.size() / 2, bytes.size() - 1})
    EXPECT_FALSE(Paths::Load(bytes.substr(0, length)));
  EXPECT_EQ(log.Count("the old one stays"), 3);
  EXPECT_EQ(Find({-5, 0, 0}, {5, 0, 1})->corners, expected);

  Scenes::Load("next");
  world_->Step(0);
  EXPECT_EQ(Find({-5, 0, 0}, {5, 0, 1})->corners.size(), 2u) << "straight on again";
}

// Whatever numbers it holds: what is loaded can be walked on without harm.
TEST_F(PathsTest, DamagedNumbersDoNoHarm) {
  AddFloor();
  AddBox({0, 2, 2}, {1, 4, 10}, 30);
  Find({0, 0, 0}, {0, 0, 0});
  std::string bytes = Paths::Save();
  Random random(3);
  int loaded = 0;
  for (int round = 0; round < 2000; ++round) {
    std::string damaged = bytes;
    for (int i = 0; i < 3; ++i) {
      char& letter = damaged[random.Int(0, static_cast<int>(damaged.size()))];
      // Digits turn only into digits, so length and layout stay and just the numbers go wrong. The
      // upper bound of Int has to be exclusive, as '0' + 10 is no digit.
      if (letter >= '0' && letter <= '9') letter = static_cast<char>('0' + random.Int(0, 10));
    }
    loaded += Paths::Load(damaged);
    Find({random.Float(-20, 20), 0, random.Float(-20, 20)}, {random.Float(-20, 20), 0, random.Float(-20, 20)}, 5);
  }
  // If nearly all were refused, the searches above would say little about damaged ground.
  EXPECT_GT(loaded, 100);
}

TEST_F(PathsTest, AreSoundAmongManyObstacles) {
  AddFloor();
  Random random(11);
  for (int i = 0; i < 40; ++i)
    AddBox({random.Float(-18, 18), 2, random.Float(-18, 18)}, {random.Float(0.2f, 3), 4, random.Float(0.2f, 3)},
           random.Float(0, 90));
  int found = 0;
  for (int i = 0; i < 200; ++i) {
    Vec3 from(random.Float(-18, 18), 0, random.Float(-18, 18)), to(random.Float(-18, 18), 0, random.Float(-18, 18));
    // With so small a radius an end deep inside an obstacle gives an error instead of being moved
    // to free ground beside it.
    auto path = Find(from, to, 0.1f);
    if (path->error) continue;
    ++found;
    EXPECT_TRUE(IsFree(*path)) << i;
  }
  EXPECT_GT(found, 50);
}

}  // namespace
}  // namespace engine
