// A sequence of draws made in advance. Each trigger with a chance has its own, kept by `CLRMath`.
#pragma once

#include <array>
#include <cstdint>

namespace Tolvane {

class RandomValues {
 public:
  static constexpr int maxValueNum = 100;

  RandomValues() { Refill(); }
  void InitValues(uint32_t seed);  // a seed other than 0 re-seeds the shared generator, and so changes all later draws
  float Value();                   // 0 to 0.9999

 private:
  void Refill();

  std::array<float, maxValueNum> values_;
  int index_ = 0;
};

}  // namespace Tolvane
