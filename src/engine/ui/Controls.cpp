#include "engine/ui/Controls.h"

#include "engine/math/Shapes.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UiEvents.h"

namespace engine {

std::optional<Vec2> TouchedPoint(const SceneObject& object, Vec2 pixels) {
  Ref<Camera> camera = UiEvents::View();
  if (!camera) return std::nullopt;
  Ray ray = camera->ScreenToRay(pixels);
  std::optional<float> way = Hit(ray, Plane{object.Forward(), object.Position()});
  if (!way) return std::nullopt;
  return Vec2(object.ToLocal(ray.origin + ray.direction * *way));
}

std::vector<Ref<SceneObject>> SortedChildren(const SceneObject& parent, bool byName,
                                             const Delegate<int(Ref<SceneObject>, Ref<SceneObject>)>& compare) {
  std::vector<Ref<SceneObject>> children = parent.Children();
  std::erase_if(children, [](const Ref<SceneObject>& child) { return !child->ActiveSelf(); });
  if (byName)
    std::ranges::stable_sort(children, {},
                             [](const Ref<SceneObject>& child) -> const std::string& { return child->Name(); });
  if (compare) std::ranges::stable_sort(children, [&](const auto& a, const auto& b) { return compare(a, b) < 0; });
  return children;
}

}  // namespace engine
