#include "tools/debug/tests/TestSuites.h"

#include "assets/AssetsManager.h"
#include "battle/fx/MeshTools.h"
#include "battle/skills/script/TagParser.h"
#include "tools/debug/tests/CubePrimitive.h"

namespace Tolvane {
namespace {

constexpr const char* kHitEffect = "prefab/3d/characters/unit_102/builds/102_p_e_passive_hit";
constexpr const char* kProjectile = "prefab/3d/characters/unit_104/effects/104_m_e_projectile";
constexpr float kTurnLimit = 30;

Ref<SceneObject> MakeEffect(const char* path) {
  return AssetsManager::LoadAndInstantiate(path, AssetsManager::AssetsType::Effect);
}

void TurnAndStep(StepMotion& motion, Vec3 from, Vec3 target) {
  motion.SetDirection(Utils::GetDirByDirs(from, motion.GetTargetDirection(target), kTurnLimit));
  motion.MoveOneStep(1);
}

}  // namespace

// Instances of templates

void ObjectInstanceCreaterTest::TestAll() {
  SetUp();
  TestCollectURL();
  TearDown();
  SetUp();
  TestCreateInstance(0, 0, 0);
  TearDown();
  SetUp();
  TestDestoryAll();
  TearDown();
}

void ObjectInstanceCreaterTest::TestCollectURL() {
  for (const char* url : {"aaa", "aaa", "bbb", "ccc"}) creater->CollectURL(url);
}

void ObjectInstanceCreaterTest::TestCreateInstance(float x, float y, float z) {
  TestCreateInstance1(x, y, z);
  DestoryObject();
}

void ObjectInstanceCreaterTest::TestCreateInstance1(float x, float y, float z) {
  obj = creater->CollectAndInstance(kHitEffect);
  if (obj) obj->SetPosition({x, y, z});
}

void ObjectInstanceCreaterTest::TestDestoryAll() {
  creater->CollectAndInstance(kHitEffect);
  creater->DestoryAll();
}

void ObjectInstanceCreaterTest::DestoryObject() {
  if (obj) engine::Destroy(engine::Find(obj->Name()));
}

// Scripts

void ConditionPhaseTest::TestAll() {
  SetUp();
  TestCheckValid();
  TearDown();
}

// A phase has one condition, so three of them stand in each other.
void ConditionPhaseTest::SetUp() {
  ScriptFile file("", "Func");
  file.LoadText(R"(<Func TempletID="1" PointType="Test">
    <Condition Type="==" Value1="0" Value2="0"><Condition Type="==" Value1="0" Value2="0">
    <Condition Type="==" Value1="1" Value2="1"><Declare ID="double" Value="2"/></Condition></Condition></Condition>
  </Func>)");
  conditionPhase = TagParser::GenericTags().ParseFunction<FuncDefPhase>(*file.Find("1"));
}

void ConditionPhaseTest::TestCheckValid() {
  NameSpace variables;
  ScriptRun run{variables};
  conditionPhase->invoke(run);
}

void NamespaceTest::TestAll() {
  SetUP();
  TestAdd();
  TearDown();
  SetUP();
  TestGet();
  TearDown();
}

void NamespaceTest::TestAdd() {
  field->AddVariable("value1", 99.0f);
  field->GetVaiable("value1").ToFloat();
  field->AddVariable("name1", std::string("name1"));
  field->GetVaiable("name1").ToString();
  field->AddVariable("arr", EntityList(3));
  field->GetVaiable("arr").As<EntityList>();
}

void NamespaceTest::TestGet() {
  field->AddVariable("value1", 1);
  field->GetVaiable("value1").ToFloat();
  field->AddVariable("arr", EntityList(3));
  field->GetVaiable("arr").As<EntityList>();
}

// Moving by steps

void StepMotionTest::TestAll() {
  for (const auto test :
       {&StepMotionTest::TestMoveOneStep, &StepMotionTest::TestGetDirByDirs, &StepMotionTest::TestMoveStepRound}) {
    StartUp();
    (this->*test)();
    TearDown();
  }
}

void StepMotionTest::StartUp() { obj = MakeEffect(kProjectile); }
void StepMotionTest::TearDown() { engine::Destroy(std::exchange(obj, nullptr)); }

void StepMotionTest::TestMoveOneStep() {
  const Vec3 start(0, 0, 2), target(1, 0, 0);
  StepMotion motion;
  motion.SetEntity(obj);
  motion.SetCurPosition(start);
  motion.SetDirection(Vec3(0, 0, 1) - start);
  motion.MoveOneStep(1);
  const Vec3 direction = motion.GetSpeedDirection();
  for (int i = 0; i < 3; ++i) {
    engine::Angle(direction, motion.GetTargetDirection(target));
    if (i < 2) motion.MoveOneStep(1);
  }
}

void StepMotionTest::TestGetDirByDirs() {
  const Vec3 forward(0, 0, 1), right(1, 0, 0);
  for (const float angle : {30.0f, 90.0f, -30.0f}) IsOnLeft(Utils::RotateVectorByY(forward, angle), right);
  Utils::GetDirByDirs(forward, right, 60);
  Utils::GetDirByDirs(right, forward, 30);
  Utils::RotateVectorByY(right, -30);
  Utils::GetDirByDirs(right, forward, 145);
}

void StepMotionTest::TestMoveStepRound() {
  const Vec3 target(1, 0.8f, 0);
  StepMotion motion;
  motion.SetEntity(obj);
  motion.SetCurPosition({0, 0.3f, 2});
  TurnAndStep(motion, engine::Normalize(Vec3(0) - Vec3(0, 0.9f, 2)), target);
  TurnAndStep(motion, motion.GetSpeedDirection(), target);
  MoveStepByTimes(0, motion);
}

void StepMotionTest::MoveStepByTimes(int, StepMotion& motion) {
  TurnAndStep(motion, motion.GetSpeedDirection(), {10, 0, -18});
}

// Free places

void EmptyPlaceTest::TestAll() {
  SetUp();
  TestLinear();
  TestRound();
}

void EmptyPlaceTest::SetUp() {
  obj = MakeCubePrimitive("block");
  obj->SetLocalScale({20, 1, 0.5f});
  obj->SetPosition({0, 0, -0.25f});
  obj2 = MakeCubePrimitive("block");
  obj2->SetLocalScale({0.5f, 1, 20});
  obj2->SetPosition({0.25f, 0, 10});
}

void EmptyPlaceTest::TestLinear() { Utils::GetEmptyPlaceByLinear({5, 0, 10}, {0, 0, -1}, 10, 30, 0.5f); }
void EmptyPlaceTest::TestRound() { Utils::GetEmptyPlaceByRound({5, 0, 10}, {0, 0, -1}, 10, 30, 0.5f); }

void EmptyPlaceTest::TearDown() {
  engine::DestroyNow(obj);
  engine::Destroy(obj2);
}

// Those that the tester does not run

void MotionTest::StartUp() { obj = MakeEffect(kProjectile); }
void MotionTest::TearDown() { engine::Destroy(std::exchange(obj, nullptr)); }

void ChangeWearTest::TestCollectAndBuild() {
  const ChangeWearUtil::Wear wear = ChangeWearUtil::Collect(
      AssetsManager::LoadResources("Test/player_103_change", AssetsManager::AssetsType::Effect));
  ChangeWearUtil::Build(MakeEffect("Test/player_103"), &wear);
}

}  // namespace Tolvane
