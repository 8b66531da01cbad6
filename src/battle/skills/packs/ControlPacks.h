// The packs that change neither HP nor add buffs: shifts, taunts and dispels.
#pragma once

#include <array>

#include "battle/skills/packs/BasePack.h"

namespace Tolvane {

class Skill;

// Pushes or pulls a unit for some time. Its maker sets the three options after `PackUtil::CreateVectorPack`.
struct VectorPack : BasePack {
  static constexpr PackKind kKind = PackKind::Shift;
  static constexpr int STACK_TYPE_POSITIVE = 1;  // the unit's own move
  static constexpr int STACK_TYPE_NAGETIVE = 2;  // forced on it; immunities apply

  VectorPack(float maxDuration, Vec3 direction, float speed, int stackType, Ref<Skill> sourceSkill);

  void Invoke(Entity& unit);     // starts the stun and the animation, once
  void InvokeEnd(Entity& unit);  // ends them

  float maxDuration;  // seconds left
  float speed;
  Vec3 direction;  // of any length
  Ref<Skill> skill;
  int stackType;

  bool isRemoveCollider = false;  // the unit passes through others meanwhile
  bool isStun = false;
  std::string performance;  // an animation state to hold

  bool isInvoke = false;
  bool invokedRemoveCollider = false;
};

// Shifts of one stack type add up; one of the other type ends them. Shifts run across passes, so `Reset` drops nothing.
class VectorPackProcessor : public PackProcessor<VectorPack> {
 public:
  using PackProcessor::PackProcessor;
  void Calulate() override;
  void Reset() override {}
  void Clear() override;

 private:
  void CombinOldAndNewPacks();
  void EndAll();
  bool Advance(VectorPack& pack);  // false when the pack is over
  bool IsResisted(const VectorPack& pack) const;
  void End(VectorPack& pack);
  void ColliderRemove(VectorPack& pack);

  std::vector<std::shared_ptr<VectorPack>> oldPackList_;  // the running ones
  bool isRemoveColliderInBattleOnce_ = false;
};

// Turns a unit's hatred toward `target`.
struct TauntPack : BasePack {
  static constexpr PackKind kKind = PackKind::Taunt;
  explicit TauntPack(Ref<Entity> target) : BasePack(kKind), target(target) {}

  Ref<Entity> target;
};

class TauntPackProcessor : public PackProcessor<TauntPack> {
 public:
  using PackProcessor::PackProcessor;
  void Calulate() override;
};

// What a dispel takes away.
struct DispelOrder {
  std::array<int64_t, 3> buffIds{};  // 0 is an empty slot
  std::array<int, 3> layers{};       // how many of each
  int limit = 0;                     // the dispel stops after so many buffs are gone; 0 or less is no limit
  bool isForce = false;              // also takes buffs that cannot be dispelled
  bool isRemove = false;             // takes them silently, without their interrupt
};

struct DispelPack : BasePack, DispelOrder {
  static constexpr PackKind kKind = PackKind::Dispel;
  explicit DispelPack(const DispelOrder& order) : BasePack(kKind), DispelOrder(order) {}
};

class DispelPackProcessor : public PackProcessor<DispelPack> {
 public:
  using PackProcessor::PackProcessor;
  void Calulate() override;

 private:
  void Dispel(const DispelPack& pack);
};

}  // namespace Tolvane
