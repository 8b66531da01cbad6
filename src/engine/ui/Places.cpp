#include "engine/ui/Places.h"

#include <glm/gtc/quaternion.hpp>

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/UiRect.h"
#include "engine/ui/UiRoot.h"

namespace engine {
namespace {

bool Stands(const SceneObject& object, const SceneObject* above) {  // on or below it
  for (const SceneObject* each = &object; each; each = each->Parent().Get()) {
    if (each == above) return true;
  }
  return false;
}

}  // namespace

Mat4 LocalMatrix(const SceneObject& object) {
  Vec3 scale = object.LocalScale();
  Mat4 matrix = object.LocalRotation() == Quat(1, 0, 0, 0) ? Mat4(1) : glm::mat4_cast(object.LocalRotation());
  matrix[0] *= scale.x;
  matrix[1] *= scale.y;
  matrix[2] *= scale.z;
  matrix[3] = Vec4(object.LocalPosition(), 1);
  return matrix;
}

Mat4 PathMatrix(const SceneObject& object, const SceneObject& above) {
  if (&object == &above) return Mat4(1);
  Mat4 path = LocalMatrix(object);
  for (Ref<SceneObject> each = object.Parent(); each && each.Get() != &above; each = each->Parent())
    path = LocalMatrix(*each) * path;
  return path;
}

Mat4 SpaceMatrix(const SceneObject& from, const SceneObject& to) {
  const SceneObject* common = &to;
  while (common && !Stands(from, common)) common = common->Parent().Get();
  if (!common) return glm::inverse(to.WorldMatrix()) * from.WorldMatrix();
  Mat4 up = PathMatrix(from, *common);
  return common == &to ? up : glm::inverse(PathMatrix(to, *common)) * up;
}

Vec2 Flat(const Mat4& matrix, Vec2 point) {
  return {matrix[0].x * point.x + matrix[1].x * point.y + matrix[3].x,
          matrix[0].y * point.x + matrix[1].y * point.y + matrix[3].y};
}

Box2 Transformed(const Mat4& matrix, const Box2& box) {
  Vec2 first = Flat(matrix, box.min);
  Box2 result{first, first};
  result.Add(Flat(matrix, box.max));
  result.Add(Flat(matrix, {box.min.x, box.max.y}));
  result.Add(Flat(matrix, {box.max.x, box.min.y}));
  return result;
}

Box2 AreaOf(const SceneObject& target, const SceneObject& seenFrom) {
  if (Ref<UiRect> rect = target.Get<UiRect>()) return Transformed(SpaceMatrix(target, seenFrom), rect->LocalArea());
  if (Ref<Camera> camera = target.Get<Camera>()) return WithoutNotch(PictureOf(*camera, seenFrom));
  Vec2 place = Flat(SpaceMatrix(target, seenFrom), {0, 0});
  return {place, place};
}

// Cut out of the plane in which the object lies.
Box2 PictureOf(const Camera& camera, const SceneObject& seenFrom) {
  Plane plane{seenFrom.Forward(), seenFrom.Position()};
  Vec2 origin = camera.PixelOrigin();
  auto point = [&](float x, float y) {
    Ray ray = camera.ScreenToRay(origin + Vec2(x, y));
    std::optional<float> way = Hit(ray, plane);
    return Vec2(seenFrom.ToLocal(way ? ray.origin + ray.direction * *way : ray.origin));
  };
  Vec2 corner = point(0, 0);
  Box2 picture{corner, corner};
  picture.Add(point(static_cast<float>(camera.PixelWidth()), static_cast<float>(camera.PixelHeight())));
  return picture;
}

Box2 ScreenOf(const SceneObject& seenFrom) {
  UiUnits units = ScreenUnits();
  Vec2 half = Vec2(units.width, units.height) * 0.5f;
  Ref<UiRoot> root = seenFrom.GetInParents<UiRoot>();
  if (!root) return {-half, half};
  return Transformed(SpaceMatrix(*root->Owner(), seenFrom), {-half, half});
}

Box2 WithoutNotch(Box2 area) {
  float cut = std::min(Anchor::SideCut() * ScreenUnits().perPixel, area.Size().x * 0.5f);
  area.min.x += cut;
  area.max.x -= cut;
  return area;
}

}  // namespace engine
