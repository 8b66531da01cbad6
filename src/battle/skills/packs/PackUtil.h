// The one maker of packs: it rolls a pack's outcome (PackRolls.cpp), fills it and throws it at its unit. PackAgents.cpp
// puts the agents of a cast into the battle.
#pragma once

#include <array>
#include <span>
#include <string_view>

#include "battle/skills/packs/BasePack.h"
#include "battle/skills/packs/DamageInfo.h"
#include "battle/skills/packs/NumericParam.h"

namespace Tolvane {

class AgentEntity;
class Skill;
struct BufferPack;
struct BuffSourcePropDTO;
struct DamagePack;
struct DispelOrder;
struct DispelPack;
struct HealthPack;
struct TauntPack;
struct VectorPack;

struct DamageOrder {
  int type = 0;          // damage type bits
  bool isSkill = false;  // false for a buff's tick, which always hits and never crits
  bool isCommonAtk = false;
  float damageRate = 1;
  int damageTag = 0;
  int typeTag = 0;
  int packLevel = 0;
  int damage = 0;  // added as it is to the amount of each type
  bool isCombine = false;
  int64_t cSound = 0, hitSound = 0;
  bool isMustHit = false;
  bool isNotCrit = false;
  const BuffSourcePropDTO* dto = nullptr;  // replaces the attacker's numbers
};

struct HealOrder {
  bool isSkill = false;  // false: it always lands
  int packLevel = 0;
  float healRate = 1;
  int healtag = 0;
  int overhealtype = 0;
  float specialValue = 0;  // added as it is
  bool isHit = false;      // lands without a roll
  bool issteal = false;
  bool isnoshow = false;
  const BuffSourcePropDTO* buffSourceVO = nullptr;  // replaces the healer's numbers
};

struct AgentOrder {
  int maxNum = 0;  // live agents of one id; the oldest makes room. 0 is 999
  int layer = 0;
  int flashTimeMs = 0;
  std::array<int, 4> pos{};     // position type, x, y, z
  std::array<int, 2> faceto{};  // facing type, angle
};

// Each Create...Pack returns the pack that it has thrown. It returns null for a target that is missing, dead or
// spawning, and for damage or a heal whose source has neither numbers nor a snapshot. `isHit` spares a pack its roll.
struct PackUtil {
  static std::shared_ptr<DamagePack> CreateDamagePack(Ref<Entity> attacker, Ref<Entity> defencer,
                                                      const NumericParam& param, const DamageOrder& order);
  static std::shared_ptr<HealthPack> CreateHealPack(Ref<Entity> attacker, Ref<Entity> defencer,
                                                    const NumericParam& param, const HealOrder& order);
  static std::shared_ptr<BufferPack> CreateBuffPack(const std::array<int64_t, 3>& ids, const std::array<int, 3>& layers,
                                                    int level, Ref<Entity> target, Ref<Entity> source,
                                                    std::shared_ptr<const BuffSourcePropDTO> buffSourceVO,
                                                    int packLevel, bool isHit);
  static std::shared_ptr<DispelPack> CreateDispelPack(const DispelOrder& order, Ref<Entity> source, Ref<Entity> target,
                                                      int packLevel, bool isHit);
  // Makes `entity` attack `target`.
  static std::shared_ptr<TauntPack> CreateTauntPack(Ref<Entity> entity, Ref<Entity> target, int packLevel, bool isHit);
  // Also returns null for a forced shift that misses or meets an immunity.
  static std::shared_ptr<VectorPack> CreateVectorPack(Ref<Entity> target, float maxDuration, Vec3 direction,
                                                      float speed, int packLevel, int stackType, Ref<Skill> skill,
                                                      bool isHit);
  static void ThrowToTarget(Ref<Entity> unit, const std::shared_ptr<BasePack>& pack);  // drops it if the unit is dead

  // Rolls. That of a blow may use up layers of both sides' star buffs.
  static PackParam CalulateParam(Ref<Entity> attacker, Ref<Entity> defencer, const DamageOrder& order);
  static PackParam CreatePackParamByCommonSkill(int type, float missRate, float dodgeRate, float critRate);
  static PackParam CreatePackParamByNullCommonSkill(int type, float critRate);
  static PackParam CreatePackParamByNonDamageType(Ref<Entity> attacker, Entity& defencer, int packLevel, bool isHit,
                                                  const BuffSourcePropDTO* dto = nullptr);
  static PackParam CreatePackParamByBuff() { return {.isHit = true, .isDodge = false}; }

  // Each returns the rate to roll with.
  struct CritRates {
    float physical = 0, magical = 0;
  };
  static float CheckCritHighBuffs(Entity& unit, float critRate, bool isCommonAtk);
  static CritRates CheckCritStarBuffs(Entity& unit, CritRates rates, int type, int damagetag);
  static float CheckDodgeStarBuffs(Entity& unit, float missRate, float dodgeRate);

  // Agents of a cast, the last id first. Ids of 0 are skipped; if the first one is 0, nothing is made.
  static void CreateAgent(std::span<const int64_t> ids, Skill& skill, const AgentOrder& order);
  static Ref<AgentEntity> CreateSingleAgent(int64_t id, Skill& sourceSkill, const AgentOrder& order);
  static bool IsShowAgent(std::string_view motionid);  // whether the agent itself is seen, rather than its bullets

  static void StatsDamage(const DamagePack& pack);  // for the level's quests

  // Floating numbers. `Show` fills in the record's three objects.
  static void Show(DamageInfo info, Entity& target, Ref<Entity> attacker = nullptr);
  static void ShowDamageInfo(Entity& unit, const DamagePack& pack, bool isImmue, bool isAbsorb);
  static void ShowNonDamageInfo(const BasePack& pack, Entity& target);
};

}  // namespace Tolvane
