#include <gmock/gmock.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvAchievement.h"
#include "core/GlobalConstant.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "features/quests/QuestSystemManagerView.h"
#include "features/quests/TaskPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Achievement.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "net/ProtocolManager.h"
#include "net/requests/TimeRequests.h"
#include "proto/achievemod.pb.h"
#include "support/Player.h"
#include "support/TestMessage.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane {
namespace {

using Mirel::View::Panel::QuestUIData;
using Mirel::View::Panel::TaskPanelController;
using Mirel::View::UIFrame::UISceneManager;
using ScreenTools::UISceneID;
using testing::ElementsAre;

class TaskScreenTest : public testing::Test {
 protected:
  TaskScreenTest() {
    player.EnterLobby();
    player.Wait(1);
  }

  void Open(QuestUIData::TaskMode mode) {
    ScreenTools::GoTo(UISceneID::TASK_SCENE, std::make_shared<QuestUIData>(mode));
    player.Wait(1);
  }
  // From top to bottom, with what one can do: "Light the Road: Claim".
  static std::vector<std::string> Rows() {
    std::vector<Ref<QuestInfoView>> rows = engine::FindAll<QuestInfoView>();
    std::ranges::sort(rows, std::greater(), [](const auto& row) { return row->Owner()->Position().y; });
    std::vector<std::string> texts;
    for (const auto& row : rows) {
      const char* action = ScreenTools::IsShown(row->getAwardBtn) ? ": Claim"
                           : ScreenTools::IsShown(row->goBtn)     ? ": Go"
                                                                  : "";
      texts.push_back(row->_name->Text() + action + (row->lockBg->ActiveSelf() ? " (claimed)" : ""));
    }
    return texts;
  }
  // The tabs that stand on the screen, and what else it shows.
  std::string Parts() {
    std::string parts;
    for (const char* name : {"tabs/daily", "tabs/story", "tabs/honours", "tabs/lead", "tabs/festival",
                             "tabs/festivalDaily", "foot/energies", "corner/shop", "foot/claimAll", "corner/renewal"})
      if (player.Sees(name)) parts += std::string(name).substr(std::string(name).find('/') + 1) + " ";
    return parts;
  }

  Player player;
};

TEST_F(TaskScreenTest, TheLobbyMarksAnHonourAlsoWhenNoQuestWaits) {
  auto& quests = CurrentUser().GetQuest();
  for (const auto& job : quests.QuestJob) job->SetStatus(Mirel::GlobalConstant::QUEST_STATUS_RECEIVE);
  quests.UpdateNewDailyQuest();
  quests.UpdateNewMainStoryQuest();
  EXPECT_TRUE(player.Sees("ui/dock/quests"));
}

TEST_F(TaskScreenTest, ARowHasRoomForFiveRewards) {
  player.Tap("Quests");
  for (const auto& row : engine::FindAll<QuestInfoView>()) {
    auto& rewards = const_cast<QuestData&>(*row->Model().Info.Get()).Rewards;
    rewards.resize(5, rewards.front());
    row->SetInfo();
  }
  player.Settle();  // and looks for what covers the buttons
}

TEST_F(TaskScreenTest, EachModeShowsItsParts) {
  using enum QuestUIData::TaskMode;
  player.Tap("Quests");
  EXPECT_EQ(Parts(), "daily story honours energies shop claimAll renewal ");
  player.Tap("Story");
  EXPECT_EQ(Parts(), "daily story honours energies shop claimAll ");
  player.Tap("Honours");
  EXPECT_EQ(Parts(), "daily story honours energies shop ");
  player.Back();
  player.Wait(1);
  Open(GuideTask);
  EXPECT_EQ(Parts(), "lead ");
  EXPECT_THAT(Rows(), ElementsAre("The First Step: Claim", "Met by Lamplight (claimed)"));
  player.Back();
  player.Wait(1);
  Open(ActivityTask);
  EXPECT_EQ(Parts(), "festival festivalDaily claimAll ");
  EXPECT_EQ(Rows().front(), "A Light for Two: Claim");
  player.Tap("Festival");
  EXPECT_THAT(Rows(), ElementsAre("A Hundred Lamps: Claim", "The Night Watch", "Opening Night (claimed)"));
  auto& quest = const_cast<TypeCsvAchievement&>(*GameTables().GetAchievement(8042));
  std::tie(quest.jump_type, quest.jump_arg1) = std::pair(101, 50301);
  TaskPanelController::current->GoToQuest(8042, false);
  EXPECT_TRUE(player.WaitFor("There is no way there yet.")) << "no way leads to levels beside the story";
  player.Back();
  player.Wait(1);
  Open(AchievTask);
  EXPECT_EQ(Parts(), "festival festivalDaily ");
}

TEST_F(TaskScreenTest, AGuideQuestLeadsToItsPlaceAlsoAfterItsLesson) {
  const_cast<TypeCsvAchievement&>(*GameTables().GetAchievement(8012)).jump_type = 202;
  CurrentUser().GetQuest().ChangeQuest(MessageOf<achievemod::Result>(
      "Jobs { ID: 8012 Status: -1 Guide: true } Jobs { ID: 8023 Status: -1 Guide: true }"));
  Open(QuestUIData::TaskMode::GuideTask);
  EXPECT_THAT(Rows(), ElementsAre("The First Step: Go", "Met by Lamplight")) << "the second has no place of its own";
  player.Tap("Go");
  player.Wait(1);
  EXPECT_TRUE(UISceneManager::getInstance().CheckSceneIsShow(UISceneID::HERO_LIST_SCENE));
}

TEST_F(TaskScreenTest, BackFromADailyFestivalQuestAreTheFestivalsTasks) {
  const_cast<TypeCsvAchievement&>(*GameTables().GetAchievement(8051)).jump_type = 202;
  Open(QuestUIData::TaskMode::ActivityTask);
  TaskPanelController::current->GoToQuest(8051, false);
  player.Wait(1);
  player.Back();
  player.Wait(1);
  EXPECT_EQ(Parts(), "festival festivalDaily claimAll ");
}

TEST_F(TaskScreenTest, ARewardThatDoesNotFitCanWait) {
  constexpr int64_t kTea = 3003;
  const int64_t gold = CurrentPlayer().Gold();
  CurrentUser().GetPackage().ChangeItemCount(kTea, 999);
  player.Tap("Quests");
  for (const char* claim : {"daily/7/claim", "Claim all"}) {
    player.Tap(claim);
    EXPECT_TRUE(player.WaitFor("You cannot carry all of this. What does not fit is lost. Take it anyway?"));
    player.Tap("no");
    EXPECT_EQ(Rows().front(), "Light the Road: Claim");
  }
  player.Tap("daily/7/claim");
  player.Tap("yes");
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().Gold(), gold + 2000);
}

TEST_F(TaskScreenTest, ThePlayerClaimsByTaps) {
  const int64_t gold = CurrentPlayer().Gold();
  player.Tap("Quests");
  EXPECT_THAT(Rows(), ElementsAre("Light the Road: Claim", "A New Voice: Claim", "Three Battles a Day: Go",
                                  "Sharpen the Blades: Go", "Beyond the Gate", "Word from Home (claimed)",
                                  "First Light (claimed)"));
  player.Tap("daily/7/claim");
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().Gold(), gold + 2000);
  EXPECT_EQ(Rows().front(), "A New Voice: Claim");
  player.Tap("Claim all");
  player.Tap("Splendid");
  EXPECT_EQ(Rows().front(), "Three Battles a Day: Go");
  EXPECT_FALSE(player.Sees("Claim all"));
  EXPECT_FALSE(player.Sees("tabs/daily/badge"));
  player.Tap("Story");
  EXPECT_TRUE(player.Sees("Claim all"));
}

TEST_F(TaskScreenTest, ACounterThatMovesOnLeavesTheListWhereItIs) {
  player.Tap("Quests");
  player.Tap("Honours");
  const Ref<engine::ScrollView> list = TaskPanelController::current->UIAchieScorll;
  const auto place = [&] { return list->Owner()->LocalPosition().y; };
  const float top = place();
  list->MoveRelative({0, 100, 0});  // as if there were more
  const float end = place();
  ASSERT_NE(end, top);
  CurrentUser().GetAchievement().ChangeAchievement({}, {{8002, 0, 30, {"3300"}}});
  CurrentUser().GetQuest().ChangeQuest(MessageOf<achievemod::Result>("Metas { JobID: 8016 Meta: 4 }"));
  player.Wait(0.1f);
  EXPECT_TRUE(player.Sees("Defeat foes (3,300/5,000)"));
  EXPECT_EQ(place(), end);
}

TEST_F(TaskScreenTest, AnHonourWithoutACountShowsNone) {
  constexpr int kUncounted = 33;
  CurrentUser().GetAchievement().UpdateAchievements({{8002, -1}}, {{8002, 0, kUncounted, {"1"}}});
  player.Tap("Quests");
  player.Tap("Honours");
  EXPECT_TRUE(player.Sees("Defeat foes"));
}

TEST_F(TaskScreenTest, ARewardThatRaisesTheLevelIsFollowedByTheLevelUp) {
  CurrentPlayer().SetExp(590);  // 600 make a level
  player.Tap("Quests");
  player.Tap("Story");
  player.Tap("Claim");
  player.Tap("Collect");
  EXPECT_TRUE(player.WaitFor("Level up"));
  EXPECT_EQ(CurrentPlayer().Level(), 13);
  player.Tap("Splendid");
  EXPECT_TRUE(player.Sees("Mist Harbour"));
}

TEST_F(TaskScreenTest, AnAchievementIsClaimedByATap) {
  const int gems = CurrentPlayer().TotalDiamond();
  player.Tap("Quests");
  player.Tap("Honours");
  EXPECT_TRUE(player.Sees("Reach level 10 (10/10)"));
  EXPECT_TRUE(player.Sees("Defeat foes (3,212/5,000)"));
  player.Tap("honours/list/view/grid/5/claim");
  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), gems + 50);
  EXPECT_FALSE(player.Sees("Claim"));
  EXPECT_FALSE(player.Sees("tabs/honours/badge"));
}

TEST_F(TaskScreenTest, GoLeadsToTheQuestAndBackToTheTasks) {
  const std::pair<const char*, UISceneID> ways[] = {{"daily/5/go", UISceneID::LEVEL_SCENE},
                                                    {"daily/4/go", UISceneID::HERO_LIST_SCENE}};
  player.Tap("Quests");
  for (const auto& [button, screen] : ways) {
    player.Tap(button);
    player.Wait(1.5f);
    EXPECT_TRUE(UISceneManager::getInstance().CheckSceneIsShow(screen)) << button;
    player.Back();
    EXPECT_TRUE(player.WaitFor("Three Battles a Day")) << button;
  }
}

TEST_F(TaskScreenTest, AGuideQuestWhoseLessonIsMissingLeavesTheScreenUsable) {
  player.Expect("guide/lesson/lesson");
  CurrentUser().GetQuest().ChangeQuest(MessageOf<achievemod::Result>("Jobs { ID: 8023 Status: -1 }"));
  Open(QuestUIData::TaskMode::GuideTask);
  for (const char* control : {"Go", "Claim", "Collect"}) player.Tap(control);
}

// Their tab stays when the player opens his achievements next.
TEST_F(TaskScreenTest, AGuideQuestBeginsItsLessonAlsoBesideTheAchievements) {
  player.Expect("guide/lesson/lesson");
  CurrentUser().GetQuest().ChangeQuest(MessageOf<achievemod::Result>("Jobs { ID: 8023 Status: -1 }"));
  Open(QuestUIData::TaskMode::GuideTask);
  player.Back();
  player.Wait(1);
  Open(QuestUIData::TaskMode::AchievTask);
  player.Tap("tabs/lead");
  player.Tap("Go");
  player.Wait(1);
  EXPECT_TRUE(CurrentUser().GetQuest().GetJobByID(8023)->Guide());
}

TEST_F(TaskScreenTest, RowsFollowTheRecordAndKeepTheirObjects) {
  player.Tap("Quests");
  const auto rows = engine::FindAll<QuestInfoView>();
  CurrentUser().GetQuest().ChangeQuest(MessageOf<achievemod::Result>(
      "Jobs { ID: 8017 Status: 0 } Metas { JobID: 8016 Meta: 4 } Jobs { ID: 8011 Status: 1 }"));
  player.Wait(0.5f);
  EXPECT_THAT(Rows(), ElementsAre("Light the Road: Claim", "A New Voice: Claim", "Beyond the Gate: Claim",
                                  "Sharpen the Blades: Go", "Three Battles a Day (claimed)", "Word from Home (claimed)",
                                  "First Light (claimed)"));
  EXPECT_EQ(engine::FindAll<QuestInfoView>(), rows);
  const auto fourth = std::ranges::find(rows, 4, [](const auto& row) { return row->Model().Meta.Get(); });
  EXPECT_EQ((*fourth)->_conditionCount->Text(), "4" + ScreenTools::Tinted(" / 5", Kit::kMist));
  CurrentUser().GetQuest().UpdateQuest({});
  EXPECT_TRUE(player.WaitFor("No quests here today."));
}

TEST_F(TaskScreenTest, OnlyMembersOfAGuildSeeItsVitality) {
  const auto rewards = [&] {
    return TaskPanelController::current->grids[0]->FindChild("3")->Get<QuestInfoView>()->_reward->Children().size();
  };
  auto& guild = CurrentUser().GetGuild();
  for (const int state : {1, 0, 1}) {
    guild.SetGuildState(state);
    player.Tap("Quests");
    EXPECT_EQ(rewards(), 2u + state);
    player.Back();
    player.Wait(1);
  }
}

TEST_F(TaskScreenTest, APageOfOneQuestShowsItsRewards) {
  player.Tap("Quests");
  const auto panel = TaskPanelController::current;
  panel->rewardGrid = SceneObject::Create("page", panel->Owner())->Add<Mirel::View::Panel::UIPanelSingleContainer>();
  panel->SetReward(QuestData(8013));
  EXPECT_EQ(panel->rewardGrid->Children().size(), 2u);
}

TEST_F(TaskScreenTest, NothingIsClaimedWhileAnAnswerIsToCome) {
  player.Tap("Quests");
  Mirel::Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(
      std::make_shared<Mirel::Data::NetIO::GetServerTime>());
  TaskPanelController::current->getAllBtn->OnClick();
  TaskPanelController::current->Claim(8014);
  player.Wait(1);
  EXPECT_EQ(Rows().front(), "Light the Road: Claim");
}

}  // namespace
}  // namespace Tolvane
