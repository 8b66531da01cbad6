// How shops show prices and goods.
#include "config/NeededRow.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvShop.h"
#include "core/GMath.h"
#include "core/GlobalConstant.h"
#include "core/GlobalEnum.h"
#include "core/SpriteNames.h"
#include "core/UtilLog.h"
#include "engine/core/Log.h"
#include "engine/types/TypeInfo.h"
#include "model/bag/UIRawResData.h"
#include "model/shop/ShopAllSets.h"
#include "rules/ShopInfoHelper.h"

namespace Tolvane::Mirel::Data::Entity {

using View::Panel::UIRawResData;

// Prices

namespace {

using Const = GlobalConstant;

constexpr struct {
  int price;
  const char* sprite;
} kSprites[] = {
    {Const::SHOP_PRICE_TYPE_GOLD, SpriteNames::GOLD},         {Const::SHOP_PRICE_TYPE_EXPEDITION, SpriteNames::CSC},
    {Const::SHOP_PRICE_TYPE_RED, SpriteNames::RED},           {Const::SHOP_PRICE_TYPE_YELLOW, SpriteNames::YELLOW},
    {Const::SHOP_PRICE_TYPE_BLUE, SpriteNames::BLUE},         {Const::SHOP_PRICE_TYPE_GREEN, SpriteNames::GREEN},
    {Const::SHOP_PRICE_TYPE_GUILD, SpriteNames::GUILD},       {Const::SHOP_PRICE_TYPE_VIP, SpriteNames::VIP},
    {Const::SHOP_PRICE_TYPE_DRAW, SpriteNames::CURRENCYDRAW}, {Const::SHOP_PRICE_TYPE_RECYCLE, SpriteNames::RECYCLE},
    {Const::SHOP_PRICE_TYPE_DIAMOND, SpriteNames::DIAMOND},
};

const char* SpriteOfMoney() {
  using Platform = Edition::SDKPlatform;
  switch (Edition::sdkPlatform()) {
    case Platform::ios_kr:
    case Platform::ios_kr_test:
      return SpriteNames::RMB_kr_ios;
    case Platform::android_kr_one:
    case Platform::android_kr_google:
    case Platform::android_kr_one_test:
    case Platform::android_kr_google_test:
      return SpriteNames::RMB_kr;
    default:
      return SpriteNames::RMB;
  }
}

}  // namespace

std::string ShopInfoHelper::GetGoodPriceSpriteNameByPriceType(int type) {
  if (type == Const::SHOP_PRICE_TYPE_RMB) return SpriteOfMoney();
  if (type == Const::SHOP_PRICE_TYPE_REAL_DIAMOND) {  // screens write it out
    UtilLog::Log("货币类型为51，img为null正确");
    return "";
  }
  for (const auto& [price, sprite] : kSprites) {
    if (price == type) return sprite;
  }
  engine::Log::Error("货币类型不对,_type={}", type);
  return " ";
}

std::string ShopInfoHelper::GetGoodPriceSpriteNameFromShop(int64_t shopID) {
  const TypeCsvShop* shop = NeededRow(&ManagerCsv::GetShop, shopID);
  if (!shop) return "";
  if (shop->price_type != Const::SHOP_PRICE_TYPE_ITEM) return GetGoodPriceSpriteNameByPriceType(shop->price_type);

  const TypeCsvItem* item = NeededRow(&ManagerCsv::GetItem, shop->currency_id);
  const TypeCsvItemClient* look = item ? NeededRow(&ManagerCsv::GetItemClient, item->item_client_id) : nullptr;
  if (!look) return "";
  if (look->item_currency_icon.empty()) UtilLog::LogError("data error in ItemClient.csv ：{}", item->item_client_id);
  return look->item_currency_icon;
}

// Goods

std::vector<UIRawResData> ShopInfoHelper::GetGoodsInfo(int64_t _setID, int64_t _shopID, int64_t _goodsID) {
  const ShopGood* good = GetShopGoodByID(_setID, _shopID, _goodsID);
  const TypeCsvGoods* row = good ? NeededRow(&ManagerCsv::GetGoods, _goodsID) : nullptr;
  if (!row) return {};

  using Kind = GlobalEnum::ResType;
  const TypeCsvItem* item = ManagerCsv::GetInstance().GetItem(row->goods_id);
  if (!item || item->item_sub_type != Const::ITEM_SUB_TYPE_CHEST) {
    const int64_t id = GetID(row->type, row->goods_id, row->goods_value);
    return {{id, static_cast<Kind>(row->type), row->goods_value, good->Num}};
  }
  std::vector<UIRawResData> content;
  for (int i = 1; i <= 15; ++i) {
    if (item->item_set_type(i) == 0) continue;
    content.push_back({item->item_set_id(i), static_cast<Kind>(item->item_set_type(i)), item->item_set_value(i),
                       item->item_set_num(i)});
  }
  return content;
}

int64_t ShopInfoHelper::GetID(int _type, int64_t _goodsID, int64_t _goodsValue) {
  using Kind = GlobalEnum::ResType;
  switch (static_cast<Kind>(_type)) {
    case Kind::Equip:
    case Kind::Item:
    case Kind::MonthCard:
      return _goodsID;
    case Kind::Avatar:
    case Kind::AvatarFrame:
    case Kind::CharacterGesture:
    case Kind::ServantDisplayGesture:
    case Kind::Title:
      return _goodsValue;
    case Kind::ServantStandPaint: {
      const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, _goodsID);
      return servant ? GMath::IdOfLevel(servant->image_info, _goodsValue, 100) : 0;
    }
    case Kind::Gold:
    case Kind::Diamond:
    case Kind::VipExp:
    case Kind::VipPoint:
    case Kind::ActivityStamina:
      return 0;
    case Kind::BranchlineStoryCurrency:
    case Kind::RecycleCurrency:
      UtilLog::LogError("待增加处理");
      return 0;
    default:
      UtilLog::LogError("没有这个类型");
      return 0;
  }
}

void ShopInfoHelper::DescribeDisplay(engine::TypeInfo<ShopInfoHelper>& type) {
  STATICS(GetGoodPriceSpriteNameByPriceType, GetGoodPriceSpriteNameFromShop, GetGoodsInfo, GetID);
}

}  // namespace Tolvane::Mirel::Data::Entity
