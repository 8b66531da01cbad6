#include "battle/fx/retired/GroupTraceMotion.h"

#include "battle/pools/GroupObjectPool.h"
#include "battle/units/AgentEntity.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {
namespace {

constexpr float kArrivalDistance = 1;
constexpr int kFewestPoints = 5, kMostPoints = 10000;

Vec3 GetControlPoint(Vec3 start, Vec3 end, float rate) {
  const Vec3 sideways = engine::Normalize(glm::cross(end - start, Vec3(0, 1, 0)));
  return (start + end) / 2.0f + sideways * rate * glm::distance(start, end);
}

}  // namespace

void GroupTraceMotion::Begin() {
  if (!groupRateData.empty()) controlRate_ = GroupObjectPool(groupRateData).GetOne();
  ReCalulateBezier();
}

void GroupTraceMotion::ResetTarget(Ref<Entity> target) {
  Mover::ResetTarget(target);
  ReCalulateBezier();
}

void GroupTraceMotion::ReCalulateBezier() {
  if (!entity_ || !target_) return;
  const Vec3 start = Body().Position(), end = target_->centerPosition();
  const float seconds = spd > 0 ? glm::distance(entity_->centerPosition(), end) / spd : 0;
  const int splitCount = std::min(engine::RoundEven(double{seconds} * engine::Time::TargetRate()), kMostPoints);
  engine::Log::Error("count >>> {}", splitCount);
  bezierLine_.Set(start, end, GetControlPoint(start, end, controlRate_), splitCount);
  curLinePointIndex_ = 1;
  targetPoint_ = target_->Owner()->Position();
}

void GroupTraceMotion::Step() {
  if (ReportTargetHit()) return;
  if (!engine::Near(target_->Owner()->Position(), targetPoint_)) ReCalulateBezier();
  if (curLinePointIndex_ >= PointCount()) {
    ReCalulateBezier();
    curLinePointIndex_ = 0;
    if (glm::length(TowardsTarget()) < kArrivalDistance || PointCount() < kFewestPoints) return entity_->OnHitTarget();
  }
  ChangeDirection();
  Body().SetPosition(bezierLine_.GetPoints()[curLinePointIndex_]);
  ++curLinePointIndex_;
}

// Agents face backwards, and only turn about the vertical axis.
void GroupTraceMotion::ChangeDirection() const {
  const int next = curLinePointIndex_ + 1;
  if (next >= PointCount()) return;
  Body().LookAt(next == PointCount() - 1 ? target_->centerPosition() : bezierLine_.GetPoints()[next]);
  Body().SetLocalEulerAngles({0, Body().LocalEulerAngles().y + 180, 0});
}

void GroupTraceMotion::Describe(engine::TypeInfo<GroupTraceMotion>& type) { FIELDS(spd, groupRateData); }

}  // namespace Tolvane
