// Requests of the mailbox.
#pragma once

#include "net/requests/GameRequest.h"

namespace Tolvane::Mirel::Data::NetIO {

// Fetches all mails. Nothing reads them yet.
class MailFatchAll : public GameRequestBase {
 public:
  MailFatchAll();
};

}  // namespace Tolvane::Mirel::Data::NetIO
