#include <gtest/gtest.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvServantEquip.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/bag/BagCells.h"
#include "features/bag/ChangePanel.h"
#include "features/bag/ItemInfoView.h"
#include "features/bag/PackagePanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "net/ProtocolManager.h"
#include "net/requests/TimeRequests.h"
#include "support/Player.h"
#include "ui/items/ItemStage.h"
#include "ui/items/UIResSpriteExGrid.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

class BagScreenTest : public testing::Test {
 protected:
  static constexpr int64_t kBook = 3002;  // the second item; it sells for 50

  BagScreenTest() {
    player.EnterLobby();
    Held().UpdateItem(kBook, 10, 999);
    player.Tap("Bag");
    bag = PackagePanelController::current;
    dialog = bag->SellingPanel->Get<ChangePanel>();
  }
  static Data::Entity::Package& Held() { return CurrentUser().GetPackage(); }

  Player player;
  Ref<PackagePanelController> bag;
  Ref<ChangePanel> dialog;
};

TEST_F(BagScreenTest, APartOfAStackIsSoldByTaps) {
  player.Expect("gold/label: \"3,000,000,");  // the bar shrinks it
  CurrentPlayer().SetGold(3'000'000'000);
  player.Tap("Container/1/Bot/button");
  player.Tap("detail/sell");
  player.Tap("amount/plus");
  player.Tap("amount/plus");
  EXPECT_EQ(dialog->gold->Text(), "150");
  player.Tap("selling/sell");
  EXPECT_EQ(Held().GetItemNum(kBook), 7);
  EXPECT_EQ(CurrentPlayer().Gold(), 3'000'000'150);
  EXPECT_TRUE(player.Sees("x7"));
  EXPECT_FALSE(bag->infoView->Owner()->ActiveSelf() || bag->go_pitchon->ActiveSelf());
  EXPECT_FALSE(dialog->Owner()->ActiveSelf());
  EXPECT_EQ(std::pair(dialog->NowNumber, dialog->ItemNumber), std::pair(1, 7));
}

TEST_F(BagScreenTest, NothingIsSoldWhileARequestIsUnderWay) {
  player.Tap("Container/1/Bot/button");
  player.Tap("detail/sell");
  Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(std::make_shared<Data::NetIO::GetServerTime>());
  dialog->sellBtn->OnClick();
  EXPECT_EQ(Held().GetItemNum(kBook), 10);
  EXPECT_EQ(dialog->ItemNumber, 10);
}

TEST_F(BagScreenTest, ADoubleClickUsesOneTea) {
  constexpr int64_t kTea = 3003;
  const int held = Held().GetItemNum(kTea);
  player.Tap("Container/2/Bot/button");
  player.Tap("detail/use");
  for (int click = 0; click < 2; ++click) {
    player.Touch("selling/use");
    player.Wait(0.1f);
  }
  player.Wait(2);
  EXPECT_EQ(Held().GetItemNum(kTea), held - 1);
}

TEST_F(BagScreenTest, TheSliderRoundsHalvesToEven) {
  dialog->InitInfo(25, 10, kBook, ResType::Gold);
  bag->Selling();
  const std::pair<float, int> cases[] = {{1, 10}, {0.5f, 5}, {0.6f, 6}, {0, 1}};
  for (const auto& [value, number] : cases) {
    dialog->slider->SetValue(value);
    EXPECT_EQ(dialog->NowNumber, number) << value;
    EXPECT_EQ(dialog->gold->Text(), std::to_string(number * 25));
  }

  dialog->InitInfo(2'000'000'000, 9, kBook, ResType::Gold);
  dialog->Init();
  EXPECT_FALSE(dialog->slider->Owner()->ActiveSelf());
  EXPECT_EQ(dialog->label->Owner()->LocalPosition(), dialog->slider->Owner()->LocalPosition());
  EXPECT_EQ(dialog->MinishButton->SpriteName(), "Icon_EndNum_Normal");
  EXPECT_EQ(dialog->AddButton->SpriteName(), "Icon_NextNum_Normal");
  dialog->NowNumber = 9;
  dialog->ChangeLabel();
  EXPECT_EQ(dialog->AddButton->SpriteName(), "Icon_EndNum_Normal");
  EXPECT_EQ(dialog->gold->Text(), "18,000,000,000");
}

TEST_F(BagScreenTest, AllAttributesOfGearAreShown) {
  auto& coat = const_cast<TypeCsvServantEquip&>(*GameTables().GetServantEquip(7001));
  coat.attribute_type2 = coat.attribute_type3 = coat.attribute_type4 = coat.attribute_type5 = coat.attribute_type1;
  coat.attribute_value5 = 5005;
  player.Tap("Gear");
  EXPECT_TRUE(player.Sees("5005"));
}

TEST_F(BagScreenTest, EachTabListsItsKinds) {
  using Type = GlobalEnum::ResItemType;
  const struct {
    ResType kind;
    Type type;
    int subType;
    std::string tabs;  // the last two are the shelves
  } cases[] = {
      {ResType::Equip, Type::None, 0, "015"},      {ResType::Item, Type::ServantShard, 0, "02"},
      {ResType::Item, Type::WeaponShard, 0, "03"}, {ResType::Item, Type::Consumable, 3, "04"},
      {ResType::Item, Type::EquipShard, 1, "04"},  {ResType::Item, Type::EquipShard, 9, "046"},
      {ResType::Item, Type::EquipShard, 0, "06"},  {ResType::Item, Type::Display, 14, "4"},
      {ResType::Item, Type::Display, 0, ""},       {ResType::Item, Type::Goods, 0, ""},
      {ResType::Item, Type::Curreny, 0, ""},
  };
  for (int64_t id = 900; const auto& each : cases) {
    const auto item = std::make_shared<UIPkgItemData>(BagEntry(kBook));
    item->id = ++id;
    item->rawType = each.kind;
    item->rawItemType = each.type;
    item->rawConsumableItemType = static_cast<GlobalEnum::ResConsumableItemType>(each.subType);
    bag->Add(item);
    EXPECT_EQ(bag->uiresprite->Data().back(), item) << "whatever the open tab is";
    std::string tabs;
    for (int tab = 0; tab < 7; ++tab) {
      bag->OpenTab(tab);
      if (std::ranges::count(bag->uiresprite->Data(), item)) tabs += std::to_string(tab);
    }
    EXPECT_EQ(tabs, each.tabs) << "case " << id - 900;
  }
}

TEST_F(BagScreenTest, AnEmptyTabSaysSoAndTheBackKeyClosesTheDialogFirst) {
  for (const int64_t shard : {3001, 3011, 3013}) Held().ChangeItemCount(shard, -99);
  player.Tap("Shards");
  EXPECT_TRUE(player.Sees("Nothing of this kind yet."));
  player.Tap("All");
  player.Tap("Container/0/Bot/button");
  player.Tap("detail/sell");
  player.Back();
  EXPECT_FALSE(dialog->Owner()->ActiveInHierarchy());
  EXPECT_TRUE(bag->Owner()->ActiveInHierarchy());
  player.Back();
  player.Wait(1);
  EXPECT_FALSE(bag->Owner()->ActiveInHierarchy());
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
