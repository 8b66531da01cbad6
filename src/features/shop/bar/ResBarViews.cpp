#include "features/shop/bar/ResBarViews.h"

#include "features/shop/bar/AddVit.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "features/shop/bar/ResouceItem.h"

namespace Tolvane {

using Mirel::View::Panel::ResBarPanelController;

namespace {

using Resource = ResBarPanelController::Resource;

void Refresh(Resource type) {
  if (ResBarPanelController::current) ResBarPanelController::current->ReSet(type);
}

void RefreshFreeStamina() {
  const auto& bar = ResBarPanelController::current;
  if (const auto cell = bar ? bar->CellOf(Resource::ActivityStamina) : nullptr) cell->SetActivityVitBtn();
}

}  // namespace

void ApResBarView::Bind(ActivityPlaySystemManagerViewModel& vm) {
  const std::pair<engine::Property<int64_t>&, Resource> amounts[] = {{vm.ActivityStamina, Resource::ActivityStamina},
                                                                     {vm.Ticket, Resource::ActivitySpeedUp},
                                                                     {vm.Currency, Resource::ActivityCurrency},
                                                                     {vm.Currency2, Resource::ActivityCurrency2}};
  for (const auto& [amount, type] : amounts) Watch<int64_t>(amount, [type = type](int64_t) { Refresh(type); });
  for (engine::Property<bool>* claimed : {&vm.IsReceiveInitStamina, &vm.IsReceiveDailyStamina})
    Watch<bool>(*claimed, [](bool) { RefreshFreeStamina(); });
}

void GiftView::Bind(DrawSystemManagerViewModel& vm) {
  Watch<int>(vm.GiftCouponNum, [](int) { Refresh(Resource::DrawItem); });
}

void ResourceBarUseStaminaItemView::Bind(PackageManagerViewModel& vm) {
  Executed(vm.UseItem, [] {
    if (ResBarPanelController::current) ResBarPanelController::current->AddVitPanel->Fresh();
  });
}

}  // namespace Tolvane
