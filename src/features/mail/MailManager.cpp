#include "features/mail/MailManager.h"

#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/Mail.h"

namespace Tolvane {

void MailManagerController::Initialize(MailManagerViewModel& vm) {
  engine::Property<bool>& haveNew = CurrentUser().GetMails().ObservarHaveNewMail();
  vm.HaveNew = haveNew.Get();
  vm.AddBinding(haveNew.Subscribe({this, [this](bool value) { MailManager->HaveNew = value; }}));
  KeepWithPlayer(vm);
}

}  // namespace Tolvane
