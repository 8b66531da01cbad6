#include "battle/units/BehaviourTree.h"

#include "engine/types/TypeRegistry.h"

namespace Tolvane {

std::shared_ptr<BehaviourTree> BehaviourTree::Preload() const {
  return std::static_pointer_cast<BehaviourTree>(Clone());
}

void BehaviourTree::OnReturn() {
  Stop();
  for (const auto& node : nodes) node->Reset(false);
  Board().ResetNumbers();
}

void RegisterBattleUnits(engine::TypeRegistry& types) { types.Add<BehaviourTree>("Tolvane.BehaviourTree"); }

}  // namespace Tolvane
