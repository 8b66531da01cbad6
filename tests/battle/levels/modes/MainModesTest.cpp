// The guide, daily, challenge and ticket modes.
#include "battle/levels/modes/ActivityAcceleratePlayMode.h"
#include "battle/levels/modes/ChallengeModes.h"
#include "battle/levels/modes/DailyModes.h"
#include "battle/levels/modes/ModeTest.h"
#include "battle/results/SettlementUI.h"
#include "battle/units/records/BattleDataStore.h"
#include "battle/units/records/HeroVO.h"
#include "core/PausePool.h"
#include "engine/files/Options.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "model/progress/Progress.h"
#include "support/TestLog.h"
#include "support/TestNative.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using enum ActionResult;
using testing::ElementsAre;
using View::Panel::SettlementUI;

constexpr int64_t kDaily = 50301, kWeaponDaily = 50401, kTicketLevel = 50601, kChallenge = 3100005001,
                  kProgressLine = 50802;
constexpr int64_t kFirstBattle = 3150001001, kTicket = 3053;
constexpr int kWeaponReport = 30057, kDraw = 35060, kTicketReport = 35015;

Data::Entity::ActivityPlay& Play() { return CurrentUser().getActivityPlay(); }
int Tickets() { return CurrentUser().GetPackage().GetItemNum(kTicket); }
void SetTickets(int count) { CurrentUser().GetPackage().ChangeItemCount(kTicket, count - Tickets()); }

// Every mode on its way through a battle

struct Road {
  const char* name;
  BasicPlayMode& (*open)();
  int stamina;  // for each entry
  ModeTest::Call start, restart, win;
  std::optional<ModeTest::Call> loss;
};

const Road kRoads[] = {
    {"Daily",
     []() -> BasicPlayMode& { return ModeTest::Modes().GetNewDaily(kDaily); },
     1,
     {30058, {{"instanceid", "50301"}, {"wantweapon", ""}}},
     {30059, {{"instanceid", "50301"}}},
     {30052, {{"pass", "1"}, {"stars", "3"}, {"chapid", "503"}, {"servantids", "1001"}}},
     {{30052, {{"pass", "0"}, {"stars", "0"}}}}},
    {"WeaponDaily",
     []() -> BasicPlayMode& {
       CurrentUser().GetProgress().TargetWeapon = 2201;
       return ModeTest::Modes().GetNewWeaponDaily(kWeaponDaily);
     },
     0,
     {30058, {{"wantweapon", "2201"}}},
     {30059, {}},
     {kWeaponReport, {{"pass", "1"}, {"wantweapon", "2201"}}},
     {{kWeaponReport, {{"pass", "0"}, {"wantweapon", "2201"}}}}},
    {"ProgressLine",
     []() -> BasicPlayMode& { return ModeTest::Modes().GetNewActivityProgressLine(kProgressLine); },
     1,
     {30058, {{"instanceid", "50802"}}},
     {30059, {}},
     {35062, {{"pass", "1"}, {"stars", "3"}}},
     {{35062, {{"pass", "0"}}}}},
    {"Guide",
     []() -> BasicPlayMode& { return ModeTest::Modes().GetNewGuideStory(SampleBattle::kLevel); },
     1,
     {30058, {}},
     {30059, {}},
     {30054, {{"pass", "1"}, {"stars", "0"}}},
     {{30054, {{"pass", "0"}}}}},
    {"Challenge",
     []() -> BasicPlayMode& { return ModeTest::Modes().GetNewChallenge(kChallenge); },
     0,
     {30058, {{"instanceid", "3100005001"}}},
     {30059, {}},
     {30107, {{"challengeid", "1"}}}},
    {"ActivityChallenge",
     []() -> BasicPlayMode& { return ModeTest::Modes().GetNewActivityChallenge(kProgressLine, 77, 4, 0, 3); },
     1,
     {40009, {{"baseid", "77"}, {"serial", "4"}}},
     {40009, {{"baseid", "77"}, {"serial", "4"}}},
     {40010, {{"baseid", "77"}, {"serial", "4"}}},
     {{40012, {{"baseid", "77"}, {"serial", "4"}}}}},
    {"Tickets",
     []() -> BasicPlayMode& {
       ActivityAcceleratePlayMode& mode = ModeTest::Modes().GetNewActivityAcceleratePlayMode(kProgressLine);
       mode.SetTicketUseNum(2);
       return mode;
     },
     0,
     {35012, {{"levelid", "50802"}, {"floor", "1"}, {"buffid", "1"}, {"isspecial", "false"}, {"confirmbuff", "0"}}},
     {35012, {{"difficult", "1"}}},
     {kTicketReport, {{"levelid", "50802"}, {"ticketnum", "2"}}}},
};

class ModeRoadTest : public ModeTest, public testing::WithParamInterface<Road> {
 protected:
  const Road& road = GetParam();
};

TEST_P(ModeRoadTest, StartsRestartsAndReportsAWin) {
  const int stamina = CurrentPlayer().Stamina();
  Choose(road.open());
  Start();
  ExpectSent(road.start);
  Restart();
  ExpectSent(road.restart, road.restart.code == road.start.code ? 2 : 1);
  EXPECT_EQ(CurrentPlayer().Stamina(), stamina - 2 * road.stamina);
  Ignore(road.win.code);
  Win();
  Settle();
  ExpectSent(road.win);
  EXPECT_TRUE(mode().GetBattleResult().Pass);
  EXPECT_GT(mode().GetBattleResult().lootList.GoldInc, 0);
  EXPECT_GT(mode().GetQuestRemainningTime(), 0);
  EXPECT_TRUE(Sent(kSettle).empty());
}

TEST_P(ModeRoadTest, ComesBackFromARefusedStartAndFromALoss) {
  const int stamina = CurrentPlayer().Stamina();
  Refuse(road.start.code);
  Choose(road.open()).OnTryStartBegin();
  Wait(1);
  ASSERT_EQ(mode().GetState(), State::SelectCard);
  EXPECT_EQ(CurrentPlayer().Stamina(), stamina);

  Start();
  Lose();
  Settle();
  EXPECT_EQ(mode().GetBattleResult().lootList.GoldInc, 0);
  EXPECT_EQ(CurrentPlayer().Stamina(), stamina - road.stamina);
  if (road.loss)
    ExpectSent(*road.loss);
  else
    ExpectSent(road.win, 0);
}

INSTANTIATE_TEST_SUITE_P(, ModeRoadTest, testing::ValuesIn(kRoads), [](const auto& info) { return info.param.name; });

// Lessons

class MainModesTest : public ModeTest {
 protected:
  SettlementUI::AnimTypes SettlementAnimation() {
    EXPECT_TRUE(StepUntil([] { return static_cast<bool>(engine::FindFirst<SettlementUI>()); }));
    return engine::FindFirst<SettlementUI>()->animType;
  }
};

TEST_F(MainModesTest, ALessonNamesTheTeamSlotBySlot) {
  const std::tuple<const char*, IPlayMode::Selection, int> cases[] = {
      {"1-11||3-33", {1, 0, 3, 0}, 0},
      {"1-11|2|3-33-4|x-4", {1, 0, 0, 0}, 3},
      {"1-11|2-22|3-33|4-44|5-55", {1, 2, 3, 4}, 0},
      {"", {}, 0},
  };
  for (const auto& [text, servants, errors] : cases) {
    engine::TestLog log;
    GuideStoryMode& guide = Modes().GetNewGuideStory(kLevel);
    guide.ParseCardsSetting(text);
    EXPECT_EQ(guide.GetSelectedSvCardIDArr(), servants) << text;
    EXPECT_EQ(guide.GetSelectedWpCardIDArr()[0], 11 * servants[0]) << text;
    EXPECT_EQ(log.Count("id参数配置错误"), errors) << text;
  }
}

TEST_F(MainModesTest, TheFirstBattleNeedsNoScreenAndWaitsForItsLesson) {
  engine::TestLog log;
  GuideStoryMode& guide = Modes().GetNewGuideStory(kFirstBattle);
  guide.ParseCardsSetting("1001-2001");
  guide.OnTryStartBegin();
  ASSERT_TRUE(StepUntil([&] { return log.Count("trigger PreCombatBegin") > 0; }));
  PausePool::PauseButton();
  ASSERT_TRUE(StepUntil(State::PreCombat));
  EXPECT_FALSE(StepUntil(State::CoreCombat, 5));
  EXPECT_FALSE(HeroEntity::instance->isGirlBattleModel);

  PausePool::ResumeButton();
  ASSERT_TRUE(StepUntil(State::CoreCombat));
  Restart();  // now without a pause
  Win();
  EXPECT_EQ(SettlementAnimation(), SettlementUI::AnimTypes::SkipAnim);
  EXPECT_EQ(log.Count("state err"), 0);
}

// The edition is settled once the game has started.
struct JapaneseInstallation {
  JapaneseInstallation() {
    engine::Options::Set("channelId", "70");
    engine::Options::Set("adjust.GUIDE_LVL1_BEGIN", "mine");
  }
};
struct JapaneseModesTest : JapaneseInstallation, MainModesTest {};

TEST_F(JapaneseModesTest, TheFirstBattleIsReportedWithTheEventsOfTheInstallation) {
  const auto events = TestNative::AnalyticsEvents();
  GuideStoryMode& guide = Modes().GetNewGuideStory(kFirstBattle);
  guide.ParseCardsSetting("1001-2001");
  guide.OnTryStartBegin();
  ASSERT_TRUE(StepUntil(State::CoreCombat));
  Win();
  EXPECT_THAT(*events, ElementsAre("mine", "t3kmpy"));
}

TEST_F(MainModesTest, ANewRolesFirstBattlesCheckTheirStepAtTheirEnd) {
  engine::TestLog log;
  Modes().currPlayMode = std::make_shared<StoryLineLocalGuideMode>();
  Modes().currPlayMode->Renew(kLevel);
  Choose(mode());
  Start();
  mode().OnCombatExit();
  ASSERT_TRUE(ReachLobby());
  EXPECT_EQ(log.Count("progress error on click fightBtn"), 1) << "no such step is under way";
}

TEST_F(MainModesTest, TheHeroWearsTheChosenOutfit) {
  CurrentUser().SetFashionID(70000002);
  Start();
  EXPECT_EQ(BattleDataStore::GetInstance().hero->fashionPrefab, "player_102");
}

// Weapon material

TEST_F(MainModesTest, OnceTheDaysMaterialIsWonTheCheckAsksForTwiceTheStamina) {
  WeaponDailyMode& daily = Modes().GetNewWeaponDaily(kWeaponDaily);
  EXPECT_EQ(daily.IsAble2SelectCard(), playmodeStateCondFail);
  daily.OnShowDetailBegin();
  const std::tuple<int, int, ActionResult> cases[] = {
      {2, 10, succ}, {2, 9, staminaCondFail}, {3, 20, succ}, {3, 19, staminaCondFail}};
  for (const auto& [wins, stamina, answer] : cases) {
    CurrentUser().GetProgress().ObservableSetWeaoponTime() = wins;
    CurrentPlayer().SetStamina(stamina);
    EXPECT_EQ(daily.IsAble2SelectCard(), answer) << wins << " wins, stamina " << stamina;
  }
}

TEST_F(MainModesTest, ATargetWeaponCostsGoldUnlessTheReportIsRefused) {
  struct Reporting : WeaponDailyMode {
    using WeaponDailyMode::HandleFetchBattleResult;
  };
  const auto daily = std::make_shared<Reporting>();
  Modes().currPlayMode = daily;
  daily->Renew(kWeaponDaily);
  const auto price = [&](int64_t weapon, bool isWin) {
    CurrentPlayer().SetGold(50'000);
    CurrentUser().GetProgress().TargetWeapon = weapon;
    Refuse(kWeaponReport);
    daily->HandleFetchBattleResult(isWin, 3);
    const int64_t paid = 50'000 - CurrentPlayer().Gold();
    Steps(1);
    EXPECT_EQ(CurrentPlayer().Gold(), 50'000);
    EXPECT_EQ(Sent(kWeaponReport).back().at("wantweapon"), std::to_string(weapon));
    return paid;
  };
  EXPECT_EQ(price(2201, true), 1000);
  EXPECT_EQ(price(2001, true), 3000);
  EXPECT_EQ(price(2001, false), 0);
  EXPECT_EQ(price(0, true), 0);
  EXPECT_EQ(price(999, true), 0) << "no such weapon";
}

TEST_F(MainModesTest, FourFurtherDrawsAreBoughtAtRisingPrices) {
  WeaponDailyMode& daily = Modes().GetNewWeaponDaily(kWeaponDaily);
  Data::Entity::ObservablePlayer& player = CurrentPlayer();
  int drawn = 0;
  const auto draw = [&] {
    daily.GetchooseMaterial([&] { ++drawn; });
    Steps(10);
    return std::tuple(player.Diamond(), player.RealRmb(), daily.ChooseMateriaTime, drawn);
  };
  player.SetDiamond(4);
  player.SetRealRmb(5);
  EXPECT_EQ(draw(), std::tuple(4, 5, 1, 0)) << "too poor";
  player.SetRealRmb(500);
  Refuse(kDraw);
  EXPECT_EQ(draw(), std::tuple(4, 500, 1, 0));
  EXPECT_EQ(draw(), std::tuple(0, 494, 2, 1));
  draw();
  draw();
  EXPECT_EQ(draw(), std::tuple(0, 404, 5, 4));
  EXPECT_EQ(draw(), std::tuple(0, 404, 5, 4));
  EXPECT_EQ(Modes().GetNewWeaponDaily(kWeaponDaily).ChooseMateriaTime, 1);
}

// Challenges

TEST_F(MainModesTest, AChallengeBringsItsTeamOutfitAndDiamonds) {
  ChallengeMode& challenge = Modes().GetNewChallenge(kChallenge);
  EXPECT_THAT(challenge.challengeData.value().servants,
              ElementsAre(ServantDataOnChallleage{1001, 2001, 1, 15, 2, 2, 1},
                          ServantDataOnChallleage{1003, 2301, 1, 15, 2, 2, 1}));
  EXPECT_EQ(challenge.IsAble2BeginGame(), playmodeStateCondFail);
  EXPECT_EQ(Choose(challenge, {}).IsAble2BeginGame(), succ);
  const int64_t diamonds = CurrentPlayer().TotalDiamond();
  Start();
  ExpectSent({30106, {{"challengeid", "1"}}});
  EXPECT_EQ(BattleDataStore::GetInstance().hero->fashionPrefab, "player_102");
  Win();
  EXPECT_TRUE(CurrentPlayer().ChallengeState()[0]);
  EXPECT_EQ(SettlementAnimation(), SettlementUI::AnimTypes::SkipSvHead);
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), diamonds + 50);
}

TEST_F(MainModesTest, AnEmptyReplyTakesNoWonChallengeBack) {
  const int64_t diamonds = CurrentPlayer().TotalDiamond();
  Answer(30107, "");
  Choose(Modes().GetNewChallenge(kChallenge), {});
  Start();
  Win();
  Settle();
  EXPECT_TRUE(mode().GetBattleResult().Pass);
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), diamonds + 50);
}

TEST_F(MainModesTest, ALevelWithoutAChallengeCannotBePlayedAsOne) {
  Modes().GetNewChallenge(kChallenge);
  ChallengeMode& challenge = Modes().GetNewChallenge(kLevel);
  challenge.OnShowDetailBegin();
  EXPECT_EQ(challenge.IsAble2SelectCard(), undefinedException);
  EXPECT_EQ(Choose(challenge).IsAble2BeginGame(), undefinedException);
  EXPECT_EQ(challenge.GetFashionPrefabNameForChallengeMode(), "");
}

// Tickets

TEST_F(MainModesTest, TicketLevelsCheckBattlesTicketsAndTheSweepFlag) {
  const struct {
    int battlesLeft, tickets;
    bool canSweep;
    ActionResult fight, showSweep, sweep;
  } cases[] = {
      {1, 2, true, succ, ApAccelerateSweep2Tickets, succ},
      {1, 1, true, succ, ApAccelerateSweep1Tickets, succ},
      {1, 0, true, ApAccelerateSNoTickets, ApAccelerateSNoTickets, ApAccelerateSNoTickets},
      {0, 0, true, battleCountFail, ApAccelerateSNoTickets, battleCountFail},
      {1, 1, false, succ, notSatisfyCondition, notSatisfyCondition},
  };
  const ActivityAcceleratePlayMode& tickets = Modes().GetNewActivityAcceleratePlayMode(kTicketLevel);
  for (const auto& each : cases) {
    Play().SetBattleMax(each.battlesLeft);
    Play().SetAccelerateInstanceList({{kTicketLevel, each.canSweep}});
    SetTickets(each.tickets);
    EXPECT_EQ(
        std::tuple(tickets.IsAble2SelectCard(), tickets.IsAllowShowSweepGameOnce(), tickets.IsAble2SweepGameOnce()),
        std::tuple(each.fight, each.showSweep, each.sweep))
        << "case " << &each - cases;
    EXPECT_EQ(tickets.IsAble2SweepGameMultiTime(), notSweepLevel);
  }
}

TEST_F(MainModesTest, OnlyAnAcceptedWinUsesTicketsUp) {
  Play().SetAccelerateInstanceList({{kTicketLevel, false}});
  SetTickets(5);
  const auto win = [&](int64_t secondsAgo) {
    ActivityAcceleratePlayMode& tickets = Modes().GetNewActivityAcceleratePlayMode(kTicketLevel);
    tickets.SetTicketUseNum(2);
    Choose(tickets);
    Start();
    tickets.SetStartBattleTime(tickets.GetStartBattleTime() - secondsAgo);
    Win();
    Settle();
    return std::tuple(Tickets(), Play().BattleCount(), Play().AccelerateInstanceList()[0].CanSweep);
  };
  Answer(kTicketReport, "\xff\xff\xff");
  EXPECT_EQ(win(0), std::tuple(5, 0, false));
  EXPECT_EQ(win(0), std::tuple(3, 1, true));
  EXPECT_EQ(win(24 * 3600), std::tuple(1, 1, true)) << "it was begun yesterday";
}

}  // namespace
}  // namespace Tolvane::Mirel::Playmode
