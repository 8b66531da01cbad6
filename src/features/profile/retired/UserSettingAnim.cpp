#include "features/profile/retired/UserSettingAnim.h"

#include "engine/ui/UiTween.h"
#include "model/player/ProtocolConstant.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {
namespace {

void Toggle(bool& isOpen, engine::UiTween& tween, bool& isOtherOpen, engine::UiTween& other) {
  if (isOtherOpen) other.PlayReverse();
  isOtherOpen = false;
  isOpen = !isOpen;
  isOpen ? tween.PlayForward() : tween.PlayReverse();
}

}  // namespace

void UserSettingAnim::TelClick() {
  Toggle(isOpenTel, *telephoneTW, isOpenEm, *emailTW);
  ShowMarks();
}

void UserSettingAnim::EmailClick() {
  Toggle(isOpenEm, *emailTW, isOpenTel, *telephoneTW);
  ShowMarks();
}

// A row whose binding is there has none.
void UserSettingAnim::ShowMarks() const {
  const auto& session = Mirel::Data::NetIO::ProtocolConstant::Instance();
  if (session.LoginPhone.empty()) {
    ScreenTools::Show(isOpenTelIcon, isOpenTel);
    ScreenTools::Show(isCloseTelIcon, !isOpenTel);
  }
  if (session.LoginMail.empty()) {
    ScreenTools::Show(isOpenEmIcon, isOpenEm);
    ScreenTools::Show(isCloseEmIcon, !isOpenEm);
  }
}

void UserSettingAnim::Describe(engine::TypeInfo<UserSettingAnim>& type) {
  FIELDS(telephoneTW, emailTW, isOpenTelIcon, isCloseTelIcon, isOpenEmIcon, isCloseEmIcon, telBtn, emBtn, telNumber,
         emailText);
  METHODS(TelClick, EmailClick);
}

}  // namespace Tolvane
