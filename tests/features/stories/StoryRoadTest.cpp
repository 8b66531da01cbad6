#include <gmock/gmock.h>

#include "config/Constants.h"
#include "engine/ui/Label.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/ConversationManager.h"
#include "features/guide/conversation/ConversationTextUI.h"
#include "features/guide/conversation/StoryRole.h"
#include "features/guide/conversation/StoryTransition.h"
#include "features/guide/stage/LogLayer.h"
#include "features/stories/StoryMiniPanel.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane {
namespace {

using namespace Mirel::Guide;
using Mirel::View::Panel::SMP_Story;
using Mirel::View::UIFrame::UISceneID, Mirel::View::UIFrame::UISceneManager;
using testing::ElementsAre;

class StoryRoadTest : public testing::Test {
 protected:
  StoryRoadTest() { player.EnterLobby(); }

  static bool IsPlaying() { return GuideLessonExecutor::GetInstance().isRunning(); }
  static Content::Stage& TheStage() { return *Content::Stage::GetExistedInstance(); }
  static bool Speaks(std::string_view words) {
    const auto& conversation = *TheStage().conversationMngr;
    return conversation.GetIsRunning() && conversation.textUI->wordBoxLabel->Text().starts_with(words);
  }
  // Each line takes two taps: one completes it, one goes on.
  void TapUntil(const std::function<bool()>& condition, std::string_view what) {
    for (int taps = 0; taps < 60 && !condition(); ++taps) {
      player.FingerDown({667, 375});
      player.FingerUp({667, 375});
      player.Wait(0.4f);
    }
    EXPECT_TRUE(condition()) << what;
  }
  static std::vector<float> PortraitPlaces() {
    std::vector<float> places;
    for (const auto& role : engine::FindAll<Content::StoryRole>()) places.push_back(role->Owner()->LocalPosition().x);
    std::ranges::sort(places);
    return places;
  }
  // Such as "PART.1-2", with a star for one that is new
  static std::vector<std::string> Strip() {
    std::vector<std::string> parts;
    for (const auto& icon : engine::FindAll<SMP_Story>())
      parts.push_back(icon->indexLabel->Text() + (icon->newIcon->ActiveSelf() ? "*" : ""));
    std::ranges::sort(parts);
    return parts;
  }

  Player player;
};

TEST_F(StoryRoadTest, ThePlayerBuysAStoryOnTheStripAndIsOfferedTheNextOne) {
  const int64_t diamonds = CurrentPlayer().TotalDiamond();
  const auto strip = engine::FindFirst<Mirel::View::Panel::StoryMiniPanel>()->detail;
  EXPECT_TRUE(strip->GetAllInChildren<SMP_Story>(true).empty()) << "nobody sees them yet";
  player.Tap("unfold");
  EXPECT_THAT(Strip(), ElementsAre("PART.1-2*", "PART.1-3", "PART.2-1*"));
  player.Tap("The Keeper of the Light");
  player.Tap("yes");
  player.WaitUntil(&IsPlaying, "the story");

  TapUntil([] { return Speaks("Then up we go"); }, "the third speaker");
  player.Wait(1);
  EXPECT_TRUE(TheStage().storyTransition->GetIsRunning());
  EXPECT_THAT(PortraitPlaces(), ElementsAre(-396, 0, 396));
  TapUntil([] { return Speaks("The stairs are long"); }, "the aside");
  player.Tap("Log");
  EXPECT_THAT(TheStage().logLayer->label->Text(), testing::HasSubstr("One lantern still burns"));
  player.Tap("box/close");
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), diamonds);
  player.Tap("Skip");
  player.WaitUntil([] { return !IsPlaying(); }, "the end of the skipped story");

  player.Tap("Collect");
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), diamonds + 20);
  EXPECT_THAT(Strip(), ElementsAre("PART.1-3", "PART.2-1*", "PART.2-2"));

  player.Tap("Mist on the Stairs");
  player.Tap("yes");
  player.WaitUntil(&IsPlaying, "the next story");
  TapUntil([] { return !IsPlaying(); }, "its end");
  player.Tap("Collect");
  EXPECT_THAT(Strip(), ElementsAre("PART.2-2*", "PART.2-3", "PART.3-1"));
}

TEST_F(StoryRoadTest, AStoryOfAPastFestivalCostsAnItem) {
  const int64_t key = Constants::Id("SPECIAL_STORY_CURRENCY");
  auto& bag = CurrentUser().GetPackage();
  bag.ChangeItemCount(key, -bag.GetItemNum(key));
  for (const char* step : {"Options", "UserSettingPanel/tab1", "Stories", "Festival stories", "The Night of Lanterns"})
    player.Tap(step);
  player.Tap("One Lantern Too Many");
  player.Tap("box/yes");  // without the item, to the shop
  player.WaitUntil([] { return UISceneManager::getInstance().CheckSceneIsShow(UISceneID::SHOP_SCENE); }, "the shop");
  player.Back();

  bag.ChangeItemCount(key, 1);
  player.Tap("Festival stories");
  player.Tap("The Night of Lanterns");
  player.Tap("One Lantern Too Many");
  player.Tap("box/yes");
  player.WaitUntil(&IsPlaying, "the story");
  EXPECT_EQ(bag.GetItemNum(key), 0);
  player.Wait(2);
  ScreenTools::Alert("Shop", "A late delivery has arrived.");
  player.Tap("btnYes");     // over the story
  const auto leaves = [] {  // and not the game, however often the back key is pressed
    if (IsPlaying()) UIWindowsManager::GetInstance().DoCloseAction();
    return !IsPlaying();
  };
  player.WaitUntil(leaves, "the end of the story");
  player.Tap("Collect");
}

// The reply that begins a story may take a while.
TEST_F(StoryRoadTest, TheBackKeyAnswersANoticeThatCameBeforeTheStory) {
  ScreenTools::Alert("Shop", "A late delivery has arrived.");
  player.Wait(1);
  GuideLessonExecutor::GetInstance().StartStoryLesson(6030002001, {});
  player.Wait(2);
  for (const bool isNotice : {true, false}) {
    EXPECT_TRUE(IsPlaying());
    EXPECT_EQ(TheStage().IsAside(), isNotice);
    player.Back();
    player.Wait(2);
  }
  EXPECT_FALSE(IsPlaying());
}

}  // namespace
}  // namespace Tolvane
