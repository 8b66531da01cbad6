// The prices in the details of a goods entry, and how many of it the player can buy.
#include "config/ManagerCsv.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvShop.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/ui/ProgressBar.h"
#include "features/shop/ShopPurse.h"
#include "features/shop/goods/ShopItemInfo.h"
#include "features/shop/goods/UIShopItemData.h"
#include "features/shop/screen/NewShopPanelControl.h"
#include "model/GameState.h"
#include "rules/ItemContents.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/screens/ShopData.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

constexpr int kMostAtOnce = 20;  // of goods without a limit

}  // namespace

// Goods with prices of their own ignore that of their shop.
void ShopItemInfo::SetGoPrice(const UIShopItemData& data) {
  prices_.clear();
  buyBtn->sndType = data.IsSoldForMoney() ? UIBtnSoundType::click : UIBtnSoundType::confirm;
  const TypeCsvGoods& row = *data.rawGoodData;
  if (row.price1 != 0 && data.HasSecondPrice()) {
    if (data.goodInfo().IsDiscount()) UtilLog::LogError("策划说两个不会出现折扣");
    prices_.push_back({row.price_type1, 0, data.price1Val, goldValue1});
    prices_.push_back({row.price_type2, 0, data.price2Val, goldValue2});
    return;
  }
  const TypeCsvShop* shop = GameTables().GetShop(data.shopID);
  if (!shop) return;
  const bool hasIcon = !data.price1IconSpriteName.empty();
  Price& price = prices_.emplace_back(shop->price_type, shop->currency_id, data.price1Val,
                                      hasIcon ? sellGold : realGems, hasIcon ? "" : StaticText("DiamondTipsRealRmb"));
  if (row.price1 != 0) price.type = row.price_type1;
}

int64_t ShopItemInfo::GetCurrentPriceNumber(const Price& price) const {
  const std::optional<int64_t> balance = ShopPurse::BalanceOf(price.type, price.currency);
  if (!balance) UtilLog::LogError("没有这种货币类型type={}", price.type);
  return balance.value_or(0);
}

// What is too dear turns red.
void ShopItemInfo::GetMaxNumber() {
  int64_t most = TimesThatFit(*GameTables().GetGoods(itemId));
  for (const Price& price : prices_) {
    const bool isMoney = price.type == GlobalConstant::SHOP_PRICE_TYPE_RMB;
    const int64_t count = isMoney ? 1 : GetCurrentPriceNumber(price) / std::max<int64_t>(price.unit, 1);
    SetTint(price.label, count > 0 ? Kit::kCream : Kit::kRose);
    most = std::min(most, count);
  }
  maxNumber_ = static_cast<int>(std::min<int64_t>(most, itemNum_ < 0 ? kMostAtOnce : itemNum_));
}

bool ShopItemInfo::IsOpenSlider() {
  maxNumber_ = 0;
  GetMaxNumber();
  const TypeCsvGoods* row = GameTables().GetGoods(itemId);
  const Ref<NewShopPanelControl> shop = NewShopPanelControl::current;
  const bool isSoldSingly = row->single_purchase_limit == 1 || (shop && shop->currentBigSetID == ShopData::LotteryID);
  if (isSoldSingly) maxNumber_ = std::min(maxNumber_, 1);
  if (maxNumber_ <= 1) return false;
  slider->SetValue(0);
  Drag();
  return true;
}

int ShopItemInfo::CurrentNumber() const {
  if (maxNumber_ < 2) return 1;
  return static_cast<int>(std::lround(slider->Value() * static_cast<float>(maxNumber_ - 1))) + 1;
}

void ShopItemInfo::Drag() {
  SetText(buyNumber, Grouped(CurrentNumber()));
  ChangeCurrentValue();
}

void ShopItemInfo::ChangeCurrentValue() {
  for (const Price& price : prices_) SetText(price.label, price.lead + Grouped(CurrentNumber() * price.unit));
}

void ShopItemInfo::Step(int by) {
  const int wanted = std::clamp(CurrentNumber() + by, 1, maxNumber_);
  slider->SetValue(static_cast<float>(wanted - 1) / static_cast<float>(maxNumber_ - 1));
}

}  // namespace Tolvane::Mirel::View::Panel
