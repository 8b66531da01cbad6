#include "features/login/IdCardCheckControl.h"

#include "config/ManagerCsv.h"
#include "core/GlobalErrorCode.h"
#include "engine/ui/Label.h"
#include "features/login/BindChecks.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/GetAwardsPanel.h"

namespace Tolvane {

using Mirel::View::Panel::GetAwardsPanel;

// IdCardRemind

void IdCardRemind::Awake() {
  GoBindBtn->onClick.Add({this, &IdCardRemind::GoCheck});
  CannelBtn->onClick.Add([] { IdCardCheckControl::GetInstance()->PutOff(); });
  ConfirmBtn->onClick.Add([] { IdCardCheckControl::GetInstance()->ShowReward(); });
}

void IdCardRemind::Init() {
  const bool isUnbound = BindCheck::IsGuestWithoutContact();
  currentType = isUnbound ? UserType::UnBind : UserType::Bind;
  remindText->SetText(GameTables().GetNameStatic(isUnbound ? GlobalErrorCode::BIND_ID_CARD_VISITOR_CAN_NOT_PAY
                                                           : GlobalErrorCode::BIND_ID_CARD_BEFORE_PAY));
  remindText->Owner()->Children()[0]->SetActive(true);
}

void IdCardRemind::GoCheck() {
  const Ref<IdCardCheckControl> panel = IdCardCheckControl::GetInstance();
  if (currentType == UserType::Bind)
    panel->OpenBindCheckPanel();
  else
    panel->OpenUnBindCheckPanel();
}

void IdCardRemind::CheckSuccessfulCallBack() {
  remindText->SetText(GameTables().GetNameStatic(GlobalErrorCode::BIND_ID_CARD_SUCCESS));
  remindText->Owner()->Children()[0]->SetActive(false);
  ConfirmBtn->Owner()->SetActive(true);
  GoBindBtn->Owner()->SetActive(false);
  CannelBtn->Owner()->SetActive(false);
}

void IdCardRemind::Describe(engine::TypeInfo<IdCardRemind>& type) {
  FIELDS(remindText, GoBindBtn, CannelBtn, ConfirmBtn);
}

// IdCardCheckControl

Ref<IdCardCheckControl> IdCardCheckControl::GetInstance() { return ScreenTools::SharedPopup(instance_, path); }

void IdCardCheckControl::ShowOnly(const engine::Component& part) {
  const std::initializer_list<const engine::Component*> parts = {&*RemindPanel, &*BindCheckPanel, &*UnBindCheckPanel};
  for (const engine::Component* each : parts) each->Owner()->SetActive(each == &part);
}

void IdCardCheckControl::OpenIdCardRemindPanel(Function purchase) {
  action_ = std::move(purchase);
  ShowOnly(*RemindPanel);
  RemindPanel->Init();
  OpenPanel(nullptr);
}

void IdCardCheckControl::OpenBindCheckPanel() {
  ShowOnly(*BindCheckPanel);
  BindCheckPanel->Init();
}

void IdCardCheckControl::OpenUnBindCheckPanel() {
  ShowOnly(*UnBindCheckPanel);
  UnBindCheckPanel->Init();
}

void IdCardCheckControl::CheckSuccessful() {
  ShowOnly(*RemindPanel);
  RemindPanel->CheckSuccessfulCallBack();
}

void IdCardCheckControl::PutOff() {
  const Function purchase = std::move(action_);
  ClosePanel();  // first, since the purchase may open a window of its own
  purchase();
}

void IdCardCheckControl::ShowReward() {
  ClosePanel();
  GetAwardsPanel::ShowShopFallItem(loot, weapon);
}

void IdCardCheckControl::ClosePanel() {
  if (instance_ != this) return;  // closed already, in this frame
  instance_ = nullptr;
  engine::Destroy(Owner());
}

void IdCardCheckControl::Describe(engine::TypeInfo<IdCardCheckControl>& type) {
  FIELDS(RemindPanel, BindCheckPanel, UnBindCheckPanel);
}

}  // namespace Tolvane
