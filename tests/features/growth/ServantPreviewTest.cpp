// The previews of servants that the player does not own, and the archive, played from the lobby.
#include <gmock/gmock.h>

#include "engine/ui/Label.h"
#include "features/growth/development/VGUMain.h"
#include "features/growth/preview/ServantArchivePanel.h"
#include "features/growth/preview/SvPreWeaponPanel.h"
#include "features/growth/reveals/PropertyShowView.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/Player.h"
#include "support/SampleRole.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/items/ArticleData.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;

class ServantPreviewTest : public testing::Test {
 protected:
  ServantPreviewTest() { player.EnterLobby(); }

  static UISceneID Screen() { return UIFrame::UISceneManager::getInstance().GetCurrentUISceneState()->SceneID; }

  Player player;
};

TEST_F(ServantPreviewTest, TheArrowsGoRoundTheServantsNotOwned) {
  player.Tap("dock/servants");
  player.Tap("Red Kite");
  EXPECT_TRUE(player.Sees("Toven the Red Kite") && player.Sees("0/15"));
  player.Tap("facts/next");
  EXPECT_TRUE(player.Sees("Fern the White Hart") && player.Sees("10/10"));
  player.Tap("facts/next");
  EXPECT_TRUE(player.Sees("Toven the Red Kite"));
  player.Tap("Button_Spell");
  EXPECT_FALSE(player.Sees("weapons/list"));
  player.Tap("Button_Spell");
  EXPECT_TRUE(player.Sees("weapons/list"));
}

TEST_F(ServantPreviewTest, AWeaponOpensOnItsRecipeAndLeadsBackToItsServant) {
  player.Tap("dock/servants");
  player.Tap("Red Kite");
  player.Tap("WeaponButtonItem#2");
  EXPECT_EQ(Screen(), UISceneID::SERVANT_WEAPON_PREVIEW_SCENE);
  EXPECT_EQ(WeaponDevPanel::current->childName, WeaponDevPanel::COMPOUND);
  EXPECT_EQ(WeaponDevPanel::current->weaponInfo->id, 2302);
  player.Tap("left/servant");
  EXPECT_EQ(Screen(), UISceneID::SERVANT_PREVIEW_SCENE);
  player.Back();
  EXPECT_EQ(Screen(), UISceneID::HERO_LIST_SCENE);
}

// The weapon screen of owned servants, which shares the preview's class, is open in between.
TEST_F(ServantPreviewTest, TheCardOnARecipeLeadsToItsServantOnEachVisit) {
  player.Tap("dock/servants");
  for (int visit = 0; visit < 2; ++visit) {
    player.Tap("White Hart");
    player.Tap("window/servant");
    EXPECT_EQ(Screen(), UISceneID::SERVANT_PREVIEW_SCENE);
    player.Back();
    player.Tap("Ember");
    player.Tap("WeaponButtonItem#1");
    player.Back();
    player.Back();
  }
}

TEST_F(ServantPreviewTest, AMadeWeaponBringsItsServantAsStrongAsHerPreviewTells) {
  for (const char* step : {"dock/servants", "White Hart", "left/servant", "Button_Prop"}) player.Tap(step);
  const std::string power = engine::FindFirst<PropertyShowView>()->foundation_1->Text();
  for (const char* step : {"Button_Prop", "WeaponButtonItem"}) player.Tap(step);
  const int pieces = Bag().GetItemNum(kFernsShard);
  player.Tap("window/make");
  player.Tap("Confirm");
  player.Tap("Skip");
  for (const char* step : {"Continue", "Tap to go on", "Welcome!"}) player.Tap(step);
  player.WaitUntil([] { return Screen() == UISceneID::SERVANT_DEVELOP_SCENE; }, "the growth screen");
  EXPECT_TRUE(Servant(kFern).IsExist());
  EXPECT_EQ(Bag().GetItemNum(kFernsShard), pieces - 10);
  EXPECT_EQ(VGUMain::current->nameLabel->Text(), "Fern the White Hart");
  EXPECT_EQ(VGUMain::current->weaponInfo->id, 2401);
  EXPECT_EQ(VGUMain::current->atkLabel->Text(), power);
  for (const char* step : {"facts/next", "facts/previous"}) player.Tap(step);
  EXPECT_EQ(VGUMain::current->nameLabel->Text(), "Fern the White Hart");
}

TEST_F(ServantPreviewTest, TheArchiveShowsTheWeaponAndOutfitOfItsCard) {
  const auto& archive = *ServantArchiveEvent::GetInstance().servantInfo;
  const std::pair<int64_t, int64_t> weapons[] = {{2102, 2102}, {9999, 2001}};  // asked for and shown
  for (const auto& [asked, shown] : weapons) {
    GoTo(UISceneID::BATTLE_SERVANT_PREVIEW_SCENE, std::make_shared<BattleServantPreviewUIData>(kEmber, asked, 2));
    player.Settle();
    const auto& panel = *ServantArchivePanel::s_Current;
    EXPECT_EQ(archive.imageSerial, 2);
    EXPECT_EQ(static_cast<const SAP_WeaponSpell&>(*panel.currentOpen).weaponInfo->id, shown);
    player.Back();
  }
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
