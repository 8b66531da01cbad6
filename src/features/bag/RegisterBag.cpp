#include "engine/types/TypeRegistry.h"
#include "features/bag/BagCells.h"
#include "features/bag/ChangePanel.h"
#include "features/bag/ItemInfoView.h"
#include "features/bag/NumberButtons.h"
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
  using namespace Mirel::View::Panel;
  types.Add<AddClick>();
  types.Add<ChangeItemNumber>();
  types.Add<ItemInfoView>();
  types.Add<PackageItemView>();
  types.Add<PackageManagerView>();
  types.Add<ChangePanel>();
  types.Add<PackagePanelController>();
  types.Add<UIChest>();
  types.Add<UIChestChooseItemInfo>();
  types.Add<ChestItemCell>();
  types.Add<RecycleView>();
  types.Add<RecoveryPanelController>();
  types.Add<SelectNumItem>();
  types.Add<UIPkgItemSpriteEx>();
  types.Add<UIRecoveryItemSpriteEx>();

  using Step = AddClick::state;
  types.AddEnum<Step>("Tolvane.AddClick.state", VALUES(Step, add, minish));
}

}  // namespace Tolvane
