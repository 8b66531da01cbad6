// One blow on its way from an attacker to a defender.
#pragma once

#include "battle/skills/packs/BasePack.h"
#include "battle/skills/packs/NumericParam.h"

namespace Tolvane {

class BuffDamageLimit;
class BuffModifyDamage;
struct EventValueParam;

struct DamagePack : BasePack {
  static constexpr PackKind kKind = PackKind::Damage;

  // Bits of `damageTag`. Those that ask for events are in `ConstantBit`; all bits reach the listeners of the events.
  static constexpr int kFromBuff = 1;
  static constexpr int kCommonAttack = 8;
  static constexpr int STEAL_LIFE_COUNTER = 256;
  static constexpr int STEAL_LIFE_LINK = 512;       // a share of a linked blow, which is not linked again
  static constexpr int OVER_DAMAGE_COUNTER = 8192;  // overkill heals the attacker

  DamagePack(Ref<Entity> attacker, Ref<Entity> defencer, int damageTag, int typeTag);
  std::shared_ptr<DamagePack> clone() const;  // without `level` and `showHit`

  // The attacker's side of the blow: applies its buffs and raises the attack event. Runs once `result` and `param` are
  // set.
  void OnInit();

  static NumericResult& ModifyResultByBuff(NumericResult& result, const BuffModifyDamage& buff);
  static NumericResult& LimitResultByBuff(NumericResult& result, const BuffDamageLimit& buff);

  // The value record of this blow's events; `origin` is the result before the buffs of the side that raises them.
  EventValueParam EventValues(const NumericResult& origin) const;
  std::string ToString() const;

  Ref<Entity> attacker;  // may be gone: a poison outlives its caster
  Ref<Entity> defencer;
  NumericResult result;
  int damageTag = 0;
  int typeTag = 0;  // the skill's; a buff applies when all bits of its own tag are in it

  // Which events and answers the blow causes, from `damageTag`
  bool isTriggerAttackCounter = false;
  bool isTriggerHitCounter = false;
  bool isTriggerDamageCounter = false;
  bool isTriggerBackHit = false;

  // What the attacker's buffs take from the blow: shares (...P) and flat amounts (...V)
  float absorbPhysicP = 0, absorbPhysicV = 0;
  float absorbMagicP = 0, absorbMagicV = 0;
  float absorbAllP = 0, absorbAllV = 0;
  bool isStealLife = false;
  float damagetohealRate = 0;  // the share of the overkill that heals the attacker

  // Presentation
  bool isCombine = false;  // its number is added to others on screen
  bool isBackhit = false;  // it is a counter-attack
  bool showHit = false;
  int64_t cSound = 0;  // played instead of `hitSound` for a critical hit
  int64_t hitSound = 0;

 private:
  void DoAttack(Entity& striker);
  void GatherHealsFromBuffs(Entity& striker);
  void SendAttackEvent(Entity& striker, const NumericResult& origin);
};

}  // namespace Tolvane
