// What rays and bodies meet: boxes, balls and capsules that stand with their objects.
#pragma once

#include <memory>
#include <optional>

#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"

namespace engine {

class Collider;
struct PlacedCollider;
struct Solid;

struct RayHit {
  Vec3 point, normal;  // the normal points out of the collider
  float distance = 0;  // metres
  Ref<Collider> collider;
  Ref<SceneObject> object;  // the collider's
  static void Describe(TypeInfo<RayHit>& type);
};

// Centers and sizes are the object's own and scale with it.
class Collider : public Component {
 public:
  Collider();
  ~Collider() override;

  bool Trigger() const { return trigger_; }  // blocks nothing, but reports what enters and leaves
  void SetTrigger(bool trigger) { trigger_ = trigger; }
  Bounds WorldBounds() const;
  std::optional<RayHit> Raycast(Ray ray, float length) const;  // nullopt for a ray that starts inside

  void OnEnable() override;
  void OnDisable() override;
  static void Describe(TypeInfo<Collider>& type);

 protected:
  virtual Solid MakeSolid() const = 0;  // as it stands in the world now
  void ShapeChanged();

 private:
  friend class Colliders;
  bool trigger_ = false;
  std::unique_ptr<PlacedCollider> placed_;  // while enabled
};

class BoxCollider : public Collider {
 public:
  Vec3 Center() const { return center_; }
  void SetCenter(Vec3 center);
  Vec3 Size() const { return size_; }
  void SetSize(Vec3 size);  // a box without thickness is hit as well
  static void Describe(TypeInfo<BoxCollider>& type);

 private:
  Solid MakeSolid() const override;
  Vec3 center_, size_{1, 1, 1};
};

class SphereCollider : public Collider {
 public:
  Vec3 Center() const { return center_; }
  void SetCenter(Vec3 center);
  float Radius() const { return radius_; }
  void SetRadius(float radius);
  static void Describe(TypeInfo<SphereCollider>& type);

 private:
  Solid MakeSolid() const override;
  Vec3 center_;
  float radius_ = 0.5f;
};

class CapsuleCollider : public Collider {
 public:
  Vec3 Center() const { return center_; }
  void SetCenter(Vec3 center);
  float Radius() const { return radius_; }
  void SetRadius(float radius);
  float Height() const { return height_; }  // with both round ends
  void SetHeight(float height);
  int Axis() const { return axis_; }  // along which it lies: 0 x, 1 y, 2 z
  void SetAxis(int axis);
  static void Describe(TypeInfo<CapsuleCollider>& type);

 private:
  Solid MakeSolid() const override;
  Vec3 center_;
  float radius_ = 0.5f, height_ = 2;
  int axis_ = 1;
};

// A capsule that stands upright however its object is turned.
class CharacterCollider : public Collider {
 public:
  Vec3 Center() const { return center_; }
  void SetCenter(Vec3 center);
  float Radius() const { return radius_; }
  void SetRadius(float radius);
  float Height() const { return height_; }
  void SetHeight(float height);
  static void Describe(TypeInfo<CharacterCollider>& type);

 private:
  Solid MakeSolid() const override;
  Vec3 center_;
  float radius_ = 0.5f, height_ = 2;
};

}  // namespace engine
