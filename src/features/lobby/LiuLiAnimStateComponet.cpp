#include "features/lobby/LiuLiAnimStateComponet.h"

#include "battle/levels/modes/APInfoHelper.h"
#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"

namespace Tolvane {
namespace {

constexpr int kShortestRest = 3;  // seconds
constexpr int kLongestRest = 4;
constexpr std::array kRestingStates{"standby", "standbyOpen", "standbyPrevue", "standbySettlement"};

}  // namespace

void LiuLiAnimStateComponet::Awake() { anim_ = Owner()->Get<engine::Animator>(); }

void LiuLiAnimStateComponet::Open() {
  if (!isDebug) {
    const auto& play = CurrentUser().getActivityPlay();
    isOpen = play.ActOpen();
    isSettlement = play.IsDelayOpen();
    isPrevue = Mirel::Data::Entity::APInfoHelper::IsInPreViewTime();
  }
  if (blackboard) blackboard->SetActive(false);
  if (!anim_) return;
  if (isOpen)
    anim_->SetBool("gotoTurn", true);
  else
    anim_->Play("back");
}

void LiuLiAnimStateComponet::GotoIdle(const std::string&) {
  anim_->SetBool("gotoIdle", false);
  CancelCalls();
  CallLater("GotoIdleDelay", static_cast<float>(engine::Random::Shared().Int(kShortestRest, kLongestRest + 1)));
}

void LiuLiAnimStateComponet::GotoIdleDelay() { anim_->SetBool("gotoIdle", true); }

void LiuLiAnimState::Awake() {
  if (const auto animator = Owner()->Get<engine::Animator>())
    animator->OnState += {this, &LiuLiAnimState::OnStateEnter};
}

void LiuLiAnimState::OnStateEnter(const std::string& state) {
  const auto model = Owner()->Get<LiuLiAnimStateComponet>();
  if (model && std::ranges::count(kRestingStates, state) > 0) model->GotoIdle(state);
}

void LiuLiAnimStateComponet::Describe(engine::TypeInfo<LiuLiAnimStateComponet>& type) {
  FIELDS(isOpen, isSettlement, isPrevue, isDebug);
  OPTIONALS(blackboard);
  METHODS(GotoIdleDelay);
}

}  // namespace Tolvane
