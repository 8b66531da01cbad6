// The chat lines of this login.
// Incomplete: keeps every line, whoever may see it; no unread lines, event, shown texts or banners but for their end.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "features/chat/MngrDataServer.h"

namespace Tolvane {

class ServerDataChatMngr : public MngrDataServer {
 public:
  enum class ServerDataChatType { World, Guild, System, GuildLink };

  // One line. Server times are those of GUtilTime::serverTime.
  struct ServerDataChatItem {
    ServerDataChatItem();

    const std::string& infoReal() const { return _info; }
    void SetInfo(std::string info) { _info = std::move(info); }
    double sysMsgTimeEnd() const;  // of the banner that a system line gives; other lines: 0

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

   private:
    std::string _info;
  };
  using Line = std::shared_ptr<ServerDataChatItem>;

  void AddChat(Line line);                                       // unless there is one with its id
  Line GetChat(const std::string& id) const;                     // or null
  std::vector<Line> GetChatList(ServerDataChatType type) const;  // oldest first

 private:
  std::vector<Line> lines_;
};

}  // namespace Tolvane
