// The health bars of monsters: those that float over them, and the boss's in the top right corner.
#pragma once

#include "battle/hud/bars/UIBattleHp.h"
#include "battle/units/Entity.h"

namespace Tolvane {

namespace unit {
class MonsterEntity;
}

// A common monster's bar shows for a while after each change; an elite's or a leader's stays. It closes itself when its
// monster is gone and it has faded.
class UIBattleHpEnemy : public UIBattleHp {
 public:
  using Kind = Entity::MonsterEntityHPUIType;
  static constexpr float HEIGHT_OFFSET = 0.7f;  // metres above the monster

  // Opens the bar of the monster's `entityTypeHPUI`; a boss takes over the one boss bar. Returns null without a HUD.
  static Ref<UIBattleHpEnemy> ApplyEnemyHpTo(Ref<unit::MonsterEntity> target);

  // The cast bar on the unit's health bars.
  static void ApplyEnemySkillLoading(Ref<Entity> sTarget, float sTime, int64_t sIDSkill);
  static void RemoveEnemySkillLoading(Ref<Entity> sTarget);

  Kind enemyType() const { return entity_ ? entity_->entityTypeHPUI() : Kind::COMMON; }
  bool isKillTarget() const;  // a kill objective names the monster

  float alpha() const override { return StaysVisible() ? kFullVisibility : alpha_; }
  void SetAlpha(float value) override;

  void LateUpdate() override;

 protected:
  void initView() override;
  virtual void DrawUnit();  // all that depends on which monster it is
  virtual void eventPosition();
  virtual void eventDestroy();

  Ref<engine::Sprite> icon_;

 private:
  static std::vector<Ref<SceneObject>> CastBarHosts(const Ref<Entity>& unit);
  static void SortByDistance();
  void Bind(Ref<Entity> unit);
  bool StaysVisible() const;
  void DrawKind();
  void DrawTicks();

  Vec3 offset_{0};
  Ref<engine::Widget> body_;
  Ref<SceneObject> targetMark_;
  std::vector<Ref<SceneObject>> ticks_;  // the first is the template's
};

class UIBattleHpBoss : public UIBattleHpEnemy {
 public:
  float alpha() const override { return kFullVisibility; }
  void SetAlpha(float) override {}

  void LateUpdate() override;

 private:
  void initView() override;
  void DrawUnit() override;
  void eventPosition() override;
  void eventDestroy() override {}

  Ref<engine::Label> labelNum_;
};

}  // namespace Tolvane
