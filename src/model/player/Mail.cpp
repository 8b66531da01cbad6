#include "model/player/Mail.h"

#include <ranges>

#include "engine/viewmodel/ScriptMembers.h"
#include "proto/mail.pb.h"

namespace Tolvane::Mirel::Data::Entity {

void Mail::SetNewMailNum(int value) {
  newMailNum_ = value;
  if (value < 1)
    haveNewMail_ = false;
  else if (!haveNewMail_)
    haveNewMail_ = true;
}

// What the server has

void Mail::UpdateMail(const Details& MailContents, const Details& SpecialMailContents) {
  SetNewMailNum(0);
  UpdateCommonMail(MailContents);
  UpdateSpecialMail(SpecialMailContents);
}

void Mail::UpdateCommonMail(const Details& MailContents) { Merge(commonMails_, MailContents); }
void Mail::UpdateSpecialMail(const Details& SpecialMailContents) { Merge(specialMails_, SpecialMailContents); }

void Mail::Merge(Mails& mails, const Details& contents) {
  std::unordered_set<std::string_view> sent;
  for (const mailmod::MailDetail& content : contents) sent.insert(content.mailid());
  for (const MailPtr& mail : std::vector(mails.begin(), mails.end())) {
    if (!sent.contains(mail->MailContentID())) mails.Remove(mail);
  }

  for (int i = contents.size() - 1; i >= 0; --i) {  // so that new ones stand in the server's order
    const mailmod::MailDetail& content = contents[i];
    const auto held =
        std::ranges::find(std::views::reverse(mails), content.mailid(), &ObservableSingleMail::MailContentID);
    if (held != std::ranges::rend(mails))
      (*held)->Update(content);
    else
      mails.Insert(0, std::make_shared<ObservableSingleMail>(content));
    if (!content.readed()) SetNewMailNum(newMailNum_ + 1);
  }
}

// What the player does

void Mail::ReceiveAttachAndRemove(std::string_view id) { Remove(specialMails_, id); }
void Mail::RemoveNormal(std::string_view id) { Remove(commonMails_, id); }

void Mail::Remove(Mails& mails, std::string_view id) {
  const auto found = std::ranges::find(mails, id, &ObservableSingleMail::MailContentID);
  if (found == mails.end()) return;
  const MailPtr mail = *found;
  mails.Remove(mail);
  if (!mail->Readed()) SetNewMailNum(newMailNum_ - 1);
}

void Mail::Describe(engine::TypeInfo<Mail>& type) {
  type.Method("getCommonMails", +[](Mail& mails) { return &mails.getCommonMails(); });
  type.Method("getSpecialMails", +[](Mail& mails) { return &mails.getSpecialMails(); });
  type.Property("ObservarNewMailNum", &Mail::ObservarNewMailNum, nullptr);
  type.Property("ObservarHaveNewMail", &Mail::ObservarHaveNewMail, nullptr);
  type.Property("NewMailNum", &Mail::NewMailNum, &Mail::SetNewMailNum);
  type.Property("HaveNewMail", &Mail::HaveNewMail, &Mail::SetHaveNewMail);
  METHODS(ReceiveAttachAndRemove, RemoveNormal);
}

}  // namespace Tolvane::Mirel::Data::Entity
