#include "battle/buffs/bullets/CompleteListener.h"

#include "battle/buffs/bullets/Bullet.h"
#include "battle/buffs/bullets/BulletTPL.h"

namespace Tolvane {

void CompleteListener::Update() {
  if (!bullet_.IsDestroied()) {
    if (!ShouldComplete()) return;
    Complete();
  }
  if (bullet_.isActive()) CheckDestroy();
}

bool CompleteListener::ShouldComplete() const {
  if (bullet_.statusLifeEnd) return true;
  if (tpl_.trigger == CompleteListenerTPL::LIFE_BY_MOTION_END && bullet_.statusMotionEnd) return true;
  if (tpl_.trigger == CompleteListenerTPL::LIFE_BY_HIT_COUNT && bullet_.statusHitComplete) return true;
  const Ref<IBulletLogicDelegate> agent = bullet_.GetLogic();
  return bullet_.statusTargetLost && !(agent && agent->BulletsOutliveTarget());
}

void CompleteListener::Complete() {
  if (tpl_.triggerEvent == CompleteListenerTPL::TRIGGER_EVENT_SKILL) bullet_.OnHit(0, 0);
  bullet_.OnComplete();
}

void CompleteListener::CheckDestroy() {
  timeSinceComplete_ += engine::Time::Delta();
  if (tpl_.destroyDelay == 0 || timeSinceComplete_ > tpl_.destroyDelay) bullet_.OnDestried();
}

}  // namespace Tolvane
