// The enabled colliders, sorted by place, as they stand at this very moment.
#pragma once

#include <memory>
#include <vector>

#include "engine/base/Random.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Solid.h"
#include "engine/scene/PoseWatcher.h"

struct btDbvt;
struct btDbvtNode;

namespace engine {

// An enabled collider, with what was worked out of it last.
struct PlacedCollider final : PoseWatcher {
  explicit PlacedCollider(Collider& collider);
  ~PlacedCollider() override;
  bool Stands() const { return collider->ActiveAndEnabled(); }  // false from its destruction on

  Collider* const collider;
  SceneObject* const object;
  int64_t turn = 0;  // counts up with each enabling
  Solid solid;
  Ref<Body> body;              // on the object or above it
  btDbvtNode* leaf = nullptr;  // null: not in the tree, as its bounds are not finite
  int movedAs = -1;            // its place among the moved ones

 private:
  void PoseChanged() override;
};

// The interface stands in the same world, but only touches itself.
bool CanTouch(const SceneObject& object, const SceneObject& other);

class Colliders {
 public:
  static Colliders& Instance();
  static PlacedCollider* Of(const Collider& collider) { return collider.placed_.get(); }  // null: disabled
  Colliders();
  ~Colliders();

  void Changed(PlacedCollider& placed);  // its pose, its shape or the bodies above it
  void BodiesChanged(SceneObject& below);

  // Those whose bounds meet these, and those that the ray may hit. The list is valid until the next query.
  const std::vector<PlacedCollider*>& Near(const Bounds& bounds);
  const std::vector<PlacedCollider*>& Along(const Ray& ray, float length);  // a direction of length 1
  // Those that belong to a body, together for each, in order of enabling.
  const std::vector<PlacedCollider*>& OfBodies();
  std::vector<PlacedCollider*> OnLayer(int layer);  // in order of enabling
  int64_t Changes() const { return changes_; }      // another number when one came or went

 private:
  friend struct PlacedCollider;
  void Refresh();
  void Place(PlacedCollider& placed);
  void SetBody(PlacedCollider& placed, Ref<Body> body);

  std::unique_ptr<btDbvt> tree_;
  std::vector<PlacedCollider*> moved_;  // since the last query; null: removed
  std::vector<PlacedCollider*> ofBodies_, found_;
  int64_t turns_ = 0, changes_ = 0;
  Random mix_{1};
};

}  // namespace engine
