#include "battle/skills/Skill.h"

#include <ranges>

#include "battle/fx/AnimatorController.h"
#include "battle/fx/RendererUtil.h"
#include "battle/fx/SkillTurnLightAnimGroup.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/Logger.h"
#include "battle/skills/SkillTPL.h"
#include "battle/skills/UnitAccess.h"
#include "battle/skills/script/SkillEffectTPL.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MngrData.h"
#include "battle/units/SelectorUtil.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/ServantVO.h"
#include "core/GameApp.h"
#include "core/UtilLog.h"

namespace Tolvane {
namespace {

using Mirel::Level::Battle2DUIManager;

constexpr float kRangeTolerance = 0.25f;  // metres beyond the cast distance that still count as in range
constexpr int kAnimationAfterCharge = 1;

bool IsInCombat() {
  using Mirel::Playmode::PlayModeState;
  const Mirel::Playmode::IPlayMode* mode = Mirel::Playmode::PlayModeMngr::CurrentMode();
  return mode && (mode->GetState() == PlayModeState::PreCombat || mode->GetState() == PlayModeState::CoreCombat);
}

// Where the player has aimed the skill, if it is a servant's and was aimed.
const Battle2DUIManager::Aim* PlayersAim(int64_t skillID) {
  for (const auto& [cardID, servant] : BattleDataStore::GetInstance().GetServatns()) {
    if (servant->activeSkillId == skillID) return Battle2DUIManager::GetInstance().aims.Find(servant->cardID);
  }
  return nullptr;
}

bool HasDeadUnit(const Target& target) {
  return target.HoldsUnits() && std::ranges::any_of(target.entities, [](const Ref<Entity>& unit) {
           return unit ? unit->isDead() : unit.Id() != 0;  // a destroyed unit is dead, an empty entry is not
         });
}

// Such a target has no place any more.
bool IsFirstUnitDead(const Target& target) {
  const Ref<Entity> first = target.GetSingleTarget();
  return target.HoldsUnits() && (!first || first->isDead());
}

}  // namespace

Skill::Skill(Ref<Entity> unit, std::shared_ptr<SkillTPL> tpl)
    : skillTemplate(std::move(tpl)), property(skillTemplate->property), entity(unit) {
  fileds.systemProperty = &systemProperty;
  PausePool::AddKey(this, PauseType::SkillAndButton);
}

Skill::~Skill() = default;

void Skill::Initialize(Ref<Entity> eventEntity, const EventValueParam* eventValues, Ref<ISkillEndCallBack> callback,
                       std::shared_ptr<const BuffSourcePropDTO> buffSource) {
  eventTarget = {.type = Target::TYPE_ENTITY, .entities = {eventEntity}};
  if (eventValues) valueParam = *eventValues;
  callback_ = callback;
  buffSourceVO = std::move(buffSource);
  animGroup_ = SkillTurnLightAnimGroup::GetGroup(*this);
  OnDecisionPoint();
  Update();
}

void Skill::Update() {
  if (isPaused_ || !CanAct()) return;
  const auto keepAlive = shared_from_this();
  if (isTimeCDStart) attackCD += engine::Time::Delta();
  if (!IsInCombat()) {
    UtilLog::Log("Destory skill before Or after battle");
    RemoveWarnings();
    RemoveLoadingBar();
    return DestroyControl();
  }
  if (!isStarted) return CheckReadyToStartPoint();
  if (stage == STAGE_CHANNEL) return UpdateChannel();
  if (stage == STAGE_CHARGE) return UpdateCharge();
}

// --- Decision, and the wait for range

void Skill::OnDecisionPoint() {
  releaseTarget = DoSelectReleaseTarget();
  Logger::Info(Logger::kSkill, this, "[Skill: OnDeterminPoint]", entity, *this, property.param,
               property.targetTypeNominal, property.targetArg1, property.targetArg2, property.targetArg3,
               property.targetArg4, releaseTarget.IsEmpty() ? 0 : releaseTarget.type, releaseTarget.entities.size(),
               releaseTarget.entities);
  if (!releaseTarget.IsEmpty()) return MeasureTargetDistance();
  Logger::Warn(Logger::kSkill, this, "[Skill: OnDeterminPoint_Warn]", " No release target !!!");
  Abandon();
}

Target Skill::DoSelectReleaseTarget() const {
  const ReleaseTargetParam rule{property.targetTypeNominal, property.targetArg1, property.targetArg2,
                                property.targetArg3,        property.targetArg4, property.targetArg5};
  Target target = SelectorUtil::DoSelectReleaseTarget(*entity, rule, &eventTarget);
  if (const auto* aim = PlayersAim(property.id)) {
    target.entities = {aim->target};
    target.points = {aim->position};
    if (!aim->target) target.type = Target::TYPE_POINT;
  }
  return target;
}

void Skill::CheckReadyToStartPoint() {
  if (!CanStart()) return Abandon();
  if (entity->IsAgent()) return OnStartPoint();

  float distance = CastDistance();
  Logger::Debug(Logger::kSkill, this, "[Skill: CheckDPToSP]", entity, property.distanceType, distance,
                property.distanceMaxCast, kRangeTolerance);
  if (distance <= property.distanceMaxCast + kRangeTolerance) return OnStartPoint();
  if (!property.OccupiesCaster()) return Abandon();  // a passive skill must not lead its caster off
  // Nobody is left to walk up to, or to walk.
  if (IsFirstUnitDead(releaseTarget) || HasCasterTurnedAway() || entity->isDead()) return Abandon();
  entity->ExecAdjustPosAndDir();
}

bool Skill::HasCasterTurnedAway() const {
  return property.targetTypeNominal == SelectorUtil::TYPE_TARGET_CURRENT && releaseTarget.HoldsUnits() &&
         entity->currentTarget && entity->currentTarget != releaseTarget.GetSingleTarget();
}

bool Skill::CanStart() const {
  if (releaseTarget.IsEmpty()) return false;
  if ((property.chargeInteruptTarget & SkillProperty::TARGET_INTERUPT_DEAD) && IsFirstUnitDead(releaseTarget))
    return false;
  return entity->IsAgent() || property.CanReleaseValid(*entity);
}

float Skill::CastDistance() const {
  if (property.distanceType == DISTANCE_CHECK_NULL) return 0;
  float distance = glm::distance(releaseTarget.GetTargetFeetPosition(), entity->feetPosition());
  float targetRadius = releaseTarget.HoldsUnits() ? releaseTarget.GetCapsuleRadius().value_or(entity->radius) : 0;
  if (property.distanceType == DISTANCE_CHECK_POINT_TO_FACE) return distance - targetRadius;
  if (property.distanceType == DISTANCE_CHECK_FACE_TO_FACE) return distance - (entity->radius + targetRadius);
  return distance;
}

// --- Start and charge

void Skill::OnStartPoint() {
  if (!CanAct()) return;
  const auto keepAlive = shared_from_this();
  Logger::Info(Logger::kSkill, this, "[Skill: OnStartPoint]", entity, *this);
  isStarted = true;
  if (IsHeroCommonAttack()) {
    if (HeroEntity::instance) HeroEntity::instance->anim_state = HeroEntity::ANIM_STATE_NULL;
    entity->factorArr[Entity::FACTOR_ATTACT_TIME] = 0;
  }
  targetChargeTimeFrame_ = GameApp::GetTargetFrame(property.chargeTime);
  curChargeTimeFrame_ = GameApp::curFrame();
  if (IsRedAlert()) entity->ExecFlashLoop();
  FaceToTarget(property.isFaceToTarget, true);
  TakeStance(property.chargeStart);
  if (!ConvertReleaseTarget(property.targetType1, "[Skill: OnStartPoint_Warn]",
                            "SP-POINT: No release target !!! targetType1:"))
    return;

  SendSkillEvent(SkillEvent::TYPE_SKILL_START);
  SendTreeEvent(*entity, "skill_cast");
  RunFunction(SkillPoint::Start);
  if (isDestroy()) return;

  ShowLoadingBar();
  bool showsSpecialAnimation = property.hasSepcialAnimation && MngrData::instance().IsSkillAnimShow();
  if (property.chargeTime != 0 && !showsSpecialAnimation) return BeginCharge();
  timeLine.InvokeAllLogicTimeline();
  OnReleasePoint();
}

// Returns false, and ends the cast, when no target is left.
bool Skill::ConvertReleaseTarget(int targetType, std::string_view traceTag, std::string_view warning) {
  if (SelectorUtil::ConvertReleaseTargets(releaseTarget, targetType).IsEmpty()) {
    Logger::Warn(Logger::kSkill, this, traceTag, warning, targetType);
    Abandon();
    return false;
  }
  MeasureTargetDistance();
  return true;
}

void Skill::BeginCharge() {
  // A passive skill without a pose charges beside what its caster does.
  if (CanPose() && (property.OccupiesCaster() || !property.chargeStart.empty()))
    entity->ChargeLoopAnimation(AnimatorStateConverter::StateOfAnima(property.chargeStart), kAnimationAfterCharge,
                                property.chargeTime);
  warningList_ = RendererUtil::DisplayWarningRenderer(*this);
  stage = STAGE_CHARGE;
}

// Charge and channel compare the frame of their previous update, so each ends one update after its time is up.
void Skill::UpdateCharge() {
  FaceToTarget(property.chargeCanTrun, false);
  CheckInterupt(property.chargeInteruptTarget, property.chargeInteruptSelf);
  if (isDestroy()) return;
  if (curChargeTimeFrame_ >= targetChargeTimeFrame_) {
    OnReleasePoint();
    if (IsRedAlert()) entity->ExecFlashLoopEnd();
  }
  curChargeTimeFrame_ = GameApp::curFrame();
}

// --- Release and channel

void Skill::OnReleasePoint() {
  if (!CanAct()) return;
  const auto keepAlive = shared_from_this();
  Logger::Info(Logger::kSkill, this, "[Skill: OnReleasePoint]");
  targetChannelTimeFrame_ = GameApp::GetTargetFrame(property.channelTime);
  curChannelTimeFrame_ = GameApp::curFrame();
  TakeStance(property.channelStart);
  if (!ConvertReleaseTarget(property.targetType, "[Skill: OnDeterminPoint_Warn]",
                            "RP-POINT: No release target !!! targetType:"))
    return;

  stage = STAGE_CHANNEL;
  if (property.cd > 0) skillTemplate->SetCDTime(entity, property.cd);
  PlayAnimation(property.channelStart);
  RunFunction(SkillPoint::Release);
  if (!isDestroy()) StartTimelines();
}

void Skill::StartTimelines() {
  if (property.isDriveByAnimation) return timeLine.InvokeChannelAnimationTimeline();
  timeLine.InvokeChannelLogicEffTimeline();
  timeLine.InvokeChannelLogicPerTimeline();
}

void Skill::UpdateChannel() {
  FaceToTarget(property.chennelCanTrun, false);
  CheckInterupt(property.channelInteruptTarget, property.channelInteruptSelf);
  if (isDestroy()) return;
  if (HasLostAnimation()) return BreakOff();
  timeLine.Update();
  if (isDestroy() || property.isDriveByAnimation) return;

  if (!isChannelEndInvoked_ && curChannelTimeFrame_ + CHANNEL_END_TIME_FRAME >= targetChannelTimeFrame_) {
    isChannelEndInvoked_ = true;
    PlayAnimation(property.channelEnd);
  }
  if (curChannelTimeFrame_ >= targetChannelTimeFrame_) OnEndPoint();
  curChannelTimeFrame_ = skipFrameCount + GameApp::curFrame();
}

// Its animation may be over without an event that ends the cast, or a stun, a push or a script has replaced it. The
// events of any other drive the cast on, but once they are over it would block its caster for good.
bool Skill::HasLostAnimation() const {
  if (!property.isDriveByAnimation) return false;
  const Ref<AnimatorController> animator = entity->animatorController;
  return !animator || !(animator->IsPlaying(animation_) || animator->HasEventsLeft());
}

// Only the active cast tells others about its end: to them, one whose place it has taken is over already.
void Skill::BreakOff() {
  if (entity->activeSkill.get() == this)
    OnInteruptPoint();
  else
    DestroyControl();
}

void Skill::OnEffectPoint(const SkillFuncPhase* function) {
  if (!CanAct()) return;
  Logger::Info(Logger::kSkill, this, "[Skill: OnEffectPoint]");
  if (property.isDriveByAnimation) {
    if (stage != STAGE_CHANNEL) return;  // an event of the charge's animation must not use up the first point
    function = timeLine.animationEffTimeline.GetPhase(systemProperty.effectPointIndex++);
    if (!function) return;
  }
  systemProperty.InvokeGetCurrentDistance();
  systemProperty.CopyNewToOld();
  RunGrouped(function);
}

void Skill::OnPerformancePoint(const SkillFuncPhase* function) {
  if (!CanAct()) return;
  Logger::Info(Logger::kSkill, this, "[Skill: OnPerformancePoint]");
  if (property.isDriveByAnimation) {
    if (stage != STAGE_CHANNEL) return;
    function = timeLine.animationPerTimeline.GetPhase(systemProperty.performancePointIndex++);
  }
  RunGrouped(function);
}

void Skill::OnPerformancePoint2(const SkillFuncPhase* function) {
  if (!CanAct()) return;
  Logger::Info(Logger::kSkill, this, "[Skill: OnPerformancePoint]");
  RunGrouped(function);
}

// --- End and interrupt

void Skill::OnEndPoint() {
  if (!CanAct() || stage != STAGE_CHANNEL || isEnding_) return;
  const auto keepAlive = shared_from_this();
  isEnding_ = true;
  if (IsHeroCommonAttack()) {
    isTimeCDStart = false;
    attackCD = 0;
  }
  Logger::Info(Logger::kSkill, this, "[Skill: OnEndPoint]");
  SendSkillEvent(SkillEvent::TYPE_SKILL_END);
  MeasureTargetDistance();
  RunFunction(SkillPoint::End);
  if (callback_) callback_->CallBack(entity);
  ReportToBehaviorTree(true);
  if (property.OccupiesCaster()) RemoveLoadingBar();
  DestroyControl();
}

void Skill::CheckInterupt(int interuptTargets, int interuptSelf) {
  if (entity->isDead() || IsCasterHindered(interuptSelf)) return OnInteruptPoint();
  if (!(interuptTargets & SkillProperty::TARGET_INTERUPT_DEAD) || !HasDeadUnit(releaseTarget)) return;
  // The hero finishes its swing at a dead target; its attack logic knows when to stop.
  if (!IsHeroCommonAttack()) return OnInteruptPoint();
  shouldInterupt = true;
}

bool Skill::IsCasterHindered(int interuptSelf) const {
  const CharacterStateManager& states = entity->stateMngr;
  return ((interuptSelf & SkillProperty::INTERUPT_STUN) && states.IsStuned()) ||
         ((interuptSelf & SkillProperty::INTERUPT_SILENCE) && states.IsSilenced()) ||
         ((interuptSelf & SkillProperty::INTERUPT_NO_MOVE) && states.IsImprisoned()) ||
         ((interuptSelf & SkillProperty::INTERUPT_SHIFT) && states.IsInMove());
}

void Skill::TriggerInterupt() {
  if (std::exchange(shouldInterupt, false)) OnInteruptPoint();
}

void Skill::OnInteruptPoint(std::string_view) {
  if (!CanAct() || isInterrupting_) return;
  const auto keepAlive = shared_from_this();
  isInterrupting_ = true;
  Logger::Info(Logger::kSkill, this, "[Skill: OnInteruptPoint]");
  RemoveWarnings();
  MeasureTargetDistance();
  RunFunction(SkillPoint::Interrupt);
  RemoveLoadingBar();
  DestroyControl();
  SendTreeEvent(*entity, EVENT_INTERUTPT_NAME);
  ReportToBehaviorTree(false);
  if (IsHeroCommonAttack()) ChargeRestOfAttack();
}

// What an interrupted attack would still have taken becomes its cool-down, so cancelling attacks is no faster.
void Skill::ChargeRestOfAttack() {
  auto hits = static_cast<float>(entity->factorArr[Entity::FACTOR_ATTACT_TIME]);
  float remaining = hits * property.attackTime - std::exchange(attackCD, 0);
  isTimeCDStart = false;
  if (remaining > 0) skillTemplate->SetCDTime(entity, remaining);
}

// Ends a cast that cannot go on, without its interrupt or end function.
void Skill::Abandon() {
  ReportToBehaviorTree(false);
  if (property.OccupiesCaster()) RemoveLoadingBar();
  DestroyControl();
}

void Skill::DestroyControl() {
  if (isDestroy()) return;
  const auto keepAlive = shared_from_this();
  stage = STAGE_ENDED;
  PausePool::removeKey(this);
  LightOffAnim();
  if (!isEnding_) LetGo();
  if (Reach(entity)) ReleaseCaster();
}

// The rest of the script, which would have set them down, does not run any more.
void Skill::LetGo() const {
  for (const Ref<Entity>& unit : caught) {
    if (unit) unit->ExecBeCatchEnd();
  }
}

void Skill::ReleaseCaster() {
  if (IsRedAlert()) entity->ExecFlashLoopEnd();
  if (property.OccupiesCaster() && entity->actionMngr) entity->actionMngr->rotateWhenAct = true;
  const Skill* active = entity->activeSkill.get();
  const bool isHeldByLater = active && active != this && active->HoldsCaster();
  if (HoldsCaster() && !isHeldByLater) entity->SafeExecBreakSkill();
  if (PosesCaster()) SharedObjectPool::GetInstance().RemoveSharedObjectMaster(this);
  entity->RemoveSkill(this);
}

void Skill::RemoveSkills(Entity& en) {
  if (en.skills.empty()) return;
  for (auto* list : {&en.skills, &en.skillCache}) {
    for (const std::shared_ptr<Skill>& skill : std::exchange(*list, {})) {
      skill->RemoveLoadingBar();
      skill->DestroyControl();
    }
  }
}

// --- Shared steps

void Skill::RunFunction(SkillPoint point) {
  if (!isDestroy()) skillTemplate->effectTPL().InvokeFunction(point, *this);
}

void Skill::RunGrouped(const SkillFuncPhase* function) {
  if (!function) return;
  const auto keepAlive = shared_from_this();
  MeasureTargetDistance();
  SkillEffectTPL::InvokePhase(*function, *this);
}

void Skill::MeasureTargetDistance() {
  systemProperty.selfTargetDistance = glm::distance(releaseTarget.GetTargetFeetPosition(), entity->feetPosition());
}

void Skill::FaceToTarget(bool flag, bool fast) {
  Ref<ActionMngr> mover = entity->actionMngr;
  if (mover && property.OccupiesCaster()) mover->rotateWhenAct = false;
  if (!flag || entity->isDead() || entity->speeds().speedAnimReal() <= 0) return;
  if (releaseTarget.HoldsUnits() && !releaseTarget.GetSingleTarget()) return;  // it is gone, and has no position

  Ref<SceneObject> body = entity->Owner();
  if (std::string bones = entity->GetRotateBone(); !bones.empty()) {
    Ref<SceneObject> bone = body->FindChild(bones.substr(0, bones.find('|')));
    Vec3 toTarget = Flat(releaseTarget.GetTargetFeetPosition() - body->Position());
    if (mover && bone) mover->PublicRotateTowardsBone(bone, toTarget);
    return;
  }
  Vec3 toTarget = releaseTarget.GetTargetCenterPosition() - body->Position();
  if (!fast && mover) mover->PublicRotateTowards(toTarget);
  // Models face backwards. A target right above or below, such as the caster itself, gives no heading.
  if (fast && !engine::Near(Flat(toTarget), Vec3(0))) body->SetRotation(engine::LookRotation(-Flat(toTarget)));
}

// The blow that kills a unit can still set off a skill, and some can be cast in the air. Neither may end the fall.
bool Skill::CanPose() const { return !entity->isDead() && !entity->stateMngr.IsOffGround(); }

void Skill::TakeStance(const std::string& animation) const {
  if (!animation.empty() && CanPose()) entity->SwitchLogicState(CLState::CastingSkill);
}

// The dead are left lying: their animation ends with the event that removes or revives them.
void Skill::PlayAnimation(const std::string& name) {
  if (name.empty() || entity->isDead() || !entity->animatorController) return;
  entity->animatorController->ReplayAnima(name, true);
  animation_ = name;
}

void Skill::SendSkillEvent(int type) const {
  SkillEvent event(property.id, type);
  event.typeTag = property.SpellTypeTag;
  event.source = entity;
  event.target = releaseTarget.GetSingleTarget();
  entity->skillDelegate(event);
  if (HeroEntity::instance && HeroEntity::instance != entity) HeroEntity::instance->skillDelegate(event);
}

// Frees the caster's command slot, on which its behaviour tree or automatic combat is waiting.
void Skill::ReportToBehaviorTree(bool success) const {
  if (!property.OccupiesCaster()) return;
  if (auto* slot = AITreePool::instance().Item(entity->Owner())) slot->finished(AITreeType::releaseSkill, success);
}

void Skill::ShowLoadingBar() const {
  if (property.loadingTime > 0 && property.OccupiesCaster())
    Battle2DUIManager::GetInstance().ApplyEnemySkillLoading(entity, property.loadingTime, skillTemplate->ID);
}

void Skill::RemoveWarnings() const {
  for (const Ref<BaseRenderer>& warning : warningList_ | std::views::reverse) {
    if (warning) warning->InteruptSelf();
  }
}

void Skill::RemoveLoadingBar() const { Battle2DUIManager::GetInstance().RemoveEnemySkillLoading(entity); }

bool Skill::HoldsCaster() const { return PosesCaster() || (property.OccupiesCaster() && property.chargeTime > 0); }

bool Skill::PosesCaster() const {
  return hasAnimation || !property.chargeStart.empty() || !property.channelStart.empty();
}

void Skill::LightOffAnim() {
  if (animGroup_) animGroup_->TurnOffAll();
}

bool Skill::IsHeroCommonAttack() const { return property.SpellType == SkillProperty::TYPE_COMMON && entity->IsHero(); }

std::string Skill::ToString() const {
  return fmt::format("Skill name:{}, SkillID:{}, Skill-Level:{}", property.effectTemplateID, property.id,
                     property.level);
}

}  // namespace Tolvane
