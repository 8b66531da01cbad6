#include "net/requests/AccountRequests.h"

#include <nlohmann/json.hpp>

#include "config/ManagerOfflineIO.h"
#include "core/UtilLog.h"
#include "net/JasonUtil.h"
#include "net/requests/GameReply.h"

namespace Tolvane::Mirel::Data::NetIO {

using Field = NetMsgField;

ConfirmedRequest::ConfirmedRequest(int code, Arguments arguments) : PlainRequest(arguments) { InitParams(code); }

void ConfirmedRequest::OnJsonData(const Json& value) {
  if (value != "ok") {
    UtilLog::LogError("返回值 出现未知异常, val:{}", value.type_name());  // itself it may be a secret
    return OnFail("未知异常");
  }
  OnConfirmed();
  OnSuccess();
}

// Signing in

SignInRequest::SignInRequest(int code, Arguments arguments, std::string account, std::string usertype,
                             std::string nickname)
    : PlainRequest(arguments),
      account_(std::move(account)),
      usertype_(std::move(usertype)),
      nickname_(std::move(nickname)) {
  InitParams(code);
}

void SignInRequest::OnJsonData(const Json& value) {
  Json user = value;
  if (ManagerOfflineIO::isRead() && usertype_ != Field::usertypeGuest) {  // one reply for all accounts
    const bool byPhone = usertype_ == Field::usertypePhone;
    const bool byMail = usertype_ == Field::usertypeMail;
    user[byPhone ? "Phone" : byMail ? "Email" : "ThirdParty"] = account_;
  }
  JasonUtil::ParseRegistAndLoginJason(user, account_, usertype_, nickname_);
  UtilLog::Log("===========after login by pw ===============");
  OnSuccess();
}

LoginByPassword::LoginByPassword(const std::string& account, const std::string& pass, const std::string& usertype)
    : SignInRequest(10020, {{Field::useraccount, account}, {Field::usertype, usertype}, {Field::password, pass}},
                    account, usertype) {}

LoginBySMS::LoginBySMS(const std::string& account, const std::string& sms)
    : SignInRequest(10021, {{Field::useraccount, account}, {Field::sms, sms}}, account, Field::usertypePhone) {}

AccountTokenLogin::AccountTokenLogin(const std::string& account, const std::string& token, const std::string& usertype,
                                     const std::string& nickname)
    : SignInRequest(10105, {{Field::useraccount, account}, {Field::token, token}}, account, usertype, nickname) {}

void RegistrationRequest::OnInternalError(const std::string& detail) {
  OnFail(detail);
  OnInternalErrorDelegate.CallGuarded(detail);
}

RegistUser::RegistUser(const std::string& account, const std::string& pass, const std::string& usertype,
                       const std::string& SMS)
    : RegistrationRequest(10002,
                          {{Field::useraccount, account},
                           {Field::usertype, usertype},
                           {Field::password, pass},
                           {Field::sms, SMS},
                           {Field::bundleid, ProtocolConstant::GetBundleID()},
                           {Field::cid, ProtocolConstant::Instance().cid}},
                          account, usertype) {}

RegistUserByThirdParty::RegistUserByThirdParty(const std::string& account, const std::string& usertype,
                                               const std::string& nickName, const std::string& orviksign)
    : RegistrationRequest(10104,
                          {{Field::useraccount, account},
                           {Field::usertype, usertype},
                           {Field::bundleid, ProtocolConstant::GetBundleID()},
                           {Field::cid, ProtocolConstant::Instance().cid},
                           {Field::orviksign, orviksign}},
                          account, usertype, nickName) {}

SendSMS4Regist::SendSMS4Regist(const std::string& mobile) : ConfirmedRequest(10003, {{"mobile", mobile}}) {}

// A new password

AccountUpdatePassReqVerification::AccountUpdatePassReqVerification(const std::string& account, const std::string& mflag,
                                                                   const std::string& usertype, const std::string& uid)
    : ConfirmedRequest(
          10012,
          {{Field::useraccount, account}, {Field::mflag, mflag}, {Field::usertype, usertype}, {Field::uid, uid}}) {}

AccountCheckCode::AccountCheckCode(const std::string& account, const std::string& code, const std::string& usertype,
                                   const std::string& mflag, const std::string& uid)
    : PlainRequest({{Field::useraccount, account},
                    {Field::modifytoken, code},
                    {Field::usertype, usertype},
                    {Field::uid, uid},
                    {Field::mflag, mflag}}) {
  InitParams(10013);
}

void AccountCheckCode::OnJsonData(const Json& value) {
  DearResult.CallGuarded(value.get<std::string>());
  OnSuccess();
}

AccountModifyPassByCode::AccountModifyPassByCode(const std::string& account, const std::string& pass,
                                                 const std::string& ucode)
    : ConfirmedRequest(10014, {{Field::useraccount, account}, {Field::ucode, ucode}, {Field::password, pass}}) {}

AccountUpdatePass::AccountUpdatePass(const std::string& account, const std::string& pass)
    : ConfirmedRequest(10011, {{Field::email, account}, {Field::pwd, pass}}) {}

// Others

AccountServerState::AccountServerState() : ConfirmedRequest(10009) {}

AccountWeixinKey::AccountWeixinKey() : PlainRequest({}) { InitParams(10103); }

AccountWeixinKey::Keys& AccountWeixinKey::Received() { return engine::Services::Get<Keys>(); }

void AccountWeixinKey::OnJsonData(const Json& value) {
  Received() = {value.at("APPID").get<std::string>(), value.at("SecureKey").get<std::string>()};
  OnSuccess();
}

AccountStatus::AccountStatus(const std::string& account, const std::string& usertype)
    : ConfirmedRequest(10010, {{Field::useraccount, account}, {Field::usertype, usertype}}) {
  ProtocolConstant::Instance().Account = account;
}

BindPhoneEmail::BindPhoneEmail(const std::string& uid, std::string useraccount, std::string usertype,
                               const std::string& password)
    : ConfirmedRequest(10101, {{Field::uid, uid},
                               {Field::useraccount, useraccount},
                               {Field::usertype, usertype},
                               {Field::password, password}}),
      useraccount_(std::move(useraccount)),
      usertype_(std::move(usertype)) {}

void BindPhoneEmail::OnConfirmed() {
  ProtocolConstant& session = ProtocolConstant::Instance();
  if (usertype_ == Field::usertypePhone) session.LoginPhone = useraccount_;
  if (usertype_ == Field::usertypeMail) session.LoginMail = useraccount_;
}

}  // namespace Tolvane::Mirel::Data::NetIO

namespace Tolvane {

void RegisterAccountRequests(engine::TypeRegistry& types) {
  using namespace Mirel::Data::NetIO;
  types.Add<LoginByPassword>();
  types.Add<LoginBySMS>();
  types.Add<AccountTokenLogin>();
  types.Add<RegistUserByThirdParty>();
  types.Add<RegistUser>();
  types.Add<SendSMS4Regist>();
  types.Add<AccountUpdatePassReqVerification>();
  types.Add<AccountCheckCode>();
  types.Add<AccountModifyPassByCode>();
  types.Add<AccountUpdatePass>();
  types.Add<AccountServerState>();
  types.Add<AccountWeixinKey>();
  types.Add<AccountStatus>();
  types.Add<BindPhoneEmail>();
}

}  // namespace Tolvane
