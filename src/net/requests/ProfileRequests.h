// Requests of the player's profile and of the session's side information.
#pragma once

#include "net/requests/GameRequest.h"
#include "net/requests/PathRequest.h"

namespace Tolvane::Mirel::Data::NetIO {

// Tells the server on what the game runs.
class UploadDeviceInfo : public PathRequest {
 public:
  explicit UploadDeviceInfo(const std::string& deviceInfo);
};

}  // namespace Tolvane::Mirel::Data::NetIO
