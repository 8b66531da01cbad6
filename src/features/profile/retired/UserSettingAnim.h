// Two rows that open below their headers, one at a time: the older form of the account's phone and e-mail.
#pragma once

namespace Tolvane {

class ButtonEx;

class UserSettingAnim : public engine::Component {
 public:
  void TelClick();
  void EmailClick();

  static void Describe(engine::TypeInfo<UserSettingAnim>& type);

  Ref<engine::UiTween> telephoneTW, emailTW;
  Ref<SceneObject> isOpenTelIcon, isCloseTelIcon, isOpenEmIcon, isCloseEmIcon;
  Ref<ButtonEx> telBtn, emBtn;
  bool isOpenTel = false, isOpenEm = false;
  Ref<engine::Label> telNumber, emailText;

 private:
  void ShowMarks() const;
};

}  // namespace Tolvane
