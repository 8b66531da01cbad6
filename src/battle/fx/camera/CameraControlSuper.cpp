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

Vec3 CameraControlSuper::CameraOffset::offset() const { return engine::Lerp(_offsetPre, _offset, Openness()); }

float CameraControlSuper::CameraOffset::fieldOfView() const { return std::lerp(kWideView, kAimingView, Openness()); }

void CameraControlSuper::CameraOffset::eventData() {
  _time = std::clamp(_time + (isOpen ? engine::Time::Delta() : -engine::Time::Delta()), 0.0f, _timeTotal);
}

void CameraControlSuper::CameraOffset::setOffset(Vec3 offset, float sTime) {
  if (offset != _offset) _time = 0;  // else it opens again from where it stands
  _offset = offset;
  _timeTotal = std::max(sTime, 0.0f);
  isOpen = true;
}

void CameraControlSuper::CameraOffset::setOffsetAndePreOffset(Vec3 target, float sTime) {
  _offsetPre = offset();
  _time = 0;
  setOffset(target, sTime);
}

// CameraShake

void CameraControlSuper::CameraShake::setShake(float sTime, int sPeriod, float sX, float sY) {
  _timeTotal = sTime;
  _time = 0;
  _period = std::max(sPeriod, 0);
  _shake = {sX, sY};
}

bool CameraControlSuper::CameraShake::eventData() {
  _time += engine::Time::Delta();
  return _time >= _timeTotal;
}

bool CameraControlSuper::CameraShake::IsFlipDue() const {
  const auto tickAt = [](float time) { return engine::Truncate(std::floor(time * kShakeTicksPerSecond)); };
  if (_offset == Vec3(0)) return true;
  return _period > 1 ? tickAt(_time) % _period == 0 : tickAt(_time) != tickAt(_time - engine::Time::Delta());
}

Vec3 CameraControlSuper::CameraShake::offset() {
  if (!(_time < _timeTotal)) return {};
  if (IsFlipDue()) {
    const Vec2 swing = _shake * (1 - _time / _timeTotal);
    _offset.x = _offset.x >= 0 ? -swing.x : swing.x;
    _offset.y = _offset.y >= 0 ? -swing.y : swing.y;
  }
  return _offset;
}

// The rig

void CameraControlSuper::Awake() {
  _instance = this;
  levelOffset = offset;
  UtilLog::Log("CameraControlSuper.init awake!!!!");
}

void CameraControlSuper::Start() {
  _instance = this;
  reset();
  UtilLog::Log("CameraControlSuper.init start!!!!");
  Owner()->GetOrAdd<CameraControllBoss>();
}

Ref<engine::Camera> CameraControlSuper::mainCamera() {
  if (!_mainCamera) _mainCamera = Owner()->GetInChildren<engine::Camera>();
  return _mainCamera;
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
  _offsetSkill = {};
  _offsetScene = {};
  _position = targetPosition() + offset;
  resetRotation();
}

void CameraControlSuper::resetRotation() { _rotation = engine::LookRotation(targetPositionCenter() - _position); }

void CameraControlSuper::setShake(float sTime, int, float sX, float sY, float) {
  constexpr int kPeriod = 2;
  _shake.setShake(sTime, kPeriod, sX / 2, sY / 2);
}

void CameraControlSuper::setOffsetSkill(Vec3 target) { _offsetSkill.setOffset(target, kOffsetSeconds); }
void CameraControlSuper::setOffsetScene(Vec3 target) { _offsetScene.setOffsetAndePreOffset(target, kOffsetSeconds); }

void CameraControlSuper::Update() {
  if (PausePool::DemiPaused() && !CameraControllBoss::IsShotRunning()) return;
  _shake.eventData();
  _offsetScene.eventData();
  _offsetSkill.eventData();
  const Vec3 extraOffset = _offsetSkill.offset() + _offsetScene.offset();

  _position = engine::Lerp(_position, targetPosition() + offset, tweenLerp);
  _rotation = NextRotation(extraOffset);
  if (const Ref<engine::Camera> camera = mainCamera()) camera->SetFieldOfView(_offsetSkill.fieldOfView());
  Owner()->SetRotation(_rotation);
  Owner()->SetPosition(_position + _rotation * _shake.offset() + extraOffset);
}

Quat CameraControlSuper::NextRotation(Vec3 extraOffset) const {
  constexpr float kFightLerp = 0.462f;
  const Vec3 focus = targetPositionCenter() + skillLook * _offsetSkill.Openness();
  const auto lookFrom = [&](Vec3 eye) { return engine::LookRotation(focus - (eye + extraOffset)); };
  if (tweenType == CameraTweenType::LRMove) return lookFrom(targetPosition() + offset);
  if (Mirel::Level::ZoneState::isAnyZoneInFight() && !CameraControllBoss::IsShotRunning())
    return BlendRotation(_rotation, lookFrom(targetPosition() + offset), kFightLerp);
  return BlendRotation(_rotation, lookFrom(_position), tweenLerp);
}

void CameraControlSuper::Describe(engine::TypeInfo<CameraControlSuper>& type) {
  FIELDS(skillOffset, skillLook);
  OPTIONALS(targetFollower);
  FIELDS(tweenType, tweenLerp, offset);
  METHODS(setOffsetScene);
}

}  // namespace Tolvane
