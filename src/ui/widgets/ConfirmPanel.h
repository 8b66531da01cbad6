// The yes-or-no question that screens ask before a step that costs something or cannot be undone.
#pragma once

#include <string>

#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

//   if (auto box = ConfirmPanel::GetInstance()) box->OpenPanel(title, text, {this, &Mail::DeleteAll});
//
// An answer closes the panel before its callback runs, so the callback may ask the next question. The back key closes
// it without an answer.
class ConfirmPanel : public UIPanelSingle {
 public:
  enum class IconTypes { Warning, Error };
  enum class SkinConfirm { Gold, Diamond, Draw };

  static Ref<ConfirmPanel> GetInstance();  // created on first use in each scene; null without its template

  using UIPanelSingle::OpenPanel;
  void OpenPanel(const std::string& title, const std::string& desc, Function yesEventCallBack,
                 Function noEventCallBack = {}, IconTypes iconType = IconTypes::Warning, bool isShowBlackMask = true);
  // Has a box to tick, which sets that kind's flag in ProtocolConstant. Callers do not ask while the flag is set.
  void OpenDiamondPanel(const std::string& title, const std::string& desc, SkinConfirm _skin, Function yesEventCallBack,
                        Function noEventCallBack = {});

  void OnButtonYesClick() { Answer(buttonYesClickEvent_); }
  void OnButtonNoClick() { Answer(buttonNoClickEvent_); }
  void DirectClosePanel() { ClosePanel({}); }
  Function BackAction() override { return {this, &ConfirmPanel::DirectClosePanel}; }
  void ClosePanel(Function action) override;

  Ref<engine::Sprite> TitleIcon, TitleBG, Box, Yes, No, blackMask;
  Ref<engine::Label> titleLabel, descLabel, cancelButtonLabel, confirmButtonLabel, checkBoxRemind;
  Ref<ButtonEx> closeButton, noButton, yesButton;
  Ref<engine::Toggle> checkBox;

  void Awake() override;
  static void Describe(engine::TypeInfo<ConfirmPanel>& type);

 private:
  void Answer(Function callback);
  void OnCheckBoxChanged();

  static Ref<ConfirmPanel> current_;
  Function buttonYesClickEvent_, buttonNoClickEvent_;
  SkinConfirm currentSkin_ = SkinConfirm::Gold;
};

}  // namespace Tolvane::Mirel::View::Panel
