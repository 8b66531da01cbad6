// Bezier curves, sampled into lists of points.
#pragma once

#include <vector>

namespace Tolvane {

// A quadratic curve. Its `splitCount` samples begin with the start point and stop one short of the end point. Every
// setter samples it again.
class Bezier2 {
 public:
  Bezier2() = default;
  Bezier2(Vec3 startPoint, Vec3 endPoint, Vec3 controlPoint, int splitCount);

  void Set(Vec3 startPoint, Vec3 endPoint, Vec3 controlPoint, int splitCount);
  void SetStartPoint(Vec3 point) { Set(point, end_, control_, splitCount_); }
  void SetEndPoint(Vec3 point) { Set(start_, point, control_, splitCount_); }
  void SetControlPoint(Vec3 point) { Set(start_, end_, point, splitCount_); }
  void SetSplitCount(int count) { Set(start_, end_, control_, count); }

  Vec3 GetStartPoint() const { return start_; }
  Vec3 GetEndPoint() const { return end_; }
  const std::vector<Vec3>& GetPoints() const { return points_; }
  float GetDistanceBetweenPoints() const;  // between the first two samples; 0 with an error line if there are fewer

 private:
  Vec3 start_{}, end_{}, control_{};
  int splitCount_ = 0;
  std::vector<Vec3> points_;
};

// A cubic curve, sampled in the same way.
class Bezier3 {
 public:
  Bezier3(Vec3 startPoint, Vec3 endPoint, Vec3 controlPoint, Vec3 controlPoint1, int splitCount);

  void SetStartPoint(Vec3 point);
  void SetEndPoint(Vec3 point);
  void SetControlPoint(Vec3 controlPoint, Vec3 controlPoint1);
  void SetSplitCount(int count);

  const std::vector<Vec3>& GetPoints() const { return points_; }

 private:
  void Sample();

  Vec3 start_, end_, control_, control1_;
  int splitCount_;
  std::vector<Vec3> points_;
};

}  // namespace Tolvane
