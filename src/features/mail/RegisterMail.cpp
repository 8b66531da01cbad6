#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneManager.h"
#include "features/mail/MailManager.h"

namespace Tolvane {

void RegisterMail(engine::TypeRegistry&) { MainSceneManager::Provide<MailManagerController>(); }

}  // namespace Tolvane
