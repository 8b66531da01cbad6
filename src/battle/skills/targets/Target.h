// What a cast aims at or acts on: either units or points.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Tolvane {

class Entity;
using EntityList = std::vector<Ref<Entity>>;

// Listed units may die or be destroyed at any time. Every type but TYPE_ENTITY counts as a set of points.
struct Target {
  static constexpr int TYPE_POINT = 1, TYPE_ENTITY = 2;

  bool HoldsUnits() const { return type == TYPE_ENTITY; }
  bool IsEmpty() const { return HoldsUnits() ? entities.empty() : points.empty(); }  // dead units count as entries
  Ref<Entity> GetSingleTarget() const { return entities.empty() ? Ref<Entity>() : entities.front(); }
  Vec3 GetSinglePoint() const { return points.empty() ? Vec3(0) : points.front(); }

  // Of the first unit or point; the zero vector when there is none.
  Vec3 GetTargetCenterPosition() const;
  Vec3 GetTargetFeetPosition() const;             // zero also for a dead unit
  Vec3 GetTargetRotate() const;                   // the facing; zero also for a dead unit and for points
  std::optional<float> GetCapsuleRadius() const;  // of the first unit's collider, if that is a capsule

  EntityList GetEntities() const;  // the living units
  int GetCount() const;            // of the living units

  void Clear();                       // keeps the type
  void Overlay(const Target& other);  // appends what is new in a set of the same type, its last entry first
  void Except(const Target& other);   // removes the units of another unit set
  std::string ToString() const;

  int type = 0;
  EntityList entities;
  std::vector<Vec3> points;
};

// A rule that selects a release target; SelectorUtil gives the types and the meaning of their arguments.
struct ReleaseTargetParam {
  int type = 0;
  int arg1 = 0, arg2 = 0, arg3 = 0, arg4 = 0;
  int64_t arg5 = 0;
};

}  // namespace Tolvane
