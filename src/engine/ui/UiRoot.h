#pragma once

#include "engine/scene/Component.h"

namespace engine {

// The top of an interface: fits its units to the screen. Its children stand in a design of 1334 x 750 around the
// origin.
class UiRoot : public Component {
 public:
  static const std::vector<Ref<UiRoot>>& All();  // live ones by creation

  int ManualWidth() const;  // 1334, the design's
  int ActiveWidth() const;  // the screen in interface units
  int ActiveHeight() const;

  void Awake() override;
  void OnEnable() override;
  static void Describe(TypeInfo<UiRoot>& type);

 private:
  friend class UiLayout;
  void FitScreen();
};

struct UiUnits {
  int width, height;  // of the screen
  float perPixel;
};
UiUnits ScreenUnits();

}  // namespace engine
