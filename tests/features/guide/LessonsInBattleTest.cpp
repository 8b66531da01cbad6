#include <gmock/gmock.h>

#include "features/guide/Stage.h"
#include "support/SampleBattle.h"
#include "support/TestLessons.h"

namespace Tolvane::Mirel::Guide {
namespace {

TEST(LessonsInBattleTest, ABattleThatIsQuitEndsItsLessonAndKeepsTheStage) {
  SampleBattle battle;
  const Ref<Content::Stage> stage = Content::Stage::GetExistedInstance();
  TestLessons::Write("test", R"({"id": 1, "type": "GuideRoundNode", "round": {"type": "GuideRound",
                                "execMode": "basedOnEvent", "triggerType": "respevent", "evtType": "onwin"}})");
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

TEST(LessonsInBattleTest, NoneWaitsForABattleThatDoesNotStart) {
  SampleBattle battle;
  battle.ChooseStory();
  TestLessons::Write("test", R"({"id": 1, "type": "GuideRoundNode", "round": {"type": "GuideRound",
                                "execMode": "basedOnEvent", "triggerType": "respevent", "evtType": "onbegin"}})");
  GuideLessonExecutor& lessons = TestLessons::Executor();
  lessons.StartGuideTaskLesson("test");
  battle.Wait(1);
  EXPECT_TRUE(lessons.isRunning());
  battle.Wait(40);
  EXPECT_FALSE(lessons.isRunning()) << "the team screen's buttons are dead as long as it runs";
}

}  // namespace
}  // namespace Tolvane::Mirel::Guide
