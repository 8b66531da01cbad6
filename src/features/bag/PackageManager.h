// The player's bag as the lobby's screens show it, and what they do with it: sell, use, open and recycle.
#pragma once

#include "features/bag/PackageItem.h"
#include "model/bag/ObservableSingleItem.h"
#include "model/bag/SellArgument.h"
#include "model/bag/UseItemArgus.h"

namespace Tolvane {

// A Finish command notifies of the success of the command before it. After a failure none comes.
class PackageManagerViewModel : public engine::ViewModel {
 public:
  using ItemPtr = std::shared_ptr<PackageItemViewModel>;
  static constexpr const char* kName = "PackageManager";

  // The stack whose number changed last. It is null for a moment before each change, so that every one is noticed.
  engine::Child<PackageItemViewModel> ItemToRefresh{this, "ItemToRefresh"};
  engine::Children<PackageItemViewModel> AllBag{this, "AllBag"};  // first items, then equipment, then what came later

  SellArgument OpenChestArgument;  // what FinishOpenChest tells of

  engine::Command<int64_t> AddItemByID{this, "AddItemByID"};  // has no effect, like the next one
  engine::Command<int64_t> RemoveItemById{this, "RemoveItemById"};
  engine::Command<std::string> ChangeItem{this, "ChangeItem"};  // "3002,-5": an item and what comes or goes

  // These change the bag at once, and a refusal by the server gives nothing back. The screens ask
  // UserInfoHelper::CanUseItem before they use something.
  engine::Command<SellArgument> SellItem{this, "SellItem"};
  engine::Command<SellArgument> UseItem{this, "UseItem"};
  engine::Command<UseItemArgus> UseSpStamina{this, "UseSpStamina"};  // several items at once: all of them or none

  engine::Command<> GetRecycleShop{this, "GetRecycleShop"};
  engine::Command<> FinishGetRecycleShop{this, "FinishGetRecycleShop"};
  engine::Command<std::string> SellRecycleItems{this, "SellRecycleItems"};  // "3002|3003,5|1": items, their numbers
  engine::Command<> FinishSellRecycleItems{this, "FinishSellRecycleItems"};
  engine::Command<> SellAllRecycle{this, "SellAllRecycle"};
  engine::Command<> FinishSellAllRecycle{this, "FinishSellAllRecycle"};

  // The chest leaves the bag when the server has opened it.
  engine::Command<SellArgument> OpenChest{this, "OpenChest"};
  engine::Command<> FinishOpenChest{this, "FinishOpenChest"};
};

class PackageManagerController : public LobbyController<PackageManagerViewModel> {
 public:
  using ViewModel = PackageManagerViewModel;
  using Stack = Mirel::Data::Entity::ObservableSingleItem;

  bool IsNeedToDisplay(int64_t) const { return true; }  // for scripts

 private:
  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;

  void AddItem(const std::shared_ptr<Stack>& stack);
  void RemoveItem(const std::shared_ptr<Stack>& stack);
  void UpdateItem(Mirel::Data::Entity::PropertyChangeedObservable& stack);

  void ChangeItem(ViewModel& vm, std::string change);
  void SellItem(ViewModel& vm, SellArgument sale);
  void UseItem(ViewModel& vm, SellArgument use);
  void UseSpStamina(ViewModel& vm, UseItemArgus uses);
  void OpenChest(ViewModel& vm, SellArgument chest);
  void AfterOpenChest(const SellArgument& chest);

  void GetRecycleShop(ViewModel& vm);
  void SellRecycleItems(ViewModel& vm, std::string sale);
  void SellAllRecycle(ViewModel& vm);

  engine::Inject<PackageItemController> itemController_{this};
};

class PackageManagerViewBase : public engine::View<PackageManagerViewModel> {
 public:
  void ExecuteAddItemByID(int64_t id) { Model().AddItemByID(id); }
  void ExecuteRemoveItemById(int64_t id) { Model().RemoveItemById(id); }
  void ExecuteChangeItem(const std::string& change) { Model().ChangeItem(change); }
  void ExecuteSellItem(const SellArgument& sale) { Model().SellItem(sale); }
  void ExecuteUseItem(const SellArgument& use) { Model().UseItem(use); }
  void ExecuteUseSpStamina(const UseItemArgus& uses) { Model().UseSpStamina(uses); }
  void ExecuteGetRecycleShop() { Model().GetRecycleShop(); }
  void ExecuteFinishGetRecycleShop() { Model().FinishGetRecycleShop(); }
  void ExecuteSellRecycleItems(const std::string& sale) { Model().SellRecycleItems(sale); }
  void ExecuteFinishSellRecycleItems() { Model().FinishSellRecycleItems(); }
  void ExecuteSellAllRecycle() { Model().SellAllRecycle(); }
  void ExecuteFinishSellAllRecycle() { Model().FinishSellAllRecycle(); }
  void ExecuteOpenChest(const SellArgument& chest) { Model().OpenChest(chest); }
  void ExecuteFinishOpenChest() { Model().FinishOpenChest(); }
};

}  // namespace Tolvane
