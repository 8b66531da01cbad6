#include "battle/buffs/bullets/Motion.h"

#include <cmath>
#include <glm/trigonometric.hpp>
#include <limits>

#include "battle/buffs/bullets/Bullet.h"

namespace Tolvane {
namespace {

constexpr float kShortestFrame = 0.01f, kUsualFrame = 0.033f;

}  // namespace

Motion::Motion(Bullet& bullet, const MotionTPL& tpl)
    : bullet_(bullet), rotate_(tpl.facing), lifeRemaining_(tpl.life), hasLife_(tpl.life != 0) {}

void Motion::SetTarget(Ref<SceneObject> target) {
  target_ = target;
  if (rotate_) rotate_->SetTarget(target);
}

void Motion::SetTargetPos(Vec3 position) {
  target_ = nullptr;
  targetPos_ = position;
}

bool Motion::Move() {
  if (!std::exchange(hasLife_, true)) lifeRemaining_ = DefaultLife();
  if (lifeRemaining_ <= 0) {
    OnLifeEnd();
    return false;
  }
  lifeRemaining_ -= engine::Time::Delta();
  if (rotate_) rotate_->Update(*this);
  return true;
}

float Motion::DefaultLife() const { return std::numeric_limits<float>::infinity(); }

float Motion::FrameTime() {
  const float delta = engine::Time::Delta();
  return delta < kShortestFrame ? kUsualFrame : delta;
}

SceneObject& Motion::Source() const { return *bullet_.GetSourceObj(); }

bool MotionLineSegment::Move() {
  stepVector_ = target_ ? Rotate::GetEntityPos(target_) + offset_ - Source().Position() : Vec3();
  return true;
}

bool MotionRound::Move() {
  Motion::Move();
  phase_ += glm::radians(static_cast<float>(tpl_.angle));
  stepVector_ = Vec3(std::sin(phase_), 0, std::cos(phase_)) * static_cast<float>(tpl_.radius) - Source().Position();
  return true;
}

}  // namespace Tolvane
