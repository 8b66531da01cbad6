#include "platforms/OrvikHelper.h"

#include <nlohmann/json.hpp>

#include "core/Edition.h"
#include "core/EnumName.h"
#include "core/GlobalConstant.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"

namespace Tolvane {
namespace {

using Parameters = NativeBridge::Parameters;

std::string RoleList(const std::string& serverCode, const std::string& serverName, const std::string& roleId,
                     const std::string& roleName, int roleLevel, const char* lastName, const std::string& lastValue) {
  Parameters list;
  list["serverCode"] = serverCode;
  list["serverName"] = NativeBridge::WithoutSeparators(serverName, '|');
  list["roleId"] = roleId;
  list["roleName"] = NativeBridge::WithoutSeparators(roleName, '|');
  list["roleLevel"] = std::to_string(roleLevel);
  list[lastName] = lastValue;
  return OrvikHelper::ParamDict2String(list);
}

}  // namespace

OrvikHelper& OrvikHelper::GetInstance() {
  UtilLog::Log("OrvikHelper: edition {}, channel {}", EnumName(Edition::sdkPlatform()), Edition::CID());
  return engine::Services::Get<OrvikHelper>();
}

bool OrvikHelper::Call(const char* method, const std::vector<Value>& arguments) {
  if (Mirel::GlobalConstant::CLIENT_VERSION() == Mirel::GlobalConstant::CLIENT_VERSION_ORVIK)
    return NativeBridge::Call(method, arguments);
  UtilLog::Log("OrvikHelper: {} is skipped in this client", method);
  return false;
}

void OrvikHelper::OrvikShowUserCenter(Text serverCode, Text serverName, Text roleId, Text roleName, int roleLevel,
                                      int vipLevel) {
  Call("OrvikOpenUserCenter",
       {RoleList(serverCode, serverName, roleId, roleName, roleLevel, "vipLevel", std::to_string(vipLevel))});
}

void OrvikHelper::OrvikShowCustomerService(Text serverCode, Text serverName, Text roleId, Text roleName, int roleLevel,
                                           int vipLevel) {
  Call("OrvikOpenCustomerService",
       {RoleList(serverCode, serverName, roleId, roleName, roleLevel, "vipLevel", std::to_string(vipLevel))});
}

void OrvikHelper::OrvikOpenCafe(Text roleID) { Call("OrvikOpenCafe", {ParamDict2String({{"roleId", roleID}})}); }

void OrvikHelper::ShareKakao(Text title, Text text) {
  Call("OrvikDoKakaoShare", {ParamDict2String({{"title", title}, {"text", text}})});
}

bool OrvikHelper::OrvikPay(Text serverCode, Text roleId, Text roleName, Text roleLevel, Text remark, Text payId,
                           Text stone, Text money) {
  Parameters list;
  list["serverCode"] = serverCode;
  list["roleId"] = roleId;
  list["roleName"] = NativeBridge::WithoutSeparators(roleName, '|');
  list["roleLevel"] = roleLevel;
  list["remark"] = remark;
  list["payId"] = payId;
  list["mPayStone"] = stone;
  list["mPayMoney"] = money;
  return Call("OrvikPay", {ParamDict2String(list)});
}

void OrvikHelper::OrvikTrack(Text serverCode, Text serverName, Text roleId, Text roleName, int roleLevel,
                             Text trackEvent) {
  Call("OrvikTrack", {RoleList(serverCode, serverName, roleId, roleName, roleLevel, "parentEvent", trackEvent)});
}

void OrvikHelper::OrvikRoleLogin(Text serverCode, Text serverName, Text roleID, Text roleLevel, Text roleName,
                                 Text vipLevel) {
  UtilLog::Log("OrvikRoleLogin: zone {} {}, role {} {}, level {}, VIP {}", serverCode, serverName, roleID, roleName,
               roleLevel, vipLevel);
}

void OrvikHelper::OrvikRoleLogout() { UtilLog::Log("OrvikRoleLogout"); }

namespace {

// Of a payment nothing but the outcome: the rest may hold a receipt.
Parameters Shown(const Parameters& reply) {
  Parameters shown = reply;
  shown.Erase("sign");
  const std::string* type = reply.Find("type");
  if (!type || *type != OrvikHelper::OrvikEventType::PAY_RESULT) return shown;
  const std::string* outcome = reply.Find("succ");
  return {{"type", *type}, {"succ", outcome ? *outcome : ""}};
}

}  // namespace

void OrvikHelper::rec_android_data(const NativeBridge::Json& data) {
  const Parameters reply = NativeBridge::Flatten(data);
  UtilLog::Log("{} {}", engine::Time::ToLocal(engine::Time::Utc()).Format("yyyy-MM-dd HH:mm:ss.fff"),
               ParamDict2String(Shown(reply)));

  const std::string* type = reply.Find("type");
  if (!type) return;
  if (*type == OrvikEventType::ADS_WINDOW_CLOSE) return OnUIEvent(OrvikUIEventType::AdsWallWindowClose);
  if (*type == OrvikEventType::ANNOUCE_WINDOW_CLOSE) return OnUIEvent(OrvikUIEventType::AnnouceWindowClose);
  if (*type == OrvikEventType::AUTH_WINDOW_CLOSE) return OnUIEvent(OrvikUIEventType::AuthWindowClose);
  if (*type == OrvikEventType::LOGIN_RESULT) return ProcessOrvikLoginResult(reply);
  if (*type == OrvikEventType::PAY_RESULT) return ProcessOrvikPayResult(reply);
  if (*type == OrvikEventType::LOGOUT_RESULT) return OrvikLogoutResult();
  if (*type == OrvikEventType::MESSAGE_QUERY) return ProcessMessageQuery(reply);
}

void OrvikHelper::ProcessOrvikLoginResult(const Parameters& reply) {
  if (const std::string* error = reply.Find("error_msg")) {
    OrvikLoginResult(false, "", "", *error);
    return UtilLog::Log("Orvik Login Failed" + *error);
  }
  currentUserId = NativeBridge::Member(reply, "user_id");
  currentTimeStamp = NativeBridge::Member(reply, "timestamp");
  currentSign = NativeBridge::Member(reply, "sign");
  OrvikLoginResult(true, currentUserId, currentSign, "");
  UtilLog::Log("Orvik login of {} succeeded", currentUserId);
}

void OrvikHelper::ProcessOrvikPayResult(const Parameters& reply) {
  const bool isPaid = NativeBridge::Succeeded(reply);
  if (OrvikPayResult.Count() == 0) return UtilLog::LogError("Nobody waits for the result of an Orvik payment");
  OrvikPayResult(isPaid);
}

void OrvikHelper::ProcessMessageQuery(const Parameters& reply) {
  const std::string* unread = reply.Find("hasUnreadMessage");
  msgQueryResult(unread && engine::Text::Lower(*unread) == "true");
}

void OrvikHelper::OnDestroy() {
  OrvikLoginResult.Clear();
  OrvikPayResult.Clear();
  OrvikLogoutResult.Clear();
  msgQueryResult.Clear();
  OnUIEvent.Clear();
}

}  // namespace Tolvane
