// The whole game as a player walks it: by touches alone, from an empty data folder to a won battle and back.
#include <gmock/gmock.h>

#include "battle/hud/PlayedBattle.h"
#include "battle/levels/runtime/BattleQuestManager.h"
#include "battle/requests/SettlementRequests.h"
#include "battle/results/BattleEndings.h"
#include "battle/units/EntityPool.h"
#include "battle/units/MonsterEntity.h"
#include "battle/units/hero/HeroEntity.h"
#include "config/ManagerCsv.h"
#include "config/ManagerOfflineIO.h"
#include "config/TypeCsvInstance.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "net/ProtocolManager.h"
#include "offline/OfflineBooks.h"
#include "proto/Reading.h"
#include "proto/level.pb.h"
#include "proto/loot_info.pb.h"
#include "support/Census.h"
#include "support/Player.h"
#include "support/PlayersLog.h"
#include "support/Road.h"
#include "support/SampleBattle.h"
#include "support/TestContent.h"
#include "support/TestLog.h"
#include "ui/items/GetAwardsPanel.h"

namespace Tolvane {
namespace {

using Mirel::Data::NetIO::ProtocolManager;
using Mirel::View::Panel::GetAwardsPanel;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr int64_t kLevel = SampleBattle::kLevel, kNextLevel = 3110002003;

// What a battle can bring.
struct Holdings {
  int64_t gold = 0, experience = 0;
  std::map<int64_t, int64_t> things;    // items and equipment: counts by id
  std::map<int64_t, int64_t> servants;  // the team's experience, by id

  static Holdings Now();
  void AddEntry();
  void Add(const levelmod::BattleResult& victory);
  bool operator==(const Holdings&) const = default;
};

Holdings Holdings::Now() {
  Holdings now{.gold = CurrentPlayer().Gold(), .experience = CurrentPlayer().Exp()};
  auto& bag = CurrentUser().GetPackage();
  for (auto* stacks : {&bag.ObservableItems(), &bag.ObservableEquips()}) {
    for (const auto& stack : *stacks) now.things[stack->ID()] = stack->Num();
  }
  for (int64_t id : Road::kTeam) now.servants[id] = CurrentUser().GetServantInfo().GetObservableServantsByID(id)->Exp();
  return now;
}

// The stamina that a battle takes is worth as much experience.
void Holdings::AddEntry() { experience += GameTables().GetInstance(kLevel)->instance_stamina_enter; }

void Holdings::Add(const levelmod::BattleResult& victory) {
  using enum GlobalEnum::ResType;
  experience += victory.addedexp();
  for (const lootmod::LootObject& loot : victory.lootresult()) {
    if (loot.type() == static_cast<int>(Gold))
      gold += loot.value();
    else if (loot.type() == static_cast<int>(ServantExp))
      for (auto& [id, exp] : servants) exp += loot.value();
    else
      things[loot.id()] += loot.num();
  }
}

std::ostream& operator<<(std::ostream& out, const Holdings& holdings) {
  out << holdings.gold << " gold, " << holdings.experience << " experience";
  for (const auto& [id, count] : holdings.things) out << ", " << count << " of " << id;
  for (const auto& [id, exp] : holdings.servants) out << ", servant " << id << " with " << exp;
  return out;
}

// With what the battle that is fought then adds to it.
levelmod::BattleResult ReplyToVictory() {
  const Mirel::Data::NetIO::PushStoryLineProgress report(true, 3, 0);
  std::string reply = ManagerOfflineIO::readData(report.TypeName(), std::to_string(kLevel) + "_true").value();
  Mirel::Data::NetIO::OfflineBooks::Enter(report, reply);
  return proto::Parse<levelmod::BattleResult>(reply);
}

GetAwardsPanel::Rewards RewardsOf(const levelmod::BattleResult& victory) {
  GetAwardsPanel::Rewards rewards;
  for (const lootmod::LootObject& loot : victory.lootresult())
    rewards.push_back(GetAwardsPanel::GenerateLotteryLootData(loot.id(), loot.type(), loot.value(), loot.num()));
  return rewards;
}

size_t CountFoes() {
  return std::ranges::count_if(EntityPool::GetInstance().GetAllEnemies(),
                               [](const auto& enemy) { return enemy && !enemy->isDead(); });
}

// They appear shortly after the hero.
size_t AwaitFoes(Player& player) {
  player.WaitUntil([] { return CountFoes() > 0; }, "the first foes");
  return CountFoes();
}

const auto& Level(int64_t id) { return *CurrentUser().GetProgress().GetLevelByID(id); }

// Any exception that a boundary catches is logged as an error, and so fails the player.
TEST(RoadTest, LeadsFromAnEmptyFolderToAWonBattleAndBack) {
  Player player;
  player.EnterLobby();
  ASSERT_FALSE(Level(kLevel).IsClear() || Level(kNextLevel).UnLocok());
  Holdings expected = Holdings::Now();
  Road::EnterBattle(player);
  GetAwardsPanel::ShowAwards(RewardsOf(ReplyToVictory()));
  const double start = engine::Time::Now();
  Road::Fight(player);
  EXPECT_NEAR(engine::Time::Now() - start, 90, 30) << "one to two minutes";
  EXPECT_FALSE(GetAwardsPanel::IsShown());
  const levelmod::BattleResult victory = ReplyToVictory();
  Road::LeaveResult(player);
  player.WaitFor("GetAwardsPanel", 20);
  player.Tap("Collect");
  Road::GoHome(player);

  expected.AddEntry();
  expected.Add(victory);
  EXPECT_EQ(Holdings::Now(), expected);
  EXPECT_TRUE(Level(kLevel).IsClear());
  EXPECT_TRUE(Level(kNextLevel).UnLocok());
  EXPECT_FALSE(ProtocolManager::GetInstance().IsAngNormalMsgNotHandled());
}

TEST(RoadTest, WhoStandsStillLosesAndMayFightAgain) {
  Player player;
  player.EnterLobby();
  Holdings expected = Holdings::Now();
  Road::EnterBattle(player);
  const size_t foes = AwaitFoes(player);
  Road::StandStill(player);
  Road::FightAgain(player);
  EXPECT_GT(HeroEntity::instance->GetHPRate(), 0.8f) << "the first foes strike at once";
  EXPECT_LT(Mirel::Level::BattleQuestManager::GetInstance().GetQuestElapsedTime(), 3);
  EXPECT_EQ(AwaitFoes(player), foes);
  Road::Quit(player);
  Road::GoHome(player);

  for (int entry = 0; entry < 2; ++entry) expected.AddEntry();
  EXPECT_EQ(Holdings::Now(), expected);
  EXPECT_FALSE(Level(kLevel).IsClear());
}

TEST(RoadTest, ASecondStartTakesTheAccountAndTheRoleThatAreThere) {
  const engine::TestContent folder;
  const auto requests = [&](std::initializer_list<const char*> names) {
    Player player({.persistent = folder.Data()});
    const engine::TestLog log;
    player.EnterLobby();
    std::vector<int> counts;
    for (const std::string name : names) counts.push_back(log.Count(name + " >> send2"));
    return counts;
  };
  const auto names = {"RegistUser", "RoleCreateLogic", "AccountTokenLogin", "RoleLoginLogic"};
  EXPECT_THAT(requests(names), ElementsAre(1, 1, 0, 1));
  EXPECT_THAT(requests(names), ElementsAre(0, 0, 1, 1));
}

// With the log as players have it: their console shows no warning.
TEST(RoadTest, ThreeWonBattlesLeaveNothingBehind) {
  const PlayersLog closed;
  Player player;
  player.EnterLobby();
  const auto fight = [&] {
    Road::EnterBattle(player);
    BattleEndings::Win(player);
    Road::LeaveResult(player);
    Road::GoHome(player);
    player.Wait(3);
    return Census();
  };
  const Census first = fight();
  fight();
  EXPECT_THAT(fight().GrowthSince(first), IsEmpty());
}

TEST(RoadTest, NothingUnseenStandsOnTheWayToTheBridge) {
  constexpr Vec2 kStick{260, 200};
  Player player;
  player.EnterLobby();
  Played::StartBattle(player);
  for (int second = 0; second < 9; ++second) {
    player.Wait(1);
    Played::KillEnemies();  // more come, and the last one's end opens the barrier
  }
  const Ref<HeroEntity> hero = HeroEntity::instance;
  for (float aside = -2.4f; aside < 2.5f; aside += 0.4f) {
    hero->Owner()->SetPosition({-10, 0, aside});
    player.FingerDown(kStick);
    player.FingerMove(kStick + Vec2(80, 0));
    player.Wait(4);
    player.FingerUp(kStick);
    EXPECT_GT(hero->feetPosition().x, -6) << "from z = " << aside;
  }
}

}  // namespace
}  // namespace Tolvane
