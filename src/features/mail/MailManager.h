// The player's mailbox, for the lobby's screens.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/mail/MailContentInfo.h"

namespace Tolvane {

// Follows the player's record. A command takes the id of a mail, and the last two also several, joined by "|":
//   engine::ViewModelContainer::Current().Find<MailManagerViewModel>()->GetAttach("17|21");
class MailManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "MailManager";

  engine::Property<bool> HaveNew{this, "HaveNew"};
  engine::Property<int> NotReadNum{this, "NotReadNum"};
  engine::Children<MailContentInfoViewModel> Mails{this, "Mails"};  // in no order

  engine::Command<std::string> UpdateCommonMailState{this, "UpdateCommonMailState"};  // the player has read it
  engine::Command<std::string> UpdateSpecialMailState{this, "UpdateSpecialMailState"};
  engine::Command<std::string> GetAttach{this, "GetAttach"};        // of special mails, which then go
  engine::Command<std::string> DeleteNormal{this, "DeleteNormal"};  // the other mails
};

// Mails leave the mailbox only after the server has agreed.
class MailManagerController : public LobbyController<MailManagerViewModel> {
  using ViewModel = MailManagerViewModel;
  using MailPtr = std::shared_ptr<Mirel::Data::Entity::ObservableSingleMail>;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;

  // The list
  void AddCommonMail(const MailPtr& mail) { Add(*mail, false); }
  void AddSpecialMail(const MailPtr& mail) { Add(*mail, true); }
  void RemoveCommonMail(const MailPtr& mail) { Remove(*mail, false); }
  void RemoveSpecialMail(const MailPtr& mail) { Remove(*mail, true); }
  void Add(Mirel::Data::Entity::ObservableSingleMail& mail, bool isSpecial);
  void Remove(const Mirel::Data::Entity::ObservableSingleMail& mail, bool isSpecial);

  // The commands
  void UpdateCommonMailState(ViewModel& vm, const std::string& id);
  void UpdateSpecialMailState(ViewModel& vm, const std::string& id);
  void GetAttach(ViewModel& vm, const std::string& ids);
  void TryFetchLootAndClearMail(const std::vector<MailPtr>& mails);
  void DeleteNormal(ViewModel& vm, const std::string& ids);

  engine::Inject<MailContentInfoController> mailController_{this};
};

class MailManagerViewBase : public engine::View<MailManagerViewModel> {
 public:
  void ExecuteUpdateCommonMailState(const std::string& id) { Model().UpdateCommonMailState(id); }
  void ExecuteUpdateSpecialMailState(const std::string& id) { Model().UpdateSpecialMailState(id); }
  void ExecuteGetAttach(const std::string& ids) { Model().GetAttach(ids); }
  void ExecuteDeleteNormal(const std::string& ids) { Model().DeleteNormal(ids); }
};

}  // namespace Tolvane
