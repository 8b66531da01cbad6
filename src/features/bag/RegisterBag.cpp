#include "engine/types/TypeRegistry.h"
#include "features/bag/ChangePanel.h"
#include "features/bag/PackageManagerView.h"
#include "features/bag/PackagePanelController.h"
#include "features/bag/chests/ChestItemCell.h"
#include "features/bag/chests/RecoveryPanelController.h"
#include "features/bag/chests/UIChest.h"
#include "features/bag/chests/UIChestChooseItemInfo.h"
#include "features/lobby/MainSceneManager.h"

namespace Tolvane {

void RegisterBag(engine::TypeRegistry& types) {
  MainSceneManager::Provide<PackageManagerController>();
  MainSceneManager::Provide<PackageItemController>();
  types.Add<PackageItemView>();
  types.Add<PackageManagerView>();
  types.Add<Mirel::View::Panel::ChangePanel>();
  types.Add<Mirel::View::Panel::PackagePanelController>();
  types.Add<Mirel::View::Panel::UIChest>();
  types.Add<Mirel::View::Panel::UIChestChooseItemInfo>();
  types.Add<Mirel::View::Panel::ChestItemCell>();
  types.Add<RecycleView>();
  types.Add<RecoveryPanelController>();
}

}  // namespace Tolvane
