#include "battle/units/ai/BehaviourTree.h"

#include <gmock/gmock.h>

#include "battle/units/ai/AIExt.h"
#include "battle/units/ai/AITreePool.h"
#include "battle/units/ai/Composites.h"
#include "engine/app/World.h"
#include "engine/core/Services.h"
#include "engine/types/TypeRegistry.h"
#include "support/TestLog.h"
#include "support/TestTrees.h"

namespace Tolvane {
namespace {

using engine::Status;

struct Journal {
  std::string text;
};

// Notes its name at each tick, in capitals at the first of a run, and answers by its script: S succeeds, F fails, R
// keeps running, and X returns the tree to its pool. The script's last letter repeats.
struct ScriptedTask : engine::ActionTask {
  void OnExecute() override { isFirst = true; }
  void OnUpdate() override {
    engine::Services::Get<Journal>().text += std::exchange(isFirst, false) ? std::toupper(name[0]) : name[0];
    const char answer = script[std::min(ticks, script.size() - 1)];
    if (answer == 'X') static_cast<BehaviourTree*>(owner)->rootGraph().OnReturn();
    ++ticks;
    if (answer != 'R') EndAction(answer != 'F');
  }
  void ResetOnStop() override { ticks = 0; }
  static void Describe(engine::TypeInfo<ScriptedTask>& type) { FIELDS(name, script); }

  std::string name, script;
  size_t ticks = 0;
  bool isFirst = false;
};

std::string Leaf(int id, char name, const char* script, bool isProtected = false) {
  return fmt::format(R"(, {{"id": {}, "type": "ActionNode", "enableProtect": {},
                            "task": {{"type": "ScriptedTask", "name": "{}", "script": "{}"}}}})",
                     id, isProtected, name, script);
}

class BehaviourTreeTest : public testing::Test {
 protected:
  BehaviourTreeTest() { engine::TypeRegistry::Instance().Add<ScriptedTask>("Tolvane.ScriptedTask"); }

  // What ran in each tick, with "+" or "-" where the root succeeded or failed.
  std::string Run(const std::shared_ptr<BehaviourTree>& tree, int ticks) {
    std::string& journal = engine::Services::Get<Journal>().text;
    journal.clear();
    for (int i = 0; i < ticks; ++i) {
      if (i > 0) journal += ' ';
      if (tree->IsRunning() || i > 0)
        world_.Steps(1);
      else
        AIExt{.bt = tree.get(), .path = "test"}.StartBehaviorTree(SceneObject::Create("monster"));
      if (tree->rootStatus() == Status::Success) journal += '+';
      if (tree->rootStatus() == Status::Failure) journal += '-';
    }
    return journal;
  }

  static void Nest(const std::shared_ptr<BehaviourTree>& tree, int id, std::shared_ptr<BehaviourTree> inner) {
    static_cast<SubTree*>(tree->Find(id))->subTree = std::move(inner);
  }

  engine::World world_;
  engine::TestLog log_;
};

TEST_F(BehaviourTreeTest, CompositesRunTheirChildrenByTheirRules) {
  const struct {
    const char *root, *a, *b, *journal;
  } cases[] = {
      {R"("Sequencer2")", "S", "RRS", "AB b b+ AB+"},
      {R"("Sequencer2", "dynamic": true)", "S", "RRS", "AB Ab Ab+ AB+"},
      {R"("Sequencer2", "dynamic": true)", "SRS", "R", "AB A aB Ab"},
      {R"("Sequencer2", "dynamic": true)", "SFS", "R", "AB A- AB Ab"},
      {R"("Parallel2")", "S", "RRS", "AB b b+ AB+"},
      {R"("Parallel2")", "RF", "R", "AB ab- AB- AB-"},
      {R"("Parallel2", "dynamic": true)", "S", "RRS", "AB Ab Ab+ AB+"},
      {R"("Parallel2", "policy": "FirstSuccess")", "F", "RF", "AB b- AB- AB-"},
      {R"("Parallel2", "policy": "FirstSuccess")", "R", "RS", "AB ab+ AB+ AB+"},
      {R"("Parallel2", "policy": "FirstSuccessOrFailure")", "RFR", "RSS", "AB ab- AB+ AB+"},
  };
  for (const auto& each : cases) {
    const auto tree = TreeOf(fmt::format(R"({{"id": 1, "type": {}, "out": [2, 3]}})", each.root) +
                             Leaf(2, 'a', each.a) + Leaf(3, 'b', each.b));
    EXPECT_EQ(Run(tree, 4), each.journal) << each.root;
    tree->Stop();
  }
}

TEST_F(BehaviourTreeTest, ARandomSequencerShufflesForEachRun) {
  const auto tree = TreeOf(R"({"id": 1, "type": "Sequencer2", "random": true, "out": [2, 3, 4]})" + Leaf(2, 'a', "S") +
                           Leaf(3, 'b', "S") + Leaf(4, 'c', "S"));
  const std::string journal = Run(tree, 60);
  for (const char* order : {"ABC", "ACB", "BAC", "BCA", "CAB", "CBA"}) EXPECT_THAT(journal, testing::HasSubstr(order));
}

TEST_F(BehaviourTreeTest, AProtectedLeafInASubTreeHoldsBackAllOtherBranches) {
  const auto tree = TreeOf(R"({"id": 1, "type": "Parallel2", "out": [2, 3, 4]}, {"id": 3, "type": "SubTree"})" +
                           Leaf(2, 'a', "R") + Leaf(4, 'z', "R"));
  Nest(tree, 3,
       TreeOf(R"({"id": 1, "type": "Sequencer2", "dynamic": true, "out": [2, 3]})" + Leaf(2, 'g', "S") +
              Leaf(3, 'p', "RRS", true)));
  EXPECT_EQ(Run(tree, 4), "AGP p pZ az");
  EXPECT_FALSE(tree->isTreeInProtect());
}

TEST_F(BehaviourTreeTest, AProtectedCompositeHoldsItsOwnChildrenBack) {
  EXPECT_EQ(Run(TreeOf(R"({"id": 1, "type": "Sequencer", "enableProtect": true, "out": [2]})" + Leaf(2, 'a', "S")), 2),
            " ");
}

TEST_F(BehaviourTreeTest, AProtectedLeafThatIsResetLetsTheTreeGoOn) {
  const auto tree = TreeOf(R"({"id": 1, "type": "Parallel2", "out": [2, 3]},
                              {"id": 3, "type": "Sequencer", "out": [4, 5]})" +
                           Leaf(2, 'a', "FR") + Leaf(4, 'g', "S") + Leaf(5, 'p', "R", true));
  EXPECT_EQ(Run(tree, 3), "AGP- AGP p");
}

TEST_F(BehaviourTreeTest, AResetWaitsForTheProtectSection) {
  const auto tree = TreeOf(R"({"id": 1, "type": "Parallel2", "out": [2, 3, 4]},
                              {"id": 3, "type": "ActionNode", "task": {"type": "ResetNode"}})" +
                           Leaf(2, 'a', "R") + Leaf(4, 'p', "RRSR", true));
  EXPECT_EQ(Run(tree, 4), "AP p p AP");
}

TEST_F(BehaviourTreeTest, IntervalAndRepeat) {
  const auto tree = TreeOf(R"({"id": 1, "type": "Sequencer", "out": [2]})" + Leaf(2, 'a', "RRS"));
  tree->updateInterval = 0.05f;
  tree->repeat = false;
  world_.Steps(1);
  EXPECT_EQ(Run(tree, 5), "A  a  a+");
  EXPECT_FALSE(tree->IsRunning());
}

TEST_F(BehaviourTreeTest, AReturnedTreeBehavesLikeANewOne) {
  const auto source =
      TreeOf(R"({"id": 1, "type": "Parallel2", "out": [2, 3]}, {"id": 3, "type": "SubTree"})" + Leaf(2, 'a', "R"),
             R"({"anger": 0.0})");
  Nest(source, 3,
       TreeOf(R"({"id": 1, "type": "Sequencer2", "out": [2, 3, 4]},
                 {"id": 2, "type": "ActionNode", "task": {"type": "TimeNode", "randomMin": 0.05, "randomMax": 0.05}})" +
              Leaf(3, 'g', "S") + Leaf(4, 'p', "RRRS", true)));
  world_.Steps(1);
  const auto tree = source->Preload();
  const std::string firstLife = Run(tree, 4);
  EXPECT_EQ(firstLife, "A a aGP p");

  tree->Board().Set("anger", 5.0f);
  tree->MarkTreeNeedReset();
  tree->OnReturn();
  EXPECT_EQ(*tree->Board().Find<float>("anger"), 0);
  EXPECT_EQ(Run(tree, 4), firstLife);
}

TEST_F(BehaviourTreeTest, ATreeThatIsReturnedInItsOwnTickStopsThere) {
  const auto tree =
      TreeOf(R"({"id": 1, "type": "Parallel2", "out": [2, 3]})" + Leaf(2, 'a', "RXS") + Leaf(3, 'b', "R"));
  EXPECT_THAT(Run(tree, 2), testing::StartsWith("AB a"));
  EXPECT_THAT(engine::Services::Get<Journal>().text, testing::Not(testing::HasSubstr("ab")));
  EXPECT_EQ(Run(tree, 1), "AB");
}

TEST_F(BehaviourTreeTest, BrokenTreesFailInsteadOfHanging) {
  const auto endless = TreeOf(R"({"id": 1, "type": "SubTree"})");
  EXPECT_EQ(Run(endless->Preload(), 1), "-") << "it names no tree";
  Nest(endless, 1, endless);
  EXPECT_EQ(Run(endless->Preload(), 1), "-");
  Nest(endless, 1, nullptr);

  const auto circle = TreeOf(R"({"id": 1, "type": "Sequencer", "out": [2, 1]})" + Leaf(2, 'p', "S", true));
  Run(circle, 1);
  EXPECT_EQ(log_.Count("its links lead back to it"), 1);
  EXPECT_THAT(static_cast<BTNode*>(circle->prime)->GetAllChildNodesRecursively(true), testing::SizeIs(2));
}

TEST_F(BehaviourTreeTest, EventsReachTheConditionsOfSubTrees) {
  const auto tree = TreeOf(R"({"id": 1, "type": "SubTree"})");
  Nest(tree, 1, TreeOf(R"({"id": 1, "type": "ConditionNode", "task": {"type": "HitEventNode"}})"));
  EXPECT_EQ(Run(tree, 1), "-");
  tree->SendEvent("heal");
  EXPECT_EQ(Run(tree, 1), "-");
  tree->SendEvent("HIT");
  EXPECT_EQ(Run(tree, 2), "+ -");
}

TEST_F(BehaviourTreeTest, ToolsListAndAddNodes) {
  const auto tree = TreeOf(R"({"id": 1, "type": "Sequencer2", "out": [2]})" + Leaf(2, 'a', "S"));
  auto& root = static_cast<BTNode&>(*tree->prime);
  Parallel2* branch = root.AddChild<Parallel2>(0);
  SubTree* leaf = branch->AddChild<SubTree>();
  EXPECT_FALSE(leaf->AddChild<SubTree>());
  EXPECT_THAT(root.GetAllChildNodesRecursively(false), testing::ElementsAre(branch, leaf, tree->Find(2)));
  EXPECT_EQ(root.GetAllChildNodesWithDepthRecursively(true, 1).at(leaf), 3);
}

TEST_F(BehaviourTreeTest, TheCommandSlotLetsACastFinish) {
  using enum AITreePool::AITreeType;
  const Ref<SceneObject> monster = SceneObject::Create("monster");
  AITreePool::AITreePoolData& slot = *AITreePool::instance().Item(monster);
  std::vector<bool> heard;
  slot.addListener(moveToTarget, [](bool) { ADD_FAILURE() << "the newest listener wins"; });
  slot.addListener(moveToTarget, [&](bool success) { heard.push_back(success); });

  EXPECT_TRUE(slot.done(releaseSkill));
  EXPECT_FALSE(slot.done(moveToPosition) || slot.done(releaseSkill));
  slot.finished(releaseSkill, true);
  EXPECT_TRUE(slot.done(moveToPosition));

  slot.finished(moveToTarget, true);
  slot.finished(moveToTarget, false);
  EXPECT_THAT(heard, testing::ElementsAre(false));
  EXPECT_EQ(slot.type(), moveToPosition);

  engine::Destroy(monster);
  EXPECT_FALSE(AITreePool::instance().Item(monster));
}

}  // namespace
}  // namespace Tolvane
