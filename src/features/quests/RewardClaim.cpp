#include "features/quests/RewardClaim.h"

#include "net/ProtocolManager.h"
#include "net/requests/GameRequest.h"

namespace Tolvane {

void RewardClaim::Send() const {
  request->DearResult += [taken = taken](int, const Mirel::Data::Entity::LootObjects& reward) { taken(reward); };
  request->OnFailedDelegate += [refused = refused, ended = ended](const std::string&) {
    refused();
    ended();
  };
  fetch->OnFailedDelegate += [ended = ended](const std::string&) { ended(); };
  Mirel::Data::NetIO::ProtocolManager::GetInstance().SendNormalMessageSeq({request, fetch}, ended);
}

}  // namespace Tolvane
