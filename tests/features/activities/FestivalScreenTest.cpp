#include <gtest/gtest.h>

#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "config/ManagerOfflineIO.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/activities/hub/AP5_Billboard.h"
#include "features/activities/hub/ActivePlayModePanel.h"
#include "features/activities/hub/ActivityBillboardPanel.h"
#include "features/activities/hub/ActivityMaterialPanel.h"
#include "features/activities/retired/AGP_BillboardPanel.h"
#include "features/guide/conversation/ConversationTextUI.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "model/player/ProtocolConstant.h"
#include "model/progress/Story.h"
#include "net/NetMsgSeq.h"
#include "proto/activity_play.pb.h"
#include "support/FestivalRules.h"
#include "support/TestMessage.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;
using Mirel::Playmode::BasicActivityPlayMode;

class FestivalScreenTest : public testing::Test {
 protected:
  FestivalScreenTest() {
    player.EnterLobby();
    player.Wait(1);
    player.Tap("Festival");
  }

  static Mirel::Data::Entity::ActivityPlay& Record() { return CurrentUser().getActivityPlay(); }

  Player player;
};

TEST_F(FestivalScreenTest, EachButtonLeadsOnOrSaysWhyNot) {
  struct Case {
    const char *button, *leadsTo, *closed, *delayed;  // the last two: nothing goes on, or only rewards can be taken
  };
  const char* over = "The event is closed.";
  const Case cases[] = {{"Dreaming Maze", "Potion", over, over},
                        {"Festival summon", "Summon", over, over},
                        {"Lantern Yard", "The First Barrel", over, "The First Barrel"},
                        {"right/story", "The First Spark", over, nullptr},
                        {"dock/quests", "A Light for Two", over, "A Light for Two"},
                        {"dock/shop", "Festival Stall", over, nullptr},
                        {"dock/ranking", "Total score", over, "Total score"}};
  const auto tap = [&](const char* button, const char* expected) {
    SCOPED_TRACE(button);
    player.Tap(button);
    EXPECT_TRUE(player.WaitFor(expected));
    player.Wait(1);
    if (!player.Sees("right/main")) player.Back();
    if (player.Sees("box/close") || player.Sees("parts/seen")) player.Back();
    player.Wait(2.5f);  // until a tip has gone
    EXPECT_FALSE(player.Sees("left/home")) << "the bar is the festival's again";
  };
  for (const Case& each : cases) tap(each.button, each.leadsTo);
  Record().SetActOpen(false);
  for (const Case& each : cases) tap(each.button, each.closed);
  Record().SetIsDelayOpen(true);
  for (const Case& each : cases) {
    if (each.delayed) tap(each.button, each.delayed);
  }
}

// That of an earlier festival is still for sale.
TEST_F(FestivalScreenTest, ItsStoryIsMarkedUntilItHasBeenWatched) {
  EXPECT_TRUE(player.Sees("right/story/new"));
  player.Tap("right/story");
  CurrentUser().getStory().CheckAndUnlockStory(6030001, 6030001001, true, 0);
  player.Back();
  EXPECT_FALSE(player.Sees("right/story/new"));
}

TEST_F(FestivalScreenTest, WhoGoesShoppingFromItsStoriesFindsTheShopsBar) {
  CurrentUser().GetPackage().ChangeItemCount(3034, -99);  // the bookmarks
  player.Tap("right/story");
  player.Tap("The Night of Lanterns");
  player.Tap("One Lantern Too Many");
  player.Tap("yes");
  player.Wait(2);
  EXPECT_TRUE(player.Sees("right/phone"));
  EXPECT_TRUE(ResBarPanelController::current->CellOf(GlobalEnum::ResouceType::Diamond));
}

TEST_F(FestivalScreenTest, TheGuideExplainsTheRunningGame) {
  const auto explains = [&](std::string_view text) {
    player.Tap("Guide");
    const auto isSaid = [text] {
      const auto talk = engine::FindFirst<Mirel::Guide::Content::ConversationTextUI>();
      return talk && talk->wordBoxLabel->Text().starts_with(text);
    };
    EXPECT_TRUE(player.WaitUntil(isSaid, text));
    player.Tap("Skip");
    player.Wait(1);
  };
  explains("Behind every door waits a fight.");
  FestivalRules::Begin(player, FestivalRules::kShrine);
  explains("Take the side paths first");
  FestivalRules::Begin(player, FestivalRules::kTower);
  explains("Each floor has a fight.");
  Record().SetActOpen(false);
  player.Tap("Guide");
  EXPECT_TRUE(player.WaitFor("The event is closed."));
}

TEST_F(FestivalScreenTest, AMaterialLevelIsSwept) {
  player.Tap("Lantern Yard");
  player.WaitFor("The First Barrel");
  const int battles = Record().BattleCount(), tickets = CurrentUser().GetPackage().GetItemNum(3053);
  player.Tap("The First Barrel");
  player.Tap("tickets/two");
  player.Wait(3);
  EXPECT_EQ(Record().BattleCount(), battles + 1);
  EXPECT_LT(CurrentUser().GetPackage().GetItemNum(3053), tickets);
}

TEST_F(FestivalScreenTest, ANewDayBringsBattlesForMaterialsOnTheOpenScreen) {
  player.Tap("Lantern Yard");
  const auto left = [] { return engine::FindFirst<ActivityMaterialPanel>()->canFightCountLabel->Text(); };
  EXPECT_EQ(left(), "2");
  Record().SetBattleCount(0);
  player.Wait(0.1f);
  EXPECT_EQ(left(), "3");
}

TEST_F(FestivalScreenTest, MaterialLevelsStayWhereThePlayerHasLeftThem) {
  std::vector levels(9, Record().AccelerateInstanceList().front());
  for (size_t i = 0; i < levels.size(); ++i) levels[i].ID += static_cast<int64_t>(i) % 2;
  Record().SetAccelerateInstanceList(levels);
  player.Tap("Lantern Yard");
  player.Tap("AMP_Item#6");
  player.WaitFor("Choose team");
  player.Back();
  player.Wait(1);
  EXPECT_TRUE(player.Touch("AMP_Item#6"));
}

TEST_F(FestivalScreenTest, MaterialLevelsShowTheirStepAndWhatTheyNeed) {
  player.Tap("Lantern Yard");
  player.WaitFor("The First Barrel");
  const auto levels = engine::FindFirst<ActivityMaterialPanel>()->items;
  levels->Create(std::vector{std::make_shared<AMP_ItemData>(50602, 4, true, false)});
  const Ref<AMP_Item> cell = levels->Children().at(0).As<AMP_Item>();
  EXPECT_EQ(cell->icon->SpriteName(), "Badge_Level_2");
  EXPECT_EQ(cell->info->SpriteName(), "Text_Level_5");
  EXPECT_EQ(cell->indexLabel->Text(), "Difficulty 5");
  EXPECT_FALSE(ScreenTools::IsShown(ScreenTools::Child(cell->star, "1")));
  EXPECT_TRUE(ScreenTools::IsShown(ScreenTools::Child(cell->star, "2")));
}

// The rows as "1 Jonas 16,490", the own one in brackets, and the own place.
std::string Board(const ActivityBillboardPanel& board) {
  std::string text;
  for (const auto& row : board.scoreList->Children()) {
    const auto item = row.As<AP5_BillboardItem>();
    const bool isOwn = ScreenTools::IsShown(board.selectBox) && board.selectBox->Parent() == item->Owner();
    const std::string line = fmt::format("{} {} {}", item->billboardItemData->index + 1, item->nameLabel->Text(),
                                         item->currencyLabel->Text());
    text += (isOwn ? "(" + line + ")" : line) + ", ";
  }
  return text + board.myRankingLabel->Text();
}

TEST_F(FestivalScreenTest, TheRankingShowsItsPagesAndTheOwnRow) {
  player.Tap("Ranking");
  player.WaitFor("Total score");
  const Ref<ActivityBillboardPanel> board = engine::FindFirst<ActivityBillboardPanel>();
  EXPECT_EQ(Board(*board), "1 Jonas 16,490, 2 Petra 12,080, (3 Mira 900), 4 Otto 850, 3");
  EXPECT_EQ(board->awardLoots->Children().size(), 3u);
  EXPECT_EQ(board->scoreDataList[0]->weaponAndSvDataList.size(), 2u);
  player.Tap("Lamps");
  EXPECT_EQ(Board(*board), "(1 Mira 120), 2 Petra 96, 3 Jonas 80, 1");
  EXPECT_FALSE(ScreenTools::IsShown(board->top3));
  player.Tap("Rules");
  player.Back();
  EXPECT_FALSE(ScreenTools::IsShown(board->rulePanel));
  EXPECT_TRUE(player.Sees("Lamps won"));

  BasicActivityPlayMode::SetRankDatas(
      MessageOf<apmod::RankDatas>("Datas { RankType: 2 RankPage: 1 NextRankTime: 9000000000 ArrData: 1200 Data: "
                                  "5000000000 Top { RoleID: 8 Name: '[b]' Head: 77 Title: 9 "
                                  "WeaponInstance { WeaponCardID: 99 } WeaponInstance { WeaponCardID: 2001 } } }"));
  player.Expect("武器id错误!:99");
  player.Tap("Scores");
  EXPECT_EQ(board->scoreList->Children().size(), 1u) << "with an unknown weapon and one without its servant";
  const auto stranger = board->scoreList->Children()[0].As<AP5_BillboardItem>();
  EXPECT_EQ(stranger->headIcon->SpriteName(), "") << "not another player's";
  EXPECT_EQ(stranger->titleLabel->Text(), "");
  EXPECT_TRUE(board->scoreDataList[0]->weaponAndSvDataList.empty());
  EXPECT_EQ(board->myRankingLabel->Text(), "?");
  EXPECT_EQ(board->totalValueLabel->Text(), "5,000,000,000");
  EXPECT_EQ(board->ranking1ValueLabel->Text() + board->ranking2ValueLabel->Text(), "1,2000");
  EXPECT_FALSE(player.Sees("Lamps"));

  BasicActivityPlayMode::SetRankDatas(
      MessageOf<apmod::RankDatas>("Datas { RankType: 2 RankPage: 4 NextRankTime: 9000000000 Rank: 7 }"
                                  "Datas { RankType: 2 RankPage: 1 NextRankTime: 9000000000 }"
                                  "Datas { RankType: 2 RankPage: 2 NextRankTime: 9000000000 }"
                                  "Datas { RankType: 2 RankPage: 3 NextRankTime: 9000000000 }"));
  board->UpdatePanel();
  player.Tap("Overall");
  EXPECT_EQ(Board(*board), "7") << "an activity may have more rankings";

  BasicActivityPlayMode::SetRankDatas({});
  board->UpdatePanel();
  EXPECT_EQ(Board(*board), "?");
  EXPECT_FALSE(player.Sees("Scores"));
  EXPECT_TRUE(board->awardLoots->Children().empty());
}

// No screen opens it, but templates of rule 3 may hold it.
TEST_F(FestivalScreenTest, TheSmallRankingMarksTheOwnRow) {
  BasicActivityPlayMode::SetRankDatas(MessageOf<apmod::RankDatas>(
      "Datas { RankType: 0 NextRankTime: 9000000000 Top { RoleID: 8 } Top { RoleID: 7000001 } }"));
  const Ref<SceneObject> object = SceneObject::Create("ranking", engine::FindFirst<ActivePlayModePanel>()->Owner());
  const auto panel = object->Add<AGP_BillboardPanel>();
  panel->items = object->Add<UIPanelSingleContainer>();
  panel->items->sourcePath = "UI/Prefab/BigActivity/AP5_BillboardItem";
  panel->selectBox = SceneObject::Create("mark", object);
  panel->UpdatePanel();
  ASSERT_EQ(panel->items->Children().size(), 2u);
  EXPECT_EQ(panel->selectBox->Parent(), panel->items->Children()[1]->Owner());
  engine::Destroy(object);
}

// Its state tells only then which game it has.
TEST(FestivalOpeningTest, WhoIsInTheLobbyWhenItBeginsCanPlay) {
  Player player({.replies = {{"GetActivityPlayInfo", ""}}});
  player.EnterLobby();
  ManagerOfflineIO::Answer(
      "Tolvane.Mirel.Data.NetIO.GetActivityPlayInfo",
      MessageOf<apmod::ActivityGameInstance>("IsOpen: true ActOpen: true Serial: 1 AccSet {}").SerializeAsString());
  Mirel::Data::NetIO::ProtocolConstant::Instance().NeedGetApInfo = 1;
  Mirel::Data::NetIO::NetMsgSeq::SendFollowUps({});
  player.Wait(1);
  player.Tap("Festival");
  player.Tap("right/main");
  EXPECT_TRUE(player.WaitFor("Potion"));
}

}  // namespace
}  // namespace Tolvane
