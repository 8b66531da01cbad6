#include "features/guild/mercenaries/GuildMercenaryManager.h"

#include <gtest/gtest.h>

#include "features/lobby/MainSceneManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "proto/common_info.pb.h"
#include "proto/csc.pb.h"
#include "proto/guild.pb.h"
#include "proto/role_info.pb.h"
#include "support/TestMessage.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;

constexpr int64_t kNow = 1'767'240'000;

// The player has the role id 7 and lends servant 1001.
class GuildMercenaryManagerTest : public testing::Test {
 protected:
  GuildMercenaryManagerTest() {
    UseTables({{"Constant", "ID,value3\nMERCENARY_CD,1800\nCSC_SERVANT_NUM,2\nCSC_MERCENARY_NUM,1"},
               {"Installation", "ID,mercenary_number\n1,3"}});
    Mirel::Data::NetIO::ProtocolConstant::Instance().SetTimestamp(std::to_string(kNow));
    Own().SetGuildID("g");
    MainSceneManager::Setup();
    guild = engine::ViewModelContainer::Current().Find<GuildMercenaryManagerViewModel>();
    Answer<guildmod::MercenaryList>("GetAllMercenariesList", Lent("g"));
    guild->FreshMercenariesList();
    session.Arrive();
  }
  ~GuildMercenaryManagerTest() override { guild = nullptr; }

  static ObservablePlayerGuild& Own() { return CurrentUser().GetGuild(); }
  static std::string Lent(const std::string& guildID) {
    return "GuildID: '" + guildID +
           "' Mercenaries { key: 'a' value { RoleID: 7 ServantID: 1001 } }"
           "Mercenaries { key: 'b' value { RoleID: 8 ServantID: 1002 RoleName: 'Ann' } }";
  }
  template <class Reply>
  void Answer(const std::string& request, const std::string& reply) {
    session.server.Answer("/" + request, {.body = MessageOf<Reply>(reply).SerializeAsString()});
  }
  void ArriveAll() {
    for (int i = 0; i < 3; ++i) session.Arrive();
  }

  TestSession session;
  std::shared_ptr<GuildMercenaryManagerViewModel> guild;
};

TEST_F(GuildMercenaryManagerTest, ListsFollowTheServer) {
  EXPECT_EQ(guild->MaxSvNum, 3);
  EXPECT_EQ(guild->OpResult, 0);
  ASSERT_EQ(guild->Servants.Count(), 1);
  EXPECT_EQ(guild->Servants[0]->RoleName, "Ann");
  EXPECT_EQ(guild->OwnServants[0]->ID(), 1001);

  int finished = 0;
  const auto watch = guild->FinishFresh.OnPublish([&] { ++finished; });
  Answer<guildmod::MercenaryList>("GetAllMercenariesList", Lent(""));  // he is in no guild any more
  guild->FreshMercenariesList();
  session.Arrive();
  EXPECT_EQ(finished, 1);
  EXPECT_EQ(guild->OpResult, -1);
  EXPECT_EQ(guild->Servants.Count(), 1);
}

TEST_F(GuildMercenaryManagerTest, LendsServantsWithTheirWeapons) {
  int finished = 0;
  const auto watch = guild->FinishAdd.OnPublish([&] { ++finished; });
  Answer<guildmod::GuildInfo>("SendMercenary", "Result: 'ok'");
  guild->AddSv({.Servants = {1003, 1004}, .Weapons = {2003, 2005}});
  ArriveAll();
  const auto requests = session.server.Requests();
  EXPECT_EQ(requests[1].Field("servantids") + " " + requests[1].Field("weaponids"), "1003|1004 2003|2005");
  EXPECT_EQ(requests[2].path, "/GetAllMercenariesList");
  EXPECT_EQ(finished, 1);

  Answer<guildmod::GuildInfo>("SendMercenary", "Result: 'us#E5'");
  guild->AddSv({.Servants = {1003}, .Weapons = {2003}});
  ArriveAll();
  EXPECT_EQ(finished, 1);
  EXPECT_EQ(guild->OpResult, -1);
}

TEST_F(GuildMercenaryManagerTest, AServantCanGoOneSecondAfterHisTime) {
  Answer<guildmod::GuildInfo>("RecallMercenary", "Result: 'ok'");
  Answer<rolemod::ComplexRole>("RoleGetRoleInfoLogic", "roleInstanceProto { Gold: 120 GuildCurrency: 12 }");
  CurrentPlayer().SetGold(20);
  CurrentPlayer().SetGuildCurrency(5);
  Own().OwnGuildMercenaryList()[0].AddTime = kNow - 1800;
  guild->RemoveSv(1001);
  EXPECT_EQ(session.server.Requests().size(), 1u);
  EXPECT_EQ(guild->OpResult, 0);

  Own().OwnGuildMercenaryList()[0].AddTime = kNow - 1801;
  guild->RemoveSv(1001);
  ArriveAll();
  EXPECT_EQ(session.server.Requests()[1].Field("servantid"), "1001");
  EXPECT_EQ(guild->OwnServants.Count(), 0);
  EXPECT_EQ(guild->RemoveMecGoldReward, 100);
  EXPECT_EQ(guild->RemoveMercenaryReward, 7);
  guild->RemoveSv(1009);  // he was never lent: the last reward stands
  ArriveAll();
  EXPECT_EQ(session.server.Requests().size(), 5u);
  EXPECT_EQ(guild->RemoveMecGoldReward, 100);
}

TEST_F(GuildMercenaryManagerTest, ATeamIsSentAsOwnAndHiredServants) {
  int finished = 0;
  const auto watch = guild->FinishSelectBattleGroup.OnPublish([&] { ++finished; });
  Answer<cscmod::CscInstance>("CSCSvGroup", "");
  Answer<cscmod::CscInstance>("GetCSCInfo", "");
  CurrentUser().GetExpedition().ServantCardIDGroup = {1001};
  guild->SelectBattleGroup(SelectSvGroup(0, {}));
  guild->SelectBattleGroup(SelectSvGroup(0, {{0, 1, 0}, {0, 2, 0}, {0, 3, 0}, {0, 4, 0}}));
  session.Arrive();
  EXPECT_EQ(session.server.Requests().size(), 1u) << "none, or too many";

  guild->SelectBattleGroup(SelectSvGroup(0, {{0, 1003, 0}, {8, 1002, 55}, {0, 1001, 0}}));
  ArriveAll();
  const auto request = session.server.Requests()[1];
  EXPECT_EQ(request.Field("servantcardids") + " " + request.Field("mercenaryownerids") + " " +
                request.Field("mercenarysvcardids") + " " + request.Field("mercenarygarrisontimes"),
            "1003|1001 8 1002 55");
  EXPECT_EQ(finished, 1);

  session.server.Answer("/CSCSvGroup", {.body = "no reply us#E5"});
  guild->SelectBattleGroup(SelectSvGroup(0, {{0, 1003, 0}}));
  ArriveAll();
  EXPECT_EQ(finished, 2);
  EXPECT_EQ(guild->OpResult, -1);
}

TEST_F(GuildMercenaryManagerTest, HiresForTheActivityPlay) {
  int finished = 0;
  const auto watch = guild->FinishHireMercenary.OnPublish([&] { ++finished; });
  session.server.Answer("/ActivityPlayHireMercenary", {.body = "no reply us#E5"});
  guild->HireMercenary(SelectSvGroup(1, {{8, 1002, 55}}));
  ArriveAll();
  const auto request = session.server.Requests()[1];
  EXPECT_EQ(request.Field("mercenaryownerids") + " " + request.Field("mercenarysvcardids"), "8 1002");
  EXPECT_EQ(finished, 1);
  EXPECT_EQ(guild->OpResult, -1);

  Answer<actionmod::CommonInfo>("ActivityPlayHireMercenary", "Result: 'ok'");
  session.server.Answer("/GetActivityPlayInfo", {.body = "no reply us#E5"});
  guild->HireMercenary(SelectSvGroup(1, {{8, 1002, 55}}));
  ArriveAll();
  EXPECT_EQ(finished, 2);
  EXPECT_EQ(guild->OpResult, 0) << "he is hired all the same";
}

}  // namespace
}  // namespace Tolvane
