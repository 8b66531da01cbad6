// Small numeric helpers.
#pragma once

#include <limits>
#include <vector>

namespace Tolvane {

struct GMath {
  static float distance(float x, float y) { return std::sqrt(x * x + y * y); }
  static float distanceXZ(Vec3 vec) { return distance(vec.x, vec.z); }  // the height does not count
  static double maxDouble(double a, double b) { return b < a ? a : b; }
  static int RoundToInt(float f);  // halves go up; negative numbers lose their fraction

  // Stops at the ends of the first one's type.
  template <class T>
  static T Sum(T number, int64_t more) {
    int64_t sum;
    if (__builtin_add_overflow(int64_t{number}, more, &sum)) sum = std::numeric_limits<int64_t>::max() + (more < 0);
    return static_cast<T>(std::clamp<int64_t>(sum, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
  }

  // From a value's text. What is no number is 0.
  static float toFloat(const Value& val);
  static int toInt(const Value& val);  // loses the fraction
  static std::vector<int> stringToIntArray(const std::vector<std::string>& val);

  template <class T>
  static int indexOf(const T& val, const std::vector<T>& array) {  // -1: not in it
    auto found = std::ranges::find(array, val);
    return found == array.end() ? -1 : static_cast<int>(found - array.begin());
  }
};

}  // namespace Tolvane
