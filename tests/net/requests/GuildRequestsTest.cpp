#include "net/requests/GuildRequests.h"

#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "proto/guild.pb.h"
#include "support/RequestTable.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

std::string State(const std::string& guild, const std::string& vitality, const std::string& result) {
  return "UserInfo { BelongTo: '" + guild + "' } CommonInfo { vitality: " + vitality + " } Result: '" + result +
         "' ExtraInfo { ApOpen: 1 }";
}

TEST_F(RequestTable, GuildOperations) {
  using Info = guildmod::GuildInfo;
  Entity::ObservablePlayerGuild& own = Entity::UserInfo::GetInstance().GetGuild();
  const auto done = Reply<Info>(State("g", "5", "ok"));
  const char *told = "side data, success", *guild = "roleid=7&guildid=g", *member = "roleid=7&guildid=g&targetid=9",
             *text = "roleid=7&guildid=g&content=Hi";
  Check({
      {Make<GetUserGuildInfo>(), "roleid=7", Reply<Info>(State("g", "3", "")), told,
       [&] {
         EXPECT_EQ(own.GuildID(), "g");
         EXPECT_EQ(own.GuildInfo()->Vitality, 3);
       }},
      {Make<GetUserGuildInfo>(), "roleid=7", "", "failure E999999", [&] { EXPECT_EQ(own.GuildID(), "g"); }},
      {Make<GetUserGuildInfo>(), "roleid=7", Reply<Info>("Result: 'us#E5'"), "refusal E5, failure E5",
       [&] { EXPECT_EQ(own.GuildID(), "g"); }},
      {Make<CreateGuild>("Owls", "Hoo", "1", "2", "3", "4", "5", "6"),
       "roleid=7&name=Owls&slogan=Hoo&emblem=1&emblemborder=2&emblembackground=3&emblemcolor=4&emblembordercolor=5&"
       "emblembackgroundcolor=6",
       done, told, [&] { EXPECT_EQ(own.GuildInfo()->Vitality, 5); }},
      {Make<ApplyGuild>("g"), guild, Reply<Info>("CommonInfo { vitality: 6 }"), "success",
       [&] {
         EXPECT_EQ(own.GuildID(), "g");
         EXPECT_EQ(own.GuildInfo()->Vitality, 6);
       }},
      {Make<DissolveGuild>("g"), guild, done, told},
      {Make<HandleGuildRequest>("g", "9", "1"), "roleid=7&guildid=g&targetid=9&allow=1", done, told},
      {Make<EditPrivilege>("g", "9", "2"), "roleid=7&guildid=g&targetid=9&targetposition=2", done, told},
      {Make<KickMember>("g", "9"), member, done, told},
      {Make<ChangePresident>("g", "9"), member, done, told},
      {Make<RecallPresident>("g"), guild, done, told},
      {Make<EditNotice>("g", "Hi"), text, done, told},
      {Make<EditSlogan>("g", "Hi"), text, done, told},
      {Make<DonateDiamond>("g"), guild, done, told},
      {Make<DonateGold>("g"), guild, done, told},
      {Make<GuildOpenBuff>("g", "6"), "roleid=7&guildid=g&buffserial=6", done, told},

      {Make<QuitGuild>("g"), guild, Reply<Info>(State("g", "7", "us#E5")), "side data, refusal E5, failure E5",
       [&] {
         EXPECT_EQ(own.GuildState(), 1);
         EXPECT_EQ(own.GuildInfo()->Vitality, 7);
       }},
      {Make<QuitGuild>("g"), guild, Reply<Info>("UserInfo {} Result: 'co#E6'"), "error E6"},
      {Make<QuitGuild>("g"), guild, Reply<Info>("Result: 'OK'"), "refusal OK, failure OK"},
      {Make<QuitGuild>("g"), guild, Reply<Info>(State("", "0", "ok")), told, [&] { EXPECT_EQ(own.GuildState(), 0); }},
  });
}

TEST_F(RequestTable, GuildLists) {
  using List = guildmod::AllGuildInfo;
  UseTables({{"Constant", "ID,value3\nGUILD_SEARCH_LIST_NUM,10"}});
  auto search = Make<SearchGuild>("Owls");
  auto all = Make<GetAllGuilds>("0"), none = Make<GetAllGuilds>("1");
  auto strongest = Make<GetAllGuildsByCe>("0");
  auto largest = Make<GetAllGuildsByMember>("0");
  const auto page = Reply<List>("Data { ID: 'g' } Data { ID: 'h' } GuildNum: 11");
  const char* told = "result, success";
  EXPECT_EQ(search->Data().size(), 0);
  Check({
      {search, "roleid=7&content=Owls", page, told, [&] { EXPECT_EQ(search->Data()[1].id(), "h"); }},
      {all, "roleid=7&page=0", page, told, [&] { EXPECT_EQ(all->PageNum, 2); }},
      {none, "roleid=7&page=1", "", told, [&] { EXPECT_EQ(none->PageNum, 0); }},
      {strongest, "roleid=7&page=0", Reply<List>("GuildNum: 10"), told, [&] { EXPECT_EQ(strongest->PageNum, 1); }},
      {largest, "roleid=7&page=0", "\x08", "failure E999999", [&] { EXPECT_EQ(largest->PageNum, 0); }},
  });

  UseTables({});
  auto unpaged = Make<GetAllGuildsByMember>("0");
  Check({{unpaged, "roleid=7&page=0", page, told, [&] { EXPECT_EQ(unpaged->PageNum, 1); }}});
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
