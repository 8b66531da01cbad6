// The growth screen, played from the lobby.
#include <gmock/gmock.h>

#include "engine/types/TypeRegistry.h"
#include "features/growth/development/VGUBackground.h"
#include "features/growth/development/VGUMain.h"
#include "features/growth/equipment/EquipDetailPanel.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "support/Player.h"
#include "support/SampleRole.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;

class GrowthScreenTest : public testing::Test {
 protected:
  GrowthScreenTest() { player.EnterLobby(); }

  void OpenEmber() {
    player.Tap("dock/servants");
    player.Tap("Ember");
  }

  static VGUMain& Growth() { return *VGUMain::current; }
  static UISceneID Screen() { return UIFrame::UISceneManager::getInstance().GetCurrentUISceneState()->SceneID; }

  Player player;
};

TEST_F(GrowthScreenTest, ATabOpensItsPartAndClosesIt) {
  OpenEmber();
  std::vector<std::string> parts = {Growth().currentPart};
  for (const char* tab : {"Skills", "Stars", "Stars", "Gear", "tabs/Property", "tabs/Property"}) {
    player.Tap(tab);
    parts.push_back(Growth().currentPart);
  }
  EXPECT_THAT(parts, testing::ElementsAre("Main", "Skill", "Star", "Main", "Summary", "Property", "Main"));
  player.Tap("Skills");
  player.Back();
  EXPECT_EQ(Growth().currentPart, "");
  player.Tap("Ember");
  EXPECT_EQ(Growth().currentPart, "Main");
}

TEST_F(GrowthScreenTest, TheArrowsShowTheOtherServants) {
  OpenEmber();
  EXPECT_EQ(Growth().nameLabel->Text(), "Ember the Red Fox");
  player.Tap("facts/next");
  EXPECT_EQ(Growth().nameLabel->Text(), "Lumi the Heron");
  EXPECT_EQ(Growth().weaponInfo->servantID, kLumi);
  player.Tap("facts/next");
  EXPECT_EQ(Growth().nameLabel->Text(), "Ember the Red Fox");
}

TEST_F(GrowthScreenTest, AWeaponThatSheLacksShowsTheExperienceOfHerOthers) {
  for (const char* step : {"dock/servants", "Lumi"}) player.Tap(step);
  const float share = Growth().weaponExpBar->FillAmount();
  player.Tap("WeaponButtonItem#2");
  player.Back();
  EXPECT_FALSE(Growth().weaponInfo->isUnlock);
  EXPECT_EQ(Growth().weaponExpBar->FillAmount(), share);
}

struct RedrawCounter : HubPanel<SingleServantEvent> {
  void UpdatePanel() override { ++redraws; }
  int redraws = 0;
};

TEST_F(GrowthScreenTest, ManyChangesInAFrameGiveOneRedraw) {
  engine::TypeRegistry::Instance().Add<RedrawCounter>();
  OpenEmber();
  const auto open = SceneObject::Create("open")->Add<RedrawCounter>();
  const auto closed = SceneObject::Create("closed")->Add<RedrawCounter>();
  closed->Owner()->SetActive(false);
  for (int i = 0; i < 3; ++i) SingleServantEvent::GetInstance().Rebind();
  EXPECT_EQ(open->redraws, 0);
  player.world.Steps(2);
  EXPECT_EQ(open->redraws, 1);
  EXPECT_EQ(closed->redraws, 0);
  CurrentPlayer().SetGold(4321);
  EXPECT_TRUE(player.Sees("4,321"));
}

TEST_F(GrowthScreenTest, AnEventSendsTheSkysLightsRoundOnce) {
  OpenEmber();
  const Ref<SceneObject> light = Growth().Owner()->GetInChildren<VGUBgBox>()->Owner();
  const Vec3 home = light->LocalPosition();
  light->Parent()->SendMessage("Play");
  player.world.Steps(12);
  EXPECT_NE(light->LocalPosition(), home);
  player.world.Steps(90);
  EXPECT_EQ(light->LocalPosition(), home);
}

// As after a battle, when the lobby is new.
TEST_F(GrowthScreenTest, TheRecordTellsWhomAndWhatToShow) {
  GoTo(UISceneID::SERVANT_DEVELOP_SCENE, std::make_shared<ServantDevelopUIData>(kLumi, 2202));
  player.Settle();
  EXPECT_EQ(Growth().nameLabel->Text(), "Lumi the Heron");
  EXPECT_EQ(Growth().weaponInfo->id, 2202);
  EXPECT_EQ(Growth().currentPart, "Main");
  player.Back();
  const auto equipment = std::make_shared<EquipDetailPanelCacheData>(nullptr, std::nullopt, nullptr, Vec3());
  GoTo(UISceneID::SERVANT_DEVELOP_SCENE, std::make_shared<ServantDevelopUIData>(kEmber, 0, equipment));
  player.Settle();
  EXPECT_EQ(Growth().currentPart, "Summary");
}

TEST_F(GrowthScreenTest, TheWayBackLeadsToTheServantWhoWasShownLast) {
  Servant(kLumi).SetStar(5);
  OpenEmber();
  for (const char* step : {"Gear", "Ranks"}) player.Tap(step);
  player.Back();  // with a record that names her
  for (const char* step : {"facts/next", "Stars", "window/recycle"}) player.Tap(step);
  player.Back();
  EXPECT_EQ(Growth().currentPart, "Star");
  EXPECT_EQ(Growth().nameLabel->Text(), "Lumi the Heron");
  for (const char* step : {"Stars", "facts/next", "WeaponButtonItem"}) player.Tap(step);
  player.Back();
  EXPECT_EQ(Growth().nameLabel->Text(), "Ember the Red Fox");
}

TEST_F(GrowthScreenTest, WithoutAServantItGoesBack) {
  player.Expect("The growth screen has no servant to show");
  GoTo(UISceneID::SERVANT_DEVELOP_SCENE);
  player.WaitUntil([] { return Screen() == UISceneID::MAIN_SCENE_NEW; }, "the main screen");
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
