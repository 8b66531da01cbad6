#include "tools/debug/battle/DebugBattle.h"

#include <gmock/gmock.h>

#include "assets/AssetsManager.h"
#include "battle/levels/PlayModeMngr.h"
#include "battle/units/DebugBattleCacheData.h"
#include "battle/units/hero/HeroEntity.h"
#include "core/GameApp.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/Toggle.h"
#include "features/chapters/detail/SelectLevelDetail.h"
#include "features/teams/selection/SelectCardsController.h"
#include "model/player/ProtocolConstant.h"
#include "support/Player.h"
#include "support/Road.h"
#include "support/TestLog.h"
#include "tools/debug/battle/AccountConfig.h"
#include "tools/debug/battle/DebugNormalMode.h"
#include "tools/leveleditor/tables/SelectLevelDataModel.h"

namespace Tolvane {
namespace {

using Mirel::Playmode::PlayModeDebugHooks;
using Mirel::Playmode::PlayModeMngr;
using Mirel::Playmode::PlayModeState;

constexpr int64_t kLevel = 3110002002;
constexpr const char *kLevelName = "Touch nothing.", *kEasyLevelName = "Three hundred of them.";
const PlayerSetup kScene{.scene = "DebugForBattle", .developer = true};

bool IsFighting() { return PlayModeMngr::CurrentMode()->GetState() == PlayModeState::CoreCombat; }
Ref<DebugBattle> Window() { return engine::FindFirst<DebugBattle>(); }

TEST(DebugBattle, FightsALevelWithASimulatedTeamAgainAndAgain) {
  Player player(kScene);
  engine::TestLog log;
  player.WaitFor("Choose your team");
  player.Tap("right/account");
  player.Tap("tester2");
  player.Tap("right/set");
  player.Tap("3010002Chapter 2: The Old Belfry");
  player.WaitFor("Choose your team");
  player.Tap("right/level");
  player.Tap(kLevelName);
  Road::PickTeam(player);

  player.Tap("right/fight");
  player.WaitUntil(&IsFighting, "the fight", 30);
  EXPECT_EQ(log.Count("roleparam=7000002|12,"), 1) << "the chosen account";
  EXPECT_EQ(log.Count("servantparam1=1001|12|2|2|37|2|1|1|1|2|0|12,"), 1) << "the simulated team";
  Road::Quit(player);

  // It comes back to its level and team. Another one is won.
  player.WaitFor("Choose your team", 30);
  EXPECT_EQ(Window()->levelDetailPL->Value(), kLevelName);
  player.Tap("right/level");
  player.Tap(kEasyLevelName);
  player.Tap("right/fight");
  player.WaitUntil(&IsFighting, "the next fight", 30);
  EXPECT_EQ(log.Count("roleparam=7000002|12,"), 2);
  Road::Fight(player);
  EXPECT_GT(GameApp::curFrame(), 0) << "the charges of the foes' attacks end";
  Road::LeaveResult(player);
  player.WaitFor("Choose your team", 30);
  EXPECT_EQ(log.Count("PushStoryLineProgress"), 0) << "nothing is reported";
}

TEST(DebugBattle, ALostLevelIsFoughtAgain) {
  Player player(kScene);
  player.WaitFor("Choose your team");
  Road::PickTeam(player);
  player.Tap("right/fight");
  player.WaitUntil(&IsFighting, "the fight", 30);
  HeroEntity::instance->ExecKillMe();
  Road::FightAgain(player);
}

TEST(DebugBattle, SwitchesHoldFromWindowToWindow) {
  Player player(kScene);
  player.Expect("这个功能暂时使用netrouter.xml");
  player.WaitFor("Choose your team");
  player.Tap("left/switches");
  player.Tap("Fast energy");
  player.Tap("Remote server");
  player.Tap("Log");
  player.Tap("close");
  EXPECT_TRUE(DebugBattleCacheData::Instance().isFastER);
  EXPECT_EQ(Window()->accPL->Value(), "remote");

  // What the level editor does to fight its level
  constexpr int64_t kNamesake = 3120005002;  // of the level before it
  PlayModeDebugHooks::Instance().isUseLocalInstJson = true;
  LevelDesign::SelectLevelDataModel::GetInstance().levelToFight = kNamesake;
  AssetsManager::LoadScene(DebugConstant::DebugBattleSceneName);
  player.Wait(1);
  player.WaitFor("Choose your team");
  EXPECT_TRUE(Window()->flagSwitches[0]->Value());
  EXPECT_TRUE(Window()->flagSwitches[1]->Value());
  EXPECT_TRUE(Window()->flagSwitches.back()->Value()) << "the log is still shown";
  EXPECT_EQ(Window()->levelDetailPL->Data().As<int64_t>(), kNamesake);
  EXPECT_EQ(LevelDesign::SelectLevelDataModel::GetInstance().currLevelDetailID(), kNamesake);
  EXPECT_EQ(Window()->accPL->Value(), "remote");
}

TEST(DebugBattle, TheRolesOfOneAccountAreToldApart) {
  Player player(kScene);
  player.WaitFor("Choose your team");
  std::vector<LevelDesign::AccountDataRow>& accounts = Window()->accConfig->accList;
  accounts.push_back(accounts.front());
  accounts.back().rid = "7000003";
  Window()->FillAccInfo();
  Window()->accPL->Choose(2);
  Window()->FillAccInfo();  // as on the way back from a battle
  EXPECT_EQ(Window()->accPL->Chosen(), 2);
}

TEST(DebugTools, PlayersHaveNone) {
  const Player player;
  EXPECT_FALSE(PlayModeDebugHooks::Instance().makeMode);
  EXPECT_FALSE(PlayModeMngr::GetInstance().GetNewDebugNormal());
  EXPECT_FALSE(engine::Services::Get<Mirel::View::Panel::LevelDetailDebugHooks>().OnUpdate);
  EXPECT_FALSE(engine::Services::Get<Mirel::View::Panel::TeamDebugHooks>().SetSelect);
}

TEST(DebugNormalMode, ANewLoginStopsTheOneThatStillWaits) {
  Player player(kScene);
  player.WaitFor("Choose your team");
  engine::TestLog log;
  Mirel::Playmode::DebugNormalMode& mode = *Window()->debugMode;
  std::string finished;
  for (const char* role : {"7000003", "7000004", "7000005"}) {
    mode.BindAccInfo(LevelDesign::AccountDataRow("tester", "x", 2, role, "1"));
    mode.StartDebugGameFromLogin([&, role] { finished += role; });
    if (role == std::string("7000004")) player.world.Steps(8);  // its role is signing in
  }
  player.Wait(3);
  EXPECT_EQ(finished, "7000005");
  EXPECT_EQ(Mirel::Data::NetIO::ProtocolConstant::Instance().RoleID, "7000005");
  EXPECT_EQ(log.Count("Login finished"), 1);
}

TEST(DebugNormalMode, ARenewalKeepsTheLevel) {
  Player player(kScene);
  player.WaitFor("Choose your team");
  Mirel::Playmode::DebugNormalMode& mode = *Window()->debugMode;
  mode.SetInstanceID(kLevel);
  mode.SelectCards(std::vector<int64_t>{1001}, std::vector<int64_t>{7});
  mode.Renew(0);
  EXPECT_EQ(mode.GetState(), PlayModeState::Empty);
  EXPECT_EQ(mode.GetInstanceID(), kLevel);
  EXPECT_EQ(mode.GetSelectedSvCardIDArr()[0], 0);
  EXPECT_EQ(mode.GetSelectedSvBelongToRoleArr()[0], 7);
}

}  // namespace
}  // namespace Tolvane
