// The configuration of one skill.
#pragma once

#include <array>
#include <cstdint>
#include <limits>
#include <string>

#include "battle/units/records/ParamsVO.h"

namespace Tolvane {

class Entity;

// Times are seconds and distances metres, unless noted.
struct SkillProperty {
  static constexpr int TYPE_COMMON = 1, TYPE_ACTIVE = 2, TYPE_PASSIVE = 3, TYPE_WEAPON = 4;
  static constexpr int RELEASE_TARGET_TYPE_UNIT = 1, RELEASE_TARGET_TYPE_POINT = 2;

  static constexpr int RELEASE_TARGET_SELECTION_TYPE_CURRENT = 1;
  static constexpr int RELEASE_TARGET_SELECTION_TYPE_SELF = 2;
  static constexpr int RELEASE_TARGET_SELECTION_TYPE_SELF_RANGE_NEAREST = 10;
  static constexpr int RELEASE_TARGET_SELECTION_TYPE_TARGET_RANGE_RANDOM = 11;
  static constexpr int RELEASE_TARGET_SELECTION_TYPE_SELF_RANGE_RANDOM = 12;
  static constexpr int RELEASE_TARGET_SELECTION_TYPE_TARGET_POINT = 100;
  static constexpr int RELEASE_TARGET_SELECTION_TYPE_SELF_POINT = 101;
  static constexpr int RELEASE_TARGET_SELECTION_TYPE_SELF_RANGE_RANDOM_POINT = 102;
  static constexpr int RELEASE_TARGET_SELECTION_TYPE_TARGET_RANGE_POINT = 103;
  static constexpr int RELEASE_TARGET_SELECTION_TYPE_SELF_RANGE_POINT = 104;
  static constexpr int RELEASE_TARGET_SELECTION_TYPE_LINE_POINT = 105;

  // Bits of the states that interrupt a cast: the caster's, and the target's.
  static constexpr int INTERUPT_SHIFT = 1, INTERUPT_STUN = 2, INTERUPT_SILENCE = 4, INTERUPT_NO_MOVE = 8;
  static constexpr int TARGET_INTERUPT_DEAD = 1, TARGET_INTERUPT_FLY = 2, TARGET_INTERUPT_DRILL = 4;

  bool CanReleaseValid(const Entity& entity) const;  // the unit's control states allow this skill
  // Common attacks and active skills occupy their caster; passive and weapon skills run beside whatever it does.
  bool OccupiesCaster() const { return SpellType == TYPE_COMMON || SpellType == TYPE_ACTIVE; }
  int64_t GetLinkSpell() const;       // the first linked skill, or 0
  int64_t GetLinkSpell(int i) const;  // 0 outside the list
  SkillProperty Clone() const;        // only how it is aimed, charged and channelled

  int64_t id = 0;
  std::string effectTemplateID;  // of its script in Spells.xml
  int priority = 0;
  bool isCanPush = false;
  int SpellType = 0;
  int SpellCanCastType = 0;  // ConstantBit::CAN_CAST_*
  int SpellTypeTag = 0;      // bits that its events and packs carry
  std::string scriptID;
  int level = 0;

  int targetTypeNominal = 0;  // selects the release target at the decision point, with the five arguments
  int targetArg1 = 0, targetArg2 = 0, targetArg3 = 0, targetArg4 = 0;
  int64_t targetArg5 = 0;
  int targetType1 = 0;  // converts the release target at the start point
  int targetType = 0;   // converts it at the release point

  int distanceType = 0;  // Skill::DISTANCE_CHECK_*
  float distanceMax = std::numeric_limits<float>::max();
  float distanceMaxCast = 2147483648.0f;  // the cast waits until its target is this near

  std::string specialAnimation;
  bool hasSepcialAnimation = false;  // it replaces the charge while the player shows skill animations

  float chargeTime = 0;
  std::string chargeStart;   // animation; empty for none
  bool chargeBlink = false;  // the caster flashes
  bool chargeCanTrun = false;
  int chargeInteruptSelf = 0, chargeInteruptTarget = 0;

  // The warning area shown during the charge. Its sizes are hundredths of a metre and degrees.
  float warningRangeTime = 0;  // 0: as long as the charge
  int chargeRangeCenterType = 0, chargeRangeType = 0;
  float chargeRangeArg1 = 0, chargeRangeArg2 = 0, chargeRangeArg3 = 0, chargeRangeArg4 = 0;

  float channelTime = 0;
  std::string channelStart, channelEnd;  // animations; empty for none
  bool chennelCanTrun = false;
  int channelInteruptSelf = 0, channelInteruptTarget = 0;

  float cd = 0;  // starts at the release point
  bool isFaceToTarget = false;
  bool isDriveByAnimation = true;  // the caster's animation events give the effect points and the end
  ParamsVO param;                  // "@ARGUMENT1" to "@ARGUMENT30"
  int64_t hitEffects = 0;
  float loadingTime = 0;  // of the bar above the caster; 0 for none
  std::array<int64_t, 10> linkSkill{};
  float attackTime = 0;  // for each hit of a common attack
};

}  // namespace Tolvane
