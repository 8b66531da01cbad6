// The hero's two kinds of gauge: the power of each servant and the sharpness of each weapon.
#pragma once

#include <cstdint>
#include <memory>

namespace Tolvane {

class HeroEntity;
class Skill;
struct AttackEvent;
struct DamageEvent;
struct HitEvent;
struct ServantVO;

struct PowerData {
  int64_t servantID = 0;
  float currentPower = 0;
  float prevPower = 0;                        // before the latest gain
  float ERT = 0, ERKT = 0, ERA = 0, ERI = 0;  // see ServantVO
};

struct SharpData {
  int64_t weaponID = 0, servantID = 0;
  float sharp = 0, sharpMax = 0;
  bool inUse = false;
  float recovery = 0;  // per second while resting
  float reduce = 0;    // per step in hand
  float attackReduce = 0, hitReduce = 0;
  float consumeInReduce = 0;  // when it is taken up
};

// Power fills during a fight and is spent whole on the servant's skill. A weapon wears in hand and recovers at rest.
// Nothing moves before the first ChangeWeapon. An unknown id is logged, changes nothing and reads as 0.
class BuildPowerAndSharp : public engine::Object {
 public:
  static constexpr int POWER_MAX = 1000;
  static constexpr int WEAPON_CURRNET = 1, WEAPON_NOT_CURRNET = 2, WEAPON_SPECIFIL = 3;
  static constexpr int SERVANT_CURRNET = 1, SERVANT_NOT_CURRNET = 2, SERVANT_ALL = 3, SERVANT_SPECIFIL = 4;
  static constexpr int kAmendSet = 1;  // for ModifyWeaponSharp; every other amend type adds

  enum ReleaseCheck { kCanRelease = 0, kHeroDisabled = 1, kNoTarget = -1, kPowerNotFull = -2, kNoActiveSkill = -3 };
  enum ChangeCheck { kCanChange = 0, kHeroBusy = 1, kCoolingDown = 2 };
  using SharpTable = OrderedMap<int64_t, SharpData>;  // by weapon id, in the order of the servants

  explicit BuildPowerAndSharp(HeroEntity& owner);  // with a gauge for each servant and weapon of the data store

  void OnUpdate();
  void ResetPowerAndSharp();
  void Pause() { isPaused_ = true; }
  void Resume() { isPaused_ = false; }

  // --- Power, by servant card id

  float GetServantPower(int64_t cardID) const;
  float GetServantPowerMax(int64_t cardID) const { return POWER_MAX; }
  ReleaseCheck IsCanReleaseSkill(int64_t cardID) const;
  void ReleaseSkill(int64_t cardID);  // does not check the power
  static void ShowNoTargetTip();
  void ChangeServantPower(int64_t cardID, float value);
  void ModifyServantPower(int type, float value, int64_t cardID);  // adds; type: SERVANT_...
  void LockPower() { isLockPower_ = true; }
  void UnLockPower() { isLockPower_ = false; }

  // --- Sharpness, by weapon id

  float GetWeaponSharp(int64_t weaponID) const;
  float GetWeaponSharpMax(int64_t weaponID) const;
  int GetCurrentWeaponSharp() const;
  int GetCurrentWeaponSharpMax() const;
  int GetCurrentWeaponEnterSharp() const;
  void ChangeWeaponSharp(int64_t weaponID, float value);
  void ModifyWeaponSharp(int type, int value, int64_t weaponID, int amendType);  // type: WEAPON_...
  void ResetSharpToMax(int64_t cardID);
  void LockSharp() { isLockSharp_ = true; }
  void UnLockSharp() { isLockSharp_ = false; }
  float GetGuildSharpLimitRate(int64_t cardID) const { return cardID == guildSharpServantID ? guildSharpRate : 1; }

  // A buff adds deltas to the maximum and the rates of weapons when it starts, and takes them back when it ends.
  const SharpTable& GetSharpvalue() const { return sharpData_; }
  void ChangeSharpvalue(const SharpTable& deltas) { AddSharpDeltas(deltas, 1); }
  void RecoverSharpvalue(const SharpTable& deltas) { AddSharpDeltas(deltas, -1); }

  // --- Weapon change

  static float CDWeaponTotal();  // seconds between two changes
  ChangeCheck IsCanChangeWeapon(int64_t weaponID = 0) const;
  void ChangeWeapon(int64_t cardID);  // does not check; a busy hero carries it out later
  // The two halves of a swap, called by the hero once the new model has loaded.
  void TakeOffWeapon(const ServantVO& servant);
  void LasyWithWeapon(const ServantVO& servant);

  bool isStarted = false;
  int64_t currWeaponID = 0;
  float changeWepaonCD = 0;  // seconds

  // Handicaps of guild battles, written by GuildCache. A servant id of 0 names nobody.
  float guildAllPowerRate = 1, guildServantPowerRate = 1, guildSharpRate = 1;
  int64_t guildPowerServantID = 0, guildSharpServantID = 0;

 private:
  void AddGauges(const ServantVO& servant);
  void ResetPower();
  void ResetSharp();
  const PowerData* FindServant(int64_t cardID) const;
  void CalulateERTAndERKTPower();
  void GainPowerByHit(const HitEvent& event);
  void GainPowerByDamage(const DamageEvent& event);
  void CheckRunUp();

  void UpdateSharp();
  void WearInHand(SharpData& weapon);
  void WearByAttack(const AttackEvent& event);
  void WearByHit(const HitEvent& event);
  void WearCurrentWeapon(float SharpData::* amount);
  bool IsSharpFrozen() const;
  float ReadWeapon(int64_t weaponID, float SharpData::* field) const;
  void AddSharpDeltas(const SharpTable& deltas, float sign);

  void TakeFirstWeapon(const std::shared_ptr<const ServantVO>& servant);
  void Wield(const ServantVO& servant);
  void AddWeaponAttack(const ServantVO& servant, float sign);
  void FixWeaponDashDistance(int64_t dashAttack);

  HeroEntity& hero_;
  OrderedMap<int64_t, PowerData> powerData_;  // of the servants that have an active skill
  std::shared_ptr<const Skill> runUp_;        // paid for, but its target was out of reach
  int64_t runUpServant_ = 0;
  SharpTable sharpData_;
  float currWeaponEnterSharp_ = 0;
  float lastshap_ = 0;  // of the weapon in hand after the previous step
  bool isPaused_ = false;
  bool isLockPower_ = false, isLockSharp_ = false;
};

using IBuildPowerAndSharp = BuildPowerAndSharp;

}  // namespace Tolvane
