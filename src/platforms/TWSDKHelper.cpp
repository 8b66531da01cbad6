#include "platforms/TWSDKHelper.h"

#include <nlohmann/json.hpp>

#include "core/UtilLog.h"
#include "engine/core/Services.h"

namespace Tolvane {
namespace {

using Parameters = NativeBridge::Parameters;

void Track(const char* operation, const char* method, const std::string& zoneId, const std::string& roleId,
           const std::string& roleName, const std::string& roleLevel, const std::string& zoneName) {
  UtilLog::Log(operation);
  Parameters role;
  role["zoneId"] = zoneId;
  role["roleId"] = roleId;
  role["roleName"] = NativeBridge::WithoutSeparators(roleName, ',');
  role["roleLevel"] = roleLevel;
  role["zoneName"] = NativeBridge::WithoutSeparators(zoneName, ',');
  NativeBridge::Call(method, {TWSDKHelper::GetStringFromParamDict(role)});
}

}  // namespace

TWSDKHelper& TWSDKHelper::GetInstance() { return engine::Services::Get<TWSDKHelper>(); }

void TWSDKHelper::DoLogin() {
  UtilLog::Log("DoLogin");
  NativeBridge::Call("QNLogin");
}

void TWSDKHelper::DoPay(Text userId, Text zoneId, Text money, Text orderId, Text roleId, Text roleName, Text productId,
                        Text productName, Text extInfo) {
  Parameters order;
  order["userId"] = userId;
  order["zoneId"] = zoneId;
  order["money"] = money;
  order["orderId"] = orderId;
  order["roleId"] = roleId;
  order["roleName"] = NativeBridge::WithoutSeparators(roleName, ',');
  order["prodcutId"] = productId;  // as the platform spells it
  order["productName"] = NativeBridge::WithoutSeparators(productName, ',');
  order["extInfo"] = extInfo;
  order["notifyUri"] = "";
  NativeBridge::Call("QNPay", {NativeBridge::Join(order, ',')});  // GetStringFromParamDict would log the order
}

void TWSDKHelper::TrackEventLogin(Text zoneId, Text roleId, Text roleName, Text roleLevel, Text zoneName) {
  Track("TrackEventLogin", "QNTrackLogin", zoneId, roleId, roleName, roleLevel, zoneName);
}

void TWSDKHelper::TrackEventCreateRole(Text zoneId, Text roleId, Text roleName, Text roleLevel, Text zoneName) {
  Track("TrackEventCreateRole", "QNTrackCreateRole", zoneId, roleId, roleName, roleLevel, zoneName);
}

void TWSDKHelper::TrackEventLevelUp(Text zoneId, Text roleId, Text roleName, Text roleLevel, Text zoneName) {
  Track("TrackEventLevelUp", "QNTrackLevelUp", zoneId, roleId, roleName, roleLevel, zoneName);
}

std::string TWSDKHelper::GetStringFromParamDict(const Parameters& paramDict) {
  std::string list = NativeBridge::Join(paramDict, ',');
  UtilLog::Log(list);
  return list;
}

void TWSDKHelper::rec_varnhold_data(const NativeBridge::Json& data) {
  const Parameters reply = NativeBridge::Flatten(data);
  const std::string* type = reply.Find("type");
  if (!type) return;
  UtilLog::Log("{} {}", engine::Time::ToLocal(engine::Time::Utc()).Format("yyyy-MM-dd HH:mm:ss.fff"), *type);

  const auto member = [&reply](const char* name) { return NativeBridge::Member(reply, name); };
  if (*type == VarnholdEventType::EVENT_LOGIN) {
    if (NativeBridge::Succeeded(reply))
      OnVarnholdLogin(true, member("userId"), member("userName"), member("token"), member("game"), member("channelNo"));
    else
      OnVarnholdLogin(false, "", "", "", "", "");
  } else if (*type == VarnholdEventType::EVENT_PAY) {
    if (NativeBridge::Succeeded(reply))
      OnVarnholdPayResult(true, member("varnholdOrderNum"), member("varnholdMoney"), "");
    else
      OnVarnholdPayResult(false, "", "", member("resultMsg"));
  }
}

void TWSDKHelper::OnDestory() {
  OnVarnholdLogin.Clear();
  OnVarnholdPayResult.Clear();
}

}  // namespace Tolvane
