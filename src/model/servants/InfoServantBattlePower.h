// One value for each servant.
#pragma once

#include <unordered_map>

namespace Tolvane {

template <class T>
class InfoServantBattlePower {
 public:
  int count() const { return static_cast<int>(hashList_.size()); }
  bool ContainsKey(int64_t servant) const { return hashList_.contains(servant); }
  T Get(int64_t servant) const {  // T() without one
    auto found = hashList_.find(servant);
    return found == hashList_.end() ? T() : found->second;
  }
  void Set(int64_t servant, T value) { hashList_[servant] = std::move(value); }

  static void Describe(engine::TypeInfo<InfoServantBattlePower>& type) {
    using Self = InfoServantBattlePower;
    type.Property("count", &Self::count, nullptr);
    METHODS(ContainsKey, Get, Set);
  }

 private:
  std::unordered_map<int64_t, T> hashList_;
};

}  // namespace Tolvane
