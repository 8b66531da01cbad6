// The account tab of UserSettingControl: what binds the account to its player, and codes for gifts.
#include "core/GlobalErrorCode.h"
#include "core/RegUtils.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "features/login/AccountScreenRules.h"
#include "features/login/BindChecks.h"
#include "features/login/EncryptTools.h"
#include "features/profile/UserPlayerManagerView.h"
#include "features/profile/UserSettingComponent.h"
#include "features/profile/UserSettingControl.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetMsgField.h"
#include "net/NetMsgSeq.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/ProfileRequests.h"
#include "rules/AcountInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/widgets/text/CustomInput.h"

namespace Tolvane::Mirel::View::Panel {

using namespace Data::NetIO;
using Rules = AccountScreenRules;
using Binding = BindPhoneOrEmailAndIDCardVerification;

namespace {

constexpr const char* kEmail = "1";
constexpr const char* kPhone = "2";
constexpr const char* kIdentity = "3";

}  // namespace

void UserSettingControl::WireBinding() {
  TelephoneSendBtn->onClick.Add({this, &UserSettingControl::SendTelephone});
  EmailSendBtn->onClick.Add({this, &UserSettingControl::SendEmail});
  TelephoneBindBtn->onClick.Add({this, &UserSettingControl::BindTelephone});
  EmailBindBtn->onClick.Add({this, &UserSettingControl::BindEmail});
  CheckIdCardBtn->onClick.Add({this, &UserSettingControl::BindIdCard});
  exChangeBtn->onClick.Add({this, &UserSettingControl::ExChange});
  KrexChangeBtn->onClick.Add({this, &UserSettingControl::KrExChange});
  GetAwardBtn->onClick.Add({this, &UserSettingControl::ClaimPhoneReward});
}

// Codes that prove a phone or an address

void UserSettingControl::SendTelephone() {
  const std::string& number = TelephoneInputTel->GetText();
  if (ScreenTools::IsBusy()) return;
  if (!Common::Utils::RegUtils::CheckIsNumAndLong(number))
    return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::INPUT_PHONE_NUMBER_WRONG);
  const auto wait = [this] {
    UtilLog::Log("获取手机验证码");
    CodeWait::Start(TelephoneSendBtn, telWaitTimer);
  };
  Rules::AskForCode(number, NetMsgField::usertypePhone, {this, wait});
}

void UserSettingControl::SendEmail() {
  const std::string& address = EmailInputEm->GetText();
  if (ScreenTools::IsBusy() || Rules::Refuses(Rules::CheckEmail(address))) return;
  const auto wait = [this] {
    UtilLog::Log("获取邮箱验证码");
    CodeWait::Start(EmailSendBtn, emailWaitTimer);
  };
  Rules::AskForCode(address, NetMsgField::usertypeMail, {this, wait});
}

// Binding

namespace {

// The first phone or address also gets the account a password. Returns null, behind a tip, if that is not acceptable.
std::optional<std::string> NewPassword(const Common::CustomInput& input) {
  constexpr int kShortest = 6;
  if (!Rules::HasNoContact()) return "";
  const std::string& typed = input.GetText();
  const char* fault = engine::Text::Length16(typed) < kShortest ? GlobalErrorCode::PASSWORD_LENGTH_ILLEGAL_STR
                                                                : Rules::CheckPassword(typed);
  if (Rules::Refuses(fault)) return std::nullopt;
  return EncryptTools::Encrypt(typed);
}

void SendAlone(const std::shared_ptr<Binding>& request, Function onDone) {
  const auto sequence = std::make_shared<NetMsgSeq>(true);
  sequence->AddOneStep(request, std::move(onDone));
  sequence->StartSendMsg();
}

}  // namespace

void UserSettingControl::BindTelephone() {
  if (ScreenTools::IsBusy()) return;
  const std::optional<std::string> password = NewPassword(*TelephoneInputPw);
  if (!password) return;
  const auto request = std::make_shared<Binding>(kPhone, "", TelephoneInputTel->GetText(), *password,
                                                 TelephoneInputCode->GetText(), "", "");
  request->DealResult += {this, &UserSettingControl::ShowBindLoot};
  SendAlone(request, {this, &UserSettingControl::ReSetTel});
}

void UserSettingControl::BindEmail() {
  if (ScreenTools::IsBusy()) return;
  const std::optional<std::string> password = NewPassword(*EmailInputPw);
  if (!password) return;
  SendAlone(
      std::make_shared<Binding>(kEmail, EmailInputEm->GetText(), "", *password, EmailInputCode->GetText(), "", ""),
      {this, &UserSettingControl::ReSetEmail});
}

void UserSettingControl::BindIdCard() {
  const std::string &name = IdCardInputName->GetText(), &number = IdCardInputCard->GetText();
  if (ScreenTools::IsBusy() || Rules::Refuses(Rules::CheckIdentity(name, number))) return;
  if (BindCheck::IsGuestWithoutContact())
    return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::BIND_ID_CARD_BIND_VISITOR);
  const auto request = std::make_shared<Binding>(kIdentity, "", "", "", "", name, number);
  request->DealResult += {this, &UserSettingControl::ShowBindLoot};
  request->OnSuccessfulDelegate += {this, &UserSettingControl::ReSetIdCard};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void UserSettingControl::ShowBindLoot(const Loot& loot, const Loot& Weapon) {
  GetAwardsPanel::ShowShopFallItem(loot, Weapon);
}

SettingTypeSelect UserSettingControl::GetSettingTypeCurrentSelect() const {
  using enum SettingTypeSelect;
  const ProtocolConstant& session = ProtocolConstant::Instance();
  if (session.LoginPhone.empty()) return SelectTelphone;
  if (session.LoginMail.empty()) return SelectEmail;
  return session.IsRealNameUser ? None : SelectIdCard;
}

void UserSettingControl::ReSetTel() {
  UtilLog::Log("绑定手机成功");
  ShowBindings();
  SetGetAwardBtn();
}

void UserSettingControl::ReSetEmail() {
  UtilLog::Log("绑定邮箱成功");
  ShowBindings();
}

void UserSettingControl::ReSetIdCard() {
  UtilLog::Log("身份验证成功");
  ShowBindings();
}

void UserSettingControl::ShowBindings() {
  for (const Ref<UserSettingComponent>& row : components) row->Init(GetSettingTypeCurrentSelect());
}

// Gifts

void UserSettingControl::SetGetAwardBtn() {
  const bool isBound = !ProtocolConstant::Instance().LoginPhone.empty();
  GetAwardBtn->Owner()->SetActive(isBound && !PlayerView().Model().isReceivePhoneReward);
}

void UserSettingControl::ClaimPhoneReward() {
  if (!ScreenTools::IsBusy()) PlayerView().ExecuteReceivePhoneReward();
}

void UserSettingControl::ExChange() { ExChange(*CDKeyInput); }
void UserSettingControl::KrExChange() { ExChange(*KrCDKeyInput); }

void UserSettingControl::ExChange(Common::CustomInput& input) {
  if (ScreenTools::IsBusy()) return;
  const std::string code = engine::Text::Trim(input.GetText());
  if (code.empty()) return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::REEM_IS_NULL);
  PlayerView().ExecuteRedeem(code);
  input.Input->SetValue("");
}

void UserSettingControl::GetAward() {
  ShowLevel();
  ShowCurrencies();
  const UserPlayerManagerViewModel& player = PlayerView().Model();
  if (player.isSpecialRCode) return NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::REEM_SP_CODE_SUCCESS);
  GetAwardsPanel::ShowShopFallItem({player.DrawLoot.begin(), player.DrawLoot.end()},
                                   {player.ExtraWeapon.begin(), player.ExtraWeapon.end()});
}

}  // namespace Tolvane::Mirel::View::Panel
