#include "features/activities/expedition/ExpeditionManager.h"

#include <gtest/gtest.h>

#include "core/GUtilTime.h"
#include "features/activities/expedition/DisplayRecords.h"
#include "features/lobby/MainSceneManager.h"
#include "features/servants/SentRequests.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/player/ObservablePlayer.h"
#include "proto/activity_play.pb.h"
#include "proto/csc.pb.h"
#include "proto/error.pb.h"
#include "support/TestMessage.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane {
namespace {

// The player stands on the first chest and may begin anew once more.
class ExpeditionManagerTest : public testing::Test {
 protected:
  ExpeditionManagerTest() {
    UseTables({{"Constant", "ID,value3\nCORE_INSTANCE_NUM,12\nCORE_INSTANCE_CUMULATION,3"}});
    MainSceneManager::Setup();
    element = engine::ViewModelContainer::Current().Find<ExpeditionManagerViewModel>();
    for (engine::Command<>* command : {&element->FinishReset, &element->FinishLoot, &element->FinishGetRank})
      element->AddBinding(command->OnPublish([this, command] { ended += command->Name(); }));
    Begin();
  }
  ~ExpeditionManagerTest() override { element = nullptr; }

  static cscmod::CscInstance WalkAt(int point, int resets) {
    auto walk = MessageOf<cscmod::CscInstance>("IsOpen: true RoleHP: 700 ServantCardIDs: 1001 ServantEnegys: 40");
    for (int i = 1; i <= 16; ++i) {
      walk.add_instanceids(i % 4 == 0 ? 0 : 50500 + i);
      walk.add_instancelevels(10);
    }
    walk.set_curinstanceserial(point);
    walk.set_entercount(resets);
    return walk;
  }

  void Begin() {
    CurrentUser().GetExpedition().SetIsOpen(true);
    CurrentUser().GetExpedition().UpdateExpeditionByProtoBuf(WalkAt(4, 1));
    element->RefreshExpedition();
    CurrentPlayer().SetGold(100);
    CurrentPlayer().SetCscCurrency(10);
    Answer("ResetCSC", WalkAt(1, 0));
    auto chest = MessageOf<cscmod::CscCommit>(
        "CscLoot { lootObjects { Type: 13 Value: 50 } lootObjects { Type: 14 Value: 5 } }");
    *chest.mutable_cscinstance() = WalkAt(5, 1);
    Answer("CscBonusCommit", chest);
    Answer("GetCSCRank", MessageOf<apmod::RankDatas>("Datas { RankType: 1 NextRankTime: 9000000000 }"));
    ended.clear();
  }
  template <class M>
  void Answer(const std::string& request, const M& reply) {
    session.server.Answer("/" + request, {.body = reply.SerializeAsString()});
  }
  std::string Sent() {
    const std::string sent = SentRequests(session);
    session.Arrive();
    return sent;
  }
  // The point, the resets that are left, the points of the road, the hero's hit points, gold and coins.
  std::string Shown() const {
    return fmt::format("{} {} {} {} {} {}", element->CurrentIndex.Get(), element->EnterCount.Get(),
                       element->ExpeditionInfo.Count(), element->hp.Get(), CurrentPlayer().Gold(),
                       element->CscCurrency.Get());
  }

  TestSession session;
  std::shared_ptr<ExpeditionManagerViewModel> element;
  std::string ended;
};

TEST_F(ExpeditionManagerTest, CommandsSendBookAndEnd) {
  const std::string untouched = "4 1 16 700 100 10";
  struct Case {
    const char* name;
    std::function<void()> run;
    std::string sent, shown, ended, endedIfRefused;
  };
  const Case cases[] = {
      {"the walk anew", [&] { element->ResetExpedition(); }, "30707", "1 0 16 700 100 10", "FinishReset", ""},
      {"a chest", [&] { element->ReceiveChest(); }, "30713", "5 1 16 700 150 15", "FinishLoot", "FinishLoot"},
      {"the rankings", [&] { element->GetRank(1); }, "30714", untouched, "FinishGetRank", ""},
  };
  const std::pair<const char*, const char*> kPaths[] = {
      {"30707", "ResetCSC"}, {"30713", "CscBonusCommit"}, {"30714", "GetCSCRank"}};
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    Begin();
    for (const auto& [code, path] : kPaths) {
      if (each.sent == code) Answer(path, MessageOf<actionmod::ErrorProto>("CheckString: 'no reply' Error: 'us#E5'"));
    }
    each.run();
    EXPECT_EQ(Sent(), each.sent);
    EXPECT_EQ(Shown(), untouched) << "refused";
    EXPECT_EQ(ended, each.endedIfRefused) << "refused";

    Begin();
    each.run();
    EXPECT_EQ(Sent(), each.sent);
    EXPECT_EQ(Shown(), each.shown);
    EXPECT_EQ(ended, each.ended);
  }
}

TEST_F(ExpeditionManagerTest, ResultsTellFailureFromSuccess) {
  element->ReceiveChest();
  Sent();
  EXPECT_EQ(element->ReceiveChestResult, 0);
  EXPECT_EQ(element->ReceiveLoots.Count(), 2);
  for (const char* path : {"ResetCSC", "CscBonusCommit"})
    Answer(path, MessageOf<actionmod::ErrorProto>("CheckString: 'no reply' Error: 'us#E5'"));
  element->ReceiveChest();
  Sent();
  element->ResetExpedition();
  Sent();
  EXPECT_EQ(element->ReceiveChestResult, -1);
  EXPECT_EQ(element->ResetResult, -1);
  EXPECT_EQ(element->ReceiveLoots.Count(), 0);
}

TEST_F(ExpeditionManagerTest, WithoutAResetLeftNothingIsSent) {
  CurrentUser().GetExpedition().SetEnterCount(0);
  element->ResetExpedition();
  EXPECT_EQ(Sent(), "");
  EXPECT_EQ(ended, "");
}

TEST_F(ExpeditionManagerTest, RankingsAreFetchedWhenTheyAreDue) {
  apmod::RankDatas known;
  known.add_datas()->set_ranktype(1);
  const auto ask = [&](int64_t secondsLeft) {
    known.mutable_datas(0)->set_nextranktime(GUtilTime::toUtcTimestamp() + secondsLeft);
    CurrentUser().GetExpedition().SetRankDatas(known);
    ended.clear();
    element->GetRank(1);
  };
  ask(0);
  EXPECT_EQ(ended, "FinishGetRank");
  EXPECT_EQ(Sent(), "");
  ask(-1);
  EXPECT_EQ(ended, "");
  element->GetRank(2);
  EXPECT_EQ(ended, "FinishGetRank") << "at once, while another request is under way";
  EXPECT_EQ(Sent(), "30714");
}

TEST_F(ExpeditionManagerTest, FollowsThePlayersRecord) {
  auto& record = CurrentUser().GetExpedition();
  record.SetExpeditionServantInfo({{1002, 7}});
  EXPECT_EQ(element->Servants.Count(), 2) << "who leaves the party stays";
  record.SetExpeditionServantInfo({{1001, 9}});
  EXPECT_EQ(element->Servants[0]->Energy(), 9);
  element->RefreshExpedition();
  EXPECT_EQ(element->Servants.Count(), 1);

  MainSceneManager::Setup();  // as after a battle
  const auto next = engine::ViewModelContainer::Current().Find<ExpeditionManagerViewModel>();
  EXPECT_TRUE(next->IsOpen);
  EXPECT_EQ(next->hp, 700);
  element->CurrentIndex = 3;
  record.SetIndex(6);
  EXPECT_EQ(next->CurrentIndex, 6);
  EXPECT_EQ(element->CurrentIndex, 3) << "the former element follows no longer";
}

}  // namespace
}  // namespace Tolvane
