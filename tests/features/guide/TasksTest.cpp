// What lessons do, as their files say it.
#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>

#include "battle/hud/PlayedBattle.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvLessonTrigger.h"
#include "core/GuideEvents.h"
#include "engine/files/Settings.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "features/gacha/PickStars.h"
#include "features/guide/GuideLessonProgressMoniter.h"
#include "features/guide/GuideScenePanel.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/conversation/ConversationTextUI.h"
#include "features/guide/conversation/IntroLayers.h"
#include "features/guide/lesson/GuideRound.h"
#include "features/guide/stage/FocusLayer.h"
#include "features/guide/stage/LogLayer.h"
#include "features/guide/tasks/GuideTasks.h"
#include "features/lobby/MainScenePanel.h"
#include "features/lobby/MainUIRoot.h"
#include "features/login/LoginFormal.h"
#include "features/media/UIStoreScore.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Quest.h"
#include "model/progress/Story.h"
#include "proto/achievemod.pb.h"
#include "support/OnScreen.h"
#include "support/Stagehand.h"
#include "support/TestLessons.h"
#include "support/TestLog.h"
#include "support/TestMessage.h"
#include "support/TestRefusal.h"
#include "ui/framework/MngrAntMethod.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/GetAwardsPanel.h"

namespace Tolvane::Mirel::Guide {
namespace {

using Content::Stage;
using View::Panel::GetAwardsPanel;
using View::UIFrame::StateOf, View::UIFrame::UISceneID, View::UIFrame::UISceneManager;
using enum GuideLessonTree::RunningMode;

GuideLessonExecutor& Executor() { return GuideLessonExecutor::GetInstance(); }

// Every kind of task, in an order that makes sense. Without a battle, those of the battle only say so.
constexpr const char* kAllTasks[] = {
    R"({"type": "DebugText", "debugInfo": "the first"})",
    R"({"type": "A_begin"})",
    R"({"type": "A_speak", "icon": "Pip", "wordStr": "Long ago.", "delaytime": 0.2})",
    R"({"type": "A_end"})",
    R"({"type": "B_begin", "x": 10.5})",
    R"({"type": "B_speak", "wordStr": "The First Flame", "col": "#FFC24B", "pivot": 3, "align": "Center"})",
    R"({"type": "B_showPic", "picName": "Belfry"})",
    R"({"type": "B_hidePic"})",
    R"({"type": "B_end"})",
    R"({"type": "C_Begin", "bgPicStr": ""})",
    R"({"type": "C_changeBG", "picName": "Gate"})",
    R"({"type": "C_roleIn"})",
    R"({"type": "C_roleSpeak", "roleIdx": 0, "wordStr": "Well met, [%rolename%]!", "faceStr": "02"})",
    R"({"type": "C_speakAside", "wordStr": "A bell rings."})",
    R"({"type": "C_showPic", "picName": "Belfry", "yOffset": 20})",
    R"({"type": "C_hidePic"})",
    R"({"type": "C_roleOut"})",
    R"({"type": "DelayTime", "delaytime": 1})",
    R"({"type": "B_changeBG", "picName": "Isle"})",
    R"({"type": "C_end"})",
    R"({"type": "D_Begin", "x": 10, "y": 20})",
    R"({"type": "D_move", "x": 30})",
    R"({"type": "D_speak", "wordStr": "Can you hear me?"})",
    R"({"type": "D_showPic", "picName": "Belfry", "delay": 0.5})",
    R"({"type": "D_hidePic"})",
    R"({"type": "D_end"})",
    R"({"type": "T_begin"})",
    R"({"type": "T_showWord", "word": "Here"})",
    R"({"type": "T_showLine", "endPointOffset": [100, 0]})",
    R"({"type": "T_showMask", "maskExpectedSize": [100, 100]})",
    R"({"type": "T_showPic", "picName": "Belfry"})",
    R"({"type": "T_hidePic"})",
    R"({"type": "T_showPicText", "style": "Arrow", "word": "Here", "side": "Right", "arrowStyle": "TopLeft", "arrowCloseStyle": "NoClose"})",
    R"({"type": "T_hidePicText"})",
    R"({"type": "T_hideAll"})",
    R"({"type": "T_end"})",
    R"({"type": "FocusTrigger", "tip": "Tap here.", "style": "ClickFocus"})",
    R"({"type": "CreateMobBtnTrigger", "mobNameStr": "Slime"})",
    R"({"type": "CreateMobTap", "mobNameStr": "Slime"})",
    R"({"type": "SetSkillIcon", "settingStr": "1,0,2"})",
    R"({"type": "BattlePause"})",
    R"({"type": "BattleResume"})",
    R"({"type": "BattleUIHide"})",
    R"({"type": "BattleUIShow"})",
    R"({"type": "PauseBarHide"})",
    R"({"type": "PauseBarShow"})",
    R"({"type": "EnergyLock"})",
    R"({"type": "EnergyUnlock"})",
    R"({"type": "EnergyFill2Full", "servantID": 1})",
    R"({"type": "OpenNoCrit"})",
    R"({"type": "CloseNoCrit"})",
    R"({"type": "OpenReducePower", "rate": 0.5})",
    R"({"type": "CloseReducePower"})",
    R"({"type": "OpenReduceSharp", "rate": 0.5, "servantID": 1})",
    R"({"type": "CloseReduceSharp"})",
    R"({"type": "ReachMaxSharp", "servantID": 1})",
    R"({"type": "SwapWeapon", "slotIdx": 1})",
    R"({"type": "PlaceClickHint4WeaponBtn", "slotIdx": 1})",
    R"({"type": "WeaponChangeHelp", "isOpen": true})",
    R"({"type": "ConfigBattlePrepareInfo", "isIgnoreEmptySlotWarning": true})",
    R"({"type": "PlayBGM"})",
    R"({"type": "StopBGM", "isStopGuideBGM": true})",
    R"({"type": "PlaySndEff", "ID": "99120100652"})",
    R"({"type": "PlayVideo", "Name": "../film"})",
    R"({"type": "ScreenShakeStart"})",
    R"({"type": "ScreenShakeStop"})",
    R"({"type": "FillColor", "isChange": true, "time": 0.2, "layerType": "C"})",
    R"({"type": "HideColor"})",
    R"({"type": "ShowScreenMask", "isTransparent": true})",
    R"({"type": "MoveMainScene"})",
    R"({"type": "LockDragMainScene"})",
    R"({"type": "TryDisableUITriggerDragScrollView"})",
    R"({"type": "TryEnableUITriggerDragScrollView"})",
    R"({"type": "OpenStoreScore"})",
    R"({"type": "SendMsg2SpecialMail"})",
    R"({"type": "PreloadingScreenToggle", "isAllowPrelaodingUnload": true})",
    R"({"type": "FinishRelatedStory"})",
    R"({"type": "NextRound"})",
    R"({"type": "ReturnMainScene"})",
    R"({"type": "DebugText", "debugInfo": "the last"})",
    R"({"type": "EndLesson"})",
};

TEST(LessonTasksTest, EveryKindRunsFromAFile) {
  Player player;
  player.EnterLobby();
  const engine::TestLog log;
  engine::Settings::SetInt(UIStoreScore::USER_STORE_SCORE, UIStoreScore::kHigh);
  std::string tasks;
  for (const char* task : kAllTasks) tasks += (tasks.empty() ? "" : ", ") + std::string(task);
  TestLessons::WriteRound("test", R"("execMode": "onlyCMDList", "b4cmdList": {"actions": [)" + tasks + "]}");
  for (const char* fault : {"点击怪物指令", "SetSkillIcon", "EnergyLock", "EnergyUnlock", "EnergyFill2Full", "no hero",
                            "No cache", "swapWeapon", "click Weapon", "音频ID", "a film without a name", "trigger",
                            "找不到关联剧情", "无法找到关联剧情", "没有collider", "by role 0", "Cache critical"})
    player.Expect(fault);
  std::optional<bool> success;
  Executor().LoadAndStartLesson("test", guideTaskMode, -1, "", [&](bool result) { success = result; });
  player.WaitUntil([&] { return success.has_value(); }, "the end of the lesson", 60);
  EXPECT_TRUE(success.value_or(false));
  EXPECT_EQ(log.Count("the last"), 1);
  EXPECT_EQ(Stage::GetExistedInstance()->bgIntroManager->textUI->topWordLabel->Pivot(), engine::Side::Left);

  for (const engine::Type* type : engine::TypeRegistry::Instance().All()) {
    const std::string_view name = type->Name();
    const std::unique_ptr<engine::Object> object = name.starts_with("Tolvane.Mirel.Guide.") ? type->Make() : nullptr;
    const std::string known = fmt::format("\"{}\"", name.substr(name.rfind('.') + 1));
    if (!dynamic_cast<GuideTask*>(object.get()) || dynamic_cast<GuideTaskList*>(object.get())) continue;
    if (dynamic_cast<GuideRound*>(object.get()) || name.find("GuideLessonTree.") != name.npos) continue;
    if (known == "\"SentenceTask\"") continue;
    EXPECT_TRUE(std::ranges::any_of(kAllTasks, [&](std::string_view task) { return task.find(known) != task.npos; }))
        << known;
  }
}

TEST(LessonTasksTest, ASummaryTellsHowALineBegins) {
  const auto summary = [](const char* type, const char* words, bool isMapped = false) {
    const std::unique_ptr<engine::Object> object = engine::TypeRegistry::Instance().Find(type)->Make();
    SentenceTask& task = dynamic_cast<SentenceTask&>(*object);
    task.wordStr = words;
    task.enableSentenceMapping = isMapped;
    return task.Info();
  };
  EXPECT_EQ(summary("A_speak", "Long ago there was a lantern."), "A_speak:Long ago t");
  EXPECT_EQ(summary("C_roleSpeak", "Well met, Keeper!"), "C_rS:Well m");
  EXPECT_EQ(summary("C_speakAside", "A bell rings."), "C_sA:A bell");
  EXPECT_EQ(summary("C_speakAside", ""), "C_speakAside");
  EXPECT_EQ(summary("C_roleSpeak", "Well met, Keeper!", true), "C_roleSpeak") << "the lesson lacks that sentence";
}

void Report(const std::map<int64_t, int>& jobs) {  // as the server does
  achievemod::Result reply;
  for (const auto& [id, status] : jobs) {
    achievemod::Job& job = *reply.add_jobs();
    job.set_id(id);
    job.set_status(status);
  }
  CurrentUser().GetQuest().ChangeQuest(reply);
}

Stage& TheStage() { return *Stage::GetExistedInstance(); }

bool Speaks(std::string_view words) {
  const Ref<Stage> stage = Stage::GetExistedInstance();
  return stage && stage->conversationMngr->GetIsRunning() &&
         stage->conversationMngr->textUI->wordBoxLabel->Text().starts_with(words);
}

class ShippedLessonsTest : public testing::Test {
 protected:
  explicit ShippedLessonsTest(bool isGreeted = false) : player({.hasLessons = isGreeted}) {
    player.EnterLobby();
    GuideLessonProgressMoniter::isSkipAllGuide() = false;
  }

  void TapAnywhere() {
    const Vec2 middle = {667, 375};
    player.FingerDown(middle);
    player.FingerUp(middle);
    player.Wait(0.4f);
  }
  // Each line takes two taps: one completes it, one goes on.
  void TapUntil(const std::function<bool()>& condition, std::string_view what) {
    for (int taps = 0; taps < 60 && !condition(); ++taps) TapAnywhere();
    EXPECT_TRUE(condition()) << what;
  }
  // Plays a lesson that leads the player from button to button, to its last round.
  void FollowLesson(const std::vector<std::string>& buttons, const std::string& lastRound) {
    std::string nodes;
    int id = 1;
    for (const std::string& button : buttons) {
      nodes += fmt::format(R"({{"id": {}, "type": "GuideRoundNode", "out": [{}],
                               "round": {{"type": "GuideRound", "triggerType": "{}"}}}}, )",
                           id, id + 1, button);
      ++id;
    }
    TestLessons::Write("test", fmt::format(R"({}{{"id": {}, "type": "GuideRoundNode",
                                                 "round": {{"type": "GuideRound", {}}}}})",
                                           nodes, id, lastRound));
    Executor().StartGuideTaskLesson("test");
    for (const std::string& button : buttons) {
      player.WaitUntil([] { return Executor().IsTriggerReady(); }, button);
      player.Wait(0.5f);
      player.Tap(GuideRound::GetCurrTriggerObj());
    }
  }
  void WaitForWords(std::string_view words) {
    player.WaitUntil([&] { return Speaks(words); }, words);
  }

  Player player;
};

class GreetingTest : public ShippedLessonsTest {
 protected:
  GreetingTest() : ShippedLessonsTest(true) {}
};

TEST_F(GreetingTest, LeadsToTheMap) {
  const Ref<ButtonEx> adventure = View::Panel::MainScenePanel::current->MainStoryBtn;
  WaitForWords("There you are!");
  TapAnywhere();
  EXPECT_TRUE(Speaks("There you are!")) << "the first tap completes the text";
  TapUntil([] { return TheStage().focusLayer->dynamicMask->ActiveSelf(); }, "the focus");
  player.Wait(0.5f);
  TapAnywhere();
  EXPECT_TRUE(Executor().isRunning()) << "only one button answers";
  player.Tap(adventure->Owner());
  player.WaitUntil([] { return !Executor().isRunning(); }, "the end of the greeting");
  player.WaitUntil([] { return UISceneManager::getInstance().CheckSceneIsShow(UISceneID::LEVEL_SCENE); }, "the map");
  EXPECT_FALSE(TheStage().focusLayer->dynamicMask->ActiveSelf());
}

// Neither at once nor at the next start.
TEST(SkippedTutorialTest, NobodyGreetsThePlayer) {
  const std::string folder = testing::TempDir() + "skipped-" + std::to_string(getpid());
  for (const bool isFirst : {true, false}) {
    Player player({.persistent = folder, .hasLessons = true});
    player.SignIn();
    if (isFirst) player.Tap("Skip tutorial");
    player.Tap("Enter the isles");
    player.ArriveInLobby();
    player.Wait(5);
    EXPECT_FALSE(Executor().isRunning()) << isFirst;
  }
  std::filesystem::remove_all(folder);
}

TEST(SkippedTutorialTest, TheBoxStillSaysSoAfterSigningOut) {
  Player player({.hasLessons = true});
  player.SignIn();
  player.Tap("Skip tutorial");
  player.Tap("Enter the isles");
  player.ArriveInLobby();
  player.Tap("options");
  player.Tap("Account");
  player.Tap("signOut");
  player.Tap("btnYes");
  player.WaitFor("gameNotice");
  EXPECT_TRUE(View::Panel::LoginFormal::GetInstance()->CreateRoleSkipGuildCheckBox->Value());
}

TEST(UnfinishedTutorialTest, ThePlayerIsGreetedAgainAtTheNextStart) {
  const std::string folder = testing::TempDir() + "unfinished-" + std::to_string(getpid());
  for (const bool isFirst : {true, false}) {
    Player player({.persistent = folder, .hasLessons = true});
    player.EnterLobby();
    player.WaitUntil([] { return Speaks("There you are!"); }, isFirst ? "the greeting" : "the greeting again");
  }
  std::filesystem::remove_all(folder);
}

TEST_F(ShippedLessonsTest, ThePlayerMayLeaveTheGame) {
  TestLessons::Await("root_main_phone");
  player.Back();
  player.Tap("QuitPanel/window/page/quit");
  player.Tap("QuitPanel/window/question/no");
  player.Tap("QuitPanel/window/close");
  EXPECT_FALSE(player.Sees("QuitPanel"));
  EXPECT_TRUE(Executor().isRunning());
}

TEST_F(ShippedLessonsTest, TheNarratorReturnsWhenThePlayerStays) {
  player.Tap("Quests");
  Executor().StartGuideTaskLesson("00906");
  WaitForWords("Every island");
  player.Back();
  player.Tap("QuitPanel/window/close");
  TapUntil([] { return !Executor().isRunning(); }, "the end of the lesson");
}

TEST_F(ShippedLessonsTest, ARewardIsTakenWhenTheLessonWaitsForIt) {
  GetAwardsPanel::ShowStamina();
  player.WaitFor("Collect");
  TestLessons::Await("lootpanel_close");
  player.WaitUntil([] { return Executor().IsTriggerReady(); }, "the lesson's button");
  player.Wait(0.5f);
  player.Tap("Collect");
  player.WaitUntil([] { return !Executor().isRunning(); }, "the end of the lesson");
  EXPECT_FALSE(player.Sees("Collect"));
}

// The bar's back button also goes by the names of those that the screens once had. The tower's has the number of the
// one to the draws, which is hidden then.
TEST_F(ShippedLessonsTest, OneLeadsToScreensAndBackAgain) {
  GuideLessonProgressMoniter::isSkipAllGuide() = true;  // the main screen would greet him
  FollowLesson({"root_vireen", "servant_list_return", "root_task", "status_return", "root_drone", "drone_daily3"},
               R"("execMode": "onlyCMDList")");
  player.WaitUntil([] { return !Executor().isRunning(); }, "the end of the lesson");
}

TEST_F(ShippedLessonsTest, TheTutorialsDrawWaitsUntilThePlayerPicksHisStar) {
  constexpr int kQuest = 8021;
  Report({{kQuest, -1}});
  const auto rows = GameTables().GetLessonTriggerAll();  // the forced ones, and the greeting
  auto& draw = const_cast<TypeCsvLessonTrigger&>(*rows.back());
  draw.recID = const_cast<TypeCsvLessonTrigger*>(rows[2])->nextID = DataModel::LessonTrigger::GuideDraw_MainRecID;
  draw.quest1 = kQuest;
  GuideLessonProgressRecorder::GetInstance().BuildProgressFromQuest();
  FollowLesson({"root_draw", "draw_gold_selected", "draw_gold"},
               R"("execMode": "basedOnEvent", "triggerType": "respevent", "evtType": "onguidedrawfinish")");
  player.Wait(40);
  EXPECT_TRUE(Executor().isRunning()) << "his pick would be an ordinary draw";
  PickStars(player, 1);
  player.WaitUntil([] { return !Executor().isRunning(); }, "the draw");
}

// Each of these comes by itself.
TEST_F(ShippedLessonsTest, WhateverLiesOverTheFocusedButtonIsAnswered) {
  TestLessons::WriteRound("test", R"("triggerType": "root_main_phone",
                                     "b4cmdList": {"actions": [{"type": "FocusTrigger", "tip": "Tap here."}]},
                                     "a4cmdList": {"actions": [{"type": "EndLesson"}]})");
  const struct {
    const char* answer;
    std::function<void()> show;
  } cases[] = {{"Collect", [] { GetAwardsPanel::ShowStamina(); }},
               {"btnYes", [] { ScreenTools::Alert("Wait", "The battle was not settled."); }},
               {"ConfirmPanel/box/yes", [] { ScreenTools::Ask("Wait", "Is anybody there?", {}); }},
               {"Splendid", [] { MainUIRoot::showLevelUp(4, 5, 20, 80); }}};
  const auto isFocused = [this] { return player.Sees("Tap here."); };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.answer);
    Executor().StartGuideTaskLesson("test");
    player.WaitUntil(isFocused, "the focus");
    each.show();
    player.WaitFor(each.answer);
    player.Tap(each.answer);
    player.WaitUntil(isFocused, "the focus again");
    player.Tap("Menu");
    player.WaitUntil([] { return !Executor().isRunning(); }, "the end of the lesson");
    player.Back();
  }
}

void OpenMainScreen() {
  Framework::Event::EventEngine::FireEvent_UIGuide(Event::GuideUIEvent(Event::UIEvtType::EnterMainScene, ""));
}

TEST_F(ShippedLessonsTest, ARewardPassesTheLessonThatAwaitsIt) {
  TestLessons::WriteRound("00101", R"("triggerType": "lootpanel_close",
                                      "a4cmdList": {"actions": [{"type": "EndLesson"}]})");
  OpenMainScreen();
  player.WaitUntil([] { return Executor().isRunning(); }, "the greeting");
  GetAwardsPanel::ShowStamina();
  player.Tap("Collect");
  player.WaitUntil([] { return !Executor().isRunning(); }, "the end of the greeting");
  player.Wait(1);
  EXPECT_FALSE(Executor().isRunning());
  EXPECT_EQ(MngrAntMethod::instance()->GetCurrPlayListLen(), 0);
}

TEST_F(ShippedLessonsTest, TheGreetingDoesNotComeAgainWhenTheGameRestartsBehindItsCurtain) {
  TestLessons::WriteBrief("00101");
  Executor().LoadAndStartLesson("00101", GuideLessonTree::RunningMode::normalMode, 101, "7", {});
  Executor().TryEndLessonOnInterrupted();
  player.WaitUntil([] { return !Executor().isRunning(); }, "the end of the greeting");
  player.Wait(1);
  TestLessons::WriteRound("00101", R"("triggerType": "root_main_phone")");
  OpenMainScreen();
  player.Wait(1);
  EXPECT_FALSE(Executor().isRunning());
}

TEST_F(ShippedLessonsTest, TheGreetingIsPlayedToItsEndOnceHoweverOftenTheMainScreenOpens) {
  TestLessons::WriteRound("00101", R"("triggerType": "root_main_phone",
                                      "a4cmdList": {"actions": [{"type": "EndLesson"}]})");
  OpenMainScreen();
  player.WaitUntil([] { return Executor().IsTriggerReady(); }, "the greeting");
  Executor().TryEndLessonOnInterrupted();
  player.WaitUntil([] { return !Executor().isRunning(); }, "the end of the greeting");
  player.Wait(1);

  OpenMainScreen();
  OpenMainScreen();
  player.WaitUntil([] { return Executor().IsTriggerReady(); }, "the greeting again");
  OpenMainScreen();
  player.Wait(0.5f);
  player.Tap("Menu");
  player.Wait(2);
  EXPECT_FALSE(Executor().isRunning());
  OpenMainScreen();
  player.Wait(1);
  EXPECT_FALSE(Executor().isRunning());
}

TEST_F(ShippedLessonsTest, AGreetingThatCannotBePlayedIsTriedOnce) {
  player.Expect("drone_daily1 is not there");
  TestLessons::WriteRound("00101", R"("triggerType": "drone_daily1")");
  OpenMainScreen();
  player.WaitUntil([] { return Executor().isRunning(); }, "the greeting");
  player.WaitUntil([] { return !Executor().isRunning(); }, "its end", 40);
  player.Wait(1);
  OpenMainScreen();
  player.Wait(1);
  EXPECT_FALSE(Executor().isRunning());
}

// That screen has no controls of its own.
TEST_F(ShippedLessonsTest, NobodyIsLeftInTheGuideScene) {
  TestLessons::WriteRound("00101", R"("execMode": "onlyCMDList", "b4cmdList": {"actions": [{"type": "EndLesson"}]})");
  TestLessons::Write("nothing", "");
  TestLessons::WriteRound("fails", R"("execMode": "onlyCMDList", "b4cmdList": {"actions": [{"type": "Fail"}]})");
  player.Expect("");  // every fault is told
  UISceneManager& screens = UISceneManager::getInstance();
  for (const std::string lesson : {"", "missing", "nothing", "fails"}) {
    screens.Goto(nullptr, StateOf(UISceneID::GUIDE_SCENE));
    player.Wait(1);
    if (!lesson.empty()) Executor().LoadAndStartLesson(lesson, normalMode, 1, "", {});
    player.WaitUntil([&] { return screens.CheckSceneIsShow(UISceneID::MAIN_SCENE_NEW); }, lesson, 30);
    player.Wait(1);
  }
  player.Tap("Mail");
  EXPECT_TRUE(player.Sees("Take all"));
}

TEST_F(ShippedLessonsTest, ALessonEndsAlthoughItsStoryIsRefused) {
  RefuseAll("E5");
  TestLessons::WriteRound("test", R"("execMode": "onlyCMDList",
                                     "b4cmdList": {"actions": [
                                       {"type": "FinishRelatedStory"}, {"type": "EndLesson"}]})");
  player.Expect("Fail:");
  std::optional<bool> success;
  Executor().LoadAndStartLesson("test", guideTaskMode, -1, "6010001002", [&](bool result) { success = result; });
  player.WaitUntil([&] { return success.has_value(); }, "the end of the lesson");
  EXPECT_FALSE(CurrentUser().getStory().IsUnlocked(6010001002));
}

TEST_F(ShippedLessonsTest, TheLogHasTheLinesAsTheyWereShown) {
  TestLessons::WriteRound("test", R"("b4cmdList": {"actions": [{"type": "C_Begin"}, {"type": "DelayTime"},
                                       {"type": "C_roleSpeak", "roleIdx": 0, "wordStr": "[FF0000][i][b]Stop[-][/b]!"},
                                       {"type": "C_speakAside", "wordStr": "One\\ntwo"}]})");
  Executor().StartGuideTaskLesson("test");
  Executor().CurrentLessonTree->claimInfo.role = {{.roleSN = "Tom", .name = "Old Tom"}};
  player.Expect("roletom");  // nor do the tables know his name
  player.Expect("角色资源：Tom");
  WaitForWords("One\ntwo");
  TheStage().logLayer->ShowOrHide(true);
  EXPECT_EQ(TheStage().logLayer->label->Text(), "Old Tom\n[FF0000][i][b]Stop[-][/b]![-][-]\n\n\nOne\ntwo");
}

TEST_F(ShippedLessonsTest, EachTextMayNameThePlayer) {
  TestLessons::WriteRound("test", R"("triggerType": "root_main_phone",
                                     "b4cmdList": {"actions": [
                                       {"type": "FocusTrigger", "tip": "Tap here,\\n[%rolename%]!"}]})");
  Executor().StartGuideTaskLesson("test");
  EXPECT_TRUE(player.WaitFor("Tap here,\nMira!"));
}

TEST_F(ShippedLessonsTest, AStoryHasItsThreeRoles) {
  Executor().LoadAndStartLesson("6010001001", storyPlayMode, -1, "6010001001", {});
  TapUntil([] { return !Executor().isRunning(); }, "the end of the story");
  player.Wait(1);
  EXPECT_FALSE(TheStage().IsTransitionStillRunning());

  Executor().LoadAndStartLesson("6010001001", storyPlayMode, -1, "6010001001", {});
  TapUntil([&] { return player.Sees("Skip"); }, "the conversation");
  player.Tap("Skip");
  player.WaitUntil([] { return !Executor().isRunning(); }, "the end of the skipped story");
}

TEST(GuideSceneTest, WhoSignsInAgainGoesOnWhereTheQuestsSay) {
  const struct {
    std::map<int64_t, int> jobs;  // that are not reached
    const char* words;
  } cases[] = {{{{8101, -1}, {8104, -1}, {8105, -1}}, "Wake up!"},
               {{{8104, -1}, {8105, -1}}, "What shall the lantern keepers call you?"},
               {{{8105, -1}}, "Mira - look out!"}};
  for (const auto& each : cases) {
    Player player({.hasLessons = true});
    player.Expect("but not finish");
    player.SignIn();
    player.Tap("role/enter");
    player.WaitUntil([] { return CurrentUser().GetQuest().GetJobByID(8105) != nullptr; }, "the quests", 60);
    Report(each.jobs);
    GuideLessonProgressRecorder::GetInstance().BuildProgressFromQuest();
    const auto isThere = [&] { return player.Sees(each.words) || Speaks(each.words); };
    player.WaitUntil(isThere, each.words, 60);
    EXPECT_TRUE(UISceneManager::getInstance().CheckSceneIsShow(UISceneID::GUIDE_SCENE));
  }
}

TEST_F(ShippedLessonsTest, ANewRoleIsLedIntoItsFirstBattle) {
  player.Expect("but not finish");
  Report({{8101, -1}, {8104, -1}, {8105, -1}});
  auto& recorder = GuideLessonProgressRecorder::GetInstance();
  recorder.BuildProgressFromQuest();
  ASSERT_TRUE(recorder.IsAllowEnterIntoGuideScene());
  UISceneManager::getInstance().Goto(nullptr, StateOf(UISceneID::GUIDE_SCENE));
  WaitForWords("Wake up!");
  Report({{8101, 1}});
  TapUntil([] { return !Executor().isRunning(); }, "the end of the talk");
  player.WaitFor("Your name");
  player.Type("name/input", " Wren ");
  Report({{8104, 1}});
  player.Tap("That is me");
  WaitForWords("Wren - look out!");
  EXPECT_EQ(CurrentPlayer().Rolename(), "Wren");
  Report({{8105, 1}});
  EXPECT_FALSE(recorder.IsAllowEnterIntoGuideScene());
  TapUntil([] { return !Executor().isRunning(); }, "the end of the warning");
  player.WaitUntil([] { return static_cast<bool>(HeroEntity::instance); }, "the battle", 30);
  Played::AwaitState(player, Played::State::CoreCombat);
  Played::Win(player);
  player.Wait(3);
  player.Tap("Tap to go on");
  player.Tap("Continue");
  Played::AwaitLobby(player);
  player.WaitUntil([] { return UISceneManager::getInstance().CheckSceneIsShow(UISceneID::MAIN_SCENE_NEW); },
                   "the main screen", 30);
}

// Whoever signs in again in the middle of the first lessons goes on where his quests say. After the last one the main
// screen greets him.
TEST(FirstLessonsTest, GoOnAfterTheNextSignIn) {
  const struct {
    int talk, name, battle;  // the states of their quests; -1: not reached
    const char* sees;
  } cases[] = {
      {-1, -1, -1, "Wake up!"}, {1, -1, -1, "Your name"}, {1, 1, -1, "look out!"}, {1, 1, 1, "There you are!"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.sees);
    const auto quests = MessageOf<achievemod::Result>(
        fmt::format("Jobs {{ ID: 8101 Status: {} Valid: 1 }} Jobs {{ ID: 8104 Status: {} Valid: 1 }} "
                    "Jobs {{ ID: 8105 Status: {} Valid: 1 }}",
                    each.talk, each.name, each.battle)
            .c_str());
    Player player({.replies = {{"GetAllQuest", quests.SerializeAsString()}}, .hasLessons = true});
    player.SignIn();
    player.Tap("Enter the isles");
    const auto sees = [&] {
      const auto labels = OnScreen::Labels();
      return std::ranges::any_of(labels,
                                 [&](const auto& label) { return label->Text().find(each.sees) != std::string::npos; });
    };
    player.WaitUntil(sees, each.sees, 30);
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::Guide
