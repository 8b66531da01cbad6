#include "engine/graph/Graph.h"

#include <gtest/gtest.h>

#include "../Heard.h"
#include "engine/content/AssetScope.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/graph/BasicNodes.h"
#include "engine/graph/GraphFile.h"
#include "engine/graph/Param.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

// A small behaviour tree: runs from its first node until that ends.
struct Tree : Graph {
  bool repeat = false;
  int updates = 0;
  void OnStarted() override { heard.push_back("started"); }
  void OnUpdate() override {
    ++updates;
    if (first->status != Status::Running) first->Reset();
    Status status = first->Execute(Agent(), Board());
    if (status != Status::Running && !repeat) Stop(status == Status::Success);
  }
  void OnStopped(bool success) override { heard.push_back(success ? "stopped well" : "stopped"); }
  static void Describe(TypeInfo<Tree>& type) { FIELDS(repeat); }
};
struct TreeNode : Node {
  int MaxIn() const override { return 1; }
  void OnGraphStarted() override { heard.push_back("node " + std::to_string(id)); }
};

// Ends after so many updates.
struct Work : ActionTask {
  std::string mark;
  Param<int> updates{1};
  Param<float> total;
  bool fails = false;
  int left = 0;
  void OnExecute() override {
    heard.push_back(mark);
    left = updates.Get(*board);
  }
  void OnUpdate() override {
    total.Set(*board, total.Get(*board) + 1);
    if (--left <= 0) EndAction(!fails);
  }
  void OnStop() override { heard.push_back(mark + " end"); }
  static void Describe(TypeInfo<Work>& type) { FIELDS(mark, updates, total, fails); }
};
struct WorkList : ActionTask {
  std::vector<std::unique_ptr<ActionTask>> parts;
  static void Describe(TypeInfo<WorkList>& type) { FIELDS(parts); }
};

struct Graphs : testing::Test {
  Graphs() {
    heard.clear();
    auto& types = TypeRegistry::Instance();
    types.Add<Graph>("Graph");
    types.Add<Node>("Graph.Node");
    types.Add<Task>("Graph.Task");
    types.Add<EventCondition>("Graph.EventCondition");
    types.Add<Tree>("Test.Tree");
    types.Add<ActionNode<TreeNode>>("Test.Tree.ActionNode");
    types.Add<ConditionNode<TreeNode>>("Test.Tree.ConditionNode");
    types.Add<Selector<TreeNode>>("Test.Tree.Selector");
    types.Add<Sequencer<TreeNode>>("Test.Tree.Sequencer");
    types.Add<Repeater<TreeNode>>("Test.Tree.Repeater");
    types.Add<Inverter<TreeNode>>("Test.Tree.Inverter");
    types.Add<Work>("Test.Work");
    types.Add<WorkList>("Test.WorkList");
  }
  ~Graphs() override { Services::Reset(); }

  static std::shared_ptr<Tree> Read(const std::string& parts) {
    AssetScope scope("ai/wolf.graph.json");
    AssetSource file;
    file.name = "wolf";
    file.bytes = R"({"graph": "Tree", "prime": 1, )" + parts + "}";
    return std::static_pointer_cast<Tree>(ReadGraph(file));
  }
  static void Update(int times = 1) {
    while (times-- > 0) Graph::UpdateRunning();
  }
};

constexpr const char* kThreeInARow = R"("board": {"long": 3, "count": 0.0}, "nodes": [
  {"id": 1, "type": "Sequencer", "out": [2, 3, 4]},
  {"id": 2, "type": "ActionNode", "task": {"type": "Work", "mark": "a"}},
  {"id": 3, "type": "ActionNode", "task": {"type": "Work", "mark": "b"}},
  {"id": 4, "type": "ActionNode", "name": "last",
   "task": {"type": "Work", "mark": "c", "updates": {"var": "long"}, "total": {"var": "count"}}}])";

TEST_F(Graphs, ASequenceGoesOnWhereItWaits) {
  auto tree = Read(kThreeInARow);
  ASSERT_TRUE(tree);
  EXPECT_EQ(tree->Name(), "wolf");
  EXPECT_EQ(tree->Find(4)->name, "last");
  Heard ends;
  EXPECT_TRUE(tree->Start({}, nullptr, true, [&](bool success) { ends.push_back(success ? "well" : "badly"); }));
  EXPECT_EQ(heard, (Heard{"started", "node 1", "node 2", "node 3", "node 4", "a", "a end", "b", "b end", "c"}));
  heard.clear();
  Update();
  EXPECT_TRUE(heard.empty());
  Update(2);
  EXPECT_EQ(heard, (Heard{"c end", "stopped well"}));
  EXPECT_EQ(ends, Heard{"well"});
  EXPECT_EQ(*tree->Board().Find<float>("count"), 3);
  tree->Stop();
  EXPECT_EQ(ends.size(), 1u);
}

struct Again : Tree {  // starts once more as soon as it has stopped
  void OnStopped(bool success) override {
    if (updates == 1) Start({}, nullptr, false, [](bool) { heard.push_back("second end"); });
  }
};

TEST_F(Graphs, AStartInsideTheStopHasAnEndOfItsOwn) {
  Again again;
  TreeNode node;
  again.prime = &node;
  again.Start({}, nullptr, false, [](bool) { heard.push_back("first end"); });
  again.updates = 1;
  again.Stop();
  EXPECT_EQ(heard, (Heard{"started", "started", "first end"}));
}

TEST_F(Graphs, CopiesShareNothing) {
  auto first = Read(kThreeInARow);
  auto second = std::static_pointer_cast<Tree>(first->Clone());
  ASSERT_TRUE(second);
  first->Start({}, nullptr);
  Update(2);
  EXPECT_EQ(*second->Board().Find<float>("count"), 0);
  EXPECT_EQ(second->Find(4)->status, Status::Resting);
  second->Board().Set("long", 1);
  second->Start({}, nullptr);
  EXPECT_FALSE(second->IsRunning());
  EXPECT_EQ(*second->Board().Find<float>("count"), 1);
  EXPECT_EQ(*first->Board().Find<float>("count"), 3);
}

TEST_F(Graphs, CompositesPassOverWhatIsDisabled) {
  auto tree = Read(R"("data": {"repeat": true}, "nodes": [
    {"id": 1, "type": "Selector", "out": [2, 3, 4, 5]},
    {"id": 2, "type": "ActionNode", "task": {"type": "Work", "mark": "off", "enabled": false}},
    {"id": 3, "type": "Inverter", "out": [6]},
    {"id": 4, "type": "ActionNode", "task": {"type": "Work", "mark": "cut"}},
    {"id": 5, "type": "Repeater", "out": [7]},
    {"id": 6, "type": "ActionNode", "task": {"type": "Work", "mark": "inverted"}},
    {"id": 7, "type": "ActionNode", "task": {"type": "Work", "mark": "again"}}])");
  tree->Find(4)->in[0]->disabled = true;
  tree->Start({}, nullptr);
  auto isWork = [](const std::string& each) { return each.find(' ') != each.npos || each == "started"; };
  Update(2);
  std::erase_if(heard, isWork);
  EXPECT_EQ(heard, (Heard{"inverted", "again", "again", "again"}));
  EXPECT_EQ(tree->Find(2)->status, Status::Optional);
  EXPECT_EQ(tree->prime->status, Status::Running);
}

TEST_F(Graphs, RunWithoutWhatCannotBeRead) {
  Heard log;
  Log::Lines() += [&](const LogLine& line) { log.push_back(line.text); };
  auto tree = Read(R"("nodes": [
    {"id": 1, "type": "Sequencer", "out": [2, 3, 4, 9]},
    {"id": 2, "type": "ActionNode", "task": {"type": "NoSuchTask"}},
    {"id": 3, "type": "NoSuchNode"},
    {"id": 4, "type": "ActionNode", "colour": 3, "task": {"type": "Work", "mark": "rest"}}])");
  auto told = [&](std::string_view place, std::string_view what) {
    return std::ranges::count_if(log, [&](const std::string& line) {
      return line.starts_with("ai/wolf.graph.json: " + std::string(place)) && line.find(what) != line.npos;
    });
  };
  EXPECT_EQ(told("node 2.task", "NoSuchTask"), 1);
  EXPECT_EQ(told("node 3", "unknown"), 1);
  EXPECT_EQ(told("node 4.colour", ""), 1);
  EXPECT_EQ(told("node 1", "no node 9"), 1);
  tree->Start({}, nullptr);
  EXPECT_EQ(heard.back(), "stopped well");
  EXPECT_EQ(heard[heard.size() - 2], "rest end");

  AssetSource file;
  file.bytes = R"({"graph": "Work"})";
  EXPECT_THROW(ReadGraph(file), std::exception);
  file.bytes = "{";
  EXPECT_THROW(ReadGraph(file), std::exception);
}

TEST_F(Graphs, ALinkThatLeadsBackToItselfFails) {
  auto tree =
      Read(R"("nodes": [{"id": 1, "type": "Sequencer", "out": [2]}, {"id": 2, "type": "Inverter", "out": [1]}])");
  tree->Start({}, nullptr);
  EXPECT_EQ(heard.back(), "stopped");
}

TEST_F(Graphs, StartOnceAndGoOnAfterAPause) {
  auto tree = Read(kThreeInARow);
  int ends = 0;
  auto count = [&](bool) { ++ends; };
  EXPECT_TRUE(tree->Start({}, nullptr, true, count, 4));
  EXPECT_EQ(tree->first, tree->Find(4));
  EXPECT_FALSE(tree->Start({}, nullptr, true, count));
  EXPECT_EQ(Graph::Running(), std::vector<Graph*>{tree.get()});
  tree->Pause();
  Update(9);
  EXPECT_TRUE(tree->IsPaused() && !tree->IsRunning());
  EXPECT_TRUE(static_cast<ActionNode<TreeNode>*>(tree->Find(4))->task->IsPaused());
  tree->Resume();
  Update(2);
  EXPECT_EQ(ends, 2);
  EXPECT_TRUE(Graph::Running().empty());

  tree->prime = nullptr;
  EXPECT_FALSE(tree->Start({}, nullptr, true, count));
  EXPECT_EQ(ends, 2);
}

TEST_F(Graphs, AFinishedCallbackMayDropTheGraph) {
  auto tree = Read(kThreeInARow);
  tree->Start({}, nullptr, true, [&](bool) { tree.reset(); });
  Update(2);
  EXPECT_EQ(tree, nullptr);
  EXPECT_TRUE(Graph::Running().empty());
}

TEST_F(Graphs, AnActionMayStopItsOwnGraph) {
  auto tree = Read(kThreeInARow);
  struct Quit : Work {
    void OnUpdate() override { owner->Stop(false); }
  };
  auto& task = static_cast<ActionNode<TreeNode>*>(tree->Find(3))->task;
  task = std::make_unique<Quit>();
  for (int run = 0; run < 2; ++run) {
    heard.clear();
    tree->Start({}, nullptr);
    EXPECT_EQ(std::ranges::count(heard, " end"), 1);
    EXPECT_EQ(heard.back(), "stopped");
    EXPECT_EQ(task->State(), Status::Failure);
    EXPECT_FALSE(tree->IsRunning());
  }
}

TEST_F(Graphs, ConditionsHearAnEventOnce) {
  auto tree = Read(R"("data": {"repeat": true}, "nodes": [
    {"id": 1, "type": "Selector", "out": [2, 4]},
    {"id": 2, "type": "Sequencer", "out": [3, 5]},
    {"id": 3, "type": "ConditionNode", "task": {"type": "EventCondition", "eventName": "Hit"}},
    {"id": 4, "type": "ActionNode", "task": {"type": "Work", "mark": "idle"}},
    {"id": 5, "type": "ActionNode", "task": {"type": "Work", "mark": "hit"}}])");
  tree->Start({}, nullptr);
  auto marks = [](int updates) {
    heard.clear();
    Update(updates);
    std::erase_if(heard, [](const std::string& each) { return each.find(' ') != each.npos; });
    return heard;
  };
  tree->SendEvent("hit");
  tree->SendEvent("HIT");
  tree->SendEvent("heal");
  EXPECT_EQ(marks(3), (Heard{"hit", "idle", "idle"}));

  tree->prime->out[0]->disabled = true;  // nobody asks for it in the next update
  tree->SendEvent("hit");
  EXPECT_EQ(marks(1), Heard{"idle"});
  tree->prime->out[0]->disabled = false;
  EXPECT_EQ(marks(1), Heard{"idle"});
}

TEST_F(Graphs, TellTasksWhoseTheyAre) {
  auto tree = Read(R"("nodes": [{"id": 1, "type": "ActionNode",
    "task": {"type": "WorkList", "parts": [{"type": "Work"}, {"type": "WorkList", "parts": [{"type": "Work"}]}]}}])");
  tree->Start({}, nullptr);
  auto& list = static_cast<WorkList&>(*static_cast<ActionNode<TreeNode>*>(tree->prime)->task);
  Task& innermost = *static_cast<WorkList&>(*list.parts[1]).parts[0];
  EXPECT_EQ(innermost.owner, tree.get());
  EXPECT_EQ(innermost.node, tree->prime);
  EXPECT_EQ(innermost.Info(), "Work");

  Tree other;
  auto copy = list.Duplicate(other);
  EXPECT_EQ(static_cast<WorkList&>(*copy).parts[0]->owner, &other);
  EXPECT_NE(static_cast<WorkList&>(*copy).parts[0], list.parts[0]);
}

}  // namespace
}  // namespace engine
