// The screen, played from the lobby.
#include <gmock/gmock.h>

#include "config/ManagerCsv.h"
#include "core/GlobalObjects.h"
#include "engine/ui/Grid.h"
#include "features/lobby/MainUIRoot.h"
#include "features/servants/ServantListItemView.h"
#include "features/servants/ServantListPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableJob.h"
#include "model/progress/Quest.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"
#include "support/Player.h"
#include "support/SampleRole.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"

namespace Tolvane {
namespace {

using namespace Mirel::Data::Entity;
using namespace ScreenTools;
using ListPanel = Mirel::View::Panel::ServantListPanelController;
using Mirel::View::UIFrame::UISceneManager;

class ServantListScreenTest : public testing::Test {
 protected:
  ServantListScreenTest() {
    player.EnterLobby();
    player.Tap("dock/servants");
  }

  static UISceneID Screen() { return UISceneManager::getInstance().GetCurrentUISceneState()->SceneID; }

  static Ref<ServantListItemView> Card(int64_t id) {
    for (const auto& object : ListPanel::current->grid->Owner()->Children()) {
      const auto card = object->Get<ServantListItemView>();
      if (card->Model().ServantID == id) return card;
    }
    return nullptr;
  }

  // "White Hart +, Ember ...": by their places, + for one that can join and - for the others.
  static std::string Order() {
    std::map<float, std::string> cards;
    for (const auto& object : ListPanel::current->grid->Owner()->Children()) {
      const auto card = object->Get<ServantListItemView>();
      const char* marks[] = {" -", "", " +"};
      cards[object->LocalPosition().x] = card->servant_name->Text() + marks[card->sortNum];
    }
    std::vector<std::string> names;
    for (const auto& [x, name] : cards) names.push_back(name);
    return fmt::format("{}", fmt::join(names, ", "));
  }

  Player player;
};

TEST_F(ServantListScreenTest, TheLastMissingMaterialLightsTheLobbysMark) {
  player.Back();
  ServantInfoHelper::SetSvHaveNoNewImage(kEmber);
  Servant(kEmber).UnlockServantImageFavState(2);
  CurrentUser().GetQuest().GetJobByID(kFavQuest)->SetStatus(1);
  CurrentPlayer().SetGold(0);
  const Ref<SceneObject> mark = GlobalObjects::MainUIRoot->servantIcon;
  EXPECT_TRUE(IsShown(mark));
  Bag().ChangeItemCount(kFernsShard, -1);
  EXPECT_FALSE(IsShown(mark));
  Bag().ChangeItemCount(kFernsShard, 1);
  EXPECT_TRUE(IsShown(mark));
}

TEST_F(ServantListScreenTest, SortsByWhoCanJoinAndFollowsTheBag) {
  EXPECT_EQ(Order(), "White Hart +, Ember, Lumi, Red Kite -");
  Bag().ChangeItemCount(kFernsShard, -1);
  EXPECT_EQ(Order(), "Ember, Lumi, Red Kite -, White Hart -");
  Bag().ChangeItemCount(kFernsShard, 1);
  EXPECT_EQ(Order(), "White Hart +, Ember, Lumi, Red Kite -");
  Servant(kFern).SetIsExist(true);
  EXPECT_EQ(Order(), "Ember, Lumi, White Hart, Red Kite -");
}

TEST_F(ServantListScreenTest, ACardShowsLevelStarsAndWeapons) {
  const auto card = Card(kEmber);
  const auto stars = [&] {
    std::string lit;
    for (const auto& star : card->Stars->Children()) lit += star->Get<engine::Sprite>()->SpriteName().back();
    return lit;
  };
  EXPECT_EQ(stars(), "12222");
  ObservableSingleServant& servant = Servant(kEmber);
  servant.SetStar(3);
  servant.SetLevel(13);
  EXPECT_EQ(stars(), "11122");
  EXPECT_EQ(card->servant_level->Text(), "13");
  std::string weapons;
  for (const auto& slot : card->weaponWidgets) weapons += slot->ActiveSelf() ? '1' : '0';
  EXPECT_EQ(weapons, "1100");
  EXPECT_FALSE(Card(kFern)->servant_level->Owner()->ActiveSelf());
}

// Templates may carry slots for large weapons.
TEST_F(ServantListScreenTest, ALargeWeaponIsLockedUntilItIsMade) {
  constexpr int64_t kOwned = 2201, kMissing = 2202;
  Bag().ChangeItemCount(kLumisShard, -20);
  const auto card = Card(kLumi);
  const Ref<SceneObject> slot = SceneObject::Create("slot");
  slot->Add<engine::Sprite>();
  for (const char* part : {"badge", "picture", "kind"}) SceneObject::Create(part, slot)->Add<engine::Sprite>();
  card->icons = {slot};
  auto& servant = Servant(kLumi);
  card->SetIcon(0, *GameTables().GetServantWeapon(kOwned), servant);
  EXPECT_FALSE(IsShown(slot->Child(0)));
  card->SetIcon(0, *GameTables().GetServantWeapon(kMissing), servant);
  EXPECT_TRUE(IsShown(slot->Child(0)));
  EXPECT_EQ(slot->Child(0)->Get<engine::Sprite>()->SpriteName(), "Icon_Lock_S");
}

TEST_F(ServantListScreenTest, TheNewMarkGoesWhenTheServantHasBeenLookedAt) {
  EXPECT_TRUE(IsShown(Card(kEmber)->newSprite));
  player.Tap("Ember");
  EXPECT_EQ(Screen(), UISceneID::SERVANT_DEVELOP_SCENE);
  EXPECT_THAT(ServantInfoHelper::SortedUnLockServants(), testing::ElementsAre(1001, 1002));
  EXPECT_THAT(ServantInfoHelper::SortedLockServants(), testing::ElementsAre(1004, 1003));
  player.Back();
  EXPECT_FALSE(IsShown(Card(kEmber)->newSprite));
  EXPECT_TRUE(IsShown(Card(kEmber)->point));
}

TEST_F(ServantListScreenTest, OthersLeadToTheirPreview) {
  player.Tap("White Hart");
  EXPECT_EQ(Screen(), UISceneID::SERVANT_WEAPON_PREVIEW_SCENE);
  EXPECT_EQ(ServantInfoHelper::CurrentPreviewSV(), kFern);
  player.Back();
  player.Tap("Red Kite");
  EXPECT_EQ(Screen(), UISceneID::SERVANT_PREVIEW_SCENE);
  EXPECT_EQ(ServantInfoHelper::CurrentPreviewSV(), 1003);
  player.Back();
  EXPECT_EQ(Screen(), UISceneID::HERO_LIST_SCENE);
}

}  // namespace
}  // namespace Tolvane
