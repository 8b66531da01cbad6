// The record of a skill agent: an object that a skill spawns and that moves, hits and casts on its own.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/skills/PropertiesVO.h"

namespace Tolvane {

// Floats are metres and seconds. Integers are as the server sent them.
struct AgentVO {
  void SetFollow(bool follow, float distance) {
    isFollowMaster = follow;
    followDistance = distance;
  }

  int64_t ID = 0;
  int combat_const_type = 0;
  PropertiesVO property;
  int64_t buff_id1 = 0, buff_id2 = 0;
  int buff_level1 = 0, buff_level2 = 0;
  int64_t spellCastSpawnID = 0, spellCastHitID = 0, spellCastDeadID = 0;
  std::string script_id;

  // Body
  std::string prefab, turnBone;
  std::string spawnAction, deadAction;
  bool shadow = false;
  float colliderRadius = 0;
  int be_selected = 0;

  // Where it appears
  int spawn_type = 0;
  int spawn_argu1 = 0, spawn_argu2 = 0, spawn_argu3 = 0, spawn_argu4 = 0;
  int spawn_direction = 0, spawn_angle = 0;
  int position_type = 0, center_type = 0;
  float radius = 0;
  int max_angle = 0, right_angle = 0;
  int orientation_type = 0, orientation_angle = 0;
  int ajustType = 0;

  // Movement
  int can_move = 0, can_turn = 0;
  std::string motionId;  // of its bullet template
  int movement_type = 0, track_type = 0;
  int speed = 0, max_palstance = 0;
  bool isFollowMaster = false;
  float followDistance = 0;

  // Target
  int target_type = 0;
  int target_argu1 = 0, target_argu2 = 0, target_argu3 = 0, target_argu4 = 0;
  int64_t target_argu5 = 0;
  float hit_distance = 0;

  // What ends it. "No limit" is the largest float or int, except for max_distance, which keeps the server's 0.
  float life_time = 0;
  int max_distance = 0;
  int destroy_by_hit_num = 0, destroy_by_hit_time = 0;
  int destroy_by_block = 0;

  // The server's messages fill none of the following.
  float destroyByHitTime = 0;
  bool isCanChangeCurrentTarget = false;
  std::vector<int64_t> summonBuffList;
  std::vector<int> summonBuffListLayer;
};

}  // namespace Tolvane
