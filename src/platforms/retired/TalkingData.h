// Reports events of the game to the analytics service on the native side.
#pragma once

#include <string>

namespace Tolvane {

struct TalkingData {
  static constexpr int EVENT_TYPE_LOGIN = 0, EVENT_TYPE_REGISTER = 1, EVENT_TYPE_CHANGE_ACC = 2, EVENT_TYPE_LEVEL = 3,
                       EVENT_TYPE_CHARGE_REQUEST = 4, EVENT_TYPE_CHARGE_SUCCESS = 5, EVENT_TYPE_REWARD = 6;

  static void SendLoginEvent(const std::string& userId, const std::string& username, const std::string& gameserver);
  static void SendRegEvent(const std::string& userId, const std::string& username);
  static void SendLevelUp(int level);
  static void SendChargeRequest(const std::string& orderId, const std::string& itemname, const std::string& price,
                                const std::string& amount, const std::string& paymentType);
  static void SendChargeSuccess(const std::string& orderId);
};

}  // namespace Tolvane
