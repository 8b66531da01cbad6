// The monsters' behaviour trees, which PausePool stops as well.
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/ai/BehaviourTree.h"
#include "core/PausePool.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

std::vector<Ref<BehaviourTree>>& StoppedTrees() {
  struct Stopped {
    std::vector<Ref<BehaviourTree>> trees;
  };
  return engine::Services::Get<Stopped>().trees;
}

// Every monster's tree: allied summons and monsters that cannot be chosen must not think behind a pause either.
void PauseTrees() {
  for (const auto& monster : EntityPool::GetInstance().GetAllMonsterEntity()) {
    if (!monster->aiTree || monster->isMonserPause) continue;
    const Ref<BehaviourTree> tree = monster->aiTree->bt;
    if (!tree || !tree->IsRunning()) continue;
    tree->Pause();
    StoppedTrees().push_back(tree);
  }
}

void ResumeTrees() {
  for (const Ref<BehaviourTree>& tree : std::exchange(StoppedTrees(), {})) {
    if (tree) tree->Resume();
  }
}

}  // namespace

void ProvidePausePoolTrees() {
  PausePool::PauseBTTree = &PauseTrees;
  PausePool::ResumeBTTree = &ResumeTrees;
}

}  // namespace Tolvane
