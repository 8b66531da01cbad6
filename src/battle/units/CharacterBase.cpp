// A unit's body, step, targets, life and death. CharacterActions.cpp has its other actions, CharacterEvents.cpp its
// animation events.
#include "battle/units/CharacterBase.h"

#include <algorithm>

#include "audio/AudioManager.h"
#include "battle/fx/AniEvent.h"
#include "battle/fx/AnimatorController.h"
#include "battle/fx/EffectCreater.h"
#include "battle/fx/EffectsBander.h"
#include "battle/fx/MeshYYManager.h"
#include "battle/fx/MngrSharder.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/skills/StateVO.h"
#include "battle/units/ActionMngr.h"
#include "battle/units/GroundMath.h"
#include "battle/units/MngrData.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/StepOrder.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/ConstTable.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvMobPointSound.h"
#include "core/GUtilListener.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeInfo.h"
#include "model/GameState.h"

namespace Tolvane {
namespace {

using enum CLState;

constexpr int kAxisY = 1;
constexpr int kAxisZ = 2;
constexpr float kSecondsPerFrame = 1.0f / 30;
constexpr const char* kDeathEffect = "prefab/parts/battle/dead/dead_all";

// Parts of a unit may be added after it, so a missing one is looked for again.
template <class T>
Ref<T> Find(const engine::Component& unit, Ref<T>& cache) {
  if (!cache && unit.Owner()) cache = unit.Owner()->Get<T>();
  return cache;
}

struct Volume {
  float height;
  float radius;
};

// Puts the centre of a collider at that height.
template <class Shape>
void Raise(Shape& shape, float centerHeight) {
  shape.SetCenter(WithHeight(shape.Center(), centerHeight));
}

// Events of its animation end a spawn. Where that has none, or another has taken its place, nobody could ever strike
// the monster, nor win the fight.
void EndLostSpawn(CharacterBase& monster) {
  if (!monster.stateMngr.Is(Spawn, Wait4SpawnFinish)) return;
  if (monster.animatorController && monster.animatorController->HasEventsLeft()) return;
  if (monster.isSpawn()) {
    monster.CallSpawnImmuEnd(0);
    monster.CallSpawn();
  }
  monster.CallSpawnEnd();
}

template <class Capsule>
Volume VolumeOf(const Capsule& capsule, Vec3 scale) {
  return {(capsule.Center().y + capsule.Height() / 2) * scale.y, capsule.Radius() * scale.x};
}

std::optional<Volume> StandColliderOnOrigin(const SceneObject& object) {
  const Vec3 scale = object.LocalScale();
  if (const auto box = object.Get<engine::BoxCollider>()) {
    const Vec3 size = box->Size();
    Raise(*box, size.y / 2);
    return Volume{size.y * scale.x, (size.x + size.z) / 4 * scale.x};
  }
  if (const auto capsule = object.Get<engine::CapsuleCollider>()) {
    Raise(*capsule, std::max(capsule->Height(), capsule->Radius()) / 2);
    return VolumeOf(*capsule, scale);
  }
  if (const auto character = object.Get<engine::CharacterCollider>()) {
    Raise(*character, character->Height() / 2);
    return VolumeOf(*character, scale);
  }
  return std::nullopt;
}

void PoseCapsule(const SceneObject& object, int axis, Vec3 center) {
  const auto capsule = object.Get<engine::CapsuleCollider>();
  if (!capsule) return;
  capsule->SetAxis(axis);
  capsule->SetCenter(center);
}

}  // namespace

CharacterBase::CharacterBase() : effectMaster(std::make_unique<EffectMaster>()), state(std::make_unique<StateVO>()) {}
CharacterBase::~CharacterBase() = default;

MngrDataValue& CharacterBase::speeds() const { return *MngrData::instance().Item(Owner()); }
Ref<engine::Body> CharacterBase::body() const { return Find(*this, body_); }
Ref<engine::Collider> CharacterBase::collider() const { return Find(*this, collider_); }
Ref<engine::Animator> CharacterBase::animator() const { return Find(*this, animator_); }

// --- Geometry

Vec3 CharacterBase::feetPosition() const { return Owner()->Position(); }
Vec3 CharacterBase::centerPosition() const { return Owner()->Position() + Vec3(0, HEART_HEIGHT * height, 0); }
Vec3 CharacterBase::headTopPosition() const { return Owner()->Position() + Vec3(0, height, 0); }

Vec3 CharacterBase::upperBodyCenterPosition() const {
  return Owner()->Position() + Vec3(0, UPPER_BODY_CENTER_HEIGHT * height, 0);
}

Vec3 CharacterBase::upperBodyCenterOffset() const {
  return WithHeight(Owner()->Position(), UPPER_BODY_CENTER_HEIGHT * height);
}

bool CharacterBase::needReverse() const { return !actionMngr || actionMngr->needReverse; }

Vec3 CharacterBase::fixedForward() const {
  return engine::Normalize(Flat(needReverse() ? -Owner()->Forward() : Owner()->Forward()));
}

Vec3 CharacterBase::fixedRight() const {
  return engine::Normalize(Flat(needReverse() ? -Owner()->Right() : Owner()->Right()));
}

Vec3 CharacterBase::fixedEulerAngles() const { return Owner()->EulerAngles() + Vec3(0, needReverse() ? 180 : 0, 0); }

void CharacterBase::ResetVolume() {
  const std::optional<Volume> volume = StandColliderOnOrigin(*Owner());
  if (!volume) return;
  if (height <= 0) height = std::max(0.0f, volume->height);
  if (radius <= 0) radius = std::max(0.0f, volume->radius);
}

void CharacterBase::ResetCapsuleCollider() { PoseCapsule(*Owner(), kAxisY, {0, height / 2, 0}); }

void CharacterBase::PutOnFloor() { Owner()->SetLocalPosition(OnFloor(Owner()->LocalPosition())); }

// --- Status

bool CharacterBase::cannotChoose() const {
  return cannotChoose_ || isGhost || isDead() || stateMngr.Is(Spawn) || Entity::forUnitTest();
}

bool CharacterBase::isTargetValid() const { return currentTarget && !currentTarget->cannotChoose(); }
bool CharacterBase::isDeathImmue() const { return state->isDeathImmue != 0; }

float CharacterBase::safeZoneAbsDist() {
  if (safeZoneAbsDist_ == 0) safeZoneAbsDist_ = Mirel::GlobalVariable::Instance()._mon_rngSafeZoneAbsDist;
  return safeZoneAbsDist_;
}

void CharacterBase::ExecAbleFollower(bool able, float distance) {
  _followerAble = able;
  _followerDistance = distance;
}

bool CharacterBase::SwitchLogicState(CLState next) {
  if (stateMngr.Is(next)) return false;
  stateMngr.SetCurrLogicState(next);
  return true;
}

// --- The step

void CharacterBase::Awake() {
  animatorController = Owner()->Get<AnimatorController>();
  effectsBander = Owner()->Get<EffectsBander>();
  AniEventListener::Subscribe(Owner(), {this, &CharacterBase::onEvent});
  if (effectsBander) effectsBander->InitEvents();
  ResetVolume();
  BindActionMngr();
  PausePool::AddKey(this, _PauseType);  // last: a pause in force stops the mover too
}

void CharacterBase::Start() {
  MngrSharder::saveData(Owner());
  if (castYY) MeshYYManager::GetInstance().AddYY(Owner());
  if (canSkipSpawn || isDead()) return;  // it may have died in the step that created it
  if (animatorController) animatorController->FakeStart();
  ExecSpawn();
}

void CharacterBase::Update() {
  if (stateMngr.IsPaused()) return;
  if (IsOutOfHP()) ExecDeath();
  if (IsMonster()) EndLostSpawn(*this);
  UpdateModifiers();
  UpdateTargetSelection();
  UnitCoreUpdate();
  if (actionMngr && actionMngr->Enabled()) actionMngr->UpdateActions();
}

void CharacterBase::OnDestroy() { Remove(); }

bool CharacterBase::IsOutOfHP() {
  const PropertiesVO* property = GetProperty();
  if (!property || property->HP > 0 || _cannotDie || isDead() || IsAgent()) return false;
  const auto* hero = dynamic_cast<const HeroEntity*>(this);
  return !hero || !hero->isOfflineTest;
}

// A corpse stays where it fell.
void CharacterBase::UpdateModifiers() {
  if (!moveModifier_ && !rotationModifier_) return;
  if (speeds().speedAnimReal() <= 0) return;  // its time stands still
  const CharacterBase* hero = isDead() ? nullptr : HeroEntity::instance.Get();
  if (moveModifier_ && !moveModifier_->eventModfiy(*this, hero)) moveModifier_.reset();
  if (rotationModifier_ && !rotationModifier_->eventModfiy(*this, hero)) rotationModifier_.reset();
}

void CharacterBase::Pause() {
  if (!Alive() || beforePause_) return;
  stateMngr.SetPauseState(true);
  speeds().SetAnimPause(true);
  beforePause_ = {.colliderEnabled = collider() && collider()->Enabled(), .useGravity = body() && body()->useGravity};
  if (collider()) collider()->SetEnabled(false);
  if (body()) body()->useGravity = false;
  if (!actionMngr) return;
  actionMngr->Pause();
  actionMngr->SetEnabled(false);
}

void CharacterBase::Resume() {
  if (!Alive()) return;
  speeds().SetAnimPause(false);
  stateMngr.SetPauseState(false);
  const std::optional<PausedBody> before = std::exchange(beforePause_, std::nullopt);
  if (!before) return;
  if (collider()) collider()->SetEnabled(before->colliderEnabled);
  if (body()) body()->useGravity = before->useGravity;
  if (!actionMngr) return;
  actionMngr->SetEnabled(true);
  actionMngr->Resume();
}

// --- Targets

void CharacterBase::UnitCoreUpdate() {
  if (!stateMngr.IsAllow2TakeAnyActionNow() || activeSkill) return UpdateCharge();
  if (!isTargetValid()) return;
  UpdateTargetPositionInfo();
  UpdateUnitSkillDecision();
}

void CharacterBase::InsertCoreUpdate() {
  stateMngr.OpenCallBackEventTimeSlot();
  UnitCoreUpdate();
}

void CharacterBase::UpdateCharge() {
  if (!stateMngr.Is(CastingCharge)) _skillChargeTime = 0;
  if (_skillChargeTime <= 0) return;
  _skillChargeTime -= engine::Time::Delta();
  if (_skillChargeTime <= 0 && animatorController) animatorController->SetAnimatorState(nextAnimation_);
}

void CharacterBase::UpdateTargetPositionInfo() {
  if (!currentTarget || !actionMngr || currentTarget->Owner() != actionMngr->target) return;
  actionMngr->endPositon = ConstData::EMPTY_POSITION;
  actionMngr->endDir = actionMngr->target->Position() - actionMngr->GetFeetPosition();
  if (!IsHero()) actionMngr->rotateWhenAct = true;
}

void CharacterBase::ExecHatredChange(Ref<Entity> target, int hatred) {
  if (isDead() || !target || target->cannotChoose() || target->IsAgent() || target->camp() == camp()) return;
  if (!currentTarget || currentTarget->isDead()) hatred_ = 0;
  if (hatred <= hatred_ && hatred < ConstTable::Instance().TARGET_SELECT_POWER_PRIORITY) return;
  hatred_ = hatred;

  const bool isCasting = (stateMngr.IsInSkillTime() && !stateMngr.Is(AdjustingPosDir)) || stateMngr.Is(DrawWeapon_Hero);
  if (isCasting || !stateMngr.IsAllow2TakeAnyActionNow()) {
    _hatredTarget = target;
    return;
  }
  currentTarget = target;
  if (actionMngr) actionMngr->setTarget(target->Owner());
}

void CharacterBase::ClearTarget() {
  if (actionMngr) actionMngr->endPositon = ConstData::EMPTY_POSITION;
}

// --- Spawn

void CharacterBase::ExecSpawn() {
  if (!SwitchLogicState(Spawn)) return;
  if (collider()) collider()->SetTrigger(true);
  if (actionMngr) actionMngr->standOGAct.Spawn();
  if (IsMonster()) PlaySpawnSound();
}

void CharacterBase::PlaySpawnSound() {
  const TypeCsvMobPointSound* row = GameTables().GetMobPointSound(prefabName, "spawn");
  if (!row) return;
  const auto play = [sound = row->sound] { Mirel::Core::Manager::Audio::AudioManager::PlaySound(sound); };
  GUtilListener::calledTime(play, static_cast<float>(row->delay) * kSecondsPerFrame);
}

void CharacterBase::CallSpawnImmuEnd(float) {
  if (!stateMngr.Is(Spawn)) return;
  SwitchLogicState(Wait4SpawnFinish);
  if (collider()) collider()->SetTrigger(false);
}

void CharacterBase::CallSpawnEnd() {
  if (isDead()) return;
  isSpawnEnd_ = true;
  if (stateMngr.IsInOOC()) return UtilLog::Log("{}CallSpawnEnd时 isInOOC 放弃SpawnEnd ", Owner()->Name());
  ExecStandByAndGuard();
}

// --- Death and revival

bool CharacterBase::ExecDeath() {
  if (!Alive()) return false;
  if (actionMngr && !isDead()) actionMngr->relifeAct.isRelife = state->isDeathImmue > 0;  // a corpse keeps its fate
  return !_cannotDie;
}

void CharacterBase::ExecKillMe() {
  if (!Alive() || isDead()) return;
  state->isDeathImmue = 0;
  _cannotDie = false;
  if (PropertiesVO* property = GetProperty()) property->HP = 0;
  ExecDeath();
}

void CharacterBase::ExecDeadOnGround() {
  SwitchLogicState(DeadOnGround);
  MngrSharder::resetData(Owner());
  if (actionMngr) actionMngr->DeadOnGround(deathAnim());
  PoseCapsule(*Owner(), kAxisZ, {0, 0, IsHero() ? -height / 2 : height / 2});
  PutOnFloor();
}

bool CharacterBase::WillRevive() const { return actionMngr && actionMngr->relifeAct.isRelife; }

void CharacterBase::CallAutodestruct(Ref<SceneObject> raisedBy) {
  if (raisedBy != Owner()) return engine::Destroy(raisedBy);  // an effect announces its own end
  if (WillRevive()) return CallRelife();
  if (IsMonster() && !isDead()) return ExecKillMe();  // to count as killed; its death leads here again
  ExecColliderRemove();
  if (!IsMonster()) return Remove();
  MngrSharder::playDeath(Owner(), {this, &CharacterBase::Remove});
  EffectCreater::CreateAtTargetPosition(kDeathEffect, feetPosition() - fixedForward() * (height / 2),
                                        {effectMaster.get()});
}

void CharacterBase::CallRelife() {
  const auto* monster = dynamic_cast<const unit::MonsterEntity*>(this);
  if (WillRevive() && monster && monster->isrelife()) ExecRelifeWait();
}

void CharacterBase::ExecRelifeWait() {
  SwitchLogicState(RelifeWait);
  if (actionMngr) actionMngr->relifeAct.DoRelifeWait();
}

void CharacterBase::ExecRelife() {
  MngrSharder::resetData(Owner());
  SwitchLogicState(Relife);
  isSpawnEnd_ = false;
  if (actionMngr) actionMngr->relifeAct.DoRelife();
  SwitchLogicState(Spawn);
}

void CharacterBase::Remove() {
  if (std::exchange(isRemoveCalled_, true)) return;
  PausePool::removeKey(this);
  engine::Destroy(Owner());
}

void CharacterBase::Describe(engine::TypeInfo<CharacterBase>& type) {
  type.Order(StepOrder::kUnits);
  FIELDS(groupId, height, radius, dashDisWeaponStop, prefabName, prefabURL, _PauseType, canSkipSpawn, isGhost,
         isDecoration, castYY, isPushHelper, breakable);
}

}  // namespace Tolvane
