#include "battle/requests/ExpeditionRequests.h"

#include <gmock/gmock.h>

#include "battle/levels/expedition/ExpeditionMode.h"
#include "battle/units/records/BattleData.h"
#include "battle/units/records/BattleDataStore.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "proto/activity_play.pb.h"
#include "proto/basket.pb.h"
#include "proto/csc.pb.h"
#include "proto/loot_info.pb.h"
#include "support/RequestTable.h"
#include "support/TestBattle.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct ExpeditionBattle : TestBattleOf<Playmode::ExpeditionMode> {
  ExpeditionBattle() { mode = ModeType::expediton; }
  void SetLevelState(const std::string& json) override { told += "go on from " + json; }
  void ClearCache() override { told += "forget "; }
  void ParseBattleResult(const levelmod::BattleResult* reply) override { told += reply ? "result " : "done "; }
  std::string told;
};

class ExpeditionRequestsTest : public RequestTable {
 protected:
  ExpeditionRequestsTest() {
    UseTables({{"Constant", "ID,value2\nDEFAULT_FASHION,40"}});
    Playmode::PlayModeMngr::GetInstance().currPlayMode = battle;
  }
  static Entity::Expedition& expedition() { return Entity::UserInfo::GetInstance().GetExpedition(); }
  static Entity::ObservablePlayerGuild& guild() { return Entity::UserInfo::GetInstance().GetGuild(); }

  static std::string State(int points, const std::string& more = "") {
    std::string text = "IsOpen: true ClientData: 'x' extraInfo { ApOpen: 1 } " + more;
    for (int i = 1; i <= points; ++i) text += " InstanceIDs: " + std::to_string(i) + " InstanceLevels: 3";
    return text;
  }
  static std::string Commit(int points, const std::string& more) {
    return Reply<cscmod::CscCommit>("CscInstance { " + State(points) + " } extraInfo { ApOpen: 1 } " + more);
  }
  // That of the battle, since it was last asked for.
  std::string Told() { return std::exchange(battle->told, ""); }

  std::shared_ptr<ExpeditionBattle> battle = std::make_shared<ExpeditionBattle>();
};

TEST_F(ExpeditionRequestsTest, TheStateBuildsTheRoad) {
  using State = cscmod::CscInstance;
  const std::string hired = "ServantInstanceProto { ServantCardID: 1003 RoleID: 9 } ServantCardIDGroup: 1001";
  auto debug = Make<GetCSCInfo>(false);
  int points = 0;
  debug->useForDebug += [&](const State& state) { points = state.instanceids_size(); };
  Check({
      {Make<GetCSCInfo>(true), "roleid=7", Reply<State>("EnterCount: 5"), "success",
       [&] { EXPECT_FALSE(expedition().IsOpen()); }},
      {debug, "roleid=7", Reply<State>(ExpeditionRequestsTest::State(15, hired)), "success",
       [&] {
         EXPECT_TRUE(expedition().IsOpen());
         EXPECT_THAT(expedition().ExpeditionInfo(), IsEmpty());
         EXPECT_FALSE(guild().GetHiredMercenaryListByMode(0));
         EXPECT_EQ(points, 15);
       }},
      {Make<GetCSCInfo>(false), "roleid=7", Reply<State>(ExpeditionRequestsTest::State(16, hired)), "success",
       [&] {
         EXPECT_EQ(expedition().ExpeditionInfo().size(), 16u);
         EXPECT_THAT(expedition().ServantCardIDGroup, ElementsAre(1001));
         EXPECT_EQ(guild().GetHiredMercenaryByModeAndId(0, 1003)->RID, 9);
         EXPECT_EQ(Told(), "");
       }},
      {Make<GetCSCInfo>(true), "roleid=7", Reply<State>(ExpeditionRequestsTest::State(16, hired)), "success",
       [&] {
         EXPECT_EQ(guild().GetHiredMercenaryListByMode(0)->size(), 1u);
         EXPECT_EQ(Told(), "go on from x");
       }},
      {Make<GetCSCInfo>(false), "roleid=7", "", "success", [&] { EXPECT_TRUE(expedition().IsOpen()); }},

      {Make<ResetCSC>(), "roleid=7", Reply<State>(ExpeditionRequestsTest::State(15)), "success",
       [&] { EXPECT_EQ(guild().GetHiredMercenaryListByMode(0)->size(), 1u); }},
      {Make<ResetCSC>(), "roleid=7", Reply<State>(ExpeditionRequestsTest::State(16)), "success",
       [&] {
         EXPECT_THAT(expedition().ServantCardIDGroup, IsEmpty());
         EXPECT_THAT(*guild().GetHiredMercenaryListByMode(0), IsEmpty());
         EXPECT_EQ(Told(), "forget ");
       }},
      {Make<GetCSCRank>(), "roleid=7", Reply<apmod::RankDatas>("Datas { RankType: 2 }"), "success",
       [&] { EXPECT_TRUE(expedition().GetRankDataByType(2)); }},
  });
}

TEST_F(ExpeditionRequestsTest, APartyOfOwnAndHiredServants) {
  const auto state = Reply<cscmod::CscInstance>(State(16));
  Check({
      {Make<CSCSvGroup>("1001|1002", "", "", ""),
       "roleid=7&servantcardids=1001|1002&mercenaryownerids=&mercenarysvcardids=&mercenarygarrisontimes=", state,
       "side data, success", [&] { EXPECT_FALSE(expedition().IsOpen()); }},
      {Make<CSCEmployMercenary>("9", "1003", "44"),
       "roleid=7&mercenaryownerid=9&mercenarysvcardids=1003&mercenarygarrisontime=44", "whatever", "success"},
  });
}

TEST_F(ExpeditionRequestsTest, ABattleGoesOnFromWhatWasKept) {
  using Ids = std::vector<int64_t>;
  battle->servants = {1001, 0, 1004, 1002};
  PropertyValue& health = BattleDataStore::GetInstance().heroProperty.BHP;
  const std::string sent =
      "roleid=7&servantcardids=5|7&weaponcardids=8&fashioncardid=40&mercenarysvcardids=&mercenaryweaponcardids=&"
      "instanceid=50101";
  const auto make = [&] { return Make<GetCSCRoleInfo>(Ids{5, 0, 7}, Ids{0, 8, 0}, Ids{}, Ids{0}, 50101); };
  const auto role = [](const std::string& more) {
    return Reply<cscmod::CscCombatInfo>("RoleCombatInfoProto { CommonAttr: 500 } SvCardIDs: [1002, 1001] " + more);
  };
  Check({
      {Make<GetCSCInstanceJson>(), "roleid=7", "{\"a\": 1}", "success",
       [&] { EXPECT_EQ(battle->layout, "{\"a\":1}"); }},
      {Make<GetCSCInstanceJson>(), "roleid=7", "null", "success", [&] { EXPECT_EQ(battle->layout, "{\"a\":1}"); }},
      {Make<GetCSCInstanceJson>(), "roleid=7", "a level", "failure E999999"},
      {make(), sent, role("SvEnegys: [60, 50] RoleHP: 800 ClientData: 'x'"), "success",
       [&] {
         EXPECT_EQ(health.GetValue(0), 800);
         EXPECT_EQ(battle->ExpeditionInfo.InBattleHP, 800);
         EXPECT_THAT(battle->ExpeditionInfo.Energy, ElementsAre(50, 60, 0, 0));
         EXPECT_TRUE(battle->UseLevelState);
         EXPECT_EQ(Told(), "go on from x");
       }},
      {make(), sent, role("RoleHP: 200"), "success",
       [&] {
         EXPECT_EQ(health.GetValue(0), 500);
         EXPECT_FALSE(battle->UseLevelState);
         EXPECT_EQ(Told(), "");
       }},
      {Make<GetCSCMob>(), "roleid=7", Reply<combatmod::Basket>("MobTypeInfos {} MobInfos { CurType: 1 }"), "success",
       [] { EXPECT_EQ(BattleDataStore::GetInstance().monsters.size(), 1u); }},
  });
}

TEST_F(ExpeditionRequestsTest, TheEndOfABattle) {
  const std::array<int64_t, 4> servants = {11, 0, 12, 0};
  const std::array<float, 4> energies = {50.9f, 9, 30.2f, 0};
  const auto make = [&] { return Make<CSCNormalCommit>("50101", 500.f, "x", 0, servants, energies); };
  const std::string sent =
      "roleid=7&hp=500&data=x&state=0&servantcardids=11|12&servantids=11|12&energys=50|30&levelid=50101&killed=&npc=&"
      "attackdamage=0&hurt=0&cure=0&fashioncardid=40";
  const std::string loot = "CscLoot { lootObjects {} extraInfo { ApOpen: 1 } }";
  Check({
      {make(), sent, Commit(16, loot), "side data, success", [&] { EXPECT_EQ(Told(), "done "); }},
      {make(), sent, Commit(15, loot), "success", [&] { EXPECT_EQ(Told(), ""); }},
      {make(), sent, "", "success"},
  });
  CSCNormalCommit::DealGetCscBattleLootResult() = [&](const lootmod::LootResult&) { battle->told += "loot "; };
  Check({
      {make(), sent, Commit(16, ""), "side data, success", [&] { EXPECT_EQ(Told(), "done "); }},
      {make(), sent, Commit(16, loot), "side data, success", [&] { EXPECT_EQ(Told(), "done loot "); }},
  });

  auto chest = Make<CscBonusCommit>();
  chest->DealGetCscLootResult += [&](const Entity::LootObjects&) { battle->told += "loot "; };
  chest->DealGetCscBattleLootResult += [&](const lootmod::LootResult&) { battle->told += "reply "; };
  Check({{chest, "roleid=7", Commit(16, loot), "side data, success", [&] { EXPECT_EQ(Told(), "done loot reply "); }}});
}

TEST_F(ExpeditionRequestsTest, ForDevelopers) {
  const std::array<int64_t, 0> nobody = {};
  auto loot = Make<GetCscLoot>();
  loot->DealGetCscLootResult += [&](const Entity::LootObjects&) { battle->told += "loot "; };
  Check({
      {Make<CSCDebug>("1|2"), "roleid=7&info=1|2", "whatever", "success"},
      {Make<CSCCommit>(400.f, "", 1, nobody, std::span<const float>()),
       "roleid=7&hp=400&data=&state=1&servantcardids=&energys=", Reply<cscmod::CscInstance>(State(16)),
       "side data, success",
       [&] {
         EXPECT_EQ(expedition().ExpeditionInfo().size(), 16u);
         EXPECT_EQ(Told(), "done ");
       }},
      {Make<CSCCommit>(0.5f, "", 0, std::array<int64_t, 3>{11, 12, 13}, std::array{-0.25f, 2e7f}),
       "roleid=7&hp=0.5&data=&state=0&servantcardids=11|12|13&energys=0|20000000|0",
       Reply<cscmod::CscInstance>(State(15)), "success", [&] { EXPECT_EQ(Told(), ""); }},
      {loot, "roleid=7", Reply<lootmod::LootResult>("extraInfo { ApOpen: 1 }"), "side data, success",
       [&] { EXPECT_EQ(Told(), "loot "); }},
  });
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
