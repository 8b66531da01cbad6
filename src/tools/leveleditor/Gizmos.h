// Markers that help designers in a scene: drawn over it by the editor, and never part of the game.
#pragma once

namespace Tolvane::LevelDesign {

class Gizmos {
 public:
  virtual ~Gizmos() = default;
  // In the space of the object that is drawn
  virtual void DrawSphere(Vec3 center, float radius) = 0;
  virtual void DrawWireSphere(Vec3 center, float radius) = 0;

  Color color{1, 1, 1, 1};  // stays until an object sets another one
};

}  // namespace Tolvane::LevelDesign
