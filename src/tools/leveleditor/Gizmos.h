// Markers that help designers in a scene: drawn over it by the editor, and never part of the game.
#pragma once

namespace Tolvane::LevelDesign {

// The shapes stand in the drawn object's own space.
class Gizmos {
 public:
  virtual ~Gizmos() = default;
  virtual void DrawSphere(Vec3 center, float radius) = 0;
  virtual void DrawWireSphere(Vec3 center, float radius) = 0;
  virtual void DrawCube(Vec3 center, Vec3 size) = 0;

  Color color{1, 1, 1, 1};  // stays until a component sets another one
};

// A component with markers.
class GizmoDrawer {
 public:
  virtual ~GizmoDrawer() = default;
  virtual void OnDrawGizmos(Gizmos& gizmos) = 0;
};

}  // namespace Tolvane::LevelDesign
