// The kinds that belong to the hero's weapons.
#pragma once

#include "battle/buffs/BuffEntity.h"
#include "battle/units/hero/BuildPowerAndSharp.h"

namespace Tolvane {

// Changes the maximum and the rates of the sharpness of all its unit's weapons. It skips the common start, so it has no
// life or ticks, and it acts only from the first change of its layers on.
class BuffSharpAttribute : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_SHARPCHANGE;

 private:
  void OnStart() override {}
  void AfterInit(int before, int after) override;
  void GiveBack() override;

  BuildPowerAndSharp::SharpTable changeData_;  // what it has added, by weapon
};

// Watches the sharpness of a weapon at rest, and releases its tick skill for every full hundred points of change.
class BuffWeaponRaise : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_MODIFY_SPECIAL_DAMAGE_RERAISE;
  void OnEvent(const BaseEvent& evt) override;

 private:
  static constexpr int sharpunit = 100;

  void OnStart() override;
  void OnTrigger() override;
  int Sharpness() const;
  int TakeChange(const BuildPowerAndSharp& gauges);

  int64_t weaponID_ = 0;
  int currentSharp_ = 0;  // what has been reported so far
};

// When it is interrupted, it may raise a monster for the hero, at its caster's place and with a share of its strength.
class BuffWeaponRelife : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_MODIFY_SPECIAL_DAMAGE_RELIFE;

 private:
  void _OnInterupt() override;
};

}  // namespace Tolvane
