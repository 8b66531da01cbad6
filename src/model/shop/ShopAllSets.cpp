#include "model/shop/ShopAllSets.h"

#include "config/NeededRow.h"
#include "config/TypeCsvConstant.h"
#include "config/TypeCsvShop.h"
#include "config/TypeCsvShopBigSet.h"
#include "core/GUtilTime.h"
#include "core/GUtilUpdate.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/viewmodel/ScriptMembers.h"
#include "proto/shop.pb.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

template <class List, class Id>
auto Find(List& list, Id id, int64_t wanted) {
  auto found = std::ranges::find(list, wanted, id);
  return found == list.end() ? nullptr : &*found;
}

}  // namespace

// Shops

Shop::Shop(int64_t ID, const GoodInfos& goodInfos, int shopNum) : ShopID(ID), RemainShopItemNum(shopNum) {
  const TypeCsvShop* row = NeededRow(&ManagerCsv::GetShop, ID);
  if (row) MaxShopItemNum = row->max_total_num;
  const bool isForMoney = row && row->price_type == GlobalConstant::SHOP_PRICE_TYPE_RMB;
  for (const shopmod::Goods& good : goodInfos) {
    Goods.push_back({good.id(), good.price(), good.number(), good.discount(), good.isdiscount()});
    if (isForMoney) NotePrice(good.id(), good.price() / 100);
  }
}

ShopGood* Shop::GetGoodByID(int64_t id) { return Find(Goods, &ShopGood::ShopGoodID, id); }
const ShopGood* Shop::GetGoodByID(int64_t id) const { return Find(Goods, &ShopGood::ShopGoodID, id); }

// Sets

void ShopSetInfo::UpdateContent(int64_t id, int64_t timeLeft, bool AutoRefresh, bool ManualRefresh, int refreshCount,
                                int64_t startTime, int64_t stopTime, bool isOpen, const ShopInfos& shopinfos,
                                int vip_Extra) {
  SetID = id;
  TimeLeft = timeLeft;
  countedAt_ = GUtilTime::serverTime();
  this->AutoRefresh = AutoRefresh;
  this->ManualRefresh = ManualRefresh;
  refreshCount_ = refreshCount;
  StartTime = startTime;
  StopTime = stopTime;
  IsOpen = isOpen;
  VipExtra = vip_Extra;
  Shops.clear();
  for (const shopmod::Shop& shop : shopinfos) Shops.emplace_back(shop.shopid(), shop.items(), shop.number());
  SetOutOfDate(false);
}

// Goes by the clock, not by its calls: there are none while the program is suspended.
void ShopSetInfo::CountDown() {
  constexpr double kGrace = 1e-3;  // more than the clock's own rounding
  if (!AutoRefresh) return;
  const double now = GUtilTime::serverTime();
  countedAt_ = std::min(countedAt_, now);  // the clock may have been set back
  const double passed = std::floor(now - countedAt_ + kGrace);
  if (passed < 1) return;
  countedAt_ += passed;
  if (TimeLeft > 0)
    TimeLeft = std::max<int64_t>(TimeLeft - engine::RoundEven64(passed), 0);
  else if (!outOfDate_)
    SetShopSetOutOfDate();
}

bool ShopSetInfo::CanShow() const {
  if (StartTime == 0 || StopTime == 0) return IsOpen;
  const int64_t now = GUtilTime::toUtcTimestamp();
  return StartTime <= now && now < StopTime;
}

Shop* ShopSetInfo::GetShopByID(int64_t ID) { return Find(Shops, &Shop::ShopID, ID); }
const Shop* ShopSetInfo::GetShopByID(int64_t ID) const { return Find(Shops, &Shop::ShopID, ID); }

// All sets

std::vector<int64_t> ShopAllSets::SetsIn(int64_t bigSet) {
  std::vector<int64_t> sets;
  const TypeCsvShopBigSet* row = NeededRow(&ManagerCsv::GetShopBigSet, bigSet);
  for (int i = 1; row && i <= 10; ++i) {
    if (row->shop_set(i) != 0) sets.push_back(row->shop_set(i));
  }
  return sets;
}

namespace {

// A constant names big sets: "5|7".
std::vector<int64_t> SetsOf(std::string_view constant) {
  std::vector<int64_t> sets;
  const TypeCsvConstant* row = ManagerCsv::GetInstance().GetConstant(constant);
  if (!row || row->value1.empty()) return sets;
  for (const std::string& text : engine::Text::Split(row->value1, "|")) {
    if (const auto bigSet = engine::Text::ToInt64(text))
      std::ranges::copy(ShopAllSets::SetsIn(*bigSet), std::back_inserter(sets));
    else
      UtilLog::LogError("{} names no big set: {}", constant, text);
  }
  return sets;
}

}  // namespace

ShopAllSets::ShopAllSets() : Special1IDs(SetsOf("SECRET_SHOP_BIG_SET")), Special2IDs(SetsOf("WEEKEND_SHOP_BIG_SET")) {
  GUtilUpdate::addUpdateDelat({this, &ShopAllSets::RefreshCurrentRemainSeconds}, 1, false);
}

ShopAllSets::~ShopAllSets() = default;

void ShopAllSets::UpdateShopSets(int64_t id, int64_t timeLeft, bool AutoRefresh, bool ManualRefresh, int refreshCount,
                                 int64_t startTime, int64_t endTime, bool isOpen, const ShopSetInfo::ShopInfos& shops,
                                 int VipExtra) {
  ShopSetInfo* set = GetShopSetByID(id);
  if (!set) set = shopSetInfos_.emplace_back(std::make_shared<ShopSetInfo>()).get();
  set->UpdateContent(id, timeLeft, AutoRefresh, ManualRefresh, refreshCount, startTime, endTime, isOpen, shops,
                     VipExtra);
}

ShopSetInfo* ShopAllSets::GetShopSetByID(int64_t ID) const {
  const auto* set = Find(shopSetInfos_, &ShopSetInfo::SetID, ID);
  return set ? set->get() : nullptr;
}

void ShopAllSets::RefreshAllSetRefreshCount() {
  for (const auto& set : std::vector(shopSetInfos_)) set->SetRefreshCount(0);
}

void ShopAllSets::RefreshCurrentRemainSeconds() {
  for (const auto& set : std::vector(shopSetInfos_)) set->CountDown();  // who hears of one may fetch others

  const auto tell = [&](engine::Property<bool>& state, const std::vector<int64_t>& sets) {
    const bool open = std::ranges::any_of(
        shopSetInfos_, [&](const auto& set) { return std::ranges::count(sets, set->SetID) > 0 && set->CanShow(); });
    if (state != open) state = open;
  };
  tell(ObservarSecretShop1State, Special1IDs);
  tell(ObservarSecretShop2State, Special2IDs);
}

// For scripts

void ShopGood::Describe(engine::TypeInfo<ShopGood>& type) { FIELDS(ShopGoodID, Price, Num, Discount, IsDiscount); }

void Shop::Describe(engine::TypeInfo<Shop>& type) {
  FIELDS(ShopID, Goods);
  type.Method<ShopGood*>("GetGoodByID", &Shop::GetGoodByID);
  FIELDS(RemainShopItemNum, MaxShopItemNum);
}

void ShopSetInfo::Describe(engine::TypeInfo<ShopSetInfo>& type) {
  using Self = ShopSetInfo;
  FIELDS(SetID, TimeLeft, AutoRefresh, ManualRefresh, StartTime, StopTime, IsOpen, VipExtra);
  type.Property("OutOfDate", &Self::OutOfDate, &Self::SetOutOfDate);
  type.Property("RefreshCount", &Self::RefreshCount, &Self::SetRefreshCount);
  METHODS(CanShow, SetShopSetOutOfDate);
  FIELDS(Shops);
  type.Method<Shop*>("GetShopByID", &Self::GetShopByID);
}

void ShopAllSets::Describe(engine::TypeInfo<ShopAllSets>& type) {
  METHODS(GetShopSetByID);
  using Self = ShopAllSets;
  type.Property("AllShopSetInfos", &Self::AllShopSetInfos, nullptr);
  FIELDS(AllGoodsRMBBought, GoodsRMBTimes, FreshSecretShopSets, ObservarSecretShop1State, ObservarSecretShop2State,
         ObservableFreshSecretShopSetState);
}

}  // namespace Tolvane::Mirel::Data::Entity
