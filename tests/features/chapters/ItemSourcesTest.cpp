// Where the materials of the forge are found, and the way there and back, played on the sample.
#include <gmock/gmock.h>

#include "battle/levels/PlayModeMngr.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvGoods.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvServantEquipClient.h"
#include "engine/ui/Label.h"
#include "features/chapters/AcquiringWay.h"
#include "features/chapters/daily/DailyPanelControl.h"
#include "features/chapters/detail/SelectLevelDetail.h"
#include "features/chapters/sources/LevelButtonItem.h"
#include "features/growth/development/DevelopmentViews.h"
#include "features/growth/equipment/EquipDetailPanel.h"
#include "features/growth/equipment/ForgeStep.h"
#include "features/growth/equipment/VGUSummary.h"
#include "features/lobby/MngrAntMethodData.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/ObservableSingleLevel.h"
#include "model/progress/Progress.h"
#include "model/shop/ShopAllSets.h"
#include "rules/ShopInfoHelper.h"
#include "support/Player.h"
#include "support/Road.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/ItemStage.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using testing::ElementsAre;

auto& Record(int64_t level) { return *CurrentUser().GetProgress().GetLevelByID(level); }

class ItemSourcesTest : public testing::Test {
 protected:
  static constexpr int64_t kSwept = 3110001001, kLocked = 3110002003, kHard = 3110002004, kDaily = 50301, kTrial = 503;
  static constexpr int64_t kShop = 47000004;

  ItemSourcesTest() { player.EnterLobby(); }

  void OpenForge(const char* servants = "dock/servants") {
    player.Tap(servants);
    player.Tap("Lumi");
    player.Tap("Gear");
    player.Tap("EquipSlots/5");
    player.Tap("info/formula");
  }
  // By the menu, from any screen that has one.
  void OpenAnotherLevel() {
    player.Tap("right/phone");
    OpenForge("screen/servants");
    player.Tap("recipe/2/1");
    player.Tap("LevelButtonItem/go");
    player.Tap("2-1");
    ExpectLevel("2-1");
  }
  void ExpectLevel(const char* number) {
    player.WaitFor("Choose team");
    EXPECT_EQ(SelectLevelDetail::current->indexLabel->Text(), number);
  }
  // At most ten screens, so that a test fails when the way back is lost.
  void BackTo(const char* sight) {
    int left = 10;
    do {
      player.Back();
      player.Settle();
    } while (!player.Sees(sight) && --left > 0);
  }
  static const Ref<AcquiringWay>& Sources() { return ForgeStep::current->acquiringWay; }

  Player player;
};

// The row's text without its colours, and the buttons that it offers.
std::string Describe(const LevelButtonItem& row) {
  std::string text;
  bool isMarkup = false;
  for (char letter : row.levelName->Text()) {
    isMarkup = letter == '[' || (isMarkup && letter != ']');
    if (!isMarkup && letter != ']') text += letter;
  }
  if (IsShown(row.lockIcon)) text += " locked";
  if (IsShown(row.sweepButton)) text += " once";
  if (IsShown(row.multSweepButton)) text += " many";
  if (IsShown(row.gotoButton)) text += " go";
  return text;
}

TEST_F(ItemSourcesTest, ARowShowsWhatCanBeDoneWithItsSource) {
  Record(kHard).SetIsClear(true);
  Record(kHard).SetCanSweep(true);
  Record(kHard).SetBattleCount(0);
  const Ref<SceneObject> place = AddStage();
  const auto rowOf = [&](int64_t level, int64_t shop) {
    const auto data = std::make_shared<LevelButtonItemData>(level, shop);
    return Describe(*UIPanelBase::Create(data, 1, place, AssetsType::UIPrefab).As<LevelButtonItem>());
  };
  EXPECT_EQ(rowOf(kSwept, 0), "MISSION 01-01 once many");
  EXPECT_EQ(rowOf(kHard, 0), "MISSION 02-04 (3/3 left) once many");
  EXPECT_EQ(rowOf(kLocked, 0), "MISSION 02-03 locked go");
  EXPECT_EQ(rowOf(kDaily, 0), "Wooden Guard (2/3 left) once many");
  EXPECT_EQ(rowOf(0, kShop), "Servants go");
  engine::Destroy(place);
}

// The levels of a trial share them.
TEST_F(ItemSourcesTest, ALevelWhoseEntriesWereUsedOnAnotherSaysSo) {
  CurrentUser().GetProgress().GetProgressByChapterID(kTrial)->SetCount(3);
  const auto data = std::make_shared<LevelButtonItemData>(kDaily, 0);
  const Ref<SceneObject> place = AddStage();
  const auto row = UIPanelBase::Create(data, 1, place, AssetsType::UIPrefab).As<LevelButtonItem>();
  row->Sweep(1);
  EXPECT_TRUE(player.WaitFor("You have no attempts left today."));
  player.Wait(3);  // for the first tip to go
  EXPECT_FALSE(row->Target());
  EXPECT_TRUE(player.WaitFor("You have used all of today's attempts."));
  engine::Destroy(place);
}

TEST_F(ItemSourcesTest, AShopThatIsNamedHasTheThingOnItsShelf) {
  const auto sells = [](int64_t bigSet, int64_t thing) {
    for (const int64_t id : Data::Entity::ShopInfoHelper::GetShopSetListInBigSet(bigSet)) {
      const auto* set = CurrentUser().GetShopAllSets().GetShopSetByID(id);
      for (const auto& shop : set ? set->Shops : std::vector<Data::Entity::Shop>()) {
        for (const auto& goods : shop.Goods) {
          if (GameTables().GetGoods(goods.ShopGoodID)->goods_id == thing) return true;
        }
      }
    }
    return false;
  };
  const auto check = [&](int64_t thing, int64_t bigSet) {
    EXPECT_TRUE(bigSet == 0 || sells(bigSet, thing)) << thing << " in " << bigSet;
  };
  for (int64_t id = 7001; const auto* gear = GameTables().GetServantEquipClient(id); ++id)
    check(id, gear->equip_gain_shop1);
  for (int64_t id = 3001; id < 3100; ++id) {
    if (const auto* item = GameTables().GetItemClient(id)) check(id, item->item_gain_shop1);
  }
}

TEST_F(ItemSourcesTest, ASweepRenewsTheCountAndAFailedOneShowsNoLoot) {
  OpenForge();
  player.Tap("recipe/2/1");
  const auto count = [] { return Sources()->needCountLabel->Text(); };
  EXPECT_EQ(count(), "Needed 3/1");
  const auto cells = Sources()->levelContainer->Children();
  EXPECT_EQ(cells.size(), 3u);

  player.Tap("LevelButtonItem/once");
  player.WaitFor("Battle 1");
  player.Tap("Collect");
  EXPECT_EQ(count(), "Needed 4/1");

  ProgressSystemManagerViewModel& progress = Sources()->servantEquipSweepView->Model();
  Sources()->cacheSweepArgu = SweepArgu(3010001, kSwept, 1);
  progress.SweepResult = ProgressSystemManagerViewModel::kSweepUnfinished;
  progress.SweepFinish();
  player.Wait(1);
  EXPECT_FALSE(player.Sees("Battle 1"));
}

TEST_F(ItemSourcesTest, ADailyLevelLeadsToItsOwnTab) {
  auto& screens = UIFrame::UISceneManager::getInstance();
  for (const auto& [level, chapter] : {std::pair(3120005001, 3020005), std::pair(3120001001, 3020001)}) {
    screens.DailyType = UIFrame::UISceneManager::Daily::Game;  // as a visit to the money game leaves it
    const Ref<SceneObject> place = AddStage();
    const auto data = std::make_shared<LevelButtonItemData>(level, 0);
    const auto target = UIPanelBase::Create(data, 1, place, AssetsType::UIPrefab).As<LevelButtonItem>()->Target();
    engine::Destroy(place);
    screens.Goto(screens.GetCurrentUISceneState(), target);
    player.Wait(1);
    EXPECT_EQ(DailyItem::current->itemID, chapter);
    EXPECT_TRUE(player.Sees("view/level1"));
    player.Back();
    player.Wait(1);
  }
}

TEST_F(ItemSourcesTest, TheWayBackFromAnotherLevelLeadsToTheLevelThatWasLeft) {
  Road::OpenMap(player);
  Road::OpenLevel(player);
  ExpectLevel("2-2");
  OpenAnotherLevel();
  Road::OpenTeam(player);
  Road::PickTeam(player);
  Road::StartFight(player);
  Road::Quit(player);
  player.WaitFor("2-1", 20);
  BackTo("Choose team");
  ExpectLevel("2-2");
}

TEST_F(ItemSourcesTest, TheWayBackFromAnotherLevelLeadsToTheExpedition) {
  player.Tap("Explore");
  player.Tap("Expedition");
  player.Tap("general/sign");
  ExpectLevel("03");
  OpenAnotherLevel();
  BackTo("Choose team");
  ExpectLevel("03");
}

TEST_F(ItemSourcesTest, TheWayBackFromAnotherLevelLeadsToTheTeamThatWasLeft) {
  Road::OpenMap(player);
  Road::OpenLevel(player);
  Road::OpenTeam(player);
  const auto level = Playmode::PlayModeMngr::CurrentMode()->GetInstanceID();
  player.Tap("middle/outfit");
  player.Tap("SgcClothItem#4");
  player.Tap("Buy");
  player.Tap("Confirm");
  player.Settle();
  player.Back();  // from the coupons' own window
  OpenAnotherLevel();
  BackTo("Choose your team");
  EXPECT_TRUE(player.Sees("Forest Warden"));
  player.Back();
  Road::PickTeam(player);
  Road::StartFight(player);
  EXPECT_EQ(Playmode::PlayModeMngr::CurrentMode()->GetInstanceID(), level);
  Road::Quit(player);
}

TEST_F(ItemSourcesTest, EachVisitToALevelLeadsBackToTheSameStepOfTheForge) {
  OpenForge();
  player.Tap("recipe/2/1");
  player.Tap("LevelButtonItem/go");
  player.WaitFor("2-2");
  player.Back();
  player.Tap("LevelButtonItem/go");
  player.Tap("2-2");
  Road::OpenTeam(player);
  Road::PickTeam(player);
  Road::StartFight(player);
  Road::Quit(player);
  player.WaitFor("2-2", 20);
  player.Back();
  player.WaitFor("forge/way");
  EXPECT_EQ(VGUSummary::current->servantCardID, 1002);
  EXPECT_EQ(VGUSummary::current->selcetIndex, 5);
  EXPECT_EQ(ForgeStep::current->currentForgeInfo->id, 7001);
  player.Tap("way/back");
  EXPECT_EQ(ForgeStep::current->currentForgeInfo->id, 7005);
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
