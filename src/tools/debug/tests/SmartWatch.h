// A menu that swings its buttons out on an arc, as a trial.
#pragma once

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

// The panel itself stays on the screen when its fan is folded.
class SmartWatch : public UIPanelSingle {
 public:
  static constexpr float hideButtonOffsetTarget = -60, showButtonOffsetTarget = 0;  // degrees
  static constexpr const char* path = "UI/Prefab/SmartWatchPanel";
  static inline Ref<SmartWatch> s_Current;

  static Ref<SmartWatch> GetInstance();

  void OpenPanel(UIDataPtr mData) override;
  void ClosePanel(Function action) override;
  void OnButtonClick() { ClosePanel({}); }
  void CloseComplete();

  Ref<SceneObject> buttonContainer;
  Ref<ButtonEx> closeButton, watchButton;
  float radius = 0;
  float startAngle = 0, endAgnle = 0;  // degrees
  float buttonAngleOffsetTarget = hideButtonOffsetTarget, buttonAngleOffset = hideButtonOffsetTarget;
  std::vector<Ref<ButtonEx>> buttons;

  void Awake() override;
  void Update() override;
  static void Describe(engine::TypeInfo<SmartWatch>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
