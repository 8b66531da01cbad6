#include "battle/results/BattleEndings.h"
#include "config/TypeCsvInstance.h"
#include "core/Edition.h"
#include "core/GUtilTime.h"
#include "engine/math/Shapes.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "features/chapters/daily/CTLD_SelectWeaponPanel.h"
#include "features/chapters/daily/ClimbTowerLevelDetail.h"
#include "features/chapters/daily/DailyPanelControl.h"
#include "features/chapters/daily/TrialSelectLevel.h"
#include "features/chapters/progress/ProgressSystemManager.h"
#include "features/chapters/retired/TrialPanelController.h"
#include "features/teams/TeamTest.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/TrialGlobal.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "support/Road.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;
using Mirel::View::UIFrame::UISceneID;
using Mirel::View::UIFrame::UISceneManager;

TEST(TrialDaysTest, AreNamedFromMondayToSunday) {
  Player player;
  player.EnterLobby();
  EXPECT_EQ(TrialGlobal::OpenDays(0b0010101), "Mon, Wed, Fri");
  EXPECT_EQ(TrialGlobal::OpenDays(0b1000000), "Sun");
  EXPECT_EQ(TrialGlobal::OpenDays(0), "");
  Edition::SetLanguage(Edition::Language::cn);
  EXPECT_EQ(TrialGlobal::OpenDays(0b0010101), "1，3，5");
}

class DailyScreensTest : public testing::Test {
 protected:
  DailyScreensTest() { player.EnterLobby(); }

  void OpenTrials() {
    player.Tap("Explore");
    player.Wait(1);
    player.Tap("Trials");
    player.Tap("tabs/trials");
  }
  // From the level's detail to victory, and back into the lobby.
  void Win() {
    Road::OpenTeam(player);
    Road::PickTeam(player);
    Road::StartFight(player);
    BattleEndings::Win(player);
    Road::LeaveResult(player);
    player.WaitUntil([] { return DailyPanelControl::current || ClimbTowerLevelDetail::current; }, "the lobby", 20);
    player.Wait(1);
  }
  static std::vector<int64_t> Chapters() {
    std::vector<int64_t> ids;
    for (const Ref<SceneObject>& item : DailyPanelControl::current->trialTable->Owner()->Children())
      ids.push_back(item->Get<DailyItem>()->isOpen ? item->Get<DailyItem>()->itemID : -item->Get<DailyItem>()->itemID);
    return ids;
  }

  Player player;
};

// The sample's trials are open every day; on Monday, Wednesday, Friday and Sunday; on the other days; and never.
TEST_F(DailyScreensTest, OpenTrialsComeFirst) {
  constexpr double kDay = 24 * 3600;
  OpenTrials();
  const std::vector<int64_t> even{3020001, 3020003, -3020002, -3020004}, odd{3020001, 3020002, -3020003, -3020004};
  for (int i = 0; i < 7; ++i) {
    const int day = GUtilTime::serverTimeLocalTime().Weekday();
    player.Tap("tabs/trials");
    EXPECT_EQ(Chapters(), day == 2 || day == 4 || day == 6 ? even : odd) << "day " << day;
    GUtilTime::SetServerTime(GUtilTime::serverTime() + kDay);
  }
}

TEST_F(DailyScreensTest, ATrialMayHaveAllFourteenDifficulties) {
  OpenTrials();
  for (const auto& chapter : DailyPanelControl::current->view->Model().DailyChapters) {
    while (chapter->Levels.Count() < 14) {
      const auto level = std::make_shared<DailyInstanceViewModel>();
      level->ID = chapter->Levels[0]->ID.Get();
      level->CanFight = true;
      chapter->Levels.Add(level);
    }
  }
  player.Tap("grid/1");
  player.Tap("view/level14");
  EXPECT_EQ(TrialLevelItem::current->itemIndex, 13);
}

TEST_F(DailyScreensTest, ManyRewardsOfATrialEndBeforeItsButton) {
  const TeamSteps::Edited level(GameTables().GetInstance(3120001001));
  level->instance_loot_equip1 = level->instance_loot_equip2 = level->instance_loot_equip3 = level->instance_loot_item1;
  level->instance_loot_item2 = level->instance_loot_item3 = level->instance_loot_item4 = level->instance_loot_item1;
  level->instance_loot_item5 = level->instance_loot_item6 = level->instance_loot_item1;
  OpenTrials();
  const TrialLevelItem& first = *DailyPanelControl::current->selectLevel->levelTrans[0].Get();
  ASSERT_EQ(first.reward->Children().size(), 9u);
  const auto area = [&](const Ref<SceneObject>& part) { return engine::Widget::Around(part, first.Owner()); };
  EXPECT_LT(area(first.reward->Owner()).max.x, area(first.selectImg->FindChild("go")).min.x);
}

TEST_F(DailyScreensTest, ATrialIsEnteredAndFoundAgain) {
  OpenTrials();
  player.Tap("grid/2");
  EXPECT_TRUE(player.Sees("This level is closed today."));
  player.Tap("grid/1");
  EXPECT_TRUE(player.Sees("levels/title"));
  player.Wait(3);  // for the first tip to go
  player.Tap("view/level2");
  EXPECT_TRUE(player.Sees("Your level is too low for this."));
  player.Tap("view/level1");
  player.Wait(1);
  ASSERT_TRUE(UISceneManager::getInstance().CheckSceneIsShow(UISceneID::LEVEL_DETAIL_SCENE));
  player.Back();
  player.Wait(1);
  EXPECT_EQ(DailyItem::current->itemID, 3020003);
  EXPECT_EQ(TrialLevelItem::current->id, 3120003001);

  player.Tap("view/level1");
  player.Wait(1);
  Win();
  EXPECT_EQ(DailyItem::current->itemID, 3020003);
  EXPECT_EQ(DailyPanelControl::current->selectLevel->number->Text(), "2") << "one of three entries is used";
  EXPECT_TRUE(CurrentUser().GetProgress().GetLevelByID(3120003002)->UnLocok()) << "the win opens the next fight";

  CurrentPlayer().SetStamina(0);
  player.Tap("view/level1");
  EXPECT_TRUE(player.Sees("You do not have enough stamina."));
}

TEST_F(DailyScreensTest, AButtonOfTheOlderScreenOpensItsTrial) {
  OpenTrials();
  const auto older = SceneObject::Create("older");
  older->SetActive(false);
  const auto panel = older->Add<TrialPanelController>();
  panel->selectLevel = DailyPanelControl::current->selectLevel;
  for (size_t i = 0; i < TrialGlobal::trialChapterIDs.size(); ++i) SceneObject::Create("button", older);
  panel->GoTrial(older->Child(2));
  EXPECT_EQ(TrialLevelItem::current->id, 3120003001);
  panel->GoTrial(older->Child(3));
  EXPECT_TRUE(player.Sees("This level is closed today."));
}

TEST_F(DailyScreensTest, TheShopLeadsBackToWhatWasChosenLast) {
  const auto visitShop = [this] {
    player.Tap("Gold/plus");
    player.Wait(1);
    player.Back();
    player.Wait(1);
    return DailyPanelControl::current->selectLevel->title->Text();
  };
  OpenTrials();
  player.Tap("grid/1");
  const std::string trial = DailyPanelControl::current->selectLevel->title->Text();
  const float height = DailyItem::current->Owner()->Position().y;
  EXPECT_EQ(visitShop(), trial);
  EXPECT_NEAR(DailyItem::current->Owner()->Position().y, height, 0.001f);
  player.Tap("view/level1");
  player.Wait(1);
  player.Back();
  player.Wait(1);
  player.Tap("tabs/errands");
  EXPECT_EQ(visitShop(), "Letters for the Harbour");
}

TEST_F(DailyScreensTest, TheWayBackOpensTheTabThatWasLeft) {
  OpenTrials();
  player.Tap("grid/1");
  const std::string trial = DailyPanelControl::current->selectLevel->title->Text();
  ScreenTools::GoTo(UISceneID::PACKAGE_SCENE);
  player.Settle();
  UISceneManager::getInstance().PackageGoto(1);  // an item leads to the money game
  player.WaitFor("A downpour");
  player.Back();
  player.Back();
  player.WaitFor("levels/title");
  EXPECT_EQ(DailyPanelControl::current->selectLevel->title->Text(), trial);
}

TEST_F(DailyScreensTest, ALockedTrialNamesALevelOnlyWhileThatIsMissing) {
  OpenTrials();
  player.Tap("grid/1");
  const auto expectLock = [](bool namesLevel) {
    const TrialLevelItem& second = *DailyPanelControl::current->selectLevel->levelTrans[1].Get();
    EXPECT_TRUE(ScreenTools::IsShown(second.lockImg));
    EXPECT_EQ(ScreenTools::IsShown(second.levelText), namesLevel);
  };
  expectLock(true);
  CurrentPlayer().SetLevel(25);
  player.Tap("grid/3");
  player.Tap("grid/1");
  expectLock(false);

  // The player comes back to the last level, and all levels are in view.
  const auto scrolled = [] { return DailyPanelControl::current->scroll->Owner()->LocalPosition().y; };
  const float top = scrolled();
  player.Tap("grid/0");
  player.Tap("view/level2");
  player.Tap("view/level2");
  player.Wait(1);
  player.Back();
  player.Wait(1);
  EXPECT_EQ(TrialLevelItem::current->itemIndex, 1);
  EXPECT_EQ(scrolled(), top);
}

TEST_F(DailyScreensTest, AMoneyGameWithoutTicketsLeadsToTheShop) {
  OpenTrials();
  player.Tap("tabs/game");
  player.Tap("A downpour");
  player.Tap("btnYes");
  player.Wait(1);
  EXPECT_TRUE(UISceneManager::getInstance().CheckSceneIsShow(UISceneID::SHOP_SCENE));
}

TEST_F(DailyScreensTest, AHighTowerOpensAtTheFloorToFightOn) {
  CurrentPlayer().SetLevel(25);
  auto& lobby = engine::ViewModelContainer::Current();
  auto& floors = lobby.Find<ProgressSystemManagerViewModel>()->WeaponDailyChapters[0]->Levels;
  while (floors.Count() < 9) floors.Add(lobby.Get<DailyInstanceController>().Create());
  player.Tap("Explore");
  player.Wait(1);
  player.Tap("Tower");
  EXPECT_TRUE(OnScreen::IsReachable(OnScreen::FindControl("Floor 2")));
}

TEST_F(DailyScreensTest, TheTowersWeaponsMoveUnderAFinger) {
  CurrentPlayer().SetLevel(25);
  for (const int64_t id : {1003, 1004}) CurrentUser().GetServantInfo().GetObservableServantsByID(id)->SetIsExist(true);
  player.Tap("Explore");
  player.Wait(1);
  player.Tap("Tower");
  player.Tap("target/change");
  const auto list = CTLD_SelectWeaponPanel::current->weaponContainer->Owner()->GetInChildren<engine::ScrollView>();
  const float before = list->Owner()->LocalPosition().y;
  player.Drag("weapons/1", {0, 100});
  EXPECT_GT(list->Owner()->LocalPosition().y, before);
}

TEST_F(DailyScreensTest, TheTowerDropsPiecesOfTheWeaponChosen) {
  player.Tap("options");
  player.Tap("Account");
  player.Type("gift/code", "LANTERN");
  player.Tap("Redeem");
  player.WaitFor("GetAwardsPanel");
  player.Tap("Collect");
  player.Wait(3);
  ASSERT_EQ(CurrentPlayer().Level(), 25) << "the gift brings the experience";
  player.Tap("Splendid");
  player.Tap("left/back");
  player.Tap("Explore");
  player.Wait(1);
  player.Tap("Tower");
  const Ref<ClimbTowerLevelDetail> tower = ClimbTowerLevelDetail::current;
  ASSERT_EQ(tower->levelDataList.size(), 4u);
  EXPECT_EQ(tower->countLabel->Text(), "2/3");

  player.Tap("target/weapon");
  player.Tap("Confirm");
  EXPECT_TRUE(player.Sees("No weapon is chosen: wins bring shards of any."));
  player.Wait(3);
  player.Tap("target/change");
  const auto& servants = CTLD_SelectWeaponPanel::current->weaponContainer->Children();
  const auto weaponOf = [&](int servant, int place) {
    return servants[servant].As<CTLD_WeaponIcon>()->weaponButtons[place];
  };
  player.Tap(weaponOf(1, 1)->Owner());
  EXPECT_TRUE(player.Sees("You do not have this weapon yet."));
  player.Tap(weaponOf(0, 0)->Owner());
  EXPECT_EQ(CTLD_SelectWeaponPanel::current->needGoldLabel->Text(), "3,000");
  player.Wait(3);  // for the first tip to go
  player.Tap("Confirm");
  EXPECT_TRUE(player.Sees("The next win costs 3,000 gold and brings shards of this weapon."));
  player.Wait(3);
  EXPECT_EQ(tower->selectWeaponID, weaponOf(0, 0)->id);
  EXPECT_EQ(CurrentUser().GetProgress().TargetWeapon, tower->selectWeaponID) << "it is paid for after the battle";

  player.Tap("Floor 4");
  EXPECT_TRUE(player.Sees("Your level is too low for this."));
  EXPECT_TRUE(player.Sees("Fight"));
  CurrentPlayer().SetLevel(12);
  tower->UpdatePanel();
  EXPECT_FALSE(player.Sees("Fight")) << "the next floor asks for a higher level";
  player.Tap("Floor 1");
  player.Wait(1);
  ASSERT_TRUE(UISceneManager::getInstance().CheckSceneIsShow(UISceneID::LEVEL_DETAIL_SCENE));
  player.Back();
  EXPECT_NE(ClimbTowerLevelDetail::current->selectWeaponID, 0) << "it stays chosen";
  player.Tap("Floor 1");
  player.Wait(1);
  constexpr int64_t kEmbersShard = 3001;
  const int64_t gold = CurrentPlayer().Gold();
  const int shards = CurrentUser().GetPackage().GetItemNum(kEmbersShard);
  Win();
  EXPECT_EQ(ClimbTowerLevelDetail::current->countLabel->Text(), "1/3");
  EXPECT_LT(CurrentPlayer().Gold(), gold);
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kEmbersShard), shards + 2);
}

}  // namespace
}  // namespace Tolvane
