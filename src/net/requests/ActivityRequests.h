// Requests of activities, of the tutorial's records and of role mirrors.
#pragma once

#include "net/requests/GameRequest.h"

namespace Tolvane::Mirel::Data::NetIO {

// Fetches the activities that run. Nothing reads them yet.
class GetAllActivity : public GameRequestBase {
 public:
  GetAllActivity();
};

}  // namespace Tolvane::Mirel::Data::NetIO
