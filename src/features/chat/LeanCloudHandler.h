// Hands each message of the phone's native side and of the messaging service to the part of the game that it concerns.
#pragma once

#include <string>

#include "platforms/NativeBridge.h"

namespace Tolvane::Mirel::Core::Manager {
class ChatMessage;
struct QueuedText;
}  // namespace Tolvane::Mirel::Core::Manager

namespace Tolvane::Mirel::Tools {

class LeanCloudHandler {
 public:
  using DealPayResultDelegate = Signal<int64_t>;                   // the result's code
  using DealShipGoodsResultDelegate = Signal<const std::string&>;  // the order's number
  using LoginDelegate = Signal<>;

  static LeanCloudHandler& GetInstance();

  // A JSON object with a "type". One that is none, or whose source may not send it, is logged and dropped.
  void ReceiveMsg(const Core::Manager::QueuedText& message);
  // Puts a line into the chat store, unless it is too old or its sender may not send it.
  void ReceiveChatMsg(const Core::Manager::ChatMessage& chatMessage);

  void GetNewMail();  // fetches the mailbox
  void GetPayResult(int64_t Error);
  void GetShipGoodsResult(const std::string& order);
  void ClientLogin();  // binds the native side's own client of the messaging service to the role

  DealPayResultDelegate DealPayResult;
  DealShipGoodsResultDelegate DealShipGoodsResult;
  LoginDelegate LoginActions;  // the update service has no update
};

}  // namespace Tolvane::Mirel::Tools
