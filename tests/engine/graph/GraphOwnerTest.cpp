#include "engine/graph/GraphOwner.h"

#include <gtest/gtest.h>

#include "../Heard.h"
#include "engine/app/World.h"
#include "engine/content/Resources.h"
#include "engine/graph/BasicNodes.h"
#include "engine/graph/Param.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"
#include "support/TestContent.h"

namespace engine {
namespace {

struct Patrol : Graph {
  void OnUpdate() override {
    Status status = first->Execute(Agent(), Board());
    if (status != Status::Running) Stop(status == Status::Success);
  }
  bool NeedsAgent() const override { return true; }
};
struct Wait : ActionTask {
  float seconds = 1, left = 0;
  std::string OnInit() override { return heard.push_back("init " + agent->Name()), ""; }
  void OnExecute() override { left = seconds; }
  void OnUpdate() override {
    if ((left -= Time::Delta()) < 1e-4f) EndAction(true);
  }
  void OnStop() override { heard.push_back("end"); }
  static void Describe(TypeInfo<Wait>& type) { FIELDS(seconds); }
};

struct Howl : ActionTask {
  Param<int> count;
  void OnExecute() override { count.Set(*board, count.Get(*board) + 1), EndAction(true); }
  static void Describe(TypeInfo<Howl>& type) { FIELDS(count); }
};

void AddTypes() {
  auto& types = TypeRegistry::Instance();
  types.Add<Patrol>("Test.Patrol");
  types.Add<ActionNode<Node>>("Test.Patrol.ActionNode");
  types.Add<ConditionNode<Node>>("Test.Patrol.ConditionNode");
  types.Add<Selector<Node>>("Test.Patrol.Selector");
  types.Add<Sequencer<Node>>("Test.Patrol.Sequencer");
  types.Add<Repeater<Node>>("Test.Patrol.Repeater");
  types.Add<Wait>("Test.Wait");
  types.Add<Howl>("Test.Howl");
}

struct GraphOwners : testing::Test {
  int changes = 0;
  World world;
  std::shared_ptr<Patrol> patrol = std::make_shared<Patrol>();

  GraphOwners() {
    heard.clear();
    AddTypes();
    auto node = std::make_unique<ActionNode<Node>>();
    node->task = std::make_unique<Wait>();
    patrol->prime = patrol->nodes.emplace_back(std::move(node)).get();
  }
  Ref<GraphOwner> Own(const char* name) {
    auto owner = SceneObject::Create(name)->Add<GraphOwner>();
    owner->SetBehaviour(patrol);
    owner->StartBehaviour();
    return owner;
  }
};

TEST_F(GraphOwners, LeaveAPooledGraphToTheNext) {
  Heard ends;
  auto wolf = Own("wolf");
  patrol->Start(wolf->Owner(), nullptr, true, [&](bool success) { ends.push_back(success ? "well" : "badly"); });
  world.Steps(3);
  Destroy(wolf->Owner());
  world.Steps(1);
  EXPECT_EQ(ends, Heard{"badly"});
  EXPECT_EQ(patrol.use_count(), 1);

  auto bear = Own("bear");
  EXPECT_EQ(heard, (Heard{"init wolf", "end", "init bear"}));
  world.Steps(28);
  EXPECT_TRUE(patrol->IsRunning());
  world.Steps(2);
  EXPECT_FALSE(patrol->IsRunning());

  Own("fox");
  Destroy(bear->Owner());  // no longer works for the bear
  world.Steps(1);
  EXPECT_TRUE(patrol->IsRunning());
}

TEST_F(GraphOwners, WaitWhileTheirObjectIsHidden) {
  auto owner = Own("wolf");
  owner->Owner()->SetActive(false);
  world.Steps(60);
  EXPECT_TRUE(patrol->IsRunning());
  owner->Owner()->SetActive(true);
  world.Steps(30);
  EXPECT_FALSE(patrol->IsRunning());
}

TEST_F(GraphOwners, CopyTheGraphThatTheyAreCopiedWith) {
  auto owner = Own("wolf");
  GraphOwner::OnStateChanged() += [&](GraphOwner&) { ++changes; };
  auto copy = Instantiate(owner);
  ASSERT_TRUE(copy->Behaviour());
  EXPECT_NE(copy->Behaviour(), owner->Behaviour());
  copy->StartBehaviour();
  copy->StopBehaviour();
  copy->StopBehaviour();
  EXPECT_EQ(changes, 2);
  EXPECT_TRUE(patrol->IsRunning());
}

TEST(GraphContent, ComesWithItsTemplateAndIsCopiedForEachOwner) {
  AddTypes();
  TestContent content;
  content.Write("resources/ai/wolf.graph.json", R"({"graph": "Patrol", "prime": 1, "board": {"howls": 2},
    "nodes": [{"id": 1, "type": "ActionNode", "task": {"type": "Wait", "seconds": 0.5}}]})");
  content.Write("resources/wolf.template.json",
                R"({"name": "wolf", "components": [{"type": "GraphOwner", "behaviour": "ai/wolf"}]})");
  ASSERT_EQ(content.Pack(), "");

  World world({.data = content.Data()});
  auto pattern = Resources::Load<GraphOwner>("wolf");
  ASSERT_TRUE(pattern && pattern->Behaviour());
  auto first = Instantiate(pattern), second = Instantiate(pattern);
  first->StartBehaviour();
  EXPECT_TRUE(first->Behaviour()->IsRunning());
  EXPECT_FALSE(second->Behaviour()->IsRunning() || pattern->Behaviour()->IsRunning());
  first->Behaviour()->Board().Set("howls", 3);
  EXPECT_EQ(*second->Behaviour()->Board().Find<int>("howls"), 2);
  EXPECT_EQ(second->Behaviour()->Name(), "wolf");
  world.Steps(15);
  EXPECT_FALSE(first->Behaviour()->IsRunning());
}

TEST(GraphContent, ADesignersTreeRunsInEachCopyOnItsOwn) {
  AddTypes();
  TestContent content;
  content.Write("resources/ai/wolf.graph.json", R"({"graph": "Patrol", "prime": 1, "board": {"howls": 0}, "nodes": [
    {"id": 1, "type": "Selector", "out": [2, 3]},
    {"id": 2, "type": "ConditionNode", "task": {"type": "EventCondition", "eventName": "dawn"}},
    {"id": 3, "type": "Repeater", "out": [4]},
    {"id": 4, "type": "Sequencer", "out": [5, 6]},
    {"id": 5, "type": "ActionNode", "task": {"type": "Wait", "seconds": 1}},
    {"id": 6, "type": "ActionNode", "task": {"type": "Howl", "count": {"var": "howls"}}}]})");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  Asset<Graph> file = Resources::Load<Graph>("ai/wolf");
  ASSERT_TRUE(file);
  auto howls = [](const Asset<Graph>& graph) { return *graph->Board().Find<int>("howls"); };

  Asset<Graph> early = file->Clone(), late = file->Clone();
  world.Steps(1);
  early->Start(SceneObject::Create("early"), nullptr);
  world.Steps(45);
  late->Start(SceneObject::Create("late"), nullptr);
  world.Steps(50);
  EXPECT_EQ(howls(early), 3) << "one a second";
  EXPECT_EQ(howls(late), 1);
  EXPECT_EQ(howls(file), 0);
}

}  // namespace
}  // namespace engine
