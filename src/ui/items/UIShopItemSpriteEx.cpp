/*
 * Draws one card of goods in a shop on top of what the base cell shows: name, stock, one or two
 * prices, covers, tag, VIP level and sale time. UpdatePanel fetches the record and passes it to
 * RenderGoodSpecialAttrs, which first fills the parts, then arranges them for the layout of the
 * shop tab, and last adjusts them for Japanese. Goods with an end of sale run a countdown that
 * hides the card when it is over. A click hands the goods to the current shop panel.
 */
#include "ui/items/UIShopItemSpriteEx.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvShopSet.h"
#include "core/GUtilTime.h"
#include "engine/base/Text.h"
#include "features/shop/NewShopPanelControl.h"
#include "features/shop/ShopData.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "proto/timer.pb.h"
#include "rules/ItemContents.h"
#include "rules/Possessions.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using engine::Label;
using engine::Sprite;
using Layout = UIShopItemData::Layout;
using ResType = GlobalEnum::ResType;
using SubType = GlobalEnum::ResConsumableItemType;

// Describe registers SetOhterTimeLabel under this name, and the timer is started and cancelled by
// it, so all three must use the same constant.
constexpr const char* kCountdown = "SetOhterTimeLabel";
constexpr int64_t kDiamondTab = 47000001;
constexpr int64_t kSpecialsTab = 47000002;
constexpr int kCentsPerUnit = 100;
constexpr float kStorePriceUnit = 10'000;
constexpr const char* kTagSprites[] = {"Frame_Maze_Shop_Daily", "Frame_caph_Shop_Daily", "Frame_Resources_Shop_Daily"};

std::string Static(std::string_view key) { return GameTables().GetNameStatic(key); }

void ShowChild(Part parent, int index, bool shown) { Show(ChildAt(parent.Object(), index), shown); }

void SetY(Part part, float y) { Place(part, {PositionOf(part).x, y}); }

void PlaceLabel(Ref<Label> label, Vec2 position, int fontSize) {
  Place(label, position);
  SetFontSize(label, fontSize);
}

// The value stands at the icon's x, a little lower.
void SetPriceRow(Ref<Sprite> icon, Ref<Label> value, Vec2 position) {
  Place(icon, position);
  Place(value, position - Vec2(0, 2));
}

// The template's own atlas goes first.
void FitSpriteOr(Ref<Sprite> sprite, const UIShopItemData& data, Asset<engine::Atlas> (UIShopItemData::*atlas)() const,
                 std::string_view name) {
  // The record's atlas is asked for only if the sprite has none of its own.
  if (sprite) FitSprite(sprite, sprite->Sheet() ? sprite->Sheet() : (data.*atlas)(), name);
}

// Null means that the goods have no sale window; callers must check.
const timermod::TimeData* SaleWindow(const TypeCsvGoods& goods) {
  return goods.time_id != 0 ? Data::Entity::TimeInfoHelper::GetTimeDatas(goods.time_id) : nullptr;
}

// Goods and chests name a cosmetic by their value; a servant's picture by both id and value.
bool CheckBagType(ResType type, int64_t id, int64_t value) {
  switch (type) {
    case ResType::ServantStandPaint:
      return *Possessions::Owns(type, id, value);
    case ResType::Avatar:
    case ResType::AvatarFrame:
    case ResType::CharacterGesture:
    case ResType::ServantDisplayGesture:
    case ResType::Title:
      return *Possessions::Owns(type, value, 0);
    // The second id is not used for these kinds, so 0 is passed.
    default:
      return false;
  }
}

// One owned cosmetic among the contents is enough. An item inside the chest never counts, so
// chests within chests are not opened, and an unknown chest id gives false.
bool HoldsOwnedCosmetic(int64_t chestId) {
  const TypeCsvItem* chest = GameTables().GetItem(chestId);
  return chest && std::ranges::any_of(ContentsOf(*chest), [](const ItemContent& content) {
           return CheckBagType(static_cast<ResType>(content.type), content.id, content.value);
         });
}

// Returns 0 if there is none.
int RequiredVipLevel(const UIShopItemData& data) {
  // A level set on the goods themselves wins over the one of the shop set.
  if (data.rawGoodData->need_vip >= 1) return data.rawGoodData->need_vip;
  const TypeCsvShopSet* set = GameTables().GetShopSet(data.shopSetID);
  if (!set || set->need_vip == 0) return 0;
  if (set->vip_increase != 1) return set->need_vip;
  // A set that needs level 3 with an extra of 2 asks for level 5, unless the maximum is lower. The
  // sum is made in 64 bits so that it cannot overflow before it is capped.
  return static_cast<int>(
      std::min<int64_t>(int64_t{set->need_vip} + data.vipExtra, Constants::Number("VIP_MAX_LEVEL")));
}

std::string SaleDateText(int64_t start) {
  // The shift must come before the day is read: with an offset of 9 hours, a start at 20:00 UTC on
  // 3 May is shown as 4 May.
  const engine::DateTime day = engine::DateTime::FromUnix(start).AddSeconds(GUtilTime::HourOffset() * 3600);
  return fmt::format("{}{}{}{}", day.Month(), Static("Month"), day.Day(), Static("DateToSale"));
}

}  // namespace

void UIShopItemSpriteEx::BindChildrenNode() {
  // The base class finds the three blocks that the lookups below start from, so it has to run
  // first.
  UIResSpriteEx::BindChildrenNode();
  auto labelOf = [](Part parent, int index) { return ChildAt<Label>(parent.Object(), index); };
  // The numbers are positions among the children in the template, and both must change together.
  // The base cell uses top 0 and middle 0 to 3, so the card's own parts follow after those.
  soldoutSprite = ChildAt<Sprite>(topBlock, 1);
  discountSprite = ChildAt<Sprite>(topBlock, 2);
  discountValue = labelOf(discountSprite, 0);
  presellSprite = ChildAt<Sprite>(topBlock, 3);
  tagIcon = ChildAt<Sprite>(topBlock, 4);
  tagLabel = labelOf(tagIcon, 0);
  goodNameLabel = labelOf(midBlock, 4);
  extraImg = ChildAt(midBlock, 5);
  ohterNumber = labelOf(extraImg, 0);
  extraDesc = labelOf(extraImg, 1);
  p1IconSprite = ChildAt<Sprite>(midBlock, 6);
  p1ValLabel = labelOf(midBlock, 7);
  p2IconSprite = ChildAt<Sprite>(midBlock, 8);
  p2ValLabel = labelOf(midBlock, 9);
  otherTimeLabel = labelOf(midBlock, 10);
  itemText = labelOf(midBlock, 11);
  vipText = labelOf(midBlock, 12);
  caphText = labelOf(midBlock, 13);
  caphValue = labelOf(caphText, 0);
  p1RealDiamondLabel = labelOf(midBlock, 14);
  bgSprite = ChildAt<Sprite>(botBlock, 0);
}

void UIShopItemSpriteEx::InitConfig() {
  isAllowDragScrillView = true;
  hasClickAction = true;
  SetNumLabelStyle(NumTextStyle::GoodCount, NumPosStyle::InternalBottomRight);
}

void UIShopItemSpriteEx::OnClickAction() {
  // There is no record before the first valid one is drawn, and no panel to tell while no shop is
  // current.
  if (!itemData || !NewShopPanelControl::current) return;
  NewShopPanelControl::current->SetSelectGoods(itemData->goodInfo(), itemData->shopSetID, itemData->shopID,
                                               itemData->goodID());
}

void UIShopItemSpriteEx::UpdatePanel() {
  UIResSpriteEx::UpdatePanel();
  // A cell may be drawn again for other goods. The old countdown has to stop even if the new
  // record is refused, or it would go on changing and finally hide this card.
  CancelCalls(kCountdown);
  itemData = RequiredData<UIShopItemData>();
  if (!itemData) return;
  dataSort = itemData->sort;
  Owner()->SetName(std::to_string(itemData->goodID()));
  // The methods below read rawGoodData without checking it, so they may run only behind this test.
  if (itemData->rawGoodData) RenderGoodSpecialAttrs();
}

void UIShopItemSpriteEx::RenderGoodSpecialAttrs() {
  const UIShopItemData& data = *itemData;
  SetText(goodNameLabel, data.rawName);
  RenderCountOrExtraImg();
  // Must come before SetItemUI: the layouts read the price text to centre it, and the bag layout
  // asks whether the price in words is shown.
  RenderPrice();
  FitSpriteOr(soldoutSprite, data, &UIShopItemData::soldOutAtlas, data.soldOutSpriteName);
  FitSpriteOr(selectedSprite, data, &UIShopItemData::rawSelectedIconAtlas, data.rawSelectedIconSpriteName);
  FitSpriteOr(bgSprite, data, &UIShopItemData::bgAtlas, data.bgSpriteName);
  SetText(caphText, Static("GoodsSendPoint"));
  SetText(caphValue, std::to_string(data.rawGoodData->goods_score));
  SetItemUI();
  // Comes last because it replaces font sizes and scales that the layouts have set.
  StyleFix();
}

void UIShopItemSpriteEx::RenderCountOrExtraImg() {
  const GoodInfo& goods = itemData->goodInfo();
  const bool hasExtra = !itemData->extraImgSpriteName.empty();
  SetNumLabelTxt(goods.Num);
  // A negative Num hides the count, yet the goods are not sold out; only exactly 0 is.
  Show(numLabel, !hasExtra && goods.Num > 0);  // a stock shows also for the kinds that have no count
  Show(extraImg, hasExtra);

  // Sold-out goods show no tag, so it is hidden first and CheckTag brings it back only for the
  // others.
  Hide(tagIcon);
  // Sold out takes precedence: whether the player owns the goods is then not asked.
  if (goods.Num == 0) {
    ShowCover(Cover::SoldOut);
  } else {
    ShowCover(CheckOwned() ? Cover::Owned : Cover::None);
    CheckTag();
  }

  const std::string& bonus = itemData->ohterNumber;
  // The text has a placeholder that the bonus replaces; without a bonus the label is emptied, so
  // that no number stays from earlier goods.
  SetText(ohterNumber, bonus.empty() ? "" : engine::Text::Replace(Static("GoodsFirstSendDiamond"), "%d", bonus));
  Hide(extraDesc);
  if (!itemData->extraDesc.empty()) SetText(extraDesc, itemData->extraDesc);

  Show(discountSprite, goods.IsDiscount);
  // Multiplied before dividing, as whole numbers would otherwise turn every share below the full
  // price into 0. A Discount of a quarter of kWholePrice reads 25%.
  SetText(discountValue, fmt::format("{}%", int64_t{goods.Discount} * 100 / ShopData::kWholePrice));
}

// Child 0 is the sold-out look and child 1 the owned look, and at most one of them is on. Child 2,
// for gift packs, belongs to SetCommonLayout.
void UIShopItemSpriteEx::ShowCover(Cover cover) {
  Show(soldoutSprite, cover != Cover::None);
  ShowChild(soldoutSprite, 0, cover == Cover::SoldOut);
  ShowChild(soldoutSprite, 1, cover == Cover::Owned);
}

bool UIShopItemSpriteEx::CheckOwned() const {
  const UIShopItemData& data = *itemData;
  const timermod::TimeData* window = SaleWindow(*data.rawGoodData);
  // Before the sale starts nothing counts as owned, so the owned cover does not compete with the
  // presale one.
  if (window && window->starttime() > GUtilTime::toUtcTimestamp()) return false;
  if (data.rawType != ResType::Item) return CheckBagType(data.rawType, data.rawID, data.rawValue);
  // For items, holding one buff is enough, a chest is judged by its contents, and any other item
  // never counts as owned.
  if (data.rawConsumableItemType == SubType::ActivityBuff) return Possessions::AmountOf(ResType::Item, data.rawID) > 0;
  return data.rawConsumableItemType == SubType::Chest && HoldsOwnedCosmetic(data.rawID);
}

void UIShopItemSpriteEx::CheckTag() {
  const int mark = itemData->rawGoodData->mark;
  Show(tagIcon, mark != 0);
  SetText(tagLabel, GameTables().GetName(itemData->rawGoodData->mark_desc));
  // Marks count from 1, the array from 0: mark 3 takes the last sprite. Any other mark leaves the
  // sprite as it is.
  if (mark >= 1 && mark <= std::ssize(kTagSprites)) FitSprite(tagIcon, kTagSprites[mark - 1]);
}

void UIShopItemSpriteEx::RenderPrice() {
  const UIShopItemData& data = *itemData;
  const bool hasSecond = data.HasSecondPrice();
  // With two prices the first is written as a plain number; only a single price can be an amount
  // of money.
  const std::string first = hasSecond ? std::to_string(data.price1Val) : FirstPriceText();
  FitSpriteOr(p1IconSprite, data, &UIShopItemData::price1IconAtlas, data.price1IconSpriteName);
  SetText(p1ValLabel, first);
  if (hasSecond) {
    FitSpriteOr(p2IconSprite, data, &UIShopItemData::price2IconAtlas, data.price2IconSpriteName);
    SetText(p2ValLabel, std::to_string(data.price2Val));
  }
  // Runs after the texts are set, because a single price is placed by its printed width.
  AdjustPricePos(!hasSecond);

  // The words then replace both the icon and the number of the first price.
  const bool inWords = !hasSecond && data.price1IconSpriteName.empty();  // money that has no icon
  if (inWords) SetText(p1RealDiamondLabel, Static("DiamondTipsRealRmb") + first);
  Show(p1RealDiamondLabel, inWords);
  Show(p1IconSprite, !inWords);
  Show(p1ValLabel, !inWords);
  Show(p2IconSprite, hasSecond);
  Show(p2ValLabel, hasSecond);
}

// With store prices, 49900 stands for 4.99. Otherwise money is counted in hundredths and the rest
// is dropped: 600 and 650 both give 6.
std::string UIShopItemSpriteEx::FirstPriceText() const {
  const int price = itemData->price1Val;
  if (!itemData->IsSoldForMoney()) return std::to_string(price);
  if (UIShopItemData::HasStorePrices()) return engine::Text::Of(static_cast<float>(price) / kStorePriceUnit);
  return std::to_string(price / kCentsPerUnit);
}

// Two prices stand at fixed places, while a single one gets its x from the widths of icon and
// text. The item and currency layouts later keep this x and change only the height.
void UIShopItemSpriteEx::AdjustPricePos(bool isOnlyShowPrice1) {
  constexpr float kPriceY = -94;
  constexpr int kIconMargin = 20;
  if (!isOnlyShowPrice1) {
    SetPriceRow(p1IconSprite, p1ValLabel, {-28, kPriceY});
    SetPriceRow(p2IconSprite, p2ValLabel, {52, kPriceY});
  } else if (p1IconSprite && p1ValLabel) {
    const float x = ShopData::GetPositionXvalues(static_cast<float>(p1IconSprite->Width() - kIconMargin),
                                                 p1ValLabel->PrintedSize().x);
    SetPriceRow(p1IconSprite, p1ValLabel, {x, kPriceY});
  }
}

void UIShopItemSpriteEx::SetItemUI() {
  // Stays in force only for Layout::None; every other layout sets the icon's scale again through
  // SetCommonLayout.
  Scale(iconSprite, 0.8f);
  Hide(itemText);
  switch (itemData->TabLayout()) {
    case Layout::Diamond:
      SetDiamond();
      break;
    case Layout::Bag:
      SetBag();
      break;
    case Layout::Item:
      SetItem();
      break;
    case Layout::Currency:
      SetCurrency();
      break;
    case Layout::Mystery:
      SetMystery();
      break;
    case Layout::None:
      break;
  }
  // VIP level and sale time do not depend on the layout, so they are drawn for all of them.
  RenderVip();
  SetOtherTime();
}

void UIShopItemSpriteEx::RenderVip() {
  const int level = RequiredVipLevel(*itemData);
  Show(vipText, level != 0);
  SetText(vipText, fmt::format("Lv.{}", level));
}

// Called first by each layout, which then overrides what differs, such as the icon's scale. Both
// covers share one sprite, and their children switch between the gift pack and the ordinary look.
void UIShopItemSpriteEx::SetCommonLayout(const char* coverSprite, bool isGiftPack) {
  FitSprite(soldoutSprite, coverSprite);
  ShowChild(soldoutSprite, 2, isGiftPack);
  FitSprite(presellSprite, coverSprite);
  ShowChild(presellSprite, 0, !isGiftPack);
  ShowChild(presellSprite, 1, isGiftPack);
  Hide(iconFrameSprite);
  // The diamond and bag layouts show it again after placing it.
  Hide(caphText);
  Scale(iconSprite, 1);
}

void UIShopItemSpriteEx::SetDiamond() {
  SetCommonLayout("Mask-Recharge goods", false);
  Hide(superScriptSprite);
  Place(bgSprite, {0, -40});
  Place(selectedSprite, {0, -40});
  SetSpriteName(selectedSprite, "");
  Place(goodNameLabel, {15, 133});
  SetPriceRow(p1IconSprite, p1ValLabel, {CenteredPriceX(), -150});
  SetFontSize(p1ValLabel, 40);
  Place(caphText, {-10, -195});
  Show(caphText);
  SetNumberPosition();
}

void UIShopItemSpriteEx::SetBag() {
  SetCommonLayout("Gift_Frame_Prop_Soldout", true);
  // Gift packs use child 2 of the cover instead, so the sold-out and owned looks that ShowCover
  // may have turned on are taken back.
  ShowChild(soldoutSprite, 0, false);
  ShowChild(soldoutSprite, 1, false);
  Hide(superScriptSprite);
  Scale(iconSprite, 1.25f);
  PlaceLabel(goodNameLabel, {0, 170}, 26);
  if (goodNameLabel) goodNameLabel->SetWidth(240);  // its card is wider
  const Vec2 price{CenteredPriceX(), -120};
  Place(p1IconSprite, price);
  PlaceLabel(p1ValLabel, price, 40);
  // RenderPrice has already decided whether the price is in words; if so, it takes the place of
  // the number.
  if (IsShown(p1RealDiamondLabel)) Place(p1RealDiamondLabel, price);
  Place(caphText, {0, -160});
  Show(caphText);
  PlaceLabel(otherTimeLabel, {0, -240}, 22);
}

void UIShopItemSpriteEx::SetItem() {
  SetCommonLayout("Mask-Token-Goods", false);
  Hide(superScriptSprite);
  PlaceLabel(goodNameLabel, {0, 78}, 22);
  // Keeps the x chosen by AdjustPricePos, so one price stays centred and a first of two stays on
  // the left.
  SetPriceRow(p1IconSprite, p1ValLabel, {PositionOf(p1IconSprite).x, -78});
  SetFontSize(p1ValLabel, 26);
  SetY(numLabel, -60);
  PlaceLabel(otherTimeLabel, {0, -110}, 18);
}

void UIShopItemSpriteEx::SetCurrency() {
  SetCommonLayout("Mask-Token-Goods", false);
  // Of the five layouts this one alone keeps the badge; the others hide it.
  Place(superScriptSprite, {-62, 62});
  PlaceLabel(goodNameLabel, {0, 70}, 22);
  SetPriceRow(p1IconSprite, p1ValLabel, {PositionOf(p1IconSprite).x, -76});
  SetPriceRow(p2IconSprite, p2ValLabel, {PositionOf(p2IconSprite).x, -76});
  SetFontSize(p1ValLabel, 26);
  SetFontSize(p2ValLabel, 26);
  SetY(numLabel, -60);
}

void UIShopItemSpriteEx::SetMystery() {
  SetCommonLayout("Mask-CAPH-Mystery", false);
  Hide(superScriptSprite);
  // The prices stay where AdjustPricePos has put them.
  SetFontSize(p1ValLabel, 26);
}

void UIShopItemSpriteEx::SetNumberPosition() {
  const size_t digits = itemData->ohterNumber.size();
  // Up to three characters, such as 300, use the near positions, and four or five, such as 1980,
  // the wider ones. Longer numbers leave both parts where they are.
  if (digits > 5 || !ohterNumber) return;
  const bool isLong = digits > 3;
  Place(ohterNumber, {isLong ? 20 : 15, -30});
  Place(ohterNumber->Owner()->Child(0), {isLong ? -55 : -40, 2});
}

// For the large price font, by an estimate of its width.
float UIShopItemSpriteEx::CenteredPriceX() const {
  constexpr float kIconWidth = 25;
  constexpr float kDigitWidth = 20;
  // For a price of three characters the text counts as 60 wide. The layouts set the large font
  // only after placing the price, so the printed size would still be that of the former font.
  return ShopData::GetPositionXvalues(kIconWidth,
                                      p1ValLabel ? kDigitWidth * static_cast<float>(p1ValLabel->Text().size()) : 0);
}

// Japanese texts run longer.
void UIShopItemSpriteEx::StyleFix() {
  if (ManagerCsv::language() != ManagerCsv::Language::jp) return;
  const int64_t tab = itemData->shopBigSetID;
  // The diamond and specials tabs get a larger name than the rest.
  SetFontSize(goodNameLabel, tab == kDiamondTab || tab == kSpecialsTab ? 22 : 17);
  Scale(p1IconSprite, 0.8f);
  Scale(p2IconSprite, 0.8f);
  SetFontSize(p1ValLabel, tab == kDiamondTab ? 36 : 20);
  SetFontSize(p2ValLabel, 20);
  if (tab == kDiamondTab) {
    SetSize(p1IconSprite, 60, 60);
    Place(iconSprite, {0, -13});
  }
  // Takes the height of the price icon as the layout has left it, so the words stand level with
  // the price.
  if (tab == kSpecialsTab) Place(p1RealDiamondLabel, {0, PositionOf(p1IconSprite).y});
}

void UIShopItemSpriteEx::SetOtherTime() {
  const timermod::TimeData* window = SaleWindow(*itemData->rawGoodData);
  // Goods without a window get 0 for both times, which below means no start and no end.
  _startTimestamp = window ? window->starttime() : 0;
  _endTimestamp = window ? window->endtime() : 0;

  const int64_t now = GUtilTime::toUtcTimestamp();
  const bool isPresale = _startTimestamp != 0 && now < _startTimestamp;
  Show(presellSprite, isPresale);
  Show(otherTimeLabel, isPresale || _endTimestamp != 0);
  // Presale goods show their start date and run no timer, so the card keeps this look until it is
  // drawn again.
  if (isPresale) return SetText(otherTimeLabel, SaleDateText(_startTimestamp));
  if (_endTimestamp == 0) return;
  // The timer starts before the first text is written, because that call may find the sale already
  // over and cancel it. In the reverse order an expired card would go on ticking.
  CallEvery(kCountdown, 1, 1);
  SetOhterTimeLabel();
}

void UIShopItemSpriteEx::SetOhterTimeLabel() {
  const int64_t now = GUtilTime::toUtcTimestamp();
  // The end itself is already too late: with an end of 1000, a time of 940 leaves 60 seconds and
  // 1000 expires the card.
  if (now >= _endTimestamp) return Expire();
  SetText(otherTimeLabel, UIUtil::GetRemainTime(_endTimestamp - now));
}

void UIShopItemSpriteEx::Expire() {
  CancelCalls(kCountdown);
  Hide(otherTimeLabel);
  Hide(Owner());
  Ref<NewShopPanelControl> shop = NewShopPanelControl::current;
  // Makes the grid close the gap that the hidden card leaves, in its next update.
  if (shop && shop->currentGrid) shop->currentGrid->RepositionNextUpdate();
}

int64_t UIShopItemSpriteEx::GetTime(int64_t endTime) { return UIUtil::GetTime(endTime); }

void UIShopItemSpriteEx::Describe(engine::TypeInfo<UIShopItemSpriteEx>& type) {
  type.Method(kCountdown, &UIShopItemSpriteEx::SetOhterTimeLabel);
}

}  // namespace Tolvane::Mirel::View::Panel
