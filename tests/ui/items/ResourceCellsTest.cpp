#include <gmock/gmock.h>

#include <limits>

#include "engine/ui/Atlas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "support/TestLog.h"
#include "ui/items/ItemStage.h"
#include "ui/items/LotteryLoot.h"
#include "ui/items/UIResSpriteExGrid.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

class ResourceCellsTest : public ItemStageTest {
 protected:
  // Empty unless the sprite is shown and its atlas has it.
  static std::string Drawn(Ref<engine::Sprite> sprite) {
    const bool isDrawn =
        sprite && sprite->Owner()->ActiveSelf() && sprite->Sheet() && sprite->Sheet()->Find(sprite->SpriteName());
    return isDrawn ? sprite->SpriteName() : "";
  }
  static std::string Count(Ref<UIResSpriteEx> cell) {
    return cell->numLabel->Owner()->ActiveSelf() ? cell->numLabel->Text() : "";
  }
  static bool IsMarked(Ref<UIResSpriteEx> cell) { return cell->selectedSprite->Owner()->ActiveSelf(); }

  Ref<UIResSpriteExGrid> AddGrid(int count, int limit) {
    Ref<UIResSpriteExGrid> grid = engine::AddChild(stage)->Add<UIResSpriteExGrid>();
    grid->limit = limit;
    UIResSpriteExGrid::Records records;
    for (int i = 0; i < count; ++i) records.push_back(std::make_shared<UIRawResData>(3002));
    grid->SetData(records);
    return grid;
  }
};

TEST_F(ResourceCellsTest, OneCellShowsEveryKind) {
  const struct {
    LotteryLootData loot;
    std::string name, icon, frame, badge, count;
  } cases[] = {
      {{1002, ResType::Servant, 1}, "Lumi the Heron", "Servant10_102", "Common_Qulity_Head", "", ""},
      {{7005, 2}, "Night Watch Cloak", "Equip00_005", "Common_Qulity_Whole", "Common_Qulity_002_02", "x2"},
      {{3001, 9}, "Ember Shard", "Item00_001", "Common_Qulity_Item", "Common_Qulity_002_03", "x9"},
      {{3071, 3}, "Breastplate Shard", "Item00_101", "Common_Qulity_Shard", "Common_Qulity_003_04", "x3"},
      {{3003, ResType::Item, 0, 5, false},
       "Hot Tea",
       "Item00_003",
       "Common_Qulity_Whole",
       "Common_Qulity_002_04",
       "x5"},
      {{3072, -1}, "Mist Blade Shard", "Item00_102", "Common_Qulity_Head", "Common_Qulity_003_03", ""},
      {{3051, 7}, "Lamps", "Item00_016", "Common_Qulity_Item", "", "x7"},
      {{2001, ResType::Weapon, 1}, "Mist Blade", "Weapon10_001", "Weapon_Qulity_Possess", "Weapon_Icon_Two_Handed", ""},
      {{2201, ResType::WeaponAwake, 1},
       "Tide Sickles",
       "Weapon10_002",
       "Weapon_Qulity_Possess",
       "Weapon_Icon_Dual_S",
       ""},
      {{70000002, ResType::Fashion, 1},
       "Lantern Dress",
       "player_icon_102",
       "Common_Qulity_Whole",
       "Icon_DeviRode_Clothes",
       ""},
      {{0, ResType::Gold, 1200, 1, false}, "Gold", "Currency_Icon_Gold_Big", "Common_Qulity_Item", "", "x1,200"},
      {{0, ResType::Avatar, 2, 1, false},
       "Lumi's portrait",
       "Player_Head_002",
       "Common_Qulity_Whole",
       "Icon_Oneself_Head",
       ""},
      {{2, ResType::AvatarFrame, 1},
       "Silver frame",
       "Player_Head_Frame_002",
       "Common_Qulity_Whole",
       "Icon_Oneself_Head",
       ""},
      {{1, ResType::MonthCard, 1}, "Lighthouse Pass", "Item00_104", "Common_Qulity_Whole", "Common_Qulity_002_03", ""},
      {{2, ResType::CharacterGesture, 1}, "Bow", "Icon_Action_002", "Common_Qulity_Whole", "Icon_DeviRode_Action", ""},
      {{2, ResType::ServantDisplayGesture, 1},
       "Sitting",
       "Icon_Action_102",
       "Common_Qulity_Whole",
       "Icon_Vireen_Action",
       ""},
      {{1001, ResType::ServantStandPaint, 2, 1, false},
       "Festive Ember",
       "Servant10_101",
       "Weapon_Qulity_Possess",
       "Icon_Vireen_Clothes",
       ""},
      {{2, ResType::Title, 1}, "Guest of honour", "Icon_Title_Big", "Common_Qulity_Item", "", ""},
  };
  Ref<LotteryLoot> cell = AddCell<LotteryLoot>(stage, cases[0].loot);
  for (const auto& each : cases) {
    SCOPED_TRACE(each.name);
    cell->Bind(std::make_shared<LotteryLootData>(each.loot));
    EXPECT_EQ(cell->resData->rawName, each.name);
    EXPECT_EQ(Drawn(cell->iconSprite), each.icon);
    EXPECT_EQ(Drawn(cell->iconFrameSprite), each.frame);
    EXPECT_EQ(Drawn(cell->superScriptSprite), each.badge);
    EXPECT_EQ(Count(cell), each.count);
    EXPECT_EQ(Drawn(cell->weaponRare).empty(), !each.loot.IsWeapon());
  }
  for (int kind :
       {6, 10, 11, 12, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26, 27, 28, 70, 86, 88, 98, 99, 1001}) {
    cell->Bind(std::make_shared<LotteryLootData>(static_cast<ResType>(kind), 5));
    EXPECT_NE(cell->resData->rawName, "") << kind;
    EXPECT_NE(Drawn(cell->iconSprite), "") << kind;
  }
  EXPECT_EQ(LotteryLootData(0, ResType::Gold, 5'000'000'000, 0, false).rawNum, std::numeric_limits<int>::max());
}

TEST_F(ResourceCellsTest, BrokenRecordsAndTemplatesAreReportedAndLeaveTheCellEmpty) {
  for (const char* line : {"物品id为null77", "resID:78", "another class", "has no child"}) player.Expect(line);
  engine::TestLog log;
  Ref<LotteryLoot> cell = AddCell<LotteryLoot>(stage, LotteryLootData(3002, 1));
  cell->Bind(std::make_shared<LotteryLootData>(78, 1));
  EXPECT_EQ(Drawn(cell->iconSprite), "");
  cell->Bind(std::make_shared<LotteryLootData>(77, ResType::Item, 1));
  EXPECT_EQ(log.Count("物品id为null77"), 1);
  cell->SetData(std::make_shared<UIDataBase>(5));
  EXPECT_EQ(cell->id, 77);
  engine::AddChild(stage)->Add<LotteryLoot>()->Bind(std::make_shared<LotteryLootData>(2001, ResType::Weapon, 1));
  EXPECT_EQ(log.Count("has no child"), 3);
}

TEST_F(ResourceCellsTest, HoldingACellShowsItsTipUntilTheFingerLifts) {
  Ref<LotteryLoot> cell = AddCell<LotteryLoot>(stage, LotteryLootData(3002, 5));
  const std::pair<LotteryLootData, std::string> cases[] = {
      {{3002, 5}, "Gives a servant 500 experience."},
      {{2202, ResType::Weapon, 1}, "Not owned"},
      {{1001, true, 2001, true, false}, "Owned"},
      {{ResType::Gold, 5}, "Good in many shops on the isles."},
  };
  for (const auto& [loot, text] : cases) {
    cell->Bind(std::make_shared<LotteryLootData>(loot));
    bool wasShown = false;
    player.Hold("Bot/button", 0.5f, [&, &text = text] { wasShown |= player.Sees(text); });
    player.Wait(0.2f);
    EXPECT_TRUE(wasShown) << text;
    EXPECT_FALSE(player.Sees(text)) << text;
  }
}

TEST_F(ResourceCellsTest, CountStyles) {
  using Style = UIResSpriteEx::NumTextStyle;
  const std::tuple<Style, int, int, std::string> cases[] = {{Style::Compose, 3, 5, "[F2566EFF]3[-]/5"},
                                                            {Style::Compose, 5, 5, "[51DEABFF]5[-]/5"},
                                                            {Style::Consume, 5, 5, "[51DEABFF]5/5[-]"},
                                                            {Style::Consume, 3, 5, "3/5"},
                                                            {Style::Consume, 0, 5, "-/5"},
                                                            {Style::Consume, 0, 0, "[51DEABFF]0/0[-]"},
                                                            {Style::Consume, -1, 5, ""}};
  Ref<UIResSpriteEx> cell = AddCell<UIResSpriteEx>(stage, UIRawResData(3002));
  for (const auto& [style, current, base, text] : cases) {
    cell->SetNumLabelStyle(style, UIResSpriteEx::NumPosStyle::ExternalBottom);
    cell->SetNumLabelTxt(current, base);
    EXPECT_EQ(Count(cell), text);
  }
}

TEST_F(ResourceCellsTest, OneSelectionAtATimeWhichAnotherRecordDoesNotInherit) {
  Ref<UIResSpriteEx> first = AddCell<UIResSpriteEx>(stage, UIRawResData(3002));
  Ref<UIResSpriteEx> second = AddCell<UIResSpriteEx>(stage, UIRawResData(3003));
  first->isAllowSelected = second->isAllowSelected = true;
  first->mainItemBtnEx->InvokeOnClickEvent();
  second->mainItemBtnEx->InvokeOnClickEvent();
  EXPECT_FALSE(IsMarked(first));
  EXPECT_TRUE(IsMarked(second));

  first->isMultiSelected = true;
  first->OnClickHandler();
  first->Bind(std::make_shared<UIRawResData>(3002));
  EXPECT_TRUE(IsMarked(first) && IsMarked(second));
  first->Bind(std::make_shared<UIRawResData>(3001));
  EXPECT_FALSE(IsMarked(first));
  EXPECT_FALSE(UIResSpriteEx::currentSingleSelected);
}

TEST_F(ResourceCellsTest, EachListKeepsItsChoice) {
  std::vector<Ref<UIResSpriteEx>> cells;
  for (int list = 0; list < 2; ++list) {
    cells.push_back(AddCell<UIResSpriteEx>(engine::AddChild(stage), UIRawResData(3002)));
    cells.back()->OnSelected();
  }
  EXPECT_TRUE(IsMarked(cells[0]) && IsMarked(cells[1]));
  EXPECT_EQ(UIResSpriteEx::currentSingleSelected, cells[1]);
}

TEST_F(ResourceCellsTest, TheGridKeepsCellsNearTheViewAndReusesThem) {
  Ref<UIResSpriteExGrid> grid = AddGrid(500, 5);
  EXPECT_EQ(grid->GetChildren().size(), 25u);  // the rows from the middle of the screen to a fifth below it
  for (float y = 0; y <= 9000; y += 300) {
    grid->Owner()->SetLocalPosition({0, y, 0});
    player.world.Steps(1);
  }
  EXPECT_TRUE(grid->container->Owner()->FindChild("450"));
  EXPECT_FALSE(grid->container->Owner()->FindChild("0"));
  EXPECT_LE(stage->GetAllInChildren<UIResSpriteEx>(true).size(), 55u);
}

TEST_F(ResourceCellsTest, TheGridFollowsItsList) {
  Ref<UIResSpriteExGrid> grid = AddGrid(8, 4);
  EXPECT_EQ(grid->GetDataPos(grid->Data()[5]), Vec2(150, -150));
  EXPECT_EQ(Vec2(grid->container->Width(), grid->container->Height()), Vec2(400, 300));

  grid->Data().back() = grid->Data().front();  // drawn once
  grid->Refresh();
  EXPECT_EQ(grid->GetChildren().size(), 7u);
  grid->Data().push_back(std::make_shared<LotteryLootData>(3003, 1));
  grid->Data().push_back(std::make_shared<UIRawResData>(3003));
  grid->Refresh();
  EXPECT_EQ(grid->GetChildren<LotteryLoot>().size(), 1u);
  EXPECT_EQ(stage->GetAllInChildren<UIResSpriteEx>(true).size(), 9u) << "the plain record got the pooled cell";

  grid->arrangement = UIResSpriteExGrid::Arrangement::Vertical;
  EXPECT_EQ(grid->GetDataPos(grid->Data()[4]), Vec2(150, -50));
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
