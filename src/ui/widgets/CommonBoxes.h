// The small boxes that templates carry: a passing tip, the waiting indicator and a plain question.
#pragma once

#include <string>

#include "engine/ui/EventList.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

// A message that closes by itself. Its template is "UI/Prefab/Common/TipsBox".
class CommonTipsBox : public UIPanelSingle {
 public:
  static constexpr int MIN_WIDTH = 500;
  static constexpr float duration = 1;       // seconds
  static inline Ref<CommonTipsBox> current;  // created last

  void OpenPanel(const std::string& text);  // does nothing if that text is shown already
  void ClosePanel(Function action) override;
  void OnClickClosePanel() { UIPanelSingle::ClosePanel({}); }

  Ref<engine::Label> tipsLabel;
  Ref<engine::Sprite> bg;

  void Awake() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<CommonTipsBox>& type);

 private:
  using UIPanelSingle::OpenPanel;
  engine::Routine CloseAfterDuration();

  std::string text_;  // empty while none is shown
};

class CommonWaitingBox : public UIPanelSingle {
 public:
  static constexpr float maxShowTime = 999;  // seconds, after which a forgotten box closes
  static constexpr float maxWaitTime = 30;

  void OpenPanel(UIDataPtr data) override;
  void ClosePanel(Function action) override { Close(); }

  static void Describe(engine::TypeInfo<CommonWaitingBox>& type);

 private:
  void Close() { UIPanelSingle::ClosePanel({}); }
};

// A question whose answers are wired in its template.
class ConfirmBoxPanel : public UIPanelSingle {
 public:
  using UIPanelSingle::OpenPanel;
  void OpenPanel(const std::string& title, const std::string& description);
  void Confirm() { Answer(OnConfirm); }
  void Cancel() { Answer(OnCancel); }

  Ref<engine::Label> titleLabel, descriptionLabel;
  engine::EventList OnConfirm, OnCancel;

  static void Describe(engine::TypeInfo<ConfirmBoxPanel>& type);

 private:
  void Answer(engine::EventList& handlers);
};

// The root of a screen that only holds a message box.
class MessageBoxPanel : public CommonScenePanel {
 public:
  Ref<engine::Component> box;

  static void Describe(engine::TypeInfo<MessageBoxPanel>& type) { OPTIONALS(box); }
};

}  // namespace Tolvane::Mirel::View::Panel
