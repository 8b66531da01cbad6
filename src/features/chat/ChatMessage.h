// One chat line as the players' clients exchange it, with a snapshot of its sender.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace Tolvane::Mirel::Core::Manager {

// The messaging service carries it as a JSON object with the fields under their own names.
class ChatMessage {
 public:
  using Text = std::optional<std::string>;  // null: never set, and left out on the wire

  static constexpr const char* kClassName = "ChatMessage";  // registered with the service, as is the number
  static constexpr int kTypeNumber = 2;

  ChatMessage() = default;
  ChatMessage(int channelType, std::string name, int head, int headBox, std::string chatContent, std::string guildid);
  // Takes the sender's data from the records of the signed-in player.
  static ChatMessage OfPlayer(std::string chatContent, int channelType);

  std::string ToWire() const;
  // Null: `content` is a plain message or one of another type. Throws if a field has the wrong kind.
  static std::optional<ChatMessage> FromWire(const std::string& content);
  static std::optional<int> TypeOf(const std::string& content);  // null: a plain message

  // The envelope, as the service names it; never on the wire.
  std::string Id, ConversationId;
  std::string FromClientId;     // the sender's role; he cannot choose it
  int64_t ServerTimestamp = 0;  // milliseconds since 1970

  Text ChatContent;
  int ChannelType = 0;  // a ServerDataChatType
  int Head = 0, HeadBox = 0;
  Text Guildid, Name;
  int CountAchieve = 0, CountStory = 0, CountWeapon = 0, CountServant = 0;
  int idTitle = 0;
  Text idRole, guildName;
  int guildPrivilege = 0;
  int64_t guildEmblemBorder = 0, guildEmblemBackground = 0, guildEmblem = 0;
  int guildEmblemBackgroundColor = 0, guildEmblemBorderColor = 0, guildEmblemColor = 0;
  int roleLv = 0;
};

}  // namespace Tolvane::Mirel::Core::Manager
