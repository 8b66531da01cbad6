#include "net/requests/ExpeditionPathRequests.h"

#include <nlohmann/json.hpp>

#include "engine/data/Json.h"
#include "net/requests/GameReply.h"

namespace Tolvane::Mirel::Data::NetIO {

CheckExpedition::CheckExpedition() : PathRequest(1205, "csc/is/open") {}

void CheckExpedition::OnTextData(const std::string& text) {
  const Json reply = engine::MustParseJson(text);
  const Json content = reply.is_object() ? reply.value("content", Json()) : Json();
  if (content == "true" || content == true) ProtocolManager::GetInstance().IsExpeditionOpen = true;
  OnSuccess();
}

NotifyUpdateExpedition::NotifyUpdateExpedition() : PathRequest(1206, "level/count") {}
GetExpeditionProgress::GetExpeditionProgress() : PathRequest(1201, "csc/progress") {}
ResetExpeditionProgress::ResetExpeditionProgress() : PathRequest(1203, "csc/reset") {}
ReceiveChest::ReceiveChest() : PathRequest(1204, "csc/box/commit") {}

namespace {

template <class List>
std::string At(const List& list, size_t i) {
  return i < list.size() ? std::to_string(list[i]) : "";
}

}  // namespace

CommitExpeditionProgress::CommitExpeditionProgress(const std::vector<int64_t>& sids, const std::vector<int>& energy,
                                                   int hp, int state, const std::string& data)
    : PathRequest(1202, "csc/commit",
                  {{"sid1", At(sids, 0)},
                   {"sid2", At(sids, 1)},
                   {"sid3", At(sids, 2)},
                   {"sid4", At(sids, 3)},
                   {"energy1", At(energy, 0)},
                   {"energy2", At(energy, 1)},
                   {"energy3", At(energy, 2)},
                   {"energy4", At(energy, 3)},
                   {"hp", hp},
                   {"data", data},
                   {"state", state}}) {}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterExpeditionPathRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<CheckExpedition>();
  types.Add<NotifyUpdateExpedition>();
  types.Add<GetExpeditionProgress>();
  types.Add<CommitExpeditionProgress>();
  types.Add<ResetExpeditionProgress>();
  types.Add<ReceiveChest>();
}

}  // namespace Tolvane
