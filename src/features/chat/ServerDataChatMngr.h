// The chat lines of this login: who may see them, what is unread, and how each one is shown.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "features/chat/MngrDataServer.h"

namespace Tolvane {

// Every new line is announced through GUtilListener as the argument of CHAT_LISTENER:
//
//   GUtilListener::addEventListener(ServerDataChatMngr::CHAT_LISTENER, {this, &UIChat::OnChat});
//   void UIChat::OnChat(const GUtilListenerEvent& event) { Add(event.GetEventArgs<ServerDataChatMngr::Line>()); }
class ServerDataChatMngr : public MngrDataServer {
 public:
  static constexpr const char* CHAT_LISTENER = "ServerDataChatMngrListener";

  enum class ServerDataChatType { World, Guild, System, GuildLink };

  class ServerDataChatItem;
  using Line = std::shared_ptr<ServerDataChatItem>;
  using Lines = std::vector<Line>;  // oldest first

  // Drops a line whose id is there already, and one that the player may not see. A line without an id gets one.
  void AddChat(const Line& line);
  void AddChatUnResult(const Line& line);
  std::string AddChatResult(const Line& line);  // tells what became of it; the line needs an id
  void ClearChat();

  Line GetChat(const std::string& id) const;  // or null
  // World also has the lines of System and GuildLink, which therefore count twice as unread.
  const Lines& GetChatList(ServerDataChatType type) const;
  int GetUnReadCount(ServerDataChatType type) const;
  int GetUnReadCount() const;
  void SetUnReadEmpty();
  float GetLastMsgTime() const;  // seconds since the newest line

 private:
  struct Channel {
    Lines lines;
    size_t read = 0;  // of them
  };

  std::unordered_map<std::string, Line> byId_;
  std::map<ServerDataChatType, Channel> channels_;
};

// One line. Its times are those of GUtilTime::serverTime. Scripts show system lines as a banner over the game.
class ServerDataChatMngr::ServerDataChatItem {
 public:
  ServerDataChatItem();  // sent now

  const std::string& infoReal() const { return info_; }  // as it was sent
  void SetInfo(std::string info);
  // As the list and the banner show it. Lines of World and Guild are plain text, the others have markup, in which what
  // a player wrote is escaped.
  std::string info() const;
  std::string infoLua() const;
  int64_t timeSecond() const;      // its age
  std::string formatTime() const;  // the time of day, or the days since

  // The banner of a system line
  double sysMsgTimeBegin() const;
  double sysMsgTimeEnd() const;
  // Seconds: one number is the time from one showing to the next, several are moments before the end.
  std::vector<float> sysMsgTimeLoop() const;
  int sysMsgShowCountMax() const;
  int sysMsgShowCountWill() const;  // the number of the showing that is due
  std::string sysMsgOverQuit() const;
  int sysMsgShowCount = 0;  // kept by the scripts

  std::string id;  // the messaging service's
  ServerDataChatType type = ServerDataChatType::World;
  double _timeStamp;  // when it was sent
  bool isSelf = false;

  // The sender, as he describes himself
  std::string name, idRole;
  int icon = 0, iconBack = 0, idTitle = 0, lv = 0;
  int countAchieve = 0, countStory = 0, countWeapon = 0, countServant = 0;
  std::string idGuild, guildName;
  int guildPrivilege = 0;
  int64_t guildEmblemBorder = 0, guildEmblemBackground = 0, guildEmblem = 0;
  int guildEmblemBackgroundColor = 0, guildEmblemBorderColor = 0, guildEmblemColor = 0;

  static void Describe(engine::TypeInfo<ServerDataChatItem>& type);

 private:
  struct Banner {
    double begin = 0, end = 0;  // 0: not given
    std::vector<float> loop;
  };
  const Banner& GetBanner() const;
  std::string InvitationText() const;

  std::string info_;
  mutable std::optional<Banner> banner_;  // read when it is asked for
};

}  // namespace Tolvane
