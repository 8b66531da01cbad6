// The hero's commands, the cache that keeps one while it is busy, and how it attacks.
#include "battle/fx/Builder.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillTPL.h"
#include "battle/units/EnergyRegenEvents.h"
#include "battle/units/MngrData.h"
#include "battle/units/hero/HeroActionMngr.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/input/InputReciver.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ServantVO.h"
#include "engine/base/Random.h"

namespace Tolvane {
namespace {

using RegenMode = EnergyRegenStateMachine::Mode;

constexpr float kDragScale = 100;      // puts the point that a drag runs to far beyond any field
constexpr float kReachMargin = 0.25f;  // a blow still lands so far beyond its best range
constexpr float kSlidingReachMargin = 0.1f;
constexpr float kDashStopShare = 0.8f;  // of the melee radius
constexpr float kDashStopAtPoint = 0.1f;

void FadeEnergyRegen() { Framework::Event::EventEngine::FireEvent(Mirel::Battle::Event::EnergyRegenFadeoutEvent()); }

float RadiusOf(const Ref<Entity>& unit) { return unit ? unit->radius : 0; }

}  // namespace

// --- Commands

bool HeroEntity::MustCacheCommands() const {
  return stateMngr.isSkipped() || stateMngr.IsInOOC() || !stateMngr.IsAllow2TakePlayerCMDNow();
}

// An open slot would also let a hero that is in the air or being carried act.
void HeroEntity::OpenTimeSlotUnlessForced() {
  if (!stateMngr.IsInOOC()) stateMngr.OpenCallBackEventTimeSlot();
}

void HeroEntity::OnTapUnit(const Ref<Entity>& unit) {
  if (unit && unit == currentTarget) ClearPreCMD();
  AdvExecStartMoveAndAtkUnit(unit);
}

void HeroEntity::AdvExecStartMoveAndAtkUnit(Ref<Entity> unit) {
  if (!unit || isDead() || unit->cannotChoose()) return;
  if (isEnableAutoMixedAIProxy_) SetEnableAIProxy(true);
  if (MustCacheCommands()) return SavePreCMD_SelectedUnit(unit);
  MedExecStartMoveAndAttackUnit(unit);
}

void HeroEntity::MedExecStartMoveAndAttackUnit(Ref<Entity> unit) {
  const bool isSameTarget = unit == currentTarget && isTargetLocked_;
  if (!isSameTarget) {
    currentTarget = unit;
    SetTargetLocked(true);
  }
  actMngr->endPositon = ConstData::EMPTY_POSITION;
  ClearPreCMD();
  if (!unit || unit->isDead()) return ExecStandStill();
  UpdateTargetPositionInfo();
  MakeUniAtkDecision(isSameTarget);
}

void HeroEntity::OnSlidingStart(Vec3 direction) {
  MngrData& settings = MngrData::instance();
  if (settings.AutoCombatMode() != MngrData::AutoCombat::None) {
    execAITreeBreak(false);
    settings.SetAutoCombatMode(MngrData::AutoCombat::None);
  }
  AdvExecRun2Dir(direction * kDragScale);
  searchAndAttackTime_ = -1;
}

void HeroEntity::AdvExecRun2Dir(Vec3 direction) {
  if (isDead() || stateMngr.IsImprisoned() || stateMngr.IsInIgnoreOtherAction()) return;
  if (stateMngr.IsAllow2TakePlayerCMDNow() && !stateMngr.IsInOOC()) {
    ExecRun2Dir(direction, true);
    DropWaitingCast();
  } else if (stateMngr.Is(CLState::RunToDir_Hero)) {
    ExecRun2Dir(direction, false);
  } else {
    nextTarget_ = {};
    nextPos_ = feetPosition() + direction;
  }
}

void HeroEntity::ExecRun2Dir(Vec3 direction, bool isChange2Run) {
  if (stateMngr.IsImprisoned()) return;
  if (isChange2Run) {
    if (stateMngr.IsInSkillTimeWithOutMoveing() && energyRegenState.currState() == RegenMode::Actived)
      FadeEnergyRegen();
    SwitchLogicState(CLState::RunToDir_Hero);
    SetTargetLocked(false);
    ClearPreCMD();
    DropCastOfAnimation();
  }
  actMngr->moveAct.DoMoveToDir(direction, isChange2Run);
}

// An order ends a blow at once. By itself that would go on until the new animation has no event left.
void HeroEntity::DropCastOfAnimation() {
  if (activeSkill && activeSkill->stage == Skill::STAGE_CHANNEL && activeSkill->property.isDriveByAnimation)
    CallInteruptCurrentSkill();
}

// It would go on waiting for the range of its own target, and block all later attacks.
void HeroEntity::DropWaitingCast() {
  if (activeSkill && activeSkill->stage == Skill::STAGE_MOVE) std::exchange(activeSkill, nullptr)->DestroyControl();
}

void HeroEntity::AdvExecFinishMove() {
  if (stateMngr.isSkipped() || stateMngr.IsInOOC()) {
    actMngr->endPositon = ConstData::EMPTY_POSITION;
    return;
  }
  if (stateMngr.Is(CLState::RunToDir_Hero)) ExecFinishRun();
}

void HeroEntity::ExecFinishRun() {
  actMngr->rotateWhenAct = false;
  ClearPreCMD();

  // The round layout has an attack button; with the others, letting go of the stick near an enemy attacks it.
  if (MngrData::instance().UIBattleSkillType() == MngrData::UIBattleSkillTypeEnum::Round) {
    SetEnableAIProxy(false);
  } else if (currentTarget && isEnableAutoMixedAIProxy_) {
    SetEnableAIProxy(true);
  }
  if (!isEnableAIProxy_ || !isTargetValid() || isTargetLocked_) return ExecStandStill();
  actMngr->endPositon = ConstData::EMPTY_POSITION;
  AdvExecAtkAuto();
}

void HeroEntity::AdvExecPressAtkBtn() {
  if (isDead()) return;
  if (!currentTarget) currentTarget = TakeHatredTargetOrSearch();
  if (InputReciverMkII::IsPlayerSliding()) {
    if (!IsTargetInReachWhileSliding()) return;
    SetTargetLocked(false);
  } else {
    nextPos_.reset();  // the pull at the stick was an earlier order
  }
  if (!AdvExecAtkAuto()) return;
  stateMngr.CloseCallBackEventTimeSlot();
  anim_state = ANIM_STATE_LOCK;
}

// During a drag the attack button strikes only what it can reach without leaving its way.
bool HeroEntity::IsTargetInReachWhileSliding() const {
  if (!currentTarget || !IsHasNormalAtk()) return false;
  if (activeSkill && activeSkill->stage >= Skill::STAGE_CHARGE) return false;
  const SkillTPL* attack = SkillTPLManager::GetInstance().GetSkillTPL(CurrentServant()->normalAttackArr.front());
  const Vec3 way = currentTarget->feetPosition() - feetPosition();
  return attack && glm::length(Vec2(way.x, way.z)) < attack->property.distanceMax - kSlidingReachMargin;
}

bool HeroEntity::AdvExecAtkAuto() {
  if (!currentTarget || isTargetLocked_) return false;
  SetTargetLocked(true);
  OpenTimeSlotUnlessForced();
  AdvExecStartMoveAndAtkUnit(currentTarget);
  return true;
}

bool HeroEntity::SearchAndStartAttack() {
  const Ref<Entity> enemy = Search(MAX_SEARCH_DIST);
  if (!enemy) return false;
  OpenTimeSlotUnlessForced();
  AdvExecStartMoveAndAtkUnit(enemy);
  return true;
}

void HeroEntity::ExecStandStill() {
  SwitchLogicState(CLState::StandStill);
  ClearTarget();
  ClearPreCMD();
  actMngr->standOGAct.Still();
}

void HeroEntity::ExecAdjustPosAndDir() {
  if (stateMngr.IsInOOC() || stateMngr.IsImprisoned()) return;
  DropCastOfAnimation();
  SwitchLogicState(CLState::AdjustingPosDir);
  actMngr->rotateWhenAct = true;
  actMngr->moveAct.DoMoveToTarget();
}

// --- The cached command

void HeroEntity::SavePreCMD_SelectedUnit(const Ref<Entity>& unit) {
  if (unit == currentTarget && isTargetLocked_) return;
  nextTarget_ = unit;
  nextPos_.reset();
}

void HeroEntity::ClearPreCMD() {
  nextTarget_ = {};
  nextPos_.reset();
}

// A weapon that was asked for before a skill must not break the skill off while it waits for its range.
bool HeroEntity::HasDuePreCMD() const {
  const bool waitsWithSkill = IsSkillRunning() && activeSkill->stage == Skill::STAGE_MOVE && !IsInCommonSkill();
  const bool missedRun = nextPos_ && !InputReciverMkII::IsPlayerSliding();
  return (loadBulidNext_ && !waitsWithSkill) || (nextTarget_ && !nextTarget_->isDead()) || missedRun;
}

void HeroEntity::TurnToNextTarget() {
  if (nextTarget_ && !nextTarget_->cannotChoose()) {
    currentTarget = nextTarget_;
    SetTargetLocked(true);
  }
  ClearPreCMD();
}

bool HeroEntity::AdvExecTryCachedPreCMD() {
  if (isDead()) return false;
  stateMngr.OpenCallBackEventTimeSlot();
  const bool hadWeapon = loadBulidNext_.has_value();
  if (hadWeapon) LoadBuild(loadBulidNext_->vo, loadBulidNext_->type);

  const Ref<Entity> unit = nextTarget_;
  const std::optional<Vec3> point = nextPos_;
  const bool attacks = unit && !unit->isDead();
  if (!attacks && !point) return hadWeapon;

  CallInteruptCurrentSkill();
  if (attacks) {
    AdvExecStartMoveAndAtkUnit(unit);
  } else {
    ExecRun2Dir(*point - feetPosition(), true);
    if (!InputReciverMkII::IsPlayerSliding()) ExecFinishMissedRun();
  }
  ClearPreCMD();
  return true;
}

// The stick was let go before the hero could run. She does what she would do after a run: fight on only if the layout
// asks for it, and with nobody far away.
void HeroEntity::ExecFinishMissedRun() {
  searchAndAttackTime_ = -1;
  SearchNearby();
  ExecFinishRun();
}

void HeroEntity::SafeExecStunEnd() {
  if (stateMngr.IsDead()) return;
  Entity::SafeExecStunEnd();
  ResumeAfterInterruption();
}

void HeroEntity::ExecModifyPostEnd() {
  if (stateMngr.IsDead()) return;
  Entity::ExecModifyPostEnd();
  ResumeAfterInterruption();
}

void HeroEntity::ResumeAfterInterruption() {
  if (AdvExecTryCachedPreCMD()) return;
  const bool attacksOn = isEnableAIProxy_ && (isTargetValid() ? AdvExecAtkAuto() : SearchAndStartAttack());
  if (!attacksOn) ExecStandStill();
}

bool HeroEntity::IsCharging() const {
  return activeSkill && activeSkill->stage == Skill::STAGE_CHARGE && _skillChargeTime > 0;
}

void HeroEntity::CallActionEnd() {
  if (isDead() || IsCharging()) return;
  if (stateMngr.Is(CLState::Forced2Ground)) ExecStandByAndGuard();  // no cast may start from the ground
  const auto cast = activeSkill;
  if (cast && cast->property.isDriveByAnimation) cast->OnEndPoint();
  if (activeSkill && activeSkill != cast) return;  // that end has cast the next one
  if (stateMngr.IsOffGround()) return;             // it has to come down first
  if (!AdvExecTryCachedPreCMD()) MedExecActionEnd();
}

void HeroEntity::MedExecActionEnd() {
  if (!IsCharging()) ExecStandByAndGuard();
}

// --- Attacking

void HeroEntity::UpdateUnitSkillDecision() {
  if (isTargetLocked_) return MakeUniAtkDecision(false);
  if (stateMngr.IsActing()) ExecStandStill();
}

// Strikes what is near, dashes at what is at dash distance, and first runs up to the rest.
void HeroEntity::MakeUniAtkDecision(bool isAtkSameTarget) {
  if (!currentTarget) return;
  if (!IsHasNormalAtk()) return actMngr->UpdateRotation(true);

  const float distance = glm::distance(currentTarget->feetPosition(), feetPosition());
  const float strikeRange = GetCurrWpMeleeAtkBestReleaseRange();
  const float dashMin = actMngr->dashMinDist;
  const float dashMax = actMngr->dashMaxDist;
  const bool canDash = isCanDash();
  const auto isAlready = [&](CLState doing) { return isAtkSameTarget && stateMngr.Is(doing); };

  if (actMngr->needsTurn) ApproachTarget(distance >= dashMin ? dashMin : strikeRange);

  if (canDash && distance > dashMax) {
    currSkillReleaseRange = dashMax;
    if (!isAlready(CLState::AdjustingPosDir)) ExecAdjustPosAndDir();
  } else if (canDash && distance >= dashMin && isRayDash()) {
    ExecDashAttackStart();
    currSkillReleaseRange = strikeRange;
  } else if (canDash && distance > dashMin) {
    ApproachTarget(strikeRange);
  } else if (!isAlready(CLState::CastingWeaponAtk)) {
    currSkillReleaseRange = strikeRange;
    ExecWeaponAttack();
  }
}

void HeroEntity::ApproachTarget(float releaseRange) {
  currSkillReleaseRange = releaseRange;
  ExecAdjustPosAndDir();
}

void HeroEntity::ExecDashAttackStart() { ReleaseAttack(CurrentServant()->dashAttack, CLState::CastingSkill); }

void HeroEntity::ExecWeaponAttack() {
  ReleaseAttack(GetRandomAttack(), CLState::CastingWeaponAtk);
  actMngr->rotateWhenAct = true;
}

void HeroEntity::ReleaseAttack(int64_t skillID, CLState castState) {
  if (skillID == 0 || !currentBuild || IsSkillRunning()) return;
  activeSkill = ReleaseSkill(skillID, castState);
  SendBattleStateEnterEvent();
}

void HeroEntity::ExecDashEnd() {
  Entity::ExecDashEnd();
  CallEndCurrentSkill();
}

bool HeroEntity::IsSkillRunning() const { return activeSkill && !activeSkill->isDestroy(); }

bool HeroEntity::IsInCommonSkill() const {
  return IsSkillRunning() && activeSkill->property.SpellType == SkillProperty::TYPE_COMMON;
}

void HeroEntity::CallEndCurrentSkill() {
  if (activeSkill) activeSkill->OnEndPoint();
  activeSkill = nullptr;
}

void HeroEntity::CallInteruptCurrentSkill() {
  if (IsSkillRunning()) activeSkill->OnInteruptPoint();
}

// --- The events of attack animations

// A blow's hit window opens with "uns" and closes with "une"; from then on the next command may cut it short. A dash
// attack strikes at "un".
void HeroEntity::onEvent(std::string_view evtName, Ref<SceneObject> raisedBy) {
  const std::string_view name = evtName.substr(0, evtName.find('#'));
  if (name == "uns") {
    StrikeWithActiveSkill();
    anim_state = ANIM_STATE_LOCK;
    stateMngr.CloseCallBackEventTimeSlot();
  } else if (name == "une") {
    StrikeWithActiveSkill();
    anim_state = ANIM_STATE_UNLOCK;
    OpenTimeSlotUnlessForced();
    CallHitCheckInAtkAniamation(false);
    if (IsInCommonSkill()) activeSkill->TriggerInterupt();
  } else if (name == "un") {
    if (!isTargetLocked_) return;
    StrikeWithActiveSkill();
    if (stateMngr.Is(CLState::CastingRushForward)) SwitchLogicState(CLState::CastingDashATkAfter);
  } else if (name == "attack_end") {
    CallEndCurrentSkill();
    CallHitCheckInAtkAniamation(true);
  } else {
    if (name == "jump_end") ExecJump2PointEnd();
    Entity::onEvent(evtName, raisedBy);
  }
}

void HeroEntity::StrikeWithActiveSkill() {
  if (activeSkill) activeSkill->OnEffectPoint();
  SendBattleStateEnterEvent();
}

void HeroEntity::CallHitCheckInAtkAniamation(bool isAnimationEnd) {
  if (isDead() || stateMngr.IsSilenced() || stateMngr.IsInMove() || stateMngr.IsStuned()) return;
  if (energyRegenState.currState() != RegenMode::Fading) FadeEnergyRegen();
  if (!AdvExecTryCachedPreCMD()) MedExecProxyAIAfterOneHit(isAnimationEnd);
}

void HeroEntity::MedExecProxyAIAfterOneHit(bool isAnimationEnd) {
  if (!isTargetLocked_) {
    CallEndCurrentSkill();
    ExecStandStill();
  } else if (!IsInWeaponAtkRange()) {
    CallEndCurrentSkill();
    MedExecStartMoveAndAttackUnit(currentTarget);
  } else if (isAnimationEnd) {
    ExecWeaponAttack();
  }
}

// --- The weapon in hand

std::shared_ptr<const ServantVO> HeroEntity::CurrentServant() const {
  return BattleDataStore::GetInstance().GetServant(currWpServantCardID);
}

bool HeroEntity::IsAllowSwapWeapon() const { return !stateMngr.IsForbidSwapWeapon(); }

bool HeroEntity::IsHasNormalAtk() const {
  const auto servant = CurrentServant();
  return servant && !servant->normalAttackArr.empty();
}

bool HeroEntity::isCanDash() {
  const auto servant = CurrentServant();
  if (!servant || servant->dashAttack <= 0) return false;
  const SkillTPL* dash = SkillTPLManager::GetInstance().GetSkillTPL(servant->dashAttack);
  return dash && dash->CheckCDValid(this);
}

int64_t HeroEntity::GetRandomAttack() const {
  if (!IsHasNormalAtk()) return 0;
  const auto servant = CurrentServant();
  return servant->normalAttackArr[engine::Random::Shared().Int(0, static_cast<int>(servant->normalAttackArr.size()))];
}

float HeroEntity::GetCurrWpMeleeAtkRadius() const {
  switch (currentBuild ? currentBuild->weaponType : WeaponType::None) {
    case WeaponType::TwoHand:
      return 1.8f;
    case WeaponType::DualWield:
      return 1.7f;
    default:
      return 1.3f;
  }
}

float HeroEntity::GetCurrWpMeleeAtkBestReleaseRange() const {
  return GetCurrWpMeleeAtkRadius() + RadiusOf(currentTarget);
}

float HeroEntity::GetCurrWpMeleeAtkMaxDmgRange() const { return GetCurrWpMeleeAtkBestReleaseRange() + kReachMargin; }

float HeroEntity::GetCurrDashAtkBestReleaseRange() const { return GetCurrWpMeleeAtkRadius() + RadiusOf(dashTarget); }

float HeroEntity::GetDashAbsDist() {
  const bool aimsAtUnit = dashTarget && !dashTarget->cannotChoose();
  const float stop = aimsAtUnit ? kDashStopShare * GetCurrWpMeleeAtkRadius() + dashTarget->radius : kDashStopAtPoint;
  if (dashTargetPos == ConstData::EMPTY_POSITION) return 0;
  return std::max(0.0f, glm::distance(feetPosition(), dashTargetPos) - stop);
}

bool HeroEntity::IsInWeaponAtkRange(Ref<Entity> unit) const {
  if (!unit) unit = currentTarget;
  if (!unit) return false;
  const float reach =
      IsSkillRunning() ? activeSkill->property.distanceMaxCast + radius : GetCurrWpMeleeAtkRadius() + kReachMargin;
  return glm::distance(unit->feetPosition(), feetPosition()) <= reach + unit->radius;
}

}  // namespace Tolvane
