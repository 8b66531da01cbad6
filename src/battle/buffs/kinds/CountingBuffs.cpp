#include "battle/buffs/kinds/CountingBuffs.h"

#include "battle/buffs/BuffGroup.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/UnitAccess.h"

namespace Tolvane {

void DamageCounter::Count(const EventValueParam& blow) {
  if (category2 != TYPE_ORIGIN && category2 != TYPE_FINALE) return;
  const bool origin = category2 == TYPE_ORIGIN;
  if (type & TYPE_PHYSIC) total += origin ? blow.physicDamageOrigin : blow.physicDamage;
  if (type & TYPE_MAGIC) total += origin ? blow.magicDamageOrigin : blow.magicDamage;
  if (type & TYPE_CONFIRM) total += origin ? blow.solidDamageOrigin : blow.solidDamage;
}

void BuffDamageTotal::OnStart() {
  BuffEntity::OnStart();
  SKillID = LongArgument(1);
  category = IntArgument(4);
  type = IntArgument(5);
  Tdmg = AttributeOf(entity, IntArgument(6)) * RateArgument(7) + LeveledArgument(8);
  containerSelf = IntArgument(10) == 1;
  flushDamage = IntArgument(11) == 1;
  category2 = IntArgument(12);
}

void BuffDamageTotal::OnEvent(const BaseEvent& evt) {
  BuffEntity::OnEvent(evt);
  if (!Counts(evt)) return;
  Count(evt.valueParam);
  if (total > Tdmg) releseskill();
}

bool BuffDamageTotal::Counts(const BaseEvent& evt) const {
  if (const auto* attack = evt.As<AttackEvent>())
    return category == TYPE_ATTACK_EVENT && (containerSelf || attack->source != entity);
  if (const auto* damage = evt.As<DamageEvent2>())
    return category == TYPE_DAMAGE_EVENT && (containerSelf || damage->attacker != entity);
  return false;
}

// The blows of the casts are counted as well, but they release nothing before the next event.
void BuffDamageTotal::releseskill() {
  constexpr float kMostCastsForAnEvent = 100;
  if (isReleasing_) return;
  const bool keepsRest = flushDamage && Tdmg > 0;
  const float casts = keepsRest ? std::min(std::ceil(total / Tdmg) - 1, kMostCastsForAnEvent) : 1;
  total = keepsRest ? total - casts * Tdmg : 0;

  isReleasing_ = true;
  for (int left = engine::Truncate(casts); left > 0; --left) entity->ReleaseSkill(SKillID);
  isReleasing_ = false;
}

void BuffDamageTotal2::OnStart() {
  BuffEntity::OnStart();
  category = IntArgument(4);
  type = IntArgument(5);
  containerSelf = IntArgument(6) == 1;
  category2 = IntArgument(7);
}

void BuffDamageTotal2::CountOn(Entity& unit, int category, bool isOwnBlow, const EventValueParam& blow) {
  const BuffGroup::Name group = category == TYPE_ATTACK_EVENT ? BuffGroup::GROUP_NAME_POSITIVE_DAMAGE_MODIFY
                                                              : BuffGroup::GROUP_NAME_NAGETIVE_DAMAGE_MODIFY;
  for (const auto& counter : unit.buffGroup->Of<BuffDamageTotal2>(group)) {
    if (counter->category != category || (isOwnBlow && !counter->containerSelf)) return;
    counter->Count(blow);
    counter->AppendValue(blow);
  }
}

void BuffDamageTotal2::AppendValue(const EventValueParam& blow) {
  valueParam.physicDamage += blow.physicDamage;
  valueParam.magicDamage += blow.magicDamage;
  valueParam.solidDamage += blow.solidDamage;
  valueParam.physicDamageOrigin += blow.physicDamageOrigin;
  valueParam.magicDamageOrigin += blow.magicDamageOrigin;
  valueParam.solidDamageOrigin += blow.solidDamageOrigin;
}

}  // namespace Tolvane
