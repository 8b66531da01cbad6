#include "engine/ui/DragScrollView.h"

#include "engine/scene/SceneObject.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/ScrollView.h"

namespace engine {

Ref<ScrollView> DragScrollView::View() const { return view_ ? view_ : Owner()->GetInParents<ScrollView>(); }

void DragScrollView::OnPress(bool down) {
  const Ref<ScrollView> view = !down ? pressed_ : ActiveAndEnabled() ? View() : nullptr;
  if (view && view->Press(down)) pressed_ = down ? view : nullptr;  // a second finger changes nothing
}

void DragScrollView::OnDrag(Vec2) {
  if (pressed_ && ActiveAndEnabled()) pressed_->Drag();
}

void DragScrollView::OnScroll(float delta) {
  Ref<ScrollView> view = ActiveAndEnabled() ? View() : nullptr;
  if (view) view->Scroll(delta);
}

// An item that goes while it is held must not leave the view waiting for the release.
void DragScrollView::OnDisable() {
  if (pressed_) pressed_->Release();
  pressed_ = {};
}

void DragScrollView::Describe(TypeInfo<DragScrollView>& type) { type.Field("view", &DragScrollView::view_); }

}  // namespace engine
