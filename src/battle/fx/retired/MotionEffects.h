// Small components that templates use to move or turn an object, or to react to its motion.
#pragma once

#include <deque>
#include <vector>

#include "engine/physics/Collider.h"

namespace Tolvane {

// Spreads copies of its first child on a ring that widens, and destroys its object in the end.
class ObjectEmiter : public engine::Component {
 public:
  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<ObjectEmiter>& type);

  int maxCount = 1;
  float startRadius = 0, speed = 0, aSpeed = 0;  // of the ring, with its acceleration
  float delay = 0;
  float lifeTime = 10;  // after the delay
  bool isPaused = false;

 private:
  std::vector<Ref<SceneObject>> children_;
  float age_ = 0;
};

// Keeps its object turned like the interface's camera, with the roll that it had at the start.
class FaceToCameraObject : public engine::Component {
 public:
  void Start() override { rotationZ_ = Owner()->LocalEulerAngles().z; }
  void Update() override;

 private:
  Ref<engine::Camera> tmpCamera_;
  float rotationZ_ = 0;
};

// Disables itself when its object nearly stops, or runs into anything but a summoned agent.
class BlockMotion : public engine::Component {
 public:
  void Start() override { positionPre_ = Owner()->Position(); }
  void LateUpdate() override;

 private:
  void eventBlock();

  Vec3 positionPre_;
  std::vector<engine::RayHit> hits_;  // kept for its memory
};

// Bobs a sprite up and down above its shadow. Each copy has its own rhythm.
class PlaneAndShadow : public engine::Component {
 public:
  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<PlaneAndShadow>& type);

  Ref<SceneObject> plane, shadow;
  float height = 0, amplitude = 0, scale = 1;
  float round = 1;  // half the period, in seconds

 private:
  float timeOffset_ = 0;
};

namespace Mirel::View::Panel {

// Leaves afterimages behind a moving object.
class GhostEffect : public engine::Component {
 public:
  void CreatShadow();

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<GhostEffect>& type);

  Ref<SceneObject> target;
  Ref<SceneObject> shadow;  // the template of an afterimage
  Ref<SceneObject> container;
  float limitDistance = 100;  // between two afterimages
  float duration = 5;

 private:
  engine::Routine HideShadow(Ref<SceneObject> afterimage);

  std::deque<Ref<SceneObject>> shadowList_;  // free ones
  Vec3 oldPosition_;
};

}  // namespace Mirel::View::Panel
}  // namespace Tolvane
