// Converts positions between the spaces of interface objects. Internal to the toolkit.
#pragma once

#include "engine/ui/Box2.h"

namespace engine {

class Camera;
class SceneObject;

// From one object's space to another's. It goes by the nearest object above both, so it is exact however far from the
// world's origin they stand.
Mat4 LocalMatrix(const SceneObject& object);                           // to its parent's
Mat4 PathMatrix(const SceneObject& object, const SceneObject& above);  // to one above it
Mat4 SpaceMatrix(const SceneObject& from, const SceneObject& to);

Vec2 Flat(const Mat4& matrix, Vec2 point);
Box2 Transformed(const Mat4& matrix, const Box2& box);

// The area of a widget or panel, what a camera shows without the notch, or the place of any other object.
Box2 AreaOf(const SceneObject& target, const SceneObject& seenFrom);
Box2 PictureOf(const Camera& camera, const SceneObject& seenFrom);
Box2 ScreenOf(const SceneObject& seenFrom);  // around the root above it, whether or not there is a camera
Box2 WithoutNotch(Box2 area);

}  // namespace engine
