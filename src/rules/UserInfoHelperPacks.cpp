// What is sold for money, above all the diamond packs.
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "config/TypeCsvGoods.h"
#include "core/GMath.h"
#include "core/UtilLog.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/ZoneRoleInfo.h"
#include "model/shop/ShopAllSets.h"
#include "platforms/OrvikHelper.h"
#include "rules/ShopInfoHelper.h"
#include "rules/UserInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

constexpr int kDiamondPacks = 7;

const TypeCsvConstant* PackConstant(const char* what, int pack) {
  return GameTables().GetConstant(fmt::format("GOODS_RMB_DIAMOND_{}{}", what, pack));
}

}  // namespace

std::vector<int64_t> UserInfoHelper::GetGOODS_RMB_DIAMOND() {
  std::vector<int64_t> packs;
  for (int i = 1; i <= kDiamondPacks; ++i) {
    if (const TypeCsvConstant* goods = PackConstant("ID", i)) packs.push_back(goods->value2);
  }
  return packs;
}

OrderedMap<int64_t, int64_t> UserInfoHelper::GetGoodToGoodPlus() {
  OrderedMap<int64_t, int64_t> bonuses;
  for (int i = 1; i <= kDiamondPacks; ++i) {
    const TypeCsvConstant* goods = PackConstant("ID", i);
    const TypeCsvConstant* bonus = PackConstant("PLUS", i);
    if (goods && bonus) bonuses.Set(goods->value2, bonus->value3);
  }
  return bonuses;
}

// Delivery

namespace {

// The publisher of the Korean editions counts who pays.
void ReportFirstPayment() {
  if (Edition::languageDefault() != Edition::Language::kr) return;
  const SvrZone* zone = ZoneRoleInfo::GetInstance().GetCurrZone();
  const ObservablePlayer& player = CurrentPlayer();
  OrvikHelper::GetInstance().OrvikTrack(zone ? zone->zid : "", zone ? zone->name : "",
                                        NetIO::ProtocolConstant::Instance().RoleID, player.Rolename(), player.Level(),
                                        OrvikHelper::OrvikTrackEvent::PurchaseUser);
}

void AddVip(int score, const std::string& what) {
  ObservablePlayer& player = CurrentPlayer();
  const int scorePerPoint = Constants::Number("RMB_VIP_POINT");
  if (scorePerPoint > 0)
    player.SetVipPoint(GMath::Sum(player.VipPoint(), (int64_t{score} + scorePerPoint - 1) / scorePerPoint));
  else
    UtilLog::LogError("{} bring no VIP points: RMB_VIP_POINT is {}", what, scorePerPoint);
  const int exp = GMath::Sum(0, int64_t{score} * Constants::Number("RMB_VIP_EXP"));
  player.SetRechargeVipExp(GMath::Sum(player.RechargeVipExp(), exp));
  UserInfoHelper::AddVipExp(exp);
}

}  // namespace

bool UserInfoHelper::ShipGoods(int64_t goods, const std::string& order) {
  ShopAllSets& shops = CurrentUser().GetShopAllSets();
  const std::vector<int64_t> packs = GetGOODS_RMB_DIAMOND();
  const bool isPack = std::ranges::count(packs, goods) > 0;
  const bool isRepeated = isPack && std::ranges::count(shops.AllGoodsRMBBought, goods) > 0;
  if (isPack && !isRepeated) shops.AllGoodsRMBBought.push_back(goods);
  if (shops.GoodsRMBTimes == 0) ReportFirstPayment();
  ++shops.GoodsRMBTimes;

  const std::string what = fmt::format("the goods {} of order \"{}\"", goods, order);
  if (const TypeCsvGoods* row = GameTables().GetGoods(goods)) {
    if (ShopInfoHelper::GetInstance().GoodRMBPrice.contains(goods))
      AddVip(row->goods_score, what);
    else
      UtilLog::LogWarning("GoodToShop is null : {}", goods);
    AddShopGood(row->type, row->goods_id, row->goods_value, 1, 1);
    if (isRepeated) CurrentPlayer().AddDiamondNotFromPay(row->good_desc_value);
  } else {
    UtilLog::LogError("{} have no row", what);
  }
  if (!isPack || isRepeated) return false;
  const OrderedMap<int64_t, int64_t> bonuses = GetGoodToGoodPlus();
  if (const int64_t* bonus = bonuses.Find(goods)) CurrentPlayer().AddDiamondNotFromPay(*bonus);
  return true;
}

}  // namespace Tolvane::Mirel::Data::Entity
