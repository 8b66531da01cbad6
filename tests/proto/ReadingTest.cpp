#include "proto/Reading.h"

#include "proto/Bytes.h"
#include "proto/combat_info.pb.h"
#include "proto/guild.pb.h"
#include "proto/level.pb.h"
#include "proto/mail.pb.h"
#include "proto/story.pb.h"

namespace {

TEST(Reading, ABrokenBodyNamesItsMessage) {
  EXPECT_EQ(proto::Parse<levelmod::Chaps>(Bytes("0A 02 08 07")).data(0).id(), 7);
  EXPECT_EQ(proto::Parse<levelmod::Chaps>("").data_size(), 0);

  const std::string broken[] = {
      Bytes("0A 02 08"),                                    // cut short
      Bytes("0A 7F 08 07"),                                 // a length beyond the end
      Bytes("10 FF FF FF FF FF FF FF FF FF FF 01"),         // a number that never ends
      Bytes("00 01"),                                       // no field has the number 0
      Bytes("0C"),                                          // the end of a group that never began
      std::string(200, '\x0B') + std::string(200, '\x0C'),  // whole, but 200 groups deep
  };
  for (const std::string& body : broken) {
    try {
      proto::Parse<levelmod::Chaps>(body);
      ADD_FAILURE() << "read " << testing::PrintToString(body);
    } catch (const proto::ParseError& error) {
      EXPECT_NE(std::string(error.what()).find("levelmod.Chaps"), std::string::npos) << error.what();
    }
  }
}

TEST(Reading, KnowsAnErrorReplyByItsCheckText) {
  const std::string check = "abcdefghijklmnopqrstuvwx", sent = Bytes("12 18") + check, error = Bytes("0A 05") + "rl#A1";
  struct Case {
    std::string body;
    std::optional<std::string> error;
  };
  const Case cases[] = {
      {sent, ""},
      {error + sent, "rl#A1"},
      {sent + error, "rl#A1"},
      {error + Bytes("12 18") + "abcdefghijklmnopqrstuvwX", std::nullopt},
      {error + Bytes("12 19") + check + " ", std::nullopt},
      {error + Bytes("0A 18") + check, std::nullopt},  // in the wrong field
      {Bytes("08 05 10 07"), std::nullopt},            // numbers where an error has texts
      {"", std::nullopt},
      {sent + Bytes("0A 7F"), std::nullopt},                         // cut short
      {Bytes("0A 1C 12 1A") + sent + Bytes("10 01"), std::nullopt},  // a text further down in an ordinary reply
      {Bytes("0A 02 FF FE"), std::nullopt},
  };
  testing::internal::CaptureStderr();
  for (const Case& one : cases) {
    EXPECT_EQ(proto::ErrorOf(one.body, check), one.error) << testing::PrintToString(one.body);
    EXPECT_EQ(proto::ErrorOf(one.body, ""), std::nullopt) << "no check text is set";
  }
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
}

TEST(Reading, ABrokenNameCostsNothingButItsCharacter) {
  testing::internal::CaptureStderr();
  auto guild = proto::Parse<guildmod::Guild>(Bytes("22 06 12 04") + "Al\xFF!" + Bytes("22 04 12 02") + "Bo");
  auto box = proto::Parse<mailmod::MailResult>(Bytes("0A 05 12 03") + "\xE4\xBD!" + Bytes("0A 04 12 02") + "Hi");
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "");

  EXPECT_EQ(proto::Text(guild.members(0).name()), "Al\uFFFD!");
  EXPECT_EQ(proto::Text(guild.members(1).name()), "Bo");
  EXPECT_EQ(proto::Text(box.normalmail(0).title()), "\uFFFD!");
  EXPECT_EQ(proto::Text(box.normalmail(1).title()), "Hi");
}

TEST(Reading, EntriesKeepTheOrderOfArrival) {
  guildmod::MercenaryList sent;
  for (auto [key, role] : {std::pair("m9", 1), {"m1", 2}, {"m5", 3}, {"m9", 4}}) {
    auto* entry = sent.add_mercenaries();
    entry->set_key(key);
    entry->mutable_value()->set_roleid(role);
  }
  auto list = proto::Parse<guildmod::MercenaryList>(sent.SerializeAsString());
  std::string order;
  for (const auto& [key, mercenary] : proto::Entries(list.mercenaries()))
    order += key + "=" + std::to_string(mercenary.roleid()) + " ";
  EXPECT_EQ(order, "m9=4 m1=2 m5=3 ");

  // Groups 7 and 2; in group 7 the separate stories 9 and 4, and one without key and value.
  auto story = proto::Parse<storymod::Story>(Bytes("0A 0E 08 07 12 0A 12 02 08 09 12 02 08 04 12 00 0A 02 08 02"));
  auto groups = proto::Entries(story.storygroup());
  std::vector<int64_t> ids;
  for (const auto& [id, group] : groups) {
    ids.push_back(id);
    for (const auto& [single, unused] : proto::Entries(group.separatedstory())) ids.push_back(single);
  }
  EXPECT_EQ(ids, (std::vector<int64_t>{7, 9, 4, 0, 2}));
}

TEST(Reading, BeyondAListStandDefaults) {
  auto role = proto::Parse<combatmod::RoleCombatInfoProto>(Bytes("12 02 08 05 42 02 07 08"));
  EXPECT_EQ(proto::At(role.playerattr(), 1), 8);
  EXPECT_EQ(proto::At(role.playerattr(), 2), 0);
  EXPECT_EQ(proto::At(role.playerattr(), -1), 0);
  EXPECT_EQ(proto::At(role.commonattr(), 12), 0.0);
  EXPECT_EQ(&proto::At(role.svcombatinfo(), 0), &role.svcombatinfo(0));
  EXPECT_EQ(proto::At(role.svcombatinfo(), 1).svcardid(), 0);
  EXPECT_EQ(proto::At(guildmod::GuildLog().vars(), 0), "");
}

}  // namespace
