// The player's mailbox.
#pragma once

#include <memory>

#include "engine/viewmodel/Collection.h"
#include "engine/viewmodel/Property.h"
#include "model/player/ObservableSingleMail.h"

namespace Tolvane::Mirel::Data::Entity {

// Common mails can be read and deleted; special ones bring something and go when that is taken. The newest stand first.
class Mail : public engine::Object {
 public:
  using MailPtr = std::shared_ptr<ObservableSingleMail>;
  using Mails = engine::Collection<MailPtr>;
  using Details = google::protobuf::RepeatedPtrField<mailmod::MailDetail>;

  Mails& getCommonMails() { return commonMails_; }
  Mails& getSpecialMails() { return specialMails_; }

  // Unread ones in both lists
  int NewMailNum() const { return newMailNum_; }
  void SetNewMailNum(int value);  // sets the other as well
  engine::Property<int>& ObservarNewMailNum() { return newMailNum_; }
  bool HaveNewMail() const { return haveNewMail_; }
  void SetHaveNewMail(bool value) { haveNewMail_ = value; }
  engine::Property<bool>& ObservarHaveNewMail() { return haveNewMail_; }

  // What the server has. Mails that stay keep their objects.
  void UpdateMail(const Details& MailContents, const Details& SpecialMailContents);
  void UpdateCommonMail(const Details& MailContents);
  void UpdateSpecialMail(const Details& SpecialMailContents);

  void ReceiveAttachAndRemove(std::string_view id);  // a special one
  void RemoveNormal(std::string_view id);            // a common one

  static void Describe(engine::TypeInfo<Mail>& type);

 private:
  void Merge(Mails& mails, const Details& contents);
  void Remove(Mails& mails, std::string_view id);

  engine::Property<int> newMailNum_{0};
  engine::Property<bool> haveNewMail_{false};
  Mails commonMails_, specialMails_;
};

}  // namespace Tolvane::Mirel::Data::Entity
