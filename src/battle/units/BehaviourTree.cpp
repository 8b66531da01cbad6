#include "battle/units/BehaviourTree.h"

namespace Tolvane {

std::shared_ptr<BehaviourTree> BehaviourTree::Preload() const {
  return std::static_pointer_cast<BehaviourTree>(Clone());
}

void BehaviourTree::OnReturn() {
  Stop();
  for (const auto& node : nodes) node->Reset(false);
  Board().ResetNumbers();
}

}  // namespace Tolvane
