#include "battle/hud/bars/UIBattleHp.h"

#include "battle/hud/BattleUI.h"
#include "battle/hud/bars/UIBuffBattle.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/units/Entity.h"
#include "battle/units/StepOrder.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"

namespace Tolvane {
namespace {

using engine::Sprite;

constexpr float kLeastShield = 1;  // smaller ones are not drawn

float ShieldsOf(const Ref<Entity>& unit) {
  const Entity::Shields* shields = unit ? unit->GetShieldBuffDic() : nullptr;
  if (!shields) return 0;
  float sum = 0;
  for (const auto& [buff, absorbs] : *shields) sum += absorbs;
  return sum;
}

// Wide gaps close faster than narrow ones.
float Approach(float fill, float target) {
  constexpr float kSecondsPerGap = 0.328f;
  constexpr float kLeastSpeed = 0.25f;
  const float gap = target - fill;
  const float step = engine::Time::Delta() * std::max(std::abs(gap) / kSecondsPerGap, kLeastSpeed);
  return std::abs(gap) <= step ? target : fill + std::copysign(step, gap);
}

float EndOf(const Sprite& fill) {
  return fill.Owner()->LocalPosition().x + static_cast<float>(fill.Width()) * fill.FillAmount();
}

// A widget's depth is a multiple of 100, which may be negative, plus an offset below 50.
void Rebase(const SceneObject& object, int base) {
  constexpr int kSpan = 100;
  if (const Ref<engine::Widget> widget = object.Get<engine::Widget>()) {
    const int rest = std::abs(widget->Depth() % kSpan);
    widget->SetDepth(base + std::min(rest, kSpan - rest));
  }
  for (int i = 0; i < object.ChildCount(); ++i) {
    if (const Ref<SceneObject> child = object.Child(i)) Rebase(*child, base);
  }
}

}  // namespace

void UIBattleHp::Start() {
  HangAtTopLeft(Vec3(0));
  HudWindow::Start();
  scrollHP_ = Part<Sprite>("alpha/scrollHP");
  scrollHP2_ = Part<Sprite>("alpha/scrollHP2");
  if (!scrollHP_ || !scrollHP2_) {
    engine::Log::Error("the health bar {} lacks its fills", Owner()->Name());
    return destroy();
  }
  initView();
  Owner()->Add<UIBuffBattle>();
  StayHiddenWithHud();
}

void UIBattleHp::initView() {
  scrollHP_->SetFillAmount(1);
  scrollHP2_->SetFillAmount(1);
  scrollBG_ = Part<Sprite>("alpha/scrollBG");
  scrollLight_ = Part<Sprite>("alpha/scrollLight");
  scrollDef_ = Part<Sprite>("alpha/scrollDEF");
  if (scrollLight_) scrollLight_->SetAlpha(0);
  if (scrollDef_) scrollDef_->Owner()->SetActive(false);
}

int UIBattleHp::depth() const {
  const Ref<engine::Widget> root = Owner()->Get<engine::Widget>();
  return root ? root->Depth() : 0;
}

void UIBattleHp::SetDepth(int value) {
  if (value != depth()) Rebase(*Owner(), value);
}

bool UIBattleHp::IsUnitAlive() const { return entity_ && !entity_->isDead(); }

float UIBattleHp::UnitHP() const {
  const PropertiesVO* property = IsUnitAlive() ? entity_->GetProperty() : nullptr;
  return property ? property->HP : 0;
}

void UIBattleHp::ReadMaximum() {
  if (const PropertiesVO* property = entity_ ? entity_->GetProperty() : nullptr) hpMax_ = property->BHP.GetValue();
}

// The bar's full scale, which grows until hit points and shields fit.
float UIBattleHp::mathHpMax() const {
  return hpMax_ > 0 ? std::max(hpMax_, UnitHP() + (hpDef_ >= kLeastShield ? hpDef_ : 0)) : 0;
}

void UIBattleHp::eventHP() {
  const float oldShield = std::exchange(hpDef_, ShieldsOf(entity_));
  const float hp = UnitHP();
  const bool hasHPChanged = std::exchange(hpPre_, hp) != hp;
  const float scale = mathHpMax();
  const float target = std::max(Hud::Ratio(hp, scale), 0.0f);

  // A change of scale that shields cause is no wound, so nothing trails it.
  MoveFills(target, oldShield >= hpDef_ && (oldShield <= 0 || hasHPChanged));
  if (scrollLight_) Hud::SetX(scrollLight_->Owner(), EndOf(*scrollHP_) + scrollLightOffset_);
  if (scrollDef_) DrawShield(scale);
  Fade(target);
}

// The fill drops at once and rises slowly; the catch-up fill does the opposite.
void UIBattleHp::MoveFills(float target, bool animate) {
  const float fill = scrollHP_->FillAmount();
  if (fill != target) {
    if (target != 0) SetAlpha(kFullVisibility);
    scrollHP_->SetFillAmount(animate && fill < target ? Approach(fill, target) : target);
    if (scrollLight_) FlashLight();
  }
  const float trail = scrollHP2_->FillAmount();
  scrollHP2_->SetFillAmount(animate && trail > target ? Approach(trail, target) : target);
}

void UIBattleHp::FlashLight() {
  constexpr float kHoldSeconds = 0.3f;
  constexpr float kFadeSeconds = 0.5f;
  scrollLight_->SetAlpha(1);
  engine::TweenAlpha::Begin(scrollLight_->Owner(), kFadeSeconds, 0)->delay = kHoldSeconds;
}

void UIBattleHp::DrawShield(float scale) {
  scrollDef_->Owner()->SetActive(hpDef_ >= kLeastShield);
  if (hpDef_ < kLeastShield) return;
  // While the catch-up fill trails, the segment would otherwise reach beyond the bar.
  scrollDef_->SetFillAmount(std::min(Hud::Ratio(hpDef_, scale), 1 - scrollHP2_->FillAmount()));
  Hud::SetX(scrollDef_->Owner(), EndOf(*scrollHP2_));
}

void UIBattleHp::Fade(float target) {
  constexpr float kMostWhenEmpty = 0.9f;
  constexpr float kDeathFadeRate = 5;
  if (target <= 0) SetAlpha(std::min(kMostWhenEmpty, alpha()));
  SetAlpha(std::max(alpha() - engine::Time::Delta() * (IsUnitAlive() ? 1 : kDeathFadeRate), 0.0f));
}

void UIBattleHp::Describe(engine::TypeInfo<UIBattleHp>& type) { type.Order(StepOrder::kDisplays); }

}  // namespace Tolvane
