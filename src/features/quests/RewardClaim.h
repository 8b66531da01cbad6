// How quests and achievements claim their rewards.
#pragma once

#include "core/Function.h"
#include "model/bag/LootList.h"

namespace Tolvane::Mirel::Data::NetIO {
class LootRequest;
class NetMsgBase;
}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

// Sends the claim, and after it the fetch that brings the records up to date:
//
//   RewardClaim claim{std::make_shared<AchieveUpdate>(id, type), std::make_shared<GetAllAchieve>()};
//   claim.taken = {this, &AchievementSystemManagerController::dealResult};
//   claim.Send();
struct RewardClaim {
  std::shared_ptr<Mirel::Data::NetIO::LootRequest> request;
  std::shared_ptr<Mirel::Data::NetIO::NetMsgBase> fetch;
  Delegate<void(const Mirel::Data::Entity::LootObjects&)> taken;  // gets the reward, which is not booked yet
  Function refused;
  Function ended;  // once, well or not: also when only the fetch has failed

  void Send() const;
};

}  // namespace Tolvane
