// The player's shops: what is for sale, new goods for a shop set, and buying.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"
#include "features/shop/ShopRecords.h"
#include "model/bag/LootList.h"

namespace Tolvane::Mirel::Data::Entity {
class ShopSetInfo;
}

namespace Tolvane {

// A view asks with a command and hears of the end from the matching Finish command, which comes exactly once.
class ShopSystemManagerViewModel : public engine::ViewModel {
 public:
  using ShopSetPtr = std::shared_ptr<ShopSet>;
  static constexpr const char* kName = "ShopSystemManager";

  // "-1" from the start of a purchase, "0" after a successful one, else the key of the text that gives the reason.
  // SHOP_RMB_BUY_SUCCESS_AND_ADD_PLUS is a success too: the first purchase with its bonus.
  engine::Property<std::string> BuyResult{this, "BuyResult"};
  engine::Property<std::string> PayResult{this, "PayResult"};       // with money
  engine::Collection<ShopSetPtr> AllShopSets{this, "AllShopSets"};  // a set that gets new goods is replaced
  engine::Collection<DrawResultData> BuyLoots{this, "BuyLoots"};    // what the last purchase has brought
  engine::Collection<DrawResultData> ExtraWeapon{this, "ExtraWeapon"};
  ShopSet* FindSet(int64_t id) const;  // null when there is none

  // New goods. A set that is being fetched already is not fetched again. After a refusal FinishRefresh comes while the
  // set still counts as Refreshing, so that the views show its old goods without asking once more.
  engine::Command<int64_t> ManulRefresh{this, "ManulRefresh"};                            // a set, for its price
  engine::Command<std::string> RefreshOutofDateShopSet{this, "RefreshOutofDateShopSet"};  // sets, joined by "|"
  engine::Command<> FinishRefresh{this, "FinishRefresh"};

  engine::Command<BuyGoodArug> BuyGood{this, "BuyGood"};
  engine::Command<> FinishBuyGood{this, "FinishBuyGood"};
  engine::Command<> FinishPay{this, "FinishPay"};
  engine::Command<BuyGoodArug> CreatePay{this, "CreatePay"};  // with money
};

// Incomplete: purchases with money end at once, as refused.
class ShopSystemManagerController : public LobbyController<ShopSystemManagerViewModel> {
 public:
  using ViewModel = ShopSystemManagerViewModel;

 private:
  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;

  // The sets
  void ShowSet(ViewModel& vm, int64_t id);  // anew, as the player's record has it
  void UpdateShopSet(ViewModel& vm, const Mirel::Data::Entity::ShopSetInfo& record);

  // New goods
  void ManulRefresh(ViewModel& vm, int64_t id);
  void RefreshOutofDateShopSet(ViewModel& vm, std::string sets);
  static void PayForRefresh(int64_t set);
  void ShowNewGoods(const std::vector<int64_t>& sets);
  void EndRefresh(const std::vector<int64_t>& sets);

  // Buying
  struct Purchase;
  void BuyGood(ViewModel& vm, BuyGoodArug wanted);
  void DealResultBuy(Purchase& purchase, const std::string& result, const Mirel::Data::Entity::LootObjects& loots);
  void FailhBuy(Purchase& purchase, const std::string& code);
  void Book(const Purchase& purchase, const Mirel::Data::Entity::LootObjects& loots);
  static void TakeFromStock(ViewModel& vm, const BuyGoodArug& bought);  // also from what is shown
  void Finish(Purchase& purchase);
  void CreatePay(ViewModel& vm, BuyGoodArug purchase);
};

class ShopSystemManagerViewBase : public engine::View<ShopSystemManagerViewModel> {
 public:
  void ExecuteManulRefresh(int64_t set) { Model().ManulRefresh(set); }
  void ExecuteRefreshOutofDateShopSet(const std::string& sets) { Model().RefreshOutofDateShopSet(sets); }
  void ExecuteFinishRefresh() { Model().FinishRefresh(); }
  void ExecuteBuyGood(const BuyGoodArug& purchase) { Model().BuyGood(purchase); }
  void ExecuteFinishBuyGood() { Model().FinishBuyGood(); }
  void ExecuteFinishPay() { Model().FinishPay(); }
  void ExecuteCreatePay(const BuyGoodArug& purchase) { Model().CreatePay(purchase); }
};

}  // namespace Tolvane
