#include "engine/ui/CenterOnChild.h"

#include <cfloat>

#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Places.h"
#include "engine/ui/ScrollView.h"

namespace engine {
namespace {

Vec2 WayToMiddle(const Panel& panel, const SceneObject& child) {  // in the panel's space, where its view can move
  Vec2 way = panel.LocalArea().Center() - Flat(SpaceMatrix(child, *panel.Owner()), {0, 0});
  const Ref<ScrollView> view = panel.Owner()->Get<ScrollView>();
  if (view && !view->CanMoveHorizontally()) way.x = 0;
  if (view && !view->CanMoveVertically()) way.y = 0;
  return way;
}

}  // namespace

void CenterOnChild::Recenter() {
  Ref<Panel> panel = Owner()->GetInParents<Panel>();
  if (!panel) return;
  Ref<SceneObject> nearest;
  float shortest = FLT_MAX;
  for (const Ref<SceneObject>& child : Owner()->Children()) {
    if (!child->ActiveSelf()) continue;
    float length = glm::length(WayToMiddle(*panel, *child));
    if (length < shortest) {
      nearest = child;
      shortest = length;
    }
  }
  CenterOn(nearest);
}

void CenterOnChild::CenterOn(Ref<SceneObject> child) {
  Ref<Panel> panel = Owner()->GetInParents<Panel>();
  if (!panel || !child) return;
  centered_ = child;
  const Vec2 way = WayToMiddle(*panel, *child);
  if (Ref<ScrollView> view = panel->Owner()->Get<ScrollView>()) view->DisableSpring();
  const SceneObject& object = *panel->Owner();
  PanelSpring::Begin(panel->Owner(), Vec3(LocalMatrix(object) * Vec4(way, 0, 1)), springStrength);
  OnCenter.CallGuarded(child);
}

void CenterOnChild::DragEnded() {
  if (ActiveAndEnabled()) Recenter();
}

void CenterOnChild::Start() {
  if (Ref<ScrollView> view = Owner()->GetInParents<ScrollView>())
    view->OnDragFinished += {this, &CenterOnChild::DragEnded};
  if (centered_)
    CenterOn(centered_);  // chosen before the first frame
  else
    Recenter();
}

void CenterOnChild::Describe(TypeInfo<CenterOnChild>& type) {
  FIELDS(springStrength);
  METHODS(Recenter, CenterOn);
}

}  // namespace engine
