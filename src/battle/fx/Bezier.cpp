#include "battle/fx/Bezier.h"

#include "core/UtilLog.h"

namespace Tolvane {
namespace {

Vec3 Quadratic(Vec3 start, Vec3 control, Vec3 end, float t) {
  return engine::Lerp(engine::Lerp(start, control, t), engine::Lerp(control, end, t), t);
}

template <class Curve>
void SampleInto(std::vector<Vec3>& points, int count, Curve pointAt) {
  points.resize(std::max(count, 0));
  for (int i = 0; i < count; ++i) points[i] = pointAt(static_cast<float>(i) / static_cast<float>(count));
}

}  // namespace

Bezier2::Bezier2(Vec3 startPoint, Vec3 endPoint, Vec3 controlPoint, int splitCount) {
  Set(startPoint, endPoint, controlPoint, splitCount);
}

void Bezier2::Set(Vec3 startPoint, Vec3 endPoint, Vec3 controlPoint, int splitCount) {
  start_ = startPoint;
  end_ = endPoint;
  control_ = controlPoint;
  splitCount_ = splitCount;
  SampleInto(points_, splitCount_, [this](float t) { return Quadratic(start_, control_, end_, t); });
}

float Bezier2::GetDistanceBetweenPoints() const {
  if (points_.size() >= 2) return glm::distance(points_[0], points_[1]);
  UtilLog::LogError("points count must > 2");
  return 0;
}

Bezier3::Bezier3(Vec3 startPoint, Vec3 endPoint, Vec3 controlPoint, Vec3 controlPoint1, int splitCount)
    : start_(startPoint), end_(endPoint), control_(controlPoint), control1_(controlPoint1), splitCount_(splitCount) {
  Sample();
}

void Bezier3::SetStartPoint(Vec3 point) {
  start_ = point;
  Sample();
}

void Bezier3::SetEndPoint(Vec3 point) {
  end_ = point;
  Sample();
}

void Bezier3::SetControlPoint(Vec3 controlPoint, Vec3 controlPoint1) {
  control_ = controlPoint;
  control1_ = controlPoint1;
  Sample();
}

void Bezier3::SetSplitCount(int count) {
  splitCount_ = count;
  Sample();
}

void Bezier3::Sample() {
  SampleInto(points_, splitCount_, [this](float t) {
    return engine::Lerp(Quadratic(start_, control_, control1_, t), Quadratic(control_, control1_, end_, t), t);
  });
}

}  // namespace Tolvane
