#include "model/activities/Expedition.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/player/RankData.h"
#include "proto/activity_play.pb.h"
#include "proto/csc.pb.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::ElementsAre;

class ExpeditionTest : public testing::Test {
 protected:
  ExpeditionTest() {
    UseTables({{"Constant", "ID,value3\nCORE_INSTANCE_NUM,12\nCORE_INSTANCE_CUMULATION,3"}});
    expedition().SubscribeIsOpenChange([this](auto&) { told += "open "; });
    expedition().SubscribeIndexChange([this](auto&) { told += "index "; });
    expedition().SubscribeEnterCountChange([this](auto&) { told += "count "; });
    expedition().SubscribeHPChange([this](auto&) { told += "hp "; });
    expedition().SubscribeExpeditionServantChange([this](auto&) { told += "party "; });
    expedition().SubscribeExpeditionInfoChange([this](auto&) { told += "road "; });
  }
  static Expedition& expedition() { return UserInfo::GetInstance().GetExpedition(); }

  engine::World world_;
  std::string told;
};

TEST_F(ExpeditionTest, WhatCanBeDoneAtEachPoint) {
  EXPECT_EQ(ExpeditionInfoHelper::AlowFight(), 1) << "it is closed";
  expedition().SetIsOpen(true);
  std::string answers;
  for (int i = -1; i <= 17; ++i) {
    expedition().SetIndex(i);
    answers += std::to_string(ExpeditionInfoHelper::AlowFight());
  }
  EXPECT_EQ(answers, "3322202220222022203");
}

TEST_F(ExpeditionTest, AStateReplacesAllButTheMark) {
  cscmod::CscInstance state;
  for (int i = 1; i <= 3; ++i) state.add_instanceids(-i), state.add_servantcardids(1000 + i);
  state.add_instancelevels(5);
  state.add_servantenegys(60);
  state.add_mercenarycardidgroup(1003);
  state.set_curinstanceserial(3);
  state.set_rolehp(800);
  expedition().FashionCardIDs = {4};
  expedition().UpdateExpeditionByProtoBuf(state);
  EXPECT_EQ(told, "count index road hp ");
  EXPECT_FALSE(expedition().IsOpen());
  EXPECT_EQ(expedition().ExpeditionInfo().size(), 3u);
  EXPECT_EQ(expedition().GetExpeditionNode(static_cast<uint64_t>(-1))->Level, 5);
  EXPECT_EQ(expedition().GetExpeditionNode(static_cast<uint64_t>(-2))->Level, 0) << "the server's list is shorter";
  EXPECT_EQ(expedition().GetExpeditionNode(1), nullptr);
  EXPECT_EQ(expedition().GetCurrentLevelID(), "18446744073709551613");
  EXPECT_EQ(expedition().ExpeditionServantInfo()[0].Energy, 60);
  EXPECT_THAT(expedition().MercenaryCardIDGroup, ElementsAre(1003));
  EXPECT_THAT(expedition().FashionCardIDs, ElementsAre());

  told.clear();
  expedition().Reset2InitWithoutNodes();
  EXPECT_EQ(told, "count index open party hp ");
  EXPECT_EQ(expedition().Index(), 1);
  EXPECT_EQ(expedition().Hp(), 0);
  EXPECT_TRUE(expedition().ExpeditionServantInfo().empty());
  EXPECT_EQ(expedition().ExpeditionInfo().size(), 3u);
}

TEST_F(ExpeditionTest, WalksToTheEndOfTheRoad) {
  expedition().SetIndex(15);
  told.clear();
  expedition().MoveIndexToNext();
  EXPECT_EQ(expedition().Index(), 16);
  expedition().MoveIndexToNext();
  EXPECT_EQ(expedition().Index(), -1);
  EXPECT_EQ(expedition().GetCurrentLevelID(), "");
  EXPECT_EQ(told, "");
}

TEST_F(ExpeditionTest, AServantKeepsHisPlaceInTheParty) {
  expedition().SetExpeditionServantInfo({{1001, 5}, {1002, 6}, {1001, 7}});
  expedition().UpdateExpeditionServantInfo({1001, 8, 9});
  expedition().UpdateExpeditionServantInfo({1003, 1});
  std::string party;
  for (const ExpeditionServant& each : expedition().ExpeditionServantInfo())
    party += std::to_string(each.ServantCardID) + ":" + std::to_string(each.Energy) + " ";
  EXPECT_EQ(party, "1001:8 1002:6 1001:8 1003:1 ");
}

TEST_F(ExpeditionTest, ARankingShowsTheFirstHundred) {
  apmod::RankDatas rankings;
  auto& data = *rankings.add_datas();
  data.set_ranktype(2);
  for (int i = 0; i < 150; ++i) data.add_top()->set_roleid(1000 + i);
  auto& first = *data.mutable_top(0);
  first.add_servantinstanceproto()->set_servantcardid(1001);
  first.add_ismercenary(true);
  EXPECT_EQ(expedition().GetRankDataByType(2), nullptr);
  for (int times = 0; times < 2; ++times) expedition().SetRankDatas(rankings);
  EXPECT_EQ(expedition().GetRankData().size(), 1u);
  const auto ranking = expedition().GetRankDataByType(2);
  ASSERT_EQ(ranking->Top.size(), 100u);
  EXPECT_EQ(ranking->Top[99].Ranking, 99);
  EXPECT_EQ(ranking->Top[99].RoldID, 1099);
  EXPECT_THAT(ranking->Top[0].IsMercenary, ElementsAre(true));
}

TEST(RankDataTest, ABetterResultBringsTheRewardsOfItsPlace) {
  constexpr int64_t kRole = 20;
  RankData ranking;
  for (int64_t role = 1; role <= kRole; ++role) ranking.Top.push_back({.RoldID = role, .Data = 100 - role});
  const struct {
    int64_t data, rank;
    int section;
  } cases[] = {{85, 16, 3}, {95, 6, 2}, {100, 1, 1}};
  for (const auto& [data, rank, section] : cases) {
    ranking.Reach(data, kRole);
    EXPECT_EQ(ranking.Rank, rank);
    EXPECT_EQ(ranking.Section, section);
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
