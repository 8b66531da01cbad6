// From the sign-in to the lobby.
#include <gmock/gmock.h>

#include "assets/LoginMsgProxy.h"
#include "assets/servers/NetMsgRouter.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "engine/files/Options.h"
#include "engine/http/Http.h"
#include "engine/scene/Scenes.h"
#include "model/UserInfo.h"
#include "model/activities/Activity.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/bag/Package.h"
#include "model/guild/GuildInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/player/RankData.h"
#include "model/player/ZoneRoleInfo.h"
#include "model/progress/Achievement.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "model/progress/Quest.h"
#include "model/progress/Story.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "model/shop/RecycleShop.h"
#include "model/shop/ShopAllSets.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/AccountRequests.h"
#include "net/requests/RoleRequests.h"
#include "proto/achievemod.pb.h"
#include "proto/activity_play.pb.h"
#include "proto/guild.pb.h"
#include "proto/rate.pb.h"
#include "proto/role_info.pb.h"
#include "support/TestLog.h"
#include "support/TestMessage.h"
#include "support/TestNative.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using Entity::UserInfo;
using testing::ElementsAre;

// Without a server, on the replies that are shipped.
class SampleLogin {
 public:
  explicit SampleLogin(const char* channel = "62") {
    engine::Options::Set("offline.mode", "read");
    engine::Options::Set("channelId", channel);
    NetMsgRouter::Create(std::make_shared<Domain>());
  }

  void Send(const ProtocolManager::Request& request) {
    ProtocolManager::GetInstance().SendNormalMassage(request);
    world.Steps(5);
    ASSERT_FALSE(ProtocolManager::GetInstance().IsAngNormalMsgNotHandled()) << request->TypeName();
  }

  // Answers where the loading bar stood on the way.
  std::vector<float> Login() {
    std::vector<float> bar;
    ProtocolManager::GetInstance().StartRoleLogin();
    for (int frame = 0; frame < 200 && engine::Scenes::Active() != "MainRework"; ++frame) {
      const float now = LoginMsgProxy::GetInstance()->preloadingData->netMsgRatio();
      if (bar.empty() || bar.back() != now) bar.push_back(now);
      world.Step(1 / 30.0);
    }
    return bar;
  }

  engine::World world;
};

TEST(ProtocolManagerLoginTest, FromThePasswordToTheLobby) {
  SampleLogin login;
  login.Send(std::make_shared<LoginByPassword>("ann@example.org", "digest", "2"));
  auto& zones = Entity::ZoneRoleInfo::GetInstance();
  const Entity::SvrZone* zone = zones.GetLastVisitZone();
  ASSERT_TRUE(zone);
  EXPECT_EQ(zones.GetLatestZone(), zone);
  ProtocolConstant::Instance().BindZRPair(zone->zid, zones.GetExistedRoleIDOfZone(zone->zid));
  login.Send(std::make_shared<RoleLoginLogic>());

  UserInfo& info = UserInfo::GetInstance();
  EXPECT_THAT(login.Login(), ElementsAre(0, 0.4f, 0.8f, 1));
  EXPECT_EQ(engine::Scenes::Active(), "MainRework");
  EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser());
  EXPECT_FALSE(ProtocolManager::GetInstance().IsAngNormalMsgNotHandled());
  EXPECT_EQ(info.GetPlayer().ID(), 1000001);
  EXPECT_EQ(info.GetPlayer().Rolename(), "Mira");
  EXPECT_EQ(info.GetPlayer().DayVipExps().size(), 16u);
  EXPECT_TRUE(info.GetServantInfo().GetObservableServantsByID(1001)->IsExist());
  EXPECT_EQ(info.GetPackage().GetItemNum(3001), 25);
  EXPECT_EQ(info.GetPackage().GetItemOrEquipNum(7004), 2);
  EXPECT_FALSE(info.GetProgress().GetProgressByChapterID(3010001)->IsLock());
  EXPECT_TRUE(info.GetQuest().HaveNewMainStoryQuestReceive);
  EXPECT_TRUE(info.GetAchievement().IsAchievementFinished(8001));
  EXPECT_EQ(info.GetMails().NewMailNum(), 2);
  EXPECT_TRUE(info.getActivity().DrawActivityDatas.at(0).CsvActivityData);
  EXPECT_EQ(info.getActivityPlay().ActivityData()->Floor(), 1);
  EXPECT_EQ(Playmode::BasicActivityPlayMode::GetRankData().at(0)->Data, 900);
  EXPECT_EQ(info.GetGuild().GuildInfo()->Name, "Harbour Lanterns");
  EXPECT_EQ(info.GetGuild().GuildMercenaryList().size(), 3u);
  EXPECT_EQ(info.GetExpedition().Index(), 3);
  EXPECT_EQ(info.GetExpedition().GetRankDataByType(1)->Data, 1200);
  EXPECT_TRUE(info.getStory().GetStoryGroupById(6010001)->GetStoryById(6010001001)->Unlock);
  EXPECT_TRUE(info.GetShopAllSets().GetShopSetByID(102)->GetShopByID(10102)->GetGoodByID(1010201));
  EXPECT_GE(info.GetPackage().GetItemNum(3011), info.GetRecycleShop().GetItem(3011)->Num);
  EXPECT_EQ(info.RateInfos().ratemap().at(9001).totaldrawnum(), 3);
  EXPECT_TRUE(Entity::TimeInfoHelper::GetTimeDatas(1));
  EXPECT_TRUE(ProtocolConstant::Instance().EnableRedeem);
  EXPECT_EQ(ProtocolConstant::Instance().WordChannelID, "sample-world");
}

TEST(ProtocolManagerLoginTest, TheKoreanPublisherHearsOfIt) {
  struct Case {
    const char* channel;
    size_t logins, newRoles;
  };
  for (const Case& each : {Case{"62", 0, 0}, Case{"80", 0, 1}, Case{"82", 1, 1}}) {
    SampleLogin login(each.channel);
    ProtocolConstant::Instance().NeedTrackCreateRole = true;
    const auto tracked = TestNative::PublisherEvents();
    const engine::TestLog log;
    login.Login();
    EXPECT_EQ(log.Count("OrvikRoleLogin"), each.logins) << each.channel;
    EXPECT_EQ(tracked->size(), each.newRoles) << each.channel;
    EXPECT_FALSE(ProtocolConstant::Instance().NeedTrackCreateRole);
  }
}

// What it fetches

class LoginFetch {
 public:
  LoginFetch() {
    UseTables({{"ActivityGames", "ID,channel_group,rule\n1,0,1\n2,0,2\n3,0,3\n5,0,5"}});
    for (const char* path : {"GetTimeDatas",
                             "BackpackGetAllItemsLogic",
                             "BackpackGetAllEquipsLogic",
                             "GetServantListLogic",
                             "GetAllAchieve",
                             "UserAllProgressLogic",
                             "GetAllActivity",
                             "MailFatchAll",
                             "AllOrderInfo",
                             "GetUserGuildInfo",
                             "AllShopSet",
                             "GetCSCInfo",
                             "GetChatInfo",
                             "GetActivityPlayInfo",
                             "GetRank",
                             "GetCSCRank",
                             "GetStoryInfo",
                             "CheckRedeemFunction",
                             "VipInfo",
                             "GetCycleShopInfo",
                             "GetAllQuest",
                             "GetAllMercenariesList",
                             "GetRule1Data",
                             "GetRule3Data",
                             "GetRule4Data",
                             "GetRule5Data"})
      Answer(path, "");
    rolemod::ComplexRole role;
    role.mutable_roleinstanceproto()->set_level(5);
    Answer("RoleGetRoleInfoLogic", role.SerializeAsString());
    guildmod::GuildInfo guild;
    guild.mutable_userinfo();
    Answer("GetUserGuildInfo", guild.SerializeAsString());
    ProtocolManager::GetInstance().StartRoleLogin();
    Go();
  }
  void Answer(const std::string& path, std::string body) {
    session.server.Answer("/" + path, {.body = std::move(body)});
  }

  void Go() {
    for (int i = 0; i < 8; ++i) {
      session.world.WaitForWork();
      session.world.Step(1 / 30.0);
    }
  }
  std::vector<std::string> Sent() const {  // since it was last asked
    std::vector<std::string> paths;
    const auto requests = session.server.Requests();
    for (size_t i = seen_; i < requests.size(); ++i) paths.push_back(requests[i].path.substr(1));
    seen_ = requests.size();
    return paths;
  }

  TestSession session;

 private:
  mutable size_t seen_ = 0;
};

TEST(ProtocolManagerLoginTest, GuildAndActivityAskForMore) {
  struct Case {
    const char* guild;
    int activity;
    bool running;
    std::vector<std::string> expected;
  };
  const Case cases[] = {
      {"", 0, false, {}},
      {"g7", 3, true, {"GetAllMercenariesList", "GetRule3Data"}},
      {"", 5, false, {"GetRule5Data"}},
      {"", 2, true, {}},
      {"", 9, true, {}},  // one that the tables do not know
  };
  for (const Case& each : cases) {
    LoginFetch login;
    const auto sent = login.Sent();
    ASSERT_EQ(sent.size(), 1u + 21);  // the draw rates have no answer yet
    EXPECT_EQ(sent[0], "RoleGetRoleInfoLogic");
    EXPECT_FLOAT_EQ(LoginMsgProxy::GetInstance()->preloadingData->netMsgRatio(), 0.4f);

    UserInfo& info = UserInfo::GetInstance();
    info.GetGuild().SetGuildID(each.guild);
    info.getActivityPlay().SetSerial(each.activity);
    info.getActivityPlay().SetActOpen(each.running);
    info.getActivityPlay().SetIsDelayOpen(!each.running && each.activity != 0);
    login.Answer("GetRateInfo", "");
    ProtocolManager::GetInstance().ResendMsgInPool();
    login.Go();
    std::vector<std::string> expected{"GetRateInfo", "GetAllQuest"};
    expected.insert(expected.end(), each.expected.begin(), each.expected.end());
    EXPECT_THAT(login.Sent(), testing::UnorderedElementsAreArray(expected));
    EXPECT_EQ(engine::Scenes::Active(), "MainRework");
    EXPECT_EQ(info.LastTimeUserLevel(), 5);
  }
}

TEST(ProtocolManagerLoginTest, AnActivityKeepsItsQuestsWhicheverReplyIsSlow) {
  LoginFetch login;
  UseTables({{"Achievement", "ID,quest_type,action_quest_type\n73,7,3"}, {"ActivityGames", "ID,channel_group\n3,0"}});
  login.Answer("GetAllQuest", MessageOf<achievemod::Result>("Jobs { ID: 73 }").SerializeAsString());
  login.Answer("GetActivityPlayInfo",
               MessageOf<apmod::ActivityGameInstance>("ActOpen: true IsOpen: true Serial: 3").SerializeAsString());
  login.Answer("GetRateInfo", "");
  engine::Http::Delay(
      [](const engine::HttpRequest& request) { return request.Url().ends_with("GetActivityPlayInfo") ? 0.2f : 0; });
  ProtocolManager::GetInstance().DisposeAll();
  ProtocolManager::GetInstance().StartRoleLogin();
  for (int i = 0; i < 5; ++i) login.Go();
  EXPECT_EQ(engine::Scenes::Active(), "MainRework");
  EXPECT_TRUE(UserInfo::GetInstance().GetQuest().GetJobByID(73));
}

TEST(ProtocolManagerLoginTest, ARestartEndsIt) {
  LoginFetch login;
  ProtocolManager::GetInstance().DisposeAll();
  login.Answer("GetRateInfo", "");
  login.Go();
  EXPECT_EQ(engine::Scenes::Active(), "Loading");
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
