// A smooth curve through a list of points: one cubic segment between each two of them.
#pragma once

#include <array>
#include <vector>

namespace Tolvane {

struct GMathBezier {
  struct BezierData {
    float distanceXZ() const;  // the horizontal length of the last chord only
    void destroy() { *this = {}; }

    std::vector<Vec3> pointArr;
    std::vector<std::array<Vec3, 2>> pointPCArr;  // the inner control points of each segment
    std::vector<float> tArr;                      // the curve's parameter at the end of each segment
    float t = 0;                                  // of the last evaluation
    Vec3 result{0};
  };

  // These build a curve and evaluate it at t, 0 to 1. Unless a table says otherwise, each segment's share of the
  // parameter is that of its chord's length.
  static BezierData getBezier(std::vector<Vec3> points, float t) { return getBezier(std::move(points), {}, t); }
  static BezierData getBezier(std::vector<Vec3> points, std::vector<float> tArr, float t);
  static BezierData& getBezier(BezierData& curve, float t);  // sets its `t` and `result`

  // After its points have changed, these two bring a curve up to date without allocating.
  static void mathCPPoint(BezierData& curve);
  static void mathT(BezierData& curve);

  static Vec3 mathBezier(Vec3 a, Vec3 b, Vec3 c, Vec3 d, float t);  // one segment
};

}  // namespace Tolvane
