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

  // Both stop at the ends of the first one's type.
  template <class T>
  static T Sum(T number, int64_t more) {
    int64_t sum;
    return __builtin_add_overflow(int64_t{number}, more, &sum) ? End<T>(more > 0) : Fit<T>(sum);
  }
  template <class T>
  static T Difference(T number, int64_t less) {
    int64_t rest;
    return __builtin_sub_overflow(int64_t{number}, less, &rest) ? End<T>(less < 0) : Fit<T>(rest);
  }

  // Tables write the id of a level as the id of what has it, followed by the level: IdOfLevel(1001, 7, 100) is 100107.
  // One that is too long runs over, and no row has it.
  static int64_t IdOfLevel(int64_t id, int64_t level, uint64_t digits) {
    return static_cast<int64_t>(static_cast<uint64_t>(id) * digits + static_cast<uint64_t>(level));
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

 private:
  template <class T>
  static constexpr T End(bool upper) {
    return upper ? std::numeric_limits<T>::max() : std::numeric_limits<T>::min();
  }
  template <class T>
  static T Fit(int64_t number) {
    return static_cast<T>(std::clamp<int64_t>(number, End<T>(false), End<T>(true)));
  }
};

}  // namespace Tolvane
