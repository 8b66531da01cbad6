// What the player has done with his letters. They are fetched again when he chooses another language.
#include <set>

#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "net/NetMsgField.h"
#include "net/requests/MailRequests.h"
#include "net/requests/RoleRequests.h"
#include "offline/OfflineBooks.h"
#include "proto/mail.pb.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

struct Letters {
  std::set<std::string> read, gone;
};
Letters& Get() { return engine::Services::Get<Letters>(); }

template <class Request, std::set<std::string> Letters::* kept>
void Note(const Request& request) {
  for (const std::string& id : engine::Text::Split(Argument(request, NetMsgField::mailids), "|"))
    (Get().*kept).insert(id);
}

void TellLetters(const MailFatchAll&, mailmod::MailResult& reply) {
  for (auto* letters : {reply.mutable_normalmail(), reply.mutable_specialmail()}) {
    const auto isGone = [](const mailmod::MailDetail& letter) { return Get().gone.contains(letter.mailid()); };
    letters->erase(std::remove_if(letters->begin(), letters->end(), isGone), letters->end());
    for (mailmod::MailDetail& letter : *letters)
      letter.set_readed(letter.readed() || Get().read.contains(letter.mailid()));
  }
}

void ForgetLetters(const RoleLoginLogic&) { Get() = {}; }

}  // namespace

void OfflineBooks::KeepLetters() {
  On(&ForgetLetters);
  On(&Note<MailUpdateCommonState, &Letters::read>);
  On(&Note<MailUpdateSpecialState, &Letters::read>);
  On(&Note<MailDeleteNormal, &Letters::gone>);
  On(&Note<MailGetAttach, &Letters::gone>);
  On(&TellLetters);
}

}  // namespace Tolvane::Mirel::Data::NetIO
