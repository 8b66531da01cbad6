// The client of the realtime messaging service.
// Incomplete: never connects.
#pragma once

#include "engine/core/Services.h"

namespace Tolvane {

class LeanCloudChatSystemManager {
 public:
  static LeanCloudChatSystemManager& GetInstance() { return engine::Services::Get<LeanCloudChatSystemManager>(); }

  void Dispose() {}  // closes the connection and cancels pending tasks
};

}  // namespace Tolvane
