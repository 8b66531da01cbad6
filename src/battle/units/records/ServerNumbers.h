// How the numbers of the server's combat messages become those of the records.
#pragma once

#include <algorithm>
#include <cmath>
#include <limits>

#include "proto/Reading.h"

namespace Tolvane::ServerNumbers {

inline float Seconds(int milliseconds) { return static_cast<float>(milliseconds) / 1000; }
inline float Metres(int centimetres) { return static_cast<float>(centimetres) / 100; }
inline float Fraction(int tenThousandths) { return static_cast<float>(tenThousandths) / 10000; }

// A limit of 0 means that there is none.
template <class T>
T Limit(T value) {
  return value == 0 ? std::numeric_limits<T>::max() : value;
}

// Pools grow on demand, so a count from outside need not be made in full in advance.
inline int PrefilledCount(int count) {
  constexpr int kMost = 100;
  return std::clamp(count, 1, kMost);
}

// Anything that is not a finite float becomes 0, so that it cannot spread through the formulas.
inline float Finite(double value) {
  return std::abs(value) <= std::numeric_limits<float>::max() ? static_cast<float>(value) : 0;
}

// Reads entry `index` of a list into `field`, which keeps its value if the list is too short.
template <class List>
void ReadEntry(const List& list, int index, float& field) {
  if (index < list.size()) field = Finite(list.Get(index));
}

}  // namespace Tolvane::ServerNumbers
