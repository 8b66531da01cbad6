#include "features/gacha/pools/LuckDrawButton.h"

#include "engine/input/Screen.h"
#include "engine/ui/Panel.h"
#include "features/gacha/pools/CrystalBallButton.h"
#include "features/gacha/pools/LotteryNewPanel.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/LotteryLoot.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void LuckDrawButton::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  data_ = DataAs<LuckDrawButtonData>();
  if (!data_) return;
  Wire();
  SetLessonKey();
  DrawIcon();
  shownPrice_ = kNothing;
  Update();
}

void LuckDrawButton::Wire() {
  if (button) return;
  button = Owner()->GetOrAdd<ButtonEx>();
  OnClick(button, {this, &LuckDrawButton::OnButtonClick});
}

// Lessons know the buttons of the two pools that are always there.
void LuckDrawButton::SetLessonKey() {
  const bool isOne = drawCountType == DrawCountTypes::One;
  if (data_->drawInfo->luckDrawType == LuckDrawTypes::Gold)
    button->btnType = isOne ? UIBtnType::draw_gold : UIBtnType::draw_gold10;
  else if (data_->drawInfo->luckDrawType == LuckDrawTypes::Diamond)
    button->btnType = isOne ? UIBtnType::draw_diamond : UIBtnType::draw_diamond10;
  button->RegisterKeyLater();
}

// The Japanese edition's ticket has a cell in place of a sprite.
void LuckDrawButton::DrawIcon() {
  constexpr float kTicketScale = 0.4f;
  const DrawInfo& pool = *data_->drawInfo;
  if (!icon) return;
  FitSprite(icon, pool.currencyIcon);
  UITool::DestroyChildren(icon->Owner());
  if (drawCountType != DrawCountTypes::Ten || pool.multButtonSpecialKind != DrawInfo::SpecialKinds::JapanMultSpecial)
    return;
  const int64_t ticket = Data::Entity::UserInfoHelper::DRAW_COST_MULTI_SPECIAL();
  const Ref<UIPanelBase> cell = UIPanelBase::Create(std::make_shared<LotteryLootData>(ticket, -1), kTicketScale,
                                                    icon->Owner(), AssetsType::UIPrefab);
  if (const auto loot = cell.As<LotteryLoot>()) {
    loot->SetDisplayState(true);
    Hide(loot->mainItemBtnEx);  // it would lie above the draw button
  }
  SetSpriteName(icon, "Empty");
}

void LuckDrawButton::Update() {
  if (!data_) return;
  crystalBallButton = data_->drawInfo->crystalBall;
  DrawPrice();
}

void LuckDrawButton::DrawPrice() {
  const DrawInfo& pool = *data_->drawInfo;
  const bool isTen = drawCountType == DrawCountTypes::Ten;
  const bool isFree = isTen ? pool.isFree10 : pool.isFree;
  const int price = isFree ? kFree : isTen ? pool.drawTenCurrency : pool.drawCurrency;
  if (std::exchange(shownPrice_, price) != price)
    SetText(needCurrencyLabel, isFree ? StaticText("免费") : Grouped(price));
}

void LuckDrawButton::OnButtonClick() {
  if (LotteryNewPanel::current) LotteryNewPanel::current->TryDraw(this);
}

void LuckDrawButton::Describe(engine::TypeInfo<LuckDrawButton>& type) {
  FIELDS(drawCountType, needCurrencyLabel);
  OPTIONALS(icon, button);
}

void LuckDrawButtonOffset::UpdatePos() {
  constexpr float kReach = 300;  // interface units
  const float x = panel->Owner()->ToLocal(Owner()->Position()).x;
  Owner()->SetLocalPosition({x * kReach / static_cast<float>(engine::Screen::Width()), 0, 0});
}

void LuckDrawButtonOffset::Describe(engine::TypeInfo<LuckDrawButtonOffset>& type) { FIELDS(offset, panel); }

}  // namespace Tolvane::Mirel::View::Panel
