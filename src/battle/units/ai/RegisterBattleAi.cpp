#include "battle/units/ai/BehaviourTree.h"
#include "battle/units/ai/Composites.h"
#include "engine/types/TypeRegistry.h"

namespace Tolvane {

// Only tree files name the tasks, so these have no headers.
void RegisterCommandNodes(engine::TypeRegistry& types);
void RegisterFlowNodes(engine::TypeRegistry& types);
void RegisterUnitNodes(engine::TypeRegistry& types);
void RegisterValueNodes(engine::TypeRegistry& types);

void RegisterBattleAi(engine::TypeRegistry& types) {
  types.Add<BehaviourTree>();
  types.Add<BehaviourTreeOwner>();
  types.Add<BTNode>();

  // Other kinds of graph have nodes of the same names. A graph's file finds those below its own name first.
  types.Add<BTActionNode>("Tolvane.BehaviourTree.ActionNode");
  types.Add<BTConditionNode>("Tolvane.BehaviourTree.ConditionNode");
  types.Add<engine::Selector<BTNode>>("Tolvane.BehaviourTree.Selector");
  types.Add<engine::Sequencer<BTNode>>("Tolvane.BehaviourTree.Sequencer");
  types.Add<engine::Repeater<BTNode>>("Tolvane.BehaviourTree.Repeater");
  types.Add<engine::Inverter<BTNode>>("Tolvane.BehaviourTree.Inverter");
  types.Add<Parallel2>();
  types.Add<Sequencer2>();
  types.Add<SubTree>();

  using enum Parallel2::ParallelPolicy;
  types.AddEnum<Parallel2::ParallelPolicy>("Tolvane.Parallel2.ParallelPolicy",
                                           {{"FirstFailure", FirstFailure},
                                            {"FirstSuccess", FirstSuccess},
                                            {"FirstSuccessOrFailure", FirstSuccessOrFailure}});
  RegisterCommandNodes(types);
  RegisterFlowNodes(types);
  RegisterUnitNodes(types);
  RegisterValueNodes(types);
}

}  // namespace Tolvane
