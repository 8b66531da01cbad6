#include <gmock/gmock.h>

#include "battle/hud/PlayedBattle.h"
#include "features/guide/Stage.h"
#include "net/NetworkAlertUI.h"
#include "net/ProtocolManager.h"
#include "net/requests/MailRequests.h"
#include "support/SampleBattle.h"
#include "support/TestLessons.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/widgets/ColorLayer.h"

namespace Tolvane::Mirel::Guide {
namespace {

TEST(LessonsInBattleTest, ABattleThatIsQuitEndsItsLessonAndKeepsTheStage) {
  SampleBattle battle;
  const Ref<Content::Stage> stage = Content::Stage::GetExistedInstance();
  TestLessons::WriteRound("test", R"("execMode": "basedOnEvent", "triggerType": "respevent", "evtType": "onwin")");
  battle.Start();
  GuideLessonExecutor& lessons = TestLessons::Executor();
  std::vector<bool> results;
  lessons.LoadAndStartLesson("test", GuideLessonTree::RunningMode::storyPlayMode, -1, "7",
                             [&](bool success) { results.push_back(success); });
  battle.Wait(40);
  EXPECT_TRUE(lessons.isRunning()) << "the battle may still be won";
  battle.mode().OnCombatExit();
  ASSERT_TRUE(battle.ReachLobby());
  battle.Wait(1);  // in which the curtain closes
  EXPECT_FALSE(lessons.isRunning());
  EXPECT_THAT(results, testing::ElementsAre(false));
  EXPECT_TRUE(stage);
  EXPECT_EQ(stage->Owner()->Path(), "UI Root (3D)/myStage0");
}

// It does not go on until all that is pending has been answered, and its foes strike on.
TEST(LessonsInBattleTest, ARequestThatHoldsALessonUpCanBeSentAgain) {
  for (const auto lose : {&SampleBattle::TimeOut, &SampleBattle::Hold}) {
    SampleBattle battle;
    TestLessons::WriteRound("test", R"("triggerType": "battleui_pausebutton", "evtType": "onclick")");
    battle.Start();
    const auto letters = std::make_shared<Data::NetIO::MailFatchAll>();
    (battle.*lose)(letters->code);
    Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(letters);
    battle.Wait(5);
    EXPECT_FALSE(NetworkAlertUI::CheckIsBlockIngUser());
    TestLessons::Executor().StartGuideTaskLesson("test");
    ASSERT_TRUE(battle.StepUntil(&NetworkAlertUI::CheckIsBlockIngUser, 40));
    EXPECT_FALSE(TestLessons::Executor().IsTriggerReady());
    NetworkAlertUI::GetBox()->OnClickResendMsg();
    battle.Wait(1);
    EXPECT_TRUE(TestLessons::Executor().IsTriggerReady());
  }
}

TEST(LessonsInBattleTest, NoneWaitsForABattleThatDoesNotStart) {
  SampleBattle battle;
  battle.ChooseStory();
  TestLessons::WriteRound("test", R"("execMode": "basedOnEvent", "triggerType": "respevent", "evtType": "onbegin")");
  GuideLessonExecutor& lessons = TestLessons::Executor();
  lessons.StartGuideTaskLesson("test");
  battle.Wait(1);
  EXPECT_TRUE(lessons.isRunning());
  battle.Wait(40);
  EXPECT_FALSE(lessons.isRunning()) << "the team screen's buttons are dead as long as it runs";
}

// What a lesson takes, and never gives back since it fails.
TEST(LessonsInBattleTest, ABattleGoesOnAfterALessonThatBreaksOff) {
  Player player;
  player.EnterLobby();
  Played::StartBattle(player);
  player.Expect("");  // every fault is told
  TestLessons::WriteRound("test", R"("execMode": "onlyCMDList",
                                     "b4cmdList": {"actions": [{"type": "BattlePause"}, {"type": "BattlePause"},
                                       {"type": "PauseBarHide"}, {"type": "EnergyLock"},
                                       {"type": "OpenReducePower", "rate": 0},
                                       {"type": "SetSkillIcon", "settingStr": "1,3"}]},
                                     "a4cmdList": {"actions": [{"type": "Fail"}]})");
  TestLessons::Executor().StartGuideTaskLesson("test");
  player.Wait(0.5f);
  EXPECT_TRUE(PausePool::SkillPaused() && BattleUI::Screen()->isHide());
  player.WaitUntil([] { return !TestLessons::Executor().isRunning(); }, "the end of the lesson");
  player.Wait(0.5f);
  EXPECT_FALSE(PausePool::SkillPaused() || BattleUI::Screen()->isHide());
  EXPECT_EQ(Played::Gauges().guildAllPowerRate, 1);
  EXPECT_TRUE(player.Tap("UIBattleTime/pause"));
}

TEST(LessonsInBattleTest, OneThatBreaksOffAnotherFindsTheBattleAsItWas) {
  Player player;
  player.EnterLobby();
  Played::StartBattle(player);
  player.Expect("已经做了强制结束");
  for (const std::string task : {"BattlePause", "BattleUIHide"}) {
    TestLessons::WriteRound("test",
                            R"("execMode": "basedOnEvent", "triggerType": "respevent", "evtType": "onwin",
                               "a4cmdList": {"actions": [{"type": "DelayTime", "delaytime": 6}]},
                               "b4cmdList": {"actions": [{"type": ")" +
                                task + R"("}]})");
    TestLessons::Executor().StartGuideTaskLesson("test");
    player.Wait(1);
  }
  EXPECT_TRUE(BattleUI::Screen()->isHide());
  EXPECT_FALSE(PausePool::SkillPaused());
  Played::ReachBoss(player);
  player.Wait(5);  // his entrance shows the controls again, too
  Played::Win(player);
  player.WaitFor("Tap to go on");
  player.WaitUntil([] { return !TestLessons::Executor().isRunning(); }, "the end of the lesson");
  player.Wait(1);
  EXPECT_TRUE(BattleUI::Screen()->isHide()) << "the controls would lie over the result";
}

TEST(LessonsInBattleTest, TheResultOfABattleIsNotHeldByALessonAboutIt) {
  Player player;
  player.EnterLobby();
  Played::StartBattle(player);
  player.Expect("nothing can bring oncombatfield");
  TestLessons::WriteRound("test", R"("execMode": "basedOnEvent", "triggerType": "respevent",
                                     "evtType": "oncombatfield", "triggerTypeKey": 9999)");
  TestLessons::Executor().StartGuideTaskLesson("test");
  Played::Win(player);
  player.Wait(3);
  player.Tap("Tap to go on");
  player.Tap("Continue");
  Played::AwaitLobby(player);
}

TEST(LessonsInBattleTest, ASkillIsAimedAsTheLessonAsks) {
  Player player;
  player.EnterLobby();
  Played::StartBattle(player);
  Played::MeetEnemies(player);
  Played::FillPower(Played::kFox);
  TestLessons::WriteRound("test", R"("triggerType": "battleui_skillslots", "triggerTypeKey": 0,
                                     "evtType": "ondragfinish",
                                     "b4cmdList": {"actions": [
                                       {"type": "FocusTrigger", "style": "DragHand", "tip": "Aim!"}]},
                                     "a4cmdList": {"actions": [{"type": "EndLesson"}]})");
  TestLessons::Executor().StartGuideTaskLesson("test");
  EXPECT_TRUE(player.WaitFor("Aim!"));
  player.Drag("btnSkill_0", {-80, 60});
  player.WaitUntil([] { return !TestLessons::Executor().isRunning(); }, "the end of the lesson");
}

TEST(LessonsInBattleTest, APlayerWhomTheNarratorLeavesFreeCanPause) {
  Player player;
  player.EnterLobby();
  Played::StartBattle(player);
  TestLessons::WriteRound("test", R"("execMode": "onlyCMDList", "triggerType": "Empty",
                                     "b4cmdList": {"actions": [{"type": "A_begin"},
                                       {"type": "A_speak", "icon": "Pip", "wordStr": "Run!",
                                        "delaytime": 9, "isOperate": true},
                                       {"type": "A_end"}, {"type": "EndLesson"}]})");
  TestLessons::Executor().StartGuideTaskLesson("test");
  player.Wait(0.5f);
  player.Tap("UIBattleTime/pause");
  EXPECT_TRUE(PausePool::AllPaused());
}

TEST(LessonsInBattleTest, AFilmCanBeSkippedAndAColourFillsTheScreen) {
  Player player;
  player.EnterLobby();
  Played::StartBattle(player);
  TestLessons::WriteRound("test", R"("execMode": "onlyCMDList",
                                     "b4cmdList": {"actions": [
                                       {"type": "PlayVideo", "Name": "opening", "mode": "CancelOnInput"},
                                       {"type": "FillColor", "from": "255,0,0,255"},
                                       {"type": "DelayTime", "delaytime": 1}, {"type": "EndLesson"}]})");
  TestLessons::Executor().StartGuideTaskLesson("test");
  player.Tap("Skip");
  const auto isRed = [] {
    const Ref<ColorLayer> layer = ColorLayer::GetInstance();
    return layer && layer->texture->Enabled() && layer->texture->Tint() == Color{1, 0, 0, 1};
  };
  player.WaitUntil(isRed, "the colour", 1);
  player.WaitUntil([] { return !TestLessons::Executor().isRunning(); }, "the end of the lesson");
  EXPECT_FALSE(isRed());
}

}  // namespace
}  // namespace Tolvane::Mirel::Guide
