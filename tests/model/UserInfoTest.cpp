#include "model/UserInfo.h"

#include <gmock/gmock.h>

#include "core/GUtilUpdate.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "engine/types/TypeRegistry.h"
#include "engine/viewmodel/ViewModel.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/NetworkAlertUI.h"
#include "proto/timer.pb.h"
#include "support/TestNative.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class UserInfoTest : public testing::Test {
 protected:
  UserInfoTest() {
    UseTables({{"Constant", "ID,value1,value2,value3\nDEFAULT_FASHION,,40,0\nSTAMINA_CAP_INSIDE,,0,999"},
               {"Servant", "ID,can_see\n1001,1\n1002,0\n1003,1\n1004,1"}});
    NetIO::ProtocolConstant::Instance().RoleID = "7";
  }
  static UserInfo& Info() { return UserInfo::GetInstance(); }

  engine::World world_;
};

struct Counter : engine::Object {
  void Call() { ++calls; }
  void Changed(PropertyChangeedObservable&) { ++calls; }
  void Value(int) { ++calls; }
  int calls = 0;
};

TEST_F(UserInfoTest, ARestartLeavesNothingOfTheOldRecord) {
  Counter counter;
  engine::Property<int> outside;  // outlives the record
  auto screen = std::make_shared<engine::ViewModel>();
  Info().AddBinding(outside.Subscribe({&counter, &Counter::Value}));
  screen->AddBinding(outside.Subscribe({&counter, &Counter::Value}));
  Info().VmList.push_back(screen.get());
  GUtilUpdate::addUpdate({&counter, &Counter::Call}, true);
  Info().SetServantInfo({});
  Info().SetTimeDatas({});
  Info().SetLastTimeUserLevel(9);
  int id = Info().Id();
  EXPECT_EQ(Info().Id(), id);

  NetworkAlertUI::RestartGame();
  outside = 1;
  world_.Steps(3);
  EXPECT_EQ(counter.calls, 0);

  EXPECT_NE(Info().Id(), id);
  EXPECT_EQ(Info().GetServantInfo().GetAllServantsCount(), 0);
  EXPECT_EQ(Info().TimeDatas(), nullptr);
  EXPECT_EQ(Info().LastTimeUserLevel(), 0);
}

TEST_F(UserInfoTest, ANewRoleReplyKeepsTheRecordAndItsWatchers) {
  Counter counter;
  ObservablePlayer& player = Info().GetPlayer();
  Info().AddBinding(player.Subscribe({&counter, &Counter::Changed}));
  ObservablePlayer reply;
  const auto tracked = TestNative::PublisherEvents();
  for (int level : {12, 13}) {
    int before = counter.calls;
    reply.SetLevel(level);
    Info().SetObservablePlayer(reply);
    EXPECT_EQ(&Info().GetPlayer(), &player);
    EXPECT_EQ(player.Level(), level);
    EXPECT_GT(counter.calls, before);
  }
  EXPECT_THAT(*tracked, IsEmpty());  // no Korean edition
}

TEST_F(UserInfoTest, TheRosterHasEveryServantThatIsOwnedOrSeen) {
  auto shown = [] {
    std::vector<std::pair<int64_t, bool>> servants;
    for (const auto& each : Info().GetServantInfo().ObservableServants())
      servants.emplace_back(each->ServantCardID(), each->IsExist());
    return servants;
  };
  Info().SetServantInfo({});
  EXPECT_THAT(shown(), ElementsAre(std::pair(1001, false), std::pair(1003, false), std::pair(1004, false)));

  // Owned ones are updated in their place; the hidden one comes when it is owned.
  const auto* before = Info().GetServantInfo().GetObservableServantsByID(1003);
  for (int i = 0; i < 2; ++i) {
    Info().SetServantInfo({{.ServantCardID = 1002, .IsExist = true}, {.ServantCardID = 1003, .IsExist = true}});
    EXPECT_THAT(shown(), ElementsAre(std::pair(1001, false), std::pair(1003, true), std::pair(1004, false),
                                     std::pair(1002, true)));
  }
  EXPECT_EQ(Info().GetServantInfo().GetObservableServantsByID(1003), before);
}

TEST_F(UserInfoTest, ThePublisherOfTheKoreanEditionsHearsOfEachRiseOnce) {
  engine::Options::Set("channelId", "82");
  const auto tracked = TestNative::PublisherEvents();
  ObservablePlayer& player = Info().GetPlayer();
  player.SelfChange();  // before the role is known
  player.SetLevel(12);
  player.SetExp(50);
  EXPECT_THAT(*tracked, IsEmpty());

  player.SetLevel(13);
  player.SelfChange();
  player.SetExp(20);
  player.SetExp(30);
  player.SetLevel(14);
  using testing::EndsWith;
  EXPECT_THAT(*tracked, ElementsAre(EndsWith("13|parentEvent=finishguide"), EndsWith("13|parentEvent=upgradeRole"),
                                    EndsWith("13|parentEvent=upgradeRole"), EndsWith("14|parentEvent=upgradeRole")));
  EXPECT_THAT(tracked->front(), testing::HasSubstr("|roleId=7|"));
}

TEST_F(UserInfoTest, OnlyAnOwnedOutfitIsWorn) {
  EXPECT_EQ(Info().FashionID(), 40);
  Info().SetFashionID(41);
  EXPECT_EQ(Info().FashionID(), 40);
  Info().GetPlayer().AddFashion(41);
  EXPECT_EQ(Info().FashionID(), 41);
  NetIO::ProtocolConstant::Instance().RoleID = "8";
  EXPECT_EQ(Info().FashionID(), 40);
}

TEST_F(UserInfoTest, FindsTimeWindows) {
  EXPECT_EQ(TimeInfoHelper::GetTimeDatas(5), nullptr);
  timermod::TimeDatas datas;
  (*datas.mutable_data())[5].set_starttime(100);
  Info().SetTimeDatas(datas);
  EXPECT_EQ(TimeInfoHelper::GetTimeDatas(5)->starttime(), 100);
  EXPECT_EQ(TimeInfoHelper::GetTimeDatas(6), nullptr);
}

TEST_F(UserInfoTest, ScriptsSeeTheSame) {
  const engine::Type& type = *engine::TypeRegistry::Instance().Find("Tolvane.Mirel.Data.Entity.UserInfo");
  auto info = type.Call(static_cast<void*>(nullptr), "GetInstance")->As<Ref<engine::Object>>();
  EXPECT_EQ(info.Get(), &Info());
  EXPECT_EQ(type.Call(info.Get(), "GetServantInfo")->As<Ref<ServantCore>>().Get(), &Info().GetServantInfo());
  EXPECT_TRUE(type.Set(info.Get(), "UnLockChapter", true));
  EXPECT_TRUE(Info().UnLockChapter);
  EXPECT_EQ(type.Call(info.Get(), "GetTestCode"), Value("20000"));
  EXPECT_EQ(type.Get(info.Get(), "FashionID"), Value(int64_t{40}));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
