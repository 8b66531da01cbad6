#include <gmock/gmock.h>

#include "battle/buffs/BuffUtil.h"
#include "battle/skills/Skill.h"
#include "battle/skills/StateVO.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/ai/BehaviorUtil.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/MonsterVO.h"
#include "core/GuideEvents.h"
#include "support/TestCasts.h"
#include "support/TestCombat.h"
#include "support/TestField.h"
#include "support/TestLog.h"
#include "support/TestTrees.h"

namespace Tolvane {
namespace {

using enum engine::Status;
using enum AITreePool::AITreeType;

constexpr int64_t kSlowSkill = 11, kPassiveSkill = 12, kBuff = 41;

// The monster stands at the origin; its target stands at (0, 0, 8).
class AINodesTest : public testing::Test {
 protected:
  AINodesTest() {
    TestCombat::StoreRows(R"(
      BehaviorTreeArgumentInfos { ID: 21 Name: "none" Argument0: 11 Argument1: 12 Argument2: 999 Argument3: 2020210403
        Argument4: 41 Argument11: 3 Argument21: 250 Argument22: 400 Argument35: 250 Argument40: -7 }
      BuffInfos { ID: 41 BuffType: 1 Level: 1 StackType: 1 MaxStack: 1 AddCondition: 65535 })");
    TestCasts::AddSkill(kSlowSkill, 0.5f);
    TestCasts::AddSkill(kPassiveSkill, 0, SkillProperty::TYPE_PASSIVE);
    monster_->monsterVO->behaviorTreeID = 21;
    monster_->currentTarget = target_;
    casts_.Watch(*monster_);
    field_.Steps(1);
  }

  // A tree of one task, which is ticked by hand.
  BehaviourTree& Plant(const std::string& task, const char* node = "ActionNode") {
    tree_ = TreeOf(fmt::format(R"({{"id": 1, "type": "{}", "task": {{{}}}}})", node, task), R"({"x": 0.0})");
    tree_->Start(monster_->Owner(), nullptr, false);
    return *tree_;
  }
  engine::Status Tick() { return tree_->Tick(tree_->Agent(), tree_->Board()); }
  engine::Status Do(const std::string& task) {
    Plant(task);
    return Tick();
  }
  bool Holds(const std::string& task) {
    Plant(task, "ConditionNode");
    return Tick() == Success;
  }
  // One tick and one step at a time; returns the ticks until the task ended, or `most`.
  int TicksToEnd(int most = 200) {
    for (int ticks = 1; ticks < most; ++ticks) {
      if (Tick() != Running) return ticks;
      field_.Steps(1);
    }
    return most;
  }
  template <class T = float>
  T Variable(const char* name = "x") const {
    return *tree_->Board().Find<T>(name);
  }
  AITreePool::AITreePoolData& Slot() const { return *AITreePool::instance().Item(monster_->Owner()); }
  float DistanceToTarget() const { return glm::distance(monster_->feetPosition(), target_->feetPosition()); }

  TestField field_;
  TestCasts casts_;
  engine::TestLog log_;
  Ref<unit::MonsterEntity> monster_ = field_.AddMonster({0, 0, 0});
  Ref<TestUnit> target_ = field_.AddUnit({0, 0, 8});
  std::shared_ptr<BehaviourTree> tree_;
};

TEST_F(AINodesTest, TreeArgumentsAreReadByName) {
  const std::tuple<const char*, int64_t, float> cases[] = {
      {"argument0", 11, 11},  {"argument21", 2, 2.5f}, {"argument35", 2, 250}, {"argument40", -7, -7},
      {"argument41", -1, -1}, {"argument01", -1, -1},  {"argument", -1, -1},   {"argument-1", -1, -1}};
  for (const auto& [name, whole, number] : cases) {
    EXPECT_EQ(BehaviorUtil::GetBehaviorTreeArg(monster_, name), whole) << name;
    EXPECT_EQ(BehaviorUtil::GetBehaviorTreeArgFloat(monster_, name), number) << name;
  }
  EXPECT_EQ(BehaviorUtil::GetBehaviorTreeArg(target_, "argument0"), -1);
}

TEST_F(AINodesTest, ACastEndsAsItsSkillDoes) {
  Plant(R"("type": "SkillCastingNode", "SkillIDStr": "argument0", "isSkillCating": {"var": "casting"})");
  EXPECT_EQ(Tick(), Running);
  EXPECT_TRUE(Variable<bool>("casting") && Slot().type() == releaseSkill);
  EXPECT_NEAR(TicksToEnd(), 17, 2);
  EXPECT_TRUE(tree_->rootStatus() == Success && !Variable<bool>("casting"));

  Tick();
  field_.Steps(3);
  monster_->ExecBreakSkill();
  EXPECT_EQ(Tick(), Failure);
  EXPECT_EQ(Slot().type(), Null);
}

TEST_F(AINodesTest, ACastThatCannotStartAlsoFailsTheNextRun) {
  Plant(R"("type": "SkillCastingNode", "SkillIDStr": "argument2")");
  EXPECT_EQ(Tick(), Failure);
  TestCasts::AddSkill(999, 1);
  EXPECT_EQ(Tick(), Failure);
  EXPECT_EQ(Tick(), Running);
}

TEST_F(AINodesTest, OneSkillWaitsInsteadOfFailing) {
  Plant(R"("type": "SkillCastingNode", "SkillIDStr": "argument3")");
  EXPECT_EQ(TicksToEnd(10), 10);
}

TEST_F(AINodesTest, APassiveSkillLeavesTheSlotFree) {
  Plant(R"("type": "SkillCastingNode", "SkillIDStr": "argument1")");
  for (int i = 0; i < 2; ++i) EXPECT_LT(TicksToEnd(), 5);
  EXPECT_EQ(casts_[kPassiveSkill], 2);
  EXPECT_EQ(Slot().type(), Null);
}

TEST_F(AINodesTest, APooledTreesNodesServeOnlyTheirNewMonster) {
  Plant(R"("type": "SkillCastingNode", "SkillIDStr": "argument2")");
  EXPECT_EQ(Tick(), Failure);
  tree_->OnReturn();
  Slot().finished(releaseSkill, false);  // late news of its first monster

  TestCasts::AddSkill(999, 1);
  const Ref<unit::MonsterEntity> next = field_.AddMonster({5, 0, 0});
  next->monsterVO->behaviorTreeID = 21;
  tree_->Start(next->Owner(), nullptr, false);
  EXPECT_EQ(Tick(), Running);
  EXPECT_TRUE(next->activeSkill && !monster_->activeSkill);
}

TEST_F(AINodesTest, MovesRunUntilTheTreeLeavesThem) {
  const std::pair<const char*, float> cases[] = {
      {R"("moveType": "nearPosition", "distance": 3)", 4},
      {R"("moveType": "target")", 1.5f},
      {R"("moveType": "potition", "targetPosition": [0, 0, 2])", 6},
  };
  for (const auto& [fields, distance] : cases) {
    Plant(std::string(R"("type": "MoveNode", "target": {"type": 1}, )") + fields);
    EXPECT_EQ(TicksToEnd(90), 90);
    EXPECT_NEAR(DistanceToTarget(), distance, 0.3) << fields;
  }
  Do(R"("type": "MoveNode", "target": {"type": 1})");
  EXPECT_EQ(Do(R"("type": "InterruptNode")"), Success);
  EXPECT_FALSE(monster_->isAITree(moveToTarget));
}

TEST_F(AINodesTest, MovesFailWithoutAUnitToGoToAndDuringACast) {
  monster_->Owner()->SetName("810 #1");
  EXPECT_EQ(Do(R"("type": "MoveNode", "target": {"type": 101})"), Failure);
  EXPECT_EQ(Do(R"("type": "MoveNode", "target": {"type": 3})"), Failure);
  EXPECT_EQ(Do(R"("type": "FreeWalkNode")"), Success);
  EXPECT_TRUE(monster_->isAITree(moveToRandom));

  Slot().done(releaseSkill);
  EXPECT_EQ(Do(R"("type": "MoveNode", "target": {"type": 1})"), Failure);
  EXPECT_EQ(Do(R"("type": "FreeWalkNode")"), Failure);
  EXPECT_EQ(log_.Count("<b>Node Trace</b>: MoveNode|test>1::Node config error !!!"), 1);
}

TEST_F(AINodesTest, TheHerosSummonsMoveOnlyToTheHero) {
  monster_->SetMaster(field_.AddHero({0, 0, -8}));
  EXPECT_EQ(Do(R"("type": "MoveNode", "target": {"type": 1})"), Failure);
  monster_->monsterVO->isFollowMaster = true;
  TicksToEnd(60);
  EXPECT_LT(monster_->feetPosition().z, -5);
}

TEST_F(AINodesTest, ARangedUnitSwingsToBothSidesOfItsTarget) {
  Plant(R"("type": "FreeWalkLongRangeNode", "RRMin": "argument22", "RRMax": "argument22", "timeMax": 3)");
  TicksToEnd(90);
  EXPECT_NEAR(DistanceToTarget(), 4, 0.3);
  EXPECT_NEAR(monster_->feetPosition().x, -2.8, 0.5);
  TicksToEnd(100);
  EXPECT_NEAR(DistanceToTarget(), 4, 0.3);
  EXPECT_NEAR(monster_->feetPosition().x, 0, 0.9);
}

TEST_F(AINodesTest, ARangedUnitWalksOnAfterAnotherNodesCommand) {
  Plant(R"("type": "FreeWalkLongRangeNode", "RRMin": "argument22", "RRMax": "argument22", "timeMax": 1)");
  TicksToEnd(5);
  Slot().done(moveToTarget);
  monster_->execAITree(moveToTarget, target_, 0, 7);
  TicksToEnd(90);
  EXPECT_NEAR(DistanceToTarget(), 4, 0.3);
}

TEST_F(AINodesTest, TimersAndCounters) {
  Plant(R"("type": "AccuTimeNode", "value1": {"val": 2.5}, "value2": {"val": 2.5}, "veriable": {"var": "x"})");
  TicksToEnd(31);
  tree_->ResetTree();
  EXPECT_NEAR(TicksToEnd(), 31, 1) << "2 s over both runs";
  EXPECT_NEAR(Variable(), 2, 0.05);

  Plant(R"("type": "TimeNode", "randomMin": 1, "randomMax": 1)");
  EXPECT_NEAR(TicksToEnd(), 31, 1);
  EXPECT_EQ(TicksToEnd(), 1);

  Plant(R"("type": "AccuCountNode", "maxCountStr": "argument11")");
  for (const engine::Status status : {Failure, Failure, Success, Failure}) EXPECT_EQ(Tick(), status);

  Plant(R"("type": "Client", "evt": "hit")");
  EXPECT_EQ(TicksToEnd(), 100);
}

TEST_F(AINodesTest, ValuesGoToTheBlackboard) {
  const std::pair<const char*, float> cases[] = {
      {"TYPE_ADD", 1002.5f}, {"TYPE_MINUS", 997.5f}, {"TYPE_MUTIPLY", 2500}, {"TYPE_DEVIDE", 400}};
  for (const auto& [operation, result] : cases) {
    Do(fmt::format(R"("type": "CaluValueNode", "conditionType": "{}", "targetBackgroundField": {{"var": "x"}},
                      "value1": {{"valueType": "TYPE_TARGET", "target": {{"type": 1}}, "valueIndex": 99}},
                      "value2": {{"valueType": "TYPE_TABLE", "tableArgName": "argument21"}})",
                   operation));
    EXPECT_EQ(Variable(), result) << operation;
  }
  EXPECT_EQ(Do(R"("type": "CaluValueNode", "value1": {"valueType": "TYPE_TABLE"})"), Failure);

  Do(R"("type": "BlackboardVariableQueueNode", "value": {"val": 7}, "blackBoardAtrr1": {"var": "x"})");
  EXPECT_EQ(Variable(), 7);
  Do(R"("type": "CaluDistanceNode", "veriable": {"var": "x"})");
  EXPECT_FLOAT_EQ(Variable(), 800);
}

TEST_F(AINodesTest, Comparisons) {
  const std::pair<const char*, std::string> cases[] = {// for 1, 2, 3 and -1 against 2
                                                       {"TYPE_EQUALS", ".+.."},
                                                       {"TYPE_MORE_THAN", "..+."},
                                                       {"TYPE_MORE_AND_EQUALS_THAN", ".++."},
                                                       {"TYPE_LESS_THAN", "+..."},
                                                       {"TYPE_LESS_AND_EQUALS_THAN", "++.."},
                                                       {"TYPE_NOR", "+.+."}};
  for (const auto& [comparison, expected] : cases) {
    std::string results;
    for (const int value : {1, 2, 3, -1}) {
      const std::string task = fmt::format(
          R"("type": "CompareValueNode", "conditionType": "{}", "value1": {{"val": {}}}, "value2": {{"val": 2}})",
          comparison, value);
      results += Holds(task) ? '+' : '.';
    }
    EXPECT_EQ(results, expected) << comparison;
  }
}

TEST_F(AINodesTest, StatesOfTheTargetAndOfItsOwnUnit) {
  const auto holds = [&](const char* fields) {
    return Holds(std::string(R"("type": "CompareNonValueNode", "target": {"type": 1}, )") + fields);
  };
  const char* checks[] = {
      R"("checkStautsType": 1, "controllStatus": 3, "controllStatusExist": true)",
      R"("checkStautsType": 2, "otherStatus": 16, "otherStatusExist": true)",
      R"("checkStautsType": 3, "buffID": "41")",
      R"("checkStautsType": 5)",
  };
  const std::string isCasting =
      R"("type": "CompareBehaviorStatus", "target": {"type": 2}, "commandType": 5, "isSame": true)";
  for (const char* check : checks) EXPECT_FALSE(holds(check)) << check;
  EXPECT_FALSE(Holds(isCasting));

  target_->stateMngr.stateMngrOOC.addState(CLStateOOC::silence);
  monster_->GetState().isStunImmue = 1;
  Do(R"("type": "BuffOprNode", "target": {"type": 2}, "buffID": "41")");
  Do(R"("type": "SkillCastingNode", "SkillIDStr": "argument0")");
  field_.Steps(2);
  for (const char* check : checks) EXPECT_TRUE(holds(check)) << check;
  EXPECT_TRUE(Holds(isCasting));
  EXPECT_FALSE(holds(R"("checkStautsType": 3, "buffID": "many")"));
  EXPECT_FALSE(holds(R"("checkStautsType": 4)"));
}

TEST_F(AINodesTest, BuffsAttributesAndHatredAreChanged) {
  const auto hasLayers = [&](const char* layers) {
    return Holds(fmt::format(R"("type": "CheckBuffNode", "BuffIDStr": "argument4", "BuffLayerStr": "{}")", layers));
  };
  EXPECT_TRUE(hasLayers("0") && !hasLayers(""));
  EXPECT_EQ(Do(R"("type": "BuffOprNode", "target": {"type": 2}, "buffID": "x")"), Failure);
  Do(R"("type": "BuffOprNode", "target": {"type": 2}, "buffID": "41")");
  field_.Steps(1);
  EXPECT_TRUE(hasLayers("1") && hasLayers("") && !hasLayers("0"));
  Do(R"("type": "BuffOprNode", "opration": 2, "target": {"type": 2}, "buffID": "41")");
  EXPECT_FALSE(monster_->ContainsBuff(kBuff));

  for (const auto& [operation, hp] : {std::pair(1, 40), {2, 80}, {3, 40}}) {
    Do(fmt::format(R"("type": "ModifyPropertyNode", "opration": {}, "target": {{"type": 1}}, "valueIndex": 99,
                      "attrValue": 40)",
                   operation));
    EXPECT_EQ(target_->property.HP, hp);
  }

  const Ref<Entity> hero = field_.AddHero({9, 0, 0});
  EXPECT_EQ(Do(R"("type": "RandomSelectEntityNode", "target": {"type": 7}, "hatred": 100)"), Success);
  EXPECT_EQ(monster_->currentTarget, hero);
}

TEST_F(AINodesTest, BranchesFlagsAndLessons) {
  EXPECT_EQ(Do(R"("type": "RandomNode", "randomValue": 0)"), Success);
  EXPECT_EQ(Do(R"("type": "RandomNode", "randomValue": 1)"), Failure);
  EXPECT_EQ(Do(R"("type": "IsInBattleNode")"), Failure);
  EXPECT_EQ(Do(R"("type": "IsInBattleNode", "Notinbattle": true)"), Success);
  EXPECT_EQ(Do(R"("type": "ConsoleNode")"), Success);

  Do(R"("type": "ProtectBeginNode", "isProtected": {"var": "guard"})");
  EXPECT_TRUE(Variable<bool>("guard"));
  Plant(R"("type": "ProtectEndNode", "isProtected": {"var": "guard"})").Board().Set("guard", true);
  EXPECT_EQ(Tick(), Success);
  EXPECT_FALSE(Variable<bool>("guard"));

  int calls = 0;
  using Call = Mirel::Guide::Event::CombatUnitCallEvent;
  Framework::Event::EventEngine::NewListener_UIGuide<Call>([&](const Call&) { ++calls; });
  Do(R"("type": "GetNextNode")");
  EXPECT_EQ(calls, 1);
}

TEST_F(AINodesTest, TasksFailOnAnObjectThatIsNoUnit) {
  for (const std::string task :
       {"SkillCastingNode", "MoveNode", "FreeWalkLongRangeNode", "FreeWalkNode", "InterruptNode", "AccuTimeNode",
        "CaluValueNode", "BlackboardVariableNode", "BuffOprNode"}) {
    Plant(fmt::format(R"("type": "{}")", task)).Bind(SceneObject::Create("stone"), nullptr);
    EXPECT_EQ(Tick(), Failure) << task;
  }
}

}  // namespace
}  // namespace Tolvane
