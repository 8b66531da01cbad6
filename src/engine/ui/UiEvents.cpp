#include "engine/ui/UiEvents.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UiCamera.h"
#include "engine/ui/UiPointer.h"

namespace engine {

UiTouch& UiEvents::Touch() {
  UiPointer& pointer = UiPointer::Instance();
  return pointer.touch ? *pointer.touch : pointer.idle;
}

Ref<SceneObject> UiEvents::Hovered() { return UiPointer::Instance().hovered; }
Ref<SceneObject> UiEvents::Selected() { return UiPointer::Instance().selected; }
void UiEvents::Select(Ref<SceneObject> object) { UiPointer::Instance().Select(object); }
Vec3 UiEvents::LastHit() { return UiPointer::Instance().lastHit; }
Signal<Ref<SceneObject>>& UiEvents::OnAnyClick() { return UiPointer::Instance().onAnyClick; }

Ref<Camera> UiEvents::View() {
  if (Ref<Camera> latest = UiPointer::Instance().view) return latest;
  const auto& all = UiCamera::All();
  return all.empty() ? nullptr : all[0]->Owner()->Get<Camera>();
}

bool UiEvents::IsOverUi(int finger) {
  const UiPointer::Press* press = UiPointer::Instance().Find(finger);
  return press && press->isOverUi;
}

}  // namespace engine
