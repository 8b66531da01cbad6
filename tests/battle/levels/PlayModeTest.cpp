// A play mode before its battle: its object, its checks and its team.
#include <gmock/gmock.h>

#include "battle/levels/ManagerCache.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/expedition/ExpeditionMode.h"
#include "battle/levels/modes/ChallengeModes.h"
#include "battle/levels/modes/DailyModes.h"
#include "battle/levels/modes/FloorRuleModes.h"
#include "battle/levels/runtime/BattlePlayerSettingManager.h"
#include "core/GUtilTime.h"
#include "engine/app/World.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/SampleBattle.h"
#include "support/TestLog.h"
#include "support/TestSession.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Playmode {
namespace {

using namespace Data::Entity;
using enum ActionResult;
using Ids = std::vector<int64_t>;
using Selection = IPlayMode::Selection;
using SvUIInfo = Level::BattlePlayerSettingManager::SvUIInfo;
using testing::ElementsAre;

constexpr int64_t kLevel = SampleBattle::kLevel;
constexpr int64_t kPrescribed = 3100005001;  // a level that brings servants of its own

PlayModeMngr& Modes() { return PlayModeMngr::GetInstance(); }

void Unlock(int64_t servant, int64_t weapon, bool isOwned) {
  CurrentUser().GetServantInfo().GetObservableServantWeaponByID(servant, weapon)->SetIsUnLock(isOwned);
}

void Hire(int hiredFor, int64_t card, int64_t lender) {
  MercenaryServant hired;
  hired.ServantCardID = card;
  hired.RID = lender;
  hired.Level = 30;
  hired.ServantWeapons = std::make_shared<ObservableServantWeapon>(card + 1000, 0, true, 1, 1, 1);
  CurrentUser().GetGuild().HiredMercenaryList()[hiredFor].push_back(hired);
}

// Returns the servants that the battle would get.
template <class Mode>
std::vector<SvUIInfo> Fighters(int64_t level, const Ids& cards, const Ids& owners = {}) {
  struct Open : Mode {
    using Mode::HandleFillServantsData;
  };
  const auto mode = std::make_shared<Open>();
  mode->Renew(level);
  mode->SelectCards(cards, owners);
  mode->HandleFillServantsData();
  return Level::BattlePlayerSettingManager::GetInstance().GetCurrSvInfoList();
}

TEST(PlayModeMngrTest, EachKindHasOneObjectWhichIsRenewed) {
  SampleBattle battle;
  EXPECT_FALSE(PlayModeMngr::CurrentMode());
  StoryLineMode& story = Modes().GetNewStoryLine(kLevel);
  battle.Choose(story);
  EXPECT_EQ(Modes().GetNewDaily(50301).GetModeType(), ModeType::daily);

  EXPECT_EQ(&Modes().GetNewStoryLine(3110001001), &story);
  EXPECT_EQ(PlayModeMngr::CurrentMode(), &story);
  EXPECT_EQ(story.GetState(), PlayModeState::Empty);
  EXPECT_EQ(story.GetChapterID(), 3010001);
  EXPECT_EQ(story.GetSelectedSvCardIDArr(), Selection{});

  const int first = Modes().GetNewActivityChallenge(kLevel, 1, 1, 0, 3).Id();
  EXPECT_NE(Modes().GetNewActivityChallenge(kLevel, 1, 1, 0, 3).Id(), first);
}

TEST(PlayModeMngrTest, AModeThatCannotBeHadLeavesTheCurrentOne) {
  SampleBattle battle;
  const IPlayMode* story = &Modes().GetNewStoryLine(kLevel);
  EXPECT_FALSE(Modes().GetNewActivityPlayMode());
  EXPECT_FALSE(Modes().GetNewDebugNormal());
  EXPECT_EQ(PlayModeMngr::CurrentMode(), story);

  PlayModeDebugHooks::Instance().makeMode = [](ModeType) { return std::make_shared<DailyMode>(); };
  const IPlayMode* debug = Modes().GetNewDebugNormal();
  EXPECT_EQ(PlayModeMngr::CurrentMode(), debug);
  EXPECT_EQ(Modes().GetNewDebugNormal(), debug);
}

TEST(PlayModeMngrTest, ASecondManagerDestroysItself) {
  engine::World world;
  const PlayModeMngr& first = Modes();
  const Ref<SceneObject> second = SceneObject::Create("LevelManager");
  second->Add<PlayModeMngr>();
  EXPECT_FALSE(second);
  EXPECT_EQ(&Modes(), &first);
}

TEST(PlayModeTest, AStepFromAnUnexpectedStateIsLoggedAndTaken) {
  SampleBattle battle;
  engine::TestLog log;
  IPlayMode& guide = Modes().GetNewGuideStory(kLevel);
  guide.OnSelectCardBegin();
  EXPECT_EQ(log.Count("state err"), 0);
  IPlayMode& story = Modes().GetNewStoryLine(kLevel);
  story.OnSelectCardBegin();
  EXPECT_EQ(log.Count("state err"), 1);
  EXPECT_EQ(story.GetState(), PlayModeState::SelectCard);
}

TEST(PlayModeTest, TheDetailScreenChecksStateEntriesAndStamina) {
  constexpr int64_t kElite = 3110002004;  // three entries a day
  const struct {
    int64_t level;
    bool isShown;
    int fought, stamina;
    ActionResult expected;
  } cases[] = {{kLevel, false, 0, 0, playmodeStateCondFail}, {kLevel, true, 99, 6, succ},
               {kLevel, true, 0, 5, staminaCondFail},        {kElite, true, 2, 6, succ},
               {kElite, true, 3, 0, battleCountFail},        {404, true, 0, 60, undefinedException}};
  SampleBattle battle;
  for (const auto& [level, isShown, fought, stamina, expected] : cases) {
    if (auto* record = CurrentUser().GetProgress().GetLevelByID(level)) record->SetBattleCount(fought);
    CurrentPlayer().SetStamina(stamina);
    IPlayMode& mode = Modes().GetNewStoryLine(level);
    if (isShown) mode.OnShowDetailBegin();
    EXPECT_EQ(mode.IsAble2SelectCard(), expected) << level << " fought " << fought << " stamina " << stamina;
  }
}

TEST(PlayModeTest, TheFightButtonNeedsAServantAndAWeapon) {
  SampleBattle battle;
  UseTables({{"Instance", "ID,instance_restrict\n1,0\n2,77"}});
  Unlock(1002, 2201, false);
  const std::tuple<int64_t, Ids, ActionResult> cases[] = {
      {1, {}, svSelectCondFail}, {2, {}, wpSelectCondFail}, {1, {1002}, wpSelectCondFail}, {1, {1002, 1001}, succ}};
  for (const auto& [level, team, expected] : cases)
    EXPECT_EQ(battle.Choose(Modes().GetNewStoryLine(level), team).IsAble2BeginGame(), expected);
  EXPECT_EQ(Modes().GetNewStoryLine(1).IsAble2BeginGame(), playmodeStateCondFail);
}

TEST(PlayModeTest, ABattleCountsForTheDayOnWhichItBegan) {
  SampleBattle battle;
  constexpr int kServerZone = -5;  // there it is still the day before
  CurrentPlayer().SetTimeZone(kServerZone);
  BasicPlayMode& mode = Modes().GetNewStoryLine(kLevel);
  const engine::DateTime now = GUtilTime::serverTimeFormat().AddSeconds(kServerZone * 3600);
  const int64_t midnight = GUtilTime::toUtcTimestamp() - (now.Hour() * 60 + now.Minute()) * 60 - now.Second();
  mode.SetStartBattleTime(midnight + 1);
  EXPECT_TRUE(mode.IsSameDay());
  mode.SetStartBattleTime(midnight - 2);
  EXPECT_FALSE(mode.IsSameDay());
}

TEST(PlayModeTest, TheExpeditionOpensWhenABattleRaisesThePlayerToItsLevel) {
  TestSession session;
  UseTables({{"Constant", "ID,value3\nCORE_INSTANCE_MIN_LEVEL,10"}});
  Data::NetIO::ProtocolConstant::Instance().URL_BASE_NEW_PROTOCOL = session.server.Url("/");
  for (const char* path : {"/level/count", "/csc/progress"}) session.server.Answer(path, {.body = "ok"});
  for (const auto& [before, after] : {std::pair(8, 9), {9, 10}, {10, 11}}) {
    BasicPlayMode::HandleOpenCondition(before, after);
    session.Arrive();  // the notice, and then the progress
    session.Arrive();
  }
  std::vector<std::string> paths;
  for (const auto& request : session.server.Requests()) paths.push_back(request.path);
  EXPECT_THAT(paths, ElementsAre("/level/count", "/csc/progress"));
}

TEST(TeamTest, ChoosingFillsTheSlotsFromTheFrontAndEmptiesTheRest) {
  SampleBattle battle;
  IPlayMode& mode = Modes().GetNewStoryLine(kLevel);
  EXPECT_EQ(mode.SelectCards(Ids{0, 1001, 0, 1002, 1003}, Ids{0, 0, 0, 9}), (Selection{0, 2001, 0, 2201}));
  EXPECT_EQ(mode.GetSelectedSvCardIDArrCompactStr(), "1001|1002");
  EXPECT_EQ(mode.SelectCards(Ids{1002}, Ids{0, 0, 0, 9}), (Selection{2201}));
  EXPECT_EQ(mode.GetSelectedSvBelongToRoleArr(), Selection{});
}

TEST(TeamTest, OnlyAnUnlockedWeaponOfTheServantCanBeSwitchedTo) {
  SampleBattle battle;
  IPlayMode& mode = battle.ChooseStory();
  Unlock(1001, 2102, false);
  for (const auto& [slot, weapon] : {std::pair(0, 2102), {0, 2201}, {1, 2001}, {4, 2001}, {-1, 2001}})
    mode.SwitchWeapon(slot, weapon);
  EXPECT_EQ(mode.GetSelectedWpCardIDArr(), (Selection{2001}));
  Unlock(1001, 2102, true);
  mode.SwitchWeapon(0, 2102);
  EXPECT_EQ(mode.GetSelectedWpCardIDArr(), (Selection{2102}));
  EXPECT_EQ(mode.SelectCards(Ids{1002, 1001}, {}), (Selection{2201, 2102})) << "another servant changes no weapon";
}

TEST(TeamTest, AStoredTeamComesBackWholeOrNotAtAll) {
  SampleBattle battle;
  BasicPlayMode& mode = battle.Choose(Modes().GetNewStoryLine(kLevel), {1002, 1001});
  mode.SwitchWeapon(1, 2102);
  mode.CacheSave();
  EXPECT_EQ(Modes().GetNewStoryLine(kLevel).GetSelectedWpCardIDArr(), (Selection{2201, 2102}));
  EXPECT_EQ(Modes().GetNewDaily(50301).GetSelectedSvCardIDArr(), Selection{}) << "each kind has its own";

  Unlock(1001, 2102, false);
  EXPECT_EQ(Modes().GetNewStoryLine(kLevel).GetSelectedWpCardIDArr(), (Selection{2201, 2001}));
  CurrentUser().GetServantInfo().GetObservableServantsByID(1002)->SetIsExist(false);
  EXPECT_EQ(Modes().GetNewStoryLine(kLevel).GetSelectedSvCardIDArr(), Selection{});
}

TEST(TeamTest, WhoJoinsPrescribedServantsChangesOnlyTheWeaponsOfTheStoredTeam) {
  SampleBattle battle;
  battle.Choose(Modes().GetNewStoryLine(kLevel), {1002, 1001}).CacheSave();
  BasicPlayMode& mode = battle.Choose(Modes().GetNewStoryLine(kPrescribed), {1001});
  mode.SwitchWeapon(0, 2102);
  mode.CacheSave();
  EXPECT_EQ(Modes().GetNewStoryLine(kLevel).GetSelectedSvCardIDArr(), (Selection{1002, 1001}));
  EXPECT_EQ(Modes().GetCurrPlayMode()->GetSelectedWpCardIDArr(), (Selection{2201, 2102}));
}

TEST(TeamTest, TheExpeditionRestoresAtMostOneMercenary) {
  SampleBattle battle;
  Hire(Level::BattlePlayerSettingManager::kHiredForExpedition, 1003, 77);
  const auto restored = [](const Ids& cards, const Ids& owners) {
    ManagerCache::saveData(static_cast<int>(ModeType::expediton), 0, cards, owners, {});
    return Modes().GetNewExpedition().GetSelectedWpCardIDArr();
  };
  EXPECT_EQ(restored({1001, 1003}, {0, 77}), (Selection{2001, 2003}));
  EXPECT_EQ(restored({1001, 1003}, {78, 77}), Selection{});
  EXPECT_EQ(restored({1001, 0, 0, 0, 1002}, {}), Selection{});
}

TEST(TeamTest, MercenariesFightOnlyInTheModesTheyWereHiredFor) {
  SampleBattle battle;
  Hire(Level::BattlePlayerSettingManager::kHiredForExpedition, 1001, 77);
  Hire(Level::BattlePlayerSettingManager::kHiredForActivity, 1001, 88);
  const SvUIInfo own{1001, 2001, 12, 2, 1};
  EXPECT_THAT(Fighters<StoryLineMode>(kLevel, {0, 1001}), ElementsAre(own));
  EXPECT_THAT(Fighters<ExpeditionMode>(0, {1001}, {77}), ElementsAre(SvUIInfo{1001, 2001, 30, 0, 0, 77}));
  EXPECT_THAT(Fighters<Rule1ActivityPlayMode>(0, {1001}, {88}), ElementsAre(SvUIInfo{1001, 2001, 30, 0, 0, 88}));
  EXPECT_THAT(Fighters<Rule1ActivityPlayMode>(0, {1001}), ElementsAre(own));
}

TEST(TeamTest, PrescribedServantsComeFirstAndTheTeamStaysAtFour) {
  SampleBattle battle;
  UseTables({{"Instance", "ID,instance_restrict\n2,77"},
             {"Challenge",
              "ID,servant_id1,servant_id2,servant_id4,servant_weapon_id1,servant_weapon_id2,servant_weapon_id4,"
              "servant_level,servant_rank,servant_star\n77,11,12,14,21,22,24,40,3,2"}});
  engine::TestLog log;
  EXPECT_THAT(Fighters<StoryLineMode>(2, {1001, 1002}),
              ElementsAre(SvUIInfo{11, 21, 40, 3, 2}, SvUIInfo{12, 22, 40, 3, 2}, SvUIInfo{14, 24, 40, 3, 2},
                          SvUIInfo{1001, 2001, 12, 2, 1}));
  EXPECT_EQ(log.Count("受限数：3手选数：2"), 1);
}

}  // namespace
}  // namespace Tolvane::Mirel::Playmode
