#include "features/bag/PackageManagerView.h"

#include "core/GlobalErrorCode.h"
#include "features/bag/BagCells.h"
#include "features/bag/PackagePanelController.h"
#include "features/bag/chests/UIChest.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane {

using namespace Mirel::View::Panel;

void PackageManagerView::Bind(PackageManagerViewModel& vm) {
  using Self = PackageManagerView;
  Executed(vm.SellItem, {this, &Self::SellItemExecuted});
  Executed(vm.UseItem, {this, &Self::UseItemExecuted});
  Executed(vm.FinishOpenChest, {this, &Self::FinishOpenChestExecuted});
  Watch<Item>(vm.ItemToRefresh, {this, &Self::ItemToRefreshChanged});
  if (!LeavesAlone(vm.AllBag))
    engine::BindCollection<Item>(vm.AllBag, *this, {this, &Self::AllBagAdded}, {this, &Self::AllBagRemoved});
}

void PackageManagerView::SellItemExecuted() {
  if (PackagePanelController::current) PackagePanelController::current->ReFresh();
  ScreenTools::Warn(GlobalErrorCode::PACKAGE_SUCCESS_SELL_LABEL);
}

void PackageManagerView::UseItemExecuted() {
  if (PackagePanelController::current) PackagePanelController::current->ReFresh();
  ScreenTools::Warn(GlobalErrorCode::PACKAGE_SUCCESS_USE_LABEL);
}

void PackageManagerView::ItemToRefreshChanged(const Item& item) {
  if (item) Owner()->Get<PackagePanelController>()->Change(std::make_shared<UIPkgItemData>(item));
}
void PackageManagerView::AllBagAdded(const Item& item) {
  Owner()->Get<PackagePanelController>()->Add(std::make_shared<UIPkgItemData>(item));
}
void PackageManagerView::AllBagRemoved(const Item& item) {
  Owner()->Get<PackagePanelController>()->Remove(std::make_shared<UIPkgItemData>(item));
}

void PackageManagerView::FinishOpenChestExecuted() { UIChest::CallBackGetAward(Model().OpenChestArgument); }

}  // namespace Tolvane
