#include "features/activities/rule1/AGMO_DetailPanel.h"

#include "battle/levels/modes/APInfoHelper.h"
#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvSourceTips.h"
#include "core/GUtilTime.h"
#include "core/GlobalErrorCode.h"
#include "engine/app/App.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/input/Input.h"
#include "features/activities/ActivityPictures.h"
#include "features/activities/RuleScreens.h"
#include "features/activities/activityplay/ActivityPlayRuleViews.h"
#include "features/activities/activityplay/AttributeCost.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/buttons/PressButtons.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/widgets/UIStyle.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace RuleScreens;
using Data::Entity::APInfoHelper;

namespace {

// What the player could still spend, so that a long press stops in time.
struct Budget {
  int64_t tokens = 0;
};
int64_t& FreeTokens() { return engine::Services::Get<Budget>().tokens; }

int64_t HighestLevel() { return Data::Entity::GameDataHelper::GetInstance().GetActivityAttrLevelMax(); }
int64_t PriceOf(int64_t level, int attribute) { return UITool::GetActivityGameDataInfo(level, attribute).price; }

const std::shared_ptr<Data::Entity::ActivityAttribute>& Attributes() {
  return CurrentUser().getActivityPlay().ActivityAttribute();
}

}  // namespace

// The cells

AGMO_PropAddItemData::AGMO_PropAddItemData(int64_t level, int propID, int64_t myCurrency, int64_t target)
    : AGMO_PropItemData(level, propID),
      myCurrency(myCurrency),
      maxLevel(HighestLevel()),
      targetLevel(std::max(std::min(target, maxLevel), level)),
      needCurrency(AttributeCost::PriceOfLevels(propID, level, targetLevel)) {}

void AGMO_PropAddItem::Awake() {
  AGMO_PropItem::Awake();
  const std::pair<Ref<ButtonEx>, Change*> buttons[] = {{addButton, &OnAdd}, {reduceButton, &OnReduce}};
  for (const auto& [button, change] : buttons) {
    const auto run = [this, change = change](int levels) { (*change)(this, levels); };
    OnClick(button, {this, [run] { run(1); }});
    if (const auto hold = button->Owner()->Get<OnLongPressButton>()) hold->OnTickEvent = {this, run};
  }
}

void AGMO_PropAddItem::UpdatePanel() {
  AGMO_PropItem::UpdatePanel();
  propAddItemData = DataAs<AGMO_PropAddItemData>();
  if (!propAddItemData) return;
  const auto& [level, target, attribute] =
      std::tie(propAddItemData->level, propAddItemData->targetLevel, propAddItemData->propID);
  const bool isRaised = target != level;
  const int64_t price = target < propAddItemData->maxLevel ? PriceOf(target + 1, attribute) : 0;
  SetText(priceLabel,
          price > 0 ? Fill("{0}{1}" + StaticText("点"), StaticText("ActivityAddAttributeUp"), Grouped(price)) : "");
  SetText(valueLabel, ValueText(target, attribute));
  SetTint(valueLabel, isRaised ? UIStyle::Text_ActivityRule1Green : UIStyle::Text_White_Unlock);
  SetText(levelLabel, fmt::format("Lv.{}", target));
  SetTint(levelLabel, isRaised ? UIStyle::Text_ActivityRule1Green : Kit::kCream);
  SetUsable(reduceButton, isRaised);
  Show(reduceButton, isRaised);
  SetUsable(addButton, AGMO_DetailPanel::CanPreAdd(target, attribute) == GlobalErrorCode::kAllowed);
  const int type = UITool::GetActivityGameDataInfo(target, attribute).type;
  SetSpriteName(icon, UITool::GetAttributeIcon(type, "Property_Rune_", ""));
  SetText(propNameLabel, UITool::GetAttributeIext(type));
}

void AGMO_PropAddItem::Describe(engine::TypeInfo<AGMO_PropAddItem>& type) {
  FIELDS(addButton, reduceButton, levelLabel, propNameLabel, priceLabel);
}

// The screen

void AGMO_DetailPanel::PropLevelInfo::Set(int64_t newLevel, int64_t newTarget, int newID) {
  propID = newID;
  level = newLevel;
  targetLevel = std::max(std::min(newTarget, HighestLevel()), level);
}

void AGMO_DetailPanel::Awake() {
  UIPanelSingle::Awake();
  isDebug = isDebug && engine::App::IsDeveloper();
  using Self = AGMO_DetailPanel;
  OnClick(backButton, {this, &Self::BackButtonClick});
  OnClick(cancelButton, {this, &Self::CancelPropButtonClick});
  OnClick(saveButton, {this, &Self::SavePropButtonClick});
  OnClick(resetButton, {this, &Self::ResetPropButtonClick});
  OnClick(storeButton, {this, &Self::GoToShop});
  OnClick(homeButton, [] { UIFrame::UISceneManager::getInstance().GoBackMainScene(); });
  CallEvery("ShowCoolDown", 0, 1);
}

void AGMO_DetailPanel::Update() {
  if (engine::App::IsDeveloper() && engine::Input::KeyUp(engine::KeyCode::Space)) OpenPanel(nullptr);
}

ActivityPlayAttributeView& AGMO_DetailPanel::View() const { return *Owner()->Get<ActivityPlayAttributeView>(); }

void AGMO_DetailPanel::OpenPanel(UIDataPtr data) {
  PropAddInit();
  UIPanelSingle::OpenPanel(std::move(data));
}

void AGMO_DetailPanel::PropAddInit() {
  constexpr int kSampleAttributes = 5;
  std::vector<int> levels;
  if (isDebug)
    levels.assign(kSampleAttributes, 1);
  else if (Attributes())
    levels = Attributes()->AttributeLevel;
  propLevelInfos.clear();
  for (const int level : levels) propLevelInfos.emplace_back(level, level, static_cast<int>(propLevelInfos.size()) + 1);
}

void AGMO_DetailPanel::SyncPropLevelInfos() {
  if (!isDebug) return PropAddInit();
  for (PropLevelInfo& each : propLevelInfos) each.Set(each.targetLevel, each.targetLevel, each.propID);
}

bool AGMO_DetailPanel::IsSavePoint() const {
  return std::ranges::all_of(propLevelInfos, [](const auto& each) { return each.level == each.targetLevel; });
}

AGMO_DetailPanel::PropLevelInfo* AGMO_DetailPanel::Find(int propID) {
  const auto found = std::ranges::find(propLevelInfos, propID, &PropLevelInfo::propID);
  return found != propLevelInfos.end() ? &*found : nullptr;
}

// What it shows

void AGMO_DetailPanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const TypeCsvActivityGames* activity = ActivityPictures::RunningActivity();
  if (!isDebug) {
    pointCount = Attributes() ? Attributes()->AttributePointNow : 0;
    tokenCount = activity ? CurrentUser().GetPackage().GetItemNum(activity->currency_id) : 0;
    if (!Attributes()) ForgetLevels();
  }
  ShowBadges();
  ShowAttributes();
  ShowCost();
  ShowResetPrice();
  ActivityPictures::ShowBackground(bgTex);

  constexpr int kTokens = 999;
  if (const TypeCsvSourceTips* row = GameTables().GetSourceTips(kTokens)) {
    for (const auto& icon : {currencyIcon, currencyIcon2, currencyIcon3}) SetIcon(icon, row->resource_icon_s);
  }
}

void AGMO_DetailPanel::ForgetLevels() {
  for (PropLevelInfo& each : propLevelInfos) each.Set(0, 0, each.propID);
}

void AGMO_DetailPanel::ShowBadges() {
  constexpr float kScale = 0.5f, kMissing = 0.3f;
  const Badges badges = Badges::Read();
  badges.ShowIn(*buffs, kScale, kMissing);
  SetText(buffCountLabel, fmt::format("{}{}/{}", StaticText("已收集徽章："), badges.owned, badges.items.size()));
  SetText(buffDescLabel, fmt::format("{}{}%", StaticText("代币掉落数量+"), badges.Bonus()));
}

void AGMO_DetailPanel::ShowAttributes() {
  std::vector<std::shared_ptr<AGMO_PropAddItemData>> attributes;
  needCurrencyTotal = 0;
  for (const PropLevelInfo& each : propLevelInfos) {
    attributes.push_back(std::make_shared<AGMO_PropAddItemData>(each.level, each.propID, 0, each.targetLevel));
    needCurrencyTotal += attributes.back()->needCurrency;
  }
  FreeTokens() = tokenCount + pointCount * AttributeCost::PointPrice() - needCurrencyTotal;
  for (const auto& each : attributes) each->myCurrency = FreeTokens();
  for (const auto& each : propAdds->Create(attributes)) {
    const auto cell = each.As<AGMO_PropAddItem>();
    cell->OnAdd = {this, &AGMO_DetailPanel::OnPropItemAdd};
    cell->OnReduce = {this, &AGMO_DetailPanel::OnPropItemReduce};
  }
}

void AGMO_DetailPanel::ShowCost() {
  const AttributeCost cost = AttributeCost::Of(needCurrencyTotal, pointCount);
  needPointCount = cost.points;
  needTokenCount = cost.tokens;
  Show(addPorpContainer, !IsSavePoint());
  Show(resetContriner, IsSavePoint());
  SetUsable(cancelButton, true);
  SetText(needCurrencyTotalLabel, Grouped(needCurrencyTotal));
  SetText(needPointLabel, Grouped(needPointCount));
  SetText(needTokenLabel, Grouped(needTokenCount));
  SetText(needPointTitleLabel, StaticText("ActivityAddAttributeSaveText1"));
  SetText(needTokenTitleLabel, StaticText("ActivityAddAttributeSaveText2"));
  SetText(needCurrencyTotalTitleLabel, StaticText("ActivityAddAttributeSaveText3"));
  SetText(tokenLabel, Grouped(tokenCount - needTokenCount));
  SetText(pointLabel, Grouped(pointCount - needPointCount));
  constexpr int64_t kRules = 11009;
  SetText(propAddRuleLabel, GameTables().GetName(kRules));
}

void AGMO_DetailPanel::ShowResetPrice() {
  resetNeedToken = APInfoHelper::GetResetAttrNeedItemNum();
  SetText(resetNeedTokenTitleLabel, StaticText("ActivityAddAttributeReset"));
  SetText(resetNeedTokenLabel, Grouped(resetNeedToken));
  SetTint(resetNeedTokenLabel, tokenCount < resetNeedToken ? UIStyle::Text_Zero : Kit::kCream);
}

void AGMO_DetailPanel::ShowCoolDown() {
  const int64_t last = !isDebug && Attributes() ? Attributes()->LastTimeReset : 0;
  const int64_t pause = Constants::Number("ACTIVITY_GAMES_ATTR_POINT_RESET_CD");
  resetCD = last == 0 ? 0 : pause + last - GUtilTime::toUtcTimestamp();
  const bool isReady = resetCD <= 0;
  Show(resetNeedTokenTitleLabel, isReady);
  Show(resetCdLabel, !isReady);
  if (!isReady) SetText(resetCdLabel, UITool::GetTimeSpanStr(resetCD));
  resetButton->SetState(isReady ? engine::Button::Normal : engine::Button::Disabled, false);
}

// What the player considers

std::string AGMO_DetailPanel::CanPreAdd(int64_t targetLevel, int propID) {
  if (targetLevel >= HighestLevel()) return GlobalErrorCode::AP_ATTR_MAX;
  return PriceOf(targetLevel + 1, propID) > FreeTokens() ? GlobalErrorCode::AP_ATTR_NEED_ITEM
                                                         : GlobalErrorCode::kAllowed;
}

bool AGMO_DetailPanel::WarnIfClosed() const {
  const bool isRunning = isDebug || (Attributes() && CurrentUser().getActivityPlay().ActOpen());
  return WarnIfRefused(isRunning ? GlobalErrorCode::kAllowed : GlobalErrorCode::AP_CLOSE);
}

void AGMO_DetailPanel::OnPropItemAdd(Ref<AGMO_PropAddItem> item, int changeLevel) {
  PropLevelInfo* info = item ? Find(item->propAddItemData->propID) : nullptr;
  if (!info || WarnIfClosed()) return;
  if (WarnIfRefused(CanPreAdd(info->targetLevel, info->propID))) return;
  for (int i = 0; i < changeLevel && CanPreAdd(info->targetLevel, info->propID) == GlobalErrorCode::kAllowed; ++i) {
    FreeTokens() -= PriceOf(info->targetLevel + 1, info->propID);
    info->Set(info->level, info->targetLevel + 1, info->propID);
  }
  UpdatePanelDelay();
}

void AGMO_DetailPanel::OnPropItemReduce(Ref<AGMO_PropAddItem> item, int changeLevel) {
  PropLevelInfo* info = item ? Find(item->propAddItemData->propID) : nullptr;
  if (!info) return;
  info->Set(info->level, info->targetLevel - changeLevel, info->propID);
  UpdatePanelDelay();
}

// The buttons

void AGMO_DetailPanel::AskToDrop(Function yes) {
  if (IsSavePoint()) return yes();
  Ask(StaticText("ActivityAddAttributeSaveFrameTitle"),
      StaticText("ActivityAddAttributeSaveFrameText1") + "\n" + StaticText("ActivityAddAttributeSaveFrameText2"),
      std::move(yes));
}

void AGMO_DetailPanel::BackButtonClick() { AskToDrop({this, &AGMO_DetailPanel::GotoPrevStep}); }
void AGMO_DetailPanel::CancelPropButtonClick() { AskToDrop({this, &AGMO_DetailPanel::CancelProp}); }

void AGMO_DetailPanel::CancelProp() {
  SyncPropLevelInfos();
  UpdatePanelDelay();
}

void AGMO_DetailPanel::SavePropButtonClick() {
  if (WarnIfClosed()) return;
  if (isDebug) {
    tokenCount -= needTokenCount;
    pointCount -= needPointCount;
    return CancelProp();
  }
  std::vector<std::string> raised;
  for (const PropLevelInfo& each : propLevelInfos) raised.push_back(std::to_string(each.targetLevel - each.level));
  View().ExecuteAttributeAdd(engine::Text::Join(raised, "|"));
}

void AGMO_DetailPanel::ResetPropButtonClick() {
  if (isDebug) {
    PropAddInit();
    return UpdatePanelDelay();
  }
  if (WarnIfClosed()) return;
  if (WarnIfRefused(APInfoHelper::CanResettAttr())) return;
  const int returned = Attributes() ? Attributes()->AttributePointMax - Attributes()->AttributePointNow : 0;
  Ask(StaticText("ActivityAddAttributeResetFrameTitle"),
      StaticText("ActivityAddAttributeResetFrameText1") + "\n" +
          Fill(StaticText("ActivityAddAttributeResetFrameText2") + "{0}", returned),
      {this, [this] { View().ExecuteAttributeReset(); }});
}

void AGMO_DetailPanel::GoToShop() {
  GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(true, ShopData::ActivityID));
}

void AGMO_DetailPanel::Describe(engine::TypeInfo<AGMO_DetailPanel>& type) {
  FIELDS(bgTex, currencyIcon, currencyIcon2, currencyIcon3, tokenLabel, pointLabel, propAdds, buffs, buffCountLabel,
         buffDescLabel, propAddRuleLabel, addPorpContainer, resetContriner);
  FIELDS(needCurrencyTotalLabel, needPointLabel, needTokenLabel, needCurrencyTotalTitleLabel, needPointTitleLabel,
         needTokenTitleLabel, resetNeedTokenTitleLabel, resetNeedTokenLabel, resetCdLabel);
  FIELDS(cancelButton, saveButton, resetButton, backButton, storeButton, homeButton, isDebug);
  METHODS(ShowCoolDown);
}

}  // namespace Tolvane::Mirel::View::Panel
