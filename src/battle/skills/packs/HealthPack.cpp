#include "battle/skills/packs/HealthPack.h"

#include <algorithm>
#include <cmath>

#include "battle/buffs/BuffGroup.h"
#include "battle/buffs/kinds/ModifierBuffs.h"
#include "battle/buffs/kinds/ShieldBuffs.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/LoggerModual.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/skills/StateVO.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleData.h"

namespace Tolvane {
namespace {

constexpr float kLeastOverheal = 1;  // no more than this is not reported

// `MHealMV` bounds the change from the pack's own heal: from below when negative, from above when positive.
float Modify(float heal, float original, const BuffModifyHeal& buff) {
  const float layers = static_cast<float>(buff.layerCount());
  const float modified = heal * (buff.HealMP * layers + 1) + buff.HealMV * layers;
  const float bound = original + buff.MHealMV * layers;
  if (buff.MHealMV > 0) return std::min(modified, bound);
  return std::max({modified, buff.MHealMV < 0 ? bound : 0, 0.0f});
}

bool IsOnHerosSide(const Ref<Entity>& healer) {
  return healer && healer->camp() == (HeroEntity::instance ? HeroEntity::instance->camp() : 0);
}

}  // namespace

void HealthPackProcessor::Calulate() {
  if (packs_.empty() || entity.GetState().isHealImmue > 0) return;
  NewestFirst([this](const HealthPack& pack) { Resolve(pack); });
  Logger::Debug(Logger::kPack, nullptr, LoggerPackModual::FUNC_NAME_PACK_HEAL_END);
}

void HealthPackProcessor::Resolve(const HealthPack& pack) {
  if (!pack.param.isHit) return PackUtil::ShowNonDamageInfo(pack, entity);
  const PropertiesVO* property = entity.GetProperty();
  if (!property) return;

  const bool isImmune = entity.GetState().isHealImmue > 0;  // an earlier pack's event may have made it so
  const float heal = isImmune ? 0 : ModifiedHeal(pack);
  auto* monster = dynamic_cast<unit::MonsterEntity*>(&entity);
  if (!isImmune && monster && monster->aiTree) monster->aiTree->SendEvent("heal");
  if (!pack.isNoshow)
    PackUtil::Show({.healValue = engine::RoundEven64(heal), .isHit = true, .isSteal = pack.isSteal}, entity,
                   pack.source);
  if (IsOnHerosSide(pack.source)) BattleData::Instance().HereHealth += heal;

  const float healed = property->HP + heal;
  const float overheal = healed - property->BHP.GetValue();
  if (heal >= 0) entity.SetHP(engine::RoundEven64(std::trunc(healed)), true);
  RaiseEvent(pack, heal, overheal);
}

float HealthPackProcessor::ModifiedHeal(const HealthPack& pack) const {
  constexpr auto kGroup = BuffGroup::GROUP_NAME_NAGETIVE_HEAL_MODIFY;
  float heal = pack.healValue;
  for (const auto& modifier : entity.buffGroup->Of<BuffModifyHeal>(kGroup)) {
    if (modifier->IsValid(pack.typeTag)) heal = Modify(heal, pack.healValue, *modifier);
  }
  for (const auto& shield : entity.buffGroup->Of<BuffHealShield>(kGroup))
    heal = std::max(heal - shield->healAbsorb, 0.0f);
  return std::isfinite(heal) ? heal : 0;
}

void HealthPackProcessor::RaiseEvent(const HealthPack& pack, float heal, float overheal) {
  HealEvent event(pack.source, pack.typeTag);
  event.bloodCut = heal;
  event.defencer = &entity;
  if (overheal > kLeastOverheal && (pack.healtag & HealthPack::OVER_HEAL)) {
    event.overHeal = overheal;
    event.overhealtype = pack.overhealtype;
    event.valueParam.overheal = overheal;
    event.valueParam.overhealtype = static_cast<float>(pack.overhealtype);
  }
  entity.healthDelegate(event);
}

}  // namespace Tolvane
