// The configuration of one buff id, shared by all buffs of that id.
#pragma once

#include <array>
#include <limits>
#include <memory>
#include <string>

#include "battle/units/records/ParamsVO.h"

namespace Tolvane {

struct BuffProperty {
  // Kinds (`type`). The tables use these numbers; any other one makes no buff.
  enum Kind {
    BUFF_TYPE_DAMAGE = 1,
    BUFF_TYPE_HEAL = 2,
    BUFF_TYPE_ATTIBUTE = 3,
    BUFF_TYPE_STATE = 4,
    BUFF_TYPE_ATDAMAGE = 7,
    BUFF_TYPE_LIFE_STEAL = 9,
    BUFF_TYPE_MODIFY_DAMAGE = 10,
    BUFF_TYPE_MODIFY_HEAL = 11,
    BUFF_TYPE_DAMAGE_SHIELD = 12,
    BUFF_TYPE_HEAL_SHIELD = 13,
    BUFF_TYEP_SPEED_MOVE = 14,
    BUFF_TYEP_SPEED_ATTACK = 15,
    BUFF_TYEP_SPEED_PAUSE = 16,
    BUFF_TYEP_CRIT_STAR = 17,
    BUFF_TYEP_TOTAL_DAMAGE = 18,
    BUFF_TYEP_CRIT_TIMES = 19,
    BUFF_TYEP_CHANGE_INTERNAL = 20,
    BUFF_TYEP_BUFF_LIFE_LINK = 21,
    BUFF_TYEP_NAGETIVE_DAMAGE_SHILED = 22,
    BUFF_TYEP_ATTRIBUTE_ABSORB = 23,
    BUFF_TYEP_DAMAGE_RESIST = 24,
    BUFF_TYEP_TOTOL_DAMAGE2 = 25,
    BUFF_TYEP_DODGE = 26,
    BUFF_TYPE_DAMAGE_LIMIT = 27,
    BUFF_TYPE_HEAL2 = 28,
    BUFF_TYPE_SHARPCHANGE = 29,
    BUFF_TYEP_DODGE_STAR = 30,
    BUFF_TYEP_DAMAGE_HEAL = 31,
    BUFF_TYPE_MODIFY_SPECIAL_DAMAGE = 50,
    BUFF_TYPE_MODIFY_SPECIAL_DAMAGE_RERAISE = 51,
    BUFF_TYPE_MODIFY_SPECIAL_DAMAGE_RELIFE = 52,
    BUFF_TYPE_LIFE_LINK_EFFECT = 53,
    BUFF_TYPE_MARK = 99,
  };

  // What a second application does (`overlyingType`). Any other number adds a second buff.
  enum Stacking {
    BUFF_OVERLYING_TYPE_RESET = 1,      // renews the life and sets the layers
    BUFF_OVERLYING_TYPE_OVERLY = 2,     // renews the life and adds the layers
    BUFF_OVERLYING_TYPE_NO_IMPACT = 3,  // adds a second buff, which takes over the visual effects
    BUFF_OVERLYING_TYPE_NO_OVERLY = 4,  // nothing
  };

  // What interrupts a buff (bits of `interputType`).
  enum Interrupt {
    INTERUPT_SELF_DEAD = 1,
    INTERUPT_COMPLETE_LEVEL = 2,  // has no rule
    INTERUPT_COMPLETE_BATTLE = 4,
    INTERUPT_CHANGE_WEAPON = 8,
    INTERUPT_HIT = 16,
    INTERUPT_STUN = 32,
    INTERUPT_DISPEL = 64,
    INTERUPT_ATTACK = 128,
    INTERUPT_DAMAGE = 256,
    INTERUPT_WEAPON_SHARP = 512,
    INTERUPT_HERO_COMMON_ATK = 1024,
    INTERUPT_THERESHOLD_POSITIVE = 2048,  // either threshold bit switches on both HP thresholds
    INTERUPT_THERESHOLD_NAGETIVE = 4096,
    INTERUPT_SKILL = 8192,   // its unit starts a common attack or an active skill
    INTERUPT_LAYER = 16384,  // its layers have reached the cap
  };

  enum Text { BUFF_TEXT_STUN = 1, BUFF_TEXT_SILENCE, BUFF_TEXT_NOMOVE, BUFF_TEXT_RESIST, BUFF_TEXT_LINKLIFE };

  static constexpr float kNoTimeLimit = std::numeric_limits<float>::max();

  static std::shared_ptr<const BuffProperty> GetBuffByID(int64_t buffID);  // null, with a log line, if unknown

  bool HasTimeLimit() const { return maxDuration != kNoTimeLimit; }
  bool IsInterruptedBy(Interrupt cause) const { return (interputType & cause) != 0; }
  bool HasScript() const;
  bool isNagetiveBuff() const { return !isPositive; }
  bool isStunBuff() const { return script.Int(4) > 0; }  // these three are meant for state buffs
  bool isSilenceBuff() const { return script.Int(5) > 0; }
  bool isNoMoveBuff() const { return script.Int(6) > 0; }
  std::string ToString() const;

  int64_t ID = 0;
  int type = 0;
  int level = 0;
  bool isPositive = false;
  ParamsVO script;                         // the kind's arguments
  std::string buffTempletId;               // its functions in the buff script file; blank for none
  std::string groupIds;                    // `BuffGroup` numbers joined by "|"
  std::array<int64_t, 3> attached_buff{};  // buffs that come and go with this one

  // Adding
  int condition = 0;  // `ConstantBit::CONDITION_ADD_...`: the immunities and monster types that do not stop it
  int overlyingType = 0;
  int maxStack = 0;      // 0 is no cap
  int replaceType = 0;   // buffs of one family other than 0 replace each other ...
  int replaceLevel = 0;  // ... unless the new one has the lower level

  // Time, in seconds
  float maxDuration = kNoTimeLimit;
  float triggerDuration = 0;            // between ticks; 0 is no ticks
  bool isBattlestateNotActive = false;  // it ticks, and then ages, only during a fight
  int effectType = 0;

  // Interrupts, and the counts or HP values at which they happen
  int interputType = 0;
  int interputTypeHitCount = 0, interputTypeAttackCount = 0, interputTypeDamageCount = 0;
  int interrupted_by_player_normal_attack = 0;
  int interrupted_by_hp_forward_threshold = 0;   // HP falls below it
  int interrupted_by_hp_backward_threshold = 0;  // HP rises above it

  // Skills that its unit releases at a tick, an interrupt, the end, and the loss of some of the layers
  int64_t triggerTriggerSkillID = 0, triggerInteruptSkillID = 0, triggerEndSkillID = 0, triggerSubLayerSkillID = 0;

  std::string buffPrefabAdd, buffPrefabLoop, buffPrefabTick, buffPrefabEnd;  // effect paths; empty for none
};

}  // namespace Tolvane
