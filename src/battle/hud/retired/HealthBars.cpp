#include "battle/hud/retired/HealthBars.h"

#include "assets/AssetsManager.h"
#include "battle/hud/BattleUI.h"
#include "battle/hud/HudWindow.h"
#include "battle/hud/bars/UIBuffBattle.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/units/DebugBattleCacheData.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "core/UtilLog.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRoot.h"
#include "engine/ui/UiTween.h"
#include "ui/widgets/HalfColorUISprite.h"

namespace Tolvane {

using engine::Time;

// ProjectionEffect

Vec3 ProjectionEffect::GetProjectionPosition(const engine::UiRoot& rootPanel, const engine::Camera& projectionCamera,
                                             Vec3 position) {
  const Vec2 screen(engine::Screen::Width(), engine::Screen::Height());
  const Vec2 pixels = (Vec2(projectionCamera.WorldToViewport(position)) - 0.5f) * screen;
  return {pixels * static_cast<float>(rootPanel.ActiveHeight()) / screen.y, 0};
}

void ProjectionEffect::Update() {
  if (!projectionCamera) projectionCamera = engine::Camera::Main();
  if (!rootPanel) rootPanel = engine::FindFirst<engine::UiRoot>();
  if (!projectionCamera || !rootPanel) return;
  const Vec3 point = baseLocation + (baseGameObject ? baseGameObject->Position() : Vec3(0));
  Owner()->SetLocalPosition(GetProjectionPosition(*rootPanel, *projectionCamera, point));
}

void ProjectionEffect::Describe(engine::TypeInfo<ProjectionEffect>& type) {
  OPTIONALS(baseGameObject);
  FIELDS(baseLocation);
  OPTIONALS(projectionCamera, rootPanel);
}

// EnemyHp

Ref<EnemyHp> EnemyHp::ApplyEnemyHpTo(Ref<unit::MonsterEntity> target) {
  constexpr float kHeightOffset = 0.7f;
  const Ref<BattleUI> hud = BattleUI::getInstance();
  if (!target || !hud) return nullptr;
  const Ref<EnemyHp> source =
      AssetsManager::LoadResources<EnemyHp>("prefab/parts/battle/EnemyHp", AssetsManager::AssetsType::UIPrefab);
  if (!source) return nullptr;
  const Ref<EnemyHp> made = engine::AddChild(hud->temps, source);
  made->father_ = target;
  made->baseGameObject = target->Owner();
  made->baseLocation = {0, target->height + kHeightOffset, 0};
  return made;
}

void EnemyHp::Awake() { PausePool::AddKey(this, PauseType::OnlyPauseButton); }
void EnemyHp::OnDestroy() { PausePool::removeKey(this); }

void EnemyHp::Start() {
  SetAlpha(0);
  lastHp_ = UnitHP();
  Owner()->Add<UIBuffBattle>()->Follow(father_);
}

float EnemyHp::UnitHP() const { return father_ && father_->GetProperty() ? father_->GetProperty()->HP : 0; }

void EnemyHp::SetAlpha(float value) {
  constexpr float kBackgroundDimming = 0.2f;
  alpha_ = std::max(value, 0.0f);
  Hud::SetAlpha(bar, std::min(alpha_, 1.0f));
  Hud::SetAlpha(bar_bg, std::max(std::min(alpha_, 1.0f) - kBackgroundDimming, 0.0f));
}

void EnemyHp::Update() {
  constexpr float kFullVisibility = 8, kFadeRate = 2, kDeathFadeRate = 4;
  const bool showsName = father_ && DebugBattleCacheData::Instance().isShowRuntimeDebugView;
  if (nameLabel) nameLabel->SetEnabled(showsName);
  if (showsName) Hud::SetText(nameLabel, father_->Owner()->Name());
  ProjectionEffect::Update();

  const float hp = std::max(UnitHP(), 0.0f);
  if (std::exchange(lastHp_, hp) != hp) {
    SetAlpha(hp > 0 ? kFullVisibility : 1);
    if (father_) Hud::SetFill(bar, father_->GetHPRate());
  } else {
    SetAlpha(alpha_ - (hp > 0 ? kFadeRate : kDeathFadeRate) * Time::Delta());
  }
  if (hp == 0 && alpha_ == 0) engine::Destroy(Owner());
}

void EnemyHp::Describe(engine::TypeInfo<EnemyHp>& type) {
  OPTIONALS(nameLabel);
  FIELDS(bar, bar_bg);
}

// HealthBar

void HealthBar::Awake() {
  if (hp_minus) hp_minus->SetEnabled(false);
}

void HealthBar::SetTextInfo() {
  const PropertiesVO* hero = HeroEntity::instance ? HeroEntity::instance->GetProperty() : nullptr;
  if (!hero) return;
  UtilLog::Log("++++++++++++++++++++++++ SetTextInfo : {}", engine::RoundEven64(hero->BHP.GetValue()));
  setText(hero->BHP.GetValue(), hero->HP);
}

void HealthBar::setText(float hpMax, float hpCurr) {
  const float points = std::nearbyint(hpCurr);
  Hud::FormatText(hp_text, "{:.0f}", points);
  if (hp && hp_dark) SetFill(Hud::Ratio(points, std::nearbyint(hpMax)));
  const float before = std::exchange(hpCurr_, points);
  if (before != 0 && before != points && hp_minus) ShowChange(points - before);
}

// The trail waits after a loss, unless it is already on its way.
void HealthBar::SetFill(float share) {
  constexpr float kDelay = 0.16f;
  if (share > percentCurr_) hp_dark->SetEnabled(false);
  if (share < percentCurr_) {
    if (hp_dark->FillAmount() <= hp->FillAmount() || delayTimer_ > 0) delayTimer_ = kDelay;
    hp_dark->SetEnabled(true);
    hp_dark->SetFillAmount(std::max(hp->FillAmount(), hp_dark->FillAmount()));
  }
  hp->SetFillAmount(share);
  percentCurr_ = share;
}

void HealthBar::ShowChange(float change) {
  constexpr Vec3 kFrom{-92, -2, 0}, kTo{-92, 30, 0};
  constexpr float kWaitSeconds = 1, kRiseSeconds = 2;
  Hud::FormatText(hp_minus, "{:+.0f}", change);
  hp_minus->SetTint(change > 0 ? Color{0, 1, 0, 1} : Color{1, 0, 0, 1});
  hp_minus->SetEnabled(true);
  hp_minus->Owner()->SetLocalPosition(kFrom);
  engine::TweenAlpha::Begin(hp_minus->Owner(), kRiseSeconds, 0)->delay = kWaitSeconds;
  const auto rise = engine::TweenPosition::Begin(hp_minus->Owner(), kRiseSeconds, kTo);
  rise->delay = kWaitSeconds;
  rise->method = engine::Ease::InSine;
}

void HealthBar::Update() {
  UtilLog::Log("++++++++++++++++++++++++ HealthBar Udpate : ");
  SetTextInfo();
  if (delayTimer_ > 0) {
    delayTimer_ -= Time::Delta();
  } else if (hp && hp_dark) {
    hp_dark->SetEnabled(hp_dark->FillAmount() > hp->FillAmount());
    if (hp_dark->Enabled()) hp_dark->SetFillAmount(hp_dark->FillAmount() - spd * Time::Delta());
  }
}

void HealthBar::Describe(engine::TypeInfo<HealthBar>& type) { FIELDS(hp, hp_dark, spd, hp_text, hp_minus); }

}  // namespace Tolvane
