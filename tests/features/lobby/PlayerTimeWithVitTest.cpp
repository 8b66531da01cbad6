#include "features/lobby/PlayerTimeWithVit.h"

#include <gmock/gmock.h>

#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "model/UserInfo.h"
#include "model/activities/Activity.h"
#include "model/activities/ActivityPlay.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "model/progress/Story.h"
#include "model/shop/OrderInfo.h"
#include "net/NetworkAlertUI.h"
#include "proto/activity.pb.h"
#include "proto/activity_play.pb.h"
#include "proto/error.pb.h"
#include "proto/level.pb.h"
#include "proto/role_info.pb.h"
#include "proto/story.pb.h"
#include "proto/timer.pb.h"
#include "support/TestBattle.h"
#include "support/TestMessage.h"
#include "support/TestScripts.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The role is in the lobby. Frames take a quarter of a second.
class PlayerTimeWithVitTest : public testing::Test {
 protected:
  PlayerTimeWithVitTest() {
    const engine::DateTime noon = *engine::DateTime::Of(2026, 3, 5, 12);
    GUtilTime::SetServerTime(static_cast<double>(noon.ticks / 10'000'000 - 3600 * GUtilTime::HourOffset()));
  }
  void UseConstants(const std::string& rows) { UseTables({{"Constant", "ID,channel_group,value2,value3" + rows}}); }
  static int64_t Now() { return GUtilTime::toUtcTimestamp(); }
  static UserInfo& Info() { return UserInfo::GetInstance(); }
  static ObservablePlayer& Player() { return Info().GetPlayer(); }
  static PlayerTimeWithVit& Time() { return PlayerTimeWithVit::GetInstance(); }

  template <class M>
  void Answer(const std::string& request, const std::string& reply) {
    session_.server.Answer("/" + request, {.body = MessageOf<M>(reply).SerializeAsString()});
  }
  void AnswerTime(double seconds, int64_t staminaTime, const std::string& others = "") {  // so much later
    Answer<timermod::SyncTime>(
        "GetServerTime",
        fmt::format("Time: {} StaminaTime: {} {}", Now() + static_cast<int64_t>(seconds), staminaTime, others));
  }
  std::vector<std::string> SentWithin(double seconds, double frame = 0.25) {
    for (double passed = 0; passed < seconds; passed += frame) {
      session_.world.Step(frame);
      session_.world.WaitForWork();
    }
    session_.Arrive();
    std::vector<std::string> sent;
    const auto requests = session_.server.Requests();
    for (; seen_ < requests.size(); ++seen_) sent.push_back(requests[seen_].path.substr(1));
    return sent;
  }

  TestSession session_;
  size_t seen_ = 0;
};

TEST_F(PlayerTimeWithVitTest, AsksForStaminaWhenAPointIsDue) {
  UseConstants("\nSTAMINA_RESTORE_PERIOD,0,0,360\nACTIVITY_STAMINA_RESTORE_PERIOD,0,0,480\nSTAMINA_CAP_INSIDE,0,0,999");
  Player().SetVittime(Now() - 100 - 3 * 360);  // it was full for a while
  Player().SetActivityStaminaTime(Now() - 240);
  Player().SetTime0(Now());
  Time().SyncActionInit();
  EXPECT_FLOAT_EQ(Time().CurrentStaminaRemainSeconds(), 260);
  EXPECT_FLOAT_EQ(Time().CurrentAPStaminaRemainSeconds(), 240);

  AnswerTime(260, Now() + 260, "Stamina: 61");
  EXPECT_THAT(SentWithin(259.75), IsEmpty());
  EXPECT_FLOAT_EQ(Time().CurrentStaminaRemainSeconds(), 0.25);
  EXPECT_FLOAT_EQ(Time().CurrentAPStaminaRemainSeconds(), 460.25) << "its own point has gone by";
  EXPECT_THAT(SentWithin(0.25), ElementsAre("GetServerTime"));
  EXPECT_EQ(Player().Stamina(), 61);
  EXPECT_FLOAT_EQ(Time().CurrentStaminaRemainSeconds(), 360);

  // Both kinds count while the activity is open. In a battle time stands still.
  Info().getActivityPlay().SetIsOpen(true);
  Player().SetActivityStaminaTime(Now() - 380);
  Time().SyncActionInit();
  auto& battle = Playmode::PlayModeMngr::GetInstance().currPlayMode;
  battle = std::make_shared<TestBattle>();
  EXPECT_THAT(SentWithin(50), IsEmpty());
  EXPECT_FLOAT_EQ(Time().CurrentAPStaminaRemainSeconds(), 100);
  battle.reset();
  EXPECT_THAT(SentWithin(49.75), IsEmpty());
  EXPECT_THAT(SentWithin(0.25), ElementsAre("GetServerTime"));

  // The lobby opens again while the battle is not quite over. What fell due in it comes then.
  battle = std::make_shared<TestBattle>();
  Player().SetVittime(Now() - 370);
  Time().SyncActionInit();
  EXPECT_THAT(SentWithin(5), IsEmpty());
  battle.reset();
  EXPECT_THAT(SentWithin(0.25), ElementsAre("GetServerTime"));
}

std::string Refusal(const std::string& error) { return fmt::format("CheckString: 'no reply' Error: '{}'", error); }

TEST_F(PlayerTimeWithVitTest, TriesAgainLaterEachTime) {
  Answer<actionmod::ErrorProto>("GetServerTime", Refusal("us#E5"));
  Time().SyncAction();
  EXPECT_THAT(SentWithin(0), ElementsAre("GetServerTime"));
  for (int wait : {10, 20, 30}) {
    Time().SyncAction();  // it is under way already
    EXPECT_THAT(SentWithin(wait - 0.25), IsEmpty());
    if (wait == 30) AnswerTime(0, Now());
    EXPECT_THAT(SentWithin(0.25), ElementsAre("GetServerTime"));
  }
  EXPECT_THAT(SentWithin(60), IsEmpty());

  Answer<actionmod::ErrorProto>("GetServerTime", Refusal("us#E5"));
  Time().SyncAction();
  EXPECT_THAT(SentWithin(0), ElementsAre("GetServerTime"));
  EXPECT_THAT(SentWithin(9.75), IsEmpty());
  EXPECT_THAT(SentWithin(0.25), ElementsAre("GetServerTime"));
  EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser());

  NetworkAlertUI::RestartGame();  // the login scene sends requests of its own
  EXPECT_THAT(SentWithin(60), testing::Not(testing::Contains("GetServerTime")));
}

TEST_F(PlayerTimeWithVitTest, TriesAgainWhenTheServerWasNotReached) {
  session_.server.Answer("/GetServerTime", {.status = 502, .body = ""});
  Player().SetTime0(Now());
  Time().SyncActionInit();
  Time().SyncAction();
  EXPECT_THAT(SentWithin(1), ElementsAre("GetServerTime"));
  EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser());
  AnswerTime(0, Now());
  auto& battle = Playmode::PlayModeMngr::GetInstance().currPlayMode;
  battle = std::make_shared<TestBattle>();
  EXPECT_THAT(SentWithin(20), IsEmpty());
  battle.reset();
  EXPECT_THAT(SentWithin(0.25), ElementsAre("GetServerTime"));
}

TEST_F(PlayerTimeWithVitTest, AnErrorEndsTheAskingUntilTheRestart) {
  Answer<actionmod::ErrorProto>("GetServerTime", Refusal("rl#A0"));
  Time().SyncAction();
  EXPECT_THAT(SentWithin(1), ElementsAre("GetServerTime"));
  EXPECT_TRUE(NetworkAlertUI::CheckIsBlockIngUser());
  Time().SyncAction();
  EXPECT_THAT(SentWithin(60), IsEmpty());
  NetworkAlertUI::RestartGame();
  Time().SyncAction();
  EXPECT_THAT(SentWithin(0), testing::Contains("GetServerTime"));
}

TEST_F(PlayerTimeWithVitTest, ANewDayBeginsOnce) {
  UseTables({{"Constant",
              "ID,channel_group,value2,value3\nFIRST_MAIN_INSTANCE_SET,0,501,0\nCORE_INSTANCE_ENTER_LIMIT,0,0,2\n"
              "CORE_INSTANCE_CUMULATION,0,0,4"},
             {"InstanceSet", "ID,instance_set_type,instance_set_next\n501,1,502\n502,1,0\n503,2,0"},
             {"Instance", "ID,instance_set_attached\n11,501\n21,502\n31,503"},
             {"ActivityGames", "ID,channel_group,rule\n3,0,3"}});
  const auto level = [](int64_t id) {
    return SingleProgress::Level{.ID = id, .BattleCount = 2, .ResetCount = 1, .Status = 1};
  };
  Info().SetProgress({{{level(11)}, {501, 0}}, {{level(31)}, {503, 0}}}, 5);
  const Progress& progress = Info().GetProgress();
  progress.GetProgressByChapterID(502)->SetCount(7);
  Player().SetBuyGoldTime(3), Player().SetBuyVitTime(3), Player().SetFreeGoldDrawTime(3),
      Player().SetVip5GiftState(true);
  Info().GetProgress().ObservableSetWeaoponTime() = 2;
  Info().GetExpedition().SetIsOpen(true), Info().GetExpedition().SetEnterCount(3);
  Info().GetGuild().SetDonateCount(2);

  for (const char* path : {"GetRank", "GetAllActivity", "BackpackGetAllItemsLogic", "VipInfo", "AllShopSet",
                           "GetAllQuest", "GetRateInfo", "GetRule3Data"})
    session_.server.Answer(std::string("/") + path, {.body = ""});
  Answer<rolemod::ComplexRole>("RoleGetRoleInfoLogic", "roleInstanceProto { Level: 5 }");
  Answer<apmod::ActivityGameInstance>("GetActivityPlayInfo", "ActOpen: true Serial: 3");
  Answer<levelmod::Chaps>("UserAllProgressLogic", "Data { ID: 503 Levels { ID: 31 Status: 1 BattleCount: 1 } }");

  StartScripts(session_.world);

  // The day is over in 100 seconds, says the client's record; 30 seconds later still, says the server.
  Player().SetTime0(Now() - 86'400 + 100);
  Time().SyncActionInit();
  Answer<timermod::Timer>("TimerSync", "second: 130");
  EXPECT_THAT(SentWithin(100), IsEmpty());
  EXPECT_THAT(SentWithin(60), ElementsAre("TimerSync"));
  EXPECT_EQ(Player().BuyGoldTime(), 3);

  Answer<timermod::Timer>("TimerSync", "second: 0");
  AnswerTime(130, 0);
  std::vector<std::string> sent = SentWithin(130);
  for (int i = 0; i < 12; ++i) std::ranges::copy(SentWithin(0), std::back_inserter(sent));
  EXPECT_THAT(sent,
              ElementsAre("TimerSync", "TimerSync", "GetServerTime", "RoleGetRoleInfoLogic", "UserAllProgressLogic",
                          "GetActivityPlayInfo", "GetRank", "GetAllActivity", "BackpackGetAllItemsLogic", "VipInfo",
                          "AllShopSet", "GetAllQuest", "GetRateInfo", "GetRule3Data"));
  EXPECT_EQ(progress.GetLevelByID(11)->BattleCount() + progress.GetLevelByID(31)->ResetCount(), 0);
  EXPECT_EQ(progress.GetLevelByID(31)->BattleCount(), 1) << "a battle since midnight";
  EXPECT_EQ(progress.GetProgressByChapterID(501)->Count(), 0);
  EXPECT_EQ(Info().GetProgress().ObservableSetWeaoponTime(), 0);
  EXPECT_EQ(progress.GetProgressByChapterID(502)->Count(), 7) << "it is locked";
  EXPECT_EQ(Player().BuyGoldTime() + Player().BuyVitTime() + Player().FreeGoldDrawTime(), 0);
  EXPECT_FALSE(Player().Vip5GiftState());
  EXPECT_EQ(Info().GetExpedition().EnterCount(), 4);
  EXPECT_EQ(Info().GetGuild().DonateCount(), 0);
  EXPECT_EQ(RunScript("return Utils.page"), "1000");

  Answer<timermod::Timer>("TimerSync", "second: 40000");
  EXPECT_THAT(SentWithin(86'280, 60), IsEmpty());
  EXPECT_THAT(SentWithin(180, 60), ElementsAre("TimerSync")) << "the next one";
}

TEST_F(PlayerTimeWithVitTest, ANewDayAndOpenOrdersWaitForTheEndOfABattle) {
  session_.server.Answer("/AllOrderInfo", {.body = ""});
  Answer<timermod::Timer>("TimerSync", "second: 40000");
  Player().SetTime0(Now() - 86'400 + 10);
  Time().SyncActionInit();
  Info().GetOrderInfo().AddOrderInfo("1", 5);
  auto& battle = Playmode::PlayModeMngr::GetInstance().currPlayMode;
  battle = std::make_shared<TestBattle>();
  Info().GetOrderInfo().CheckUnShipOrder();
  EXPECT_THAT(SentWithin(80), IsEmpty());
  battle.reset();
  EXPECT_THAT(SentWithin(0.25), ElementsAre("TimerSync"));
  Info().GetOrderInfo().CheckUnShipOrder();
  EXPECT_THAT(SentWithin(0.25), ElementsAre("AllOrderInfo"));
}

TEST_F(PlayerTimeWithVitTest, KnowsWhenADrawIsFree) {
  UseConstants("\nDRAW_COOLDOWN_GOLD,0,0,600\nDRAW_TIMES_GOLD,0,0,5\nDRAW_TIMES_DIAMOND,0,0,1");
  const auto isFree = [&](int64_t lastGold, int gold, int diamond) {
    Player().SetCDGoldDraw(Now() - lastGold), Player().SetFreeGoldDrawTime(gold), Player().SetFreeRMBDrawTime(diamond);
    Time().CheckCanFreeDraw();
    return Player().CanFreeDraw();
  };
  EXPECT_TRUE(isFree(601, 4, 1));
  EXPECT_FALSE(isFree(601, 5, 1));
  EXPECT_TRUE(isFree(10, 5, 0));
  EXPECT_FALSE(isFree(10, 4, 1));
  SentWithin(589.75);
  EXPECT_FALSE(Player().CanFreeDraw());
  SentWithin(0.25);
  EXPECT_TRUE(Player().CanFreeDraw()) << "the gold draw has cooled down";
}

TEST_F(PlayerTimeWithVitTest, AnActivityGivesFreeTenDrawsInPlaceOfSingleOnes) {
  UseTables({{"Constant", "ID,value3\nDRAW_COOLDOWN_GOLD,600\nDRAW_TIMES_GOLD,5\nDRAW_TIMES_DIAMOND,0"},
             {"Activity", "ID,base_id,type,argument4\n1,40,23,3"}});
  Activity::Protos running;
  running.Add()->set_activitytype(23), running[0].set_baseid(40), running[0].set_endtime(Now() + 9999);
  Info().SetActivity(Activity(running));
  const auto isFree = [&](int64_t lastGold, int singles, int tens) {
    Player().SetCDGoldDraw(Now() - lastGold), Player().SetFreeGoldDrawTime(singles);
    Player().SetFreeGold10DrawTimes(tens);
    Time().CheckCanFreeDraw();
    return Player().CanFreeDraw();
  };
  EXPECT_TRUE(isFree(10, 5, 2));
  EXPECT_FALSE(isFree(601, 0, 3));
  EXPECT_FALSE(isFree(10, 0, 3));
  SentWithin(600);
  EXPECT_FALSE(Player().CanFreeDraw()) << "the gold draw has cooled down, but it costs gold";
}

TEST_F(PlayerTimeWithVitTest, OpensStoriesAtTheirTime) {
  const auto at = [](int minute) { return fmt::format("202603051{:03}00", 200 + minute); };  // past noon
  UseTables({{"StoryGroup", "ID,channel_group,activity_story_type\n20,0,0"},
             {"Story", fmt::format("ID,channel_group,story_group,need_time\n1,0,20,{}\n2,0,20,{}\n3,0,20,{}\n"
                                   "4,0,20,20261399000000\n5,0,20,0\n6,0,21,{}",
                                   at(2), at(3), at(1), at(0))}});
  Info().getStory().UpdateStoryByProtoBuf(MessageOf<storymod::Story>(R"(
      StoryGroup { key: 20 value {
        SeparatedStory { key: 1 value { StoryID: 1 } } SeparatedStory { key: 2 value { StoryID: 2 } }
        SeparatedStory { key: 3 value { StoryID: 3 } } SeparatedStory { key: 4 value { StoryID: 4 } } } })"));
  const auto open = [&] {
    std::vector<int64_t> stories;
    for (const auto& [id, story] : Info().getStory().GetStoryGroupById(20)->SeparatedStory) {
      if (story.Unlock) stories.push_back(id);
    }
    return stories;
  };
  Time().SyncActionInit();
  SentWithin(6);
  for (const std::vector<int64_t>& expected : {std::vector<int64_t>{3}, {1, 3}, {1, 2, 3}}) {  // one each minute
    SentWithin(58.75);
    EXPECT_EQ(open().size(), expected.size() - 1) << "not before five seconds have passed";
    SentWithin(1.25);
    EXPECT_EQ(open(), expected);
  }
  Player().SetLevel(1), Player().SetLevel(2);  // looks at all that are closed
  EXPECT_EQ(std::ranges::count(UtilLog::Logs(), "20261399000000 is no date", &UIScreenLogInfo::myValue), 1);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
