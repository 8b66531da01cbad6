/*
 * Resolves the packs that move a unit, turn its hatred or strip its buffs. Shifts last longest:
 * each pass takes new ones into the running list, counts them down by the frame time and joins the
 * velocities of those still running into one push. Taunts and dispels act at once, in a single
 * walk over the collected packs. In all three, a pack without a hit goes to
 * `PackUtil::ShowNonDamageInfo` instead of taking effect.
 */
#include "battle/skills/packs/ControlPacks.h"

#include "battle/buffs/BuffEntity.h"
#include "battle/buffs/BuffUtil.h"
#include "battle/levels/runtime/BattleFieldManager.h"
#include "battle/skills/LoggerModual.h"
#include "battle/skills/StateVO.h"
#include "battle/skills/packs/NumericParam.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/units/Entity.h"
#include "battle/units/records/ConstTable.h"

namespace Tolvane {
namespace {

// A NaN or infinite component makes the sum non-finite, even +inf with -inf, which gives NaN, so
// one test covers all three.
Vec3 FiniteDirection(Vec3 way) { return std::isfinite(way.x + way.y + way.z) ? way : Vec3(0); }

}  // namespace

VectorPack::VectorPack(float maxDuration, Vec3 direction, float speed, int stackType, Ref<Skill> sourceSkill)
    : BasePack(kKind),
      maxDuration(FiniteOrZero(maxDuration)),
      speed(FiniteOrZero(speed)),
      direction(FiniteDirection(direction)),
      skill(sourceSkill),
      stackType(stackType) {}

void VectorPack::Invoke(Entity& unit) {
  // `Advance` calls this in every pass. The flag lets only the first call add the states, so that
  // `InvokeEnd` can take each away once.
  if (std::exchange(isInvoke, true)) return;
  if (isStun) {
    unit.stateMngr.stateMngrOOC.addState(CLStateOOC::modfinypost);
    unit.stateMngr.stateMngrOOC.addState(CLStateOOC::stun);
  }
  if (!performance.empty()) unit.ExecJustAnimState(performance);
}

void VectorPack::InvokeEnd(Entity& unit) {
  if (std::exchange(isInvoke, false) && isStun) {
    unit.stateMngr.stateMngrOOC.subState(CLStateOOC::modfinypost);
    unit.stateMngr.stateMngrOOC.subState(CLStateOOC::stun);
  }
  if (!performance.empty()) unit.ExecJustAnimStateEnd(performance);
}

void VectorPackProcessor::Calulate() {
  // On a dead or spawning unit the shifts stand still: running ones keep their remaining time and
  // new ones wait in `packs_`.
  if ((packs_.empty() && oldPackList_.empty()) || entity.isDead() || entity.isSpawn()) return;
  CombinOldAndNewPacks();

  Vec3 velocity(0);
  for (auto pack = oldPackList_.begin(); pack != oldPackList_.end();) {
    if (Advance(**pack)) {
      // Only the speed sets the strength. Speeds 3 and 4 at right angles push at 5; equal and
      // opposite shifts cancel out, and then nothing is appended.
      velocity += engine::Normalize((*pack)->direction) * (*pack)->speed;
      ++pack;
    } else {
      pack = oldPackList_.erase(pack);
    }
  }
  if (!engine::Near(velocity, Vec3(0))) entity.AppendVector3(velocity);
}

void VectorPackProcessor::CombinOldAndNewPacks() {
  if (packs_.empty()) return;
  // The old shifts must end before the insertion, or `EndAll` would end the new ones too.
  if (!oldPackList_.empty() && oldPackList_.front()->stackType != packs_.front()->stackType) EndAll();
  oldPackList_.insert(oldPackList_.end(), packs_.rbegin(), packs_.rend());
  packs_.clear();
}

void VectorPackProcessor::EndAll() {
  // The member is emptied before the first `End`, so code called from there finds no pack that
  // could be ended twice.
  for (const auto& pack : std::exchange(oldPackList_, {})) End(*pack);
}

void VectorPackProcessor::Clear() {
  packs_.clear();
  // Dropping the running packs without ending them would leave the unit stunned and without its
  // collider.
  EndAll();
}

bool VectorPackProcessor::Advance(VectorPack& pack) {
  if (!pack.param.isHit) {
    PackUtil::ShowNonDamageInfo(pack, entity);
    return false;
  }
  // Tested in every pass, so an immunity gained midway also stops a shift that is already running.
  if (IsResisted(pack)) {
    End(pack);
    Logger::Warn(Logger::kSkill, this, "<CreateShiftPack_Interrupt>");
    if (entity.GetState().isPassiveShiftImmue > 0) PackUtil::Show({.isResist = true}, entity);
    return false;
  }
  // With 0.05 s left and frames of 0.02 s, the pack pushes in two passes and ends in the third. A
  // pack of 0 seconds starts and ends in one pass without pushing.
  pack.maxDuration -= engine::Time::Delta();
  pack.Invoke(entity);
  if (pack.maxDuration <= 0) {
    End(pack);
    return false;
  }
  ColliderRemove(pack);
  return true;
}

bool VectorPackProcessor::IsResisted(const VectorPack& pack) const {
  if (pack.stackType != VectorPack::STACK_TYPE_NAGETIVE) return false;
  const StateVO& state = entity.GetState();
  return state.isPassiveShiftImmue > 0 || (!pack.isStun && state.isNotStunPassiveShiftImmue > 0);
}

// The collider comes back on whoever turned it off.
void VectorPackProcessor::End(VectorPack& pack) {
  pack.InvokeEnd(entity);
  if (pack.isRemoveCollider) entity.ExecColliderRemoveEnd();
}

// Until the unit has been shifted in a fight, it keeps its collider.
void VectorPackProcessor::ColliderRemove(VectorPack& pack) {
  isRemoveColliderInBattleOnce_ |= Mirel::Level::BattleFieldManager::isInBattle();
  // Clearing the option also keeps `End` from bringing back a collider that this pack never
  // removed.
  if (!isRemoveColliderInBattleOnce_) pack.isRemoveCollider = false;
  if (pack.isRemoveCollider && !std::exchange(pack.invokedRemoveCollider, true)) entity.ExecColliderRemove();
}

void TauntPackProcessor::Calulate() {
  NewestFirst([this](const TauntPack& pack) {
    if (!pack.param.isHit) return PackUtil::ShowNonDamageInfo(pack, entity);
    if (pack.target) entity.ExecHatredChange(pack.target, ConstTable::Instance().TARGET_SELECT_POWER_TAUNT);
  });
}

void DispelPackProcessor::Calulate() {
  if (packs_.empty()) return;
  OldestFirst([this](const DispelPack& pack) { Dispel(pack); });
  Logger::Debug(Logger::kPack, nullptr, LoggerPackModual::FUNC_NAME_PACK_DISPEL_END);
}

void DispelPackProcessor::Dispel(const DispelPack& pack) {
  if (!pack.param.isHit) return PackUtil::ShowNonDamageInfo(pack, entity);
  int removed = 0;
  for (size_t slot = 0; slot < pack.buffIds.size(); ++slot) {
    const BuffUtil::Buff buff = pack.buffIds[slot] != 0 ? BuffUtil::GetBuff(pack.buffIds[slot], entity) : nullptr;
    if (!buff || !(pack.isForce || buff->property->IsInterruptedBy(BuffProperty::INTERUPT_DISPEL))) continue;
    if (pack.isRemove)
      buff->SubLayerNoInterup(pack.layers[slot]);
    else
      buff->SubLayer(pack.layers[slot]);
    // Counts buffs that lost their last layer, not layers. With a limit of 1, taking 2 of 3 layers
    // does not count, but emptying the next buff stops the dispel. `removed` is at least 1 when
    // compared, so a limit of 0 or less never matches.
    if (buff->layerCount() < 1 && ++removed == pack.limit) return;
  }
}

}  // namespace Tolvane
