// What the sources of requests include: how replies are read, and how classes get their names.
#pragma once

#include <span>

#include "engine/types/TypeRegistry.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetMsgField.h"
#include "net/ProtocolManager.h"
#include "net/requests/GameRequest.h"
#include "proto/Reading.h"
#include "proto/common_info.pb.h"

namespace Tolvane::Mirel::Data::NetIO {

template <class Reply>
void GameRequest<Reply>::OnProtoBufData(const engine::Bytes& bytes) {
  OnReply(proto::Parse<Reply>(bytes));
}

template <class Reply>
void GameRequest<Reply>::OnReply(const Reply& reply) {
  Apply(reply);
  ApplySideData(reply);
  OnSuccess();
}

template <class Reply>
void GameRequest<Reply>::ApplySideData(const Reply& reply) {
  if constexpr (requires { reply.extrainfo(); }) {
    if (reply.has_extrainfo()) ProtocolManager::GetInstance().ParseExtraInfo(reply.extrainfo());
  }
}

std::vector<int64_t> Chosen(std::span<const int64_t> ids);  // without the 0 of empty places

}  // namespace Tolvane::Mirel::Data::NetIO
