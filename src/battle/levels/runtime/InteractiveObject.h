// Things in a level that react to the hero outside of fights: jump points, camera volumes and scene animations.
#pragma once

#include "battle/levels/model/InstanceSettingData.h"

namespace Tolvane::Mirel::Level::Event {
struct MonsterInZoneClearEvent;
struct PlayerEnterZoneEvent;
}  // namespace Tolvane::Mirel::Level::Event

namespace Tolvane {

struct GUtilListenerEvent;

class InteractiveObject : public engine::Component {
 public:
  enum class InteractiveType { JumpTrigger = 1, CameraRotate = 2 };

  // Returns null for a record of an unknown type or without a template.
  static Ref<SceneObject> GenerateObjectFromJson(Ref<SceneObject> rootNode,
                                                 const Mirel::Level::Model::InteractiveObjInfo& info);
  static void AssignPRS(SceneObject& tf_obj, const Mirel::Level::Model::Numbers& PRS);

  void OnJumpFinish() {}
  void OnDestory();  // leaves the event bus

  InteractiveType type = InteractiveType::JumpTrigger;
  std::string param;                // of a jump point: the name of its landing object
  bool PlayerInBattleZone = false;  // jump points rest during a fight

  void Awake() override;
  void OnTriggerStay(Ref<engine::Collider> other) override;
  void OnDestroy() override { OnDestory(); }
  static void Describe(engine::TypeInfo<InteractiveObject>& type);

 private:
  void OnPlayerEnterZone(const Mirel::Level::Event::PlayerEnterZoneEvent&) { PlayerInBattleZone = true; }
  void OnPlayerLeaveZone(const Mirel::Level::Event::MonsterInZoneClearEvent&) { PlayerInBattleZone = false; }
  Ref<InteractiveObject> FindLanding() const;
};

// A trigger box in a level scene that plays an animation when the hero walks in.
class GUtilSceneAnimator : public engine::Component {
 public:
  static constexpr const char* kResetScene = "ResetScene";  // the named event of a restart

  void ResetHD(const GUtilListenerEvent& sEvent);

  Ref<SceneObject> view;  // has the animator
  std::string animatorState;
  bool isDestory = true;  // it fires once, until the next restart

  void Awake() override;
  void OnTriggerEnter(Ref<engine::Collider> other) override;
  static void Describe(engine::TypeInfo<GUtilSceneAnimator>& type);

 private:
  Ref<engine::Animator> FindAnimator() const;  // null unless it has the state

  std::string preState_;  // what played before; empty for none
};

// Shows the quest's remaining time as "mm:ss" on the label of its object.
class Timer : public engine::Component {
 public:
  void Start() override;
  void Update() override;

 private:
  Ref<engine::Label> label_;
  std::optional<int> shownSeconds_;
};

}  // namespace Tolvane

namespace Tolvane::Mirel::Level {

class StoryLineManager : public engine::Component {};  // older scenes carry it; it does nothing

}  // namespace Tolvane::Mirel::Level
