// The player's voice and ears at the realtime messaging service, and the queues through which messages reach the game.
#pragma once

#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

#include "core/Function.h"
#include "engine/core/Services.h"
#include "engine/viewmodel/Subscription.h"
#include "features/chat/ChatConnection.h"
#include "features/chat/ChatMessage.h"
#include "features/chat/ServerDataChatMngr.h"

namespace Tolvane::Mirel::Data::Entity {
class PropertyChangeedObservable;
}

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
  void Clear() {
    const std::scoped_lock lock(mutex_);
    messages_.clear();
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

// The role that has logged in takes part in four conversations: of the world, of its guild, of the system, and for
// notices. A connection that is lost is made again. Only the main thread may ask for the instance; others keep a
// reference for the queues.
class LeanCloudChatSystemManager : public engine::Object {
 public:
  using ServerDataChatType = ServerDataChatMngr::ServerDataChatType;

  static LeanCloudChatSystemManager& GetInstance() { return engine::Services::Get<LeanCloudChatSystemManager>(); }
  LeanCloudChatSystemManager();
  ~LeanCloudChatSystemManager() override;

  void Init();  // once; with the service of the edition
  void Init(ChatConnection* connection);
  void LoginUser(const std::string& name);  // the role of the session, whatever the name; once until Dispose
  void StartConversation();                 // connects anew, to all conversations that the role has now
  void Dispose();                           // logs out

  // False, after a tip: the channel has no conversation. The line comes back through UserMsgQueue once it is sent.
  bool SendMsg(const std::string& content, ServerDataChatType channel);

  // The guild's conversation is that of the player's record.
  void SubscribeGuildChange();
  void UpdateGuild(Data::Entity::PropertyChangeedObservable& target);
  void TryOpenGuildConversation();

  bool finishiInit() const { return finishiInit_; }  // logged in
  bool IsOffline() const;
  void WatchConnection();  // in each frame; wakes a service that has been offline for long
  bool isLCDebug = false;  // also logs what arrives

  // LeanCloudReceiver takes one message of each in a frame.
  MessageQueue<QueuedText> MsgQueue;
  MessageQueue<ChatMessage> UserMsgQueue;  // received lines, and own ones that the service has accepted

 private:
  struct Client;

  void OnClientCreated(const std::string& error);
  void OnSessionClosed(int code);
  void RestartAfter(double seconds);
  void Reconnect(FunctionBool then);
  void Watch(bool isWatching);

  void OpenConversation(const std::string& id, int history, const char* success = nullptr);
  void LeaveConversation(const std::string& id);
  bool IsOpen(const std::string& id) const;
  bool SpeaksFor(const std::string& role) const;  // which is still the one logged in
  bool TakeLine(const ChatPost& post);
  void OnMessageReceived(const ChatPost& post);

  ChatConnection* connection_ = nullptr;  // none: there is no service
  std::unique_ptr<Client> client_;        // from the attempt to create it until it is closed
  engine::Subscription guildChanges_;
  bool isInit_ = false, finishiInit_ = false;
  std::string restart_;  // the pending call
  bool isWatching_ = false;
  float watchedSeconds_ = 0;
};

}  // namespace Tolvane::Mirel::Core::Manager
