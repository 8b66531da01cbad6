#include "battle/buffs/kinds/TickingBuffs.h"

#include "battle/buffs/BuffUtil.h"
#include "battle/fx/GEffectLine.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/UnitAccess.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/units/EntityPool.h"

namespace Tolvane {

void BuffDamage::OnTrigger() {
  BuffEntity::OnTrigger();
  NumericParam terms;
  terms.BFPDmgP = RateArgument(4);
  terms.SPPAP = RateArgument(5);
  terms.SPPAV = LeveledArgument(6);
  terms.BFMDmgP = RateArgument(8);
  terms.SPMAP = RateArgument(9);
  terms.SPMAV = LeveledArgument(10);
  terms.BFCDmg = LeveledArgument(12);
  PackUtil::CreateDamagePack(source, entity, terms,
                             {.type = IntArgument(15),
                              .isCommonAtk = true,
                              .damageRate = FloatArgument(14) * Layers(),
                              .damageTag = DAMAGE_TAG,
                              .typeTag = IntArgument(16),
                              .packLevel = property->level,
                              .isCombine = IntArgument(17) == 1,
                              .dto = SnapshotIfCasterIsGone()});
}

void BuffHeal::OnTrigger() {
  BuffEntity::OnTrigger();
  NumericParam terms;
  terms.BFHealP = RateArgument(4);
  terms.BFMHP = RateArgument(5);
  terms.BFMHV = LeveledArgument(6);
  PackUtil::CreateHealPack(source, entity, terms,
                           {.packLevel = property->level,
                            .healRate = FloatArgument(8) * Layers(),
                            .healtag = IntArgument(10),
                            .isnoshow = IntArgument(9) == 1,
                            .buffSourceVO = SnapshotIfCasterIsGone()});
}

void BuffHeal2::OnEvent(const BaseEvent& evt) {
  BuffEntity::OnEvent(evt);
  if (const auto* state = evt.As<BattleStateEvent>()) isbattlestate_ = state->type == BattleStateEvent::TYPE_ENTER;
}

void BuffHeal2::OnTrigger() {
  BuffEntity::OnTrigger();
  const bool healsAlways = IntArgument(5) == 1;
  if (!healsAlways && !isbattlestate_) return;
  PackUtil::CreateHealPack(source, entity, {},
                           {.packLevel = property->level,
                            .healtag = IntArgument(7),
                            .specialValue = MaxHP(*entity) * RateArgument(4) * Layers(),
                            .isnoshow = IntArgument(6) == 1,
                            .buffSourceVO = SnapshotIfCasterIsGone()});
}

void BuffLifeLinkEffect::OnStart() {
  BuffEntity::OnStart();
  buffID_ = LongArgument(1);
  effectID_ = LongArgument(2);
}

void BuffLifeLinkEffect::Update() {
  BuffEntity::Update();
  if (isDestroy || cannotDraw_) return;
  for (const Ref<Entity>& unit : EntityPool::GetInstance().GetAllEntities(units_)) {
    const BuffUtil::Buff mark = unit && unit != entity ? BuffUtil::GetBuff(buffID_, *unit) : nullptr;
    if (!mark || mark->effectLine) continue;
    mark->effectLine = GEffectLine::show(effectID_, entity->Owner(), {unit});
    cannotDraw_ = !mark->effectLine;
  }
}

}  // namespace Tolvane
