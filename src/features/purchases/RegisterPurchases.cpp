#include "engine/types/TypeRegistry.h"
#include "features/lobby/MainSceneManager.h"
#include "features/purchases/PlayerViews.h"
#include "features/purchases/PurchaseSystemManager.h"

namespace Tolvane {

void RegisterPurchases(engine::TypeRegistry& types) {
  MainSceneManager::Provide<PurchaseSystemManagerController>();
  types.Add<PurchaseSystemManagerView>();
  types.Add<ReceiveStaminaView>();
  types.Add<UserVipView>();
}

}  // namespace Tolvane
