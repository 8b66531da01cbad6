#include "engine/ui/UiCamera.h"

#include "engine/core/Services.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"

namespace engine {
namespace {

struct UiCameras {
  std::vector<Ref<UiCamera>> all;
};

}  // namespace

const std::vector<Ref<UiCamera>>& UiCamera::All() {
  auto& all = Services::Get<UiCameras>().all;
  std::erase_if(all, [](const Ref<UiCamera>& camera) { return !camera; });
  auto depth = [](const Ref<UiCamera>& each) {
    Ref<Camera> camera = each->Owner()->Get<Camera>();
    return camera ? camera->Depth() : 0;
  };
  if (!std::ranges::is_sorted(all, std::greater(), depth)) std::ranges::stable_sort(all, std::greater(), depth);
  return all;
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
