// Which monster records summon which, and how many of each.
#pragma once

#include <cstdint>
#include <deque>
#include <utility>
#include <vector>

namespace Tolvane {

struct MonsterVO;

class MobVOWrapper {
 public:
  explicit MobVOWrapper(const MonsterVO& record) : item_(&record) {}

  void AppendChild(MobVOWrapper& child, int number);  // also becomes the child's parent

  const MonsterVO& GetItem() const { return *item_; }
  bool IsRoot() const { return !HasParent(); }
  bool HasParent() const { return parent_ != nullptr; }
  bool HasChildren() const { return !subDic_.empty(); }
  int Count() const { return count_; }  // how many of it all its summoners summon together

 private:
  const MonsterVO* item_;
  const MobVOWrapper* parent_ = nullptr;  // the last of its summoners
  OrderedMap<const MobVOWrapper*, int> subDic_;
  int count_ = 0;
};

// The records must outlive it.
class MobRelationSelector {
 public:
  void InitList(const std::vector<const MonsterVO*>& records);
  void ClearList() { list_.clear(); }

  std::vector<const MonsterVO*> GetRootItems() const;                    // those that no monster summons
  std::vector<std::pair<const MonsterVO*, int>> GetUnRootItems() const;  // the others, with their counts

 private:
  static void SaveRelation(MobVOWrapper& source, MobVOWrapper& target);

  std::deque<MobVOWrapper> list_;
};

}  // namespace Tolvane
