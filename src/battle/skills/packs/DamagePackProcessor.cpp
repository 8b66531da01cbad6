#include "battle/skills/packs/DamagePackProcessor.h"

#include "audio/AudioManager.h"
#include "battle/buffs/BuffGroup.h"
#include "battle/buffs/kinds/CountingBuffs.h"
#include "battle/buffs/kinds/ModifierBuffs.h"
#include "battle/buffs/kinds/ShieldBuffs.h"
#include "battle/skills/BattleEvents.h"
#include "battle/skills/CLRMath.h"
#include "battle/skills/LoggerModual.h"
#include "battle/skills/PropertiesVO.h"
#include "battle/skills/StateVO.h"
#include "battle/skills/UnitAccess.h"
#include "battle/skills/packs/NumberCalulater.h"
#include "battle/skills/packs/PackUtil.h"
#include "battle/units/MngrData.h"
#include "battle/units/records/BattleData.h"
#include "battle/units/records/ConstTable.h"
#include "core/UtilLog.h"

namespace Tolvane {
namespace {

constexpr auto kDefences = BuffGroup::GROUP_NAME_NAGETIVE_DAMAGE_MODIFY;
constexpr float kHitStopSeconds = 0.06666667f;
constexpr float kLargestSaneDamage = 2147483648.0f;

void PlayImpactSound(const DamagePack& pack) {
  const int64_t sound = pack.cSound != 0 && pack.param.IsCrit() ? pack.cSound : pack.hitSound;
  if (sound != 0) Mirel::Core::Manager::Audio::AudioManager::PlaySound(sound);
}

// What the level of the attacker adds to the chance of each dodge buff.
float DodgeLevelTerm(const DamagePack& pack, const Entity& defender) {
  const Entity* attacker = Reach(pack.attacker);
  if (!attacker) return 0;
  const auto difference = NumberCalulater::LevelDifference(attacker->camp(), defender.GetLevel(), attacker->GetLevel());
  return difference ? ConstTable::SPHRLM(*difference) : 0;
}

template <class Event>
Event DamageEventFor(const DamagePack& pack, const NumericResult& origin, float bloodCut) {
  Event event;
  event.attacker = pack.attacker;
  event.defencer = pack.defencer;
  event.isCrit = pack.param.IsCrit();
  event.bloodCut = bloodCut;
  event.typeTag = pack.typeTag;
  event.damageTag = pack.damageTag;
  event.valueParam = pack.EventValues(origin);
  return event;
}

void ReportOverflow(const DamagePack& pack, const Entity& defender, bool hadCrit) {
  using engine::Text::Of;
  const Entity* attacker = Reach(pack.attacker);
  const std::string sum = Of(pack.result.Total());
  UtilLog::Log("SKILL:[{}]{} 对 {}造成{}点伤害{}{}", Of(engine::Time::Now()), attacker ? attacker->Owner()->Name() : "",
               defender.Owner()->Name(), sum, hadCrit ? "[暴击]" : "", pack.param.isDodge ? "[闪避]" : "");
  UtilLog::LogError("{}请联系程序，掉血数字溢出int范围", sum);
}

}  // namespace

void DamagePackProcessor::Calulate() {
  ReadCache();
  if (packs_.empty()) return;
  if (entity.isDead()) return UtilLog::Log("entity.isDead");  // of a buff or heal earlier in this pass
  pass_ = {};
  size_t unresolved = packs_.size();
  NewestFirst([&](DamagePack& pack) {  // the unit's death empties the list, and so ends the walk
    Resolve(pack);
    --unresolved;
  });
  if (unresolved > 0) return UtilLog::Log("entity.isDead");
  Logger::Info(Logger::kPack, nullptr, LoggerPackModual::FUNC_NAME_PACK_DAMAGE_END, pass_.sum);
}

void DamagePackProcessor::Clear() {
  Reset();
  cache_.clear();
}

void DamagePackProcessor::ReadCache() {
  packs_.insert(packs_.end(), cache_.begin(), cache_.end());
  cache_.clear();
}

void DamagePackProcessor::Resolve(DamagePack& pack) {
  pass_.showHit |= pack.showHit;
  pack.result.ZeroNonFinite();  // its maker may have changed it after the throw
  const NumericResult origin = pack.result;

  CheckResultBuffs(pack);
  if (CheckLifeLinkBuffs(pack)) return;
  if (!pack.param.Lands()) return Avoid(pack, origin);

  PlayImpactSound(pack);
  Defend(pack, origin);
  Suffer(pack, origin);
}

void DamagePackProcessor::Avoid(DamagePack& pack, const NumericResult& origin) {
  PackUtil::ShowDamageInfo(entity, pack, /*isImmue=*/false, /*isAbsorb=*/false);
  SendHitEvent(pack, origin);
  if (!pack.param.isHit) PlayMonsterVoice(entity, "hit");
}

void DamagePackProcessor::Defend(DamagePack& pack, const NumericResult& origin) {
  CheckModifyBuffs(pack);
  CheckSpecialModifyBuffs(pack);
  CheckImmue(pack);
  CheckLimitBuffs(pack);
  const bool isImmue = pack.result.IsZero();

  CheckDamageResistBuffs(pack);
  CheckAbsorbReduceBuffs(pack);
  CheckAbsorbBuffs(pack);
  CheckDamageTotal2Buffs(pack, origin);
  const bool isAbsorb = !isImmue && pack.result.IsZero();

  CheckImmue(pack);  // the loss of a layer runs scripts and skills, which may have changed the states
  pack.result.ZeroNonFinite();
  PackUtil::ShowDamageInfo(entity, pack, isImmue, isAbsorb);
}

void DamagePackProcessor::Suffer(DamagePack& pack, const NumericResult& origin) {
  float total = FiniteOrZero(pack.result.Total());
  if (total > 0) total = std::max(total, 1.0f);

  if (Living(pack.attacker)) {
    CheckStealLifeBuffs(pack);
    CheckBackHitBuffs(pack);
  }
  SendHitEvent(pack, origin);
  const float lost = total != 0 ? LoseHP(pack, total) : 0;
  if (pack.isTriggerDamageCounter) SendDamageEvents(pack, origin, total, lost);
  Record(pack, total);
}

float DamagePackProcessor::LoseHP(const DamagePack& pack, float total) {
  const PropertiesVO* attributes = entity.GetProperty();
  if (!attributes) return 0;
  const float before = attributes->HP;
  const float left = std::trunc(before - std::nearbyint(total));
  if (left < 0 && Living(pack.attacker)) CheckDamagetoHealBuffs(pack, -left);
  entity.SetHP(engine::RoundEven64(left), pass_.showHit);
  return before - attributes->HP;
}

void DamagePackProcessor::Record(const DamagePack& pack, float total) {
  pass_.hadCrit |= pack.param.IsCrit();
  pass_.sum += total;
  if (std::abs(pack.result.Total()) > kLargestSaneDamage) ReportOverflow(pack, entity, pass_.hadCrit);

  PackUtil::StatsDamage(pack);
  const Entity* attacker = Reach(pack.attacker);
  if (attacker && attacker->camp() == HeroCamp()) BattleData::Instance().HeroDamage += total;
  if (entity.camp() == HeroCamp()) BattleData::Instance().HeroPassiveDamage += total;
}

void DamagePackProcessor::CheckResultBuffs(DamagePack& pack) {
  for (const auto& buff : entity.buffGroup->Of<BuffDodge>(BuffGroup::GROUP_RESULT_MODIFY))
    if (CLRMath::UniformRandomValue() <= DodgeLevelTerm(pack, entity) + buff->rate) pack.param.isDodge = true;
}

void DamagePackProcessor::CheckModifyBuffs(DamagePack& pack) {
  for (const auto& buff : entity.buffGroup->Of<BuffModifyDamage>(kDefences))
    if (buff->IsValid(pack.typeTag)) DamagePack::ModifyResultByBuff(pack.result, *buff).ZeroNegative();
}

void DamagePackProcessor::CheckSpecialModifyBuffs(DamagePack& pack) {
  for (const auto& buff : entity.buffGroup->Of<BuffModifySpecialDamage>(kDefences)) {
    if (pack.param.IsCrit()) {
      pack.result.Scale(buff->absorbPersent);
      pack.result.nullBlood += buff->absorbValue;
    } else {
      pack.result = {.nullBlood = 1};
    }
  }
}

void DamagePackProcessor::CheckImmue(DamagePack& pack) {
  const StateVO& state = entity.GetState();
  if (state.isPhysicDamageImmue > 0) pack.result.physicBlood = 0;
  if (state.isMagicDamageImmue > 0) pack.result.magicBlood = 0;
  if (state.isAllImmue > 0) pack.result = {};
}

void DamagePackProcessor::CheckLimitBuffs(DamagePack& pack) {
  for (const auto& buff : entity.buffGroup->Of<BuffDamageLimit>(kDefences))
    DamagePack::LimitResultByBuff(pack.result, *buff);
}

void DamagePackProcessor::CheckDamageResistBuffs(DamagePack& pack) {
  for (const auto& buff : entity.buffGroup->Of<BuffDamageResist>(kDefences)) buff->Absorb(pack.result);
}

void DamagePackProcessor::CheckAbsorbReduceBuffs(DamagePack& pack) {
  for (const auto& buff : entity.buffGroup->Of<BuffReduceAbsorbShield>(kDefences)) buff->Absorb(pack.result);
}

void DamagePackProcessor::CheckAbsorbBuffs(DamagePack& pack) {
  for (const auto& buff : entity.buffGroup->Of<BuffDamageShield>(kDefences)) {
    buff->Absorb(pack.result);
    buff->NotifyChanged();
  }
}

void DamagePackProcessor::CheckDamageTotal2Buffs(const DamagePack& pack, const NumericResult& origin) {
  BuffDamageTotal2::CountOn(entity, DamageCounter::TYPE_DAMAGE_EVENT, pack.attacker == &entity,
                            pack.EventValues(origin));
}

void DamagePackProcessor::SendHitEvent(const DamagePack& pack, const NumericResult& origin) {
  if (!pack.isTriggerHitCounter) return;
  HitEvent event(pack.attacker, pack.param.isHit, pack.param.isDodge, pack.param.IsCrit(), pack.typeTag);
  event.defencer = pack.defencer;
  event.valueParam = pack.EventValues(origin);
  RaiseWithMaster(entity, &Entity::hitDelegate, event);
  SendTreeEvent(entity, "hit");

  if (!pack.param.Lands()) return;
  entity.PlayBeaten();
  if (pack.attacker) pack.attacker->speeds().SetStill(kHitStopSeconds);
}

void DamagePackProcessor::SendDamageEvents(const DamagePack& pack, const NumericResult& origin, float total,
                                           float lost) {
  if (total > 0) {
    RaiseWithMaster(entity, &Entity::damageDelegate, DamageEventFor<DamageEvent>(pack, origin, lost));
    SendTreeEvent(entity, "damage");
    if (pack.attacker) entity.ExecHatredChange(pack.attacker, ConstTable::Instance().TARGET_SELECT_POWER_DAMAGE);
  }
  Raise(entity, &Entity::damage2Delegate, DamageEventFor<DamageEvent2>(pack, origin, total));
}

}  // namespace Tolvane
