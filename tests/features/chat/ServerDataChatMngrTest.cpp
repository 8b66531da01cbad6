#include "features/chat/ServerDataChatMngr.h"

#include <gmock/gmock.h>

#include "core/GUtilListener.h"
#include "core/GUtilTime.h"
#include "engine/app/World.h"
#include "engine/base/Text.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "support/TestScripts.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using Type = ServerDataChatMngr::ServerDataChatType;
using Item = ServerDataChatMngr::ServerDataChatItem;
using enum Type;
using testing::ElementsAre;
using testing::HasSubstr;

class ServerDataChatMngrTest : public testing::Test {
 protected:
  ServerDataChatMngrTest() {
    UseTables({{"Constant", "ID,value3\nCHAT_CAN_SEE_LEVEL,5"},
               {"Dictionary", "ID,content_chinese,content_en\n10084,x,&0 has room!\n77,x,It opens at %time"},
               {"DictionaryStatic", "tag,content_chinese,content_en\nDaysAgo,天前,d ago"}});
    CurrentPlayer().SetLevel(5);
    CurrentUser().GetGuild().SetGuildState(1);
    SetTime("20260102100000");
  }
  // In the edition's zone, as announcements are written.
  static double Seconds(const std::string& time) {
    const auto moment = engine::DateTime::Parse(time, "yyyyMMddHHmmss");
    return static_cast<double>(moment->ticks) / 1e7 - 3600.0 * GUtilTime::HourOffset();
  }
  static void SetTime(const std::string& time) { GUtilTime::SetServerTime(Seconds(time)); }
  static ServerDataChatMngr::Line NewLine(Type type, const std::string& info, const std::string& id = "") {
    const auto line = std::make_shared<Item>();
    line->type = type;
    line->id = id;
    line->SetInfo(info);
    return line;
  }

  engine::World world;
  ServerDataChatMngr& store = MngrDataServer::GetData<ServerDataChatMngr>();
};

TEST_F(ServerDataChatMngrTest, EveryLineIsKeptOnceInTheChannelsThatShowIt) {
  std::vector<std::string> announced;
  GUtilListener::addEventListener(ServerDataChatMngr::CHAT_LISTENER, [&announced](const GUtilListenerEvent& event) {
    announced.push_back(event.GetEventArgs<ServerDataChatMngr::Line>()->infoReal());
  });
  EXPECT_EQ(store.GetLastMsgTime(), std::numeric_limits<float>::max());
  for (const auto& line : {NewLine(World, "a", "first"), NewLine(World, "again", "first"), NewLine(Guild, "b"),
                           NewLine(System, "c"), NewLine(GuildLink, "d"), ServerDataChatMngr::Line()})
    store.AddChat(line);
  const auto texts = [this](Type type) {
    std::string all;
    for (const auto& line : store.GetChatList(type)) all += line->infoReal();
    return all;
  };
  EXPECT_EQ(texts(World) + "|" + texts(Guild) + "|" + texts(System) + "|" + texts(GuildLink), "acd|b|c|d");
  EXPECT_NE(store.GetChatList(Guild)[0]->id, store.GetChatList(System)[0]->id) << "those without an id get one";
  EXPECT_EQ(store.GetUnReadCount(), 6);
  EXPECT_EQ(store.AddChatResult(nullptr), "Error : NullDataSet");
  EXPECT_EQ(store.AddChatResult(NewLine(World, "e", "first")), "Error : Same ID Add first");
  EXPECT_EQ(store.AddChatResult(NewLine(World, "e", "last")), "Succeed : e");

  EXPECT_THAT(announced, ElementsAre());
  world.Steps(2);
  EXPECT_THAT(announced, ElementsAre("a", "b", "c", "d", "e"));
}

TEST_F(ServerDataChatMngrTest, ThePlayerSeesWhatHisLevelAndGuildAllow) {
  const struct {
    int level, guild;
    const char* seen;
  } cases[] = {{5, 1, "world guild system link "}, {4, 1, "guild system "}, {5, 0, "world system link "}};
  for (const auto& each : cases) {
    store.ClearChat();
    CurrentPlayer().SetLevel(each.level);
    CurrentUser().GetGuild().SetGuildState(each.guild);
    std::string seen;
    for (const auto& [type, name] :
         {std::pair(World, "world"), {Guild, "guild"}, {System, "system"}, {GuildLink, "link"}}) {
      store.AddChat(NewLine(type, "text", name));
      if (store.GetChat(name)) seen += std::string(name) + " ";
    }
    EXPECT_EQ(seen, each.seen);
  }
}

TEST_F(ServerDataChatMngrTest, OnlyWhatCameSinceIsUnread) {
  const auto add = [this](int count) {
    for (int i = 0; i < count; ++i) store.AddChat(NewLine(World, "text"));
    return store.GetUnReadCount(World);
  };
  EXPECT_EQ(add(5), 5);
  store.SetUnReadEmpty();
  EXPECT_EQ(add(3), 3);
  store.ClearChat();
  EXPECT_EQ(add(2), 2) << "of another login";
}

TEST_F(ServerDataChatMngrTest, EachKindHasItsText) {
  const struct {
    Type type;
    const char *content, *info, *banner;
  } cases[] = {
      {World, "[b]10084|x", "[b]10084|x", "[b]10084|x"},
      {GuildLink, "10084|Owls", "Owls has room!", "Owls has room!"},
      {System, "0|0", "", ""},
      {System, "0|0|0|1|list", "list", ""},
      {System, "0|0|0|1|list %time|banner %time|20260102113000", "list 2026年01月02日 11 : 30", "banner 1小时30分"},
      {System, "0|0|0|0|77|77|20260102100500", "It opens at 2026年01月02日 10 : 05", "It opens at 5分"},
      {System, "0|0|0|x|77|77|20260105100000", "It opens at 2026年01月05日 10 : 00", "It opens at 3天"},
      {System, "0|0|0|1|%time|%time|soon", "soon", "0分"},
  };
  for (const auto& each : cases) {
    const auto line = NewLine(each.type, each.content);
    EXPECT_EQ(line->info(), each.info) << each.content;
    EXPECT_EQ(line->infoLua(), each.banner) << each.content;
  }
  EXPECT_THAT(NewLine(GuildLink, "99|Owls")->info(), testing::StartsWith("id = 99 idGuild >> "));
  EXPECT_THAT(NewLine(GuildLink, "10084|[ff0000]Owls\nhere")->info(), testing::Not(HasSubstr("[ff0000]")));
}

TEST_F(ServerDataChatMngrTest, TellsTheTimeOfDayOrTheDaysSince) {
  const auto line = NewLine(World, "text");
  line->_timeStamp -= 300;
  EXPECT_THAT(line->formatTime(), HasSubstr("[i]09:55"));
  EXPECT_EQ(line->timeSecond(), 300);
  line->_timeStamp -= 25 * 3600;
  EXPECT_THAT(line->formatTime(), HasSubstr("[i]2d ago"));
}

// A script learns of an announcement by its event, and shows it as a banner when it is due.
TEST_F(ServerDataChatMngrTest, AScriptReadsTheBannerOfAnAnnouncement) {
  StartScripts(world);
  RunScript(R"(
    GUtilListener.addEventListener("ServerDataChatMngrListener", function(event) line = event.eventArgs end)
    function Banner()
      line.sysMsgShowCount = line.sysMsgShowCount + 1
      return line.sysMsgTimeEnd - line.sysMsgTimeBegin .. " " .. #line.sysMsgTimeLoop .. " " .. line.sysMsgShowCountWill
        .. "/" .. line.sysMsgShowCountMax .. " " .. line.sysMsgShowCount .. " " .. line.sysMsgOverQuit .. " " .. line.infoLua
    end)");
  const struct {
    const char *loop, *now, *banner;
  } cases[] = {
      {"600", "20260102102500", "3600 1 3/7 1 quit 1小时5分"},
      {"3600-1800-600", "20260102101500", "3600 3 2/3 1 quit 1小时15分"},
      {"0", "20260102101500", "3600 1 1/1 1 quit 1小时15分"},
      {"", "20260102110000", "3600 1 1/1 1 quit 30分"},
      {"0.000000000000000000000000000001", "20260102102500", "3600 1 2147483647/2147483647 1 quit 1小时5分"},
  };
  for (const auto& each : cases) {
    SetTime("20260102095000");
    store.AddChat(
        NewLine(System, fmt::format("20260102100000|20260102110000|{}|1|x|%time|20260102113000|quit", each.loop)));
    world.Steps(2);
    SetTime(each.now);
    EXPECT_EQ(RunScript("return Banner()"), each.banner) << each.loop;
  }
  EXPECT_EQ(RunScript("return tostring(line.type == ServerDataChatMngr.ServerDataChatType.System)"), "true");
}

}  // namespace
}  // namespace Tolvane
