// The kinds that act by themselves over time: damage, heals and link lines.
#pragma once

#include "battle/buffs/BuffEntity.h"

namespace Tolvane {

// A tick uses the caster's current numbers, or its snapshot once the caster is gone. With neither it makes no pack.
class TickingBuff : public BuffEntity {
 protected:
  const BuffSourcePropDTO* SnapshotIfCasterIsGone() const { return source ? nullptr : rootSourceVO.get(); }
};

class BuffDamage : public TickingBuff {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_DAMAGE;
  static constexpr int DAMAGE_TAG = 65;  // from a buff; raises the damage events

 private:
  void OnTrigger() override;
};

class BuffHeal : public TickingBuff {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_HEAL;

 private:
  void OnTrigger() override;
};

// Heals a share of the unit's maximum HP, either always or only in the battle state.
class BuffHeal2 : public TickingBuff {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_HEAL2;
  void OnEvent(const BaseEvent& evt) override;

 private:
  void OnTrigger() override;
  bool isbattlestate_ = false;
};

// Keeps a line drawn from its unit to every unit that carries a certain buff. The lines end with those buffs.
class BuffLifeLinkEffect : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_LIFE_LINK_EFFECT;
  void Update() override;

 private:
  void OnStart() override;
  int64_t buffID_ = 0;
  int64_t effectID_ = 0;
  std::vector<Ref<Entity>> units_;  // kept for its capacity
  bool cannotDraw_ = false;         // the effect is missing, and is not looked for in every step
};

}  // namespace Tolvane
