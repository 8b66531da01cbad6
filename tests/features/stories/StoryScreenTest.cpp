#include <gmock/gmock.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvActivityGames.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/stories/ActivityStories.h"
#include "features/stories/PRP_DetailListPanel.h"
#include "features/stories/StoryIcons.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "model/progress/Story.h"
#include "support/Player.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane {
namespace {

using namespace Mirel::View;
using UIFrame::UISceneID;

class StoryScreenTest : public testing::Test {
 protected:
  StoryScreenTest() { player.EnterLobby(); }

  void OpenLibrary() {
    player.Tap("Options");
    player.Tap("UserSettingPanel/tab1");
    player.Tap("Stories");
  }
  static bool Shows(UISceneID screen) { return UIFrame::UISceneManager::getInstance().CheckSceneIsShow(screen); }
  static bool IsPlaying() { return Mirel::Guide::GuideLessonExecutor::GetInstance().isRunning(); }
  static int Bookmarks() { return CurrentUser().GetPackage().GetItemNum(3034); }
  // The parts and chapters that are marked
  template <class Icon>
  static std::string Chosen() {
    std::string chosen;
    for (const auto& icon : engine::FindAll<Icon>()) {
      if (icon->select && icon->select->ActiveInHierarchy()) chosen += icon->nameLabel->Text();
    }
    return chosen;
  }

  Player player;
};

TEST_F(StoryScreenTest, APartIsWatchedAgainAndTheListRemembersIt) {
  OpenLibrary();
  player.Tap("Side stories");
  EXPECT_TRUE(player.WaitFor("This has not opened yet."));
  player.Tap("Main story");
  EXPECT_EQ(Chosen<Panel::PRP_ChapterIcon>(), "The Old Belfry") << "the one before the last locked chapter";
  player.Tap("Mist Harbour");
  EXPECT_EQ(Chosen<Panel::PRP_LevelIcon>(), "");
  player.Tap("A Guest in the Mist");
  player.WaitUntil(&IsPlaying, "the story");
  Mirel::Guide::GuideLessonExecutor::GetInstance().TryEndLessonOnInterrupted();
  player.WaitUntil([] { return !IsPlaying(); }, "its end");
  player.Wait(2);
  player.Tap("left/back");
  player.Tap("Main story");
  EXPECT_EQ(Chosen<Panel::PRP_LevelIcon>(), "A Guest in the Mist");
}

TEST_F(StoryScreenTest, ALockedPartNamesItsLevelAndAnOldOneItsPrice) {
  OpenLibrary();
  player.Tap("Main story");
  player.Tap("The Ember Road");
  EXPECT_TRUE(player.Sees("Opens at level 20"));
  player.Tap("The Old Belfry");
  player.Tap("Lumi Remembers");
  EXPECT_TRUE(player.Sees("A level comes first"));
  player.Tap("yes");
  player.WaitUntil([] { return Shows(UISceneID::LEVEL_SCENE); }, "the map");
  player.Wait(2);
  player.Tap("left/back");
  player.Wait(1);
  if (!player.Sees("Festival stories")) player.Tap("left/back");
  player.Tap("Festival stories");
  player.Tap("The Night of Lanterns");
  player.Tap("One Lantern Too Many");
  const int bookmarks = Bookmarks();
  EXPECT_TRUE(player.Sees("Use a bookmark to open it?"));
  player.Tap("yes");
  player.WaitUntil(&IsPlaying, "the story of a festival that is over");
  EXPECT_EQ(Bookmarks(), bookmarks - 1);
}

TEST_F(StoryScreenTest, AnotherChapterLeavesTheListsAsTheyLook) {
  const auto look = [] {
    const Ref<Panel::PRP_ActivityDetail> list = engine::FindFirst<Panel::PRP_ActivityDetail>();
    const auto later = list->levels->Children().back().As<Panel::PRP_LevelIcon>();  // "To be continued"
    return std::pair(list->chapters->Children().front()->Owner()->Position().y, later->bg->SpriteName());
  };
  OpenLibrary();
  player.Tap("Festival stories");
  player.Tap("The Night of Lanterns");
  const auto first = look();
  player.Tap("PRP_ActivityDetail/chapters/view/grid/6030001");
  player.Tap("PRP_ActivityDetail/chapters/view/grid/6030002");
  EXPECT_EQ(look(), first);
}

TEST_F(StoryScreenTest, ThePageOpensOnTheFestivalThatIsOn) {
  const int64_t festival = CurrentUser().getActivityPlay().Serial();
  const_cast<TypeCsvActivityGames*>(GameTables().GetActivityGames(festival))->story_group = 6030002;
  OpenLibrary();
  player.Tap("Festival stories");
  EXPECT_EQ(Panel::PRP_ActivityPanel::current->currentSelectItemLabel->Text(), "The Night of Lanterns");
  EXPECT_TRUE(player.Touch("PRP_ActivityPanel/previous"));
}

TEST_F(StoryScreenTest, BetweenFestivalsThePageOpensOnTheFirstAndWithoutAnyItHasNoArrows) {
  CurrentUser().getActivityPlay().SetSerial(0);
  OpenLibrary();
  player.Tap("Festival stories");
  EXPECT_FALSE(player.Sees("PRP_ActivityPanel/previous"));
  EXPECT_TRUE(player.Sees("PRP_ActivityPanel/next"));
  player.Back();
  for (const int64_t festival : {6030001, 6030002}) CurrentUser().getStory().StoryGroups.Erase(festival);
  player.Tap("Festival stories");
  EXPECT_FALSE(player.Sees("PRP_ActivityPanel/next"));
}

TEST_F(StoryScreenTest, AFestivalThatIsDraggedToTheMiddleIsChosen) {
  OpenLibrary();
  player.Tap("Festival stories");
  EXPECT_EQ(Panel::PRP_ActivityPanel::current->currentSelectItemLabel->Text(), "The Stolen Flame");
  player.Drag("PRP_ActivityPanel/chapters/view/grid/6030001", {-400, 0});
  player.Wait(1);
  EXPECT_EQ(Panel::PRP_ActivityPanel::current->currentSelectItemLabel->Text(), "The Night of Lanterns");
  EXPECT_TRUE(player.Sees("PRP_ActivityPanel/previous"));
  EXPECT_FALSE(player.Sees("PRP_ActivityPanel/next"));
}

}  // namespace
}  // namespace Tolvane
