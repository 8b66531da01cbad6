// The rings on the ground under the hero's target.
#pragma once

#include "core/IPausedComponent.h"

namespace Tolvane {

class HeroEntity;

class Selecter : public engine::Component, public IPausedComponent {
 public:
  static Ref<Selecter> instance;

  void Awake() override;
  void Start() override;
  void Update() override;
  void OnDestroy() override;
  void Pause() override { canRotate_ = false; }  // following and fading go on
  void Resume() override { canRotate_ = true; }

  // The tint: -1 hidden, 0 a target, 1 a target under attack.
  float ColorRate() const { return colorRate_; }
  void SetColorRate(float rate);

  void GetNewTarget();  // the flourishes
  void GetNewAttackTarget();
  static void SetScale(Ref<SceneObject> ring, float scale);
  static void RecoveryScale(Ref<SceneObject> ring, float rate);  // one step back towards 1

  static void Describe(engine::TypeInfo<Selecter>& type);

  // Set by the scene.
  Ref<SceneObject> outer;
  Ref<SceneObject> mider;
  Ref<SceneObject> center;
  float rotSpdOuter = 100;  // degrees a second
  float rotSpdMider = 180;
  float rotSpdCenter = 270;
  PauseType _PauseType = PauseType::SkillAndButton;

  float speedRate = 1;
  float centerAlpha = 0;
  Ref<SceneObject> target;
  bool isAttackTarget = false;

 private:
  void CheckTarget();
  void ReadHeroTarget();
  void Recovery();
  void Follow();
  void Rotate();

  Ref<SceneObject> lastTarget_;
  bool lastTargetIsAttackTarget_ = false;
  bool canRotate_ = true;
  float colorRate_ = 0;
};

}  // namespace Tolvane
