#include "features/mail/MailManager.h"

#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/Mail.h"
#include "net/ProtocolManager.h"
#include "net/requests/MailRequests.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/items/GetAwardsPanel.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;
using Mirel::View::Panel::GetAwardsPanel;

namespace {

Mail& Mailbox() { return CurrentUser().GetMails(); }

std::vector<std::string> IdsIn(const std::string& list) { return engine::Text::Split(list, "|"); }

Mail::MailPtr Find(const Mail::Mails& mails, const std::string& id) {
  const auto found = std::ranges::find(mails, id, &ObservableSingleMail::MailContentID);
  return found == mails.end() ? nullptr : *found;
}

void MarkRead(const Mail::MailPtr& mail) {
  if (!mail || mail->Readed()) return;
  mail->SetReaded(true);
  Mailbox().SetNewMailNum(Mailbox().NewMailNum() - 1);
}

}  // namespace

void MailManagerController::Wire(ViewModel& vm) {
  On(vm.UpdateCommonMailState, &MailManagerController::UpdateCommonMailState);
  On(vm.UpdateSpecialMailState, &MailManagerController::UpdateSpecialMailState);
  On(vm.GetAttach, &MailManagerController::GetAttach);
  On(vm.DeleteNormal, &MailManagerController::DeleteNormal);
}

// The list

void MailManagerController::Initialize(ViewModel& vm) {
  using Self = MailManagerController;
  engine::BindCollection(Mailbox().getCommonMails(), vm, {this, &Self::AddCommonMail}, {this, &Self::RemoveCommonMail});
  engine::BindCollection(Mailbox().getSpecialMails(), vm, {this, &Self::AddSpecialMail},
                         {this, &Self::RemoveSpecialMail});
  vm.HaveNew = Mailbox().HaveNewMail();
  vm.NotReadNum = Mailbox().NewMailNum();
  vm.AddBinding(Mailbox().ObservarHaveNewMail().Subscribe({this, [&vm](bool value) { vm.HaveNew = value; }}));
  vm.AddBinding(Mailbox().ObservarNewMailNum().Subscribe({this, [&vm](int value) { vm.NotReadNum = value; }}));
  KeepWithPlayer(vm);
}

void MailManagerController::Add(ObservableSingleMail& mail, bool isSpecial) {
  const auto entry = mailController_->CreateMailContentInfo();
  entry->Info = std::make_shared<MailInfo>(mail);
  entry->Readed = mail.Readed();
  entry->IsSpecialMail = isSpecial;
  const auto follow = [&mail, &shown = *entry](PropertyChangeedObservable&) {
    SetIfChanged(shown.Readed, mail.Readed());
  };
  entry->AddBinding(mail.Subscribe({entry.get(), follow}));
  MailManager->Mails.Add(entry);
}

void MailManagerController::Remove(const ObservableSingleMail& mail, bool isSpecial) {
  const auto shows = [&](const auto& entry) {
    return entry->IsSpecialMail == isSpecial && entry->Info->MailID() == mail.MailContentID();
  };
  auto& entries = MailManager->Mails;
  const auto entry = std::ranges::find_if(entries, shows);
  if (entry != entries.end()) entries.RemoveAt(static_cast<int>(entry - entries.begin()));
}

// The commands

void MailManagerController::UpdateCommonMailState(ViewModel&, const std::string& id) {
  MarkRead(Find(Mailbox().getCommonMails(), id));
  ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<MailUpdateCommonState>(id));
}

void MailManagerController::UpdateSpecialMailState(ViewModel&, const std::string& id) {
  MarkRead(Find(Mailbox().getSpecialMails(), id));
  ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<MailUpdateSpecialState>(id));
}

void MailManagerController::GetAttach(ViewModel&, const std::string& ids) {
  if (ids.empty()) return ScreenTools::Warn(GlobalErrorCode::ARGU_IS_NULL);
  std::vector<MailPtr> mails;  // Kept until the answer: a new fetch may take them out of the mailbox before.
  for (const std::string& id : IdsIn(ids)) {
    const MailPtr mail = Find(Mailbox().getSpecialMails(), id);
    if (!mail)
      UtilLog::LogError("邮件领取时，mailID 无效：{}", ids);
    else if (std::ranges::count(mails, mail) == 0)
      mails.push_back(mail);
  }
  const auto request = std::make_shared<MailGetAttach>(ids);
  request->OnSuccessfulDelegate += {this, [this, mails] { TryFetchLootAndClearMail(mails); }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void MailManagerController::TryFetchLootAndClearMail(const std::vector<MailPtr>& mails) {
  for (const MailPtr& mail : mails) {
    GetAwardsPanel::ShowMailFallItem(MailInfo(*mail).Attachs);
    UserInfoHelper::AddLoot(mail->LootList());
    Mailbox().ReceiveAttachAndRemove(mail->MailContentID());
  }
}

void MailManagerController::DeleteNormal(ViewModel&, const std::string& ids) {
  if (ids.empty()) return ScreenTools::Warn(GlobalErrorCode::ARGU_IS_NULL);
  const std::vector<std::string> mails = IdsIn(ids);
  const auto isGone = [](const std::string& id) { return !Find(Mailbox().getCommonMails(), id); };
  if (std::ranges::any_of(mails, isGone)) {
    UtilLog::LogError("邮件删除时，mailID 无效：{}", ids);
    ScreenTools::Warn(GlobalErrorCode::MAIL_IS_NULL);
  }
  const auto request = std::make_shared<MailDeleteNormal>(ids);
  const auto remove = [mails] {
    for (const std::string& id : mails) Mailbox().RemoveNormal(id);
  };
  request->OnSuccessfulDelegate += {this, remove};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

}  // namespace Tolvane
