// The health bars of the older HUD, and the component that keeps a widget over a point of the world.
#pragma once

#include "core/IPausedComponent.h"

namespace Tolvane {

class HalfColorUISprite;
namespace unit {
class MonsterEntity;
}

// Its parent must stand at the centre of the screen.
class ProjectionEffect : public engine::Component {
 public:
  static Vec3 GetProjectionPosition(const engine::UiRoot& rootPanel, const engine::Camera& projectionCamera,
                                    Vec3 position);

  Ref<SceneObject> baseGameObject;
  Vec3 baseLocation{0};                  // added to that object's position; without one, the point itself
  Ref<engine::Camera> projectionCamera;  // by default the main camera
  Ref<engine::UiRoot> rootPanel;         // by default the first

  void Update() override;
  static void Describe(engine::TypeInfo<ProjectionEffect>& type);
};

// Floats over a monster, and shows for four seconds after each change.
class EnemyHp : public ProjectionEffect, public IPausedComponent {
 public:
  static Ref<EnemyHp> ApplyEnemyHpTo(Ref<unit::MonsterEntity> target);  // null without a HUD or a template

  float alpha() const { return alpha_; }
  void SetAlpha(float value);

  void Pause() override { SetEnabled(false); }
  void Resume() override { SetEnabled(true); }

  Ref<engine::Label> nameLabel;  // for developers
  Ref<HalfColorUISprite> bar, bar_bg;

  void Awake() override;
  void Start() override;
  void Update() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<EnemyHp>& type);

 private:
  float UnitHP() const;

  Ref<unit::MonsterEntity> father_;
  float lastHp_ = 0;
  float alpha_ = 0;
};

// The hero's bar, with a dark trail behind a loss and a rising text for each change.
class HealthBar : public engine::Component {
 public:
  void SetTextInfo();  // from the hero
  void setText(float hpMax, float hpCurr);

  Ref<engine::Sprite> hp, hp_dark;
  Ref<engine::Label> hp_text, hp_minus;
  float spd = 0.5f;  // of the trail, in bars a second

  void Awake() override;
  void Start() override { SetTextInfo(); }
  void Update() override;
  static void Describe(engine::TypeInfo<HealthBar>& type);

 private:
  void SetFill(float share);
  void ShowChange(float change);

  float hpCurr_ = 0;  // 0 before the first reading
  float percentCurr_ = 1;
  float delayTimer_ = 0;  // seconds until the trail moves
};

class HpStateBar : public engine::Component {};  // older templates name it; it does nothing

}  // namespace Tolvane
