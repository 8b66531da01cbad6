#include "rules/RewardEntries.h"

#include "rules/UserInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {

RewardEntries RewardEntries::Of(const LootList& reward, bool needShowStamina) {
  RewardEntries entries;
  std::vector<int64_t> servants, weapons, outfits;  // nothing came before this reward
  UserInfoHelper::LootToDrawResultData(reward, entries.loots, entries.weapons, servants, weapons, outfits,
                                       needShowStamina);
  return entries;
}

RewardEntries RewardEntries::Take(const LootObjects& reward, bool needShowStamina) {
  LootList list;
  list.Parse(reward);
  RewardEntries entries = Of(list, needShowStamina);
  UserInfoHelper::AddLoot(list);
  return entries;
}

}  // namespace Tolvane::Mirel::Data::Entity
