// Feeding a servant, its favour and outfits, and the places where pieces are found, played from the lobby.
#include <gmock/gmock.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvCV.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvServant.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextureWidget.h"
#include "features/chapters/sources/LevelButtonItem.h"
#include "features/growth/favour/ExpProps.h"
#include "features/growth/favour/FavorPanelControl.h"
#include "features/growth/favour/GetSVPieceWayPanel.h"
#include "features/growth/favour/ServantLevelUpPanel.h"
#include "features/servants/SentRequests.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ExpDevelopInfo.h"
#include "support/Player.h"
#include "support/SampleRole.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/buttons/PressButtons.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/UIResSpriteExGrid.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using ScreenTools::IsShown;
using UIFrame::UISceneID;

constexpr int64_t kBook = 3002, kChronicle = 3005;

class FavourTest : public testing::Test {
 protected:
  FavourTest() {
    player.EnterLobby();
    Servant(kEmber).UnlockServantImage(2);
  }

  void Open(const char* servant, const char* part) {
    player.Tap("dock/servants");
    player.Tap(servant);
    player.Tap(part);
  }

  static ServantLevelUpPanel& Feeding() { return *ServantLevelUpPanel::current; }
  static Ref<ExpProps> CellOf(int64_t item) {
    const std::vector<Ref<ExpProps>> cells = Feeding().expItemContainer->GetChildren<ExpProps>();
    return *std::ranges::find(cells, item, &ExpProps::id);
  }
  static int Held(int64_t item) { return Bag().GetItemNum(item); }

  Player player;
};

TEST_F(FavourTest, BookedItemsAreSentTogether) {
  Open("Lumi", "Level up");
  const int books = Held(kBook);
  player.Tap("+500");
  player.Tap("+500");
  EXPECT_EQ(CellOf(kBook)->Count(), books - 2);
  EXPECT_EQ(Held(kBook), books) << "only on the preview so far";
  EXPECT_EQ(Feeding().expDevelopInfo->LevelFake, 5);
  EXPECT_EQ(Servant(kLumi).Level(), 3);
  Feeding().Close();
  EXPECT_EQ(SentRequests(player), "30017 servantcardids=1002 items=3002 itemnums=2");
  EXPECT_EQ(Held(kBook), books - 2);
  EXPECT_EQ(Servant(kLumi).Level(), 5);
}

TEST_F(FavourTest, AnItemThatRunsOutSendsAll) {
  Bag().ChangeItemCount(kBook, 2 - Held(kBook));
  Open("Lumi", "Level up");
  Feeding().Use(CellOf(kBook), 1);
  EXPECT_EQ(SentRequests(player), "");
  Feeding().Use(CellOf(kBook), 1);
  EXPECT_EQ(SentRequests(player), "30017 servantcardids=1002 items=3002 itemnums=2");
  EXPECT_EQ(Feeding().expItemContainer->Data().size(), 2);
  Feeding().Close();
  EXPECT_EQ(SentRequests(player), "");
}

TEST_F(FavourTest, TheFirstItemsComeBackWhenTheLastIsUsedUp) {
  for (int64_t item : {kEmbersShard, kLumisShard, kFernsShard}) {
    const_cast<TypeCsvItem*>(GameTables().GetItem(item))->servant_exp = 20'000 + static_cast<int>(item);
    Bag().ChangeItemCount(item, 1 - Bag().GetItemNum(item));
  }
  Open("Ember", "Level up");
  const Vec3 begin = CellOf(kBook)->Owner()->Position();
  player.Tap(CellOf(kFernsShard)->Owner());
  player.Tap("Confirm");
  EXPECT_EQ(CellOf(kBook)->Owner()->Position(), begin);
}

TEST_F(FavourTest, ALargeItemIsNotWastedUnasked) {
  Open("Lumi", "Level up");
  player.Tap("+12,000");
  player.Tap("Cancel");
  EXPECT_EQ(CellOf(kChronicle)->Count(), 2);
  player.Tap("+12,000");
  player.Tap("Confirm");
  EXPECT_EQ(CellOf(kChronicle)->Count(), 1);
  EXPECT_EQ(Feeding().expDevelopInfo->LevelFake, 12);
  player.Tap("+500");
  EXPECT_EQ(CellOf(kBook)->Count(), 12) << "she is full";
  player.Tap("+500");
  Feeding().Close();
  EXPECT_EQ(SentRequests(player), "");
  EXPECT_EQ(Held(kChronicle), 1);
}

TEST_F(FavourTest, AHeldItemIsUsedAgainAndAgain) {
  Open("Lumi", "Level up");
  std::vector<int> ticks;
  CellOf(kBook)->longPressButton->OnTickEvent = {CellOf(kBook), [&](int num) { ticks.push_back(num); }};
  player.Hold("+500", 2);
  EXPECT_THAT(ticks, testing::SizeIs(7));
  EXPECT_GT(ticks.back(), ticks.front());
}

TEST_F(FavourTest, AHeldItemAsksOnce) {
  Open("Lumi", "Level up");
  player.Hold("+12,000", 1.5f, [this] {
    EXPECT_TRUE(player.Sees("More than needed"));
    player.Back();
    player.Wait(1);
    EXPECT_FALSE(player.Sees("More than needed"));
  });
  EXPECT_EQ(CellOf(kChronicle)->Count(), 2);
}

TEST_F(FavourTest, EachRewardIsTakenOnce) {
  CurrentUser().GetQuest().GetJobByID(kFavQuest)->SetStatus(0);
  Open("Ember", "Favour");
  const FavorPanelControl& page = *FavorPanelControl::current;
  EXPECT_EQ(FavorHead::current->level, 3);
  player.Tap("quest/claim");
  EXPECT_FALSE(IsShown(page.questBtn));
  EXPECT_EQ(FavorHead::current->level, 5) << "200 more";
  player.Tap("image2/claim");
  EXPECT_FALSE(IsShown(page.image2Btn));
  EXPECT_EQ(Servant(kEmber).FavorabilityLevel(), 5);
  EXPECT_EQ(FavorHead::current->level, 1) << "all are full";
}

TEST_F(FavourTest, TheLastRewardTakesTheMarkWithIt) {
  Servant(kEmber).SetFavorabilityLevel(5);  // the highest, so that no other change redraws the screen
  Open("Ember", "Favour");
  player.Tap("Outfits");  // the new one is seen
  player.Back();
  player.Tap("quest/claim");
  EXPECT_TRUE(player.Sees("Favor/badge"));
  player.Tap("image2/claim");
  EXPECT_FALSE(player.Sees("Favor/badge"));
}

TEST_F(FavourTest, ArrowsTellThatThereAreMoreWays) {
  Open("Ember", "Favour");
  FavorPanelControl& page = *FavorPanelControl::current;
  for (Ref<SceneObject>* arrow : {&page.topImg, &page.bottomImg}) *arrow = SceneObject::Create("arrow", page.mainView);
  const auto arrows = [&page] { return std::pair(IsShown(page.topImg), IsShown(page.bottomImg)); };
  page.InitMain();
  EXPECT_EQ(arrows(), std::pair(false, false)) << "all are in view";

  const_cast<TypeCsvServant*>(GameTables().GetServant(kEmber))->image_num = 4;
  page.InitMain();
  EXPECT_EQ(arrows(), std::pair(false, true));
  page.conditions->Scroll(-1);
  player.Wait(1);
  EXPECT_EQ(arrows(), std::pair(true, false)) << "after a turn of the wheel";
}

TEST_F(FavourTest, AServantWithoutAQuestHasNoRowForIt) {
  const_cast<TypeCsvServant*>(GameTables().GetServant(kLumi))->favorability_quest = 0;
  Open("Lumi", "Favour");
  EXPECT_FALSE(IsShown(FavorPanelControl::current->rows[0]));
  EXPECT_FALSE(player.Sees("Ways to win favour")) << "it would stand over nothing";
}

TEST_F(FavourTest, WhatIsShownLaterGetsAPlaceOfItsOwn) {
  const auto stand = [](const Ref<SceneObject>& one, const Ref<SceneObject>& other) {
    return IsShown(one) && IsShown(other) && one->LocalPosition() != other->LocalPosition();
  };
  Servant(kLumi).SetFavorabilityLevel(3);  // the next brings one thing
  Open("Lumi", "Favour");                  // and there is one way to it
  player.Tap(FavorPanelControl::current->headGrid->Owner()->Child(0));
  const Ref<SceneObject> rewards = FavorPanelControl::current->rewards;
  EXPECT_TRUE(stand(rewards->Child(0), rewards->Child(1)));
  player.Back();
  player.Tap("Ember");
  player.Tap("Favour");
  const auto& rows = FavorPanelControl::current->rows;
  EXPECT_TRUE(stand(rows[0], rows[1]));
}

TEST_F(FavourTest, ALevelPromisesOnlyTheVoiceLinesThatItAdds) {
  Open("Ember", "Favour");
  EXPECT_THAT(FavorPanelControl::current->GetCVDesc(3), testing::SizeIs(1));
  EXPECT_THAT(FavorPanelControl::current->GetCVDesc(4), testing::IsEmpty());
}

TEST_F(FavourTest, TenLevelsAndAllLinesOfOneHaveRoom) {
  const_cast<TypeCsvServant*>(GameTables().GetServant(kEmber))->favorability_level = 10;
  const_cast<TypeCsvCV*>(GameTables().GetCharVoice(kEmber))->favorability3 += "|99130101101|99130101103";
  Open("Ember", "Favour");
  EXPECT_TRUE(player.Sees("New voice line: Then a quicker one."));
  player.Tap("Outfits");
}

TEST_F(FavourTest, TheBackKeyLeadsFromTheOutfitsToTheFavour) {
  Open("Ember", "Favour");
  player.Tap("Outfits");
  player.Back();
  EXPECT_TRUE(player.Sees("Ways to win favour"));
  player.Back();
  EXPECT_FALSE(player.Sees("Ways to win favour"));
}

TEST_F(FavourTest, AnOutfitIsPutOn) {
  Open("Ember", "Favour");
  const FavorPanelControl& page = *FavorPanelControl::current;
  player.Tap("Outfits");
  EXPECT_TRUE(IsShown(page.normalImg) && IsShown(page.UseIngBnt) && IsShown(page.DisLastBtn));
  player.Tap("fashion/next");
  EXPECT_TRUE(IsShown(page.specialImg) && IsShown(page.SettingBtn) && IsShown(page.DisNextBtn));
  player.Tap("Wear");
  EXPECT_EQ(Servant(kEmber).CurrentImage(), 2);
  EXPECT_TRUE(IsShown(page.UseIngBnt));
  EXPECT_FALSE(IsShown(page.SettingBtn));
}

TEST_F(FavourTest, TheSourcesOfAPieceLeadThere) {
  const std::vector<UISceneID> places = {UISceneID::SHOP_SCENE, UISceneID::LEVEL_SCENE, UISceneID::LEVEL_SCENE,
                                         UISceneID::LEVEL_SCENE};
  const auto screen = [] { return UIFrame::UISceneManager::getInstance().GetCurrentUISceneState()->SceneID; };
  player.Tap("dock/servants");
  player.Tap("Ember");
  player.Tap("Stars");
  for (size_t i = 0; i < places.size(); ++i) {
    player.Tap("window/piece");
    player.Tap("Show the places");
    const auto panel = engine::FindFirst<GetSVPieceWayPanel>();
    ASSERT_EQ(panel->wayDataList.size(), places.size());
    panel->OnGotoWay(panel->instanceContainer->Children()[i].As<LevelButtonItem>());
    player.Wait(1);
    EXPECT_EQ(screen(), places[i]) << i;
    player.Back();
    player.Wait(1);
    ASSERT_EQ(screen(), UISceneID::SERVANT_DEVELOP_SCENE) << i;
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
