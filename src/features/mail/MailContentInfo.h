// One mail of the mailbox, as its screen shows it.
#pragma once

#include "features/lobby/LobbyController.h"
#include "model/NotifyingRecord.h"
#include "model/bag/DrawResultData.h"

namespace Tolvane {

namespace Mirel::Data::Entity {
class ObservableSingleMail;
}

// What the mail says and brings. None of it changes after the mail's arrival.
class MailInfo : public NotifyingRecord {
 public:
  MailInfo() = default;
  explicit MailInfo(const Mirel::Data::Entity::ObservableSingleMail& mail);

  NOTIFYING(std::string, MailID);
  NOTIFYING(std::string, Title);
  NOTIFYING(std::string, From);
  NOTIFYING(std::string, Content);
  NOTIFYING(bool, HaveAttach);
  NOTIFYING(std::string, ReceiveTime);  // "2026-12-24 08:00:00"
  NOTIFYING(std::string, AttachID);
  std::vector<DrawResultData> Attachs;  // those of a kind that the client knows

  int Date() const;         // of its arrival, such as 20261224; 0 if its time begins with no date
  std::string Day() const;  // the same as "2026-12-24"; without a date, the time as it came
};

class MailContentInfoViewModel : public engine::ViewModel {
 public:
  // The mailbox that lists it; null once it is gone. The caller includes that class.
  template <class Owner = MailManagerViewModel>
  Owner* ParentMailManager() const {
    return Parent<Owner>();
  }

  engine::Property<std::shared_ptr<const MailInfo>> Info{this, "Info"};
  engine::Property<bool> Readed{this, "Readed"};
  engine::Property<bool> IsSpecialMail{this, "IsSpecialMail"};  // it has attachments, and goes when they are taken
};

class MailContentInfoController : public LobbyController<MailContentInfoViewModel> {
 public:
  std::shared_ptr<MailContentInfoViewModel> CreateMailContentInfo() { return Create(); }
};

}  // namespace Tolvane
