#include "features/shop/goods/UIShopItemData.h"

#include "assets/AssetsManager.h"
#include "config/NeededRow.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvShop.h"
#include "core/GlobalConstant.h"
#include "engine/base/Text.h"
#include "engine/ui/Atlas.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/shop/ShopAllSets.h"
#include "rules/ItemContents.h"
#include "rules/Possessions.h"
#include "rules/ShopInfoHelper.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using Data::Entity::ShopInfoHelper;
using Data::Entity::UserInfoHelper;
using Layout = UIShopItemData::Layout;

using ResType = GlobalEnum::ResType;
using SubType = GlobalEnum::ResConsumableItemType;

constexpr float kCentsPerUnit = 100;
constexpr float kStorePriceUnit = 10'000;

struct TabLook {
  int64_t firstBigSet = 0;
  int64_t lastBigSet = 0;
  Layout layout = Layout::None;
  const char* background = "";
  const char* selection = "";
};
constexpr TabLook kTabLooks[] = {
    {47000001, 47000001, Layout::Diamond, "Normal-Recharge-goods-bg", "Normal-Recharge-goods-bg"},
    {47000002, 47000002, Layout::Bag, "Gift_Frame_Prop_Specials", "Normal-package goods-bg"},
    {47000003, 47000004, Layout::Item, "Gold goods-bg", "Mystery goods-bg"},
    {47000005, 47000008, Layout::Currency, "Token-goods-bg", "Token-goods-bg"},
    {47000009, 47000010, Layout::Mystery, "CAPH-goods-bg", "Mystery goods-bg"},
    {47000011, 47000012, Layout::Mystery, "Mystery goods-bg", "CAPH-goods-bg"},
    {47000013, 47000013, Layout::Item, "Gold goods-bg", ""},
    {47000014, 47000014, Layout::Item, "Gold goods-bg", "Mystery goods-bg"},
    {47000015, 47000015, Layout::Bag, "Gift_Frame_Prop_Festival", "Normal-package goods-bg"},
    {47000016, 47000016, Layout::Bag, "Gift_Frame_Prop_Monthcard", "Normal-package goods-bg"},
    {47000017, 47000017, Layout::Bag, "Gift_Frame_Prop_Normal", "Normal-package goods-bg"},
    {47000018, 47000018, Layout::Mystery, "", ""},
    {47000019, 47000020, Layout::Currency, "Token-goods-bg", ""},
    {47000023, 47000024, Layout::Currency, "Token-goods-bg", ""},
    {47000025, 47000026, Layout::Mystery, "Mystery goods-bg", ""},
};

// Whether the value of such a thing is how much there is of it.
bool IsAmount(ResType type) {
  return (type >= ResType::RoleExp && type <= ResType::GuildVitality) || type == ResType::RealDiamond ||
         type == ResType::Diamond;
}

TabLook LookOf(int64_t bigSet) {
  for (const TabLook& look : kTabLooks) {
    if (bigSet >= look.firstBigSet && bigSet <= look.lastBigSet) return look;
  }
  return {};
}

}  // namespace

UIShopItemData::UIShopItemData(const GoodInfo& goodInfo, int64_t shopID, int64_t shopSetID, int64_t shopBigSetID,
                               int vipExtra)
    : rawGoodData(NeededRow(&ManagerCsv::GetGoods, goodInfo.ID())),
      shopBigSetID(shopBigSetID),
      shopSetID(shopSetID),
      shopID(shopID),
      vipExtra(vipExtra),
      goodInfo_(goodInfo) {
  InitBgSprite();
  if (!rawGoodData) return;
  sort = rawGoodData->sort;
  Init(rawGoodData->goods_id, static_cast<ResType>(rawGoodData->type), rawGoodData->goods_value, goodInfo.Num());
  InitGoodsInfo();
  InitGoodSpecialAttrs();
}

std::string UIShopItemData::FirstPriceText() const {
  if (!IsSoldForMoney()) return ScreenTools::Grouped(price1Val);
  const float unit = HasStorePrices() ? kStorePriceUnit : kCentsPerUnit;
  return UIUtil::GetToString(engine::Text::Of(static_cast<float>(price1Val) / unit));
}

bool UIShopItemData::IsOwned() const {
  if (rawConsumableItemType == SubType::ActivityBuff) return Possessions::AmountOf(ResType::Item, rawID) > 0;
  return rawGoodData && OwnsLookOf(*rawGoodData).value_or(false);
}

// Goods with a price of their own ignore that of their shop.
bool UIShopItemData::IsSoldForMoney() const {
  constexpr int kMoney = GlobalConstant::SHOP_PRICE_TYPE_RMB;
  if (rawGoodData && rawGoodData->price1 != 0) return rawGoodData->price_type1 == kMoney;
  const TypeCsvShop* shop = GameTables().GetShop(shopID);
  return shop && shop->price_type == kMoney;
}

bool UIShopItemData::HasStorePrices() {
  const ManagerCsv::SDKPlatform platform = ManagerCsv::sdkPlatform();
  return platform == ManagerCsv::SDKPlatform::ios_kr || platform == ManagerCsv::SDKPlatform::ios_kr_test;
}

Layout UIShopItemData::LayoutOf(int64_t bigSet) { return LookOf(bigSet).layout; }
std::string UIShopItemData::GetBgSpriteName() const { return LookOf(shopBigSetID).background; }
std::string UIShopItemData::GetRawSelectedIconSpriteName() const { return LookOf(shopBigSetID).selection; }

void UIShopItemData::InitGoodsInfo() {
  if (!rawGoodData) return;
  if (rawGoodData->name != 0) rawName = GameTables().GetName(rawGoodData->name);
  if (IsAmount(rawType)) rawName += " " + ScreenTools::CountText(rawValue);
  if (!rawGoodData->icon.empty()) rawIconSpriteName = rawGoodData->icon;
}

void UIShopItemData::InitGoodSpecialAttrs() {
  extraImgSpriteName = GetExtraImgSpriteName();
  ohterNumber = GetOherNumber();
  HandlePriceInfo();
}

std::string UIShopItemData::GetExtraImgSpriteName() const {
  return std::ranges::count(UserInfoHelper::GetGOODS_RMB_DIAMOND(), goodID()) > 0 ? "Frame_Text_Pay" : "";
}

// A diamond pack advertises its first-purchase bonus until it has been bought, and its lasting bonus after that.
std::string UIShopItemData::GetOherNumber() {
  extraDesc.clear();
  if (rawGoodData && std::ranges::count(CurrentUser().GetShopAllSets().AllGoodsRMBBought, goodID()) > 0) {
    if (rawGoodData->good_desc == 0) extraImgSpriteName.clear();
    extraDesc = GameTables().GetName(rawGoodData->good_desc);
    return rawGoodData->good_desc_value > 0 ? std::to_string(rawGoodData->good_desc_value) : "";
  }
  const auto bonuses = UserInfoHelper::GetGoodToGoodPlus();
  const int64_t* bonus = bonuses.Find(goodID());
  if (!bonus) return "";
  extraDesc = GameTables().GetNameStatic("ShopPanelFirstTimeBuyText");
  return std::to_string(*bonus);
}

void UIShopItemData::HandlePriceInfo() {
  price2IconSpriteName.clear();
  price2Val = -1;
  if (!rawGoodData) return;
  if (rawGoodData->price1 == 0) {
    price1IconSpriteName = ShopInfoHelper::GetGoodPriceSpriteNameFromShop(shopID);
    price1Val = Discounted(HasStorePrices() && IsSoldForMoney() ? rawGoodData->kr_ios_value : goodInfo_.Price());
    return;
  }
  price1IconSpriteName = ShopInfoHelper::GetGoodPriceSpriteNameByPriceType(rawGoodData->price_type1);
  price1Val = Discounted(rawGoodData->price1);
  if (rawGoodData->price2 == 0) return;
  price2IconSpriteName = ShopInfoHelper::GetGoodPriceSpriteNameByPriceType(rawGoodData->price_type2);
  price2Val = Discounted(rawGoodData->price2);
}

// As the purchase will be charged. What costs money is charged by the store.
int UIShopItemData::Discounted(int price) const {
  const bool isDiscount = goodInfo_.IsDiscount();
  if (IsSoldForMoney()) return ShopData::SetDiscount(price, isDiscount, goodInfo_.Discount());
  return ShopInfoHelper::getCostAfterDiscount(price, ShopInfoHelper::PriceFactor(isDiscount, goodInfo_.Discount()));
}

Asset<engine::Atlas> UIShopItemData::LoadAtlas(const char* path) {
  using AssetsType = AssetsManager::AssetsType;
  const AssetsType type = AssetsManager::isMemoryUnloadOnClose() ? AssetsType::Temp_NewShopPanel : AssetsType::UIPrefab;
  return AssetsManager::LoadResources<engine::Atlas>(path, type);
}

}  // namespace Tolvane::Mirel::View::Panel
