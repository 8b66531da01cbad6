#include "net/requests/AccountRequests.h"

#include "engine/files/Options.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/UserAccCacheMngr.h"
#include "model/player/ZoneRoleInfo.h"
#include "support/RequestTable.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

// Of the account server, without a refusal.
std::string Answer(const std::string& value) { return R"({"Ecode": "", "Value": )" + value + "}"; }
const std::string kOk = Answer(R"("ok")"), kRefused = R"({"Ecode": "E11", "Value": ""})";

std::string SignIn(const std::string& uid, const std::string& more = "") {
  return Answer(R"({"UID": )" + uid + R"(, "Token": "secret-token", "LoginToken": "secret-login",
                   "Phone": "secret-phone", "Email": "secret-mail", "ThirdParty": 4711)" +
                more + "}");
}

class AccountRequestTable : public RequestTable {
 protected:
  AccountRequestTable() {
    engine::Options::Set("packageId", "org.example.sample07");
    values.cid = "62";
  }
  ProtocolConstant& values = ProtocolConstant::Instance();
};

TEST_F(AccountRequestTable, SigningIn) {
  const auto signedIn = [&](const char* uid, const char* account, const char* type, const char* nickname = "") {
    return [=, this] {
      EXPECT_EQ(values.UID, uid);
      EXPECT_EQ(values.Account, account);
      EXPECT_EQ(values.UserType, type);
      EXPECT_EQ(values.NickName, nickname);
      EXPECT_EQ(values.Token, "secret-token");
      EXPECT_EQ(values.LoginToken, "secret-login");
      EXPECT_EQ(values.LoginThirdParty, "4711");
      const auto& cached = Local::UserAccCacheMngr::GetInstance().lastLoginUserAccCache.value();
      EXPECT_EQ(cached.name, account);
      EXPECT_EQ(cached.token, "secret-login");
    };
  };
  Check({
      {Make<LoginByPassword>("secret-a", "secret", "2"), "useraccount=secret-a&usertype=2&password=secret", SignIn("1"),
       "success", signedIn("1", "secret-a", "2")},
      {Make<LoginBySMS>("secret-b", "secret"), "useraccount=secret-b&smscode=secret", SignIn("2"), "success",
       signedIn("2", "secret-b", "1")},
      {Make<AccountTokenLogin>("secret-c", "secret", "5", "Ann"), "useraccount=secret-c&token=secret", SignIn("3"),
       "success", signedIn("3", "secret-c", "5", "Ann")},
      {Make<RegistUser>("secret-d", "secret", "1", "secret-sms"),
       "useraccount=secret-d&usertype=1&password=secret&smscode=secret-sms&bundleid=7&cid=62", SignIn("4"), "success",
       signedIn("4", "secret-d", "1")},
      {Make<RegistUserByThirdParty>("secret-e", "7", "Bea", "secret"),
       "useraccount=secret-e&usertype=7&bundleid=7&cid=62&orviksign=secret", SignIn("5"), "success",
       signedIn("5", "secret-e", "7", "Bea")},

      {Make<LoginByPassword>("secret-f", "", "2"), "useraccount=secret-f&usertype=2&password=", kRefused,
       "refusal E11, failure E11"},
      {Make<RegistUser>("secret-f", "", "3", ""),
       "useraccount=secret-f&usertype=3&password=&smscode=&bundleid=7&cid=62", kRefused, "failure E11, refusal E11"},
      {Make<LoginBySMS>("secret-f", ""), "useraccount=secret-f&smscode=", Answer(R"({"UID": 6, "Token": "new"})"),
       "error ", signedIn("5", "secret-e", "7", "Bea")},
      {Make<LoginBySMS>("secret-f", ""), "useraccount=secret-f&smscode=", SignIn("\"6\""), "error ",
       signedIn("5", "secret-e", "7", "Bea")},
      {Make<LoginBySMS>("secret-f", ""), "useraccount=secret-f&smscode=", SignIn("6", R"(, "UserType": "odd")"),
       "error ", signedIn("5", "secret-e", "7", "Bea")},
  });
}

TEST_F(AccountRequestTable, Others) {
  Check({
      {Make<AccountServerState>(), "", kOk, "success"},
      {Make<AccountServerState>(), "", Answer(R"("OK")"), "failure 未知异常"},
      {Make<AccountServerState>(), "", SignIn("1"), "failure 未知异常"},
      {Make<SendSMS4Regist>("secret"), "mobile=secret", Answer(R"("secret")"), "failure 未知异常"},
      {Make<SendSMS4Regist>("secret"), "mobile=secret", kOk, "success"},

      {Make<AccountUpdatePassReqVerification>("secret", "1", "2", ""),
       "useraccount=secret&mflag=1&usertype=2&uid=", kOk, "success"},
      {Make<AccountCheckCode>("secret", "secret-1", "2", "1", "9"),
       "useraccount=secret&modifycode=secret-1&usertype=2&uid=9&mflag=1", Answer(R"("secret-2")"),
       "result secret-2, success"},
      {Make<AccountCheckCode>("secret", "secret-1", "2", "1", ""),
       "useraccount=secret&modifycode=secret-1&usertype=2&uid=&mflag=1", Answer("{}"), "error "},
      {Make<AccountModifyPassByCode>("secret", "secret-new", "secret-2"),
       "useraccount=secret&ucode=secret-2&password=secret-new", kOk, "success"},
      {Make<AccountUpdatePass>("secret", "secret-new"), "email=secret&pwd=secret-new", kOk, "success"},

      {Make<AccountStatus>("secret-me", "2"), "useraccount=secret-me&usertype=2", kOk, "success",
       [&] { EXPECT_EQ(values.Account, "secret-me"); }},
      {Make<BindPhoneEmail>("9", "secret-phone", "1", "secret"),
       "uid=9&useraccount=secret-phone&usertype=1&password=secret", kOk, "success",
       [&] { EXPECT_EQ(values.LoginPhone, "secret-phone"); }},
      {Make<BindPhoneEmail>("9", "secret-mail", "2", "secret"),
       "uid=9&useraccount=secret-mail&usertype=2&password=secret", kOk, "success",
       [&] {
         EXPECT_EQ(values.LoginPhone, "secret-phone");
         EXPECT_EQ(values.LoginMail, "secret-mail");
       }},
      {Make<AccountWeixinKey>(), "", Answer(R"({"APPID": "wx", "SecureKey": "secret"})"), "success",
       [] { EXPECT_EQ(AccountWeixinKey::Received().SecureKey, "secret"); }},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
