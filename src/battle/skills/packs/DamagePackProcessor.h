// The defender's side of a blow: its buffs, the loss of HP, the events and the statistics.
#pragma once

#include "battle/skills/packs/DamagePack.h"

namespace Tolvane {

class BuffATDamage;

// DamageAnswers.cpp has the packs that answer a blow.
class DamagePackProcessor : public PackProcessor<DamagePack> {
 public:
  using PackProcessor::PackProcessor;
  void Calulate() override;  // the newest pack first
  void Clear() override;

 private:
  // The list is cleared after the pass, so packs that the pass makes for its own unit wait here for the next one.
  void CachePack(std::shared_ptr<DamagePack> pack) { cache_.push_back(std::move(pack)); }
  void ReadCache();
  void Send(std::shared_ptr<DamagePack> pack);  // to its defender, which may be this unit

  void Resolve(DamagePack& pack);
  void Avoid(DamagePack& pack, const NumericResult& origin);
  void Defend(DamagePack& pack, const NumericResult& origin);
  void Suffer(DamagePack& pack, const NumericResult& origin);
  float LoseHP(const DamagePack& pack, float total);  // returns the HP actually lost
  void Record(const DamagePack& pack, float total);

  // The defender's buffs and states, in the order in which they act
  void CheckResultBuffs(DamagePack& pack);
  void CheckModifyBuffs(DamagePack& pack);
  void CheckSpecialModifyBuffs(DamagePack& pack);
  void CheckImmue(DamagePack& pack);
  void CheckLimitBuffs(DamagePack& pack);
  void CheckDamageResistBuffs(DamagePack& pack);
  void CheckAbsorbReduceBuffs(DamagePack& pack);
  void CheckAbsorbBuffs(DamagePack& pack);
  void CheckDamageTotal2Buffs(const DamagePack& pack, const NumericResult& origin);

  // The steps that answer a blow with new packs
  bool CheckLifeLinkBuffs(const DamagePack& pack);  // true if the shares replace the pack
  void CheckStealLifeBuffs(const DamagePack& pack);
  void CheckBackHitBuffs(const DamagePack& pack);
  void StrikeBack(const BuffATDamage& buff, Entity& target, float base);
  void CheckDamagetoHealBuffs(const DamagePack& pack, float overdamage);

  void SendHitEvent(const DamagePack& pack, const NumericResult& origin);
  void SendDamageEvents(const DamagePack& pack, const NumericResult& origin, float total, float lost);

  std::vector<std::shared_ptr<DamagePack>> cache_;

  struct Pass {  // what carries over from one pack of a pass to the next
    bool showHit = false;
    bool hadCrit = false;
    float sum = 0;
  } pass_;
};

}  // namespace Tolvane
