#include "features/gacha/pools/KindButton.h"

#include "core/GUtilTime.h"
#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "engine/ui/TextureWidget.h"
#include "features/gacha/pools/CrystalBallButton.h"
#include "features/gacha/pools/DrawPictures.h"
#include "features/gacha/pools/LotteryNewPanel.h"
#include "features/gacha/pools/LuckDrawButton.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

// A pool keeps its button when the row is filled anew.
LFP_KindButtonData::LFP_KindButtonData(DrawInfoPtr pool) : drawInfo(std::move(pool)) {
  id = drawInfo->drawBaseId != 0 ? drawInfo->drawBaseId : -static_cast<int64_t>(drawInfo->luckDrawType);
}

void LFP_KindButton::Awake() {
  UIPanelSingle::Awake();
  if (LotteryNewPanel::current) details->SetParent(LotteryNewPanel::current->kindDetails, false);
  Hide(details);
}

void LFP_KindButton::Start() {
  animator_ = Owner()->Get<engine::Animator>();
  if (animator_) animator_->SetSpeed(0);
  container_ = Owner()->GetInParents<UIContainerWithSlider>();
  if (container_) container_->OnEffectChange += {this, &LFP_KindButton::OnEffectChange};
}

void LFP_KindButton::OnDisable() {
  UIPanelSingle::OnDisable();
  SetSelectState(false);
}

void LFP_KindButton::OnDestroy() {
  if (container_) container_->OnEffectChange -= {this, &LFP_KindButton::OnEffectChange};
  engine::Destroy(details);
}

void LFP_KindButton::OnEffectChange(Ref<UIPanelBase> panel, float closeness) {
  if (panel.Get() != this || !animator_ || std::exchange(closeness_, closeness) == closeness) return;
  animator_->Play(animator_->State(), 0, closeness);
}

void LFP_KindButton::SetSelectState(bool isSelect) {
  Show(linkBall_, isSelect);
  Show(details, isSelect);
}

void LFP_KindButton::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  kindButtonData_ = DataAs<LFP_KindButtonData>();
  if (!kindButtonData_) return;
  const DrawInfo& pool = *kindButtonData_->drawInfo;
  linkBall_ = pool.crystalBall;
  Wire();
  SetText(currencyLabel, Grouped(pool.drawCurrency) + "/" + StaticText("次"));
  FitSprite(icon, pool.currencyIcon);
  buttonIcon->SetPicture(DrawPicture(pool.button));
  SetText(kindNameLabel, pool.name);
  SetText(kindNameLabel2, pool.name);
  drawButton->SetData(std::make_shared<LuckDrawButtonData>(kindButtonData_->drawInfo));
  draw10Button->SetData(std::make_shared<LuckDrawButtonData>(kindButtonData_->drawInfo));
  shownTimes_.reset();
  Update();
}

void LFP_KindButton::Wire() {
  const LuckDrawTypes kind = kindButtonData_->drawInfo->luckDrawType;
  if (!buttonEx_) {
    buttonEx_ = button->GetOrAdd<ButtonEx>();
    ScreenTools::OnClick(buttonEx_, {this, [this] { OnClick(Ref<LFP_KindButton>(this)); }});
  }
  buttonEx_->btnType = kind == LuckDrawTypes::Gold      ? UIBtnType::draw_gold_selected
                       : kind == LuckDrawTypes::Diamond ? UIBtnType::draw_diamond_selected
                                                        : UIBtnType::Empty;
  buttonEx_->RegisterKeyLater();
}

// The countdowns

namespace {

// Rounded down, so that what has just passed counts as negative.
int64_t SecondsUntil(engine::DateTime time) {
  constexpr int64_t kTicks = 10'000'000;
  const int64_t ticks = time.ticks - GUtilTime::serverTimeFormat().ticks;
  return ticks >= 0 ? ticks / kTicks : -1;
}

// Some languages put a blank after each unit. The texts that follow bring their own.
std::string TimeText(int64_t seconds) { return engine::Text::Trim(LotteryNewPanel::TimeString(seconds)); }

}  // namespace

void LFP_KindButton::Update() {
  if (!kindButtonData_) return;
  const Times times = TimesNow();
  if (shownTimes_ == times) return;
  shownTimes_ = times;
  ShowFreeDraws(times);
  ShowClosing(times);
}

LFP_KindButton::Times LFP_KindButton::TimesNow() const {
  const DrawInfo& pool = *kindButtonData_->drawInfo;
  Times times;
  times.canFree = pool.canFree;
  times.isFree = pool.isFree || pool.isFree10;
  times.freeCount = pool.freeCount;
  times.freeCountMax = pool.freeCountMax;
  if (pool.canFree && !times.isFree) times.untilFree = SecondsUntil(pool.freeTime);
  if (pool.isApDraw) times.untilClosed = SecondsUntil(pool.apCloseTime);
  return times;
}

void LFP_KindButton::ShowFreeDraws(const Times& times) {
  Show(freeMark, times.canFree && times.isFree);
  if (!times.canFree) return SetText(cutDownLabel, "");
  const int left = times.freeCountMax - times.freeCount;
  const std::string leftText = left > 0 ? std::to_string(left) : Tinted(std::to_string(left), Kit::kWhite);
  const std::string counter = fmt::format(" ({}/{})", leftText, times.freeCountMax);
  if (times.isFree) return SetText(cutDownLabel, Tinted(StaticText("免费"), Kit::kWhite) + counter);
  const std::string time = Tinted(TimeText(times.untilFree), Kit::kWhite);
  SetText(cutDownLabel, times.untilFree < 0 ? time : time + StaticText("后免费") + counter);
}

void LFP_KindButton::ShowClosing(const Times& times) {
  std::string text;
  if (kindButtonData_->drawInfo->isApDraw)
    text = times.untilClosed >= 0 ? TimeText(times.untilClosed) + StaticText("后卡池消失") : StaticText("卡池关闭");
  SetText(apCloseLabel, text);
  SetText(apCloseLabel2, text.empty() ? "" : "-" + text + "-");
}

void LFP_KindButton::Describe(engine::TypeInfo<LFP_KindButton>& type) {
  FIELDS(kindNameLabel, cutDownLabel, apCloseLabel, buttonIcon, icon, currencyLabel, button, freeMark, details,
         kindNameLabel2, apCloseLabel2, drawButton, draw10Button);
}

}  // namespace Tolvane::Mirel::View::Panel
