#include <gtest/gtest.h>

#include "core/GlobalConstant.h"
#include "core/GlobalObjects.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "features/growth/outfits/HeroClothPanel.h"
#include "features/growth/outfits/HeroDevPanel.h"
#include "features/lobby/MainUIRoot.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "support/Player.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/ArticleData.h"
#include "ui/widgets/HeroSwitchSkin.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;
using Mirel::View::UIFrame::StateOf;
using Mirel::View::UIFrame::UISceneID;

constexpr int64_t kWorn = 70000001, kLantern = 70000002, kForest = 70000004, kMasked = 70000008;

class OutfitsTest : public testing::Test {
 protected:
  OutfitsTest() { player.EnterLobby(); }

  static HeroSwitchSkin& Stage() { return *GlobalObjects::MainUIRoot->heroSkin; }
  static std::string Model() { return Stage().Model()->Name(); }
  static float StandbySeconds() {
    const auto& controller = *Stage().Model()->Get<engine::Animator>()->Controller();
    return controller.States()[static_cast<size_t>(controller.FindState("standby"))].clip->Length();
  }
  void Open(UIDataPtr data) {
    player.Tap("Bag");
    Mirel::View::UIFrame::UISceneManager::getInstance().GotoDirect(StateOf(UISceneID::MAIN_SCENE_NEW, data));
    player.WaitFor("HeroClothPanel");
  }

  Player player;
};

TEST_F(OutfitsTest, ThePlayerBuysAnOutfitAndWearsIt) {
  constexpr int64_t kCoupon = Mirel::GlobalConstant::FASHION_EXCHANGE_CERTIFICATE;
  CurrentUser().GetPackage().ChangeItemCount(kCoupon, 13);
  player.Tap("buttons/hero");
  player.Tap("Outfits");
  player.Tap("SgcClothItem#4");
  player.WaitFor("Forest Warden");
  player.Tap("Buy");
  player.Tap("Confirm");
  player.WaitFor("New outfit");
  player.Tap("Continue");
  EXPECT_EQ(CurrentUser().GetPackage().GetItemNum(kCoupon), 1);
  EXPECT_TRUE(CurrentPlayer().GetFashionByID(kForest));
  EXPECT_EQ(CurrentUser().FashionID(), kWorn);
  player.Tap("Wear");
  EXPECT_EQ(CurrentUser().FashionID(), kForest);
  EXPECT_EQ(HeroClothPanel::current->confirmButton->GetState(), ButtonEx::Disabled);
  player.Tap("left/back");
  player.WaitFor("Summon");
  EXPECT_EQ(Model(), "player_109(Clone)");
  CurrentUser().SetFashionID(kWorn);
}

TEST_F(OutfitsTest, WhatWasOnlyLookedAtIsTakenOffAgain) {
  player.Tap("buttons/hero");
  player.Tap("Outfits");
  HeroClothPanel::current->Select(kLantern);
  HeroClothPanel::current->Select(kMasked);
  EXPECT_EQ(Model(), "player_101(Clone)") << "a new outfit takes a moment";
  player.Wait(0.5f);
  EXPECT_EQ(Model(), "player_108(Clone)");
  EXPECT_EQ(Stage().Owner()->ChildCount(), 1);
  const float own = StandbySeconds();
  player.Tap("Stats");
  EXPECT_EQ(Model(), "player_101(Clone)");
  player.Tap("Outfits");
  HeroClothPanel::current->Select(kMasked);
  player.Back();
  player.WaitFor("Summon");
  EXPECT_EQ(Model(), "player_101(Clone)");
  EXPECT_NE(StandbySeconds(), own) << "the mask has a standby of its own";
}

TEST_F(OutfitsTest, ATapOnTheOpenTabLeadsBack) {
  player.Tap("buttons/hero");
  player.Tap("Gestures");
  EXPECT_TRUE(player.Sees("A Short Nap"));
  player.Tap("Stats");
  EXPECT_FALSE(player.Sees("A Short Nap"));
  EXPECT_TRUE(player.Sees("612.0"));
  player.Tap("Tab_Prop");
  EXPECT_FALSE(player.Sees("612.0"));
  EXPECT_EQ(HeroDevPanel::current->currentChildName, HeroDevPanel::MAIN);
  player.Tap("Stories");
  player.WaitUntil([] { return !HeroDevPanel::current->IsOpen(); }, "the stories");
}

TEST_F(OutfitsTest, TheWayBackFromTheShopOpensTheSameOutfitAgain) {
  Open(std::make_shared<ClothUIData>(kForest));
  EXPECT_TRUE(player.Sees("Forest Warden"));
  HeroDevPanel::current->OpenPanel(std::make_shared<HeroDevPanelData>(HeroDevPanel::CLOTH, kLantern));
  EXPECT_TRUE(player.Sees("Lantern Dress")) << "also while that tab is open";
  EXPECT_EQ(HeroDevPanel::current->currentChildName, HeroDevPanel::CLOTH);
}

TEST_F(OutfitsTest, TheWayBackOpensTheOutfitsOnlyOnce) {
  player.Tap("buttons/hero");
  player.Tap("Outfits");
  player.Tap("SgcClothItem#4");
  player.WaitFor("Forest Warden");
  player.Tap("Buy");
  player.Tap("Confirm");
  player.WaitFor("NewShopPanel");
  player.Back();  // from the coupons' own window
  player.Back();
  EXPECT_TRUE(player.WaitFor("Forest Warden"));
  player.Back();
  player.WaitFor("corner/adventure");
  player.Tap("Options");
  player.Back();
  player.WaitFor("corner/adventure");
  player.Wait(2);
  EXPECT_FALSE(player.Sees("Forest Warden"));
}

}  // namespace
}  // namespace Tolvane
