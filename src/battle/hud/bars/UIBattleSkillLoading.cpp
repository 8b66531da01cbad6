#include "battle/hud/bars/UIBattleSkillLoading.h"

#include "battle/hud/HudWindow.h"
#include "battle/hud/bars/UIBattleHp.h"
#include "battle/units/Entity.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvSpell.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

namespace Text = engine::Text;

constexpr float kFadeInSeconds = 0.1f;
constexpr float kFadeOutSeconds = 0.3f;

bool HasLargeBar(const Ref<Entity>& unit) {
  using enum Entity::MonsterEntityHPUIType;
  return unit && (unit->entityTypeHPUI() == ELITE || unit->entityTypeHPUI() == BOSS);
}

}  // namespace

Ref<UIBattleSkillLoading> UIBattleSkillLoading::ApplyEnemySkillLoading(Ref<SceneObject> host, Ref<Entity> caster,
                                                                       float seconds, int64_t skillID) {
  if (!host || !(seconds > 0)) return nullptr;
  const auto bar = host->GetOrAdd<UIBattleSkillLoading>();
  bar->time_ = seconds;
  bar->timeTotal_ = seconds;
  bar->isHide_ = false;
  bar->initView(caster, skillID);
  return bar;
}

void UIBattleSkillLoading::RemoveEnemySkillLoading(Ref<SceneObject> host) {
  if (const auto bar = host ? host->Get<UIBattleSkillLoading>() : nullptr) bar->animHide();
}

void UIBattleSkillLoading::initView(const Ref<Entity>& caster, int64_t skillID) {
  healthBar_ = Owner()->Parent() ? Owner()->Parent()->Get<UIBattleHp>() : nullptr;
  viewScroll_ = Hud::Child<engine::Sprite>(Owner(), "scroll");
  if (viewScroll_) viewScroll_->SetFillAmount(0);

  // The column reads "sprite|id of the name|suffix"; the last two are optional.
  const TypeCsvSpell* row = GameTables().GetSpell(skillID);
  std::vector<std::string> parts = Text::Split(row ? row->spell_icon : "", "|");
  const std::string name = parts.size() > 1 ? GameTables().GetName(Text::ToInt64(parts[1]).value_or(0)) : "";
  parts.resize(3);
  Hud::SetSpriteName(Hud::Child<engine::Sprite>(Owner(), "iconSkill"),
                     HasLargeBar(caster) ? Text::Replace(parts[0], "Icon_Skill_", "Icon_Hexagon_Skill_") : parts[0]);
  Hud::FormatText(Hud::Child<engine::Label>(Owner(), "iconSkillLabel"), "{}{}", name, parts[2]);
  engine::TweenAlpha::Begin(Owner(), kFadeInSeconds, 1);
}

void UIBattleSkillLoading::Update() {
  if (PausePool::DemiPaused()) return;
  if (time_ <= 0) animHide();
  if (isHide_) return;
  if (healthBar_) healthBar_->SetAlpha(std::max(healthBar_->alpha(), 1.0f));
  time_ -= engine::Time::Delta();
  if (viewScroll_) viewScroll_->SetFillAmount(Hud::Ratio(timeTotal_ - time_, timeTotal_));
}

void UIBattleSkillLoading::animHide() {
  if (!std::exchange(isHide_, true)) engine::TweenAlpha::Begin(Owner(), kFadeOutSeconds, 0);
}

}  // namespace Tolvane
