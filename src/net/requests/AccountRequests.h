// Requests to the account server: registration, sign-in, passwords and bindings. None of them needs a role.
//
// Passwords are given as their digest. Each kind of account has its number: NetMsgField::usertypePhone and the others.
#pragma once

#include "net/requests/PlainRequest.h"

namespace Tolvane::Mirel::Data::NetIO {

// Succeeds when the server answers "ok".
class ConfirmedRequest : public PlainRequest {
 public:
  void OnJsonData(const Json& value) override;

 protected:
  explicit ConfirmedRequest(int code, Arguments arguments = {});
  virtual void OnConfirmed() {}
};

// Its answer opens the session, and brings the zones with the player's roles.
class SignInRequest : public PlainRequest {
 public:
  void OnJsonData(const Json& value) override;

 protected:
  SignInRequest(int code, Arguments arguments, std::string account, std::string usertype, std::string nickname = "");

 private:
  const std::string account_, usertype_, nickname_;
};

// Signing in

class LoginByPassword : public SignInRequest {
 public:
  LoginByPassword(const std::string& account, const std::string& pass, const std::string& usertype);
};

class LoginBySMS : public SignInRequest {
 public:
  LoginBySMS(const std::string& account, const std::string& sms);
};

class AccountTokenLogin : public SignInRequest {  // with the login token of the last time
 public:
  AccountTokenLogin(const std::string& account, const std::string& token, const std::string& usertype,
                    const std::string& nickname);
};

// Those that make the account. When the server refuses, they fail first and then tell of it.
class RegistrationRequest : public SignInRequest {
 public:
  void OnInternalError(const std::string& detail) override;

 protected:
  using SignInRequest::SignInRequest;
};

class RegistUser : public RegistrationRequest {
 public:  // `SMS`, the code that was sent to the phone, is empty for others
  RegistUser(const std::string& account, const std::string& pass, const std::string& usertype, const std::string& SMS);
};

class RegistUserByThirdParty : public RegistrationRequest {  // or signs in, with an account of a publisher's platform
 public:
  RegistUserByThirdParty(const std::string& account, const std::string& usertype, const std::string& nickName,
                         const std::string& orviksign);
};

class SendSMS4Regist : public ConfirmedRequest {
 public:
  explicit SendSMS4Regist(const std::string& mobile);
};

// A new password: a code is sent to the player, its check gives a second one, and that allows the change.

class AccountUpdatePassReqVerification : public ConfirmedRequest {
 public:
  // What the code is for: NetMsgField::mflagForgetCode, then without a uid, or mflagBind.
  AccountUpdatePassReqVerification(const std::string& account, const std::string& mflag, const std::string& usertype,
                                   const std::string& uid);
};

class AccountCheckCode : public PlainRequest {
 public:
  AccountCheckCode(const std::string& account, const std::string& code, const std::string& usertype,
                   const std::string& mflag, const std::string& uid);
  Signal<const std::string&> DearResult;  // the second code
  void OnJsonData(const Json& value) override;
};

class AccountModifyPassByCode : public ConfirmedRequest {
 public:
  AccountModifyPassByCode(const std::string& account, const std::string& pass, const std::string& ucode);
};

class AccountUpdatePass : public ConfirmedRequest {
 public:
  AccountUpdatePass(const std::string& account, const std::string& pass);
};

// Others

class AccountServerState : public ConfirmedRequest {  // succeeds when the account server is up
 public:
  AccountServerState();
};

class AccountWeixinKey : public PlainRequest {
 public:
  AccountWeixinKey();
  void OnJsonData(const Json& value) override;

  struct Keys {
    std::string APPID, SecureKey;  // for the login of that platform; empty until they have come
  };
  static Keys& Received();
};

class AccountStatus : public ConfirmedRequest {  // nobody sends it
 public:
  AccountStatus(const std::string& account, const std::string& usertype);
};

class BindPhoneEmail : public ConfirmedRequest {  // nobody sends it
 public:
  BindPhoneEmail(const std::string& uid, std::string useraccount, std::string usertype, const std::string& password);

 private:
  void OnConfirmed() override;

  const std::string useraccount_, usertype_;
};

}  // namespace Tolvane::Mirel::Data::NetIO
