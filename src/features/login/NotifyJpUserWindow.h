// Asks the players of the Japanese edition for their consent, at the very first start.
#pragma once

#include "core/Function.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

// The start goes on when both boxes are ticked and the player confirms. There is no other way out.
class NotifyJpUserWindow : public engine::Component {
 public:
  void Show() { Owner()->SetActive(true); }
  void SetConfirmAction(Function action) { confirmAction = std::move(action); }
  void OnClickCheckProtoBtn();    // the terms of use
  void OnClickAgreePrivacyBtn();  // the privacy policy
  void OnClickCancelBtn();
  void OnClickConfirmBtn();

  Ref<ButtonEx> CheckProtoBtn, CancelBtn, ConfirmBtn, AgreeProtoTextBtn, AgreePrivacyTextBtn;
  Ref<engine::Toggle> AgreeProtoToggle, AgreePrivacyToggle;
  Ref<engine::Label> CheckProtoBtnText, CancelBtnText, ConfirmBtnText, AgreeProtoToggleText, TitleText,
      ProtoContentText;
  Ref<engine::ProgressBar> scrollBar;  // of the notice
  bool isAgreeProto = false, isAgreePrivacy = false;
  Function confirmAction;

  void Awake() override;
  static void Describe(engine::TypeInfo<NotifyJpUserWindow>& type);

 private:
  void OnToggle();
};

struct NotifyJpUserWindowManager {
  static Ref<NotifyJpUserWindow> GetBox();  // made on first use; null without its template
  static void ShowNotifyJpUserWindow(Function action);

 private:
  static inline Ref<SceneObject> boxContainer_;
};

}  // namespace Tolvane::Mirel::View::Panel
