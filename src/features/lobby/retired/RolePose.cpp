#include "features/lobby/retired/RolePose.h"

#include "assets/AssetsManager.h"
#include "engine/animation/Animator.h"
#include "engine/graph/GraphOwner.h"
#include "engine/ui/Widget.h"

namespace Tolvane {
namespace {

// All figures share one model and one graph so far.
constexpr const char* kFigure = "kanbanzishi/mob_100";
constexpr const char* kGraph = "kanbanzishi/NodeInfo/mob_100";

}  // namespace

Ref<RolePose> RolePose::Create(int64_t id, Ref<SceneObject> parent) {
  const Ref<SceneObject> source = AssetsManager::LoadResources(kFigure, AssetsManager::AssetsType::UIPrefab);
  if (!source) return nullptr;
  const Ref<RolePose> pose = engine::AddChild(parent, source)->Add<RolePose>();
  pose->Init(id);
  return pose;
}

void RolePose::Awake() {
  blackboard = Owner()->GetOrAdd<engine::Blackboard>();
  fmsOwner = Owner()->GetOrAdd<engine::GraphOwner>();
  anim = Owner()->GetOrAdd<engine::Animator>();
  fmsOwner->board = blackboard;
}

void RolePose::Init(int64_t) {
  const auto source = AssetsManager::LoadResources<engine::Graph>(kGraph, AssetsManager::AssetsType::UIPrefab);
  if (!source) return;
  const std::shared_ptr<engine::Graph> graph = source->Clone();
  for (const auto& [name, value] : graph->Board().variables.values) blackboard->Set(name, value);
  fmsOwner->SetBehaviour(graph);
}

}  // namespace Tolvane
