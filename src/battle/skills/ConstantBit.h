// Bits and codes that records and scripts of the battle share.
#pragma once

namespace Tolvane {

struct ConstantBit {
  // The control states in which a skill may still be cast.
  static constexpr int CAN_CAST_STUN = 1, CAN_CAST_SILENT = 2, CAN_CAST_ROOT = 3;

  // The immunities in spite of which a buff may be added, and the types of monster that it may be added to.
  static constexpr int CONDITION_ADD_PHYSIC_IMMUNE = 1;
  static constexpr int CONDITION_ADD_MAGIC_IMMUNE = 2;
  static constexpr int CONDITION_ADD_HEAL_IMMUNE = 4;
  static constexpr int CONDITION_ADD_STUN_IMMUNE = 8;
  static constexpr int CONDITION_ADD_SILENCE_IMMUNE = 16;
  static constexpr int CONDITION_ADD_NO_MOVE_IMMUNE = 32;
  static constexpr int CONDITION_ADD_ELITE = 64;
  static constexpr int CONDITION_ADD_BOSS = 128;
  static constexpr int CONDITION_ADD_COMMON = 256;

  // What interrupts a buff.
  static constexpr int INTERUPT_SELF_DEAD = 1;
  static constexpr int INTERUPT_COMPLETE_LEVEL = 2;
  static constexpr int INTERUPT_COMPLETE_BATTLE = 4;
  static constexpr int INTERUPT_CHANGE_WEAPON = 8;
  static constexpr int INTERUPT_HIT = 16;
  static constexpr int INTERUPT_STUN = 32;
  static constexpr int INTERUPT_DISPEL = 64;
  static constexpr int INTERUPT_ATTACK = 128;
  static constexpr int INTERUPT_DAMAGE = 256;
  static constexpr int INTERUPT_WEAPON_SHARP = 512;
  static constexpr int INTERUPT_HERO_COMMON_ATK = 1024;
  static constexpr int INTERUPT_THERESHOLD_POSITIVE = 2048;
  static constexpr int INTERUPT_THERESHOLD_NAGETIVE = 4096;
  static constexpr int INTERUPT_SKILL = 8192;
  static constexpr int INTERUPT_LAYER = 16384;

  // What a blow counts as: bits of its damage tag.
  static constexpr int ATTACK_COUNTER = 16, HIT_COUNTER = 32, DAMAGE_COUNTER = 64, BACK_HIT_COUNTER = 128;
  static constexpr int NOT_TRIGGER_CRIT_STAR = 1024;

  // Shapes of ranges and warning areas.
  static constexpr int TYPE_CIRCLE = 3, TYPE_SECTOR = 4, TYPE_RECT = 5, TYPE_RING = 6;

  // Directions in script tags.
  static constexpr int DIRECTION_TYPE_RELEASER = 1;
  static constexpr int DIRECTION_TYPE_RELEASE_TARGET = 2;
  static constexpr int DIRECTION_TYPE_EFFECT_TARGET = 3;
  static constexpr int DIRECTION_TYPE_LINE_TO_RELEASE_TARGET = 4;
  static constexpr int DIRECTION_TYPE_LINE_TO_EFFECT_TARGET = 5;
  static constexpr int DIRECTION_TYPE_RELEASE_TO_EFFECT_TARGET = 6;

  // Units in script tags.
  static constexpr int TARGET_TYPE_RELEASER = 1, TARGET_TYPE_RELEASE_TARGET = 2, TARGET_TYPE_EFFECT_TARGET = 3;
  static constexpr int TARGET_TYPE_BUFF_RELEASER = 1, TARGET_TYPE_BUFF_TARGET = 2;
};

}  // namespace Tolvane
