// The player's shops: what is for sale, new goods for a shop set, and buying.
#pragma once

#include "engine/viewmodel/View.h"
#include "features/lobby/LobbyController.h"
#include "features/shop/ShopRecords.h"
#include "model/bag/DrawResultData.h"
#include "model/bag/LootList.h"

namespace Tolvane::Mirel::Data::Entity {
struct OpenPayment;
class ShopSetInfo;
}  // namespace Tolvane::Mirel::Data::Entity
namespace Tolvane::Mirel::Data::NetIO {
class NetMsgBase;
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

  // New goods. A set that is being fetched already is not fetched again. FinishRefresh also comes with goods that
  // others have fetched, as on a new day. After a refusal it comes while the set still counts as Refreshing, so that
  // the views show its old goods without asking once more.
  engine::Command<int64_t> ManulRefresh{this, "ManulRefresh"};                            // a set, for its price
  engine::Command<std::string> RefreshOutofDateShopSet{this, "RefreshOutofDateShopSet"};  // sets, joined by "|"
  engine::Command<> FinishRefresh{this, "FinishRefresh"};

  engine::Command<BuyGoodArug> BuyGood{this, "BuyGood"};
  engine::Command<> FinishBuyGood{this, "FinishBuyGood"};
  engine::Command<> FinishPay{this, "FinishPay"};
  engine::Command<BuyGoodArug> CreatePay{this, "CreatePay"};  // with money

  int64_t PaidGood = 0;  // the goods that PayResult speaks of
  // The pop-up with what the last payment has brought. It comes once, whoever asks first: the screen that sells, or the
  // controller after FinishPay, since the player may have left that screen.
  void ShowPaidGoods();
  bool hasGoodsToShow = false;
};

// ShopSystemManager.cpp has the sets and the purchases with the game's currencies, payment/ShopPayments.cpp those with
// money.
class ShopSystemManagerController : public LobbyController<ShopSystemManagerViewModel> {
 public:
  using ViewModel = ShopSystemManagerViewModel;

 private:
  void Wire(ViewModel& vm) override;
  void Initialize(ViewModel& vm) override;

  // The sets
  void ShowSet(ViewModel& vm, int64_t id);  // anew, as the player's record has it
  void ShowNewGoods(const std::vector<int64_t>& sets);
  void UpdateShopSet(ViewModel& vm, const Mirel::Data::Entity::ShopSetInfo& record);

  // New goods
  void ManulRefresh(ViewModel& vm, int64_t id);
  void RefreshOutofDateShopSet(ViewModel& vm, std::string sets);
  static void PayForRefresh(int64_t set);
  void Fetch(const std::shared_ptr<Mirel::Data::NetIO::NetMsgBase>& request, const std::vector<int64_t>& sets);
  void EndRefresh(const std::vector<int64_t>& sets);

  // Buying
  struct Purchase;
  void BuyGood(ViewModel& vm, BuyGoodArug wanted);
  void DealResultBuy(Purchase& purchase, const std::string& result, const Mirel::Data::Entity::LootObjects& loots);
  void FailhBuy(Purchase& purchase, const std::string& code);
  void Book(const Purchase& purchase, const Mirel::Data::Entity::LootObjects& loots);
  void Finish(Purchase& purchase);

  // Buying with money. One payment is open at a time; it stands in the player's record, since the lobby is made anew
  // after every battle. What the server has shipped is booked once: when its payment ends, whatever the reason, or
  // later, when the notice comes.
  using Payment = std::shared_ptr<Mirel::Data::Entity::OpenPayment>;
  void FollowPayments();
  void CreatePay(ViewModel& vm, BuyGoodArug wanted);
  void FinishCreateOrder(const Payment& payment, const std::string& result, const std::string& orderInfo);
  void FailhPay(const Payment& payment, const std::string& reason);
  void DealSDKPayResult(int64_t code);  // these two: the platform tells whether the player has paid
  void DealOrvikPayResult(bool isPaid);
  void DealJPGoogleSDKPayResult(bool isPaid, const std::string& token);  // the server has to verify the token
  void TakeReport(const Payment& payment, bool isPaid);
  void DealOrderResult(const std::string& order, int64_t good);  // the server has shipped it
  void EndPayment(const std::string& reason, const char* tip = nullptr);
  void ClosePayment(bool isShipped, const std::string& reason, const char* tip = nullptr);
  void ResetArgu();
  bool Deliver(const Mirel::Data::Entity::OpenPayment& payment);  // true: the first purchase of a diamond pack
  void AfterFinishPayRefreshShopGoodNum(const Mirel::Data::Entity::OpenPayment& payment);
  static void BuyDiamondAdjust(int64_t good, bool isPaid);  // reports it to the analytics service

  // For a store that delivers by itself, such as that of IAPStoreHelper. Nothing sells through one yet.
  void SuccessBuyProduct(const std::string& product);
  void FailBuyProduct(const std::string& product);
  void FinishCheckPay(const std::string& error, const std::string& order);

  // Once a second
  void RefreshOrderHandler();
  void RefreshOrderInfo();
  void WaitForGoods(Mirel::Data::Entity::OpenPayment& payment);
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
