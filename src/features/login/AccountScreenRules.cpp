#include "features/login/AccountScreenRules.h"

#include "config/ManagerCsv.h"
#include "core/GlobalErrorCode.h"
#include "core/RegUtils.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/TextLayout.h"
#include "features/login/LoginFormal.h"
#include "model/GameState.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetMsgField.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/AccountRequests.h"
#include "rules/AcountInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/text/CustomInput.h"

namespace Tolvane::Mirel::View::Panel {

using Common::Utils::RegUtils;
using Data::NetIO::ProtocolConstant;
namespace Text = engine::Text;

const char* AccountScreenRules::CheckPhone(const std::string& number) {
  if (!RegUtils::CheckIsNumAndLong(number)) return GlobalErrorCode::INPUT_PHONE_NUMBER_WRONG;
  const int prefix = Text::ToInt(number.substr(0, 3)).value_or(0);
  return RegUtils::IsLegalPhonePrefix(prefix) ? nullptr : GlobalErrorCode::INPUT_PHONE_PREFIX_WRONG;
}

const char* AccountScreenRules::CheckEmail(const std::string& address) {
  constexpr int kShortest = 6, kLongest = 50;
  const int length = Text::Length16(address);
  if (length < kShortest || length > kLongest) return GlobalErrorCode::EMAIL_ADDRESS_LENGH_WRONG;
  return RegUtils::IsLegalEmailAdress(address) ? nullptr : GlobalErrorCode::EMAIL_ADDRESS_WRONG;
}

const char* AccountScreenRules::CheckAccountName(const std::string& name) {
  return RegUtils::IsLegalEmailAdress(name) || !CheckPhone(name) ? nullptr
                                                                 : GlobalErrorCode::INPUT_PHONE_NUMBER_OR_EMAIL;
}

const char* AccountScreenRules::CheckPassword(const std::string& password) {
  if (RegUtils::CheckPasswordContent(password)) return nullptr;
  return GlobalErrorCode::PASSWORD_ONLY_BE_NUM_LETTER_PUNCTUATION_STR;
}

const char* AccountScreenRules::CheckIdentity(const std::string& name, const std::string& idNumber) {
  using Data::Entity::AcountInfoHelper;
  if (!AcountInfoHelper::CheckRealName(name)) return GlobalErrorCode::BIND_ID_CARD_NAME_WRONG;
  return AcountInfoHelper::CheckIDCard18(idNumber) ? nullptr : GlobalErrorCode::BIND_ID_CARD_WRONG;
}

bool AccountScreenRules::Refuses(const char* key) {
  if (key) NetworkAlertUI::TryShowWarningTipByTag(key);
  return key != nullptr;
}

bool AccountScreenRules::HasNoContact() {
  const ProtocolConstant& session = ProtocolConstant::Instance();
  return session.LoginPhone.empty() && session.LoginMail.empty();
}

void AccountScreenRules::AskForCode(const std::string& target, const char* usertype, Function onSent) {
  const auto request = std::make_shared<Data::NetIO::AccountUpdatePassReqVerification>(
      target, Data::NetIO::NetMsgField::mflagBind, usertype, ProtocolConstant::Instance().UID);
  request->OnSuccessfulDelegate += std::move(onSent);
  Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(request);
}

void AccountScreenRules::BindLoginHandlers(Data::NetIO::NetMsgBase& request) {
  const Ref<LoginFormal> screen = LoginFormal::GetInstance();
  if (request.OnFailedDelegate.Count() == 0) request.OnFailedDelegate += {screen, &LoginFormal::loginFailed};
  request.OnErrorDelegate += {screen, &LoginFormal::LoginError};
  request.OnTimeOutDelegate += {screen, &LoginFormal::LoginTimeout};
}

// CodeWait

void CodeWait::Start(Ref<ButtonEx> button, Ref<engine::Label> timer) {
  constexpr float kSeconds = 60;
  engine::Tween::KillAll(timer->Owner());
  Show(button, timer, true);
  engine::Tween::Of(kSeconds, 0.0f, kSeconds, [timer](float left) { ShowSeconds(*timer, left); })
      .Owner(timer->Owner())
      .By(engine::Ease::Linear)
      .Unscaled()
      .OnComplete([button, timer] { Show(button, timer, false); });
}

void CodeWait::Show(const Ref<ButtonEx>& button, const Ref<engine::Label>& timer, bool isWaiting) {
  button->Owner()->SetActive(!isWaiting);
  timer->Owner()->Parent()->Parent()->SetActive(isWaiting);
}

void CodeWait::ShowSeconds(engine::Label& timer, float seconds) {
  timer.SetText(fmt::format("{}s", static_cast<int>(seconds)));
}

// PasswordEye

void PasswordEye::Awake() { hidePWBtn->onClick.Add({this, &PasswordEye::OnClickHidePWBtn}); }

void PasswordEye::OnEnable() {
  if (!hidePass) OnClickHidePWBtn();
}

void PasswordEye::OnClickHidePWBtn() {
  hidePass = !hidePass;
  hidePWIcon->SetSpriteName(hidePass ? "icon_eye_2" : "icon_eye_1");
  accPWInput->Input->password = hidePass;
  const std::string& text = accPWInput->GetText();
  if (text.empty()) return;  // the label shows what to enter
  const std::string shown = hidePass ? std::string(Text::Points(text).size(), '*') : engine::TextLayout::Escape(text);
  accPWInput->Label->SetText(shown);
}

void PasswordEye::Describe(engine::TypeInfo<PasswordEye>& type) { FIELDS(accPWInput, hidePWBtn, hidePWIcon); }

// VerificationCodeStep

namespace {

struct Timer {
  void (LoginFormal::*start)();
  int LoginFormal::* seconds;
  bool LoginFormal::* isRunning;
};

const Timer& TimerOf(VerificationCodeStep::Countdown countdown) {
  static constexpr Timer kTimers[] = {
      {&LoginFormal::SMSStartRegistCD, &LoginFormal::SMSRegistRegainCD, &LoginFormal::isSMSRegistRegainInCD},
      {&LoginFormal::SMSStartLoginCD, &LoginFormal::SMSLoginRegainCD, &LoginFormal::isSMSLoginRegainInCD},
      {&LoginFormal::StartMailCD, &LoginFormal::MailRegainCD, &LoginFormal::isMailRegainInCD}};
  return kTimers[static_cast<int>(countdown)];
}

}  // namespace

void VerificationCodeStep::Awake() { resendButton->onClick.Add({this, &VerificationCodeStep::Resend}); }

void VerificationCodeStep::Ask(const std::string& typedTarget) {
  const std::string target = Text::Trim(typedTarget);
  if (IsCountingDown()) {
    if (target == phone2ReciveSms) return showCodeStep();
    return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::REQUEST_SMS_TOO_FAST);
  }
  // A phone number is taken as typed: a blank in it is a fault.
  const char* fault = countdown == Countdown::Mail ? AccountScreenRules::CheckEmail(target)
                                                   : AccountScreenRules::CheckPhone(typedTarget);
  if (AccountScreenRules::Refuses(fault) || ScreenTools::IsBusy()) return;

  phone2ReciveSms = target;
  const auto onSent = [this] {
    StartCountdown();
    showCodeStep();
  };
  sendRequest(target, {this, onSent});
}

void VerificationCodeStep::Resend() {
  if (ScreenTools::IsBusy()) return;
  sendRequest(phone2ReciveSms, {});
  StartCountdown();
}

void VerificationCodeStep::StartCountdown() {
  (*LoginFormal::GetInstance().*TimerOf(countdown).start)();
  CancelCalls("Refresh");
  CallEvery("Refresh", 0, 1);
  resendButton->SetIsEnabled(false);
  resendLabel->SetText(std::to_string(SecondsLeft()));
}

void VerificationCodeStep::Refresh() {
  // The count is asked, not the flag: the screen's first tick, which sets that, may come after this one.
  const int seconds = SecondsLeft();
  resendButton->SetIsEnabled(seconds <= 0);
  resendLabel->SetText(seconds > 0 ? std::to_string(seconds) : GameTables().GetNameStatic("重新获取"));
  if (seconds <= 0) CancelCalls("Refresh");
}

bool VerificationCodeStep::IsCountingDown() const { return *LoginFormal::GetInstance().*TimerOf(countdown).isRunning; }

int VerificationCodeStep::SecondsLeft() const { return *LoginFormal::GetInstance().*TimerOf(countdown).seconds; }

void VerificationCodeStep::Describe(engine::TypeInfo<VerificationCodeStep>& type) {
  FIELDS(resendButton, resendLabel);
  METHODS(Refresh);
}

}  // namespace Tolvane::Mirel::View::Panel
