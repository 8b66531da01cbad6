#include "battle/buffs/kinds/StateBuffs.h"

#include "battle/buffs/BuffUtil.h"
#include "battle/skills/StateVO.h"
#include "battle/skills/UnitAccess.h"
#include "battle/units/MngrData.h"
#include "battle/units/hero/HeroEntity.h"

namespace Tolvane {
namespace {

constexpr float kKnockUpPush = 3;

// Returns whether the hold was placed.
bool PlaceHold(BuffEntity& buff, CLStateOOC hold, int immunity, BuffProperty::Text text) {
  if (immunity != 0) return false;
  buff.entity->stateMngr.stateMngrOOC.addState(hold);
  BuffUtil::ShowBuffInfo(text, *buff.entity, buff.source);
  return true;
}

void LiftHold(Entity& unit, CLStateOOC hold, bool& isPlaced) {
  if (std::exchange(isPlaced, false)) unit.stateMngr.stateMngrOOC.subState(hold);
}

}  // namespace

// The tags come first: a buff that grants an immunity is itself subject to it.
void BuffState::OnStart() {
  BuffEntity::OnStart();
  stunType = IntArgument(4);
  slienceType = IntArgument(5);
  noMoveType = IntArgument(6);
  otherState = IntArgument(7);
  SwitchTags(true);

  const StateVO& state = entity->GetState();
  if (stunType != 0) AddStun();
  if (slienceType != 0)
    isAddSlience_ = PlaceHold(*this, CLStateOOC::silence, state.isSilenceImmue, BuffProperty::BUFF_TEXT_SILENCE);
  if (noMoveType != 0)
    isAddNoMove_ = PlaceHold(*this, CLStateOOC::imprisoned, state.isNoMoveImmue, BuffProperty::BUFF_TEXT_NOMOVE);
}

void BuffState::AddStun() {
  const int immunity = entity->GetState().isStunImmue;
  if (stunType == TYPE_STUN_TIME && immunity == 0) entity->speeds().SetSpeedPause(true);
  isAddStun_ = PlaceHold(*this, CLStateOOC::stun, immunity, BuffProperty::BUFF_TEXT_STUN);
  if (stunType == TYPE_STUN_FLY) HitFly();  // even an immune unit
}

// Away from the caster, or backwards without one, for as long as the buff lasts.
void BuffState::HitFly() {
  if (!entity || entity->isDead()) return;
  const Entity* caster = Reach(source);
  const Vec3 away =
      caster ? engine::Normalize(entity->Owner()->Position() - caster->Owner()->Position()) : -entity->fixedForward();
  if (property->HasTimeLimit())
    entity->ExecKnockIntoAir(away * kKnockUpPush, property->maxDuration);
  else
    entity->ExecKnockIntoAir(away * kKnockUpPush);  // no speed keeps a unit up for ever
}

std::shared_ptr<BuffEntity> BuffState::OverLying(int layerCount, const Snapshot& snapshot) {
  std::shared_ptr<BuffEntity> result = BuffEntity::OverLying(layerCount, snapshot);
  if (stunType == TYPE_STUN_FLY) HitFly();
  return result;
}

void BuffState::RemoveNoMove() {
  const StateVO& state = entity->GetState();
  if (state.isNoMoveImmue != 0 && state.isNoMove != 0) LiftHold(*entity, CLStateOOC::imprisoned, isAddNoMove_);
}

void BuffState::GiveBack() {
  if (isAddStun_ && stunType == TYPE_STUN_TIME) entity->speeds().SetSpeedPause(false);
  LiftHold(*entity, CLStateOOC::stun, isAddStun_);
  LiftHold(*entity, CLStateOOC::silence, isAddSlience_);
  LiftHold(*entity, CLStateOOC::imprisoned, isAddNoMove_);
  SwitchTags(false);
}

void BuffState::SwitchTags(bool on) {
  StateVO& state = entity->GetState();
  for (int tag = 1; tag <= TAG_LOCK_SHARP; tag <<= 1)
    if ((otherState & tag) && tag != TAG_DEATH_IMMUE)
      state.ChangeStateTag(tag, on ? StateVO::TYPE_ADD : StateVO::TYPE_SUB);
  if (otherState & TAG_DEATH_IMMUE) {
    state.isDeathImmue = on;
    entity->factorArr[Entity::FACTOR_DEATH_IMMUE] = on ? engine::Truncate(LeveledArgument(8)) : 0;
  }
  if (otherState & TAG_LOCK_SHARP) SwitchSharpLock(on);
}

// The HUD counts the lock down by itself, so it is renewed together with the buff.
void BuffState::ResetAndOverlay() {
  HeroEntity* hero = HeroEntity::instance.Get();
  if (hero && (otherState & TAG_LOCK_SHARP)) hero->ExecWeaponSharpLock(lockweaponid_, property->maxDuration);
}

void BuffState::SwitchSharpLock(bool on) {
  HeroEntity* hero = HeroEntity::instance.Get();
  if (!hero) return;
  if (!on) return hero->ExecWeaponSharpUnLock(lockweaponid_);
  lockweaponid_ = hero->currWpServantCardID;
  hero->ExecWeaponSharpLock(lockweaponid_, property->maxDuration);
}

}  // namespace Tolvane
