// The record of the player's hero in the current battle.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "battle/skills/PropertiesVO.h"

namespace Tolvane {

struct SkillVO;
struct TriggerVO;

struct HeroVO {
  static constexpr int FACTOR_COUNT = 100;

  int level = 0;
  PropertiesVO property;
  std::vector<std::shared_ptr<const TriggerVO>> triggers;  // the role's, then those of each servant
  std::vector<int64_t> spawnBuffs, summonBuffs;
  std::vector<int> spawnBuffsLayer, summonBuffsLayer;  // one for each buff
  std::array<int, 5> playerAttr{};                     // by attribute type - 1
  int fashionSN = 0;
  std::string fashionPrefab;  // the body's model

  // The server's messages fill none of the following.
  int64_t ID = 0;
  int64_t attackSkillID = 0;
  std::vector<std::shared_ptr<SkillVO>> abilities;
  float one = 1, two = 1, dual = 1;
  int first_attack_interval_lower = 0, first_attack_interval_upper = 0;
  int attack_interval_lower = 0, attack_interval_upper = 0;
};

}  // namespace Tolvane
