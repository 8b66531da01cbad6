#include "battle/buffs/bullets/HitListener.h"

#include "battle/buffs/bullets/Bullet.h"
#include "battle/buffs/bullets/BulletTPL.h"
#include "battle/buffs/bullets/Rotate.h"
#include "battle/skills/targets/Utils.h"
#include "battle/units/GroundMath.h"

namespace Tolvane {
namespace {

constexpr Vec3 kStuckAt{0, 0.8f, 0};  // in the target's space, for a bullet that names no bone

}  // namespace

HitListener::HitListener(const HitListenerTPL& tpl, Bullet& bullet)
    : tpl_(tpl), bullet_(bullet), maxCount_(tpl.maxHitCount), radius_(tpl.colliderRadius) {}

void HitListener::SetSysProp(const BulletSysProperties& prop) {
  if (radius_ == BulletSysProperties::kAskedFor) radius_ = prop.radius;
  if (maxCount_ == BulletSysProperties::kAskedFor) maxCount_ = prop.hitCount;
}

void HitListener::Update() {
  const Ref<SceneObject> target = bullet_.GetTarget();
  if (bullet_.IsDestroied() || !target || isBinded_) return;

  bool isTouching = false;
  if (tpl_.tag == HitListenerTPL::TAG_ENTITY) {
    const std::optional<Vec3> contact = FindContact(target);
    if (contact) TouchTarget(target, *contact);
    isTouching = contact.has_value();
  } else if (tpl_.tag == HitListenerTPL::TAG_GROUND) {
    isTouching = CheckHitGround();
  }
  const bool wasTouching = std::exchange(isHitting_, isTouching);
  if (isTouching && !wasTouching) Trigger();
}

bool HitListener::CheckHitTarget(const SceneObject& target, const SceneObject& source, float radius) {
  return FlatDistance(target.Position(), source.Position()) < radius;
}

std::optional<Vec3> HitListener::FindContact(const Ref<SceneObject>& target) const {
  if (CheckHitTarget(*target, *bullet_.GetSourceObj(), radius_)) return Rotate::GetEntityPos(target);
  return tpl_.isRayCheck ? RayCheck(target) : std::nullopt;
}

std::optional<Vec3> HitListener::RayCheck(const Ref<SceneObject>& target) const {
  const Vec3 from = bullet_.GetPosition();
  return Utils::HitEntityPoint(from, from + bullet_.GetStepVector(), *target);
}

bool HitListener::CheckHitGround() const { return bullet_.GetPosition().y <= FloorHeight(); }

void HitListener::TouchTarget(const Ref<SceneObject>& target, Vec3 point) {
  if (!tpl_.isBind) {
    if (!isHitting_) bullet_.GetSourceObj()->SetPosition(point);
  } else if (tpl_.bone.empty()) {
    BindToTarget(target);
  } else {
    BindToBone(target);
  }
}

void HitListener::BindToTarget(const Ref<SceneObject>& target) {
  const Ref<SceneObject> source = bullet_.GetSourceObj();
  source->SetParent(target);
  source->SetLocalPosition(kStuckAt);
  source->LookAt(bullet_.GetLastPosition());
  isBinded_ = true;
}

// Without such a bone the bullet flies on, and tries again in the next step.
void HitListener::BindToBone(const Ref<SceneObject>& target) {
  const Ref<SceneObject> bone = target->FindChild(tpl_.bone);
  if (!bone) return;
  const Ref<SceneObject> source = bullet_.GetSourceObj();
  source->SetParent(bone);
  source->SetLocalPosition({});
  isBinded_ = true;
}

void HitListener::Trigger() {
  if (count_ < maxCount_) bullet_.OnHit(++count_, maxCount_);
}

}  // namespace Tolvane
