#include "features/purchases/PurchaseSystemManager.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvDiamond.h"
#include "core/GMath.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "features/shop/bar/AddVit.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/InstanceManager.h"
#include "net/ProtocolManager.h"
#include "net/requests/TimeRequests.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using Mirel::Data::NetIO::ProtocolManager;

void PurchaseSystemManagerController::Wire(ViewModel& vm) {
  On(vm.BuyGold, &PurchaseSystemManagerController::BuyGold);
  On(vm.BuyVit, &PurchaseSystemManagerController::BuyVit);
}

void PurchaseSystemManagerController::Initialize(ViewModel& vm) {
  vm.BuyGoldSignal = false;
  vm.BuyVitSignal = false;
  InstanceManager::GetInstance().SetPurchaseVM(&vm);
  const auto follow = [&vm](PropertyChangeedObservable&) {
    SetIfChanged(vm.Gold, CurrentPlayer().Gold());
    SetIfChanged(vm.RMB, CurrentPlayer().TotalDiamond());
    SetIfChanged(vm.VitNow, CurrentPlayer().Stamina());
  };
  vm.AddBinding(CurrentPlayer().Subscribe({&vm, follow}));
  follow(CurrentPlayer());
  KeepWithPlayer(vm);
}

namespace {

const TypeCsvDiamond* PriceAfter(int purchases) { return GameTables().GetDiamond(int64_t{purchases} + 1); }

// The result is there before its signal rises.
template <class Request>
void Send(const std::shared_ptr<Request>& request, PurchaseSystemManagerViewModel& vm,
          engine::Property<std::string>& result, engine::Property<bool>& signal) {
  signal = false;
  const auto end = [&result, &signal](const char* outcome) {
    result = outcome;
    signal = true;
  };
  request->OnSuccessfulDelegate += {&vm, [end] { end(PurchaseSystemManagerViewModel::kSucceeded); }};
  request->OnFailedDelegate += {&vm, [end](const std::string&) { end(PurchaseSystemManagerViewModel::kFailed); }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

}  // namespace

void PurchaseSystemManagerController::BuyGold(ViewModel& vm) {
  const std::string refusal = UserInfoHelper::CanBuyGold();
  if (refusal != GlobalErrorCode::kAllowed) return UtilLog::LogError("CanBuyGold  {}", refusal);
  const auto request = std::make_shared<Mirel::Data::NetIO::BuyGold>();
  request->DearResult += {this, [this, &vm](int mult) { DearMult(vm, mult); }};
  Send(request, vm, vm.BuyGoldResult, vm.BuyGoldSignal);
}

void PurchaseSystemManagerController::DearMult(ViewModel& vm, int mult) {
  vm.Mult = mult;
  ObservablePlayer& player = CurrentPlayer();
  const TypeCsvDiamond* price = PriceAfter(player.BuyGoldTime());
  if (!price || player.TotalDiamond() < price->gold_diamond) return;
  player.ConsumeDiamond(price->gold_diamond);
  player.SetBuyGoldTime(player.BuyGoldTime() + 1);
  player.SetGold(GMath::Sum(player.Gold(), int64_t{mult} * price->gold));
}

void PurchaseSystemManagerController::BuyVit(ViewModel& vm) {
  const std::string refusal = UserInfoHelper::CanBuyStamina();
  if (refusal != GlobalErrorCode::kAllowed) return UtilLog::LogError("CanBuyStamina  {}", refusal);
  const auto request = std::make_shared<Mirel::Data::NetIO::BuyStamina>();
  request->OnSuccessfulDelegate += {this, [this, &vm] { SuccessfulBuyVit(vm); }};
  Send(request, vm, vm.BuyVitResult, vm.BuyVitSignal);
}

void PurchaseSystemManagerController::SuccessfulBuyVit(ViewModel&) {
  ObservablePlayer& player = CurrentPlayer();
  const TypeCsvDiamond* price = PriceAfter(player.BuyVitTime());
  if (!price) return;
  player.ConsumeDiamond(price->stamina_diamond);
  player.SetBuyVitTime(player.BuyVitTime() + 1);
  player.SetStamina(GMath::Sum(player.Stamina(), price->stamina));
}

void PurchaseSystemManagerView::Bind(PurchaseSystemManagerViewModel& vm) {
  const auto refresh = [this](const engine::Property<std::string>& result) {
    return [this, &result](bool hasEnded) {
      const auto bar = Owner()->Get<Mirel::View::Panel::ResBarPanelController>();
      if (bar && hasEnded && result == PurchaseSystemManagerViewModel::kSucceeded) bar->AddVitPanel->Fresh();
    };
  };
  Watch<bool>(vm.BuyGoldSignal, {this, refresh(vm.BuyGoldResult)});
  Watch<bool>(vm.BuyVitSignal, {this, refresh(vm.BuyVitResult)});
}

}  // namespace Tolvane
