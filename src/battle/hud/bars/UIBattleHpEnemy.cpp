#include "battle/hud/bars/UIBattleHpEnemy.h"

#include <glm/geometric.hpp>

#include "battle/fx/camera/CameraControlSuper.h"
#include "battle/hud/BattleUI.h"
#include "battle/hud/bars/UIBattleSkillLoading.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "ui/framework/MngrUI.h"

namespace Tolvane {
namespace {

using Mirel::Level::BattleQuestManager;
using enum Entity::MonsterEntityHPUIType;

constexpr int kDepthPerBar = -100;

// The bars that float over monsters, nearest first. The list is kept, so that sorting allocates nothing.
struct FloatingBars {
  struct Entry {
    Ref<UIBattleHpEnemy> bar;
    float distance = 0;
    int rank = 0;  // in the previous order; it breaks ties
  };
  std::vector<Entry> entries;
  int sortedInFrame = -1;
};

bool IsHeroDead() { return HeroEntity::instance && HeroEntity::instance->isDead(); }

// What one blow of the hero deals, roughly.
float TypicalBlow() {
  constexpr float kWithoutHero = 1000;
  const PropertiesVO* hero = HeroEntity::instance ? HeroEntity::instance->GetProperty() : nullptr;
  if (!hero) return kWithoutHero;
  const float blow = std::max(hero->BPATK.GetValue() * (1 + hero->APAP.GetValue()) + hero->APAV.GetValue(),
                              hero->BMATK.GetValue() * (1 + hero->AMAP.GetValue()) + hero->AMAV.GetValue());
  return blow != 0 ? blow : kWithoutHero;
}

}  // namespace

// Opening

Ref<UIBattleHpEnemy> UIBattleHpEnemy::ApplyEnemyHpTo(Ref<unit::MonsterEntity> target) {
  if (!target || !BattleUI::getInstance()) return nullptr;
  const Kind kind = target->entityTypeHPUI();
  Ref<UIBattleHpEnemy> bar;
  if (kind == BOSS_S) {
    bar = GUtilUISuper::show<UIBattleHpBoss>("UIBattleHpBoss");
  } else {
    const char* name = kind == ELITE || kind == BOSS ? "UIBattleHpEnemyBoss" : "UIBattleHpEnemy";
    bar = GUtilUISuper::show<UIBattleHpEnemy>(name, {}, /*sIsSign=*/false);
    if (bar) engine::Services::Get<FloatingBars>().entries.push_back({bar});
  }
  if (bar) bar->Bind(target);
  return bar;
}

void UIBattleHpEnemy::Bind(Ref<Entity> unit) {
  entity_ = unit;
  offset_ = {0, unit->height + HEIGHT_OFFSET, 0};
  if (!isStart_) return;
  UIBattleSkillLoading::RemoveEnemySkillLoading(Part("skill"));
  DrawUnit();
}

std::vector<Ref<SceneObject>> UIBattleHpEnemy::CastBarHosts(const Ref<Entity>& unit) {
  std::vector<Ref<SceneObject>> hosts;
  const auto consider = [&](const Ref<UIBattleHpEnemy>& bar) {
    if (unit && bar && bar->entity_ == unit) hosts.push_back(bar->Part("skill"));
  };
  for (const FloatingBars::Entry& entry : engine::Services::Get<FloatingBars>().entries) consider(entry.bar);
  if (BattleUI::getInstance()) consider(getUI<UIBattleHpBoss>());
  return hosts;
}

void UIBattleHpEnemy::ApplyEnemySkillLoading(Ref<Entity> sTarget, float sTime, int64_t sIDSkill) {
  for (const Ref<SceneObject>& host : CastBarHosts(sTarget))
    UIBattleSkillLoading::ApplyEnemySkillLoading(host, sTarget, sTime, sIDSkill);
}

void UIBattleHpEnemy::RemoveEnemySkillLoading(Ref<Entity> sTarget) {
  for (const Ref<SceneObject>& host : CastBarHosts(sTarget)) UIBattleSkillLoading::RemoveEnemySkillLoading(host);
}

// Building the view

void UIBattleHpEnemy::initView() {
  constexpr float kLightOffset = 5;
  UIBattleHp::initView();
  scrollLightOffset_ = kLightOffset;
  body_ = Part<engine::Widget>("alpha");
  icon_ = Part<engine::Sprite>("icon");
  targetMark_ = Part("isTarget");
  const Ref<SceneObject> tick = Part("alpha/scrollLine");
  if (enemyType() == COMMON)
    Hud::Show(tick, false);
  else if (tick)
    ticks_.push_back(tick);

  DrawKind();
  DrawUnit();
  SetAlpha(0);
  SetDepth(kDepthPerBar);
  eventPosition();
}

void UIBattleHpEnemy::DrawKind() {
  constexpr float kCommonMarkHeight = 24, kLargeMarkHeight = 32;
  constexpr int kCommonLightWidth = 18, kCommonLightHeight = 8;
  const Kind kind = enemyType();
  if (kind == BOSS_S) return;
  if (HeroEntity::instance && CampSelector::isFriendly(entity_, HeroEntity::instance))
    scrollHP_->SetSpriteName(engine::Text::Replace(scrollHP_->SpriteName(), "_Enemy", "_Friendly"));
  if (targetMark_) targetMark_->SetLocalPosition({0, kind == COMMON ? kCommonMarkHeight : kLargeMarkHeight, 0});
  if (icon_) icon_->Owner()->SetActive(kind != COMMON);

  if (kind != COMMON) {
    Hud::SetSpriteName(scrollBG_, kind == ELITE ? "Elite_HP_Elite_Bottom" : "Elite_HP_Leader_Bottom");
    Hud::SetSpriteName(icon_, kind == ELITE ? "Icon_Elite" : "Icon_Leader");
    if (icon_) icon_->FitPicture();
  } else if (scrollLight_) {
    scrollLight_->SetSpriteName("HP_Common_Light");
    scrollLight_->SetWidth(kCommonLightWidth);
    scrollLight_->SetHeight(kCommonLightHeight);
  }
}

void UIBattleHpEnemy::DrawUnit() {
  Hud::Show(targetMark_, isKillTarget());
  ReadMaximum();
  if (!ticks_.empty()) DrawTicks();
}

// Cuts the bar into about as many segments as the hero needs blows.
void UIBattleHpEnemy::DrawTicks() {
  constexpr float kFewestSegments = 2, kMostSegments = 12;
  constexpr float kTickOffset = 4;
  const int segments = static_cast<int>(std::clamp(Hud::Ratio(hpMax_, TypicalBlow()), kFewestSegments, kMostSegments));
  while (std::ssize(ticks_) < segments - 1)
    ticks_.push_back(cloneObject(ticks_.front(), fmt::format("{}_{}", ticks_.front()->Name(), ticks_.size() + 1)));

  const float left = scrollHP_->Owner()->LocalPosition().x + kTickOffset;
  const float segmentWidth = static_cast<float>(scrollHP_->Width()) / static_cast<float>(segments);
  for (int i = 1; const Ref<SceneObject>& tick : ticks_) {
    tick->SetActive(i < segments);
    Hud::SetX(tick, left + static_cast<float>(i) * segmentWidth);
    ++i;
  }
}

bool UIBattleHpEnemy::isKillTarget() const {
  const auto monster = entity_.As<unit::MonsterEntity>();
  if (!monster || monster->bornInfo.givenName.empty()) return false;
  return std::ranges::any_of(BattleQuestManager::GetInstance().Triggers(), [&](const auto& trigger) {
    return trigger.Type == BattleQuestManager::QuestTriggerType::EnemyKill &&
           std::ranges::count(trigger.EnemyKillList, monster->bornInfo.givenName,
                              &BattleQuestManager::MonsterStats::name) > 0;
  });
}

// Each frame

bool UIBattleHpEnemy::StaysVisible() const { return enemyType() != COMMON && IsUnitAlive() && !IsHeroDead(); }

void UIBattleHpEnemy::SetAlpha(float value) {
  constexpr float kIconX = -78;
  alpha_ = StaysVisible() ? kFullVisibility : value;
  const float shown = std::clamp(alpha_, 0.0f, 1.0f);
  if (body_) body_->SetAlpha(shown);
  if (!icon_) return;
  Hud::SetX(icon_->Owner(), kIconX * shown);
  icon_->SetAlpha(IsHeroDead() ? shown : 1);
}

void UIBattleHpEnemy::LateUpdate() {
  if (PausePool::DemiPaused()) return;
  eventHP();
  eventPosition();
  if (IsHeroDead()) Hud::Show(targetMark_, false);
  SortByDistance();
  eventDestroy();
}

void UIBattleHpEnemy::eventPosition() {
  const Ref<engine::Camera> camera = MngrUI::cameraMain();
  if (!entity_ || !camera) return;
  const Vec3 pixel = camera->WorldToScreen(entity_->Owner()->Position() + offset_);
  const Vec2 share = Vec2(pixel) / Vec2(engine::Screen::Width(), engine::Screen::Height());
  Owner()->SetLocalPosition(Vec3(share.x * screenWidth(), (share.y - 1) * screenHeight(), 0) + offset_);
}

void UIBattleHpEnemy::eventDestroy() {
  if (!IsUnitAlive() && alpha() <= 0) destroy();
}

// The nearest monster's bar is drawn on top.
void UIBattleHpEnemy::SortByDistance() {
  constexpr int kFramesPerSort = 3;
  const int frame = engine::Time::Frame();
  if (frame % kFramesPerSort != 0) return;
  auto& [entries, sortedInFrame] = engine::Services::Get<FloatingBars>();
  if (std::exchange(sortedInFrame, frame) == frame) return;
  std::erase_if(entries, [](const FloatingBars::Entry& entry) { return !entry.bar; });

  const Ref<CameraControlSuper> control = CameraControlSuper::instance();
  const Ref<engine::Camera> camera = control ? control->mainCamera() : nullptr;
  for (int rank = 0; FloatingBars::Entry & entry : entries) {
    const Ref<Entity> unit = entry.bar->entity_;
    entry.distance = unit && camera ? glm::distance(unit->Owner()->Position(), camera->Owner()->Position()) : 0;
    entry.rank = rank++;
  }
  std::ranges::sort(entries, {},
                    [](const FloatingBars::Entry& entry) { return std::pair(entry.distance, entry.rank); });
  for (int place = 1; const FloatingBars::Entry& entry : entries) entry.bar->SetDepth(kDepthPerBar * place++);
}

// UIBattleHpBoss

void UIBattleHpBoss::initView() {
  UIBattleHpEnemy::initView();
  labelNum_ = Part<engine::Label>("alpha/labelHPNum");
}

void UIBattleHpBoss::DrawUnit() {
  UIBattleHpEnemy::DrawUnit();
  if (!entity_) return;
  Hud::SetMobPortrait(icon_, entity_->GetID());
  Hud::SetText(Part<engine::Label>("alpha/labelName"), BattleQuestManager::GetMonsterUIName(entity_->GetID()));
}

void UIBattleHpBoss::eventPosition() { Hud::SetX(Owner(), screenWidth()); }

void UIBattleHpBoss::LateUpdate() {
  UIBattleHpEnemy::LateUpdate();
  Hud::FormatText(labelNum_, "{:.0f} / {:.0f}", std::ceil(UnitHP()), std::ceil(hpMax_));
}

}  // namespace Tolvane
