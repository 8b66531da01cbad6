// What stands around the goods of the shop screen: the purse, new goods and their countdown, and the ways to pay.
#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvShopSet.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/Toggle.h"
#include "features/shop/ShopPurse.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "features/shop/screen/NewShopPanelControl.h"
#include "features/shop/screen/ShopSystemManagerView.h"
#include "model/GameState.h"
#include "model/player/ProtocolConstant.h"
#include "rules/ShopInfoHelper.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ShopInfoHelper;
using Data::NetIO::ProtocolConstant;

namespace {

constexpr int kWeChat = 1, kAlipay = 2, kYijie = 3, kOrvik = 4;  // as the requests write them
constexpr int kIconSize = 36;

std::string IconOfItem(int64_t id) {
  const TypeCsvItem* item = NeededRow(&ManagerCsv::GetItem, id);
  const TypeCsvItemClient* look = item ? NeededRow(&ManagerCsv::GetItemClient, item->item_client_id) : nullptr;
  return look ? look->item_currency_icon : "";
}

// Empty for real gems.
std::string IconOfPrice(int type, int64_t item) {
  const bool isItem = type == GlobalConstant::SHOP_PRICE_TYPE_ITEM;
  return isItem ? IconOfItem(item) : ShopInfoHelper::GetGoodPriceSpriteNameByPriceType(type);
}

void ShowIcon(Ref<engine::Sprite> sprite, const std::string& name) {
  SetSpriteName(sprite, name);
  SetSize(sprite, kIconSize, kIconSize);
}

}  // namespace

// The purse

NewShopPanelControl::PriceType NewShopPanelControl::GetType(int type, int64_t id) {
  if (type == GlobalConstant::SHOP_PRICE_TYPE_RMB) return {};
  const std::string icon = IconOfPrice(type, id);
  const std::optional<int64_t> balance = ShopPurse::BalanceOf(type, id);
  if (!balance) return {};
  const bool isGold = type == GlobalConstant::SHOP_PRICE_TYPE_GOLD;
  return {icon, isGold ? ResBarPanelController::GoldText(*balance) : Grouped(*balance)};
}

// Real gems have no icon, and are written out.
void NewShopPanelControl::SetShopPrice() {
  std::vector<PriceType> purse;
  for (int i = 0; i < std::ssize(types_); ++i) {
    PriceType balance = GetType(types_[i], currencyIds_[i]);
    if (!balance.value.empty()) purse.push_back(std::move(balance));
  }
  constexpr int kBelowTheFace = 2;  // more would lie over the keeper's eyes
  Show(keepers, std::ssize(purse) <= kBelowTheFace);
  for (int i = 0; i < std::ssize(prices); ++i) {
    Show(prices[i], i < std::ssize(purse));
    if (i >= std::ssize(purse)) continue;
    const PriceType& shown = purse[i];
    const bool inWords = shown.img.empty();
    const Ref<engine::Sprite> icon = Child<engine::Sprite>(prices[i], "icon");
    Show(icon, !inWords);
    if (!inWords) ShowIcon(icon, shown.img);
    SetText(Child<engine::Label>(prices[i], "label"),
            inWords ? StaticText("DiamondTipsRealRmb") + shown.value : shown.value);
  }
}

// New goods by the player's own hand. The first set that is shown stands for all of them.

int64_t NewShopPanelControl::GetFirstShopSetID(const Ids& sets) const {
  const auto isShown = [this](int64_t id) { return view->Model().FindSet(id) && ShopInfoHelper::CanShowShopSet(id); };
  const auto first = std::ranges::find_if(sets, isShown);
  return first == sets.end() ? 0 : *first;
}

void NewShopPanelControl::ShowRefreshBar(const Ids& sets) {
  const int64_t id = GetFirstShopSetID(sets);
  const TypeCsvShopSet* row = id != 0 ? NeededRow(&ManagerCsv::GetShopSet, id) : nullptr;
  Show(FreshView, row && row->refresh_price != 0);
  if (!row || row->refresh_price == 0) return;
  SetText(freshDiamond, CountText(row->refresh_price));
  const std::string icon = IconOfPrice(row->refresh_currency_type, row->refresh_item);
  ShowIcon(Child<engine::Sprite>(freshDiamond->Owner(), "icon"), icon.empty() ? UIUtil::DIAMOND : icon);
  refreshCount_ = view->Model().FindSet(id)->refreshCount();
  refreshLimit_ = row->refresh_limit;
  SetText(freshNumber, fmt::format("{}/{}", refreshLimit_ - refreshCount_, refreshLimit_));
}

void NewShopPanelControl::TryRefresh() {
  if (refreshCount_ < refreshLimit_) return OpenConfirmPanel();
  Warn(GlobalErrorCode::SHOP_REFRESH_TIME_OVER_MAX);
}

void NewShopPanelControl::OpenConfirmPanel() {
  Ask(StaticText(GlobalErrorCode::ARE_YOU_SURE), StaticText("ShopFresh"), {this, &NewShopPanelControl::ManualFresh});
}

void NewShopPanelControl::ManualFresh() {
  if (IsBusy()) return;
  const int64_t id = GetFirstShopSetID(ShopInfoHelper::GetShopSetListInBigSet(currentBigSetID));
  if (WarnIfRefused(ShopInfoHelper::CanRefreshShopSet(id))) return;
  view->ExecuteManulRefresh(id);
}

// New goods when their time has come

// After a refusal the sets stay out of date. They are asked for again when the player next chooses a tab.
bool NewShopPanelControl::AskForNewGoods(const Ids& sets, bool covers) {
  std::vector<std::string> wanted;
  for (const int64_t id : sets) {
    if (asked_.insert(id).second) wanted.push_back(std::to_string(id));
  }
  if (wanted.empty()) return false;
  if (covers) ShowWaitView();  // first, since the answer may come at once
  view->ExecuteRefreshOutofDateShopSet(engine::Text::Join(wanted, "|"));
  return true;
}

void NewShopPanelControl::InitFreshTime(const Ids& sets) {
  CancelCalls("FreshTime");
  ids_ = sets;
  std::erase_if(ids_, [this](int64_t id) {
    const ShopSet* set = view->Model().FindSet(id);
    return !set || !set->AutoRefresh();
  });
  Show(freshClock, !ids_.empty());
  if (ids_.empty()) return;
  CallEvery("FreshTime", 1, 1);
  FreshTime();
}

void NewShopPanelControl::FreshTime() {
  using Data::Entity::UserInfoHelper;
  if (ids_.empty()) return;  // scripts may call it at any time
  SetText(freshTime, UIUtil::GetTimeFormat(UserInfoHelper::GetShopSetTimeLeft(ids_.front())));
  Ids over;
  std::ranges::copy_if(ids_, std::back_inserter(over),
                       [](int64_t id) { return UserInfoHelper::GetShopSetTimeLeft(id) <= 0; });
  AskForNewGoods(over, false);
}

// Sets that close while they are shown

void NewShopPanelControl::FreshTimeCloseShopSet(const Ids& sets) {
  CancelCalls("CloseShopSet");
  shopSets_ = sets;
  if (sets.empty()) return;
  CallEvery("CloseShopSet", 1, 1);
  UtilLog::Log("开始倒计时要关闭的商店集商品");
}

void NewShopPanelControl::CloseShopSet() {
  if (!std::ranges::all_of(shopSets_, &ShopInfoHelper::CanShowShopSet)) OpenShopSet(currentBigSetID, false);
}

void NewShopPanelControl::SpecialShopClose(int64_t id) {
  for (const int64_t each : ShopInfoHelper::GetShopSetListInBigSet(id)) {
    if (const ShopSet* set = view->Model().FindSet(each)) time_ = std::max(time_, set->StopTime());
  }
  if (time_ != 0) CallEvery("SetSpecialShopTime", 0, 1);
}

void NewShopPanelControl::SetSpecialShopTime() {
  const int64_t now = GUtilTime::toUtcTimestamp();
  if (now < time_) return SetText(specialCloseTime, UIUtil::GetTimeFormat(time_ - now));
  CancelCalls();  // during a wipe the screen stays for a while, and must not lead back again
  UtilLog::Log("关闭神秘商店{}", currentBigSetID);
  Return();
}

// Ways to pay with money

void NewShopPanelControl::SetPayBtnState() {
  Show(payWays, CanPay());
  const int version = GlobalConstant::CLIENT_VERSION();
  if (version == GlobalConstant::CLIENT_VERSION_YIJIE) payType = kYijie;
  if (version == GlobalConstant::CLIENT_VERSION_ORVIK) payType = kOrvik;
  if (version == GlobalConstant::CLIENT_VERSION_NORMAL) ChoosePay(ProtocolConstant::DefaultPayType());
}

// Other editions, and the mainland's channels, have a publisher's shop for that.
bool NewShopPanelControl::CanPay() const {
  constexpr int64_t kSoldForMoney[] = {ShopData::DiamondID, ShopData::BagID, ShopData::FestivalID, ShopData::CardID,
                                       ShopData::DefaultID};
  return GlobalConstant::CLIENT_VERSION() == GlobalConstant::CLIENT_VERSION_NORMAL &&
         ManagerCsv::sdkPlatform() == ManagerCsv::SDKPlatform::android_taptap &&
         std::ranges::count(kSoldForMoney, currentBigSetID) > 0;
}

void NewShopPanelControl::PayByZFB() {
  ProtocolConstant::SetDefaultPayType(kAlipay);
  ChoosePay(kAlipay);
}

void NewShopPanelControl::PayByWX() {
  ProtocolConstant::SetDefaultPayType(kWeChat);
  ChoosePay(kWeChat);
}

void NewShopPanelControl::ChoosePay(int type) {
  if (type != kAlipay && type != kWeChat) return;
  payType = type;
  (type == kAlipay ? zhifubao : weixin)->Owner()->Get<engine::Toggle>()->SetValue(true);
}

}  // namespace Tolvane::Mirel::View::Panel
