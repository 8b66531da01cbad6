// The stories' dialogue: who stands where, what is typed, and how it ends.
#include <gmock/gmock.h>

#include "config/ManagerCsv.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/BgTexCtrl.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/conversation/ConversationTextUI.h"
#include "features/guide/conversation/IntroLayers.h"
#include "features/guide/conversation/StoryRole.h"
#include "features/guide/conversation/StoryTransition.h"
#include "features/guide/lesson/GuideTask.h"
#include "support/Stagehand.h"
#include "support/TestLessons.h"
#include "support/TestLog.h"

namespace Tolvane::Mirel::Guide::Content {
namespace {

using Slots = std::array<std::string, RolePosSlotMngr::SlotMax>;
using testing::ElementsAre, testing::Pair;
using enum RolePosSlotMngr::SlotShowMode;

TEST(RolePosSlotMngrTest, PortraitsMakeRoomAndCloseRanks) {
  Stagehand player;
  const struct {
    std::string steps;  // who comes in, or leaves with a minus
    Slots slots;        // centre, left, right, far left, far right
    RolePosSlotMngr::SlotShowMode mode;
  } cases[] = {{"A", {"A"}, One},
               {"AB", {"", "A", "B"}, Two},
               {"ABC", {"B", "", "", "A", "C"}, Three},
               {"A-A", {}, Empty},
               {"AB-A", {"B"}, One},
               {"AB-B", {"A"}, One},
               {"ABC-B", {"", "A", "C"}, Two},
               {"ABC-A", {"", "B", "C"}, Two},
               {"ABC-C", {"", "A", "B"}, Two}};
  for (const auto& each : cases) {
    RolePosSlotMngr slots;
    for (size_t i = 0; i < each.steps.size(); ++i) {
      if (each.steps[i] == '-')
        slots.AutoAssignSlotsOnRoleOut(each.steps.substr(++i, 1));
      else
        slots.AutoAssignSlotsOnRoleIn(each.steps.substr(i, 1));
    }
    EXPECT_EQ(slots.currRolePosSlotArr(), each.slots) << each.steps;
    EXPECT_EQ(slots.mode(), each.mode) << each.steps;
  }

  player.Expect("已存在角色");
  RolePosSlotMngr slots;
  for (const int slot : {3, 0}) slots.AssignSlot4Role("A", slot);
  slots.AssignSlot4Role("B", 0);
  EXPECT_EQ(slots.currRolePosSlotArr(), Slots({"A"})) << "it has left its place, and keeps the new one";
}

class ConversationTest : public testing::Test {
 protected:
  ~ConversationTest() override { ManagerCsv::SetLanguage(ManagerCsv::Language::en); }

  static Stage& TheStage() { return *Stage::GetExistedInstance(); }
  static ConversationManager& Talk() { return *TheStage().conversationMngr; }
  static ConversationTextUI& Text() { return *Talk().textUI; }

  void Speak(const std::string& role, const std::string& word = "Well met!", const std::string& face = "") {
    Talk().RoleSpeak({role}, word, -1, face, -1, "", false);
  }
  void Finish() {
    player.WaitUntil([] { return !Talk().GetIsRunningAnim(); }, "the end of all animations");
  }
  static std::map<std::string, std::pair<float, float>> Portraits() {  // where they stand, and how bright they are
    std::map<std::string, std::pair<float, float>> found;
    for (const Ref<StoryRole>& role : Talk().Owner()->GetAllInChildren<StoryRole>())
      found[role->sn()] = {role->Owner()->LocalPosition().x, role->bodyTex->Alpha() > 0 ? role->bodyTex->Tint().r : -1};
    return found;
  }

  Stagehand player;
  TestLessons lessons;
  engine::TestLog log;
};

TEST_F(ConversationTest, WhoSpeaksStandsOut) {
  constexpr float kDark = StoryRole::darkColRatio;
  Talk().Begin("", false);
  Speak("Ember");
  EXPECT_TRUE(Talk().GetIsRunningAnim());
  Finish();
  EXPECT_THAT(Portraits(), ElementsAre(Pair("Ember", Pair(0, 1))));
  Speak("Lumi");
  Finish();
  EXPECT_THAT(Portraits(), ElementsAre(Pair("Ember", Pair(-328, kDark)), Pair("Lumi", Pair(328, 1))));
  Speak("Mira");
  Finish();
  Speak("Ember", "I see.", "03");
  Finish();
  EXPECT_THAT(Portraits(),
              ElementsAre(Pair("Ember", Pair(-396, 1)), Pair("Lumi", Pair(0, kDark)), Pair("Mira", Pair(396, kDark))));
  EXPECT_EQ(Talk().Owner()->FindChild("RoleEmber(Clone)/face")->Get<engine::Sprite>()->SpriteName(), "Ember03");

  player.Expect("场上配置已满");
  player.Expect("不在场上");
  Speak("Pip");
  Talk().RoleOut({"Pip"});
  EXPECT_EQ(Portraits().size(), 3u);

  Talk().SpeakAside("A bell rings.", "", true, -1);
  Finish();
  EXPECT_EQ(Portraits().at("Ember").second, -1);
  EXPECT_FALSE(Text().nameBoardContainer->ActiveSelf());
  Speak("Lumi");
  Finish();
  EXPECT_THAT(Portraits(),
              ElementsAre(Pair("Ember", Pair(-396, testing::FloatNear(kDark, 0.01f))), Pair("Lumi", Pair(0, 1)),
                          Pair("Mira", Pair(396, testing::FloatNear(kDark, 0.01f)))));
  EXPECT_EQ(Text().nameBoardLabel->Text(), "Lumi");

  Talk().RoleOut({"Lumi"});
  Speak("Lumi");  // before it has gone
  Finish();
  EXPECT_THAT(Portraits(),
              ElementsAre(Pair("Ember", Pair(-396, kDark)), Pair("Lumi", Pair(396, 1)), Pair("Mira", Pair(0, kDark))));
}

TEST_F(ConversationTest, ItClosesBehindThePlayer) {
  Talk().Begin("Gate", false);
  Speak("Ember");
  Speak("Ember", "This line is never begun.");
  TheStage().ForceClear();
  EXPECT_TRUE(TheStage().IsAnythingOnStageStillRunning());
  player.WaitUntil([] { return !TheStage().IsAnythingOnStageStillRunning(); }, "the end of the conversation", 3);
  EXPECT_EQ(Portraits().size(), 0u);
  Talk().Begin("Gate", false);
  EXPECT_TRUE(Talk().GetIsRunning());
  EXPECT_FALSE(Text().wordBoxContainer->ActiveSelf());
  player.Wait(1);
  EXPECT_FALSE(player.Sees("This line"));
  Talk().Owner()->SetActive(false);
  EXPECT_FALSE(Talk().GetIsRunning());
}

std::string Repeat(std::string_view text, int times) {
  std::string all;
  for (int i = 0; i < times; ++i) all += text;
  return all;
}

TEST_F(ConversationTest, ChinesePagesKeepTheirClosingMarks) {
  Talk().Begin("", false);
  const int perLine = 708 / static_cast<int>(Text().wordBoxLabel->FontSize());
  const struct {
    ManagerCsv::Language language;
    std::string text, last;  // the end of the first page
    int width;
  } cases[] = {
      {ManagerCsv::Language::cn, Repeat("灯", perLine * 3) + "。夜深了", "灯。", 740},
      {ManagerCsv::Language::cn, Repeat("灯", perLine * 3) + "[-]！）夜深了", "灯[-]！）", 772},
      {ManagerCsv::Language::cn, Repeat("灯", perLine) + "，夜", "，\n夜", 740},
      {ManagerCsv::Language::jp, Repeat("灯", perLine) + "，夜", "\n灯，夜", 708},
      {ManagerCsv::Language::cn, Repeat("灯", perLine) + "。\\n夜", "灯。\n夜", 740},
      {ManagerCsv::Language::cn, Repeat("灯", perLine) + "。[-]", "灯。[-]", 740},
      {ManagerCsv::Language::cn, "夜深了。", "夜深了。", 708},
  };
  for (const auto& each : cases) {
    ManagerCsv::SetLanguage(each.language);
    Text().ShowWord(each.text);
    EXPECT_THAT(Text().wordBoxLabel->Text(), testing::EndsWith(each.last));
    EXPECT_EQ(Text().wordBoxLabel->Width(), each.width) << each.text;
  }

  ManagerCsv::SetLanguage(ManagerCsv::Language::cn);
  for (const char* end : {"", "[-]"}) {
    Text().ShowWord("[FFC24B]" + Repeat("灯", perLine * 3) + "。" + end);
    EXPECT_FALSE(Text().GetHasRemainingWord()) << "an empty page would follow";
  }
}

TEST_F(ConversationTest, ATapCompletesThePageAndTurnsIt) {
  Talk().Begin("", false);
  std::string line = "One\\ntwo. [FFC24B][b]";
  for (int i = 0; i < 60; ++i) line += "lantern ";
  Speak("Ember", line + "[/b][-]end");
  player.WaitUntil([] { return Text().GetIsRunningAnim(); }, "typing");
  EXPECT_THAT(Text().wordBoxLabel->Text(), testing::StartsWith("One\ntwo. "));
  EXPECT_FALSE(Text().nextObj->ActiveSelf());
  EXPECT_TRUE(TheStage().IsAnythingOnStageStillRunningAnim());
  TheStage().LetInstantFinish();
  player.Wait(0.1f);
  EXPECT_FALSE(TheStage().IsAnythingOnStageStillRunningAnim());
  EXPECT_TRUE(Text().nextObj->ActiveSelf());
  for (int pages = 0; TheStage().IsAnywordOnStageStillUnfinished(); ++pages) {
    ASSERT_LT(pages, 9);
    TheStage().LetNextWordContinue();
    EXPECT_THAT(Text().wordBoxLabel->Text(), testing::StartsWith("[FFC24B][b]lantern"));
    EXPECT_TRUE(Text().wordBoxLabel->ShowsAll());
    TheStage().LetInstantFinish();
  }
  EXPECT_THAT(Text().wordBoxLabel->Text(), testing::EndsWith("[/b][-]end"));
}

TEST_F(ConversationTest, EachPageBeginsWithAWord) {
  Talk().Begin("", false);
  for (const std::string before : {"[b]", "One\\ntwo\\nthree[b]"}) {
    Text().ShowWord(before + "\\n\\n\\nLanterns[/b]");
    if (Text().GetHasRemainingWord()) Text().ShowRemainingWord();
    EXPECT_EQ(Text().wordBoxLabel->Text(), "[b]Lanterns[/b]") << before;
  }
}

TEST_F(ConversationTest, TheCurtainReportsClosedWhenItIs) {
  StoryTransition& curtain = *TheStage().storyTransition;
  const auto seconds = [&](auto condition) {
    const double start = engine::Time::Now();
    player.WaitUntil(condition, "the curtain", 3);
    return static_cast<float>(engine::Time::Now() - start);
  };
  curtain.Close();
  EXPECT_FALSE(curtain.GetIsRunning());
  curtain.Open(true);
  EXPECT_EQ(curtain.bgTex->Alpha(), 1);
  EXPECT_FALSE(curtain.GetIsRunningAnim());
  curtain.Close();
  EXPECT_TRUE(TheStage().IsTransitionStillRunning());
  EXPECT_NEAR(seconds([&] { return !curtain.GetIsRunning(); }), 0.63f, 0.07f);

  curtain.Open(false);
  player.Wait(0.1f);
  curtain.Close();  // before it has opened
  EXPECT_FALSE(curtain.centerTex->Owner()->ActiveSelf());
  seconds([&] { return !curtain.GetIsRunning(); });
  player.Wait(1);
  EXPECT_FALSE(curtain.GetIsRunning());
}

TEST_F(ConversationTest, BackgroundsFadeOneAfterTheOther) {
  BgTexCtrl& background = *Talk().bgUI;
  Talk().Begin("Gate", false);
  player.Expect("BG 已经在播动画了重复调用");
  background.SwapBg("Isle", 0);
  Talk().LetInstantFinish();
  player.Wait(0.1f);
  EXPECT_FALSE(background.GetIsRunningAnim());
  const auto gate = background.tex->Picture();
  EXPECT_TRUE(gate);
  background.SwapBg("Isle", 0.5f);
  player.Wait(0.4f);
  EXPECT_EQ(background.tmpTex->Alpha(), 0);
  player.Wait(0.9f);
  EXPECT_FALSE(background.GetIsRunningAnim());
  EXPECT_NE(background.tex->Picture(), gate);
}

TEST_F(ConversationTest, ANarratorSpeaksWithAFace) {
  AsideIntroLayer& layer = *TheStage().asideIntroLayer;
  layer.Begin();
  layer.Speak("Pip", "Long ago.");
  EXPECT_TRUE(TheStage().IsAnythingOnStageStillRunningAnim());
  TheStage().LetInstantFinish();
  EXPECT_TRUE(player.Sees("Long ago."));
  player.Expect("引导专用资源 无法找到");
  layer.Speak("../Pip", "Never shown.");
  EXPECT_TRUE(player.Sees("Long ago."));
  layer.Speak("", "There was a lantern.");
  EXPECT_TRUE(player.Sees("There was a lantern."));
  TheStage().ForceClear();
  EXPECT_FALSE(player.Sees("There was a lantern."));
}

class EndsTalk : public GuideTask {
 public:
  bool EndsConversation() const override { return true; }
  void OnExecute() override { EndAction(true); }
  static void Describe(engine::TypeInfo<EndsTalk>& type) {}
};

TEST_F(ConversationTest, SkippingLeadsToItsEnd) {
  engine::TypeRegistry::Instance().Add<EndsTalk>("Tolvane.Mirel.Guide.GuideLessonTree.EndsTalk");
  const std::string says = R"({"id": ID, "type": "GuideRoundNode", "out": [OUT], "round": {"type": "GuideRound",
                                "b4cmdList": {"actions": [{"type": "Say", "text": "line ID"}]}}},)";
  const auto round = [&](const char* id, const char* next) {
    return engine::Text::Replace(engine::Text::Replace(says, "ID", id), "OUT", next);
  };
  lessons.Write("test", round("1", "2") + round("2", "3") + R"({"id": 3, "type": "GuideRoundNode", "round": {
                            "type": "GuideRound", "a4cmdList": {"actions": [{"type": "EndsTalk"}, {"type": "End"}]}}})");
  bool hasEnded = false;
  lessons.Executor().LoadAndStartLesson("test", GuideLessonTree::RunningMode::storyPlayMode, -1, "7",
                                        [&](bool success) { hasEnded = success; });
  Talk().Begin("", true);
  player.WaitUntil([&] { return log.Count("says line 1") > 0; }, "the first line");
  player.Tap("Skip");
  player.WaitUntil([&] { return hasEnded; }, "the lesson's end");
  EXPECT_EQ(log.Count("says line 2"), 0);
  EXPECT_FALSE(player.Sees("Skip"));
}

}  // namespace
}  // namespace Tolvane::Mirel::Guide::Content
