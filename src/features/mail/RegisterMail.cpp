#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneManager.h"
#include "features/mail/MailItemInfo.h"
#include "features/mail/MailPanelController.h"
#include "features/mail/retired/MailItem.h"

namespace Tolvane {

void RegisterMail(engine::TypeRegistry& types) {
  using namespace Mirel::View::Panel;
  MainSceneManager::Provide<MailContentInfoController>();
  MainSceneManager::Provide<MailManagerController>();
  types.Add<MailContentInfoView>();
  types.Add<MailItem>();
  types.Add<MailItemInfo>();
  types.Add<MailManagerView>();
  types.Add<MailPanelController>();
  types.Add<MailSpecial>();
}

}  // namespace Tolvane
