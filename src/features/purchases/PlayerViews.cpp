#include "features/purchases/PlayerViews.h"

#include "features/lobby/MainScenePanel.h"
#include "features/profile/VipPanel.h"
#include "features/shop/bar/AddVit.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "ui/items/GetAwardsPanel.h"

namespace Tolvane {

using Mirel::View::Panel::GetAwardsPanel;
using Mirel::View::Panel::MainScenePanel;
using Mirel::View::Panel::ResBarPanelController;
using Mirel::View::Panel::VipPanel;

void ReceiveStaminaView::Bind(UserPlayerManagerViewModel& vm) {
  Executed(vm.FinishReceiveStamina, {this, [&vm] {
                                       if (vm.ReceiveStaminaResult == UserPlayerManagerViewModel::kSucceeded)
                                         GetAwardsPanel::ShowStamina();
                                     }});
  Watch<bool>(vm.CanReceiveStamina, [](bool) {
    if (ResBarPanelController::current) ResBarPanelController::current->AddVitPanel->FreshMeal();
  });
}

void UserVipView::Bind(UserPlayerManagerViewModel& vm) {
  Executed(vm.FinishReceiveGift, [] {
    if (MainScenePanel::current) MainScenePanel::current->GetAward();
  });
  const auto refresh = [] {
    if (MainScenePanel::current) MainScenePanel::current->ReSetVip();
    if (VipPanel::current) VipPanel::current->Init();
  };
  Watch<int>(vm.Vip, [refresh](int) { refresh(); });
  for (engine::Property<bool>* gift : {&vm.Vip2GiftState, &vm.Vip5GiftState})
    Watch<bool>(*gift, [refresh](bool) { refresh(); });
}

}  // namespace Tolvane
