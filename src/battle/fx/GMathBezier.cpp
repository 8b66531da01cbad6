#include "battle/fx/GMathBezier.h"

#include "battle/units/GroundMath.h"

namespace Tolvane {
namespace {

Vec3 Middle(Vec3 a, Vec3 b) { return (a + b) * 0.5f; }

}  // namespace

float GMathBezier::BezierData::distanceXZ() const {
  return pointArr.size() < 2 ? 0 : FlatDistance(pointArr.back(), pointArr[pointArr.size() - 2]);
}

// The tangent at a point is parallel to the line between the middles of its two chords.
void GMathBezier::mathCPPoint(BezierData& curve) {
  const std::vector<Vec3>& points = curve.pointArr;
  auto& controls = curve.pointPCArr;
  controls.clear();
  const int last = static_cast<int>(points.size()) - 1;
  for (int i = 0; i < last; ++i) {
    const Vec3 middle = Middle(points[i], points[i + 1]);
    const Vec3 before = Middle(points[i], points[std::abs(i - 1)]);
    const Vec3 after = Middle(points[i + 1], points[std::min(i + 2, last)]);
    controls.push_back({middle + points[i] - Middle(middle, before), middle + points[i + 1] - Middle(middle, after)});
  }
}

void GMathBezier::mathT(BezierData& curve) {
  const std::vector<Vec3>& points = curve.pointArr;
  std::vector<float>& ends = curve.tArr;
  ends.clear();
  float length = 0;
  for (size_t i = 1; i < points.size(); ++i) {
    length += glm::distance(points[i - 1], points[i]);
    ends.push_back(length);
  }
  for (float& end : ends) end = length > 0 ? end / length : 1;
}

GMathBezier::BezierData GMathBezier::getBezier(std::vector<Vec3> points, std::vector<float> tArr, float t) {
  BezierData curve;
  curve.pointArr = std::move(points);
  curve.tArr = std::move(tArr);
  mathCPPoint(curve);
  if (curve.tArr.size() != curve.pointPCArr.size()) mathT(curve);
  getBezier(curve, t);
  return curve;
}

GMathBezier::BezierData& GMathBezier::getBezier(BezierData& curve, float t) {
  curve.t = t;
  if (curve.tArr.empty()) {
    curve.result = curve.pointArr.empty() ? Vec3(0) : curve.pointArr.front();
    return curve;
  }
  size_t i = 0;
  while (i + 1 < curve.tArr.size() && t >= curve.tArr[i]) ++i;
  const float start = i == 0 ? 0 : curve.tArr[i - 1];
  const float span = curve.tArr[i] - start;
  const auto& [first, second] = curve.pointPCArr[i];
  curve.result = mathBezier(curve.pointArr[i], first, second, curve.pointArr[i + 1], span > 0 ? (t - start) / span : 1);
  return curve;
}

Vec3 GMathBezier::mathBezier(Vec3 a, Vec3 b, Vec3 c, Vec3 d, float t) {
  const float u = std::clamp(t, 0.0f, 1.0f);
  const float v = 1 - u;
  return v * v * v * a + 3 * u * v * v * b + 3 * u * u * v * c + u * u * u * d;
}

}  // namespace Tolvane
