#include <gmock/gmock.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvItem.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "features/bag/BagCells.h"
#include "features/bag/ItemInfoView.h"
#include "features/bag/PackagePanelController.h"
#include "features/bag/chests/UIChest.h"
#include "features/bag/chests/UIChestChooseItemInfo.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/Player.h"
#include "ui/items/UIResSpriteExGrid.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

constexpr int kSupplies = 4;
constexpr int64_t kChoice = 3075;  // three books (3002), a silver (3022) or others
constexpr int64_t kOutfit = 3076, kParcel = 3077;
constexpr int64_t kBook = 3002, kSilver = 3022;

class ChestTest : public testing::Test {
 protected:
  ChestTest() {
    player.EnterLobby();
    player.Tap("Bag");
    bag = PackagePanelController::current;
    player.Tap("Supplies");
  }
  static int Held(int64_t id) { return CurrentUser().GetPackage().GetItemNum(id); }

  void TapOpen(int64_t chest) {
    const auto& shown = bag->uiresprite->Data();
    const auto found = std::ranges::find(shown, chest, [](const auto& each) { return each->id; });
    ASSERT_NE(found, shown.end());
    player.Tap(fmt::format("Container/{}/Bot/button", found - shown.begin()));
    player.Tap("detail/open");
    ASSERT_TRUE(UIChest::instance);
  }

  Player player;
  Ref<PackagePanelController> bag;
};

TEST_F(ChestTest, SeveralChestsOpenForOneChoice) {
  const int books = Held(kBook), silver = Held(kSilver);
  ASSERT_EQ(Held(kChoice), 5);
  TapOpen(kChoice);
  EXPECT_EQ(UIChest::GetChestItemDatas(kChoice).size(), 4);
  UIChest::instance->GetAward();  // nothing is chosen yet
  EXPECT_TRUE(player.WaitFor("Choose what to take from the chest first."));

  player.Tap("grid/ChestItem#2");
  player.Back();  // to the others
  player.Tap("grid/ChestItem#1");
  const Ref<UIChestChooseItemInfo> info = UIChest::instance->infoView;
  for (int i = 0; i < 5; ++i) player.Tap("amount/plus");
  EXPECT_EQ(info->chestNum, 5);
  info->slider->SetValue(0.5f);
  EXPECT_EQ(info->numText->Text(), "3");
  player.Tap("info/yes");
  EXPECT_TRUE(player.WaitFor("x9"));
  EXPECT_FALSE(UIChest::instance);
  EXPECT_EQ(Held(kChoice), 2);
  EXPECT_EQ(bag->infoView->itemNumber->Text(), "2") << "the page follows";
  EXPECT_EQ(std::pair(Held(kBook), Held(kSilver)), std::pair(books + 9, silver));
}

TEST_F(ChestTest, ALongDescriptionOfAChoiceStaysReadable) {
  TapOpen(kChoice);
  player.Tap("grid/ChestItem#1");
  std::string text;
  for (int i = 0; i < 12; ++i) text += "It is a gift of the harbour. ";
  UIChest::instance->infoView->descItemText->SetText(text);
  player.Settle();  // and checks the size of the letters
}

TEST_F(ChestTest, NoMoreChestsOpenThanTheBagHasRoomFor) {
  CurrentUser().GetPackage().ChangeItemCount(kBook, 999 - 7 - Held(kBook));
  TapOpen(kChoice);
  player.Tap("grid/ChestItem#1");
  player.Tap("amount/plus");
  player.Tap("amount/plus");
  EXPECT_EQ(UIChest::instance->infoView->chestNum, 2);
  player.Tap("info/yes");
  EXPECT_TRUE(player.WaitFor("x6"));
  EXPECT_EQ(Held(kChoice), 3);
}

TEST_F(ChestTest, AFixedChestOpensAtOnceAndItsContentShowsAlsoWhenTheWindowHasClosed) {
  const int parcels = Held(kParcel);
  TapOpen(kParcel);
  UIChest::instance->GetAward();
  UIChest::instance->Close();
  EXPECT_TRUE(player.WaitFor("GetAwardsPanel"));
  EXPECT_EQ(Held(kParcel), parcels - 1);
  player.Wait(2);
  player.Tap("Collect");
  player.Wait(1);

  TapOpen(kOutfit);
  player.Tap("single/yes");
  EXPECT_TRUE(player.WaitFor("GetAwardsPanel"));
  EXPECT_EQ(Held(kOutfit), 0);
  EXPECT_TRUE(CurrentUser().GetServantInfo().GetObservableServantsByID(1001)->ChechServantImage(2));
  EXPECT_FALSE(bag->infoView->Owner()->ActiveSelf() || bag->go_pitchon->ActiveSelf()) << "nothing is left to choose";
}

TEST_F(ChestTest, AFixedChestOfManyThingsNamesThemAll) {
  auto& parcel = const_cast<TypeCsvItem&>(*GameTables().GetItem(kParcel));
  parcel.item_set_type3 = parcel.item_set_type4 = parcel.item_set_type5 = parcel.item_set_type1;
  parcel.item_set_id3 = parcel.item_set_id4 = parcel.item_set_id5 = kSilver;
  TapOpen(kParcel);
  const engine::Label& text = *UIChest::instance->chestItemText;
  EXPECT_TRUE(text.ShowsAll());
  EXPECT_EQ(text.FittedSize(), text.FontSize());
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
