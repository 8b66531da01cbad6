// The kinds that take control away from a unit, make it immune, or only mark it.
#pragma once

#include "battle/buffs/BuffEntity.h"

namespace Tolvane {

// Stuns, silences and roots, and switches on state tags. Holds and tags are counted, so overlapping buffs add up.
class BuffState : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_STATE;

  // All stuns place the same hold; only the time stop and the knock-up do more.
  enum StunType {
    TYPE_STUN_ICE = 1,
    TYPE_STUN_STONE,
    TYPE_STUN_TIME,
    TYPE_STUN_FLY,
    TYPE_STUN_STUN,
    TYPE_STUN_SLEEP,
    TYPE_STUN_AFRAID,
    TYPE_STUN_ABSTRACT,
  };
  enum Tag {
    TAG_BUFF_NAGTIVE = 1,
    TAG_PHYSIC_IMMUE = 2,
    TAG_MAGIC_IMMUE = 4,
    TAG_HEAL_IMMUE = 8,
    TAG_STUN_IMMUE = 16,
    TAG_SLIENCE_IMMUE = 32,
    TAG_NO_MOVE_IMMUE = 64,
    TAG_PASSIVE_SHIFT_IMMUE = 128,
    TAG_DEATH_IMMUE = 256,  // a second life. Not counted: the first such buff to go clears it
    TAG_NO_DEATH = 512,
    TAG_ALL_IMMUE = 1024,
    TAG_NOT_STUN_PASSIVE_SHIFT_IMMUE = 2048,
    TAG_NOT_CHANGE_WWAPON = 4096,  // has no effect
    TAG_LOCK_SHARP = 8192,
  };

  std::shared_ptr<BuffEntity> OverLying(int layerCount, const Snapshot& rootSourceVO) override;
  void RemoveNoMove();  // frees a rooted unit that has become immune

  int stunType = 0;
  int slienceType = 0;
  int noMoveType = 0;
  int otherState = 0;  // `Tag` bits

 private:
  void OnStart() override;
  void ResetAndOverlay() override;
  void GiveBack() override;
  void SwitchTags(bool on);
  void SwitchSharpLock(bool on);
  void AddStun();
  void HitFly();

  // Only the holds that were placed, and not refused by an immunity, are lifted again.
  bool isAddStun_ = false, isAddSlience_ = false, isAddNoMove_ = false;
  int64_t lockweaponid_ = 0;
};

// Does nothing by itself; scripts and groups look for it.
class BuffMark : public BuffEntity {
 public:
  static constexpr int kType = BuffProperty::BUFF_TYPE_MARK;
};

}  // namespace Tolvane
