// Requests of the expedition that go to paths of their own. The game plays it without them.
#pragma once

#include "net/requests/PathRequest.h"

namespace Tolvane::Mirel::Data::NetIO {

class CheckExpedition : public PathRequest {  // whether it is open: ProtocolManager::IsExpeditionOpen
 public:
  CheckExpedition();
  void OnTextData(const std::string& text) override;
};
class NotifyUpdateExpedition : public PathRequest {  // the player has reached its level
 public:
  NotifyUpdateExpedition();
};
class GetExpeditionProgress : public PathRequest {
 public:
  GetExpeditionProgress();
};
class CommitExpeditionProgress : public PathRequest {
 public:  // up to four servants with their energy, the hero's hit points, and the battle as it stands
  CommitExpeditionProgress(const std::vector<int64_t>& sids, const std::vector<int>& energy, int hp, int state,
                           const std::string& data);
};
class ResetExpeditionProgress : public PathRequest {
 public:
  ResetExpeditionProgress();
};
class ReceiveChest : public PathRequest {
 public:
  ReceiveChest();
};

}  // namespace Tolvane::Mirel::Data::NetIO
