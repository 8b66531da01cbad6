#include "tools/debug/tests/SmartWatch.h"

#include "engine/input/Input.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

Ref<SmartWatch> SmartWatch::GetInstance() {
  return ScreenTools::SharedPopup(s_Current, path, AssetsManager::AssetsType::Temp_SmartWatch);
}

void SmartWatch::Awake() {
  s_Current = this;
  buttonAngleOffsetTarget = buttonAngleOffset = hideButtonOffsetTarget;
  UIPanelSingle::Awake();
  ScreenTools::OnClick(closeButton, {this, &SmartWatch::OnButtonClick});
  ScreenTools::OnClick(watchButton, {this, [this] { OpenPanel(nullptr); }});
}

void SmartWatch::OpenPanel(UIDataPtr mData) {
  UIPanelSingle::OpenPanel(std::move(mData));
  buttons = buttonContainer->GetAllInChildren<ButtonEx>();
  for (const auto& button : buttons) ScreenTools::OnClick(button, {this, &SmartWatch::OnButtonClick});
  buttonAngleOffsetTarget = showButtonOffsetTarget;
  ScreenTools::Show(closeButton);
  ScreenTools::Hide(watchButton);
  CancelCalls();
}

void SmartWatch::ClosePanel(Function) {
  buttonAngleOffsetTarget = hideButtonOffsetTarget;
  ScreenTools::Hide(closeButton);
  ScreenTools::Show(watchButton);
  CancelCalls();
}

void SmartWatch::CloseComplete() {
  isOpen = false;
  Owner()->SetActive(false);
}

void SmartWatch::Update() {
  constexpr float kShareOfWay = 0.1f;  // in each frame
  if (engine::Input::KeyUp(engine::KeyCode::O))
    OpenPanel(nullptr);
  else if (engine::Input::KeyUp(engine::KeyCode::C))
    ClosePanel({});

  if (buttons.empty()) return;
  buttonAngleOffset = std::lerp(buttonAngleOffset, buttonAngleOffsetTarget, kShareOfWay);
  const float step = (endAgnle - startAngle) / static_cast<float>(buttons.size());
  for (size_t i = 0; i < buttons.size(); ++i) {
    const float angle = startAngle + step * static_cast<float>(i) + buttonAngleOffset;
    ScreenTools::Place(buttons[i], UITool::GetCirclePos({0, 0}, angle, radius));
  }
}

void SmartWatch::Describe(engine::TypeInfo<SmartWatch>& type) {
  FIELDS(buttonContainer, closeButton, watchButton, radius, startAngle, endAgnle);
}

}  // namespace Tolvane::Mirel::View::Panel
