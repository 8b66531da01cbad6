// The forms of the Japanese customer service. Each is sent as a mail, which the player finishes in his mail program.
#pragma once

#include <string>
#include <vector>

#include "ui/framework/panels/CommonScenePanel.h"

namespace Tolvane {

class ButtonEx;

enum class JPCustomerServiceWindowType { ConsumptionWindow, BugReportWindow, SuggestWindow, OtherWindow };

class JPCustomerServiceWindow : public Mirel::View::Panel::CommonScenePanel {
 public:
  using Input = Ref<engine::TextInput>;

  void Show(JPCustomerServiceWindowType type);  // the last two have no form
  void Close() { ClosePanel({}); }
  Function BackAction() override { return {this, &JPCustomerServiceWindow::Close}; }
  void OnClickCloseBtn() { Close(); }
  void OnClickConsumptionConfirmBtn();
  void OnClickBugReportConfirmBtn();

  Ref<SceneObject> ConsumptionContainer, BugReportContainer;
  Ref<ButtonEx> CloseBtn, ConsumptionConfirmBtn, BugReportConfirmBtn;
  Input ConsumptionOrderInput, ConsumptionMonthInput, ConsumptionDayInput, ConsumptionHourInput, ConsumptionMinuteInput;
  Input BugMonthInput, BugDayInput, BugHourInput, BugMinuteInput;

  void Awake() override;
  static void Describe(engine::TypeInfo<JPCustomerServiceWindow>& type);
};

struct JPCustomerServiceWindowManager {
  static void ShowJPCustomerServiceWindow(JPCustomerServiceWindowType type);
  static Ref<JPCustomerServiceWindow> GetBox();  // made on first use; null without its template

 private:
  static inline Ref<JPCustomerServiceWindow> boxContainer_;
};

// `body` is the client constant with the text, whose marks `{0}` and so on stand for the values and then for the
// player's account and role.
void SendServiceMail(const char* body, std::vector<std::string> values = {});

}  // namespace Tolvane
