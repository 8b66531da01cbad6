#include "ui/framework/screens/TransitionMaskAnimCtrl.h"

#include "engine/physics/Collider.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TextureWidget.h"
#include "ui/framework/MngrAntMethod.h"
#include "ui/widgets/motion/GuideAnimUtil.h"

namespace Tolvane {
namespace {

using Mirel::Guide::GuideAnimUtil;

constexpr float kHalf = 0.5f;

float Ratio(float time, float duration) {
  return duration > 0 ? std::clamp(GuideAnimUtil::QuickFadeIn4LerpRatio(time / duration), 0.0f, 1.0f) : 1;
}

}  // namespace

void TransitionMaskAnimCtrl::Awake() {
  _current = Owner();
  if (!leftPanel || leftPanel->Owner()->ChildCount() < 2) return engine::Log::Error("the wipe lacks its two leaves");
  Mask1 = leftPanel->Owner()->Child(0)->Get<engine::TextureWidget>();
  Mask2 = leftPanel->Owner()->Child(1)->Get<engine::TextureWidget>();
}

void TransitionMaskAnimCtrl::OnDestroy() {
  if (isBlocking_) MngrAntMethod::instance()->SetRun(true);
}

engine::Routine TransitionMaskAnimCtrl::ShowAnim() {
  Block(true);
  float covered = 0;
  Cover(covered);
  for (currAnimTime = 0; currAnimTime <= showAnimTime || covered < kHalf; currAnimTime += GuideAnimUtil::kStep) {
    covered = kHalf * Ratio(currAnimTime, showAnimTime);
    Cover(covered);
    co_await engine::NextFrame();
  }
  co_await engine::NextFrame();
}

engine::Routine TransitionMaskAnimCtrl::HideAnim() {
  float covered = kHalf;
  for (currAnimTime = 0; currAnimTime <= hideAnimTime || covered > 0; currAnimTime += GuideAnimUtil::kStep) {
    covered = kHalf * (1 - Ratio(currAnimTime, hideAnimTime));
    Cover(covered);
    co_await engine::NextFrame();
  }
  Block(false);
}

void TransitionMaskAnimCtrl::Cover(float amount) {
  for (const Ref<engine::TextureWidget>& leaf : {Mask1, Mask2}) {
    if (leaf) leaf->SetFillAmount(amount);
  }
}

void TransitionMaskAnimCtrl::Block(bool blocks) {
  isBlocking_ = blocks;
  MngrAntMethod::instance()->SetRun(!blocks);
  if (boxCollider) boxCollider->Owner()->SetActive(blocks);
}

void TransitionMaskAnimCtrl::Describe(engine::TypeInfo<TransitionMaskAnimCtrl>& type) {
  FIELDS(leftPanel, boxCollider, showAnimTime, hideAnimTime);
}

}  // namespace Tolvane
