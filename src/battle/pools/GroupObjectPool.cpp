#include "battle/pools/GroupObjectPool.h"

#include "engine/base/Random.h"

namespace Tolvane {

float GroupObjectPool::GetOne() {
  float one = data_.at(index_);
  index_ = (index_ + 1) % data_.size();
  return one;
}

std::span<float> GroupObjectPool::NoSort(std::span<float> array) {
  for (size_t left = array.size(); left > 1; --left) {
    std::swap(array[left - 1], array[engine::Random::Shared().Int(0, static_cast<int>(left))]);
  }
  return array;
}

}  // namespace Tolvane
