#include "features/purchases/PlayerViews.h"

#include "features/lobby/MainScenePanel.h"
#include "ui/items/GetAwardsPanel.h"

namespace Tolvane {

using Mirel::View::Panel::GetAwardsPanel;
using Mirel::View::Panel::MainScenePanel;

void ReceiveStaminaView::Bind(UserPlayerManagerViewModel& vm) {
  Executed(vm.FinishReceiveStamina, {this, [&vm] {
                                       if (vm.ReceiveStaminaResult == UserPlayerManagerViewModel::kSucceeded)
                                         GetAwardsPanel::ShowStamina();
                                     }});
}

void UserVipView::Bind(UserPlayerManagerViewModel& vm) {
  Executed(vm.FinishReceiveGift, [] {
    if (MainScenePanel::current) MainScenePanel::current->GetAward();
  });
  const auto refresh = [] {
    if (MainScenePanel::current) MainScenePanel::current->ReSetVip();
  };
  Watch<int>(vm.Vip, [refresh](int) { refresh(); });
  for (engine::Property<bool>* gift : {&vm.Vip2GiftState, &vm.Vip5GiftState})
    Watch<bool>(*gift, [refresh](bool) { refresh(); });
}

}  // namespace Tolvane
