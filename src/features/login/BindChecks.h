// The two forms of the real-name check. Both lie inside IdCardCheckControl's panel.
#pragma once

#include <string>
#include <vector>

namespace Tolvane {
class ButtonEx;
struct DrawResultData;
}  // namespace Tolvane
namespace Tolvane::Mirel::View::Common {
class CustomInput;
}

namespace Tolvane {

class IdentityForm : public engine::Component {
 public:
  using Input = Ref<Mirel::View::Common::CustomInput>;
  using Loot = std::vector<DrawResultData>;

  void GetBindLoot(const Loot& loot, const Loot& weapon);  // kept until the player confirms
  void CheckSuccessful();
  void CheckFail(const std::string& error);

  Ref<ButtonEx> CannelBtn;
  Ref<engine::Label> errorCodeText;

  void Awake() override;
  static void Describe(engine::TypeInfo<IdentityForm>& type);

 protected:
  struct Binding {
    const char* flag;
    std::string email, phone, password, code, name, idNumber;
  };
  void Send(const Binding& binding, bool restartsOnTimeOut);
};

// For accounts that need only a name and an identity number.
class BindCheck : public IdentityForm {
 public:
  static bool IsGuestWithoutContact();  // who needs the other form

  void Init();
  void Check();
  const std::string& GetName() const;
  const std::string& GetIdCard() const;

  Ref<ButtonEx> CheckIdCardBtn;
  Input InputName, InputIdCard;

  void Awake() override;
  static void Describe(engine::TypeInfo<BindCheck>& type);
};

// For guests, who bind a phone number or an e-mail address in the same step.
class UnBindCheck : public IdentityForm {
 public:
  enum class BindType { BindTelphone, BindEmail };

  void Init();
  void ClickTelPhone() { ShowTab(BindType::BindTelphone); }
  void ClickEmail() { ShowTab(BindType::BindEmail); }

  void GetTelCode();
  void GetEmCode();
  void SendTelephoneSuccessful();
  void SendEmailSuccessful();
  void SetTelWaitTimeText(float value);
  void SetEmailWaitTimeText(float value);

  void BindTelphoneCheckIDcard();
  void BindEmailCheckIDcard();
  void OnTelephoneSuccessful() { CheckSuccessful(); }
  void OnTelephoneFail(const std::string& errCode) { CheckFail(errCode); }

  // A typed password counts only for accounts of a platform.
  std::string GetTelephonePw() const { return PasswordOf(TelephoneInputPw); }
  std::string GetEmailPw() const { return PasswordOf(EmailInputPw); }
  std::string GetTelephone() const { return TextOf(TelephoneInputTel); }
  std::string GetTelephoneCode() const { return TextOf(TelephoneInputCode); }
  std::string GetTelphoneName() const { return TextOf(TelIdCardInputName); }
  std::string GetTelphoneIdCard() const { return TextOf(TelIdCardInputCard); }
  std::string GetEmail() const { return TextOf(EmailInputEm); }
  std::string GetEmailCode() const { return TextOf(EmailInputCode); }
  std::string GetEmailName() const { return TextOf(EmIdCardInputName); }
  std::string GetEmailIdCard() const { return TextOf(EmIdCardInputCard); }

  Ref<ButtonEx> TelPhoneBtn, EmailBtn, GetTelCodeBtn, GetEmCodeBtn, BindBtn;
  Ref<SceneObject> telphone, email;
  Ref<engine::Label> telWaitTimer, emailWaitTimer;  // each two levels below what replaces its get-code button
  Input TelephoneInputTel, TelephoneInputPw, TelephoneInputCode, TelIdCardInputName, TelIdCardInputCard;
  Input EmailInputEm, EmailInputPw, EmailInputCode, EmIdCardInputName, EmIdCardInputCard;
  BindType currentType = BindType::BindTelphone;

  void Awake() override;
  static void Describe(engine::TypeInfo<UnBindCheck>& type);

 private:
  static std::string TextOf(const Input& input);
  static std::string PasswordOf(const Input& input);
  void ShowTab(BindType type);
  void OnClickBind();
  void Bind(Binding binding);
};

}  // namespace Tolvane
