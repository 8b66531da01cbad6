#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/UiEvents.h"

namespace engine {

class ScrollView;

// On a list item: forwards presses, drags and the wheel to its scroll view.
class DragScrollView : public Component, public UiHandler {
 public:
  Ref<ScrollView> View() const;  // By default the nearest one above it.
  void SetView(Ref<ScrollView> value) { view_ = value; }

  void OnPress(bool down) override;
  void OnDrag(Vec2 pixels) override;
  void OnScroll(float delta) override;
  void OnDisable() override;
  static void Describe(TypeInfo<DragScrollView>& type);

 private:
  Ref<ScrollView> view_, pressed_;  // pressed: the one that still waits for the release
};

}  // namespace engine
