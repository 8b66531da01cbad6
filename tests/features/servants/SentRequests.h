// What the commands of the servant screens send.
#pragma once

#include <set>

#include "net/ProtocolManager.h"
#include "support/SampleSession.h"

namespace Tolvane {

// All requests since the last call, such as "30011 servantcardids=1001": codes, and the arguments of their own.
std::string SentRequests(auto& session) {
  const std::set<std::string> everyRequests = {"enc", "hwid", "idempotency", "roleid", "sign", "time"};
  std::map<int64_t, std::string> requests;
  for (int step = 0; step < 20; ++step) {
    for (const auto& [id, request] : Mirel::Data::NetIO::ProtocolManager::GetInstance().MsgPool) {
      std::string& text = requests[id] = std::to_string(request->code);
      for (const auto& [name, value] : request->argumentDic) {
        if (!everyRequests.contains(name)) text += fmt::format(" {}={}", name, value.value_or(""));
      }
    }
    session.world.Steps(1);
  }
  std::string all;
  for (const auto& [id, request] : requests) all += (all.empty() ? "" : ", ") + request;
  return all;
}

}  // namespace Tolvane
