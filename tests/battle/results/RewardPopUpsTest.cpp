#include <gmock/gmock.h>

#include "battle/results/BattleEndings.h"
#include "battle/results/SettlementBuyItemPanel.h"
#include "config/ManagerCsv.h"
#include "engine/ui/Label.h"
#include "engine/ui/Widget.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/Progress.h"
#include "net/NetIOErrorCode.h"
#include "net/ProtocolManager.h"
#include "proto/level.pb.h"
#include "support/OnScreen.h"
#include "support/QueuedAwards.h"
#include "support/TestMessage.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/GetAwardsPanel.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace BattleEndings;
using ResType = GlobalEnum::ResType;
using testing::ElementsAre;
using testing::Pair;

LotteryLootData Gold(int amount) { return {ResType::Gold, amount}; }
LotteryLootData Portrait() { return {0, ResType::Avatar, 2, 1, true}; }

class RewardPopUpsTest : public testing::Test, public Player {
 protected:
  RewardPopUpsTest() { EnterLobby(); }

  void AwaitClosed() {
    WaitUntil([] { return !GetAwardsPanel::IsShown(); }, "the pop-up to close");
  }
};

TEST_F(RewardPopUpsTest, RewardsOfABattleComeAfterItOneAtATime) {
  int closed = 0;
  Start(*this);
  GetAwardsPanel::ShowAwards({Gold(111)}, [&] { ++closed; });
  GetAwardsPanel::ShowAwards({Gold(222)});
  Lose(*this);
  EXPECT_FALSE(GetAwardsPanel::IsShown());
  Tap("Tap to go on");
  Tap("Leave");
  WaitFor("x111", 20);
  EXPECT_FALSE(Sees("x222"));

  const int backActions = UIWindowsManager::GetInstance().Count();
  const Vec2 close = OnScreen::TapPointOf(GetAwardsPanel::GetInstance()->closeButton->Owner());
  for (int tap = 0; tap < 2; ++tap) {
    FingerDown(close);
    FingerUp(close);
  }
  EXPECT_EQ(UIWindowsManager::GetInstance().Count(), backActions) << "the back key waits for the next one";
  WaitFor("x222");
  EXPECT_EQ(closed, 1);
  Back();
  AwaitClosed();
}

TEST_F(RewardPopUpsTest, TheRevealPausesForAUniqueItem) {
  GetAwardsPanel::ShowAwards({Gold(111), Portrait(), Gold(222)});
  Tap("Skip");
  WaitFor("Something new");
  Wait(1);
  const auto lastCell = GetAwardsPanel::GetInstance()->lootContainer->Children().at(2)->Owner();
  EXPECT_LT(lastCell->LocalScale().x, 1);
  Tap("Lovely");
  WaitFor("x222");
  Tap("Collect");
  AwaitClosed();
}

TEST_F(RewardPopUpsTest, TheRowOfTheLastRewardComesIntoViewAlone) {
  GetAwardsPanel::ShowAwards({Gold(1), Gold(2), Gold(3), Gold(4), Gold(5), Gold(6), Gold(777)});
  Wait(0.5f);
  EXPECT_FALSE(Sees("list/bar")) << "while the box is closed";
  Tap("Skip");
  WaitFor("x777");
  const auto& list = GetAwardsPanel::GetInstance()->lootContainer;
  const auto areaOf = [](const Ref<SceneObject>& part) { return *OnScreen::AreaOf(*part->Get<engine::Widget>()); };
  const auto isAlone = [&] {
    const engine::Box2 view = areaOf(list->Owner());
    const engine::Box2 first = areaOf(list->Children().front()->Owner()),
                       last = areaOf(list->Children().back()->Owner());
    const bool isFirstHidden = first.max.y <= view.min.y || first.min.y >= view.max.y;
    return isFirstHidden && last.min.y >= view.min.y && last.max.y <= view.max.y;
  };
  WaitUntil(isAlone, "the last row alone in view");
  EXPECT_TRUE(Sees("list/bar")) << "there is more above it";
  Tap("Collect");
  AwaitClosed();
}

TEST_F(RewardPopUpsTest, ClosingEndsTheReveal) {
  GetAwardsPanel::ShowAwards({Portrait()});
  Tap("Collect");
  Wait(3);
  EXPECT_FALSE(Sees("Something new"));
  EXPECT_FALSE(GetAwardsPanel::IsShown());
}

TEST_F(RewardPopUpsTest, ALevelUpTravelsWithItsOwnReward) {
  GetAwardsPanel::ShowAwards({Gold(111)});
  GetAwardsPanel::ShowQuastFallItem(0, 12, 13, 20, 80, {{.LootType = 13, .Value = 222}});
  const Ref<GetAwardsPanel> panel = GetAwardsPanel::GetInstance();
  Tap("Collect");
  WaitFor("x222");
  ASSERT_TRUE(panel);
  QueuedAwards held;
  Tap("Collect");
  AwaitClosed();
  EXPECT_FALSE(panel);
  const auto last = MngrAntMethod::instance()->GetCurrPlayList().back();
  const auto* levelUp = dynamic_cast<MngrAntMethodData::IMngrAntMethod_ShowLevelUP*>(last.get());
  ASSERT_TRUE(levelUp);
  EXPECT_EQ(levelUp->AfterLv, 13);
}

TEST_F(RewardPopUpsTest, BuildersGatherTheirLists) {
  QueuedAwards queue;
  const auto queued = [&] {
    std::vector<std::pair<int64_t, int>> cells;
    for (const LotteryLootData& cell : queue.Take()) cells.emplace_back(cell.rawID, cell.rawNum);
    return cells;
  };
  GetAwardsPanel::ShowGuildServantReward(0, 70);
  EXPECT_THAT(queued(), ElementsAre(Pair(13, 70)));
  GetAwardsPanel::ShowShowPayFallItem(1010102, true);
  EXPECT_THAT(queued(), ElementsAre(Pair(13, 1000), Pair(3002, 2))) << "a pack shows its contents";
  GetAwardsPanel::ShowShowPayFallItem(1010101, true);
  EXPECT_THAT(queued(), ElementsAre(Pair(3002, 1))) << "no bonus is listed for it";
  GetAwardsPanel::ShowOpenChestFallItem(3075, 0, 2);
  EXPECT_THAT(queued(), ElementsAre(Pair(3002, 6), Pair(3022, 2), Pair(3011, 10), Pair(3085, 2)));
  GetAwardsPanel::ShowOpenChestFallItem(3075, 3022, 4);
  EXPECT_THAT(queued(), ElementsAre(Pair(3022, 4)));
  GetAwardsPanel::ShowOpenChestFallItem(3041, 0, 1);
  EXPECT_THAT(queued(), ElementsAre()) << "a pack is no chest";
  EXPECT_EQ(GetAwardsPanel::ContentsOf(*GameTables().GetItem(3041), 0, 2).at(0).rawNum, 2000) << "of gold";
  GetAwardsPanel::ShowMailFallItem({{.LootType = 4, .LootID = 2402}});
  EXPECT_TRUE(queue.Take().at(0).isWeaponFirstGet);
}

TEST_F(RewardPopUpsTest, PiecesComeOfTheWeaponThatWasPaidFor) {
  constexpr int64_t kTideSickles = 2201, kTheirPiece = 3011;
  const int64_t gold = CurrentPlayer().Gold();
  const int held = CurrentUser().GetPackage().GetItemNum(kTheirPiece);
  CurrentUser().GetProgress().TargetWeapon = kTideSickles;
  WinWeaponMaterial(*this);
  EXPECT_EQ(CurrentPlayer().Gold(), gold - 1000 + 300);
  EXPECT_GE(CurrentUser().GetPackage().GetItemNum(kTheirPiece), held + 2);
}

TEST_F(RewardPopUpsTest, FurtherMaterialIsDrawnForDiamonds) {
  WinWeaponMaterial(*this);
  const auto panel = engine::FindFirst<SettlementBuyItemPanel>();
  ASSERT_TRUE(panel);
  EXPECT_EQ(panel->currencyLabel->Text(), "10");
  const int64_t diamonds = CurrentPlayer().TotalDiamond();
  const auto draw = [&] {
    Tap("Draw");
    Tap("yes");
    WaitUntil([&] { return !panel->isSelectRunning; }, "the end of the draw");
  };
  draw();
  EXPECT_THAT(panel->buyStateList, ElementsAre(true, true, false, false));
  EXPECT_EQ(CurrentPlayer().TotalDiamond(), diamonds - 10);
  EXPECT_EQ(panel->currencyLabel->Text(), "20");

  auto& bag = CurrentUser().GetPackage();
  const int64_t last = panel->rawList.back();
  const int held = bag.GetItemNum(last);
  bag.ChangeItemCount(last, 999);
  Tap("Draw");
  EXPECT_TRUE(Sees("Spend gems on another draw? You cannot carry more of some of these and would lose them."));
  Tap("no");
  bag.ChangeItemCount(last, held - bag.GetItemNum(last));

  draw();
  EXPECT_THAT(panel->buyStateList, ElementsAre(true, true, true, false));

  Expect("*");  // a refusal is logged at length
  Tap("Draw");
  const Vec2 yes = OnScreen::TapPointOf(OnScreen::FindControl("yes"));
  FingerDown(yes);
  FingerUp(yes);
  ASSERT_TRUE(panel->isSelectRunning);
  const auto pending = Data::NetIO::ProtocolManager::GetInstance().MsgPool;
  for (const auto& [id, request] : pending) request->OnInternalError(Data::NetIO::NetIOErrorCode::E999999);
  EXPECT_FALSE(panel->isSelectRunning);
}

TEST(WeaponMaterial, IsDrawnFourTimesHoweverMuchThereIs) {
  const std::string won = R"(OneOfRandom { id: 3011 } RandomLoot { id: 3012 } RandomLoot { id: 3013 }
    RandomLoot { id: 3021 } RandomLoot { id: 3022 } RandomLoot { id: 3021 } RandomLoot { id: 3022 })";
  Player player({.replies = {{"PushWeaponDailyProgress", MessageOf<levelmod::BattleResult>(won).SerializeAsString()}}});
  player.EnterLobby();
  CurrentPlayer().SetDiamond(100);
  WinWeaponMaterial(player);
  const auto panel = engine::FindFirst<SettlementBuyItemPanel>();
  for (int draw = 0; draw < 4; ++draw) {
    player.Tap("Draw");
    player.Tap("yes");
    player.WaitUntil([&] { return !panel->isSelectRunning; }, "the end of the draw");
  }
  EXPECT_FALSE(player.Sees("Draw"));
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
