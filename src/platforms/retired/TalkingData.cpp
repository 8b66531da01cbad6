#include "platforms/retired/TalkingData.h"

#include "core/GlobalConstant.h"
#include "engine/native/Native.h"

namespace Tolvane {
namespace {

void Send(int type, const std::string& event) {
  engine::Native::Call(Mirel::GlobalConstant::ANDROID_DIRECT_CALL, "TDGA_Event", {type, event});
}

}  // namespace

void TalkingData::SendLoginEvent(const std::string& userId, const std::string& username,
                                 const std::string& gameserver) {
  Send(EVENT_TYPE_LOGIN, fmt::format("userId={};username={};gameserver={}", userId, username, gameserver));
}

void TalkingData::SendRegEvent(const std::string& userId, const std::string& username) {
  Send(EVENT_TYPE_REGISTER, fmt::format("userId={};username={};", userId, username));
}

void TalkingData::SendLevelUp(int level) { Send(EVENT_TYPE_LEVEL, fmt::format("level={};", level)); }

void TalkingData::SendChargeRequest(const std::string& orderId, const std::string& itemname, const std::string& price,
                                    const std::string& amount, const std::string& paymentType) {
  Send(EVENT_TYPE_CHARGE_REQUEST, fmt::format("orderId={};itemname={};price={};amount={};paymentType={};", orderId,
                                              itemname, price, amount, paymentType));
}

void TalkingData::SendChargeSuccess(const std::string& orderId) {
  Send(EVENT_TYPE_CHARGE_SUCCESS, fmt::format("orderId={};", orderId));
}

}  // namespace Tolvane
