// What all packs and their processors share. A pack is one effect of a skill or buff on its way to a unit.
#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/LogOnce.h"

namespace Tolvane {

class Entity;

// The outcome of a pack's roll. A new one is the neutral element of `Overlay`.
struct PackParam {
  bool isHit = false;
  bool isDodge = true;
  bool isPhasicCrit = false;
  bool isMagicCrit = false;

  bool Lands() const { return isHit && !isDodge; }
  bool IsCrit() const { return isPhasicCrit || isMagicCrit; }
  PackParam& Overlay(const PackParam& other);  // hits or crits if either roll does; dodged only if both are
  std::string ToString() const;
  bool operator==(const PackParam&) const = default;
};

enum class PackKind { Buff, Dispel, Heal, Damage, Shift, Taunt };

// Packs are shared: the maker may still adjust a pack after throwing it, until the receiver's late step.
struct BasePack {
  PackKind kind;
  PackParam param;
  int level = 0;

 protected:
  explicit BasePack(PackKind kind) : kind(kind) {}
};

class IPackProcessor {
 public:
  virtual ~IPackProcessor() = default;
  virtual void Collect(const std::shared_ptr<BasePack>& pack) = 0;  // ignores null and packs of other kinds
  virtual void Calulate() = 0;                                      // resolves the collected packs
  virtual void Reset() = 0;                                         // drops them
  virtual void Clear() { Reset(); }                                 // also what it keeps for later passes
};

// Collects the packs of one kind, `Pack::kKind`, for the unit that owns it. Resolving a pack raises events, which can
// throw new packs or kill the unit and so empty the list: walk it with `OldestFirst` or `NewestFirst`.
template <class Pack>
class PackProcessor : public IPackProcessor {
 public:
  explicit PackProcessor(Entity& target) : entity(target) {}

  void Collect(const std::shared_ptr<BasePack>& pack) override {
    if (!pack || pack->kind != Pack::kKind) return;
    constexpr size_t kMostPacks = 1000;  // units that answer each blow with two would double them every step
    if (packs_.size() >= kMostPacks) return engine::LogOnce("no more than {} packs wait on a unit", kMostPacks);
    packs_.push_back(std::static_pointer_cast<Pack>(pack));
  }
  void Reset() override { packs_.clear(); }

 protected:
  // Also reaches the packs that arrive during the walk, up to a limit: scripts can make each pack bring the next.
  template <class Resolve>
  void OldestFirst(Resolve resolve) {
    constexpr size_t kMostLatecomers = 100;
    const size_t limit = packs_.size() + kMostLatecomers;
    for (size_t i = 0; i < std::min(packs_.size(), limit); ++i) resolve(*std::shared_ptr(packs_[i]));
  }
  // Leaves out the packs that arrive during the walk.
  template <class Resolve>
  void NewestFirst(Resolve resolve) {
    for (size_t i = packs_.size(); i > 0 && i <= packs_.size(); --i) resolve(*std::shared_ptr(packs_[i - 1]));
  }

  Entity& entity;
  std::vector<std::shared_ptr<Pack>> packs_;
};

}  // namespace Tolvane
