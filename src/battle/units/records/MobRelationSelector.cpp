/*
 * Links monster records by the summon slots they carry, then splits them into roots and summoned
 * ones with their numbers. InitList has to run before either list is asked for.
 */
#include "battle/units/records/MobRelationSelector.h"

#include "battle/units/records/MonsterVO.h"
#include "core/GMath.h"

namespace Tolvane {

// Numbers add up over all summoners: 2 from one and 3 from another give a count of 5.
void MobVOWrapper::AppendChild(MobVOWrapper& child, int number) {
  subDic_[&child] = GMath::Sum(subDic_[&child], number);
  child.count_ = GMath::Sum(child.count_, number);
  child.parent_ = this;
}

void MobRelationSelector::InitList(const std::vector<const MonsterVO*>& records) {
  // All wrappers are added before any are linked, as links are pointers into list_.
  for (const MonsterVO* record : records) list_.emplace_back(*record);
  for (auto first = list_.begin(); first != list_.end(); ++first) {
    // Each pair is tried in both directions, but no record is paired with itself, so summoning
    // itself doesn't stop it from being a root.
    for (auto second = std::next(first); second != list_.end(); ++second) {
      SaveRelation(*first, *second);
      SaveRelation(*second, *first);
    }
  }
}

void MobRelationSelector::SaveRelation(MobVOWrapper& source, MobVOWrapper& target) {
  const MonsterVO& summoner = source.GetItem();
  const std::pair<int64_t, int> slots[] = {{summoner.SummonMob1, summoner.SummonNum1},
                                           {summoner.SummonMob2, summoner.SummonNum2},
                                           {summoner.SummonMob3, summoner.SummonNum3}};
  for (const auto& [id, number] : slots) {
    // Two slots with the same id both count.
    if (id != 0 && id == target.GetItem().ID) source.AppendChild(target, number);
  }
}

std::vector<const MonsterVO*> MobRelationSelector::GetRootItems() const {
  std::vector<const MonsterVO*> roots;
  for (const MobVOWrapper& wrapper : list_) {
    if (wrapper.IsRoot()) roots.push_back(&wrapper.GetItem());
  }
  return roots;
}

std::vector<std::pair<const MonsterVO*, int>> MobRelationSelector::GetUnRootItems() const {
  std::vector<std::pair<const MonsterVO*, int>> summons;
  for (const MobVOWrapper& wrapper : list_) {
    if (wrapper.HasParent()) summons.emplace_back(&wrapper.GetItem(), wrapper.Count());
  }
  return summons;
}

}  // namespace Tolvane
