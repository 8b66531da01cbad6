// A battle without a server, from its start to what it brings: the shipped replies and tables fit each other.
#include <gmock/gmock.h>

#include "assets/servers/NetMsgRouter.h"
#include "battle/levels/UserInfoSimple.h"
#include "battle/requests/CombatRequests.h"
#include "battle/requests/SettlementRequests.h"
#include "battle/units/records/BattleDataStore.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleLevel.h"
#include "net/NetMsgSeq.h"
#include "net/requests/BagRequests.h"
#include "net/requests/ProgressRequests.h"
#include "net/requests/RoleRequests.h"
#include "net/requests/ServantRequests.h"
#include "support/TestBattle.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

TEST(SampleRepliesTest, AStoryBattleIsWonAndLost) {
  constexpr int64_t kLevel = 3110002002, kNext = 3110002003;
  engine::World world;
  engine::Options::Set("offline.mode", "read");
  NetMsgRouter::Create(std::make_shared<Domain>());
  const auto fetch = [&](const std::vector<std::vector<NetMsgSeq::Request>>& steps) {
    auto sequence = std::make_shared<NetMsgSeq>(true);
    for (const auto& step : steps) sequence->AddOneStep(step);
    sequence->StartSendMsg();
    world.Steps(30);
    EXPECT_TRUE(sequence->IsComplete());
  };
  fetch({{std::make_shared<RoleGetRoleInfoLogic>()},
         {std::make_shared<BackpackGetAllItemsLogic>(), std::make_shared<BackpackGetAllEquipsLogic>(),
          std::make_shared<GetServantListLogic>(), std::make_shared<UserAllProgressLogic>()}});
  Entity::UserInfo& info = Entity::UserInfo::GetInstance();
  const auto things = [&bag = info.GetPackage()] {
    int count = 0;
    for (const auto* stacks : {&bag.ObservableItems(), &bag.ObservableEquips()}) {
      for (const auto& stack : *stacks) count += stack->Num();
    }
    return count;
  };
  const int had = things();
  const Entity::ObservableSingleLevel& level = *info.GetProgress().GetLevelByID(kLevel);
  ASSERT_TRUE(level.UnLocok() && !level.IsClear());

  const std::string id = std::to_string(kLevel);
  for (bool won : {false, true}) {
    auto battle = std::make_shared<TestBattle>(kLevel, 3010002, TestBattle::ModeType::storyline);
    battle->servants = {1001, 0, 0, 0}, battle->weapons = {2001, 0, 0, 0};
    battle->result.Pass = won;
    Playmode::PlayModeMngr::GetInstance().currPlayMode = battle;
    fetch({{std::make_shared<StartBattleLogic>(id, "")},
           {std::make_shared<Combat::GetConstTableLogic>()},
           {std::make_shared<Combat::GetRoleInfoLogic>(kLevel, battle->servants, battle->weapons),
            std::make_shared<Combat::GetMobInfoLogic>(id), std::make_shared<GetMobJsonLogic>(id)},
           {std::make_shared<PushStoryLineProgress>(won, 3, 900)}});
    EXPECT_TRUE(std::ranges::any_of(BattleDataStore::GetInstance().monsters, [&](const auto& monster) {
      return battle->layout.find("\"" + monster.first + "\"") != std::string::npos;
    }));
    const Entity::UserInfoSimple outcome(battle->result);
    EXPECT_EQ(outcome.LootItemDataList().empty(), !won);
    EXPECT_EQ(level.IsClear(), won);
    EXPECT_EQ(things() > had, won);
  }
  EXPECT_TRUE(info.GetProgress().GetLevelByID(kNext)->UnLocok());
  for (const UIScreenLogInfo& line : UtilLog::Logs())
    EXPECT_THAT(line.myValue, testing::Not(testing::HasSubstr("has no row")));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
