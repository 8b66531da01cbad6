#include "battle/buffs/kinds/WeaponBuffs.h"

#include "battle/skills/BattleEvents.h"
#include "battle/skills/CLRMath.h"
#include "battle/skills/UnitAccess.h"
#include "battle/skills/tags/CreateMobPhase.h"
#include "battle/units/hero/HeroEntity.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/MonsterVO.h"
#include "battle/units/records/ServantVO.h"

namespace Tolvane {
namespace {

HeroEntity* AsHero(Entity& unit) { return unit.IsHero() ? dynamic_cast<HeroEntity*>(&unit) : nullptr; }

}  // namespace

void BuffSharpAttribute::AfterInit(int, int) {
  HeroEntity* hero = AsHero(*entity);
  if (!hero) return;
  GiveBack();
  BuildPowerAndSharp& gauges = hero->GetBuildPowerAndSharp();
  for (const auto& [weaponID, weapon] : gauges.GetSharpvalue()) {
    const auto delta = [this, max = weapon.sharpMax](int first) {
      return max * RateArgument(first) + FloatArgument(first + 1);
    };
    changeData_[weaponID] = {.weaponID = weaponID,
                             .sharpMax = delta(4),
                             .recovery = delta(6),
                             .reduce = delta(8),
                             .attackReduce = delta(10),
                             .hitReduce = delta(12)};
  }
  gauges.ChangeSharpvalue(changeData_);
}

void BuffSharpAttribute::GiveBack() {
  if (HeroEntity* hero = AsHero(*entity)) hero->GetBuildPowerAndSharp().RecoverSharpvalue(changeData_);
  changeData_.Clear();
}

void BuffWeaponRaise::OnStart() {
  BuffEntity::OnStart();
  weaponID_ = LongArgument(1);
  currentSharp_ = Sharpness();
}

int BuffWeaponRaise::Sharpness() const {
  HeroEntity* hero = AsHero(*entity);
  return hero ? engine::Truncate(hero->GetBuildPowerAndSharp().GetWeaponSharp(weaponID_)) : 0;
}

// Unlike the common tick, it releases the tick skill only for a change, and only while the weapon is not in hand.
void BuffWeaponRaise::OnTrigger() {
  HeroEntity* hero = AsHero(*entity);
  if (!hero) return;
  SignalTick();
  const int change = TakeChange(hero->GetBuildPowerAndSharp());
  const std::shared_ptr<const ServantVO> inHand = hero->CurrentServant();
  if (change != 0 && !(inHand && inHand->weaponID() == weaponID_)) {
    valueParam.weaponSharpChangeValue = static_cast<float>(change);
    TriggerSkill(property->triggerTriggerSkillID);
  }
  Trace("[Buff:OnTrigger]");
}

// Whole hundreds, the rest being kept for later; at the maximum no more will come, so all of it.
int BuffWeaponRaise::TakeChange(const BuildPowerAndSharp& gauges) {
  const int now = Sharpness();
  int change = now - currentSharp_;
  if (now < engine::Truncate(gauges.GetWeaponSharpMax(weaponID_))) change -= change % sharpunit;
  currentSharp_ += change;
  return change;
}

void BuffWeaponRaise::OnEvent(const BaseEvent& evt) {
  BuffEntity::OnEvent(evt);
  const auto* weapon = evt.As<WeaponEvent>();
  if (weapon && weapon->type == WeaponEvent::TYPE_OFF) currentSharp_ = Sharpness();
}

void BuffWeaponRelife::_OnInterupt() {
  if (CLRMath::UniformRandomValue() > RateArgument(5) * Layers()) return;
  Entity* caster = Reach(source);
  if (!caster || !caster->GetProperty()) return;

  constexpr int kLayer = 1;
  const int64_t mobId = LongArgument(1);
  const Ref<Entity> raised =
      CreateMobPhase::CreateMob(BattleDataStore::GetMobUUID(mobId, MonsterVO::MONSTER_TYPE_COMMON, property->level),
                                mobId, caster->Owner()->Position(), HeroEntity::instance, kLayer, IntArgument(4));
  if (!raised || !raised->GetProperty()) return;

  PropertiesVO& attributes = *raised->GetProperty();
  const auto inherit = [&](PropertyValue PropertiesVO::* attribute, int first) {
    const float share = (caster->GetProperty()->*attribute).GetValue() * RateArgument(first);
    (attributes.*attribute).SetBasicValue(share + LeveledArgument(first + 1));
  };
  inherit(&PropertiesVO::BHP, 6);
  inherit(&PropertiesVO::BPATK, 9);
  inherit(&PropertiesVO::BMATK, 12);
  attributes.HP = attributes.BHP.GetValue();
}

}  // namespace Tolvane
