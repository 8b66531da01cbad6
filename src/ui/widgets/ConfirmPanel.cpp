#include "ui/widgets/ConfirmPanel.h"

#include "config/ManagerCsv.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Toggle.h"
#include "model/GameState.h"
#include "model/player/ProtocolConstant.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

bool& SkipFlagOf(ConfirmPanel::SkinConfirm kind) {
  auto& session = Data::NetIO::ProtocolConstant::Instance();
  if (kind == ConfirmPanel::SkinConfirm::Gold) return session.IsSkinConfimrGold;
  return kind == ConfirmPanel::SkinConfirm::Diamond ? session.IsSkinConfirmDiamond : session.IsSkinConfimrDraw;
}

}  // namespace

Ref<ConfirmPanel> ConfirmPanel::current_;

Ref<ConfirmPanel> ConfirmPanel::GetInstance() {
  return ScreenTools::SharedPopup(current_, "UI/Prefab/Common/ConfirmPanel");
}

void ConfirmPanel::Awake() {
  UIPanelSingle::Awake();
  // Derived panels lie inside activity screens, where another screen's question would not be seen.
  if (typeid(*this) == typeid(ConfirmPanel)) current_ = this;
  if (closeButton) closeButton->onClick.Add({this, &ConfirmPanel::OnButtonNoClick});
  if (noButton) noButton->onClick.Add({this, &ConfirmPanel::OnButtonNoClick});
  if (yesButton) yesButton->onClick.Add({this, &ConfirmPanel::OnButtonYesClick});
  if (checkBox) checkBox->onChange.Add({this, &ConfirmPanel::OnCheckBoxChanged});
  UITool::LoadMissingAtlas({TitleIcon, TitleBG, Box, blackMask}, UITool::kFrameAtlas);
  UITool::LoadMissingAtlas({Yes, No}, UITool::kButtonAtlas);
}

void ConfirmPanel::OpenPanel(const std::string& title, const std::string& desc, Function yesEventCallBack,
                             Function noEventCallBack, IconTypes, bool isShowBlackMask) {
  UIPanelSingle::OpenPanel(nullptr);
  if (titleLabel) titleLabel->SetText(title);
  if (descLabel) descLabel->SetText(desc);
  buttonYesClickEvent_ = std::move(yesEventCallBack);
  buttonNoClickEvent_ = std::move(noEventCallBack);
  if (blackMask) blackMask->Owner()->SetActive(isShowBlackMask);
  if (checkBox) checkBox->Owner()->SetActive(false);
}

void ConfirmPanel::OpenDiamondPanel(const std::string& title, const std::string& desc, SkinConfirm _skin,
                                    Function yesEventCallBack, Function noEventCallBack) {
  OpenPanel(title, desc, std::move(yesEventCallBack), std::move(noEventCallBack));
  currentSkin_ = _skin;
  if (checkBoxRemind) checkBoxRemind->SetText(GameTables().GetNameStatic("KrConfirmRemind"));
  if (!checkBox) return;
  checkBox->Owner()->SetActive(true);
  checkBox->SetValue(false);
}

void ConfirmPanel::OnCheckBoxChanged() { SkipFlagOf(currentSkin_) = checkBox->Value(); }

// A second tap, during the closing animation, is no second answer.
void ConfirmPanel::Answer(Function callback) {
  if (!isOpen) return;
  ClosePanel({});
  callback();
}

void ConfirmPanel::ClosePanel(Function action) {
  buttonYesClickEvent_ = {};
  buttonNoClickEvent_ = {};
  UIPanelSingle::ClosePanel(std::move(action));
}

void ConfirmPanel::Describe(engine::TypeInfo<ConfirmPanel>& type) {
  using Self = ConfirmPanel;
  OPTIONALS(TitleIcon, TitleBG, Box, Yes, No, blackMask);
  FIELDS(titleLabel, descLabel);
  OPTIONALS(cancelButtonLabel, confirmButtonLabel, closeButton);
  FIELDS(noButton, yesButton);
  OPTIONALS(checkBox, checkBoxRemind);
  type.Static("GetInstance", &GetInstance);
  type.Method("OpenPanel",
              static_cast<void (Self::*)(const std::string&, const std::string&, Function, Function, IconTypes, bool)>(
                  &Self::OpenPanel));
  METHODS(OpenDiamondPanel, DirectClosePanel);
}

}  // namespace Tolvane::Mirel::View::Panel
