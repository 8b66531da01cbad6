// What all battle units share: one logic state, a body, and the operations that start the acts of their mover.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "battle/units/CharacterStateManager.h"
#include "battle/units/MoveModifiers.h"
#include "core/PausePool.h"

namespace Tolvane {

class ActionMngr;
class AnimatorController;
class EffectMaster;
class EffectsBander;
class Entity;
class MngrDataValue;
class Skill;
struct PropertiesVO;
struct StateVO;

enum class UnitKind { Plain, Hero, Monster, Agent };

// `Exec...` enters a logic state and starts the matching act, `Call...` reacts to an animation event, and `Safe...`
// first checks that the state allows it. A unit without a mover, an animator or a collider skips what needs them.
//
// Never switch the component off and on: units step in the order in which they were enabled.
class CharacterBase : public engine::Component, public IPausedComponent {
 public:
  static constexpr float SPACING_BC = 0;
  static constexpr float HEART_HEIGHT = 0.5f;  // shares of the body's height
  static constexpr float UPPER_BODY_CENTER_HEIGHT = 0.66f;

  CharacterBase();
  ~CharacterBase() override;

  // --- What it is

  virtual UnitKind Kind() const { return UnitKind::Plain; }
  bool IsHero() const { return Kind() == UnitKind::Hero; }
  bool IsMonster() const { return Kind() == UnitKind::Monster; }
  bool IsAgent() const { return Kind() == UnitKind::Agent; }
  int camp() const { return groupId > 0 ? groupId / kGroupsPerCamp : 0; }
  virtual PropertiesVO* GetProperty() { return nullptr; }  // attributes and hit points
  StateVO& GetState() const { return *state; }
  MngrDataValue& speeds() const;  // its speed record

  // Components on its own object; null when it has none.
  Ref<engine::Body> body() const;
  Ref<engine::Collider> collider() const;
  Ref<engine::Animator> animator() const;

  // --- Geometry

  virtual Vec3 feetPosition() const;
  virtual Vec3 centerPosition() const;
  virtual Vec3 upperBodyCenterPosition() const;
  virtual Vec3 upperBodyCenterOffset() const;  // as if the feet were at height 0
  virtual Vec3 headTopPosition() const;
  virtual bool needReverse() const;  // the model faces backwards
  Vec3 fixedForward() const;         // level, of length 1, and the way the model really faces
  Vec3 fixedRight() const;
  Vec3 fixedLeft() const { return -fixedRight(); }
  Vec3 fixedEulerAngles() const;
  virtual void ResetVolume();  // stands the collider on the origin and derives a missing height and radius
  void ResetCapsuleCollider();
  void PutOnFloor();

  // --- Status

  bool isDead() const { return stateMngr.IsDead() || stateMngr.IsRelife(); }
  bool cannotChoose() const;
  bool isTargetValid() const;
  virtual bool isSpawn() const { return stateMngr.Is(CLState::Spawn); }
  bool isSpawnEnd() const { return isSpawnEnd_; }
  virtual bool isFree() const { return stateMngr.IsAllow2TakeAnyActionNow(); }
  bool isDeathImmue() const;
  float safeZoneAbsDist();  // how far a ranged unit keeps from its target
  void SetCanNotDieFlag(bool cannotDie) { _cannotDie = cannotDie; }
  void ExecAbleSelect(bool canSelect) { cannotChoose_ = !canSelect; }
  void ExecAbleFollower(bool able, float distance);
  bool SwitchLogicState(CLState next);  // returns false when it is in that state already

  // --- Life

  void Awake() override;
  void Start() override;
  void Update() override;
  void OnDestroy() override;
  void Pause() override;
  void Resume() override;

  void ExecSpawn();
  virtual void CallSpawnImmuEnd(float extraTime);
  virtual void CallSpawn() {}
  virtual void CallSpawnEnd();

  virtual std::string deathAnim() const { return "dead_normal"; }
  virtual bool ExecDeath();  // returns whether the unit may die
  void ExecKillMe();         // kills it whatever protects it
  void ExecDeadOnGround();
  virtual void CallDeadEnd() {}
  void CallAutodestruct(Ref<SceneObject> raisedBy);
  bool WillRevive() const;
  void CallRelife();
  void ExecRelifeWait();
  void ExecRelife();
  virtual void Remove();  // destroys its object; runs once

  // --- Targets

  virtual void UpdateTargetSelection() {}
  virtual void UpdateUnitSkillDecision() {}
  void UnitCoreUpdate();
  void InsertCoreUpdate();  // lets it choose its next action within the step in which the last one ended
  void UpdateTargetPositionInfo();
  virtual void ExecHatredChange(Ref<Entity> target, int hatred);
  virtual void ClearTarget();

  // --- Standing and walking

  virtual void ExecStandByAndGuard();
  virtual void ExecStandStill();
  virtual void ExecFightOver();
  void ExecRun2Target();
  virtual void ExecAdjustPosAndDir();
  void ExecMoveEnd();

  // --- Casting and dashing

  void ChargeLoopAnimation(int animation, int nextAnimation, float seconds);  // codes of AnimatorState
  virtual void CallCast() {}
  virtual void CallActionEnd() {}
  virtual void ExecBreakSkill() { _skillChargeTime = 0; }
  virtual void SafeExecBreakSkill();

  virtual void ExecDashAttack() {}
  virtual float GetDashAbsDist();                                // how far it still has to dash
  virtual void CallDashMovingStart(std::string_view dashEvent);  // "dsh_seconds[_metres]", or empty for the default
  virtual void ExecRushForward(float seconds, float distance);
  virtual void CallAndExecDashEnd();
  virtual void ExecDashEnd();

  // --- What is done to it

  void ExecAttackedWhenStand();
  virtual void CallAttackedCV() {}
  virtual void ExecStuned();
  virtual void SafeExecStunEnd() { ExecStandByAndGuard(); }
  virtual void ExecStopTime() {}
  virtual void ExecStopTimeEnd() { ExecStandByAndGuard(); }
  virtual void ExecModifyPost();
  virtual void ExecModifyPostEnd() { ExecStandByAndGuard(); }
  virtual void SafeCallImprisoned();
  virtual void ExecBeCatchBegin(Ref<SceneObject> catchPoint);
  virtual void ExecBeCatchEnd();
  virtual void ExecColliderRemove();
  virtual void ExecColliderRemoveEnd();

  virtual void ExecKnockIntoAir(Vec3 flySpeed);
  virtual void ExecKnockIntoAir(Vec3 flySpeed, float seconds);  // chooses the vertical speed itself
  static float mathGSpeedByT(float height, float seconds);      // the upward speed that lands after that time
  virtual void SafeCallAndExecFallOnGround();
  void eventModfinyY();  // puts a unit that has sunk back on the floor

  // --- Animation

  virtual void onEvent(std::string_view evtName, Ref<SceneObject> raisedBy);
  void CallFreePlay();
  void ExecFlashLoop();
  void ExecFlashLoopEnd();
  void ExecFlashWhite();

  // Animations that shifts lay on the unit. The newest plays at once; when the oldest ends, the next oldest does.
  void ExecJustAnimState(const std::string& animation);
  void ExecJustAnimStateEnd(const std::string& animation);
  void ExecJustAnimState();  // plays the oldest again

  static void Describe(engine::TypeInfo<CharacterBase>& type);

  // Set by its template or its creator.
  int groupId = 0;
  float height = -1;  // metres; not above 0: taken from the collider
  float radius = -1;
  float dashDisWeaponStop = -1;  // a dash stops this far from its target; not above 0: at contact
  std::string prefabName;
  std::string prefabURL;
  PauseType _PauseType = PauseType::SkillAndButton;
  bool canSkipSpawn = false;
  bool isGhost = false;       // can never be a target
  bool isDecoration = false;  // does not count as a fighting monster
  bool castYY = true;         // has a shadow on the ground
  bool isPushHelper = true;   // takes part in the pushing between units
  bool breakable = true;

  // Its parts.
  CharacterStateManager stateMngr{*this};
  Ref<ActionMngr> actionMngr;
  Ref<AnimatorController> animatorController;
  Ref<EffectsBander> effectsBander;
  const std::unique_ptr<EffectMaster> effectMaster;
  const std::unique_ptr<StateVO> state;
  std::vector<std::string> controllerStack;  // animator controllers that buffs have put on it

  // Its fight.
  Ref<Entity> currentTarget;
  Ref<Entity> _hatredTarget;  // becomes the current target when the running action ends
  Ref<Entity> dashTarget;
  Vec3 dashTargetPos{0};
  std::shared_ptr<Skill> activeSkill;
  float currSkillReleaseRange = 0;
  float _skillChargeTime = 0;  // seconds of charging left
  bool _cannotDie = false;
  bool _followerAble = false;  // a summon follows its master
  float _followerDistance = 5;
  Signal<> OnDead;
  Signal<> OnBreak;

 protected:
  virtual void BindActionMngr() {}

  int hatred_ = 0;  // how urgent the current target is
  int nextAnimation_ = -1;
  bool cannotChoose_ = false;
  bool isSpawnEnd_ = false;
  bool isRemoveCalled_ = false;
  float safeZoneAbsDist_ = 0;

 private:
  static constexpr int kGroupsPerCamp = 100;
  struct PausedBody {
    bool colliderEnabled;
    bool useGravity;
  };

  bool IsOutOfHP();
  void UpdateModifiers();
  void UpdateCharge();
  void PlaySpawnSound();
  void PlayStateAnimation(const std::string& animation);
  void StandStillIn(CLState next);
  void SetSolid(bool solid);
  void Throw(Vec3 velocity);
  void FollowDashTarget();
  bool HandleEventWithArgument(std::string_view evtName);

  mutable Ref<engine::Body> body_;
  mutable Ref<engine::Collider> collider_;
  mutable Ref<engine::Animator> animator_;
  std::optional<ModfiyMove> moveModifier_;
  std::optional<ModfiyRotation> rotationModifier_;
  std::vector<std::string> stateAnimations_;
  std::optional<PausedBody> beforePause_;
};

}  // namespace Tolvane
