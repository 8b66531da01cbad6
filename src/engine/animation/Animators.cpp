#include "engine/animation/Animators.h"

#include "engine/Presentation.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimatorController.h"
#include "engine/app/World.h"
#include "engine/content/AssetScope.h"
#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Services.h"
#include "engine/scene/Guard.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeRegistry.h"

namespace engine {
namespace {

template <class T>
Asset<T> FromFile(const AssetSource& source) {
  return std::make_shared<T>(source.name, MustParseJson(source.bytes));
}

}  // namespace

void AddAnimation(World& world) {
  TypeRegistry::Instance().Add<Animator>("Animator");
  Resources::AddLoader<AnimationClip>(".clip.json", FromFile<AnimationClip>);
  Resources::AddLoader<AnimatorController>(".controller.json", FromFile<AnimatorController>);
  world.AddSystem(Phase::Animate, 1, [] { Services::Get<Animators>().Step(); });
  world.AddSystem(Phase::Late, 1, [] { Services::Get<Animators>().ShowDuePoses(); });
}

void Animators::Add(Animator& animator) {
  if (animator.listed_) return;
  animator.listed_ = true;
  animators_.push_back(&animator);
}

void Animators::Step() {
  float seconds = Time::Delta();
  Log::Running running("animator", nullptr, &DescribeComponent);
  for (size_t i = 0, count = animators_.size(); i < count; ++i) {  // those shown meanwhile begin in the next step
    Animator* animator = animators_[i].Get();
    if (!animator) continue;
    running.subject = animator;
    try {
      if (animator->ready_)
        animator->Step(seconds);
      else if (!animator->Owner()->ActiveInHierarchy())
        animator->FireEnd();  // hidden while it was switched off
    } catch (...) {
      Log::Caught();
    }
  }
  std::erase_if(animators_, [](const Ref<Animator>& animator) {
    if (animator && (animator->ready_ || animator->endDue_)) return false;
    if (animator) animator->listed_ = false;
    return true;
  });
}

void Animators::ShowDuePoses() {
  for (size_t i = 0; i < animators_.size(); ++i) {
    Animator* animator = animators_[i].Get();
    if (animator && animator->ready_ && animator->poseDue_) animator->ShowPose();
  }
}

}  // namespace engine
