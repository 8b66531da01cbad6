// The table from a buff's kind number to its class.
#include "battle/buffs/BuffUtil.h"
#include "battle/buffs/kinds/AttributeBuffs.h"
#include "battle/buffs/kinds/CountingBuffs.h"
#include "battle/buffs/kinds/ModifierBuffs.h"
#include "battle/buffs/kinds/ShieldBuffs.h"
#include "battle/buffs/kinds/StateBuffs.h"
#include "battle/buffs/kinds/TickingBuffs.h"
#include "battle/buffs/kinds/WeaponBuffs.h"

namespace Tolvane {
namespace {

struct Kind {
  int type;
  BuffEntity* (*make)();
};

template <class T>
constexpr Kind kKind = {T::kType, []() -> BuffEntity* { return new T; }};

constexpr Kind kKinds[] = {
    kKind<BuffDamage>,
    kKind<BuffHeal>,
    kKind<BuffAttribute>,
    kKind<BuffState>,
    kKind<BuffATDamage>,
    kKind<BuffLifeSteal>,
    kKind<BuffModifyDamage>,
    kKind<BuffModifyHeal>,
    kKind<BuffDamageShield>,
    kKind<BuffHealShield>,
    kKind<BuffSpeedChangeMove>,
    kKind<BuffSpeedChangeAttack>,
    kKind<BuffSpeedPause>,
    kKind<BuffCritStar>,
    kKind<BuffDamageTotal>,
    kKind<BuffCritHigh>,
    kKind<BuffModifyAtkInterval>,
    kKind<BuffLifeLink>,
    kKind<BuffReduceAbsorbShield>,
    kKind<BuffAbsorbProperty>,
    kKind<BuffDamageResist>,
    kKind<BuffDamageTotal2>,
    kKind<BuffDodge>,
    kKind<BuffDamageLimit>,
    kKind<BuffHeal2>,
    kKind<BuffSharpAttribute>,
    kKind<BuffDodgeStar>,
    kKind<BuffDamageToHeal>,
    kKind<BuffModifySpecialDamage>,
    kKind<BuffWeaponRaise>,
    kKind<BuffWeaponRelife>,
    kKind<BuffLifeLinkEffect>,
    kKind<BuffMark>,
};

}  // namespace

BuffUtil::Buff BuffUtil::GetBuffByType(int type) {
  const auto kind = std::ranges::find(kKinds, type, &Kind::type);
  return kind != std::end(kKinds) ? Buff(kind->make()) : nullptr;
}

}  // namespace Tolvane
