// A unit's actions: each enters a logic state and starts the matching act of the mover.
#include <algorithm>

#include "battle/fx/AnimatorController.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/Entity.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MngrData.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"

namespace Tolvane {
namespace {

using enum CLState;

constexpr float kFloorTolerance = 0.03f;  // metres

constexpr float kDashClearance = 0.2f;  // metres between the bodies at the end of a dash
constexpr float kMinDashClearance = 0.1f;

// A timed knock-up lasts between these two, of which the unit spends all but the flight lying and getting up.
constexpr float kMinKnockUpSeconds = 2.5f;
constexpr float kMaxKnockUpSeconds = 3;
constexpr float kGettingUpSeconds = 2.09f;

}  // namespace

// --- Standing and walking

void CharacterBase::ExecStandByAndGuard() {
  SwitchLogicState(StandByAndGuard);
  if (actionMngr) {
    actionMngr->standOGAct.Guard();
    actionMngr->standOGAct.ResetStandByAI();
  }
  if (IsMonster() && !isSpawnEnd_) CallSpawnEnd();
}

void CharacterBase::ExecStandStill() {
  if (stateMngr.Is(Attacked)) return UtilLog::Log("受击时 无视播放站立");
  StandStillIn(StandStill);
}

void CharacterBase::ExecFightOver() { StandStillIn(FightOver_Monster); }

void CharacterBase::StandStillIn(CLState next) {
  SwitchLogicState(next);
  ClearTarget();
  if (actionMngr) actionMngr->standOGAct.Still();
}

void CharacterBase::ExecRun2Target() {
  SwitchLogicState(Run2Target);
  if (actionMngr) actionMngr->moveAct.DoMoveToTarget();
}

void CharacterBase::ExecAdjustPosAndDir() {
  if (stateMngr.IsInOOC() || stateMngr.IsImprisoned()) return;
  SwitchLogicState(AdjustingPosDir);
  if (actionMngr) actionMngr->moveAct.DoMoveToTarget();
}

void CharacterBase::ExecMoveEnd() {
  if (stateMngr.Is(AdjustingPosDir))
    InsertCoreUpdate();
  else if (stateMngr.Is(Run2Target, RunToDir_Hero))
    ExecStandByAndGuard();
}

// --- Casting and dashing

void CharacterBase::ChargeLoopAnimation(int animation, int nextAnimation, float seconds) {
  SwitchLogicState(CastingCharge);
  if (actionMngr) actionMngr->standOGAct.ChargeSkill(animation);
  nextAnimation_ = nextAnimation;
  _skillChargeTime = seconds;
}

void CharacterBase::SafeExecBreakSkill() {
  _skillChargeTime = 0;
  if (isDead() || stateMngr.IsInOOC() || speeds().speedPause()) return;
  if (stateMngr.IsInSkillTime() || stateMngr.Is(DrawWeapon_Hero)) ExecStandByAndGuard();
}

float CharacterBase::GetDashAbsDist() {
  float stopsShort = std::max(dashDisWeaponStop, 0.0f);
  if (!dashTarget || dashTarget->cannotChoose())
    UtilLog::Log("{} dash 不瞄准点 target ", Owner()->Name());
  else
    stopsShort += dashTarget->radius + (dashDisWeaponStop > 0 ? 0 : kDashClearance + radius);
  return std::max(0.0f, glm::distance(feetPosition(), dashTargetPos) - std::max(kMinDashClearance, stopsShort));
}

void CharacterBase::ExecRushForward(float seconds, float distance) {
  SwitchLogicState(CastingRushForward);
  if (!(seconds > 0 && distance >= 0))
    return UtilLog::LogError("！！！！ 此Dash分支有误 请联系开发人员 dTime = {} dDist = {}", seconds, distance);
  if (actionMngr) actionMngr->dashAct.BeginRush(seconds, distance);
}

void CharacterBase::CallAndExecDashEnd() {
  if (stateMngr.IsInOOC()) return UtilLog::Log("{} IsInOOC giveup DashEnd", Owner()->Name());
  ExecDashEnd();
}

void CharacterBase::ExecDashEnd() {
  dashTarget = nullptr;
  dashTargetPos = ConstData::EMPTY_POSITION;
  ExecStandStill();
  if (actionMngr) actionMngr->dashAct.EndRush();
}

// --- What is done to it

void CharacterBase::ExecAttackedWhenStand() {
  if (!stateMngr.IsAllow2TakeAnyActionNow() && !stateMngr.IsInSkillTime()) return;
  SwitchLogicState(Attacked);
  if (actionMngr) actionMngr->standOGAct.Attacked();
}

void CharacterBase::ExecStuned() {
  SwitchLogicState(Forced2Stun);
  ClearTarget();
  if (actionMngr) actionMngr->stunOGAct.Do();
}

void CharacterBase::ExecModifyPost() {
  SwitchLogicState(PostPull);
  if (animatorController) animatorController->FreePlay();
  ExecJustAnimState();
  ClearTarget();
}

void CharacterBase::SafeCallImprisoned() {
  if (stateMngr.Is(AdjustingPosDir, Run2Target, RandomMove, StandByAndGuard))  // a monster wanders on its guard
    ExecStandByAndGuard();
  else if (stateMngr.Is(RunToDir_Hero))
    ExecStandStill();
}

void CharacterBase::ExecBeCatchBegin(Ref<SceneObject> catchPoint) {
  if (isDead()) return;
  SwitchLogicState(BeCatch);
  ClearTarget();
  if (actionMngr) actionMngr->beCatchAct.Do(catchPoint);
}

void CharacterBase::ExecBeCatchEnd() {
  if (Owner()->LocalPosition().y < FloorHeight() - kFloorTolerance) PutOnFloor();
  if (stateMngr.IsBeCatch() && actionMngr) actionMngr->beCatchAct.Reset();
}

void CharacterBase::ExecColliderRemove() { SetSolid(false); }
void CharacterBase::ExecColliderRemoveEnd() { SetSolid(true); }

void CharacterBase::SetSolid(bool solid) {
  isPushHelper = solid;
  if (beforePause_)
    beforePause_->colliderEnabled = solid;
  else if (collider())
    collider()->SetEnabled(solid);
}

// --- Flying

void CharacterBase::ExecKnockIntoAir(Vec3 flySpeed) { Throw(flySpeed); }

void CharacterBase::ExecKnockIntoAir(Vec3 flySpeed, float seconds) {
  UtilLog::Log("{} ExecKnockIntoAir Begin >> {} CALL TIME : {}", Owner()->Name(), seconds, engine::Time::Now());
  if (actionMngr) actionMngr->forceAct.timeFly = std::max(actionMngr->forceAct.timeFly, seconds);
  const float flight = std::clamp(seconds, kMinKnockUpSeconds, kMaxKnockUpSeconds) - kGettingUpSeconds;
  const float upwards = mathGSpeedByT(feetPosition().y, flight);
  Throw(WithHeight(flySpeed, upwards > 0 ? upwards : 0));
}

// A dead unit stays down: flying would take it out of its dead state.
void CharacterBase::Throw(Vec3 velocity) {
  if (isDead()) return;
  SwitchLogicState(Forced2Air);
  if (actionMngr) actionMngr->forceAct.KnockAndFlyIntoAir(velocity);
}

float CharacterBase::mathGSpeedByT(float height, float seconds) {
  if (seconds <= 0) return 0;
  const float gravity = std::abs(engine::Physics::Gravity().y);
  return (gravity * seconds * seconds / 2 - (height - FloorHeight())) / seconds;
}

void CharacterBase::SafeCallAndExecFallOnGround() {
  UtilLog::Log("{} ExecKnockIntoAir End >>  CALL TIME : {}", Owner()->Name(), engine::Time::Now());
  if (stateMngr.Is(DeadInAir)) return ExecDeadOnGround();
  if (!stateMngr.Is(Forced2Air)) return UtilLog::LogError("不应该走到这里 ！SafeCallAndExecFallOnGround");
  SwitchLogicState(Forced2Ground);
  if (!animator() || !actionMngr) return;
  const int pose = animator()->GetInt(AnimatorController::S_STATE);
  if (pose == AnimatorState::FLY_START || pose == AnimatorState::FLY_LOOP) actionMngr->standOGAct.StandUpFromGround();
}

void CharacterBase::eventModfinyY() {
  if (stateMngr.IsFlying() || Owner()->Position().y >= FloorHeight() - kFloorTolerance) return;
  if (body()) {
    body()->useGravity = false;
    body()->constraints = ActionMngr::kOnFloor;
  }
  PutOnFloor();
}

// --- State animations

void CharacterBase::ExecJustAnimState(const std::string& animation) {
  if (animation.empty()) return;
  stateAnimations_.push_back(animation);
  PlayStateAnimation(animation);
}

void CharacterBase::ExecJustAnimStateEnd(const std::string& animation) {
  const auto first = std::ranges::find(stateAnimations_, animation);
  if (first == stateAnimations_.end()) return;
  const bool wasOldest = first == stateAnimations_.begin();
  stateAnimations_.erase(first);
  if (wasOldest) ExecJustAnimState();
}

void CharacterBase::ExecJustAnimState() {
  if (!stateAnimations_.empty()) PlayStateAnimation(stateAnimations_.front());
}

// Not over the death animation, whose events remove the unit.
void CharacterBase::PlayStateAnimation(const std::string& animation) {
  if (!actionMngr || isDead()) return;
  actionMngr->Stop();
  actionMngr->Play(animation);
  actionMngr->SetMassState(MassState::Stand);
  actionMngr->rotateWhenAct = false;
}

}  // namespace Tolvane
