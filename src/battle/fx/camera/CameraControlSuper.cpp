#include "battle/fx/camera/CameraControlSuper.h"

#include <glm/gtc/quaternion.hpp>

#include "battle/fx/camera/CameraMoves.h"
#include "battle/levels/runtime/ZoneState.h"
#include "battle/units/hero/HeroEntity.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/render/Camera.h"

namespace Tolvane {
namespace {

constexpr float kOffsetSeconds = 0.3f;
constexpr float kWideView = 40, kAimingView = 35;  // degrees
constexpr float kShakeTicksPerSecond = 30;

}  // namespace

Quat BlendRotation(Quat from, Quat to, float t) {
  t = std::clamp(t, 0.0f, 1.0f);
  return glm::normalize(from * (1 - t) + to * (glm::dot(from, to) < 0 ? -t : t));
}

// CameraOffset

Vec3 CameraControlSuper::CameraOffset::offset() const { return engine::Lerp(offsetPre_, offset_, Openness()); }

float CameraControlSuper::CameraOffset::fieldOfView() const { return std::lerp(kWideView, kAimingView, Openness()); }

void CameraControlSuper::CameraOffset::eventData() {
  time_ = std::clamp(time_ + (isOpen ? engine::Time::Delta() : -engine::Time::Delta()), 0.0f, timeTotal_);
}

void CameraControlSuper::CameraOffset::setOffset(Vec3 offset, float sTime) {
  if (offset != offset_) time_ = 0;  // else it opens again from where it stands
  offset_ = offset;
  timeTotal_ = std::max(sTime, 0.0f);
  isOpen = true;
}

void CameraControlSuper::CameraOffset::setOffsetAndePreOffset(Vec3 target, float sTime) {
  offsetPre_ = offset();
  time_ = 0;
  setOffset(target, sTime);
}

// CameraShake

void CameraControlSuper::CameraShake::setShake(float sTime, int sPeriod, float sX, float sY) {
  timeTotal_ = sTime;
  time_ = 0;
  period_ = std::max(sPeriod, 0);
  shake_ = {sX, sY};
}

bool CameraControlSuper::CameraShake::eventData() {
  time_ += engine::Time::Delta();
  return time_ >= timeTotal_;
}

bool CameraControlSuper::CameraShake::IsFlipDue() const {
  const auto tickAt = [](float time) { return engine::Truncate(std::floor(time * kShakeTicksPerSecond)); };
  if (offset_ == Vec3(0)) return true;
  return period_ > 1 ? tickAt(time_) % period_ == 0 : tickAt(time_) != tickAt(time_ - engine::Time::Delta());
}

Vec3 CameraControlSuper::CameraShake::offset() {
  if (!(time_ < timeTotal_)) return {};
  if (IsFlipDue()) {
    const Vec2 swing = shake_ * (1 - time_ / timeTotal_);
    offset_.x = offset_.x >= 0 ? -swing.x : swing.x;
    offset_.y = offset_.y >= 0 ? -swing.y : swing.y;
  }
  return offset_;
}

// The rig

void CameraControlSuper::Awake() {
  instance_ = this;
  levelOffset = offset;
  UtilLog::Log("CameraControlSuper.init awake!!!!");
}

void CameraControlSuper::Start() {
  instance_ = this;
  reset();
  UtilLog::Log("CameraControlSuper.init start!!!!");
  Owner()->GetOrAdd<CameraControllBoss>();
}

Ref<engine::Camera> CameraControlSuper::mainCamera() {
  if (!mainCamera_) mainCamera_ = Owner()->GetInChildren<engine::Camera>();
  return mainCamera_;
}

Vec3 CameraControlSuper::targetPosition() const {
  if (CameraControllBoss::IsShotRunning()) return CameraControllBoss::instance()->Position();
  if (HeroEntity::instance) return HeroEntity::instance->Owner()->Position();
  return targetFollower ? targetFollower->Position() : Vec3(0);
}

Vec3 CameraControlSuper::targetPositionCenter() const {
  if (CameraControllBoss::IsShotRunning()) return CameraControllBoss::instance()->PositionCenter();
  if (HeroEntity::instance) return HeroEntity::instance->centerPosition();
  return targetPosition() + Vec3(0, kCenterHeight, 0);
}

void CameraControlSuper::reset() {
  offsetSkill_ = {};
  offsetScene_ = {};
  position_ = targetPosition() + offset;
  resetRotation();
}

void CameraControlSuper::resetRotation() { rotation_ = engine::LookRotation(targetPositionCenter() - position_); }

void CameraControlSuper::setShake(float sTime, int, float sX, float sY, float) {
  constexpr int kPeriod = 2;
  shake_.setShake(sTime, kPeriod, sX / 2, sY / 2);
}

void CameraControlSuper::setOffsetSkill(Vec3 target) { offsetSkill_.setOffset(target, kOffsetSeconds); }
void CameraControlSuper::setOffsetScene(Vec3 target) { offsetScene_.setOffsetAndePreOffset(target, kOffsetSeconds); }

void CameraControlSuper::Update() {
  if (PausePool::DemiPaused() && !CameraControllBoss::IsShotRunning()) return;
  shake_.eventData();
  offsetScene_.eventData();
  offsetSkill_.eventData();
  const Vec3 extraOffset = offsetSkill_.offset() + offsetScene_.offset();

  position_ = engine::Lerp(position_, targetPosition() + offset, tweenLerp);
  rotation_ = NextRotation(extraOffset);
  if (const Ref<engine::Camera> camera = mainCamera()) camera->SetFieldOfView(offsetSkill_.fieldOfView());
  Owner()->SetRotation(rotation_);
  Owner()->SetPosition(position_ + rotation_ * shake_.offset() + extraOffset);
}

Quat CameraControlSuper::NextRotation(Vec3 extraOffset) const {
  constexpr float kFightLerp = 0.462f;
  const Vec3 focus = targetPositionCenter() + skillLook * offsetSkill_.Openness();
  const auto lookFrom = [&](Vec3 eye) { return engine::LookRotation(focus - (eye + extraOffset)); };
  if (tweenType == CameraTweenType::LRMove) return lookFrom(targetPosition() + offset);
  if (Mirel::Level::ZoneState::isAnyZoneInFight() && !CameraControllBoss::IsShotRunning())
    return BlendRotation(rotation_, lookFrom(targetPosition() + offset), kFightLerp);
  return BlendRotation(rotation_, lookFrom(position_), tweenLerp);
}

void CameraControlSuper::Describe(engine::TypeInfo<CameraControlSuper>& type) {
  FIELDS(skillOffset, skillLook);
  OPTIONALS(targetFollower);
  FIELDS(tweenType, tweenLerp, offset);
  METHODS(setOffsetScene);
}

}  // namespace Tolvane
