// The bag as plain values.
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>

namespace Tolvane::Mirel::Data::Entity {

// A stack of one item.
class SinglePackage {
 public:
  SinglePackage() = default;
  SinglePackage(int64_t originID, int originCount, int max) : id_(originID), count_(originCount), max_(max) {}
  explicit SinglePackage(const std::array<int64_t, 3>& row)  // the same three
      : SinglePackage(row[0], static_cast<int>(row[1]), static_cast<int>(row[2])) {}

  int64_t ID() const { return id_; }
  int Count() const { return count_; }
  void SetCount(int count) { count_ = std::min(count, max_); }
  int Reset(const std::array<int64_t, 3>&) { return 0; }  // nothing

 private:
  int64_t id_ = 0;
  int count_ = 0, max_ = 0;
};

struct PackageDetail : engine::Object {};  // can be registered; it holds nothing

}  // namespace Tolvane::Mirel::Data::Entity
