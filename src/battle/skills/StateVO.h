// The control states and immunities of a battle unit.
#pragma once

namespace Tolvane {

// Several buffs can hold one state at a time, so each is a counter: the state is on while it is above 0.
struct StateVO {
  static constexpr int TYPE_ADD = 1, TYPE_SUB = 2;

  // Counts the state of one tag bit up (TYPE_ADD) or down (any other type). An unknown tag changes nothing.
  void ChangeStateTag(int tag, int type);
  int Count(int tag) const;  // 0 for an unknown tag

  int isStun = 0;
  bool isStunHasShift = false;  // the stun came with a shift
  int isSilence = 0;
  int isNoMove = 0;
  int isBuffNagtiveImmue = 0;          // tag 1
  int isPhysicDamageImmue = 0;         // tag 2
  int isMagicDamageImmue = 0;          // tag 4
  int isHealImmue = 0;                 // tag 8
  int isStunImmue = 0;                 // tag 16
  int isSilenceImmue = 0;              // tag 32
  int isNoMoveImmue = 0;               // tag 64
  int isPassiveShiftImmue = 0;         // tag 128
  int isDeathImmue = 0;                // tag 256
  int isNoDeath = 0;                   // tag 512
  int isAllImmue = 0;                  // tag 1024: immune to all damage
  int isNotStunPassiveShiftImmue = 0;  // tag 2048: immune to shifts that do not stun
  int isCannotChangeWeapon = 0;
  int isCannotChangeWeaponSharp = 0;  // tag 8192
  bool isMoving = false;              // copied from the unit's logic state in every step
};

}  // namespace Tolvane
