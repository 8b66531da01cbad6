// The rules of the screens of the game's own account service: input checks, password masking and verification codes.
#pragma once

#include <memory>
#include <string>

#include "core/Function.h"

namespace Tolvane {
class ButtonEx;
}
namespace Tolvane::Mirel::Data::NetIO {
class NetMsgBase;
}
namespace Tolvane::Mirel::View::Common {
class CustomInput;
}

namespace Tolvane::Mirel::View::Panel {

struct AccountScreenRules {
  // Each returns null if the text is acceptable, else the key of the tip.
  static const char* CheckPhone(const std::string& number);
  static const char* CheckEmail(const std::string& address);
  static const char* CheckAccountName(const std::string& name);  // an address or a phone number
  static const char* CheckPassword(const std::string& password);
  static const char* CheckIdentity(const std::string& name, const std::string& idNumber);

  static bool Refuses(const char* key);  // shows the tip of a failed check

  // For binding a phone or an address. The first one also takes a password.
  static bool HasNoContact();  // neither is bound
  static void AskForCode(const std::string& target, const char* usertype, Function onSent);

  // Lets the login screen report the request's error and time-out, and its failure if that has no handler yet.
  static void BindLoginHandlers(Data::NetIO::NetMsgBase& request);
};

// For a minute after a code was sent, a timer stands in place of the button that asks for one. It lies two levels above
// its label.
struct CodeWait {
  static void Start(Ref<ButtonEx> button, Ref<engine::Label> timer);
  static void Show(const Ref<ButtonEx>& button, const Ref<engine::Label>& timer, bool isWaiting);
  static void ShowSeconds(engine::Label& timer, float seconds);
};

// The eye beside a password input, which shows what is typed or masks it again.
class PasswordEye : public engine::Component {
 public:
  void OnClickHidePWBtn();

  Ref<Common::CustomInput> accPWInput;
  Ref<ButtonEx> hidePWBtn;
  Ref<engine::Sprite> hidePWIcon;
  bool hidePass = true;

  void Awake() override;
  void OnEnable() override;  // masked again, each time
  static void Describe(engine::TypeInfo<PasswordEye>& type);
};

// Asks for a verification code, and counts the wait for the next one down on the resend button.
class VerificationCodeStep : public engine::Component {
 public:
  enum class Countdown { RegistrationSms, LoginSms, Mail };

  // Goes straight to the code step if this target's code is still under way.
  void Ask(const std::string& typedTarget);
  void Resend();
  void StartCountdown();

  Ref<ButtonEx> resendButton;
  Ref<engine::Label> resendLabel;

  // Set by the view.
  Countdown countdown = Countdown::RegistrationSms;
  Delegate<void(const std::string& target, Function onSuccess)> sendRequest;
  Function showCodeStep;

  std::string phone2ReciveSms;  // the number or address that the last code was asked for

  void Awake() override;
  static void Describe(engine::TypeInfo<VerificationCodeStep>& type);

 private:
  void Refresh();
  bool IsCountingDown() const;
  int SecondsLeft() const;
};

}  // namespace Tolvane::Mirel::View::Panel
