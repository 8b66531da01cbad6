#include "features/shop/retired/ShopItem.h"

#include "config/NeededRow.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvServantEquip.h"
#include "config/TypeCsvServantEquipClient.h"
#include "config/TypeCsvShop.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "features/shop/screen/NewShopPanelControl.h"
#include "model/GameState.h"
#include "rules/ShopInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ShopInfoHelper;

namespace {

constexpr int64_t kWeeklyShop = 4502990005;
constexpr int kCentsPerUnit = 100;

constexpr struct {
  int64_t goods;
  const char* sprite;
} kBadges[] = {{45030133, "Label_Limit"},  {45030134, "Label_Limit"},  {45030135, "Label_Limit"},
               {45030136, "Label_Daily"},  {45030137, "Label_Daily"},  {45990012, "Label_Give_1"},
               {45990013, "Label_Give_2"}, {45990014, "Label_Give_3"}, {45990015, "Label_Give_4"}};

std::string BadgeOf(int64_t goods, int64_t shop) {
  for (const auto& [id, sprite] : kBadges) {
    if (id == goods) return sprite;
  }
  return shop == kWeeklyShop ? "Label_Week" : "";
}

}  // namespace

void ShopItem::SetIDS(int64_t setID, int64_t shopID, int64_t goodID) {
  setID_ = setID;
  shopID_ = shopID;
  goodID_ = goodID;
}

void ShopItem::SetInfo(const GoodInfo& info, int64_t shopId) {
  const TypeCsvGoods* row = NeededRow(&ManagerCsv::GetGoods, info.ID());
  if (!row) return;
  info_ = info;
  shopID_ = shopId;
  ShowBadge(BadgeOf(info.ID(), shopId));
  SetText(_name, GameTables().GetName(row->name));
  FitIcon(_icon, row->icon);
  SetText(_num, info.Num() < 0 ? "" : StaticText("库存") + "x" + std::to_string(info.Num()));
  Show(selectIcon, info.Num() == 0);
  ShowPrices(*row);
  ShowQuality(*row);
}

void ShopItem::ShowBadge(const std::string& sprite) {
  Show(img, !sprite.empty());
  Show(_num, sprite.empty());
  if (!sprite.empty()) SetSpriteName(img, sprite);
}

void ShopItem::ShowPrices(const TypeCsvGoods& row) {
  const bool hasOwn = row.price1 != 0;
  Show(priceType1, !hasOwn);
  Show(priceType2, hasOwn);
  if (hasOwn) {
    FitSprite(goldIcon1, ShopInfoHelper::GetGoodPriceSpriteNameByPriceType(row.price_type1));
    FitSprite(goldIcon2, ShopInfoHelper::GetGoodPriceSpriteNameByPriceType(row.price_type2));
    SetText(goldValue1, Grouped(row.price1));
    SetText(goldValue2, Grouped(row.price2));
    return;
  }
  const TypeCsvShop* shop = NeededRow(&ManagerCsv::GetShop, shopID_);
  if (!shop) return;
  const bool isMoney = shop->price_type == GlobalConstant::SHOP_PRICE_TYPE_RMB;
  const std::string price = Grouped(isMoney ? info_.Price() / kCentsPerUnit : info_.Price());
  SetText(_itemGold, price);
  FitSprite(goldIcon, ShopInfoHelper::GetGoodPriceSpriteNameFromShop(shopID_));
  Place(goldIcon, {-8.0f * engine::Text::Length16(price) - 2, -95});
}

void ShopItem::ShowQuality(const TypeCsvGoods& row) {
  using ResType = GlobalEnum::ResType;
  switch (static_cast<ResType>(row.type)) {
    case ResType::Servant:
      return;
    case ResType::Equip: {
      const auto* equip = NeededRow(&ManagerCsv::GetServantEquip, row.goods_id);
      const auto* look = equip ? NeededRow(&ManagerCsv::GetServantEquipClient, equip->client_id) : nullptr;
      Show(_iconRank);
      SetSpriteName(_iconFrame, UIUtil::WHOLE);
      return SetSpriteName(_iconRank, UIUtil::GetEquipSprite(look ? look->quality : 0));
    }
    case ResType::Item: {
      const TypeCsvItem* item = GameTables().GetItem(row.goods_id);
      Show(_iconRank);
      if (!item) return UtilLog::LogError("goodsid is {}", row.goods_id);
      return SetItemType(item->item_type, item->item_quality);
    }
    case ResType::Gold:
    case ResType::RealDiamond:
    case ResType::Diamond:
      return Hide(_iconRank);
    case ResType::ActivityStamina:
    case ResType::BranchlineStoryCurrency:
    case ResType::RecycleCurrency:
      return UtilLog::LogError("待增加处理");
    default:
      return UtilLog::LogError("类型不对{}", row.type);
  }
}

void ShopItem::SetItemType(int type, int rank) {
  constexpr int kShard = 2;
  if (type < 1 || type > 3) return;
  SetSpriteName(_iconFrame, type == kShard ? UIUtil::SHARD : UIUtil::WHOLE);
  SetSpriteName(_iconRank, UIUtil::GetSprite(rank, type));
}

void ShopItem::OnClick() {
  if (const Ref<NewShopPanelControl> shop = NewShopPanelControl::current)
    shop->SetSelectGoods(info_, setID_, shopID_, goodID_);
}

void ShopItem::Describe(engine::TypeInfo<ShopItem>& type) {
  OPTIONALS(_name, _num, _itemGold, _icon, _iconRank, _iconFrame, img, selectIcon, priceType1, goldIcon, priceType2,
            goldIcon1, goldIcon2, goldValue1, goldValue2);
  METHODS(SetIDS, SetItemType);
}

}  // namespace Tolvane::Mirel::View::Panel
