// Suites by which developers exercise pieces of the battle code inside the game. They check nothing: a run passes when
// it reaches its end, and what the code logs is its result.
#pragma once

#include <memory>

#include "battle/buffs/bullets/StepMotion.h"
#include "battle/fx/ObjectInstanceCreater.h"
#include "battle/skills/script/NameSpace.h"
#include "battle/skills/targets/Utils.h"

namespace Tolvane {

class ComposePhase;

class ObjectInstanceCreaterTest {
 public:
  void SetUp() { creater = std::make_unique<ObjectInstanceCreater>(); }
  void TestAll();
  void TestCollectURL();
  void TestCreateInstance(float x, float y, float z);
  void TestCreateInstance1(float x, float y, float z);  // leaves the instance in the scene
  void TestDestoryAll();
  void DestoryObject();
  void TearDown() { creater = nullptr; }

  std::unique_ptr<ObjectInstanceCreater> creater;
  Ref<SceneObject> obj;
};

struct ConditionPhaseTest {
  void SetUp();
  void TestAll();
  void TestCheckValid();
  void TearDown() { conditionPhase = nullptr; }

  std::shared_ptr<ComposePhase> conditionPhase;
};

struct NamespaceTest {
  void SetUP() { field = std::make_unique<NameSpace>(); }
  void TestAll();
  void TestAdd();
  void TestGet();
  void TearDown() { field = nullptr; }

  std::unique_ptr<NameSpace> field;
};

struct StepMotionTest {
  void StartUp();
  void TestAll();
  void TestMoveOneStep();
  void TestGetDirByDirs();
  void TestMoveStepRound();
  void MoveStepByTimes(int count, StepMotion& motion);
  static bool IsOnLeft(Vec3 from, Vec3 to) { return Utils::IsOnLeft(from, to); }
  void TearDown();

  Ref<SceneObject> obj;
};

struct EmptyPlaceTest {
  void SetUp();    // two walls in the shape of an L
  void TestAll();  // leaves them in the scene
  void TestLinear();
  void TestRound();
  void TearDown();

  Ref<SceneObject> obj, obj2;
};

struct MotionTest {
  void StartUp();
  void TestAll() {}
  void TestLinearMotion() {}
  void TestLinearMotion2() {}
  void TestProjectileMotion() {}
  void TestTraceMotion() {}
  void TearDown();

  Ref<SceneObject> obj;
};

struct StateTest {
  void SetUp() {}
  void TestAll() {}
  void TestNagtiveBuffImmue() {}
  void TestPhysicImmue() {}
  void TestMagicImmue() {}
  void TestHealImmue() {}
  void TestStunImmue() {}
  void TestSlienceImmue() {}
  void TestNoMoveImmue() {}
  void TestNagtiveShiftImmue() {}
  void TestDeathImmue() {}
  void TestNoDeath() {}
  void TestAllImmue() {}
  void TearDown() {}
};

struct ChallageTest {
  void TestAll() {}
  void TestGetByCSV() {}
};

struct ChangeWearTest {
  void TestCollectAndBuild();
};

}  // namespace Tolvane
