#include "battle/units/ai/AIExt.h"

#include "battle/units/ai/BehaviourTree.h"
#include "core/UtilLog.h"

namespace Tolvane {

void AIExt::StartBehaviorTree(const Ref<SceneObject>& unit) {
  if (path.empty()) return UtilLog::LogError("No set path");
  owner = unit->GetOrAdd<BehaviourTreeOwner>();
  owner->SetBehaviorTree2(Ref(bt));  // last, and on a copy: the first tick may kill the monster, and this with it
}

void AIExt::SendEvent(std::string_view name) {
  if (owner) owner->SendEvent(name);
}

void AIExt::Stop() {
  if (!owner) return UtilLog::LogError("Can not find owner");
  if (!owner->Behaviour()) return UtilLog::Log("behaviour tree not exist {}", owner->Owner()->Name());
  owner->StopBehaviour();
}

void AIExt::UnSetBehaviourTree() {
  if (owner) owner->UnSetBehaviorTree();
}

}  // namespace Tolvane
