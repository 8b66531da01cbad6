// Draws markers over what a camera sees, below the developer windows.
#pragma once

#include "tools/leveleditor/Gizmos.h"

struct ImDrawList;
namespace engine {
class BoxCollider;
}

namespace Tolvane::LevelDesign {

class ViewGizmos : public Gizmos {
 public:
  explicit ViewGizmos(const engine::Camera& camera);

  void DrawLevel(const SceneObject& root);  // the monsters' markers, and the volumes that trigger zones
  void DrawSelection(const SceneObject& node);

  // In the space of the object that is drawn
  void DrawSphere(Vec3 center, float radius) override;
  void DrawWireSphere(Vec3 center, float radius) override;

 private:
  struct Circle {
    Vec2 center;
    float radius;
  };
  Circle Project(Vec3 center, float radius) const;
  Vec2 PixelOf(Vec3 point) const;
  void DrawBox(const engine::BoxCollider& box);

  const engine::Camera& camera_;
  ImDrawList& list_;
  const SceneObject* node_ = nullptr;
};

}  // namespace Tolvane::LevelDesign
