/*
 * Keeps the enabled colliders in a bounding volume tree of Bullet and answers queries about them.
 * A new collider, or a change of pose, shape or body, is only noted in moved_; each query for a
 * list first runs Refresh, which places the noted ones. So a collider that changes ten times
 * between two queries is worked out once. The tree serves questions of place and layer, ofBodies_
 * those about the bodies' own colliders.
 */
#include "engine/physics/Colliders.h"

#include <BulletCollision/BroadphaseCollision/btDbvt.h>

#include <algorithm>
#include <glm/common.hpp>
#include <glm/vector_relational.hpp>

#include "engine/core/Services.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// --- one collider

PlacedCollider::PlacedCollider(Collider& collider)
    : PoseWatcher(*collider.Owner()), collider(&collider), object(collider.Owner().Get()) {
  Colliders& all = Colliders::Instance();
  ++all.changes_;
  turn = ++all.turns_;
  all.Changed(*this);
}

PlacedCollider::~PlacedCollider() {
  Colliders& all = Colliders::Instance();
  ++all.changes_;
  // The slot is emptied, not erased, since the others know theirs by index.
  if (movedAs >= 0) all.moved_[movedAs] = nullptr;
  if (leaf) all.tree_->remove(leaf);
  all.SetBody(*this, nullptr);
}

void PlacedCollider::PoseChanged() { Colliders::Instance().Changed(*this); }

bool CanTouch(const SceneObject& object, const SceneObject& other) {
  const uint32_t interface = InterfaceLayers();
  // True if both are on interface layers or neither is. With only layer 5 in the mask, 0 and 3
  // touch, 0 and 5 do not.
  return (interface >> object.Layer() & 1) == (interface >> other.Layer() & 1);
}

// --- all of them

Colliders& Colliders::Instance() { return Services::Get<Colliders>(); }
Colliders::Colliders() : tree_(std::make_unique<btDbvt>()) {}
Colliders::~Colliders() = default;

void Colliders::Changed(PlacedCollider& placed) {
  if (placed.movedAs >= 0) return;
  placed.movedAs = static_cast<int>(moved_.size());
  moved_.push_back(&placed);
}

void Colliders::BodiesChanged(SceneObject& below) {
  for (const Ref<Collider>& each : below.GetAllInChildren<Collider>(true)) {
    if (PlacedCollider* placed = Of(*each)) Changed(*placed);
  }
}

// In a mixed order: a row of colliders that came one behind the other would make a tree without branches.
void Colliders::Refresh() {
  int count = static_cast<int>(moved_.size());
  for (int i = 0; i < count; ++i) {
    // Swapping leaves movedAs of those still waiting out of date, so nothing may come or go before
    // the loop ends.
    std::swap(moved_[i], moved_[mix_.Int(i, count)]);
    PlacedCollider* each = moved_[i];
    if (!each) continue;
    each->movedAs = -1;
    Place(*each);
  }
  moved_.clear();
}

void Colliders::Place(PlacedCollider& placed) {
  placed.solid = placed.collider->MakeSolid();
  SetBody(placed, placed.object->GetInParents<Body>());

  Bounds around = placed.solid.Around();
  Vec3 size = around.Size();
  // Written as a negated less-than so that NaN fails too. The collider leaves the tree, but keeps
  // its Solid and its entry in ofBodies_.
  if (!glm::all(glm::lessThan(glm::abs(around.min) + glm::abs(around.max), Vec3(1e18f)))) {
    if (placed.leaf) tree_->remove(std::exchange(placed.leaf, nullptr));
    return;
  }
  auto volume =
      btDbvtVolume::FromMM({around.min.x, around.min.y, around.min.z}, {around.max.x, around.max.y, around.max.z});
  // A box 1 metre wide gets 0.1001, one of 10 metres 0.2001. The update below leaves the tree
  // alone while the new bounds fit in the widened ones.
  float margin = std::min(0.1f * std::max({size.x, size.y, size.z}), 0.2f) + 1e-4f;  // small steps change no tree
  if (placed.leaf) {
    tree_->update(placed.leaf, volume, margin);
  } else {
    volume.Expand({margin, margin, margin});
    placed.leaf = tree_->insert(volume, &placed);
  }
}

void Colliders::SetBody(PlacedCollider& placed, Ref<Body> body) {
  if (body == placed.body) return;
  auto place = [](const PlacedCollider* each) { return std::pair(each->body.Id(), each->turn); };
  // The entry is searched by its old body, so it must come out before placed.body changes.
  if (placed.body.Id()) ofBodies_.erase(std::ranges::lower_bound(ofBodies_, place(&placed), {}, place));
  placed.body = body;
  if (placed.body.Id()) ofBodies_.insert(std::ranges::lower_bound(ofBodies_, place(&placed), {}, place), &placed);
}

// --- questions

namespace {

template <class Test>
void Collect(const btDbvtNode* node, const Test& meets, std::vector<PlacedCollider*>& found) {
  // A node's volume encloses its children, so one miss skips the whole branch. An empty tree has a
  // null root.
  if (!node || !meets(node->volume)) return;
  if (node->isleaf()) return found.push_back(static_cast<PlacedCollider*>(node->data));
  Collect(node->childs[0], meets, found);
  Collect(node->childs[1], meets, found);
}

Bounds BoundsOf(const btDbvtVolume& volume) {
  const btVector3 &min = volume.Mins(), &max = volume.Maxs();
  return {{min.x(), min.y(), min.z()}, {max.x(), max.y(), max.z()}};
}

}  // namespace

const std::vector<PlacedCollider*>& Colliders::Near(const Bounds& bounds) {
  Refresh();
  found_.clear();
  auto meets = [&](const Bounds& other) {
    return glm::all(glm::lessThanEqual(other.min, bounds.max)) && glm::all(glm::lessThanEqual(bounds.min, other.max));
  };
  Collect(tree_->m_root, [&](const btDbvtVolume& volume) { return meets(BoundsOf(volume)); }, found_);
  // The tree compared widened volumes; this compares the bounds of the shapes themselves.
  std::erase_if(found_, [&](const PlacedCollider* each) { return !meets(each->solid.Around()); });
  return found_;
}

const std::vector<PlacedCollider*>& Colliders::Along(const Ray& ray, float length) {
  Refresh();
  found_.clear();
  auto meets = [&](const btDbvtVolume& volume) {
    std::optional<float> way = Hit(ray, BoundsOf(volume));
    return way && *way <= length;
  };
  // Not narrowed down as in Near, so the ray may miss some of these.
  Collect(tree_->m_root, meets, found_);
  return found_;
}

std::vector<PlacedCollider*> Colliders::OnLayer(int layer) {
  Refresh();
  std::vector<PlacedCollider*> all;
  Collect(tree_->m_root, [](const btDbvtVolume&) { return true; }, all);
  std::erase_if(all, [&](const PlacedCollider* each) { return each->object->Layer() != layer || !each->Stands(); });
  // The order in the tree depends on how it grew, while GroundKeeper compares the turns of two
  // such lists one by one.
  std::ranges::sort(all, {}, &PlacedCollider::turn);
  return all;
}

const std::vector<PlacedCollider*>& Colliders::OfBodies() {
  Refresh();
  return ofBodies_;
}

}  // namespace engine
