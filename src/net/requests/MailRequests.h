// Requests of the mailbox. Several mails are named by their ids, joined by "|".
#pragma once

#include "net/requests/GameRequest.h"

namespace mailmod {
class MailResult;
}

namespace Tolvane::Mirel::Data::NetIO {

// Fetches the whole mailbox.
class MailFatchAll : public GameRequest<mailmod::MailResult> {
 public:
  MailFatchAll();

 private:
  void Apply(const mailmod::MailResult& reply) override;
};

// The player has opened one of the common or special mails.
class MailUpdateCommonState : public CommonRequest {
 public:
  explicit MailUpdateCommonState(const std::string& mailids);
};
class MailUpdateSpecialState : public CommonRequest {
 public:
  explicit MailUpdateSpecialState(const std::string& mailids);
};

// What the server may refuse inside its reply: this then fails with that reason.
class MailAction : public CommonRequest {
 protected:
  using GameRequest::GameRequest;
  virtual void Done() {}  // accepted

 private:
  void OnReply(const actionmod::CommonInfo& reply) override;
};

// These leave the mailbox to their sender: he takes the mails out when they succeed.
class MailGetAttach : public MailAction {  // what special mails bring
 public:
  explicit MailGetAttach(const std::string& mailids);
};
class MailDeleteNormal : public MailAction {
 public:
  explicit MailDeleteNormal(const std::string& mailids);
};

// Has the server write the player a mail, as if he had drawn something.
class MailDrawFake : public MailAction {
 public:
  MailDrawFake();

 private:
  void Done() override;
};

}  // namespace Tolvane::Mirel::Data::NetIO
