// Gold and stamina for diamonds. Each purchase of a day has its own row in the table Diamond.
#pragma once

#include <string>

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"

namespace Tolvane {

class PurchaseSystemManagerViewModel : public engine::ViewModel {
 public:
  static constexpr const char* kName = "PurchaseSystemManager";
  static constexpr const char *kSucceeded = "0", *kFailed = "-1";  // the results

  // A signal is false while a purchase is under way, and true once its result is there.
  engine::Property<bool> BuyGoldSignal{this, "BuyGoldSignal"};
  engine::Property<int> Mult{this, "Mult"};      // by which the last gold was multiplied
  engine::Property<int64_t> RMB{this, "RMB"};    // diamonds
  engine::Property<int> VitNow{this, "VitNow"};  // stamina
  engine::Property<int> VitTime{this, "VitTime"};
  engine::Property<std::string> BuyGoldResult{this, "BuyGoldResult"};
  engine::Property<bool> BuyVitSignal{this, "BuyVitSignal"};
  engine::Property<std::string> BuyVitResult{this, "BuyVitResult"};
  engine::Property<int64_t> Gold{this, "Gold"};

  engine::Command<> BuyGold{this, "BuyGold"};
  engine::Command<> BuyVit{this, "BuyVit"};
};

// Both are paid and booked when the server has agreed.
class PurchaseSystemManagerController : public LobbyController<PurchaseSystemManagerViewModel> {
  using ViewModel = PurchaseSystemManagerViewModel;

  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;

  void BuyGold(ViewModel& vm);
  void DearMult(ViewModel& vm, int mult);
  void BuyVit(ViewModel& vm);
  void SuccessfulBuyVit(ViewModel& vm);
};

class PurchaseSystemManagerViewBase : public engine::View<PurchaseSystemManagerViewModel> {
 public:
  void ExecuteBuyGold() { Model().BuyGold(); }
  void ExecuteBuyVit() { Model().BuyVit(); }
};

// Sits on the resource bar, whose stamina window follows each purchase.
class PurchaseSystemManagerView : public PurchaseSystemManagerViewBase {
  void Bind(PurchaseSystemManagerViewModel& vm) override;
};

}  // namespace Tolvane
