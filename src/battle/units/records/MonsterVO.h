// The records of monsters.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "battle/skills/PropertiesVO.h"

namespace Tolvane {

struct SkillProperty;

// What the monsters of one type share. An id of 0 is an empty slot.
struct MonsterType {
  static constexpr int SKILL_COUNT = 10, BUFF_COUNT = 2, TRIGGER_COUNT = 5;

  int64_t ID = 0;
  std::array<int64_t, SKILL_COUNT> skillIDs{};
  std::array<int64_t, BUFF_COUNT> buffIDs{};
  std::array<int, BUFF_COUNT> buffLayer{};
  std::array<int64_t, TRIGGER_COUNT> triggerIDs{};
  int64_t behaviorTreeId = 0;
  float first_attack_interval_lower = 0, first_attack_interval_upper = 0;
  float attack_interval_lower = 0, attack_interval_upper = 0;
};

// One monster of one type at one level. Each unit has its own copy (BattleDataStore::GetMonsterByID).
struct MonsterVO {
  static constexpr int MONSTER_KIND_SERVANT = 1, MONSTER_KIND_ELITE = 2, MONSTER_KIND_COMMON = 3;  // mob_kind
  static constexpr int MONSTER_TYPE_COMMON = 1, MONSTER_TYPE_ELITE = 2, MONSTER_TYPE_BOSS = 3;     // monsterType
  static constexpr int FACTOR_COUNT = 10;

  void SetFollow(bool follow, float distance) {
    isFollowMaster = follow;
    followDistance = distance;
  }
  std::vector<const SkillProperty*> GetSkillProperties() const;  // of the skills that have a template, last id first
  std::string PoolKey() const;                                   // "id-type", the name of its behaviour-tree pool

  std::string uuid;  // "id-type-level"
  int64_t ID = 0;
  int level = 0;
  int monsterType = 0;
  int mob_kind = 0;
  std::string model;
  PropertiesVO property;

  bool beSelected = false;
  bool isNative = false;  // belongs to the level: its wave waits for it, and it survives its summoner
  int ajustType = 0;      // how a blocked spawn position is corrected
  bool isFollowMaster = false;
  float followDistance = 0;  // metres

  int typeFreeAI = 0;
  int64_t behaviorTreeID = 0;                                              // of its row of tree arguments
  float first_attack_interval_lower = 0, first_attack_interval_upper = 0;  // as the server sent them, not scaled
  float attack_interval_lower = 0, attack_interval_upper = 0;

  std::vector<int64_t> skillIds, buffIds, triggers;  // from its MonsterType
  std::vector<int64_t> spawnBuffs, spawnTriggers;

  // Whom it can summon and how many; only the stored record has these.
  int64_t SummonMob1 = 0, SummonMob2 = 0, SummonMob3 = 0;
  int SummonNum1 = 0, SummonNum2 = 0, SummonNum3 = 0;

  // The server's messages fill none of the following.
  std::vector<int> factor;
  std::vector<int64_t> summonBuffList;
  std::vector<int> summonBuffListLayer;
};

}  // namespace Tolvane
