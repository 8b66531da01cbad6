#include "tools/debug/windows/DebugActivity.h"

#include <gmock/gmock.h>

#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "proto/activity_play.pb.h"
#include "proto/common_info.pb.h"
#include "support/TestMessage.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

using Mirel::Data::Entity::ActivityPlayModeData;

constexpr const char* kFloor =
    "Floor: 2 MaxFloor: 3 Levels { LevelID: 90 } Levels { LowLevel: true LevelID: 91 LevelBuff: 2210300009 WinCount: 1 "
    "} "
    "Levels { LowLevel: true LevelID: 92 LevelBuff: 77 WinCount: 2 } "
    "Levels { LowLevel: true LevelID: 93 LevelBuff: 2211000006 WinCount: 3 }";

TEST(DebugActivity, SendsTheFloorAsTheWindowShowsIt) {
  TestSession session;
  UseTables({{"ActivityGamesBuff", "ID,name,desc\n77,1,2"}});
  CurrentUser().getActivityPlay().SetActivityData(
      ActivityPlayModeData::FromRule3Data(MessageOf<apmod::R3Data>(kFloor)));
  session.server.Answer("/SetData", {.body = MessageOf<actionmod::CommonInfo>("Result: 'ok'").SerializeAsString()});
  session.server.Answer("/GetRule3Data",
                        {.body = MessageOf<apmod::R3Data>("Floor: 3 MaxFloor: 3").SerializeAsString()});

  const Ref<DebugActivity> window = SceneObject::Create("window")->Add<DebugActivity>();
  DebugActivity::ToggleDebug();
  for (int picture = 0; picture < 3; ++picture) session.world.Step(1 / 30.0, true);
  ASSERT_TRUE(DebugActivity::debugData());
  DebugActivity::debugData()->buffCount[1] = 5;
  window->doModify();
  for (int reply = 0; reply < 2; ++reply) session.Arrive();

  const auto requests = session.server.Requests();
  ASSERT_EQ(requests.size(), 2u);
  EXPECT_EQ(requests[0].Field("r3data"), R"({"Floor":2,"MobEnhance":"hp","Levels":[)"
                                         R"({"LowLevel":false,"levelID":90,"LevelBuff":0,"WinCount":0},)"
                                         R"({"LowLevel":true,"levelID":91,"LevelBuff":2210300009,"WinCount":1},)"
                                         R"({"LowLevel":true,"levelID":92,"LevelBuff":77,"WinCount":5},)"
                                         R"({"LowLevel":true,"levelID":93,"LevelBuff":2211000006,"WinCount":3}]})");
  EXPECT_EQ(CurrentUser().getActivityPlay().ActivityData()->Floor(), 3);
}

TEST(DebugActivity, WithoutSuchAFestivalThereIsNothingToSend) {
  TestSession session;
  const Ref<DebugActivity> window = SceneObject::Create("window")->Add<DebugActivity>();
  DebugActivity::ToggleDebug();
  session.world.Step(1 / 30.0, true);
  window->doModify();
  session.world.Steps(5);
  EXPECT_TRUE(session.server.Requests().empty());
}

}  // namespace
}  // namespace Tolvane
