// The managers of what the server sends besides its replies, by their type.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane {

//   MngrDataServer::GetData<ServerDataChatMngr>().AddChat(line);
class MngrDataServer {
 public:
  template <class T>
  static T& GetData() {
    return engine::Services::Get<T>();
  }
};

}  // namespace Tolvane
