#include "battle/fx/retired/MotionEffects.h"

#include <algorithm>
#include <numbers>

#include "battle/fx/EffectRandom.h"
#include "battle/units/AgentEntity.h"
#include "battle/units/ConstData.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/UiEvents.h"

namespace Tolvane {

using engine::Time;

// ObjectEmiter

void ObjectEmiter::Start() {
  constexpr int kFullTurn = 360;
  const Ref<SceneObject> instance = Owner()->Child(0);
  if (!instance || maxCount < 1) return;
  maxCount = std::min(maxCount, kFullTurn);
  while (Owner()->ChildCount() < maxCount) engine::Instantiate(instance, Owner());
  children_ = Owner()->Children();
  const int wholeDegrees = kFullTurn / maxCount;
  for (int i = 0; i < std::ssize(children_); ++i)
    children_[i]->SetLocalEulerAngles(children_[i]->LocalEulerAngles() + Vec3(0, 0, wholeDegrees * i));
}

void ObjectEmiter::Update() {
  if (isPaused) return;
  age_ += Time::Delta();
  const float time = std::max(age_ - delay, 0.0f);
  const float radius = startRadius + time * (speed + time * aSpeed / 2);
  for (size_t i = 0; i < children_.size(); ++i) {
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / static_cast<float>(maxCount);
    if (children_[i]) children_[i]->SetLocalPosition(Vec3(std::cos(angle), std::sin(angle), 0) * radius);
  }
  if (time > lifeTime) engine::Destroy(Owner());
}

void ObjectEmiter::Describe(engine::TypeInfo<ObjectEmiter>& type) {
  FIELDS(maxCount, startRadius, speed, aSpeed, delay, lifeTime, isPaused);
}

// FaceToCameraObject

void FaceToCameraObject::Update() {
  if (!tmpCamera_) tmpCamera_ = engine::UiEvents::View();
  ConstData::faceToCamera(Owner(), tmpCamera_, rotationZ_);
}

// BlockMotion

void BlockMotion::LateUpdate() {
  eventBlock();
  positionPre_ = Owner()->Position();
}

void BlockMotion::eventBlock() {
  constexpr float kLeastSpeed = 1;
  const Vec3 motion = Owner()->Position() - positionPre_;
  const float distance = glm::length(motion);
  if (distance < kLeastSpeed * Time::Delta()) return SetEnabled(false);
  engine::Physics::RaycastAll(hits_, {positionPre_, motion}, 2 * distance);
  const auto isObstacle = [&](const engine::RayHit& hit) {
    return hit.object != Owner() && !hit.object->Get<AgentEntity>();
  };
  if (std::ranges::any_of(hits_, isObstacle)) SetEnabled(false);
}

// PlaneAndShadow

void PlaneAndShadow::Awake() {
  engine::Random& random = EffectRandom();
  height *= random.Float(1, 1.2f);
  round += random.Float(0, 2.5f);
  amplitude *= random.Float(1, 2);
  timeOffset_ = random.Float(0, 10000);
  for (const Ref<SceneObject>& sprite : {plane, shadow}) {
    if (sprite) sprite->SetLocalScale(Vec3(scale));
  }
  Update();
}

void PlaneAndShadow::Update() {
  constexpr Vec3 kShadowPerHeight{-0.3f, 0.15f, 0};
  const double wave = round != 0 ? std::sin((Time::Now() + timeOffset_) / round * std::numbers::pi) : 0;
  const float lift = static_cast<float>(wave) * amplitude + height;
  if (plane) plane->SetLocalPosition({0, lift, 0});
  if (shadow) shadow->SetLocalPosition(kShadowPerHeight * lift);
}

void PlaneAndShadow::Describe(engine::TypeInfo<PlaneAndShadow>& type) {
  FIELDS(plane, shadow, height, amplitude, scale, round);
}

namespace Mirel::View::Panel {

void GhostEffect::Start() {
  if (target) oldPosition_ = target->Position();
}

void GhostEffect::Update() {
  if (!target || glm::distance(target->Position(), oldPosition_) <= limitDistance) return;
  oldPosition_ = target->Position();
  CreatShadow();
}

void GhostEffect::CreatShadow() {
  if (!target || !shadow) return;
  Ref<SceneObject> afterimage;
  for (; !afterimage && !shadowList_.empty(); shadowList_.pop_front()) afterimage = shadowList_.front();
  if (!afterimage) afterimage = engine::Instantiate(shadow, container);
  afterimage->SetPosition(target->Position());
  afterimage->SetRotation(target->Rotation());
  afterimage->SetActive(true);
  if (const auto animator = afterimage->Get<engine::Animator>()) animator->Play("Effect");
  StartRoutine(HideShadow(afterimage));
}

engine::Routine GhostEffect::HideShadow(Ref<SceneObject> afterimage) {
  co_await engine::Seconds(duration);
  if (!afterimage) co_return;
  afterimage->SetActive(false);
  shadowList_.push_back(afterimage);
}

void GhostEffect::Describe(engine::TypeInfo<GhostEffect>& type) {
  FIELDS(target, shadow, container, limitDistance, duration);
}

}  // namespace Mirel::View::Panel
}  // namespace Tolvane
