#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneManager.h"
#include "features/lobby/PhoneReminderSystemManager.h"

namespace Tolvane {

void RegisterPhoneReminder(engine::TypeRegistry& types) {
  MainSceneManager::Provide<PhoneReminderSystemManagerController>();
  types.Add<PhoneReminderResBarView>();
  types.Add<PhoneReminderSystemManagerView>();
}

}  // namespace Tolvane
