#include <gtest/gtest.h>

#include "battle/results/BattleEndings.h"
#include "battle/skills/PropertiesVO.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/activities/expedition/ExpeditionBillboard.h"
#include "features/activities/expedition/ExpeditionManager.h"
#include "features/activities/expedition/ExpeditionMarkers.h"
#include "features/activities/expedition/ExpeditionUI.h"
#include "features/teams/selection/SelectCardsController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/RankData.h"
#include "proto/activity_play.pb.h"
#include "support/Player.h"
#include "support/Road.h"
#include "support/TestMessage.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;
using ScreenTools::IsShown;

class ExpeditionScreenTest : public testing::Test {
 protected:
  ExpeditionScreenTest() {
    player.EnterLobby();
    player.Wait(1);
    player.Tap("Explore");
    player.Tap("Expedition");
    player.Wait(1);
  }

  static ExpeditionUI& Map() { return *ExpeditionUI::current.Get(); }
  static Mirel::Data::Entity::Expedition& Record() { return CurrentUser().GetExpedition(); }

  // The quarter in view, the icons, the strip of chests, the progress, and the chest if it can be opened.
  static std::string Look() {
    std::string icons, chests;
    for (const auto& icon : Map().levelIconList) icons += "*#+"[static_cast<int>(icon->LevelState())];
    if (IsShown(Map().rewards)) {
      for (const auto& chest : Map().rewardsIcon->Children())
        chests += chest.As<ExpeditionRewardsIcon>()->icon->SpriteName().back();  // receivinG, received, receive
    }
    return fmt::format("{} {} {} {}{}", Map().chapterIndex, icons, chests,
                       IsShown(Map().clearAllIcon) ? "all" : Map().progressLabel->Text(),
                       IsShown(Map().chestsPanel) && IsShown(Map().openChestsButton) ? " chest" : "");
  }

  Player player;
};

TEST_F(ExpeditionScreenTest, StandsWhereThePlayerIs) {
  const std::pair<int, const char*> cases[] = {
      {1, "0 *########### gggg 1/12"},   {4, "0 ++*######### eggg 3/12 chest"}, {5, "1 +++*######## dggg 4/12"},
      {15, "3 +++++++++++* dddg 12/12"}, {16, "3 +++++++++++* ddde all chest"}, {17, "3 ++++++++++++  all"},
      {0, "3 ++++++++++++  all"}};
  for (const auto& [point, look] : cases) {
    Record().SetIndex(point);
    Map().OpenPanel(nullptr);
    player.Wait(1);
    EXPECT_EQ(Look(), look);
  }
}

TEST_F(ExpeditionScreenTest, AWonLevelIsNotFoughtAgainBesideItsChest) {
  Record().SetIndex(4);
  Map().OpenPanel(nullptr);
  player.Wait(1);
  player.Tap("general/sign");
  EXPECT_TRUE(player.WaitFor("You have won this challenge already."));
  player.Wait(2);
  EXPECT_TRUE(player.Sees("Open the chest"));
}

TEST_F(ExpeditionScreenTest, ThePlateUnderTheHeroineOpensHerLevel) {
  player.Tap("general/spot");
  EXPECT_TRUE(player.WaitFor("Choose team"));
}

TEST_F(ExpeditionScreenTest, AChestThatDoesNotOpenCanBeTriedAgain) {
  Record().SetIndex(4);
  Map().OpenPanel(nullptr);
  ScreenTools::Hide(Map().openChestsButton);
  ExpeditionManagerViewModel& element = Map().expeditionManagerView->Model();
  element.ReceiveChestResult = ExpeditionManagerViewModel::kFailed;
  element.FinishLoot();
  player.Wait(2);
  EXPECT_EQ(Look(), "0 ++*######### eggg 3/12 chest");
  EXPECT_FALSE(player.Sees("Loot"));

  player.Tap("Reset");
  player.Tap("yes");
  player.Wait(2);
  EXPECT_EQ(Look(), "0 *########### gggg 1/12");
  EXPECT_FALSE(player.Sees("Open the chest")) << "there is none at the start";
  player.Tap("Reset");
  EXPECT_TRUE(player.WaitFor("You have no resets left today."));
}

TEST_F(ExpeditionScreenTest, TheLastChestIsCelebrated) {
  Record().SetIndex(16);
  Map().OpenPanel(nullptr);
  player.Wait(1);
  player.Tap("ChestIcon/spot");
  player.WaitFor("Loot");
  player.Back();
  EXPECT_TRUE(player.WaitFor("The whole road shines!"));
  player.Tap("Splendid");
  player.Wait(1);
  EXPECT_EQ(Look(), "3 ++++++++++++  all");
}

TEST_F(ExpeditionScreenTest, TheRankingShowsThePlayerAndHisEarlierBrackets) {
  player.Tap("Ranking");
  player.Wait(1);
  ExpeditionBillboard& board = *engine::FindFirst<ExpeditionBillboard>().Get();
  ASSERT_EQ(board.scoreList->Children().size(), 3u);
  EXPECT_EQ(board.selectBox->Parent(), board.scoreList->Children()[1]->Owner());
  EXPECT_EQ(board.awardLoots->Children().size(), 3u) << "one for each part of his bracket";
  EXPECT_EQ(board.myRankingLabel->Text() + " " + board.totalValueLabel->Text() + " " + board.maxScoreLabel->Text(),
            "2 1,200 1,400");
  player.Tap("Earlier levels");
  EXPECT_TRUE(player.WaitFor("1Lv~9Lv"));
  EXPECT_FALSE(player.Sees("10Lv~19Lv"));
  player.Tap("Rules");
  player.Back();
  EXPECT_TRUE(board.IsOpen() && !IsShown(board.rulePanel)) << "the key closes what is on top";

  player.Expect("武器id错误!:99");
  player.Expect("the rank table has no bracket 7 in section 1");
  Record().SetRankDatas(MessageOf<apmod::RankDatas>(
      "Datas { RankType: 1 Data: 5000000000 Top { RoleID: 8 WeaponInstance { WeaponCardID: 99 } } "
      "RankLevelInfo { LevelType: 7 LtypeSection: 1 } } Datas { RankType: 2 Top { RoleID: 9 } }"));
  board.UpdatePanel();
  EXPECT_EQ(board.scoreList->Children().size(), 2u) << "of both rankings";
  EXPECT_FALSE(IsShown(board.selectBox));
  EXPECT_FALSE(IsShown(board.historyButton));
  EXPECT_EQ(board.myRankingLabel->Text() + " " + board.totalValueLabel->Text(), "? 5,000,000,000");
  Record().SetRankDatas({});
  board.UpdatePanel();
  EXPECT_TRUE(board.scoreList->Children().empty());
}

TEST_F(ExpeditionScreenTest, TheMapExplainsItself) {
  player.Tap("Guide");
  EXPECT_TRUE(player.WaitFor("Every island has three fights, and a chest at its end."));
}

TEST_F(ExpeditionScreenTest, ALevelIsFoughtAChestOpenedAndTheWalkReset) {
  constexpr int64_t kHeron = 1002;
  const int64_t score = Record().GetRankData().front()->Data;
  Record().ServantCardIDGroup.push_back(kHeron);  // she joins here
  player.Tap("general/sign");
  Road::OpenTeam(player);
  Road::Pick(player, {"Ember", "Red Kite"});
  const std::string life = SelectCardsController::current->hpText->Text();
  Road::StartFight(player);
  EXPECT_EQ(ScreenTools::Grouped(std::lround(HeroEntity::instance->GetProperty()->HP)), life);
  BattleEndings::Win(player);
  player.Tap("Tap to go on");
  player.WaitFor("Continue");
  player.Tap("Continue");
  player.WaitFor("Open the chest", 20);
  player.Tap("ChestProgressIcon");
  player.WaitFor("Loot");
  player.Back();
  player.Wait(2);
  EXPECT_EQ(Look(), "1 +++*######## dggg 4/12");
  EXPECT_EQ(std::ranges::count(Record().ServantCardIDGroup, kHeron), 1) << "the team stays";
  EXPECT_GT(Record().GetRankData().front()->Data, score);
  EXPECT_TRUE(player.Sees(ScreenTools::Grouped(Record().GetRankData().front()->Data)));
  player.Tap("Reset");
  player.Tap("yes");
  player.Wait(2);
  EXPECT_EQ(Look(), "0 *########### gggg 1/12");
  player.Back();
  EXPECT_TRUE(player.WaitFor("Explore"));
}

}  // namespace
}  // namespace Tolvane
