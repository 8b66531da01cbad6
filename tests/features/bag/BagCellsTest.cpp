#include "features/bag/BagCells.h"

#include <gtest/gtest.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvServantEquip.h"
#include "engine/ui/Label.h"
#include "features/bag/ChangePanel.h"
#include "features/bag/ItemInfoView.h"
#include "features/bag/PackagePanelController.h"
#include "model/GameState.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/ItemStage.h"
#include "ui/items/UIResSpriteExGrid.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using Texts = std::vector<std::string>;

using BagCellsTest = ItemStageTest;

TEST_F(BagCellsTest, TheItemPanelOffersOnlyTheButtonsThatFit) {
  Ref<PackagePanelController> bag = PackagePanelController::current = stage->Add<PackagePanelController>();
  bag->SellingPanel = engine::AddChild(stage);
  Ref<ChangePanel> dialog = bag->SellingPanel->Add<ChangePanel>();
  Ref<ItemInfoView> view = AddPart(stage, "UI/Prefab/Common/ItemInfoView")->Get<ItemInfoView>();
  const struct {
    int64_t id;
    int quality, cost;
    Texts buttons;
    std::string name, type;
  } cases[] = {
      {3002, 2, 50, {"sell"}, "[51DEABFF]a[-]", "Consumable"},
      {3075, 4, 0, {"open"}, "[B57BF5FF]a[-]", "Goods"},
      {3053, 0, 0, {"go"}, "", "Goods"},
      {3031, 6, 0, {}, "", "Goods"},
      {7001, 1, 20, {"sell"}, "[AEACC1FF]a[-]", "Equipment"},
      {3003, 5, 0, {"use"}, "[FFC24BFF]a[-]", "Consumable"},
  };
  for (const auto& each : cases) {
    view->SetItemView(*BagEntry(each.id, "a", each.quality, each.cost, each.id == 7001));
    Texts buttons;
    for (Ref<ButtonEx> button : {view->sellBtn, view->useBtn, view->openBtn, view->goBtn}) {
      if (button->Owner()->ActiveSelf()) buttons.push_back(button->Owner()->Name());
    }
    EXPECT_EQ(buttons, each.buttons) << each.id;
    EXPECT_EQ(view->itemName->Text(), each.name);
    EXPECT_EQ(view->itemType->Text(), each.type);
    EXPECT_EQ(view->sellGold->Text(), each.cost > 0 ? std::to_string(each.cost) : "Cannot be sold");
  }
  bag->SellingPanel->SetActive(false);
  player.Tap("Use");
  EXPECT_TRUE(bag->SellingPanel->ActiveSelf());
  EXPECT_EQ(std::pair(dialog->Item_id, dialog->sigleValue), std::pair(std::string("3003"), 60));
}

TEST_F(BagCellsTest, TheItemPanelListsAllFivePropertiesOfAPiece) {
  auto& coat = const_cast<TypeCsvServantEquip&>(*GameTables().GetServantEquip(7001));
  coat.attribute_type2 = coat.attribute_type3 = coat.attribute_type4 = coat.attribute_type5 = 6;
  coat.attribute_value5 = 77;
  AddPart(stage, "UI/Prefab/Common/ItemInfoView")->Get<ItemInfoView>()->SetItemView(*BagEntry(7001, "a", 1, 20, true));
  EXPECT_TRUE(player.Sees("77"));
}

TEST_F(BagCellsTest, TheBagsSelectionFollowsItsRecordOutOfTheGridAndBack) {
  Ref<PackagePanelController> bag = PackagePanelController::current = stage->Add<PackagePanelController>();
  bag->go_pitchon = AddPart(stage, "UI/Prefab/Package/Pitch_On");
  Ref<UIResSpriteExGrid> grid = engine::AddChild(stage)->Add<UIResSpriteExGrid>();
  grid->limit = 4;
  grid->SetData({std::make_shared<UIPkgItemData>(BagEntry(3002))});
  player.Tap("Bot/button");
  EXPECT_EQ(bag->selectedID, 3002);
  for (float y : {5000.f, 0.f}) {
    grid->Owner()->SetLocalPosition({0, y, 0});
    grid->Refresh();
    EXPECT_EQ(bag->go_pitchon->ActiveSelf(), y == 0);
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
