// Plays the messaging service while there is no server.
#pragma once

#include <map>
#include <set>

#include "features/chat/ChatConnection.h"

namespace Tolvane::Mirel::Core::Manager {

// `offline/Chat.json` tells who has said what. What the player sends is kept and returned, as by the real service.
// Everybody may write everywhere under any name: to hold that off is the game's own task.
class OfflineChat : public ChatConnection {
 public:
  static OfflineChat& GetInstance();

  State GetState() const override { return state_; }
  void Reconnect(Result done) override;
  void CreateClient(const std::string& role, Result done) override;
  void CloseClient() override { Close(0); }
  void Find(const std::string& conversation, Delegate<void(bool)> done) override;
  void Join(const std::string& conversation) override { joined_.insert(conversation); }
  void Quit(const std::string& conversation) override { joined_.erase(conversation); }
  void FetchLatest(const std::string& conversation, int limit,
                   Delegate<void(const std::vector<ChatPost>&)> done) override;
  void Send(const std::string& conversation, const std::string& content,
            Delegate<void(const ChatPost& sent, const std::string& error)> done) override;

  // What happens at the service, for tests
  void Receive(ChatPost post);  // somebody else sends it; id and time are added
  void Close(int code);         // the client, as if it were lost
  void SetOnline(bool isOnline) { state_ = isOnline ? State::Online : State::Offline; }
  bool canReconnect = true;
  const std::vector<ChatPost>& Posts(const std::string& conversation) { return conversations_[conversation]; }
  const std::string& Role() const { return role_; }  // of the client; empty without one
  int clients = 0;                                   // created so far

 private:
  void ReadConversations();
  const ChatPost& Keep(ChatPost post);

  State state_ = State::Online;
  std::map<std::string, std::vector<ChatPost>> conversations_;
  bool isRead_ = false;
  std::string role_;
  std::set<std::string> joined_;
  int attempt_ = 0, lastId_ = 0;
};

}  // namespace Tolvane::Mirel::Core::Manager
