#include "features/guild/GuildInfoHelper.h"

#include <gtest/gtest.h>

#include "core/GUtilTime.h"
#include "engine/app/World.h"
#include "features/guild/GuildUserManager.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "support/TestReasons.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using enum GuildOperateEnum;

constexpr int64_t kNow = 1'767'240'000;

// The president of a guild with an officer (2), two members (3 and 4) and one who has applied (5). He is rich.
class GuildInfoHelperTest : public testing::Test {
 protected:
  GuildInfoHelperTest() {
    UseTables({{"Constant",
                "ID,value3\nASSOCIATION_ENTER_LEVEL,10\nASSOCIATION_CREATE_LEVEL,12\nASSOCIATION_CREATE_COST,300\n"
                "ASSOCIATION_QUIT_TIME,3600\nASSOCIATION_ADMITTANCE_NUMBER,2\nGUILD_BUFF_CD,3600\n"
                "CSC_MERCENARY_NUM,1\nMERCENARY_CD,1800"},
               {"Installation",
                "ID,population_upper_limit,population_manager_upper_limit,donate_times,donate_diamond,donate_gold,"
                "buff1,buff_vitalities1,buff_icon1,buff_name1,buff_desc1,buff_vitalities2,buff3,buff_vitalities3,"
                "buff_vitalities7\n1,5,2,2,10,1000,1,50,coin,1,2,60,3,70,999"},
               {"Dictionary", "ID,content_chinese\n1,Riches\n2,More gold\n3,@1@ threw @2@ out. Thank @1@! @3@ @1"}});
    NetIO::ProtocolConstant::Instance().SetTimestamp(std::to_string(kNow));
    player().SetLevel(12);
    player().SetGold(1000);
    player().SetDiamond(300);
    own().SetIsOpen(true);
    own().SetGuildState(1);
    own().SetPrivilege(GuildPrivilege::President);
    guild().President = 1;
    guild().Admins = {2};
    guild().Members = {{.Id = 1, .Privilege = GuildPrivilege::President},
                       {.Id = 2, .Privilege = GuildPrivilege::Admin},
                       {.Id = 3, .Privilege = GuildPrivilege::Member},
                       {.Id = 4, .Privilege = GuildPrivilege::Member}};
    guild().Requests = {{.Id = 5}};
    guild().Vitality = 60;
  }
  static ObservablePlayer& player() { return UserInfo::GetInstance().GetPlayer(); }
  static ObservablePlayerGuild& own() { return UserInfo::GetInstance().GetGuild(); }
  static GuildInfo& guild() { return *own().GuildInfo(); }
  static GuildInfoHelper& Rules() { return GuildInfoHelper::GetInstance(); }
  static std::string Check(GuildOperateEnum op, const char* argu = "") { return Rules().CheckGuildOperation(op, argu); }

  engine::World world_;
};

TEST_F(GuildInfoHelperTest, EachOfficeHasItsOperations) {
  const struct {
    GuildPrivilege office;
    std::string may;  // a place for each operation in turn
  } rows[] = {{GuildPrivilege(), ".............."},
              {GuildPrivilege::Member, "....x.x...xx.."},
              {GuildPrivilege::Admin, "x...x.xxxxxxxx"},
              {GuildPrivilege::President, "xxxx.xxxxxxxxx"}};
  for (const auto& row : rows) {
    own().SetPrivilege(row.office);
    std::string may;
    for (size_t op = 0; op < row.may.size(); ++op)
      may += Rules().CheckPrivilege(GuildOperateEnum(op)) == "0" ? 'x' : '.';
    EXPECT_EQ(may, row.may);
  }
}

TEST_F(GuildInfoHelperTest, OperationsOnMembersNeedOne) {
  for (GuildOperateEnum op : {Kick, Promote, Demotion, ResetPresident}) {
    for (const char* argu : {"", "Bea", "5", "99"}) EXPECT_EQ(Check(op, argu), "CE41504") << argu;
  }
  for (GuildOperateEnum op : {Kick, ResetPresident, Demotion}) EXPECT_EQ(Check(op, "2"), "0");
  EXPECT_EQ(Check(Demotion, "3"), "CE41505");
}

TEST_F(GuildInfoHelperTest, AnOperationNamesWhatIsInItsWay) {
  ExpectReasons([] { return Check(Promote, "3"); },
                {{[] { guild().Admins = {2, 6}; }, "CE41507"},
                 {[] { guild().Members[2].Privilege = GuildPrivilege::Admin; }, "CE41506"},
                 {[] { guild().Members[2].Id = 6; }, "CE41504"},
                 {[] { own().SetPrivilege(GuildPrivilege::Admin); }, "CE41501"},
                 {[] { own().SetGuildState(0); }, "CE41503"},
                 {[] { own().SetIsOpen(false); }, "CE41502"}});
}

TEST_F(GuildInfoHelperTest, AGuildHasNoRoomForMore) {
  ExpectReasons([] { return Check(Approve, "5"); }, {{[] { guild().Members.push_back({.Id = 6}); }, "CE41514"}});
}

TEST_F(GuildInfoHelperTest, OnlyTheLastOneDissolvesAGuild) {
  EXPECT_EQ(Check(Quit), "CE41508");
  EXPECT_EQ(Check(Disbanded), "CE41506");
  guild().Members.resize(1);
  EXPECT_EQ(Check(Disbanded), "0");
}

TEST_F(GuildInfoHelperTest, Donations) {
  const Condition often = {[] { own().SetDonateCount(2); }, "CE41515"};
  ExpectReasons([] { return Check(DonateGold); }, {{[] { player().SetGold(999); }, "CE41516"}, often});
  own().SetDonateCount(1);
  ExpectReasons([] { return Check(DonateDiamond); }, {{[] { player().SetDiamond(9); }, "CE41517"}, often});
}

TEST_F(GuildInfoHelperTest, ABuffHasItsPriceAndItsPause) {
  EXPECT_EQ(Check(OpenBuff, "2"), "0");
  EXPECT_EQ(Check(OpenBuff, "3"), "CE41518");
  EXPECT_EQ(Check(OpenBuff, "7"), "0") << "there is none";
  guild().GuildBuffList = {{1, false, kNow}, {2, true, kNow - 3600}};
  EXPECT_EQ(Check(OpenBuff, "2"), "0");
  guild().GuildBuffList[1].StartTime += 1;
  EXPECT_EQ(Check(OpenBuff, "3"), "CE41521");
}

TEST_F(GuildInfoHelperTest, CreatingAGuild) {
  own().SetGuildState(0);
  ExpectReasons([] { return Rules().CanCreateGuild(); }, {{[] { player().SetDiamond(299); }, "CE41520"},
                                                          {[] { player().SetLevel(11); }, "CE41512"},
                                                          {[] { own().SetGuildState(1); }, "CE41510"}});
}

TEST_F(GuildInfoHelperTest, ApplyingToAGuild) {
  auto screen = std::make_shared<GuildUserManagerViewModel>();
  screen->CacheGuildList.Add({.ID = "full", .Count = 5});
  screen->CacheGuildList.Add({.ID = "free", .Count = 4});
  own().SetGuildState(0);
  own().SetRequestGuildIDs({{}, {}});
  EXPECT_EQ(Rules().CanRequestGuild("full"), "0") << "no list is on screen";
  Rules().CacheGuildUserManagerViewModel = screen.get();
  EXPECT_EQ(Rules().CanRequestGuild("full"), "CE41514");
  ExpectReasons([] { return Rules().CanRequestGuild("free"); },
                {{[] { own().RequestGuildIDs().emplace_back(); }, "CE41513"},
                 {[] { own().SetLastTimeLeaveGuild(kNow - 3599); }, "CE41511"},
                 {[] { player().SetLevel(9); }, "CE41552"},
                 {[] { own().SetGuildState(1); }, "CE41510"}});
}

TEST_F(GuildInfoHelperTest, RecallingThePresident) {
  own().SetCanRecallTime(kNow - 1);
  own().SetRecallSuccessTime(kNow + 5);
  EXPECT_FALSE(Rules().CanDismissPresident()) << "he himself";
  own().SetPrivilege(GuildPrivilege::Member);
  EXPECT_TRUE(Rules().CanDismissPresident());
  own().SetCanRecallTime(kNow);
  EXPECT_FALSE(Rules().CanDismissPresident());
  EXPECT_EQ(Rules().GetCanDismissPresidentRemainSecond(), 0);
  EXPECT_EQ(Rules().GetDismissPresidentSuccessRemainSecond(), 5);
  own().SetCanRecallTime(0);
  guild().RecallMember = 3;
  EXPECT_FALSE(Rules().CanDismissPresident()) << "somebody has begun it";
}

TEST_F(GuildInfoHelperTest, OfficersInviteOthers) {
  EXPECT_TRUE(Rules().CanSendGuildInvite());
  own().SetPrivilege(GuildPrivilege::Member);
  EXPECT_FALSE(Rules().CanSendGuildInvite());
  own().SetGuildState(0);
  own().SetPrivilege({});
  EXPECT_FALSE(Rules().CanSendGuildInvite());
}

TEST_F(GuildInfoHelperTest, HiringAServant) {
  Expedition& expedition = UserInfo::GetInstance().GetExpedition();
  const auto servant = [](int64_t id, int64_t owner) {
    MercenaryServant servant;
    servant.ServantCardID = id, servant.RID = owner;
    return servant;
  };
  own().SetGuildMercenaryList({servant(1001, 3)});
  EXPECT_EQ(Rules().CanHireServant(0, 1001, 3), "-1");
  expedition.SetIsOpen(true);
  EXPECT_EQ(Rules().CanHireServant(0, 1001, 4), "CE41603") << "his owner is another";
  ExpectReasons([] { return Rules().CanHireServant(0, 1001, 3); },
                {{[&] { expedition.SetExpeditionServantInfo({{.ServantCardID = 1001}}); }, "CE41602"},
                 {[&] { own().HiredMercenaryList()[0] = {servant(1001, 3)}; }, "CE41601"},
                 {[&] { own().HiredMercenaryList()[0].resize(2); }, "CE41604"}});
  EXPECT_EQ(Rules().CanHireServant(1, 1001, 3), "0");
}

TEST_F(GuildInfoHelperTest, AnOwnServantStaysForAWhile) {
  MercenaryServant servant;
  servant.ServantCardID = 1001, servant.AddTime = kNow - 1800;
  own().SetOwnGuildMercenaryList({servant});
  EXPECT_EQ(Rules().CanRecallOwnServant(1001), -1);
  own().OwnGuildMercenaryList()[0].AddTime -= 1;
  EXPECT_EQ(Rules().CanRecallOwnServant(1001), 0);
  EXPECT_EQ(Rules().CanRecallOwnServant(1002), 0);
}

TEST_F(GuildInfoHelperTest, BuffsOnOffer) {
  const auto buffs = Rules().GetGuildBuffs();
  ASSERT_EQ(buffs.size(), 2u) << "the second slot is empty";
  EXPECT_EQ(buffs[0].buff_vitalities, 50);
  EXPECT_EQ(buffs[0].buff_icon, "coin");
  EXPECT_EQ(buffs[0].buff_name, "Riches");
  EXPECT_EQ(buffs[0].buff_desc, "More gold");
  EXPECT_EQ(buffs[1].id, 3);

  for (const auto& [state, id] : std::map<uint32_t, int>{{0, 0}, {1, 1}, {3, 0}, {8, 4}, {32, 6}, {64, 0}})
    EXPECT_EQ(GuildInfoHelper::GuildBuffBitToID(state), id) << state;
}

TEST_F(GuildInfoHelperTest, TheLogNamesNames) {
  guild().GuildLogs = {{.Time = 8, .StringID = 3, .Argus = {"Ann", "Bea"}},
                       {.StringID = 3, .Argus = {"@2@", "Bea"}},  // players choose their names
                       {.StringID = 3}};
  const auto lines = Rules().GetGuildLogContentList();
  ASSERT_EQ(lines.size(), 3u);
  EXPECT_EQ(lines[0].Time, 8);
  EXPECT_EQ(lines[0].GuidLogContent, "Ann threw Bea out. Thank Ann! @3@ @1");
  EXPECT_EQ(lines[1].GuidLogContent, "@2@ threw Bea out. Thank @2@! @3@ @1");
  EXPECT_EQ(lines[2].GuidLogContent, "@1@ threw @2@ out. Thank @1@! @3@ @1");
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
