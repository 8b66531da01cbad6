#include "features/shop/goods/UIShopItemSpriteEx.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvShopSet.h"
#include "core/GUtilTime.h"
#include "engine/base/Text.h"
#include "engine/ui/ScrollView.h"
#include "features/shop/screen/NewShopPanelControl.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "proto/timer.pb.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using engine::Label;
using engine::Sprite;
using Layout = UIShopItemData::Layout;
using ResType = GlobalEnum::ResType;

constexpr const char* kCountdown = "SetOhterTimeLabel";
constexpr int kQualities = 5;
constexpr int kPlainQuality = 3;  // the ground of gems and cards, which have none
constexpr const char* kTagSprites[] = {"flag_mint", "flag_violet", "flag_ember"};

void SetPrice(Ref<SceneObject> price, Asset<engine::Atlas> atlas, const std::string& icon, const std::string& value) {
  if (!price) return;
  SetText(price->GetInChildren<Label>(true), value);
  Ref<Sprite> sprite = price->GetInChildren<Sprite>(true);
  if (!sprite) return;
  sprite->SetSpriteName("");  // the new atlas need not have the old name
  sprite->SetSheet(std::move(atlas));
  sprite->SetSpriteName(icon);
}

// Side by side in the middle, and smaller if they need more than the room.
void PlacePrices(const std::array<Ref<SceneObject>, 2>& prices, float room) {
  constexpr float kIcon = 36, kGap = 12;
  std::array<float, 2> widths{};
  for (size_t i = 0; i < prices.size(); ++i) {
    const Ref<Label> value = prices[i] ? prices[i]->GetInChildren<Label>(true) : nullptr;
    if (!value) return;
    widths[i] = static_cast<float>(value->Width()) + kIcon;
  }
  const float scale = std::min(room / (widths[0] + kGap + widths[1]), 1.0f);
  for (size_t i = 0; i < prices.size(); ++i) {
    const float away = (widths[1 - i] + kGap) / 2 * scale;
    Place(prices[i], {i == 0 ? -away : away, PositionOf(prices[i]).y});
    Scale(prices[i], scale);
  }
}

const timermod::TimeData* SaleWindow(const TypeCsvGoods& goods) {
  return goods.time_id != 0 ? Data::Entity::TimeInfoHelper::GetTimeDatas(goods.time_id) : nullptr;
}

// Returns 0 if there is none.
int RequiredVipLevel(const UIShopItemData& data) {
  if (data.rawGoodData->need_vip >= 1) return data.rawGoodData->need_vip;
  const TypeCsvShopSet* set = GameTables().GetShopSet(data.shopSetID);
  if (!set || set->need_vip == 0) return 0;
  if (set->vip_increase != 1) return set->need_vip;
  return static_cast<int>(
      std::min<int64_t>(int64_t{set->need_vip} + data.vipExtra, Constants::Number("VIP_MAX_LEVEL")));
}

std::string SaleDateText(int64_t start) {
  const engine::DateTime day = engine::DateTime::FromUnix(start).AddSeconds(GUtilTime::HourOffset() * 3600);
  return fmt::format("{}{}{}{}", day.Month(), StaticText("Month"), day.Day(), StaticText("DateToSale"));
}

}  // namespace

const char* UIShopItemSpriteEx::TemplateFor(const UIShopItemData& data) {
  const Layout layout = data.TabLayout();
  return layout == Layout::Diamond || layout == Layout::Bag ? "UI/Prefab/Shop/PackCell" : "UI/Prefab/Shop/GoodsCell";
}

void UIShopItemSpriteEx::BindChildrenNode() {
  if (iconSprite) iconRoom_ = {iconSprite->Width(), iconSprite->Height()};
}

void UIShopItemSpriteEx::InitConfig() {
  hasClickAction = true;
  isAutoAjustNumFontSize = false;
  SetNumLabelStyle(NumTextStyle::GoodCount, NumPosStyle::None);
}

// As large as its place allows.
void UIShopItemSpriteEx::DrawIcon() {
  FitSprite(iconSprite, resData->rawIconAtlas(), resData->rawIconSpriteName);
  if (!iconSprite || iconSprite->Width() == 0 || iconSprite->Height() == 0) return;
  const Vec2 size(iconSprite->Width(), iconSprite->Height());
  const Vec2 fitted = size * std::min(iconRoom_.x / size.x, iconRoom_.y / size.y);
  SetSize(iconSprite, static_cast<int>(std::lround(fitted.x)), static_cast<int>(std::lround(fitted.y)));
}

void UIShopItemSpriteEx::OnClickAction() {
  if (!itemData || !NewShopPanelControl::current) return;
  NewShopPanelControl::current->SetSelectGoods(itemData->goodInfo(), itemData->shopSetID, itemData->shopID,
                                               itemData->goodID());
}

void UIShopItemSpriteEx::UpdatePanel() {
  UIResSpriteEx::UpdatePanel();
  CancelCalls(kCountdown);
  itemData = RequiredData<UIShopItemData>();
  if (!itemData) return;
  dataSort = itemData->sort;
  Owner()->SetName(std::to_string(itemData->goodID()));
  if (itemData->rawGoodData) RenderGoodSpecialAttrs();
}

void UIShopItemSpriteEx::RenderGoodSpecialAttrs() {
  const int known = static_cast<int>(itemData->rawQuality);
  const int quality = known >= 1 && known <= kQualities ? known : kPlainQuality;
  SetSpriteName(bgSprite, fmt::format("goods_{}", quality));
  SetSpriteName(rim, fmt::format("rim_{}", quality));
  SetText(goodNameLabel, itemData->rawName);
  const int points = itemData->rawGoodData->goods_score;
  Show(caphText, points != 0);
  SetText(caphText, fmt::format("{} {}", StaticText("GoodsSendPoint"), points));
  if (itemData->TabLayout() != Layout::Currency) Hide(superScriptSprite);
  RenderCountOrExtraImg();
  RenderPrice();
  RenderVip();
  SetOtherTime();
  ShowCover(FindCover());
}

void UIShopItemSpriteEx::RenderCountOrExtraImg() {
  const GoodInfo& goods = itemData->goodInfo();
  const bool hasExtra = !itemData->extraImgSpriteName.empty();
  SetNumLabelTxt(goods.Num());
  Show(numLabel);  // a stock shows also for the kinds that have no count
  Show(stock, !hasExtra && goods.Num() > 0);

  const std::string& bonus = itemData->ohterNumber;
  Show(ohterNumber, hasExtra && !bonus.empty());
  SetText(ohterNumber, engine::Text::Replace(StaticText("GoodsFirstSendDiamond"), "%d", bonus));

  CheckTag();
  Show(discountSprite, goods.IsDiscount());
  SetText(discountValue, fmt::format("-{}%", int64_t{goods.Discount()} * 100 / ShopData::kWholePrice));
}

void UIShopItemSpriteEx::ShowCover(Cover cover) {
  Show(soldoutSprite, cover != Cover::None);
  Show(soldOutMark, cover == Cover::SoldOut);
  Show(ownedMark, cover == Cover::Owned);
  Show(presellMark, cover == Cover::NotYet);
}

UIShopItemSpriteEx::Cover UIShopItemSpriteEx::FindCover() const {
  if (IsPresale()) return Cover::NotYet;
  if (itemData->goodInfo().Num() == 0) return Cover::SoldOut;
  return itemData->IsOwned() ? Cover::Owned : Cover::None;
}

void UIShopItemSpriteEx::CheckTag() {
  const int mark = itemData->goodInfo().Num() == 0 ? 0 : itemData->rawGoodData->mark;
  Show(tagIcon, mark != 0);
  SetText(tagLabel, GameTables().GetName(itemData->rawGoodData->mark_desc));
  if (mark >= 1 && mark <= std::ssize(kTagSprites)) SetSpriteName(tagIcon, kTagSprites[mark - 1]);
}

void UIShopItemSpriteEx::RenderPrice() {
  const UIShopItemData& data = *itemData;
  const bool hasSecond = data.HasSecondPrice();
  const bool inWords = !hasSecond && data.price1IconSpriteName.empty();  // money that has no icon
  Show(onlyPrice, !hasSecond && !inWords);
  Show(firstPrice, hasSecond);
  Show(secondPrice, hasSecond);
  Show(p1RealDiamondLabel, inWords);
  if (inWords) return SetText(p1RealDiamondLabel, StaticText("DiamondTipsRealRmb") + itemData->FirstPriceText());
  if (!hasSecond)
    return SetPrice(onlyPrice, data.price1IconAtlas(), data.price1IconSpriteName, itemData->FirstPriceText());
  SetPrice(firstPrice, data.price1IconAtlas(), data.price1IconSpriteName, Grouped(data.price1Val));
  SetPrice(secondPrice, data.price2IconAtlas(), data.price2IconSpriteName, Grouped(data.price2Val));
  constexpr float kMargins = 16;
  if (bgSprite) PlacePrices({firstPrice, secondPrice}, static_cast<float>(bgSprite->Width()) - kMargins);
}

void UIShopItemSpriteEx::RenderVip() {
  const int level = RequiredVipLevel(*itemData);
  Show(vipText, level != 0);
  SetText(vipText, fmt::format("Lv.{}", level));
}

bool UIShopItemSpriteEx::IsPresale() const {
  return startTimestamp_ != 0 && GUtilTime::toUtcTimestamp() < startTimestamp_;
}

void UIShopItemSpriteEx::SetOtherTime() {
  const timermod::TimeData* window = SaleWindow(*itemData->rawGoodData);
  startTimestamp_ = window ? window->starttime() : 0;
  endTimestamp_ = window ? window->endtime() : 0;

  Show(time, IsPresale() || endTimestamp_ != 0);
  if (IsPresale()) return SetText(otherTimeLabel, SaleDateText(startTimestamp_));
  if (endTimestamp_ == 0) return;
  CallEvery(kCountdown, 1, 1);
  SetOhterTimeLabel();
}

void UIShopItemSpriteEx::SetOhterTimeLabel() {
  const int64_t now = GUtilTime::toUtcTimestamp();
  if (now >= endTimestamp_) return Expire();
  SetText(otherTimeLabel, UIUtil::GetRemainTime(endTimestamp_ - now));
}

void UIShopItemSpriteEx::Expire() {
  CancelCalls(kCountdown);
  Hide(time);
  Hide(Owner());
  Ref<NewShopPanelControl> shop = NewShopPanelControl::current;
  if (!shop || !shop->currentGrid) return;
  shop->currentGrid->Reposition();
  shop->scroll->RestrictWithinBounds(true);  // it may have been scrolled to them
}

int64_t UIShopItemSpriteEx::GetTime(int64_t endTime) { return UIUtil::GetTime(endTime); }

void UIShopItemSpriteEx::Describe(engine::TypeInfo<UIShopItemSpriteEx>& type) {
  OPTIONALS(bgSprite, rim, stock, soldoutSprite, soldOutMark, ownedMark, presellMark, discountSprite, discountValue,
            tagIcon, tagLabel, goodNameLabel, ohterNumber, onlyPrice, firstPrice, secondPrice, p1RealDiamondLabel, time,
            otherTimeLabel, vipText, caphText);
  type.Method(kCountdown, &UIShopItemSpriteEx::SetOhterTimeLabel);
}

}  // namespace Tolvane::Mirel::View::Panel
