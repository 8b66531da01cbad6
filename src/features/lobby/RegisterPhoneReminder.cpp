#include "engine/types/TypeRegistry.h"
#include "features/lobby/EmptySystems.h"
#include "features/lobby/MainSceneManager.h"
#include "features/lobby/PhoneReminderSystemManager.h"
#include "features/servants/ServantListManager.h"

namespace Tolvane {

void RegisterPhoneReminder(engine::TypeRegistry& types) {
  MainSceneManager::Provide<PhoneReminderSystemManagerController>();
  MainSceneManager::Provide<ServantListManagerController>();  // Incomplete: moves to the servants' own list.
  types.Add<PhoneReminderResBarView>();
  types.Add<PhoneReminderSystemManagerView>();

  types.Add<DevelopMainController>();
  types.Add<PresentMail>();
}

}  // namespace Tolvane
