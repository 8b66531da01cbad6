// The client of the realtime messaging service, and the queues through which messages reach the main thread.
// Incomplete: never connects.
#pragma once

#include <deque>
#include <mutex>
#include <optional>
#include <string>

#include "engine/core/Services.h"
#include "features/chat/ChatMessage.h"

namespace Tolvane::Mirel::Core::Manager {

// First in, first out. Any thread.
template <class Message>
class MessageQueue {
 public:
  void Push(Message message) {
    const std::scoped_lock lock(mutex_);
    messages_.push_back(std::move(message));
  }
  std::optional<Message> Pop() {  // null: it is empty
    const std::scoped_lock lock(mutex_);
    if (messages_.empty()) return std::nullopt;
    std::optional<Message> message = std::move(messages_.front());
    messages_.pop_front();
    return message;
  }

 private:
  std::mutex mutex_;
  std::deque<Message> messages_;
};

// A JSON text for LeanCloudHandler. The native side may say more than a conversation.
struct QueuedText {
  enum class Source { Native, Notify };

  Source source = Source::Notify;
  std::string text;
  std::string conversation, sender;  // as the service names them; empty from the native side
};

// Other threads keep the reference: only the main thread may ask for the instance.
class LeanCloudChatSystemManager {
 public:
  static LeanCloudChatSystemManager& GetInstance() { return engine::Services::Get<LeanCloudChatSystemManager>(); }

  void StartConversation() { ++conversationStarts; }  // connects anew, to all channels that the role has now
  void Dispose() {}                                   // closes the connection and cancels pending tasks
  int conversationStarts = 0;

  // LeanCloudReceiver takes one message of each in a frame.
  MessageQueue<QueuedText> MsgQueue;
  MessageQueue<ChatMessage> UserMsgQueue;  // received lines, and own ones that the service has accepted
};

}  // namespace Tolvane::Mirel::Core::Manager
