// Probes for free space on the battlefield.
#pragma once

#include <string_view>

namespace Tolvane {

class CharacterBase;

// Angles are degrees about the vertical axis, counted from the object's heading.
struct FocusTester {
  static constexpr float sqrGap = 0.5f;  // metres between the rays of a strip
  static constexpr float roundGap = 3;   // degrees between the rays of a fan
  static constexpr float kUnlimited = 9999;
  static constexpr std::string_view COLLIDER_NAME = "block", KEEPOUT_NAME = "keepout";

  // The free distance along a ray: up to a keep-out collider, or to half a metre before a block.
  static float RayTest(Vec3 origin, Vec3 focus);
  // Of a strip or fan ahead of the object, that of its freest ray; 0 if it is too narrow for one.
  static float GetMaxSqrLength(const SceneObject& go, float width);
  static float GetMaxRadius(const SceneObject& go, float width);

  static Vec3 GetFocus(const SceneObject& basePoint, float dist, float focusAngle);  // a horizontal offset
  // The spot at that offset if a ball of `radius` fits there, else the first that fits around it and a little further
  // out. If none does, the spot itself.
  static Vec3 GetMinPos(const SceneObject& basePoint, float dist, float focusAngle, float radius);
  static Vec3 GetMinPos(const CharacterBase& unit, float dist, float focusAngle, float radius);
};

}  // namespace Tolvane
