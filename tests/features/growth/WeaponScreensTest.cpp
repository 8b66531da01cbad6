// The weapon screens, played from the lobby.
#include <gmock/gmock.h>

#include "features/growth/weapons/IntensifyPanel.h"
#include "features/growth/weapons/WeaponDevPanel.h"
#include "features/growth/weapons/WeaponPages.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/Player.h"
#include "support/SampleRole.h"
#include "support/TestLog.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/layers/UIMixWidget.h"
#include "ui/items/UIResSpriteExGrid.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using namespace Data::Entity;

constexpr int64_t kDust = 3021, kStone = 3022;

class WeaponScreensTest : public testing::Test {
 protected:
  WeaponScreensTest() {
    player.EnterLobby();
    player.Tap("dock/servants");
  }

  void OpenWeapon(const char* servant, const char* weapon) {
    player.Tap(servant);
    player.Tap(weapon);
  }

  static WeaponDevPanel& Screen() { return *WeaponDevPanel::current; }

  Player player;
};

TEST_F(WeaponScreensTest, ATabOpensItsPageAndClosesIt) {
  OpenWeapon("Ember", "WeaponButtonItem#1");
  std::vector<std::string> pages = {Screen().childName};
  const Ref<SceneObject> model = Screen().image->Owner()->Child(0);
  for (const char* tab : {"Skills", "Button_Awake", "Button_Awake"}) {
    player.Tap(tab);
    pages.push_back(Screen().childName);
  }
  EXPECT_THAT(pages, testing::ElementsAre("Main", "Skill", "Awake", "Main"));
  EXPECT_TRUE(model) << "it goes on turning";
  player.Tap("WeaponButtonItem#2");
  EXPECT_EQ(Screen().nameLabel->Text(), "Dawn Mist Blade");
  player.Tap("facts/next");
  EXPECT_EQ(Screen().nameLabel->Text(), "Tide Sickles");
}

// Composing, awakening and looks follow one another on the open page.
TEST_F(WeaponScreensTest, AWeaponIsMadeThenAwakenedAndThenChangesItsLook) {
  Servant(kLumi).SetRank(2);
  Bag().ChangeItemCount(kLumisShard, 15);
  Bag().ChangeItemCount(kStone, 3);
  const int shards = Bag().GetItemNum(kLumisShard);
  OpenWeapon("Lumi", "WeaponButtonItem#2");
  EXPECT_TRUE(IsShown(Screen().lockIcon));
  player.Tap("Button_Compound");
  player.Tap("window/make");
  player.Tap("Confirm");
  player.Tap("Skip");
  player.Tap("Continue");
  player.Tap("Continue");
  player.WaitUntil([] { return Screen().childName == WeaponDevPanel::AWAKE; }, "the page that awakens");
  EXPECT_EQ(Bag().GetItemNum(kLumisShard), shards - 15 + 10);  // an owned servant comes as shards
  EXPECT_FALSE(IsShown(Screen().lockIcon));

  const int64_t gold = CurrentPlayer().Gold();
  player.Tap("window/awake");
  player.Tap("Confirm");
  player.Tap("Continue");
  player.WaitUntil([] { return Screen().childName == WeaponDevPanel::SWITCH_SKIN; }, "the page of looks");
  EXPECT_EQ(CurrentPlayer().Gold(), gold - 2000);
  EXPECT_FALSE(IsShown(Screen().awakeEffect));

  const auto& looks = static_cast<const WDP_SwitchSkin&>(*Screen().currentChild);
  EXPECT_EQ(looks.currentSkinIndex, 2);
  player.Settle();  // it comes in from the side
  player.Tap("window/next");
  player.Tap("Use");
  player.WaitUntil([&] { return looks.weaponInfo->currentSkinIndex == 1; }, "the first look");
}

TEST_F(WeaponScreensTest, TheBackKeyEndsTheAwakeningEffect) {
  OpenWeapon("Ember", "WeaponButtonItem#1");
  player.Tap("Button_Awake");
  player.Tap("window/awake");
  player.Tap("Confirm");
  player.Tap("Continue");
  EXPECT_TRUE(IsShown(Screen().awakeEffect));
  player.Back();
  EXPECT_FALSE(IsShown(Screen().awakeEffect));
}

// What the panel promises, in whatever order the materials were picked.
TEST_F(WeaponScreensTest, StrengtheningKeepsWhatThePanelHasShown) {
  struct Case {
    int servantLevel;  // level 3 needs a servant of level 12
    std::vector<int64_t> picks;
    int level;
  };
  const Case cases[] = {{12, {kDust, kStone}, 2}, {12, {kStone, kDust, kStone}, 3}, {11, {kStone, kDust, kStone}, 2}};
  player.Tap("Ember");
  for (const Case& each : cases) {
    Servant(kEmber).SetLevel(each.servantLevel);
    Servant(kEmber).SetWeaponLevel(2);
    Servant(kEmber).SetWeaponExp(0);
    Bag().ChangeItemCount(kStone, 3);
    CurrentPlayer().SetGold(10000);
    player.Tap("Strengthen");
    IntensifyPanel& panel = *IntensifyPanel::current;
    for (const int64_t pick : each.picks) {
      for (const auto& cell : panel.itemContainer->GetChildren<IntensifyLootItem>()) {
        if (cell->id == pick) cell->Increase(1);
      }
      if (player.Sees("More than it needs")) player.Tap("Confirm");
    }
    const int promisedLevel = panel.nextLevel, cost = panel.gold, dust = Bag().GetItemNum(kDust);
    EXPECT_EQ(promisedLevel, each.level);
    player.Tap("Button_Intensify");
    if (each.level != 2) player.Tap("Continue");
    EXPECT_EQ(Servant(kEmber).WeaponLevel(), promisedLevel);
    EXPECT_EQ(CurrentPlayer().Gold(), 10000 - cost);
    EXPECT_EQ(Bag().GetItemNum(kDust), dust - std::ranges::count(each.picks, kDust));
    EXPECT_TRUE(panel.selectLootDict.empty());
    player.Tap("Button_Close");
  }
}

// What is left then fits the list, which does not scroll any more.
TEST_F(WeaponScreensTest, TheFirstMaterialsComeBackWhenTheLastAreSpent) {
  for (int64_t gear = 7001; gear <= 7006; ++gear) Bag().ChangeEquipCount(gear, 1 - Bag().GetItemOrEquipNum(gear));
  player.Tap("Ember");
  player.Tap("Strengthen");
  player.Drag("Container/4", {0, 300});
  EXPECT_GT(IntensifyPanel::current->itemContainer->Owner()->LocalPosition().y, 0);
  for (const char* last : {"Container/5", "Container/6", "Container/7", "Button_Intensify"}) player.Tap(last);
  EXPECT_LE(IntensifyPanel::current->itemContainer->Owner()->LocalPosition().y, 0);
}

TEST_F(WeaponScreensTest, AHeldMaterialAsksOnce) {
  player.Tap("Ember");
  Servant(kEmber).SetLevel(11);
  Servant(kEmber).SetWeaponLevel(2);
  Bag().ChangeItemCount(kStone, 10);
  CurrentPlayer().SetGold(10000);
  player.Tap("Strengthen");
  player.Hold("+300", 2, [this] {
    EXPECT_TRUE(player.Sees("More than it needs"));
    player.Back();
    player.Wait(1);
    EXPECT_FALSE(player.Sees("More than it needs"));
  });
  player.Tap("+300");
  player.Tap("Confirm");
  const engine::TestLog log;
  player.Hold("+300", 2);
  EXPECT_EQ(log.Count("showTip"), 1) << "it takes no more";
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
