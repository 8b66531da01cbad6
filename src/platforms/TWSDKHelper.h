// The bridge to the publisher's platform of the Taiwanese editions.
#pragma once

#include <string>

#include "platforms/NativeBridge.h"

namespace Tolvane {

class TWSDKHelper {
 public:
  using Text = const std::string&;
  // success, user id, user name, token, game, channel number; a failure has only empty texts
  using VarnholdLoginDelegate = Signal<bool, Text, Text, Text, Text, Text>;
  using VarnholdPayDelegate = Signal<bool, Text, Text, Text>;  // success, order number, money, error message

  struct VarnholdEventType {
    static constexpr const char* EVENT_LOGIN = "QN_LOGIN";
    static constexpr const char* EVENT_PAY = "QN_PAY";
  };

  static TWSDKHelper& GetInstance();

  void DoLogin();
  void DoLogout() { NativeBridge::Call("QNLogout"); }
  void ShowAccountCenter() { NativeBridge::Call("QNShowAccountCenter"); }

  // Nothing sells through this platform yet: `OnVarnholdPayResult` has the answer.
  void DoPay(Text userId, Text zoneId, Text money, Text orderId, Text roleId, Text roleName, Text productId,
             Text productName, Text extInfo);

  void TrackEventLogin(Text zoneId, Text roleId, Text roleName, Text roleLevel, Text zoneName);
  void TrackEventCreateRole(Text zoneId, Text roleId, Text roleName, Text roleLevel, Text zoneName);
  void TrackEventLevelUp(Text zoneId, Text roleId, Text roleName, Text roleLevel, Text zoneName);

  static std::string GetStringFromParamDict(const NativeBridge::Parameters& paramDict);
  void rec_varnhold_data(const NativeBridge::Json& data);  // throws for a reply that lacks a member
  void OnDestory();                                        // drops all subscribers

  VarnholdLoginDelegate OnVarnholdLogin;
  VarnholdPayDelegate OnVarnholdPayResult;
};

}  // namespace Tolvane
