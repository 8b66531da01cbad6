// What a reward brings, as the reward screens list it.
#pragma once

#include <vector>

#include "model/bag/DrawResultData.h"
#include "model/bag/LootList.h"

namespace Tolvane::Mirel::Data::Entity {

//   const auto [loots, weapons] = RewardEntries::Take(reply.lootobjects());
//   GetAwardsPanel::ShowShopFallItem(loots, weapons);
struct RewardEntries {
  std::vector<DrawResultData> loots, weapons;

  // The entries tell what is new, so they are made before the reward is added to the player's records.
  static RewardEntries Of(const LootList& reward, bool needShowStamina = false);
  static RewardEntries Take(const LootObjects& reward, bool needShowStamina = false);  // makes them, then adds it
};

}  // namespace Tolvane::Mirel::Data::Entity
