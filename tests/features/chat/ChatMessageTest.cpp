#include "features/chat/ChatMessage.h"

#include <gmock/gmock.h>

#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ProtocolConstant.h"
#include "support/SampleSession.h"

namespace Tolvane::Mirel::Core::Manager {
namespace {

using testing::HasSubstr;
using testing::Not;

TEST(ChatMessageTest, AnUnsetTextIsNotOnTheWire) {
  ChatMessage message(1, "Ann", 3, 4, "hello", "77");
  message.guildEmblem = 3110001002000;
  EXPECT_EQ(message.ToWire(),
            R"({"_lctype":2,"ChatContent":"hello","ChannelType":1,"Head":3,"HeadBox":4,"Guildid":"77","Name":"Ann",)"
            R"("CountAchieve":0,"CountStory":0,"CountWeapon":0,"CountServant":0,"idTitle":0,"guildPrivilege":0,)"
            R"("guildEmblemBorder":0,"guildEmblemBackground":0,"guildEmblem":3110001002000,)"
            R"("guildEmblemBackgroundColor":0,"guildEmblemBorderColor":0,"guildEmblemColor":0,"roleLv":0})");

  const std::optional<ChatMessage> received = ChatMessage::FromWire(message.ToWire());
  ASSERT_TRUE(received);
  EXPECT_EQ(received->ToWire(), message.ToWire());
  EXPECT_FALSE(received->guildName);
}

TEST(ChatMessageTest, OnlyItsOwnTypeIsRead) {
  for (const char* plain : {"", "20240102|x", "[2]", R"({"type": "mail"})", R"({"_lctype": -1, "_lctext": "hello"})",
                            R"({"_lctype": "2"})"})
    EXPECT_FALSE(ChatMessage::FromWire(plain)) << plain;
  constexpr int kDeep = 200'000;
  EXPECT_FALSE(ChatMessage::FromWire("{\"_lctype\":" + std::string(kDeep, '[') + std::string(kDeep, ']') + "}"));
  for (const char* broken :
       {R"({"_lctype": 2, "Name": 5})", R"({"_lctype": 2, "Head": "5"})", R"({"_lctype": 2, "Head": 1.5})",
        R"({"_lctype": 2, "roleLv": 3000000000})", R"({"_lctype": 2, "guildEmblem": 18446744073709551615})"})
    EXPECT_THROW(ChatMessage::FromWire(broken), std::invalid_argument) << broken;
}

TEST(ChatMessageTest, ThePlayerDescribesHimself) {
  SampleSession session;
  const ChatMessage message = ChatMessage::OfPlayer("hello", 0);
  EXPECT_EQ(message.idRole, Data::NetIO::ProtocolConstant::Instance().RoleID);
  EXPECT_EQ(message.guildName, CurrentUser().GetGuild().GuildInfo()->Name);
  EXPECT_GT(message.roleLv, 0);
  EXPECT_THAT(ChatMessage().ToWire(), Not(HasSubstr("Name"))) << "nobody has said anything yet";
}

}  // namespace
}  // namespace Tolvane::Mirel::Core::Manager
