#include "features/login/JPCustomerServiceWindow.h"

#include "config/ManagerCsv.h"
#include "core/GUtilTime.h"
#include "core/StringUtil.h"
#include "engine/base/DateTime.h"
#include "engine/ui/TextInput.h"
#include "model/GameState.h"
#include "model/player/ProtocolConstant.h"
#include "platforms/JPSDKHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using Mirel::Data::NetIO::ProtocolConstant;
using Type = JPCustomerServiceWindowType;

void JPCustomerServiceWindow::Awake() {
  CommonScenePanel::Awake();
  CloseBtn->onClick.Add({this, &JPCustomerServiceWindow::OnClickCloseBtn});
  ConsumptionConfirmBtn->onClick.Add({this, &JPCustomerServiceWindow::OnClickConsumptionConfirmBtn});
  BugReportConfirmBtn->onClick.Add({this, &JPCustomerServiceWindow::OnClickBugReportConfirmBtn});
}

void JPCustomerServiceWindow::Show(Type type) {
  const bool isBug = type == Type::BugReportWindow;
  OpenPanel(nullptr);
  BugReportContainer->SetActive(isBug);
  ConsumptionContainer->SetActive(!isBug);

  const engine::DateTime now = GUtilTime::serverTimeLocalTime();
  const std::pair<Input, int> fields[] = {{isBug ? BugMonthInput : ConsumptionMonthInput, now.Month()},
                                          {isBug ? BugDayInput : ConsumptionDayInput, now.Day()},
                                          {isBug ? BugHourInput : ConsumptionHourInput, now.Hour()},
                                          {isBug ? BugMinuteInput : ConsumptionMinuteInput, now.Minute()}};
  for (const auto& [input, value] : fields) input->SetValue(std::to_string(value));
}

void JPCustomerServiceWindow::OnClickConsumptionConfirmBtn() {
  Close();
  SendServiceMail("JpServiceEmailConsumptionBody",
                  {ConsumptionOrderInput->Value(), ConsumptionMonthInput->Value(), ConsumptionDayInput->Value(),
                   ConsumptionHourInput->Value(), ConsumptionMinuteInput->Value()});
  Mirel::View::UIFrame::UISceneManager::getInstance().GoBackMainScene();
}

void JPCustomerServiceWindow::OnClickBugReportConfirmBtn() {
  Close();
  SendServiceMail("JpServiceEmailBugReportBody",
                  {BugMonthInput->Value(), BugDayInput->Value(), BugHourInput->Value(), BugMinuteInput->Value()});
  Mirel::View::UIFrame::UISceneManager::getInstance().GoBackMainScene();
}

void JPCustomerServiceWindow::Describe(engine::TypeInfo<JPCustomerServiceWindow>& type) {
  FIELDS(ConsumptionContainer, BugReportContainer, CloseBtn, ConsumptionConfirmBtn, BugReportConfirmBtn,
         ConsumptionOrderInput, ConsumptionMonthInput, ConsumptionDayInput, ConsumptionHourInput,
         ConsumptionMinuteInput, BugMonthInput, BugDayInput, BugHourInput, BugMinuteInput);
}

Ref<JPCustomerServiceWindow> JPCustomerServiceWindowManager::GetBox() {
  return ScreenTools::SharedPopup(boxContainer_, "UI/Prefab/JPCustomerService/JPCustomerService");
}

void JPCustomerServiceWindowManager::ShowJPCustomerServiceWindow(Type type) {
  if (type != Type::ConsumptionWindow && type != Type::BugReportWindow) return;
  if (const Ref<JPCustomerServiceWindow> window = GetBox()) window->Show(type);
}

void SendServiceMail(const char* body, std::vector<std::string> values) {
  const ProtocolConstant& session = ProtocolConstant::Instance();
  values.push_back(session.UID);
  values.push_back(session.RoleID);
  JPSDKHelper::GetInstance().SendEmail(GameTables().GetClientPlatformConstant("JpServiceEmail"), "",
                                       StringUtil::Fill(GameTables().GetClientPlatformConstant(body), values));
}

}  // namespace Tolvane
