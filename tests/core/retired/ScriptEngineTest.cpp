#include "core/retired/ScriptEngine.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"

namespace Tolvane {
namespace {

struct Counter : engine::Object {
  void Start(Value::List arguments) { count = arguments.at(0).As<int>(); }
  void Update() { ++count; }
  int Plus(int more) const { return count + more; }
  static void Describe(engine::TypeInfo<Counter>& type) { METHODS(Start, Update, Plus); }

  int count = 0;
};

TEST(ScriptEngineTest, AClassIsCreatedByNameAndStepped) {
  engine::World world;
  ScriptEngineContext& context = ScriptEngine::GetInstance().LoadContext("battle");
  context.AddClass<Counter>("Sample.Counter");
  const Ref<ScriptInvokerComponent> invoker = SceneObject::Create("scripted")->Add<ScriptInvokerComponent>();
  invoker->LoadScript("battle", "Sample", "Counter", {Value(10)});
  invoker->LoadScript("battle", "Sample", "Counter", {Value(50)});
  world.Steps(2);
  invoker->AddFunc("Update");
  world.Steps(3);
  invoker->OnDestory();
  world.Steps(2);

  EXPECT_EQ(context.ExecuteFuncWithParams("Sample.Counter", invoker->scriptObject(), "Plus", {Value(100)}), Value(113));
  EXPECT_FALSE(context.HasFunc("Sample.Counter", "Plus")) << "not without its parameter";
  EXPECT_TRUE(context.ExecuteFuncWithParams("Sample.Counter", invoker.Get(), "Plus", {Value(1)}).IsNone());
}

TEST(ScriptEngineTest, AnUnknownNameGivesNothing) {
  engine::World world;
  ScriptEngine::GetInstance().LoadContext("battle").AddClass<Counter>("Counter");
  EXPECT_FALSE(ScriptEngine::GetInstance().LoadContext("other").ExecuteNewFunc("Counter"));

  const Ref<ScriptInvokerComponent> invoker = SceneObject::Create("scripted")->Add<ScriptInvokerComponent>();
  invoker->LoadScript("battle", "Tolvane", "BehaviourTree");
  invoker->AddFunc("Update");
  world.Steps(1);
  EXPECT_FALSE(invoker->scriptObject());
  EXPECT_EQ(invoker->GetFuncName("Stop"), "Stop");
}

}  // namespace
}  // namespace Tolvane
