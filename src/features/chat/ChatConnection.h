// The realtime messaging service, as far as the chat needs it.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Tolvane::Mirel::Core::Manager {

// A message as the service delivers it. Only the content is the sender's own word.
struct ChatPost {
  std::string id, conversation;
  std::string sender;     // a role's id, or the game server's name
  int64_t timestamp = 0;  // milliseconds since 1970
  std::string content;    // a plain text, or the JSON object of a typed message
};

// What the service knows the edition by: the options `chat.<set>.id`, `.key` and `.region`.
struct ChatCredentials {
  static ChatCredentials OfEdition();

  std::string id, key, region;
};

// Conversations go by their ids. Results and events arrive in a later frame, on the main thread.
class ChatConnection : public engine::Object {
 public:
  enum class State { Online = 1, Offline = 2, Closed = 99 };
  using Result = Delegate<void(const std::string& error)>;  // empty: it worked

  static ChatConnection* Open(const ChatCredentials& credentials);  // null: there is no service

  virtual State GetState() const = 0;
  virtual void Reconnect(Result done) = 0;

  // There is one client. A live one has to be closed before the next is created, an attempt under way ends by itself.
  virtual void CreateClient(const std::string& role, Result done) = 0;
  virtual void CloseClient() = 0;  // OnSessionClosed follows if there was one

  virtual void Find(const std::string& conversation, Delegate<void(bool)> done) = 0;
  virtual void Join(const std::string& conversation) = 0;
  virtual void Quit(const std::string& conversation) = 0;
  virtual void FetchLatest(const std::string& conversation, int limit,
                           Delegate<void(const std::vector<ChatPost>&)> done) = 0;  // oldest first
  // The service adds id, sender and time to what it returns.
  virtual void Send(const std::string& conversation, const std::string& content,
                    Delegate<void(const ChatPost& sent, const std::string& error)> done) = 0;

  Signal<const ChatPost&> OnMessageReceived;                 // by others, in a joined conversation
  Signal<const std::string&, const std::string&> OnInvited;  // by whom, into which conversation
  Signal<int> OnSessionClosed;                               // 0: as asked for
  Signal<const std::string&> OnReconnectFailed;              // the service's own attempt; why
};

}  // namespace Tolvane::Mirel::Core::Manager
