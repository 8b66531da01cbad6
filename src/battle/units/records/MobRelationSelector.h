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
  explicit MobVOWrapper(const MonsterVO& record) : item(&record) {}

  void AppendChild(MobVOWrapper& child, int number);  // also becomes the child's parent

  const MonsterVO& GetItem() const { return *item; }
  bool IsRoot() const { return !HasParent(); }
  bool HasParent() const { return parent != nullptr; }
  bool HasChildren() const { return !subDic.empty(); }
  int Count() const { return count; }  // how many of it all its summoners summon together

 private:
  const MonsterVO* item;
  const MobVOWrapper* parent = nullptr;  // the last of its summoners
  OrderedMap<const MobVOWrapper*, int> subDic;
  int count = 0;
};

// The records must outlive it.
class MobRelationSelector {
 public:
  void InitList(const std::vector<const MonsterVO*>& records);
  void ClearList() { _list.clear(); }

  std::vector<const MonsterVO*> GetRootItems() const;                    // those that no monster summons
  std::vector<std::pair<const MonsterVO*, int>> GetUnRootItems() const;  // the others, with their counts

 private:
  static void SaveRelation(MobVOWrapper& source, MobVOWrapper& target);

  std::deque<MobVOWrapper> _list;
};

}  // namespace Tolvane
