// Lessons from their start to their end. While one runs every other button is dead, so none may fail to end.
#include <gmock/gmock.h>

#include "core/GuideEvents.h"
#include "engine/base/Text.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UiTween.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/conversation/StoryTransition.h"
#include "features/guide/lesson/GuideRound.h"
#include "features/guide/stage/ScreenMask.h"
#include "support/Stagehand.h"
#include "support/TestLessons.h"
#include "support/TestLog.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::Guide {
namespace {

using Content::Stage;
using engine::Text::Replace;
using testing::ElementsAre;
using enum GuideLessonTree::RunningMode;

// R"({ID}, "round": ...)" in short
std::string Round(int id, const std::string& fields, int next = 0) {
  const std::string out = next > 0 ? fmt::format(R"(, "out": [{}])", next) : "";
  return fmt::format(R"({{"id": {}, "type": "GuideRoundNode"{}, "round": {{"type": "GuideRound", {}}}}})", id, out,
                     fields);
}

const std::string kSay = R"({"type": "Say", "text": "TEXT"})";
std::string Says(const std::string& text) {
  return R"("execMode": "onlyCMDList", "b4cmdList": {"actions": [)" + Replace(kSay, "TEXT", text) + "]}";
}
const std::string kEnds = R"("a4cmdList": {"actions": [{"type": "End"}]})";
const std::string kEndsAtOnce = R"("execMode": "onlyCMDList", )" + kEnds;
const std::string kEndsEarly = R"("execMode": "onlyCMDList", "b4cmdList": {"actions": [{"type": "End"}]})";
std::string AtOnce(const std::string& tasks) {
  return R"("execMode": "onlyCMDList", "b4cmdList": {"executionMode": "ActionsRunInParallel", "actions": [)" + tasks +
         "]}";
}
const std::string kAwaitsClick = R"("triggerType": "confirmpanel_ok", )" + kEnds;

class LessonsTest : public testing::Test {
 protected:
  LessonsTest() { ShowButtons(); }

  void ShowButtons() {
    player.Show(R"({"name": "yes", "template": "ui/kit/button", "btnType": "confirmpanel_ok", "position": [-200, 0, 0]},
                   {"name": "no", "template": "ui/kit/button", "btnType": "confirmpanel_cancel", "position": [200, 0, 0]})");
    for (const char* name : {"yes", "no"}) player.Part<ButtonEx>(name)->onClick.Add([this, name] { clicks += name; });
  }
  void RebuildButtons() {
    engine::DestroyNow(engine::Find("/ui/stage"));
    ShowButtons();
  }
  void Start(const std::string& suffix, GuideLessonTree::RunningMode mode = storyPlayMode) {
    lessons.Executor().LoadAndStartLesson(suffix, mode, -1, mode == storyPlayMode ? "7" : "",
                                          [this](bool success) { results.push_back(success); });
  }
  void Play(const std::string& nodes) {
    lessons.Write("test", nodes);
    Start("test");
  }
  std::vector<std::string> Said() const {
    std::vector<std::string> said;
    for (const std::string& line : engine::Text::Split(log.All(), "\n")) {
      if (const size_t at = line.find("says "); at != line.npos) said.push_back(line.substr(at + 5));
    }
    return said;
  }
  // A lesson that has been broken off takes its time, but never more than this.
  void ExpectFreeClient(const std::string& what) {
    for (int i = 0; i < 2; ++i) {  // another one may follow
      player.WaitUntil([&] { return !lessons.Executor().isRunning(); }, what, 40);
      player.Wait(1);  // in which the curtain closes
    }
    const Ref<Stage> stage = Stage::GetExistedInstance();
    EXPECT_FALSE(stage && stage->screenMask->IsProtected()) << what;
    EXPECT_FALSE(stage && stage->storyTransition->GetIsRunning()) << what;
    clicks.clear();
    player.Tap("no");
    EXPECT_EQ(clicks, "no") << what;
  }

  Stagehand player;
  TestLessons lessons;
  engine::TestLog log;
  std::vector<bool> results;
  std::string clicks;
};

TEST_F(LessonsTest, NoneLocksTheClient) {
  const struct {
    const char* what;
    std::string nodes;
    std::vector<bool> results;
    std::function<void()> meanwhile;
  } cases[] = {
      {"a sound one", Round(1, Says("a"), 2) + "," + Round(2, kEndsAtOnce), {true}},
      {"without a node", "", {false}},
      {"a node without a round", R"({"id": 1, "type": "GuideRoundNode"})", {false}},
      {"its plan is entered", R"({"id": 1, "type": "ContinuePlanNode"})", {false}},
      {"an action without a task", R"({"id": 1, "type": "ActionNode"})", {false}},
      {"a task that always fails",
       Round(1, R"("execMode": "onlyCMDList", "b4cmdList": {"actions": [{"type": "Fail"}]})"),
       {false}},
      {"no end", Round(1, Says("a")), {true}},
      {"it ends itself in a first list", Round(1, Says("a"), 2) + "," + Round(2, kEndsEarly), {true}},
      {"rounds that lead back", Round(1, Says("a"), 2) + "," + Round(2, Says("b"), 1), {false}},
      {"a task that only a later program knows",
       Round(1, Says("a") + R"(, "a4cmdList": {"actions": [{"type": "Juggle"}, {"type": "End"}]})"),
       {true}},
      {"such tasks in a list of tasks, and a round",
       Round(1, AtOnce(R"({"type": "GuideTaskList", "actions": [{"type": "Juggle"}, {"type": "GuideRound"}]},
                          {"type": "End"})")),
       {true}},
      {"a hint that another task hides",
       Round(1, AtOnce(R"({"type": "T_showPicText", "word": "Look!"}, {"type": "T_hidePicText"}, {"type": "End"})")),
       {true}},
      {"a hint that another one replaces",
       Round(1, AtOnce(R"({"type": "T_showPicText", "word": "Look!"},
                          {"type": "T_showPicText", "word": "No, there!", "closeStyle": "NoClose"})")),
       {true}},
      {"no event to wait for", Round(1, R"("evtType": "undef", )" + kAwaitsClick), {true}},
      {"no code of a battle field",
       Round(1, R"("execMode": "basedOnEvent", "triggerType": "respevent", "evtType": "oncombatfield", )" + kEnds),
       {true}},
      {"an event that nothing brings, as when the request was refused",
       Round(1, R"("execMode": "basedOnEvent", "triggerType": "respevent", "evtType": "onguidedrawfinish", )" + kEnds),
       {false}},
      {"no such button", Round(1, R"("triggerType": "root_task", )" + kEnds), {false}},
      {"the button never stands still",
       Round(1, AtOnce(R"({"type": "DelayTime", "delaytime": 2})"), 2) + "," + Round(2, kAwaitsClick),
       {false},
       [&] {
         engine::TweenPosition::Begin(player.Part("yes"), 0.5f, {-100, 100, 0})->style = engine::UiTween::PingPong;
       }},
      {"the button is disabled while it is awaited",
       Round(1, kAwaitsClick),
       {false},
       [&] { player.Part<ButtonEx>("yes")->SetIsEnabled(false); }},
      {"the button leaves the screen",
       Round(1, kAwaitsClick),
       {false},
       [&] { player.Part("yes")->SetLocalPosition({-2000, 0, 0}); }},
      {"the button is scrolled out of its list",
       Round(1, kAwaitsClick),
       {false},
       [&] {
         const Ref<SceneObject> button = player.Part("yes");
         const Ref<engine::Panel> list = SceneObject::Create("list", button->Parent())->Add<engine::Panel>();
         button->SetParent(list->Owner());
         list->SetClipMode(engine::Clipping::Soft);
         list->SetBaseRegion({400, 0, 100, 100});
       }},
      {"the lesson itself covers the button",
       Round(1, R"("b4cmdList": {"actions": [{"type": "ShowScreenMask"}]}, )" + kAwaitsClick),
       {false}},
      {"a drag that no button reports", Round(1, R"("evtType": "ondragfinish", )" + kAwaitsClick), {false}},
      {"a press", Round(1, R"("evtType": "onpressed", )" + kAwaitsClick), {true}, [&] { player.Tap("yes"); }},
      {"the button is made anew while it is awaited",
       Round(1, kAwaitsClick),
       {true},
       [&] {
         RebuildButtons();
         player.Wait(1);
         player.Tap("yes");
       }},
      {"the button goes for good", Round(1, kAwaitsClick), {false}, [&] { engine::Destroy(player.Part("yes")); }},
      {"its battle is left", Round(1, kAwaitsClick), {true}, [&] { lessons.Executor().StopLessonTree(); }},
      {"its battle is interrupted",
       Round(1, kAwaitsClick),
       {false},
       [&] { lessons.Executor().TryEndLessonOnInterrupted(); }},
      {"others start at once",
       Round(1, kAwaitsClick),
       {false, false, true},
       [&] {
         lessons.Write("next", Round(1, kEndsAtOnce));
         Start("next");
         Start("next");
       }},
      {"a conversation that never ends",
       Round(1, kAwaitsClick),
       {false},
       [&] {
         Stage::GetInstance()->storyTransition->Open(true);
         lessons.Executor().TryEndLessonOnInterrupted();
       }},
      {"its stage goes with the scene",
       Round(1, kAwaitsClick),
       {false},
       [&] { engine::Destroy(Stage::GetInstance()->Owner()); }},
      {"there is no stage", Round(1, kAwaitsClick), {false}},
  };
  player.Expect("");  // every fault is told; here it counts what becomes of the lesson
  for (const auto& each : cases) {
    results.clear();
    RebuildButtons();
    Play(each.nodes);
    player.Wait(1);
    if (each.meanwhile) each.meanwhile();
    ExpectFreeClient(each.what);
    EXPECT_EQ(results, each.results) << each.what;
  }
  results.clear();
  Start("missing");
  ExpectFreeClient("a missing file");
  EXPECT_THAT(results, ElementsAre(false));
}

TEST_F(LessonsTest, OneGoesOnWhereItsPlanSays) {
  std::string nodes;
  for (int id = 1; id <= 7; ++id) nodes += Round(id, Says(std::to_string(id)), id + 1) + ",";
  nodes += Round(8, kEndsAtOnce) + R"(, {"id": 9, "type": "ContinuePlanNode", "playPlanList": ["3, 5, , 7", "4,99"]})";
  lessons.Write("test", nodes);
  const auto resume = [&](int state) {
    log.Clear();
    lessons.Executor().LoadAndContinueLesson("test", normalMode, state, 1, "");
    ExpectFreeClient(std::to_string(state));
    return Said();
  };
  EXPECT_THAT(resume(1), ElementsAre("3", "5", "7"));
  player.Expect("does not follow");
  EXPECT_THAT(resume(2), ElementsAre("4"));
  player.Expect("未正确配置");
  player.Expect("尝试加载 continuePlan");
  EXPECT_THAT(resume(3), ElementsAre());

  lessons.Write("test", Round(1, Says("1"), 2) + "," + Round(2, Says("2")) +
                            R"(, {"id": 3, "type": "ContinuePlanNode", "playPlanList": ["2, 1"]})");
  EXPECT_THAT(resume(1), ElementsAre("2")) << "nothing follows the last round";
}

TEST_F(LessonsTest, AButtonIsAcceptedInTheFourthStepAfterItWasFound) {
  const Ref<SceneObject> button = player.Part("yes");
  const auto stepsUntilAccepted = [&](float movedInEach, int moves) {
    GuideRound::SetTriggerObjNull();
    GuideRound::IsCatchStableTriggerObj("confirmpanel_ok");
    for (int step = 1; step <= 40; ++step) {
      if (step <= moves) button->SetLocalPosition(button->LocalPosition() + Vec3(movedInEach, 0, 0));
      if (GuideRound::IsCatchStableTriggerObj("confirmpanel_ok")) return step;
    }
    return 0;
  };
  EXPECT_EQ(stepsUntilAccepted(0, 0), 4);
  EXPECT_EQ(stepsUntilAccepted(1.5f, 1), 4);
  EXPECT_EQ(stepsUntilAccepted(1.5f, 40), 0);
  EXPECT_EQ(stepsUntilAccepted(1.5f, 4), 9);
}

TEST_F(LessonsTest, OnlyTheAwaitedActionAdvancesARound) {
  Play(Round(1, R"("triggerType": "confirmpanel_ok", "evtType": "ondragfinish", )" + kEnds));
  player.Wait(1);
  player.Tap("no");
  player.Tap("yes");
  EXPECT_EQ(clicks, "yes") << "a click is let through, but not taken for the drag";
  EXPECT_TRUE(lessons.Executor().isRunning());
  const Ref<ButtonEx> button = player.Part<ButtonEx>("yes");
  Framework::Event::EventEngine::FireEvent_UIGuide(Event::BtnDragFinishUIEvent(button.Get()));
  ExpectFreeClient("after the drag");
  EXPECT_THAT(results, ElementsAre(true));
}

TEST_F(LessonsTest, AQuestionOverTheAwaitedButtonCanBeAnswered) {
  Play(Round(1, kAwaitsClick));
  player.Wait(1);
  ScreenTools::Ask("Title", "Question?", [this] { clicks += "answered "; });
  player.Tap("box/yes");
  player.Tap("no");
  player.Tap("stage/yes");
  EXPECT_EQ(clicks, "answered yes");
  ExpectFreeClient("after the question");
}

TEST_F(LessonsTest, AnAnswerMayTakeTheAwaitedButtonAway) {
  const Ref<SceneObject> screen = player.Show(
      R"({"name": "quests", "template": "ui/kit/button", "btnType": "root_task", "position": [0, 100, 0]})");
  Play(Round(1, R"("triggerType": "root_task")"));
  player.Wait(1);
  ScreenTools::Ask("Title", "Question?", [screen] { engine::Destroy(screen); });
  player.Tap("box/yes");
  player.Expect("root_task has gone");
  ExpectFreeClient("after the answer");
}

// It is no answer that the lesson awaits.
TEST_F(LessonsTest, AQuestionIsAnsweredWhateverTheLessonIsDoing) {
  const std::string rounds[] = {
      AtOnce(R"({"type": "DelayTime", "delaytime": 9})"),
      R"("triggerType": "root_task")",
      R"("execMode": "basedOnEvent", "triggerType": "respevent", "evtType": "onguidedrawfinish")",
      R"("triggerType": "screenmask")",
  };
  player.Expect("");
  for (const std::string& round : rounds) {
    SCOPED_TRACE(round);
    Play(Round(1, round));
    player.Wait(1);
    clicks.clear();
    ScreenTools::Ask("Title", "Question?", [this] { clicks += "asked "; });
    player.Tap("box/yes");
    ScreenTools::Alert("Title", "Notice", [this] { clicks += "told "; });
    player.Tap("btnYes");
    player.Touch("no");
    EXPECT_EQ(clicks, "asked told ") << "all else waits for the lesson";
    ScreenTools::Ask("Title", "Question?", {});
    player.WaitFor("box/yes");
    UIWindowsManager::GetInstance().DoCloseAction();
    player.Settle();
    EXPECT_FALSE(player.Sees("box/yes")) << "the back key declines";
    EXPECT_TRUE(lessons.Executor().isRunning());
    lessons.Executor().StopLessonTree();
    ExpectFreeClient(round);
  }
}

// The notice is destroyed, so that nothing tells any more what the story has stepped aside for.
TEST_F(LessonsTest, AStoryIsBackWhenANoticeOverItHasGone) {
  const Ref<SceneObject> below = player.Show(R"({"name": "below", "template": "ui/kit/button"})");
  below->FindChild("below")->Get<ButtonEx>()->onClick.Add([this] { clicks += "below"; });
  Play(Round(1, R"("triggerType": "screenmask")"));
  player.Wait(1);
  ScreenTools::Alert("Title", "Notice", {});
  player.Tap("btnYes");
  player.Wait(1);
  EXPECT_FALSE(player.Touch("below"));
  lessons.Executor().StopLessonTree();
  ExpectFreeClient("after the notice");
}

TEST_F(LessonsTest, AMissingSuccessorOpensTheCurtainAgain) {
  player.Expect("开启 强制引导Lesson失败");
  const std::string end = R"({"type": "End", "action": "StartTargetLesson", "argument": "5"})";
  lessons.Write("test", Round(1, R"("execMode": "onlyCMDList", "a4cmdList": {"actions": [)" + end + "]}"));
  Stage::GetInstance()->storyTransition->Open(true);
  Start("test", guideTaskMode);
  ExpectFreeClient("a lesson without its successor");
}

TEST_F(LessonsTest, OneIsFollowedByItsAction) {
  std::vector<Event::UIEvtType> moments;
  Framework::Event::EventEngine::NewListener_UIGuide<Event::GuideUIEvent>(
      [&](const Event::GuideUIEvent& evt) { moments.push_back(evt.evtType); });
  const std::string end = R"({"type": "End", "action": "FireGuideEvent", "argument": "entermainscene"})";
  lessons.Write("test", Round(1, R"("execMode": "onlyCMDList", "a4cmdList": {"actions": [)" + end + "]}"));
  Start("test", guideTaskMode);
  ExpectFreeClient("a lesson");
  EXPECT_THAT(moments, ElementsAre(Event::UIEvtType::EnterMainScene));
  Start("test");
  ExpectFreeClient("a story");
  EXPECT_EQ(moments.size(), 1) << "nothing follows a story";
}

}  // namespace
}  // namespace Tolvane::Mirel::Guide
