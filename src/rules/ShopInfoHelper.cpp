#include "rules/ShopInfoHelper.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvShop.h"
#include "config/TypeCsvShopSet.h"
#include "core/GMath.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "core/GlobalEnum.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "model/shop/ShopAllSets.h"
#include "proto/timer.pb.h"
#include "rules/ItemContents.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {

ShopInfoHelper& ShopInfoHelper::GetInstance() { return engine::Services::Get<ShopInfoHelper>(); }

// Buying

namespace {

constexpr int kItem = static_cast<int>(GlobalEnum::ResType::Item);
constexpr int kServantImage = static_cast<int>(GlobalEnum::ResType::ServantStandPaint);

// The good's own level counts before that of its set.
int NeededVip(const TypeCsvGoods& good, const TypeCsvShopSet& row, const ShopSetInfo& set) {
  if (good.need_vip != 0) return good.need_vip;
  if (row.need_vip == 0 || row.vip_increase != 1) return row.need_vip;
  return std::min(GMath::Sum(row.need_vip, set.VipExtra), Constants::Number("VIP_MAX_LEVEL"));
}

bool IsOnSale(const TypeCsvGoods& good) {
  if (good.time_id == 0) return true;
  const timermod::TimeData* time = TimeInfoHelper::GetTimeDatas(good.time_id);
  return time && time->starttime() <= GUtilTime::toUtcTimestamp();
}

bool Owns(int64_t servant) {
  const ObservableSingleServant* record = CurrentUser().GetServantInfo().GetObservableServantsByID(servant);
  return record && record->IsExist();
}

// Outfits are sold only for servants that the player owns, also those in a chest.
bool OwnsServantsOf(const TypeCsvGoods& good) {
  if (good.type == kServantImage) return Owns(good.goods_id);
  const TypeCsvItem* chest = good.type == kItem ? GameTables().GetItem(good.goods_id) : nullptr;
  if (!chest || chest->item_sub_type != GlobalConstant::ITEM_SUB_TYPE_CHEST || chest->item_set_type1 == 0) return true;
  for (int i = 1; i <= 15; ++i) {
    if (chest->item_set_type(i) == kServantImage && !Owns(chest->item_set_id(i))) return false;
  }
  return true;
}

constexpr int kOwnPrices = 4;  // of a goods row

std::string CanPay(const ShopGood& good, const TypeCsvGoods& row, const TypeCsvShop& shop, int64_t num) {
  const double factor = ShopInfoHelper::PriceFactor(good.IsDiscount, good.Discount);
  UtilLog::Log(" GOODID : {} ### Discount : {}| pricePercent{}", good.ShopGoodID, good.Discount, factor);
  auto cost = [&](int price) { return num * ShopInfoHelper::getCostAfterDiscount(price, factor); };
  if (row.price_type1 == 0) return ShopInfoHelper::CheckPriceNeed(shop.price_type, shop.currency_id, cost(good.Price));
  for (int i = 1; i <= kOwnPrices; ++i) {
    if (row.price_type(i) == 0) continue;
    std::string reason = ShopInfoHelper::CheckPriceNeed(row.price_type(i), 0, cost(row.price(i)));
    if (reason != GlobalErrorCode::kAllowed) return reason;
  }
  return GlobalErrorCode::kAllowed;
}

}  // namespace

std::string ShopInfoHelper::CanBuyGood(int64_t setId, int64_t shopId, int64_t goodId, int num, int64_t) {
  if (num < 1 || setId <= 0 || shopId <= 0 || goodId <= 0) return GlobalErrorCode::SHOP_ARG_NULL;

  const ShopSetInfo* set = CurrentUser().GetShopAllSets().GetShopSetByID(setId);
  const Shop* shop = set ? set->GetShopByID(shopId) : nullptr;
  const TypeCsvShopSet* setRow = GameTables().GetShopSet(setId);
  const TypeCsvShop* shopRow = GameTables().GetShop(shopId);
  if (!shop || !setRow || !shopRow) return GlobalErrorCode::SHOP_SET_OR_SHOP_NULL;
  if (!set->CanShow()) return GlobalErrorCode::SHOP_SET_CLOSE;

  const ShopGood* good = shop->GetGoodByID(goodId);
  const TypeCsvGoods* row = GameTables().GetGoods(goodId);
  if (!good || !row || (row->type == kItem && !GameTables().GetItem(row->goods_id)))
    return GlobalErrorCode::SHOP_GOOD_NULL;
  if (CurrentUser().GetPlayer().Vip() < NeededVip(*row, *setRow, *set)) return GlobalErrorCode::SHOP_NEED_VIP;
  if (!IsOnSale(*row)) return GlobalErrorCode::GOOD_NOT_START_SELL;
  if (good->Num >= 0 && good->Num < num) return GlobalErrorCode::SHOP_GOOD_NUM_NULL;
  if (shop->RemainShopItemNum >= 0 && shop->RemainShopItemNum < num) return GlobalErrorCode::SHOP_REMAIN_NUM_NOT_ENOUGH;
  if (!OwnsServantsOf(*row)) return GlobalErrorCode::SHOP_BUY_IMAGE_WITHOUT_SV;
  if (TimesThatFit(*row) < num) return GlobalErrorCode::COMPOSE_EQUIP_OVER_MAX;
  return CanPay(*good, *row, *shopRow, num);
}

void ShopInfoHelper::TakeFromStock(int64_t setId, int64_t shopId, int64_t goodId, int num) {
  const auto take = [num](int& stock) {
    if (stock >= 0) stock = std::max(stock - num, 0);
  };
  ShopSetInfo* set = CurrentUser().GetShopAllSets().GetShopSetByID(setId);
  Shop* shop = set ? set->GetShopByID(shopId) : nullptr;
  if (!shop) return;
  take(shop->RemainShopItemNum);
  if (ShopGood* good = shop->GetGoodByID(goodId)) take(good->Num);
  set->SelfChange();
}

// Goods with prices of their own ignore that of their shop.
void ShopInfoHelper::ChargePurchase(int64_t shopId, const ShopGood& good, int num) {
  const TypeCsvGoods* row = NeededRow(&ManagerCsv::GetGoods, good.ShopGoodID);
  const TypeCsvShop* shop = NeededRow(&ManagerCsv::GetShop, shopId);
  if (!row || !shop) return;
  const double factor = PriceFactor(good.IsDiscount, good.Discount);
  if (row->price_type1 == 0)
    return UserInfoHelper::consumePriceCost(shop->price_type, good.Price, num, factor, shop->currency_id);
  for (int i = 1; i <= kOwnPrices; ++i) {
    if (row->price_type(i) != 0) UserInfoHelper::consumePriceCost(row->price_type(i), row->price(i), num, factor, 0);
  }
}

std::string ShopInfoHelper::CheckPriceNeed(int price_type, int64_t currency_id, int64_t cost) {
  const ObservablePlayer& player = CurrentUser().GetPlayer();
  switch (price_type) {
#define CURRENCY(type, Value, reason) \
  case GlobalConstant::type:          \
    return player.Value() < cost ? reason : GlobalErrorCode::kAllowed;
#include "rules/Currencies.inc"
#undef CURRENCY
    case GlobalConstant::SHOP_PRICE_TYPE_DIAMOND:
      return player.TotalDiamond() < cost ? GlobalErrorCode::SHOP_RMB_NOT_ENOUGH : GlobalErrorCode::kAllowed;
    case GlobalConstant::SHOP_PRICE_TYPE_ITEM: {
      const auto item = CurrentUser().GetPackage().GetObservableSingleItemByID(currency_id);
      return !item || item->Num() < cost ? GlobalErrorCode::SHOP_ITEM_NOT_ENOUGH : GlobalErrorCode::kAllowed;
    }
    case GlobalConstant::SHOP_PRICE_TYPE_RMB:  // the shop of the phone takes it
      return GlobalErrorCode::kAllowed;
    default:
      return GlobalErrorCode::SHOP_PRICE_TYPE_WRONG;
  }
}

int ShopInfoHelper::getCostAfterDiscount(double realPrice, double pricePercent) {
  constexpr double kRounding = 1e-5;  // 100 at 0.58 cost 58, though their product is a little more
  const double cost = std::ceil(realPrice * pricePercent - kRounding);
  return static_cast<int>(std::clamp<double>(cost, 1, std::numeric_limits<int>::max()));
}

double ShopInfoHelper::PriceFactor(bool isDiscount, int discount) { return isDiscount ? 1 - discount / 10000.0 : 1; }

std::string ShopInfoHelper::CanRefreshShopSet(int64_t setId) {
  using Const = GlobalConstant;
  const TypeCsvShopSet* row = GameTables().GetShopSet(setId);
  const ShopSetInfo* set = CurrentUser().GetShopAllSets().GetShopSetByID(setId);
  if (!row || !set || !set->ManualRefresh) return GlobalErrorCode::SHOP_ARG_NULL;
  switch (row->refresh_currency_type) {
    case Const::SHOP_PRICE_TYPE_GOLD:
    case Const::SHOP_PRICE_TYPE_RECYCLE:
    case Const::SHOP_PRICE_TYPE_DIAMOND:
    case Const::SHOP_PRICE_TYPE_REAL_DIAMOND:
    case Const::SHOP_PRICE_TYPE_ITEM:
      return CheckPriceNeed(row->refresh_currency_type, row->refresh_item, row->refresh_price);
    default:  // only the server knows
      return GlobalErrorCode::kAllowed;
  }
}

// What is open

std::string ShopInfoHelper::IsVipShopOpen() {
  constexpr int64_t kDay = 86400;
  const ActivityPlay& activity = CurrentUser().getActivityPlay();
  if (activity.ActOpen()) return GlobalErrorCode::kAllowed;
  const TypeCsvActivityGames* row = activity.Serial() ? GameTables().GetActivityGames(activity.Serial()) : nullptr;
  const timermod::TimeData* time = row ? TimeInfoHelper::GetTimeDatas(row->time_id) : nullptr;
  if (!time) return GlobalErrorCode::SHOP_SET_CLOSE;
  const int64_t now = GUtilTime::toUtcTimestamp();
  const bool open = now >= time->starttime() && now - row->currency_clear_delay * kDay <= time->endtime();
  return open ? GlobalErrorCode::kAllowed : GlobalErrorCode::SHOP_SET_CLOSE;
}

bool ShopInfoHelper::CanShowShopSet(int64_t setID) {
  const ShopSetInfo* set = CurrentUser().GetShopAllSets().GetShopSetByID(setID);
  return set && set->CanShow();
}

bool ShopInfoHelper::CanShowShop(int64_t shopID) {
  const TypeCsvShop* row = GameTables().GetShop(shopID);
  const int level = CurrentUser().GetPlayer().Level();
  return row && row->level_min <= level && level <= row->level_max;
}

// Goods and sets

ShopGood* ShopInfoHelper::GetShopGoodByID(int64_t setId, int64_t shopId, int64_t goodId) {
  if (setId <= 0 || shopId <= 0 || goodId <= 0) return nullptr;
  ShopSetInfo* set = CurrentUser().GetShopAllSets().GetShopSetByID(setId);
  Shop* shop = set ? set->GetShopByID(shopId) : nullptr;
  return shop ? shop->GetGoodByID(goodId) : nullptr;
}

int ShopInfoHelper::GetGoodNumInShop(int64_t shopID, int64_t goodID) {
  const TypeCsvShop* row = GameTables().GetShop(shopID);
  for (int i = 1; row && i <= 60; ++i) {
    if (row->goods(i) == goodID) return row->num(i);
  }
  return 0;
}

std::vector<int64_t> ShopInfoHelper::GetShopSetListInBigSet(int64_t id) { return ShopAllSets::SetsIn(id); }

void ShopInfoHelper::Describe(engine::TypeInfo<ShopInfoHelper>& type) {
  STATICS(CanBuyGood, CheckPriceNeed, getCostAfterDiscount, CanRefreshShopSet, IsVipShopOpen, CanShowShopSet,
          CanShowShop, GetInstance);
  FIELDS(GoodRMBPrice);
  STATICS(GetShopGoodByID, GetGoodNumInShop, GetShopSetListInBigSet);
  DescribeDisplay(type);
}

}  // namespace Tolvane::Mirel::Data::Entity

namespace Tolvane {

void ProvideShopInfoHelper() {
  using namespace Mirel::Data::Entity;
  Shop::NotePrice = [](int64_t good, int price) { ShopInfoHelper::GetInstance().GoodRMBPrice[good] = price; };
}

}  // namespace Tolvane
