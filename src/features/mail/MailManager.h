// What the lobby's screens know of the player's mailbox.
// Incomplete: only whether there is new mail; no mails and no commands.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"

namespace Tolvane {

class MailManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "MailManager";
  engine::Property<bool> HaveNew{this, "HaveNew", false};
};

class MailManagerController : public LobbyController<MailManagerViewModel> {
  void Initialize(MailManagerViewModel& vm) override;
};

class MailManagerViewBase : public engine::View<MailManagerViewModel> {};

}  // namespace Tolvane
