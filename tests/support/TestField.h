// A flat battlefield, and units to put on it.
#pragma once

#include <gmock/gmock.h>

#include <functional>
#include <glm/geometric.hpp>
#include <map>
#include <memory>
#include <string>

#include "battle/skills/PropertiesVO.h"
#include "battle/units/Entity.h"
#include "engine/app/World.h"

namespace Tolvane {

class HeroEntity;
struct MonsterVO;
namespace unit {
class MonsterEntity;
}

// A unit with attributes and nothing else: no record, no mind and no choice of targets.
class TestUnit : public Entity {
 public:
  PropertiesVO* GetProperty() override { return &property; }
  int64_t GetID() const override { return id; }
  int GetLevel() const override { return level; }
  bool isNative() const override { return native; }

  PropertiesVO property;
  int64_t id = 1;
  int level = 1;
  bool native = true;
};

//   EXPECT_THAT(unit->feetPosition(), IsAt(Vec3(1, 0, 2)));
MATCHER_P2(IsAt, point, tolerance, fmt::format("is within {} of ({}, {}, {})", tolerance, point.x, point.y, point.z)) {
  *result_listener << fmt::format("which is ({}, {}, {})", arg.x, arg.y, arg.z);
  return glm::distance(arg, point) <= tolerance;
}
inline auto IsAt(const Vec3& point) { return IsAt(point, 0.01f); }

struct TestFieldOptions {
  uint32_t seed = 1;
  std::map<std::string, std::string> tables;  // as for UseTables; the dummy's "ViewFI" unless it is given here
  bool shippedTables = false;                 // the game's tables instead; dummies then hear no animation events
  bool offscreen = false;                     // the world can draw
};

// The floor is at height 0 and reaches 30 m each way; camps 0 and 1 are enemies; the frame counter runs, and a
// TestBattle is the current play mode.
//
//   TestField field;
//   field.AddWall({0, 0, 2}, {6, 0.5f});
//   auto hero = field.AddHero({0, 0, 0});
//   auto slime = field.AddMonster({0, 0, 5});
//   field.BeginFight();
//   EXPECT_TRUE(field.StepUntil([&] { return slime->currentTarget == hero; }));
//
// Units are dummies: 1000 hit points, a capsule of radius 0.5 and height 2, a body, a mover that walks 5 m/s, facing
// +z, and an animator that has every state but no clips. Their animation events, by frame:
//   spawn: 3 spawn_end_0, 5 spawn_end              attack, skill_01..03: 4 atk, 8 action_end
//   dash: 2 dsh_0.3, 15 dash_end                   AttackStandStart0, 1: 4 uns, 6 une, 10 attack_end
//   attacked: 4 step_end                           fly_start: 2 free_play; fly_end: 6 action_end_standup
//   dead_normal: 8 relife, 10 autodestruct
class TestField {
 public:
  static constexpr int kHeroGroup = 0;
  static constexpr int kMonsterGroup = 100;
  static constexpr float kHP = 1000;

  explicit TestField(TestFieldOptions options = {});

  // `size` is along x and z. Paths lead round it.
  Ref<SceneObject> AddWall(Vec3 center, Vec2 size, const std::string& name = "block");

  Ref<TestUnit> AddUnit(Vec3 position, int groupId = kHeroGroup);
  // Without a record: a selectable, native common monster of id 5001 that has no tree.
  Ref<unit::MonsterEntity> AddMonster(Vec3 position, int groupId = kMonsterGroup, std::shared_ptr<MonsterVO> = {});
  Ref<HeroEntity> AddHero(Vec3 position);  // with the data store's hero record, and without a weapon

  // For other kinds of unit: an inactive object with a dummy's collider, body and animator. Add a mover and the unit,
  // then Enter it.
  static Ref<SceneObject> MakeFigure(const std::string& name, Vec3 position);
  void Enter(Entity& unit) const;

  static void BeginFight();  // monsters look for targets from now on
  void Steps(int count) { world.Steps(count); }
  bool StepUntil(const std::function<bool()>& holds, int mostSteps = 300);  // returns whether it came to hold

  engine::World world;
  bool playsSpawn = false;  // units added from now on go through their spawn animation instead of standing ready
};

}  // namespace Tolvane
