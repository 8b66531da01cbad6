// A game server that refuses.
#pragma once

#include <fmt/format.h>

#include "config/ManagerOfflineIO.h"
#include "engine/http/Http.h"
#include "proto/error.pb.h"
#include "support/TestMessage.h"

namespace Tolvane {

// From now on each request is sent, and refused with that code, such as "E35010".
inline void RefuseAll(std::string_view code) {
  const auto refusal =
      MessageOf<actionmod::ErrorProto>(fmt::format("CheckString: 'sample refusal' Error: 'us#{}'", code));
  ManagerOfflineIO::SetType(ManagerOfflineIO::OfflineType::none);
  engine::Http::Answer([reply = engine::HttpReply{.body = refusal.SerializeAsString()}](const auto&) { return reply; });
}

}  // namespace Tolvane
