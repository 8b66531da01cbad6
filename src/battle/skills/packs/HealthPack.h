// A heal on its way to a unit, and what resolves the heals that reached a unit in one step.
#pragma once

#include "battle/skills/packs/BasePack.h"

namespace Tolvane {

struct HealthPack : BasePack {
  static constexpr PackKind kKind = PackKind::Heal;
  static constexpr int OVER_HEAL = 1;  // a bit of `healtag`: the event reports what went beyond the maximum

  HealthPack(Ref<Entity> source, float value, int healtag, int typeTag)
      : BasePack(kKind), source(source), healValue(value), typeTag(typeTag), healtag(healtag) {}

  Ref<Entity> source;  // the healer; may be null
  float healValue;     // before the receiver's modifiers
  int typeTag;         // bits that choose those modifiers
  int healtag;
  int overhealtype = 0;
  bool isSteal = false;   // life steal, and shown as such
  bool isNoshow = false;  // without a floating number
};

class HealthPackProcessor : public PackProcessor<HealthPack> {
 public:
  using PackProcessor::PackProcessor;
  void Calulate() override;

 private:
  void Resolve(const HealthPack& pack);
  float ModifiedHeal(const HealthPack& pack) const;
  void RaiseEvent(const HealthPack& pack, float heal, float overheal);
};

}  // namespace Tolvane
