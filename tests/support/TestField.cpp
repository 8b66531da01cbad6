#include "support/TestField.h"

#include <nlohmann/json.hpp>

#include "battle/fx/AnimatorController.h"
#include "battle/levels/runtime/ZoneState.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/ParamsInitializer.h"
#include "battle/units/hero/HeroActionMngr.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ConstTable.h"
#include "battle/units/records/HeroVO.h"
#include "battle/units/records/MonsterVO.h"
#include "core/GameApp.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"
#include "engine/types/TypeRegistry.h"
#include "support/TestBattle.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

constexpr const char* kDummyEvents = R"(animator,state,frame,arg
dummy,spawn,3,spawn_end_0
dummy,spawn,5,spawn_end
dummy,attack,4,atk
dummy,attack,8,action_end
dummy,skill_01,4,atk
dummy,skill_01,8,action_end
dummy,skill_02,4,atk
dummy,skill_02,8,action_end
dummy,skill_03,4,atk
dummy,skill_03,8,action_end
dummy,AttackStandStart0,4,uns
dummy,AttackStandStart0,6,une
dummy,AttackStandStart0,10,attack_end
dummy,AttackStandStart1,4,uns
dummy,AttackStandStart1,6,une
dummy,AttackStandStart1,10,attack_end
dummy,dash,2,dsh_0.3
dummy,dash,15,dash_end
dummy,attacked,4,step_end
dummy,fly_start,2,free_play
dummy,fly_end,6,action_end_standup
dummy,dead_normal,8,relife
dummy,dead_normal,10,autodestruct)";

Asset<engine::AnimatorController> DummyController() {
  nlohmann::ordered_json file{{"parameters", {{"state", 0}}}, {"start", "standby"}};
#define STATE(constant, code, name) file["states"][name] = nlohmann::ordered_json::object();
#include "battle/fx/AnimatorStates.inc"
#undef STATE
  return std::make_shared<engine::AnimatorController>("dummy", file);
}

Ref<SceneObject> AddGroundBox(const std::string& name, Vec3 center, Vec3 size) {
  const Ref<SceneObject> box = SceneObject::Create(name);
  box->SetLayer(engine::LayerNumber("AStarMap"));
  box->SetPosition(center);
  box->Add<engine::BoxCollider>()->SetSize(size);
  return box;
}

void GiveFullHP(PropertiesVO& property) {
  if (property.BHP.GetValue() <= 0) property.BHP.SetBasicValue(TestField::kHP);
  if (property.HP <= 0) property.HP = property.BHP.GetValue();
}

std::shared_ptr<MonsterVO> DummyRecord() {
  auto record = std::make_shared<MonsterVO>();
  record->ID = 5001;
  record->level = 1;
  record->monsterType = MonsterVO::MONSTER_TYPE_COMMON;
  record->mob_kind = MonsterVO::MONSTER_KIND_COMMON;
  record->beSelected = true;
  record->isNative = true;
  return record;
}

}  // namespace

TestField::TestField(TestFieldOptions options) : world({.seed = options.seed, .offscreen = options.offscreen}) {
  engine::TypeRegistry::Instance().Add<TestUnit>();
  options.tables.emplace("ViewFI", kDummyEvents);
  if (!options.shippedTables) UseTables(std::move(options.tables));
  ConstTable::Instance().campList = {{0, 1, 1}, {1, 0, 1}};
  EntityPool::GetInstance().CreateTable();

  Mirel::Playmode::PlayModeMngr::GetInstance().currPlayMode = std::make_shared<TestBattle>();
  SceneObject::Create("GameApp")->Add<GameApp>();
  SceneObject::Create("MainLayer")->SetTag("MainLayer");
  SceneObject::Create("EffectLayer")->SetTag("EffectLayer");
  // Units cast their rays at exactly the floor height: the ground ends just below it, and walls reach through it.
  AddGroundBox("ground", {0, -0.52f, 0}, {60, 1, 60});
}

Ref<SceneObject> TestField::AddWall(Vec3 center, Vec2 size, const std::string& name) {
  return AddGroundBox(name, {center.x, 1, center.z}, {size.x, 4, size.y});
}

Ref<SceneObject> TestField::MakeFigure(const std::string& name, Vec3 position) {
  const Ref<SceneObject> figure = SceneObject::Create(name);
  figure->SetActive(false);
  figure->SetPosition(position);
  figure->SetEulerAngles({0, 180, 0});  // models face backwards
  figure->Add<engine::CapsuleCollider>();
  figure->Add<engine::Body>()->constraints = ActionMngr::kOnFloor;
  figure->Add<engine::Animator>()->SetController(DummyController());
  figure->Add<AnimatorController>();
  return figure;
}

void TestField::Enter(Entity& unit) const {
  unit.castYY = false;
  unit.canSkipSpawn = !playsSpawn;
  unit.Owner()->SetActive(true);
  EntityPool::GetInstance().AddEntity(&unit);
  if (playsSpawn) return;
  unit.CallSpawn();
  unit.CallSpawnEnd();
}

Ref<TestUnit> TestField::AddUnit(Vec3 position, int groupId) {
  const Ref<SceneObject> figure = MakeFigure("unit", position);
  ParamsInitializer::InitMonsterMoverParmas(*figure->Add<ActionMngr>());
  const Ref<TestUnit> unit = figure->Add<TestUnit>();
  unit->groupId = groupId;
  GiveFullHP(unit->property);
  Enter(*unit);
  return unit;
}

Ref<unit::MonsterEntity> TestField::AddMonster(Vec3 position, int groupId, std::shared_ptr<MonsterVO> record) {
  const Ref<SceneObject> figure = MakeFigure("mob_dummy", position);
  figure->Add<MonsterActionMngr>();
  const Ref<unit::MonsterEntity> monster = figure->Add<unit::MonsterEntity>();
  monster->groupId = groupId;
  monster->monsterVO = record ? std::move(record) : DummyRecord();
  GiveFullHP(monster->monsterVO->property);
  Enter(*monster);
  return monster;
}

Ref<HeroEntity> TestField::AddHero(Vec3 position) {
  GiveFullHP(BattleDataStore::GetInstance().GetHeroVO()->property);
  const Ref<SceneObject> figure = MakeFigure("hero", position);
  figure->Add<HeroActionMngr>();
  const Ref<HeroEntity> hero = figure->Add<HeroEntity>();
  Enter(*hero);
  return hero;
}

void TestField::BeginFight() { Mirel::Level::ZoneState::isAnyZoneInFight() = true; }

bool TestField::StepUntil(const std::function<bool()>& holds, int mostSteps) {
  for (int i = 0; i < mostSteps && !holds(); ++i) Steps(1);
  return holds();
}

}  // namespace Tolvane
