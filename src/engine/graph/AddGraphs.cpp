/*
 * Makes the graph classes known to the engine: their types by name, the loader for their files and
 * the step that updates running graphs in each frame.
 */
#include "engine/Presentation.h"
#include "engine/app/World.h"
#include "engine/content/Resources.h"
#include "engine/graph/GraphFile.h"
#include "engine/graph/GraphOwner.h"
#include "engine/graph/Task.h"
#include "engine/types/TypeRegistry.h"

namespace engine {

// Graph::Clone looks up the exact class of each graph and node in this registry, so a derived
// class needs an entry of its own to be copied.
void AddGraphs(World& world) {
  auto& types = TypeRegistry::Instance();
  types.Add<Blackboard>("Blackboard");
  types.Add<GraphOwner>("GraphOwner");
  types.Add<Graph>("Graph");
  types.Add<Node>("Graph.Node");
  types.Add<Task>("Graph.Task");
  types.Add<ActionTask>("Graph.ActionTask");
  types.Add<ConditionTask>("Graph.ConditionTask");
  types.Add<EventCondition>("Graph.EventCondition");

  Resources::AddLoader<Graph>(".graph.json", &ReadGraph);
  world.AddSystem(Phase::Update, -1, &Graph::UpdateRunning);
}

}  // namespace engine
