// A copy of a short list on the stack, for walks during which the list itself may change.
#pragma once

#include <cstddef>
#include <memory_resource>
#include <vector>

namespace Tolvane {

// Only a list of more than `kInPlace` entries allocates.
template <class T>
class ListCopy {
 public:
  explicit ListCopy(const std::vector<T>& list) : items_(list.begin(), list.end(), &memory_) {}

  auto begin() const { return items_.begin(); }
  auto end() const { return items_.end(); }

 private:
  static constexpr size_t kInPlace = 64;

  alignas(T) std::byte storage_[kInPlace * sizeof(T)];
  std::pmr::monotonic_buffer_resource memory_{storage_, sizeof storage_};
  std::pmr::vector<T> items_;
};

}  // namespace Tolvane
