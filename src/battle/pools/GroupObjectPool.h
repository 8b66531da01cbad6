// A bag of numbers that come out one by one, in an order drawn once, again and again.
#pragma once

#include <span>
#include <vector>

namespace Tolvane {

class GroupObjectPool {
 public:
  explicit GroupObjectPool(std::span<float> array) { GenData(NoSort(array)); }  // at least one; shuffles the array too

  float GetOne();

  static std::span<float> NoSort(std::span<float> array);  // shuffles it in place
  void GenData(std::span<const float> array) { data_.assign(array.begin(), array.end()); }

 private:
  std::vector<float> data_;
  size_t index_ = 0;
};

}  // namespace Tolvane
