#include "battle/buffs/bullets/MotionBezier.h"

#include "battle/buffs/bullets/Emit.h"
#include "engine/base/Random.h"

namespace Tolvane {
namespace {

constexpr float kStepsPerSecond = 30;
constexpr int kMaxPoints = 4096;
constexpr float kMinBulge = 0.3f, kMaxBulge = 0.6f;  // of a disturbed curve; the upper half goes to the other side
constexpr float kMinSway = 1.5f, kMaxSway = 2;       // of the visual points, from the curve
constexpr float kVisualPointSpacing = 2.5f;

// One point for each step that the distance takes.
int SplitCount(Vec3 from, Vec3 to, float speed) {
  return std::clamp(engine::RoundEven(glm::distance(from, to) / (speed / kStepsPerSecond)), 1, kMaxPoints);
}

Vec3 SideOf(Vec3 direction) { return engine::Normalize(glm::cross(direction, Vec3(0, 1, 0))); }

Vec3 ControlPoint(Vec3 start, Vec3 end, float rate) {
  return (start + end) / 2.0f + SideOf(end - start) * rate * glm::distance(start, end);
}

float DrawBulge() {
  const float bulge = engine::Random::Shared().Float(kMinBulge, kMaxBulge);
  return bulge > (kMinBulge + kMaxBulge) / 2 ? -bulge : bulge;
}

}  // namespace

void MotionBezier::SetTarget(Ref<SceneObject> target) {
  Motion::SetTarget(target);
  if (!target) return;
  sourcePoint_ = Source().Position();
  targetPoint_ = target->Position();
  const Ref<Emit> emit = GetBullet().GetEmit();
  controlRate_ = (emit ? emit->NextControlRate() : std::nullopt).value_or(tpl_.controllPointRate);
  ReCalulateBezier();
}

void MotionBezier::ReCalulateBezier() {
  const Vec3 start = Source().Position(), end = Rotate::GetEntityPos(target_);
  const int count = SplitCount(sourcePoint_, targetPoint_, static_cast<float>(tpl_.speed));
  curve_.Set(start, end, ControlPoint(start, end, controlRate_), count);
  nextPoint_ = 1;
  targetPoint_ = target_->Position();
}

bool MotionBezier::Move() {
  if (!target_) return false;
  if (!engine::Near(target_->Position(), targetPoint_)) ReCalulateBezier();
  if (nextPoint_ >= curve_.GetPoints().size()) {
    ReCalulateBezier();
    nextPoint_ = 0;
    return false;
  }
  ChangeDirection();
  stepVector_ = curve_.GetPoints()[nextPoint_++] - Source().Position();
  return true;
}

// Level, and backwards like every bullet model.
void MotionBezier::ChangeDirection() {
  const std::vector<Vec3>& points = curve_.GetPoints();
  Source().LookAt(nextPoint_ + 1 < points.size() ? points[nextPoint_ + 1] : target_->Position());
  Source().SetLocalEulerAngles({0, Source().LocalEulerAngles().y + 180, 0});
}

MotionBezierDisturbance::MotionBezierDisturbance(Bullet& bullet, const MotionBezierDistuibanceTPL& tpl)
    : MotionLine(bullet, tpl), controlRate_(DrawBulge()) {}

void MotionBezierDisturbance::SetTarget(Ref<SceneObject> target) {
  MotionLine::SetTarget(target);
  if (!target) return;
  const Vec3 start = Source().Position(), end = Rotate::GetEntityPos(target);
  const int count = SplitCount(start, target->Position(), GetSpeed());
  GenVisualPoints(Bezier2(start, end, ControlPoint(start, end, controlRate_), count));
}

void MotionBezierDisturbance::GenVisualPoints(const Bezier2& curve) {
  const std::vector<Vec3>& points = curve.GetPoints();
  const float gap = curve.GetDistanceBetweenPoints();
  float sway = engine::Random::Shared().Float(kMinSway, kMaxSway);

  visualPoints_ = {curve.GetStartPoint()};
  for (int i = 1; gap > 0 && i <= kMaxPoints; ++i) {
    const size_t index = std::max(1, engine::RoundEven(kVisualPointSpacing / gap * static_cast<float>(i)));
    if (index >= points.size()) break;
    sway = -sway;
    visualPoints_.push_back(points[index - 1] + SideOf(points[index] - points[index - 1]) * sway);
  }
  visualPoints_.push_back(curve.GetEndPoint());
}

}  // namespace Tolvane
