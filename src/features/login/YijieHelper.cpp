#include "features/login/YijieHelper.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "assets/TextFetcher.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/base/Text.h"
#include "engine/files/Options.h"
#include "engine/native/Native.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/ZoneRoleInfo.h"
#include "net/NetworkAlertUI.h"
#include "platforms/NativeBridge.h"

namespace Tolvane {
namespace {

using Json = NativeBridge::Json;

constexpr const char* kLoggedOut = "0";
constexpr const char* kLoggedIn = "1";
constexpr const char* kLoginFailed = "2";
constexpr const char* kCheckAccepted = "0";
constexpr float kReloginDelay = 0.2f;

bool CallKit(const char* entry, const std::vector<Value>& arguments) {
  return engine::Native::Call(YijieHelper::kKit, entry, arguments).has_value();
}

// Never throws the parser's own message, which would quote the token.
Json Parse(const std::string& text) { return Json::parse(text, nullptr, false); }

YijieUser ReadUser(const Json& info) {
  const NativeBridge::Parameters members = NativeBridge::Flatten(info);
  const auto text = [&](const char* name) { return NativeBridge::Member(members, name); };
  const std::string* username = members.Find("username");  // some stores have none
  return {engine::Text::ToInt64(text("id")).value_or(0),
          text("channelid"),
          text("channeluserid"),
          username ? *username : "",
          text("token"),
          text("productcode")};
}

class LoginCheck : public TextFetcher {
 public:
  using TextFetcher::Fetch;
  Delegate<void(const std::string&)> done;

 private:
  void OnText(const std::string& text) override { done(text); }
  void OnFailure(const std::string&) override { done(""); }
};

}  // namespace

Ref<YijieHelper> YijieHelper::GetInstance() {
  if (!instance_) {
    const Ref<SceneObject> object = SceneObject::Create(GAMEOBJ_NAME);
    object->KeepAcrossScenes();
    instance_ = object->Add<YijieHelper>();
  }
  return instance_;
}

void YijieHelper::Awake() {
  if (Mirel::GlobalConstant::CLIENT_VERSION() == Mirel::GlobalConstant::CLIENT_VERSION_YIJIE) Init();
}

void YijieHelper::Init() { CallKit("setLoginListener", {GAMEOBJ_NAME, "Yijie_LoginResult"}); }

void YijieHelper::DoLogin(YijieLoginCallback* cb) {
  callback_ = {cb, &YijieLoginCallback::OnLoginMessage};
  LogIn();
}

void YijieHelper::LogIn() {
  if (bLogined_)
    Yijie_VerifyLogin();
  else
    CallKit("login", {"Login"});
}

void YijieHelper::DoLogout() {
  UtilLog::Log("logout");
  if (bLogined_) CallKit("logout", {""});
}

void YijieHelper::DoExit() { CallKit("exit", {GAMEOBJ_NAME, "Yijie_ExitResult"}); }

void YijieHelper::DoSetRoleInfo(Text roleID, Text roleName, Text level, Text zoneID, Text zoneName) {
  if (bLogined_) CallKit("setRoleData", {roleID, roleName, level, zoneID, zoneName});
}

void YijieHelper::DoSetInfo(SetInfoType) {
  if (!bLogined_) return;
  const auto& session = Mirel::Data::NetIO::ProtocolConstant::Instance();
  const auto* zone = Mirel::Data::Entity::ZoneRoleInfo::GetInstance().GetCurrZone();
  const auto& player = CurrentPlayer();
  const Json role = {{"roleId", session.RoleID},
                     {"roleName", player.Rolename()},
                     {"roleLevel", std::to_string(player.Level())},
                     {"zoneId", session.ZoneID},
                     {"zoneName", zone ? zone->name : ""},
                     {"balance", "0"},
                     {"vip", std::to_string(player.Vip())},
                     {"partyName", ""},
                     {"roleCTime", "0"},
                     {"roleLevelMTime", "0"}};
  const std::string text = role.dump(-1, ' ', false, Json::error_handler_t::replace);
  for (const char* key : {"createrole", "levelup", "enterServer", "loginGameRole"}) CallKit("setData", {key, text});
}

void YijieHelper::Yijie_LoginResult(Text result) {
  const Json reply = Parse(result);
  const std::string outcome = NativeBridge::Member(NativeBridge::Flatten(reply), "result");
  if (outcome == kLoggedOut) {
    user_.reset();
    bLogined_ = false;
    // In the game nobody waits for another login, and the role is still that of the player who has left.
    if (!callback_) return NetworkAlertUI::RestartGame();
    CallLater("LogIn", kReloginDelay);
  } else if (outcome == kLoggedIn) {
    if (reply.contains("userinfo")) {
      user_ = ReadUser(reply["userinfo"]);
      // The account server takes the id within the channel for a sign-in, so that stays out of the log like the token.
      UtilLog::Log("Yijie user {}: channel {}, name {}, product {}", user_->id, user_->channelId, user_->userName,
                   user_->productCode);
    }
    Yijie_VerifyLogin();
  } else if (outcome == kLoginFailed) {
    callback_(false, "", "", "", "");
  }
}

void YijieHelper::Yijie_VerifyLogin() {
  if (!user_) return;
  const auto onReply = [this, token = user_->token](Text reply) {
    const bool isSameLogin = user_ && user_->token == token;  // the player may have logged out meanwhile
    if (isSameLogin) Report(reply == kCheckAccepted);
  };
  YijieUtil::executeHttpGet(YijieUtil::CreateLoginURL(*user_), {this, onReply});
}

void YijieHelper::Report(bool accepted) {
  bLogined_ = accepted;
  const YijieUser shown = accepted ? *user_ : YijieUser();
  callback_(accepted, shown.channelUserId, shown.token, shown.channelId, shown.userName);
}

// Payments

namespace {

constexpr const char* kPayResult = "Yijie_PayResult";

}  // namespace

bool YijieHelper::DoPay(Text title, int RMBinCent, Text customInfo, Text callBackUrl) {
  if (!bLogined_) return false;
  message = "dopay started";
  return CallKit("pay", {GAMEOBJ_NAME, RMBinCent, title, 1, customInfo, callBackUrl, kPayResult});
}

bool YijieHelper::charge(Text itemName, int unitPrice, int count, Text customInfo, Text callBackUrl) {
  return CallKit("charge", {GAMEOBJ_NAME, itemName, unitPrice, count, customInfo, callBackUrl, kPayResult});
}

bool YijieHelper::payExtend(Text unitName, int unitPrice, Text itemCode, Text remain, int count, Text customInfo,
                            Text callBackUrl) {
  return CallKit("payExtend",
                 {GAMEOBJ_NAME, unitPrice, unitName, itemCode, remain, count, customInfo, callBackUrl, kPayResult});
}

void YijieHelper::Yijie_PayResult(Text result) {
  const NativeBridge::Parameters reply = NativeBridge::Flatten(Parse(result));
  const std::string& outcome = NativeBridge::Member(reply, "result");
  const std::string* member = reply.Find("data");
  const std::string data = member ? *member : "";
  if (outcome == "0") {
    message = "pay result = pay success " + data;
    DealPayResult(kPaid);
  } else if (outcome == "1") {
    message = "pay result = pay failure" + data;
    DealPayResult(kNotPaid);
  } else if (outcome == "2") {
    message = "pay result = pay order No" + data;
  }
}

void YijieHelper::Yijie_ExitResult(Text result) {
  const NativeBridge::Parameters reply = NativeBridge::Flatten(Parse(result));
  const std::string& outcome = NativeBridge::Member(reply, "result");
  const std::string* data = reply.Find("data");
  if (outcome == "1" || (outcome == "0" && data && *data == "true")) engine::App::Quit();
}

void YijieHelper::Describe(engine::TypeInfo<YijieHelper>& type) {
  type.NativeMethod("Yijie_LoginResult", &YijieHelper::Yijie_LoginResult);
  type.NativeMethod("Yijie_PayResult", &YijieHelper::Yijie_PayResult);
  type.NativeMethod("Yijie_ExitResult", &YijieHelper::Yijie_ExitResult);
  METHODS(LogIn);
}

// YijieUtil

std::string YijieUtil::CP_LOGIN_CHECK_URL() {
  return engine::Options::Text("yijie.checkHost", "https://channel.example.org") + "/login/check.html";
}

std::string YijieUtil::CreateLoginURL(const YijieUser& user) {
  return fmt::format("{}?app={}&sdk={}&uin={}&sess={}", CP_LOGIN_CHECK_URL(), ToUrlEncode(user.productCode),
                     ToUrlEncode(user.channelId), ToUrlEncode(user.channelUserId), ToUrlEncode(user.token));
}

void YijieUtil::executeHttpGet(const std::string& str, Delegate<void(const std::string&)> done) {
  const auto check = std::make_shared<LoginCheck>();
  check->done = std::move(done);
  check->Fetch(str);
}

std::string YijieUtil::ToUrlEncode(std::string_view strCode) {
  std::string encoded;
  for (const unsigned char byte : strCode) {
    const bool isPlain = byte < 0x80 && std::isalnum(byte);
    encoded += isPlain ? std::string(1, static_cast<char>(byte)) : fmt::format("%{:02x}", byte);
  }
  return encoded;
}

std::string YijieUtil::StrToHex(std::string_view text) {
  std::string hex;
  for (const unsigned char byte : text) hex += fmt::format("{:02X}", byte);
  return hex;
}

std::string YijieUtil::HexToStr(std::string_view hex) {
  const std::string digits = engine::Text::Replace(hex, " ", "");
  std::string text;
  for (size_t at = 0; at + 1 < digits.size(); at += 2) {
    unsigned char byte = 0;
    const char* end = digits.data() + at + 2;
    const bool isRead = std::from_chars(end - 2, end, byte, 16).ptr == end;
    text += static_cast<char>(isRead ? byte : 0);
  }
  return text;
}

}  // namespace Tolvane
