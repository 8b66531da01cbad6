// The kinds that add up the damage that their unit deals or takes.
#pragma once

#include "battle/buffs/BuffEntity.h"

namespace Tolvane {

class DamageCounter : public BuffEntity {
 public:
  static constexpr int TYPE_ATTACK_EVENT = 1, TYPE_DAMAGE_EVENT = 2;       // category
  static constexpr int TYPE_PHYSIC = 1, TYPE_MAGIC = 2, TYPE_CONFIRM = 3;  // type
  static constexpr int TYPE_ORIGIN = 1, TYPE_FINALE = 2;                   // category2

  int category = 0;            // damage dealt or damage taken
  int type = 0;                // which amounts; true damage counts along with either of the others
  int category2 = 0;           // before or after the buffs of its side
  bool containerSelf = false;  // also counts the blows of its own unit
  float total = 0;

 protected:
  void Count(const EventValueParam& blow);
};

// Counts the damage of the events that reach its unit, and casts a skill whenever the count passes a threshold.
class BuffDamageTotal : public DamageCounter {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_TOTAL_DAMAGE;
  void OnEvent(const BaseEvent& evt) override;

  int64_t SKillID = 0;
  float Tdmg = 0;           // the threshold
  bool flushDamage = true;  // one cast for each threshold that the count covers, and the rest is kept

 private:
  void OnStart() override;
  bool Counts(const BaseEvent& evt) const;
  void releseskill();

  bool isReleasing_ = false;
};

// Only adds up: the skills that it releases read the sums from its value record.
class BuffDamageTotal2 : public DamageCounter {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYEP_TOTOL_DAMAGE2;

  // Adds a blow to the unit's counters of one side. The scan stops at the first counter of the other side, and at the
  // first one that refuses a blow of its own unit.
  static void CountOn(Entity& unit, int category, bool isOwnBlow, const EventValueParam& blow);

 private:
  void OnStart() override;
  void AppendValue(const EventValueParam& blow);
};

}  // namespace Tolvane
