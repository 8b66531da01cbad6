#include <gtest/gtest.h>

#include "battle/results/BattleEndings.h"
#include "battle/results/SettlementCells.h"
#include "battle/results/SettlementUI.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvInstance.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableServantWeapon.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/Road.h"
#include "support/Stagehand.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace BattleEndings;

Ref<SettlementUI> Screen() { return engine::FindFirst<SettlementUI>(); }

TEST(SettlementTest, AWinShowsItsGainsAndLeadsToTheLobby) {
  Player player;
  player.EnterLobby();
  Start(player);
  Win(player);
  player.Wait(3);
  for (const char* shown : {"Victory", "Normal 2-2", "+300", "+6", "EXP+120"}) EXPECT_TRUE(player.Sees(shown)) << shown;
  EXPECT_NE(Screen()->timeLabel->Text(), "--:--");
  EXPECT_GT(Screen()->hp, 0);
  EXPECT_FALSE(player.Sees("head3"));
  EXPECT_FALSE(player.Sees("×2")) << "the rewards wait for the tap";

  player.Tap("Tap to go on");
  player.WaitFor("Continue");
  EXPECT_TRUE(player.Sees("×2"));
  EXPECT_TRUE(Screen()->settlementTask->mainTaskDataList.at(0)->isClear);
  EXPECT_FALSE(player.Sees("Fight again"));
  player.Tap("Continue");
  AwaitLobby(player);
  EXPECT_FALSE(Screen());
}

TEST(SettlementTest, ATeamOfThreeFightsAndGains) {
  constexpr int64_t kToven = 1003, kTovensWeapon = 2301;
  Player player;
  player.EnterLobby();
  CurrentUser().GetServantInfo().GetObservableServantsByID(kToven)->SetIsExist(true);
  CurrentUser().GetServantInfo().GetObservableServantWeaponByID(kToven, kTovensWeapon)->SetIsUnLock(true);
  Road::OpenMap(player);
  Road::OpenLevel(player);
  Road::OpenTeam(player);
  Road::Pick(player, {"Ember", "Lumi", "Red Kite"});
  Road::StartFight(player);
  AwaitCombat(player);
  Win(player);
  player.Tap("Tap to go on");
  player.WaitFor("Continue");
  EXPECT_EQ(Screen()->servantDataList.size(), 3u);
  EXPECT_TRUE(player.Sees("head3"));
  EXPECT_FALSE(player.Sees("head4"));
}

TEST(SettlementTest, ADefeatAdvisesAndOffersAnotherFightForStamina) {
  Player player;
  player.EnterLobby();
  const int64_t gold = CurrentPlayer().Gold();
  const int64_t threshold = GameTables().GetInstance(SampleBattle::kLevel)->lose_type_value;
  Start(player);
  CurrentUser().CurrentCombatScoreBeforeBattle = threshold;
  Lose(player);
  player.Tap("Tap to go on");
  player.WaitFor("Train servants");
  EXPECT_TRUE(player.Sees("0.0%"));
  EXPECT_FALSE(player.Sees("sweep/done"));

  CurrentPlayer().SetStamina(5);
  player.Tap("Fight again");
  player.WaitFor(GameTables().GetNameStatic("CE41128"));
  CurrentPlayer().SetStamina(6);
  player.Tap("Fight again");
  AwaitCombat(player);
  EXPECT_FALSE(Screen());

  CurrentUser().CurrentCombatScoreBeforeBattle = threshold + 1;
  Lose(player);
  player.Tap("Tap to go on");
  player.WaitFor("Keep moving");
  player.Tap("Leave");
  AwaitLobby(player);
  EXPECT_EQ(CurrentPlayer().Gold(), gold);
}

TEST(SettlementTest, WritesTimeAndHealth) {
  for (const auto& [seconds, text] : {std::pair{0, "--:--"}, {75, "01:15"}, {3725, "02:05"}})
    EXPECT_EQ(SettlementUI::TimeText(seconds), text);
  const struct {
    float hp, most;
    const char* text;
  } cases[] = {{999, 1000, "99.9%"}, {50, 50, "100%"}, {1, 3, "33.3%"}, {5, 0, "0.0%"}, {-20, 100, "0.0%"}};
  for (const auto& each : cases) EXPECT_EQ(SettlementUI::HealthText(each.hp, each.most), each.text);
}

TEST(SettlementTest, ExperienceFollowsTheStaminaSpent) {
  Stagehand player;
  const struct {
    int type;
    bool isWin;
    int weaponWins, experience;
  } cases[] = {{2, true, 0, 6},  {2, false, 0, 1},  {10, true, 0, 0}, {18, false, 0, 0},
               {14, true, 2, 6}, {14, true, 3, 12}, {14, false, 3, 2}};
  TypeCsvInstance level = *GameTables().GetInstance(SampleBattle::kLevel);
  for (const auto& each : cases) {
    level.instance_type = each.type;
    EXPECT_EQ(SettlementUI::ExperienceOf(&level, each.isWin, each.weaponWins), each.experience) << each.type;
  }
  EXPECT_EQ(SettlementUI::ExperienceOf(nullptr, true, 0), 0);
}

TEST(SettlementTest, AHeadRunsThroughItsLevelUps) {
  Stagehand player;
  const auto head =
      UITool::GetPanel<SeetlementWatchmenUI>("UI/Prefab/Result/ServantHead", AssetsManager::AssetsType::UIPrefab);
  player.Wait(0.1f);
  head->Init({1001, 0, 1, 1, 3, 50, 10, 0, 0, 0});
  std::vector<std::string> levels;
  head->expBar->OnLevelChangeEvent += [&](Ref<BarBase> bar) { levels.push_back(bar->levelLabel->Text()); };
  head->PlayExpAnim();
  player.Wait(1.2f);
  EXPECT_EQ(levels, (std::vector<std::string>{"2", "3"}));
  EXPECT_TRUE(player.Sees("EXP+260"));
  EXPECT_TRUE(player.Sees("Level up!"));
  EXPECT_EQ(head->expBar->valueLabel->Text(), "10");
  EXPECT_FALSE(head->starArray[0]->ActiveSelf());

  head->expBar->Init(1, 0, {{2, 50}, {1, 0}});
  EXPECT_EQ(head->expBar->bar->FillAmount(), 0);
  head->expBar->SetValue(2, 50, BarBase::CHANGE_DURATION);
  player.Wait(0.5f);
  EXPECT_TRUE(player.Sees("Max"));
  EXPECT_EQ(head->expBar->bar->FillAmount(), 1);
}

TEST(SettlementTest, ARewardPopsInWhenItsEventsSaySo) {
  Stagehand player;
  player.Show(R"({"name": "cell", "components": [
      {"type": "TweenScale", "from": [0, 0, 0], "to": [1, 1, 1], "duration": 0.2},
      {"type": "SettlementLootUI", "photo": "cell/photo", "bg": "cell/bg", "countLabel": "cell/count", "Piece": "cell/piece",
       "tweenScale": "cell", "tweenRotation": "cell", "tweenAlpha": "cell"}],
      "children": [
        {"name": "photo", "components": [{"type": "UIImageSwitch"}]},
        {"name": "bg", "components": [{"type": "UIImageSwitch"}]},
        {"name": "count", "template": "ui/kit/text"}, {"name": "piece"}]})");
  const auto cell = Stagehand::Part<SettlementLootUI>("cell");
  cell->Owner()->SendMessage("SetLoot", {true, std::string("loot"), std::string("3"), 1, 3});
  EXPECT_EQ(cell->countLabel->Text(), "x3");
  EXPECT_EQ(engine::TypeRegistry::Instance().Find("SettlementLootUI")->Get(&*cell, "HasLoot"), engine::Value(true));
  cell->Owner()->SendMessage("Show", {std::string("0.3")});
  player.Wait(0.2f);
  EXPECT_EQ(cell->Owner()->LocalScale().x, 0);
  player.Wait(0.5f);
  EXPECT_EQ(cell->Owner()->LocalScale().x, 1);
}

TEST(SettlementTest, RankMarksReplaceTheirStripsAndStars) {
  Stagehand player;
  player.Show(R"({"name": "marks", "template": "ui/kit/sprite",
      "components": [{"type": "SetItemInfo", "rank": "marks/rank", "star": "marks/star", "back_ground": "marks"}],
      "children": [{"name": "rank", "children": [{"name": "kept"}]}, {"name": "star", "children": [{"name": "kept"}]}]})");
  const auto marks = Stagehand::Part<SetItemInfo>("marks");
  marks->back_ground->SetSheet(
      AssetsManager::LoadResources<engine::Atlas>("UI/FormalAtlas/Battle/Battle", AssetsManager::AssetsType::UIPrefab));
  marks->SetInfo(6, 3);
  ASSERT_EQ(marks->rank->ChildCount(), 3);
  EXPECT_EQ(marks->rank->Child(2)->LocalPosition().y, -14);
  EXPECT_EQ(marks->star->ChildCount(), 4);
  marks->SetInfo(16, 0);
  player.Wait(0.1f);
  EXPECT_EQ(marks->rank->ChildCount() + marks->star->ChildCount(), 2);
  EXPECT_EQ(marks->back_ground->SpriteName(), "Common_Head_3_1");
  for (const char* step : {"SetRank", "SetStar", "SetBackGround"})
    marks->Owner()->SendMessage(step, {std::string("5")});  // as events do
  EXPECT_EQ(marks->rank->ChildCount(), 2);
  EXPECT_EQ(marks->star->ChildCount(), 6);
  EXPECT_EQ(marks->back_ground->SpriteName(), "Common_Head_3_1");
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
