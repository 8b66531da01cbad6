// The player's hero: the one unit that is steered by touch.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "battle/fx/GMathBezier.h"
#include "battle/units/Entity.h"
#include "battle/units/hero/EnergyRegenStateMachine.h"
#include "battle/units/hero/WeaponType.h"

namespace Tolvane::Mirel::Level::Event {
struct MonsterInZoneClearEvent;
struct PlayerEnterZoneEvent;
struct UnitPerishedEvent;
}  // namespace Tolvane::Mirel::Level::Event

namespace Tolvane {

class Builder;
class BuildPowerAndSharp;
class HeroActionMngr;
struct HeroVO;
struct ServantVO;
struct WeaponEvent;

// A command that arrives while the hero cannot act is cached, the last one only, and runs when it is free again.
//
// HeroEntity.cpp has its life and its events, HeroCommands.cpp the commands and attacks, HeroTargets.cpp the choice of
// a target, HeroBody.cpp the body, weapons and jumps.
class HeroEntity : public Entity {
 public:
  static constexpr float NORMAL_SEARCH_DIST = 6;  // for Search: only what is close or in front
  static constexpr float MAX_SEARCH_DIST = 40;    // for Search: anywhere
  static constexpr float MAX_SEARCH_TIME = 2;     // seconds of the search window
  static constexpr int64_t NO_WEAPON = -1;
  // Where an attack animation stands: before, inside and after its hit window.
  static constexpr int ANIM_STATE_NULL = 1, ANIM_STATE_LOCK = 2, ANIM_STATE_UNLOCK = 3;

  static Ref<HeroEntity> instance;  // null outside battles

  HeroEntity();
  ~HeroEntity() override;

  // --- What the play mode calls, in this order

  // Builds the hero, which becomes `instance`. An empty controller name stands for the default one.
  static void CreateBodyHero(const std::string& newResPath, bool isGirl, const std::string& controllerName = "");
  static void CreateBodyByFightFashion(const std::string& controllerName = "");
  void PreloadBuildAndAnimations(const ServantVO& servant);  // leaves that weapon in its hands
  void OnLoadIn() { Reset(); }
  void OnRestart();
  void Reset();
  void ShowAtBirthPoint(int areaIdx, int zoneIdx);
  void ResetToPos(engine::Vec4 positionAndYaw);
  void Init_OnEnterInitalArea();
  void SetCurrHP(float targetHP);
  void AdvExecShowWinPose();     // waits until the hero is free
  void AdvExecShowFailedPose();  // only if it is free now

  // --- Commands

  void OnTapUnit(const Ref<Entity>& unit);  // the player's choice: it also withdraws an older cached command
  void AdvExecStartMoveAndAtkUnit(Ref<Entity> unit);
  void OnSlidingStart(Vec3 direction);  // in every step of a drag
  void OnSlidingFinish() { AdvExecFinishMove(); }
  void AdvExecRun2Dir(Vec3 direction);
  void AdvExecFinishMove();
  void AdvExecPressAtkBtn();
  bool AdvExecAtkAuto();        // locks the current target and attacks it; false if there is none or it was locked
  bool SearchAndStartAttack();  // false if there is no enemy
  bool AdvExecTryCachedPreCMD();
  void SavePreCMD_SelectedUnit(const Ref<Entity>& unit);
  void ClearPreCMD();
  Ref<Entity> NextTarget() const { return nextTarget_; }  // of the cached command
  void TurnToNextTarget();                                // before a skill, which is meant for whoever was tapped last
  void MedExecActionEnd();
  void CallEndCurrentSkill();
  void CallInteruptCurrentSkill();
  void DropCastOfAnimation();  // before another animation starts
  void DropWaitingCast();      // before it turns to something else

  // --- Targets

  // Ranks enemies by distance from the current hero and by angle from its facing.
  struct ICompareEntity {
    static constexpr float _r1 = 2.9f, _r2 = 6.2f;         // the near and the far radius
    static constexpr float _angleMul = 0.36f;              // the cone, as a share of 180 degrees
    static int Compare(const Entity& x, const Entity& y);  // negative: x goes first
    static bool isInRound(const Entity& unit);             // close to the hero, or in front of it
  };
  Ref<Entity> Search(float maxSearchDist);  // the best enemy, or null
  bool isTargetLocked() const { return isTargetLocked_; }
  void SetTargetLocked(bool locked);
  bool isEnableAIProxy() const { return isEnableAIProxy_; }  // it goes on attacking without further commands
  void SetEnableAIProxy(bool enable);

  // --- Weapons

  enum LoadKind { kSwapWeapon = 1, kFirstWeapon = 3 };
  // Puts the servant's weapon model into its hands. Returns null if that fails, or has to wait until it is free.
  Ref<SceneObject> LoadBuild(std::shared_ptr<const ServantVO> servant, LoadKind kind);
  BuildPowerAndSharp& GetBuildPowerAndSharp();
  std::shared_ptr<const ServantVO> CurrentServant() const;  // whose weapon is in hand, or null
  WeaponType GetCurrentWeaponType() const { return currWeaponType_; }
  bool IsAllowSwapWeapon() const;
  bool IsInCommonSkill() const;
  bool IsHasNormalAtk() const;
  bool isCanDash();
  int64_t GetRandomAttack() const;  // 0 if the weapon has none
  void ChangeNormalSpeed(float rate);
  void SendChangeWeaponEvent(int64_t weaponID, int type);
  bool isEnergyRegenActived() const { return energyRegenState.isRegenActived(); }

  // Metres
  float GetCurrWpMeleeAtkRadius() const;
  float GetCurrWpMeleeAtkBestReleaseRange() const;
  float GetCurrWpMeleeAtkMaxDmgRange() const;
  float GetCurrDashAtkBestReleaseRange() const;
  bool IsInWeaponAtkRange(Ref<Entity> unit = {}) const;  // null: the current target

  // The pooled object with the lights of the weapon in hand, as a child of the hero; null if it does not load.
  Ref<SceneObject> CreateBuildEff(std::string& poolname);
  void ChangeEffParent(const std::string& poolname);  // leaves its burning lights behind to fade

  // Locks of a weapon's sharpness, in seconds. Buffs set them and the HUD counts them down.
  void ExecWeaponSharpLock(int64_t weaponID, float seconds);
  void ExecWeaponSharpUnLock(int64_t weaponID);
  float getWeaponSharpLockTime(int64_t weaponID, float elapsed);
  float getWeaponSharpLockTimeTotal(int64_t weaponID) const;

  // --- Body

  void ChangeBody(const std::string& newResPath);
  void SetIsGirlModel(bool isGirl) { isGirlBattleModel = isGirl; }
  bool GetIsGirlModel() const { return isGirlBattleModel; }
  float GetMaxHP() const;
  void ExecJump2Point(Vec3 target, Delegate<void()> finished, float seconds);
  void ExecJump2PointEnd();
  bool IsJump2Point() const { return execJumpPointData_.has_value(); }

  // --- As a unit

  UnitKind Kind() const override { return UnitKind::Hero; }
  PropertiesVO* GetProperty() override;
  int64_t GetID() const override { return -1; }
  int GetLevel() const override;
  std::vector<int64_t> GetSummonBuffIdList() const override;
  std::vector<int> GetSummonBuffLayerList() const override;
  float GetDashAbsDist() override;

  void Awake() override;
  void Start() override;
  void Update() override;
  void InitTriggers() override;
  void UpdateTargetSelection() override;
  void UpdateUnitSkillDecision() override;
  void ClearTarget() override;
  void ExecHatredChange(Ref<Entity> target, int hatred) override;  // only a taunt counts
  void ExecStandStill() override;
  void ExecAdjustPosAndDir() override;
  void ExecDashEnd() override;
  void SafeExecStunEnd() override;
  void ExecModifyPostEnd() override;
  bool ExecDeath() override;
  void onEvent(std::string_view evtName, Ref<SceneObject> raisedBy) override;
  void CallActionEnd() override;
  void CallAttackedCV() override;
  void RunOnHitCallback(const DamageEvent& event) override;

  static void Describe(engine::TypeInfo<HeroEntity>& type);

  Ref<HeroActionMngr> actMngr;     // never null
  std::shared_ptr<HeroVO> heroVO;  // never null
  Ref<Builder> currentBuild;       // the weapon model in its hands
  bool isOfflineTest = false;      // set by a template: no record, triggers, spawn buffs, health bar or death
  Ref<SceneObject> ZoneHint;       // set by a template: shown at the birth point
  bool isGirlBattleModel = true;   // it looks, and so speaks, like the main role
  int anim_state = ANIM_STATE_NULL;
  int64_t currWpServantCardID = NO_WEAPON;  // the servant whose weapon is in hand
  int64_t svCardID = NO_WEAPON;             // the servant whose weapon it starts with, as the HUD chose
  EnergyRegenStateMachine energyRegenState{*this};
  Signal<const WeaponEvent&> weaponDelegate;

 protected:
  void BindActionMngr() override;
  void InitDelegates() override;

 private:
  struct LoadBuildNext {
    std::shared_ptr<const ServantVO> vo;
    LoadKind type;
  };
  struct ExecJumpPointData {
    Vec3 startPosition, targetPosition;
    GMathBezier::BezierData bezierData;
    float time = 0, timeTotal = 0;
    Delegate<void()> finishedHD;
  };
  struct SharpLock {
    float left = 0, total = 0;
  };

  void OnPersished(const Mirel::Level::Event::UnitPerishedEvent&);
  void SendBattleAreaEnterEvent(const Mirel::Level::Event::PlayerEnterZoneEvent&);
  void SendBattleAreaOutEvent(const Mirel::Level::Event::MonsterInZoneClearEvent&);
  void ConnectToTouches();
  int64_t StartingServant() const;
  void ResetDefaultState4Player();
  void AddHeroSpawnBuffs();
  void SendBattleStateEnterEvent();
  bool CanShowPose() const;
  engine::Routine ShowWinPoseWhenFree();
  void StopAllAndEnter(CLState next);  // drops her walk, her cast, her target and the cached command
  void LogInfo() const;

  bool MustCacheCommands() const;
  bool HasDuePreCMD() const;
  void OpenTimeSlotUnlessForced();
  bool IsSkillRunning() const;
  bool IsCharging() const;
  bool IsTargetInReachWhileSliding() const;
  void MedExecStartMoveAndAttackUnit(Ref<Entity> unit);
  void ExecRun2Dir(Vec3 direction, bool isChange2Run);
  void ExecFinishRun();
  void ExecFinishMissedRun();
  void MakeUniAtkDecision(bool isAtkSameTarget);
  void ApproachTarget(float releaseRange);
  void ExecDashAttackStart();
  void ExecWeaponAttack();
  void ReleaseAttack(int64_t skillID, CLState castState);
  void StrikeWithActiveSkill();
  void CallHitCheckInAtkAniamation(bool isAnimationEnd);
  void MedExecProxyAIAfterOneHit(bool isAnimationEnd);
  void ResumeAfterInterruption();

  Ref<Entity> TakeHatredTargetOrSearch();
  void ReplaceLostTarget();
  void SearchInWindow();
  void SearchNearby();
  void TellMoverAboutTarget();

  static Ref<Builder> InstantiateBuild(const ServantVO& servant);
  bool BindBuild(Builder& build, const ServantVO& servant);
  void HoldInJump();
  void UpdateExecJumpPoint();
  void Land();

  // The cached command: a unit to attack or a point to run to
  Ref<Entity> nextTarget_;
  std::optional<Vec3> nextPos_;
  std::optional<LoadBuildNext> loadBulidNext_;

  bool isTargetLocked_ = false;
  bool isEnableAIProxy_ = false;
  bool isEnableAutoMixedAIProxy_ = true;         // commands switch the proxy on, a fruitless search switches it off
  float searchAndAttackTime_ = MAX_SEARCH_TIME;  // while positive it turns to any enemy, however far
  EntityList enemies_;                           // storage for Search

  WeaponType currWeaponType_ = WeaponType::None;
  std::unique_ptr<BuildPowerAndSharp> powerAndSharp_;
  std::unordered_map<int64_t, SharpLock> sharpLocks_;  // by weapon id
  std::optional<ExecJumpPointData> execJumpPointData_;
};

}  // namespace Tolvane
