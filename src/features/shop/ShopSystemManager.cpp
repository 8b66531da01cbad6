#include "features/shop/ShopSystemManager.h"

#include "config/NeededRow.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvShop.h"
#include "config/TypeCsvShopSet.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/shop/ShopAllSets.h"
#include "net/NetIOErrorCode.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/ShopRequests.h"
#include "rules/RewardEntries.h"
#include "rules/ShopInfoHelper.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane {

using namespace Mirel::Data::Entity;
using namespace Mirel::Data::NetIO;

ShopSet* ShopSystemManagerViewModel::FindSet(int64_t id) const {
  const auto found = std::ranges::find(AllShopSets, id, &ShopSet::ID);
  return found == AllShopSets.end() ? nullptr : found->get();
}

void ShopSystemManagerController::Wire(ViewModel& vm) {
  using Self = ShopSystemManagerController;
  On(vm.ManulRefresh, &Self::ManulRefresh);
  On(vm.RefreshOutofDateShopSet, &Self::RefreshOutofDateShopSet);
  On(vm.BuyGood, &Self::BuyGood);
  On(vm.CreatePay, &Self::CreatePay);
}

void ShopSystemManagerController::Initialize(ViewModel& vm) {
  ShopAllSets& shops = CurrentUser().GetShopAllSets();
  for (const auto& record : shops.AllShopSetInfos()) ShowSet(vm, record->SetID);
  shops.OnNewGoods += {this, &ShopSystemManagerController::ShowNewGoods};
  FollowPayments();
  KeepWithPlayer(vm);
}

// The sets

namespace {

ShopSetStateEnum StateOf(const ShopSetInfo& record) {
  return record.OutOfDate() ? ShopSetStateEnum::OutOfDate : ShopSetStateEnum::Normal;
}

// Without the goods that the tables do not know.
ShopInfo Shown(const Shop& record) {
  ShopInfo shop(record.ShopID);
  shop.MaxNum = record.MaxShopItemNum;
  shop.RemainNum = record.RemainShopItemNum;
  for (const ShopGood& good : record.Goods) {
    if (NeededRow(&ManagerCsv::GetGoods, good.ShopGoodID))
      shop.AllGoods.emplace_back(good.ShopGoodID, good.Price, good.Num, good.Discount, good.IsDiscount);
  }
  return shop;
}

std::shared_ptr<ShopSet> Shown(const ShopSetInfo& record) {
  auto set = std::make_shared<ShopSet>();
  set->SetID(record.SetID);
  set->SetAutoRefresh(record.AutoRefresh);
  set->SetManualRefresh(record.ManualRefresh);
  set->SetrefreshCount(record.RefreshCount());
  set->SetStopTime(record.StopTime);
  set->SetVipExtra(record.VipExtra);
  set->SetState(StateOf(record));
  for (const Shop& shop : record.Shops) set->Shops.push_back(Shown(shop));
  return set;
}

void UpdateStock(ShopSet& set, const ShopSetInfo& record) {
  for (ShopInfo& shop : set.Shops) {
    const Shop* stock = record.GetShopByID(shop.ID());
    for (GoodInfo& goods : shop.AllGoods) {
      const ShopGood* left = stock ? stock->GetGoodByID(goods.ID()) : nullptr;
      if (left && left->Num != goods.Num()) goods.SetNum(left->Num);
    }
  }
}

}  // namespace

void ShopSystemManagerController::ShowSet(ViewModel& vm, int64_t id) {
  ShopSetInfo* record = CurrentUser().GetShopAllSets().GetShopSetByID(id);
  if (!record) return;
  const auto shown = std::ranges::find(vm.AllShopSets, id, &ShopSet::ID);
  if (shown != vm.AllShopSets.end())
    return vm.AllShopSets.Replace(static_cast<int>(shown - vm.AllShopSets.begin()), Shown(*record));
  vm.AllShopSets.Add(Shown(*record));
  vm.AddBinding(record->Subscribe({this, [this, &vm, record](auto&) { UpdateShopSet(vm, *record); }}));
}

void ShopSystemManagerController::ShowNewGoods(const std::vector<int64_t>& sets) {
  for (const int64_t id : sets) ShowSet(*ShopSystemManager, id);
  ShopSystemManager->FinishRefresh();
}

// A set whose time runs out while it is being fetched still waits for that answer.
void ShopSystemManagerController::UpdateShopSet(ViewModel& vm, const ShopSetInfo& record) {
  ShopSet* set = vm.FindSet(record.SetID);
  if (!set) return;
  UpdateStock(*set, record);
  const ShopSetStateEnum state = StateOf(record);
  if (set->State() != state && set->State() != ShopSetStateEnum::Refreshing) set->SetState(state);
  if (set->refreshCount() != record.RefreshCount()) set->SetrefreshCount(record.RefreshCount());
  if (set->StopTime() != record.StopTime) set->SetStopTime(record.StopTime);
}

// New goods

void ShopSystemManagerController::RefreshOutofDateShopSet(ViewModel& vm, std::string sets) {
  std::vector<std::string> wanted;
  std::vector<int64_t> ids;
  for (const std::string& text : engine::Text::Split(sets, "|")) {
    const auto id = engine::Text::ToInt64(text);
    if (!id) {
      UtilLog::LogError("this is no shop set to refresh: {}", text);
      continue;
    }
    ShopSet* set = vm.FindSet(*id);
    if (set && set->State() == ShopSetStateEnum::Refreshing) continue;
    if (set) set->SetState(ShopSetStateEnum::Refreshing);
    wanted.push_back(text);
    ids.push_back(*id);
  }
  if (wanted.empty()) return;
  Fetch(std::make_shared<GetSetData>(engine::Text::Join(wanted, "|")), ids);
}

void ShopSystemManagerController::ManulRefresh(ViewModel& vm, int64_t id) {
  ShopSet* set = vm.FindSet(id);
  if (set && set->State() == ShopSetStateEnum::Refreshing) return;
  if (ShopInfoHelper::CanRefreshShopSet(id) != GlobalErrorCode::kAllowed) return;
  if (set) set->SetState(ShopSetStateEnum::Refreshing);
  const auto request = std::make_shared<ShopRefresh>(id);
  request->DealResult += &ShopSystemManagerController::PayForRefresh;
  Fetch(request, {id});
}

// A reply that turns refreshing by hand off costs nothing.
void ShopSystemManagerController::PayForRefresh(int64_t id) {
  const TypeCsvShopSet* row = NeededRow(&ManagerCsv::GetShopSet, id);
  const ShopSetInfo* record = CurrentUser().GetShopAllSets().GetShopSetByID(id);
  if (!row || !record || !record->ManualRefresh || row->refresh_price <= 0) return;
  UserInfoHelper::consumePriceCost(row->refresh_currency_type, row->refresh_price, 1, 1, row->refresh_item);
}

// The views draw sets without new goods while these still count as refreshing, and so do not ask for them at once
// again.
void ShopSystemManagerController::Fetch(const std::shared_ptr<NetMsgBase>& request, const std::vector<int64_t>& sets) {
  request->OnSuccessfulDelegate += {this, [this, sets] { EndRefresh(sets); }};
  request->OnFailedDelegate += {this, [this, sets](const std::string&) {
                                  ShopSystemManager->FinishRefresh();
                                  EndRefresh(sets);
                                }};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void ShopSystemManagerController::EndRefresh(const std::vector<int64_t>& sets) {
  for (const int64_t id : sets) {
    ShopSet* set = ShopSystemManager->FindSet(id);
    const ShopSetInfo* record = CurrentUser().GetShopAllSets().GetShopSetByID(id);
    if (set && record && set->State() == ShopSetStateEnum::Refreshing) set->SetState(StateOf(*record));
  }
}

// Buying

struct ShopSystemManagerController::Purchase {
  BuyGoodArug wanted;
  ShopGood terms;  // as the player saw them: a reply may replace the goods in the meantime
  bool isOver = false;
};

namespace {

constexpr const char* kUnderWay = "-1";

void TellOfClosedShop(const std::string& reason) {
  const auto leave = [] { Mirel::View::UIFrame::UISceneManager::getInstance().GoBackMainScene(); };
  ScreenTools::Ask(ScreenTools::StaticText(GlobalErrorCode::INFO_TITLE), ScreenTools::StaticText(reason), leave, leave);
}

}  // namespace

void ShopSystemManagerController::BuyGood(ViewModel& vm, BuyGoodArug wanted) {
  vm.BuyLoots.Clear();
  vm.ExtraWeapon.Clear();
  vm.BuyResult = kUnderWay;
  const int64_t set = wanted.SetID(), shop = wanted.ShopID(), good = wanted.GoodID();
  const TypeCsvShop* row = GameTables().GetShop(shop);
  const std::string reason = ShopInfoHelper::CanBuyGood(set, shop, good, wanted.Num(), row ? row->currency_id : 0);
  if (reason != GlobalErrorCode::kAllowed) {
    vm.FinishBuyGood();
    UtilLog::LogError("BuyGood error:{}", reason);
    if (reason == GlobalErrorCode::SHOP_SET_CLOSE) TellOfClosedShop(reason);
    return;
  }
  UtilLog::Log("BuyGood!!!!{}||{}||{}", set, shop, good);

  const auto purchase = std::make_shared<Purchase>(wanted, *ShopInfoHelper::GetShopGoodByID(set, shop, good));
  auto request = std::make_shared<ShopBuy>(set, shop, good, wanted.Num());
  request->DealResult += {this, [=, this](const std::string& result, const std::string&, const LootObjects& loots) {
                            DealResultBuy(*purchase, result, loots);
                          }};
  request->OnFailedDelegate += {this, [=, this](const std::string& code) { FailhBuy(*purchase, code); }};
  request->OnSuccessfulDelegate += {this, [=, this] { Finish(*purchase); }};  // also when the reply was faulty
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void ShopSystemManagerController::DealResultBuy(Purchase& purchase, const std::string& result,
                                                const LootObjects& loots) {
  const auto refuse = [&](const char* reason) {
    ShopSystemManager->BuyResult = reason;
    Finish(purchase);
    NetworkAlertUI::HandleNormalMsgFailed(reason);
  };
  if (result == NetIOErrorCode::SHOP_BUY_NO_GOODS) return refuse(GlobalErrorCode::SHOP_BUY_NO_SUCH_GOOD);
  if (result == NetIOErrorCode::SHOP_BUY_SOLD_OUT) return refuse(GlobalErrorCode::SHOP_BUY_SOLD_OUT);
  if (result == NetIOErrorCode::SHOP_BUY_SUCCESS) Book(purchase, loots);
  Finish(purchase);
}

// The reply brings only the goods; stock and price are the client's to book.
void ShopSystemManagerController::Book(const Purchase& purchase, const LootObjects& loots) {
  ViewModel& vm = *ShopSystemManager;
  vm.BuyResult = GlobalErrorCode::kAllowed;
  const BuyGoodArug& bought = purchase.wanted;
  ShopInfoHelper::TakeFromStock(bought.SetID(), bought.ShopID(), bought.GoodID(), bought.Num());
  ShopInfoHelper::ChargePurchase(bought.ShopID(), purchase.terms, bought.Num());
  const auto [entries, weapons] = RewardEntries::Take(loots, true);
  for (const DrawResultData& entry : entries) vm.BuyLoots.Add(entry);
  for (const DrawResultData& entry : weapons) vm.ExtraWeapon.Add(entry);
}

void ShopSystemManagerController::FailhBuy(Purchase& purchase, const std::string& code) {
  Finish(purchase);
  if (code == NetIOErrorCode::E35010) TellOfClosedShop(code);
}

void ShopSystemManagerController::Finish(Purchase& purchase) {
  if (!std::exchange(purchase.isOver, true)) ShopSystemManager->FinishBuyGood();
}

}  // namespace Tolvane
