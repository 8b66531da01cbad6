#include "engine/ui/UiCamera.h"

#include "engine/core/Services.h"
#include "engine/input/Screen.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UiLayout.h"
#include "engine/ui/UiPointer.h"
#include "engine/ui/UiRoot.h"

namespace engine {
namespace {

struct UiCameras {
  std::vector<Ref<UiCamera>> all;
};

}  // namespace

const std::vector<Ref<UiCamera>>& UiCamera::All() {
  auto& all = Services::Get<UiCameras>().all;
  std::erase_if(all, [](const Ref<UiCamera>& camera) { return !camera; });
  // Cameras draw in this order: of two at one depth the younger lies on top.
  auto order = [](const Ref<UiCamera>& each) {
    Ref<Camera> camera = each->Owner()->Get<Camera>();
    return camera ? std::pair(camera->Depth(), camera->Id()) : std::pair(0.0f, 0);
  };
  if (!std::ranges::is_sorted(all, std::greater(), order)) std::ranges::stable_sort(all, std::greater(), order);
  return all;
}

Ref<Camera> UiCamera::Showing(const SceneObject& object) {
  Ref<Camera> any;
  for (const Ref<UiCamera>& each : All()) {
    Ref<Camera> camera = each->Owner()->Get<Camera>();
    if (!camera || !camera->ActiveAndEnabled() || !(camera->CullingMask() >> object.Layer() & 1)) continue;
    if (each->Owner()->GetInParents<UiRoot>() == object.GetInParents<UiRoot>()) return camera;
    if (!any) any = camera;
  }
  return any;
}

Ref<SceneObject> UiCamera::TouchedAt(const SceneObject& control) {
  const Ref<Collider> collider = control.Get<Collider>();
  const Ref<Camera> camera = collider ? Showing(control) : nullptr;
  if (!camera) return nullptr;
  const Vec3 middle = collider->WorldBounds().Center();
  const Ref<Panel> panel = control.GetInParents<Panel>();
  if (panel && UiLayout::IsClippedAway(*panel, middle)) return nullptr;
  const Vec2 pixel = camera->WorldToScreen(middle);
  if (pixel != glm::clamp(pixel, Vec2(0), Vec2(Screen::Width(), Screen::Height()))) return nullptr;
  return UiPointer::Instance().HitAt(pixel, false).object;
}

void UiCamera::OnEnable() { Services::Get<UiCameras>().all.push_back(this); }
void UiCamera::OnDisable() { std::erase(Services::Get<UiCameras>().all, this); }

void UiCamera::Describe(TypeInfo<UiCamera>& type) {
  type.Property("eventMask", &UiCamera::EventMask, &UiCamera::SetEventMask);
  type.Property("useTouch", &UiCamera::UseTouch, &UiCamera::SetUseTouch);
  type.Property("useMouse", &UiCamera::UseMouse, &UiCamera::SetUseMouse);
  type.Property("useKeys", &UiCamera::UseKeys, &UiCamera::SetUseKeys);
  type.Property("useController", &UiCamera::UseController, &UiCamera::SetUseController);
}

}  // namespace engine
