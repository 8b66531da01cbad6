// Requests of the activity play's rule modes.
#pragma once

#include "net/requests/GameRequest.h"

namespace Tolvane::Mirel::Data::NetIO {

// Each fetches how far the player is with one rule. Nothing reads that yet.
class GetRule1Data : public GameRequestBase {
 public:
  GetRule1Data();
};
class GetRule3Data : public GameRequestBase {
 public:
  GetRule3Data();
};
class GetRule4Data : public GameRequestBase {
 public:
  GetRule4Data();
};
class GetRule5Data : public GameRequestBase {
 public:
  GetRule5Data();
};

}  // namespace Tolvane::Mirel::Data::NetIO
