#include <gmock/gmock.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvServantWeapon.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"
#include "features/growth/reveals/GetServantImagePanel.h"
#include "features/growth/reveals/PropertyIconData.h"
#include "features/growth/reveals/PropertyRadar.h"
#include "features/growth/reveals/ServantDisplayGestureControl.h"
#include "features/growth/reveals/ServantDisplayGesturePanel.h"
#include "features/growth/reveals/ServantGiftCloth.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "support/Player.h"
#include "support/Stagehand.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/ItemStage.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using testing::ElementsAre;

// The reveals

class RevealsTest : public testing::Test {
 protected:
  RevealsTest() { player.EnterLobby(); }

  void Present(const LotteryLootData& loot) {
    EXPECT_TRUE(UITool::TryPlayLootAnim(loot, {&player, [this] { ++ends; }}));
  }
  static TypeCsvServantWeapon& Row(int64_t weapon) {
    return const_cast<TypeCsvServantWeapon&>(*GameTables().GetServantWeapon(weapon));
  }

  Player player;
  int ends = 0;
};

TEST_F(RevealsTest, EveryRarityLeadsToItsResultAndCallsBackOnce) {
  const int closeActions = UIWindowsManager::GetInstance().Count();
  for (int rarity = 1; rarity <= 5; ++rarity) {
    SCOPED_TRACE(rarity);
    Row(2001).weapon_rare = rarity;
    ends = 0;
    Present({1001, false, 2001, true, false});
    EXPECT_TRUE(player.WaitFor("Continue", rarity == 4 ? 12 : rarity == 3 ? 10 : 2));  // nobody skips
    player.Tap("Continue");
    player.Tap("Continue");
    player.Wait(0.5f);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(UIWindowsManager::GetInstance().Count(), closeActions);
  }
}

TEST_F(RevealsTest, TheBackKeyLeadsOnAndAnythingMissingIsLeftOut) {
  Present({1002, false, 2201, false, false});
  player.Back();
  EXPECT_EQ(ends, 0) << "the servant follows";
  player.Back();
  EXPECT_EQ(ends, 1);

  Row(2201).weapon_image = "Lost";
  player.Expect("lost");
  Present({1002, false, 2201, false, false});
  player.Tap("Continue");
  player.Tap("Continue");
  EXPECT_EQ(ends, 2) << "without a picture";

  player.Expect("4711");
  LotteryLootData unknown(1002, false, 2201, false, false);
  unknown.weaponID = 4711;
  Present(unknown);
  EXPECT_EQ(ends, 3) << "without a row";
  Present({4711, ResType::ServantStandPaint, 2, 1, true});
  EXPECT_EQ(ends, 4);
}

TEST_F(RevealsTest, AWeaponAloneBringsItsServant) {
  Present({2301, ResType::Weapon, 1});  // neither is the player's
  player.Tap("Skip");
  EXPECT_TRUE(player.WaitFor("New weapon"));
  player.Tap("Continue");
  EXPECT_TRUE(player.WaitFor("Toven the Red Kite"));
  EXPECT_TRUE(player.WaitFor("New servant"));
  player.Tap("Tap to go on");
  player.Tap("Welcome!");
  EXPECT_EQ(ends, 1);
}

// The postures

TEST_F(RevealsTest, APostureIsTriedOnAndKeptOnLeaving) {
  const auto shown = [] { return ServantDisplayGestureControl::current->currentID; };
  EXPECT_EQ(shown(), 1);
  player.Hold("dock/servants", 1);
  const Ref<ServantDisplayGesturePanel> page = ServantDisplayGesturePanel::current;
  EXPECT_EQ(page->items->Children().size(), 6);
  EXPECT_FALSE(player.Sees("page/previous"));
  player.Tap("Morning Tea");
  EXPECT_EQ(shown(), 3);
  player.Tap("Lantern Night");
  EXPECT_TRUE(player.WaitFor("You have not unlocked this gesture yet."));
  EXPECT_EQ(shown(), 3);
  player.Tap("page/next");
  EXPECT_EQ(page->items->Children().size(), 1);
  EXPECT_FALSE(player.Sees("page/next"));
  EXPECT_EQ(CurrentPlayer().CurBoard(), 1);
  player.Back();
  EXPECT_EQ(CurrentPlayer().CurBoard(), 3);
  EXPECT_TRUE(player.WaitFor("Summon"));
}

TEST_F(RevealsTest, APostureWithoutItsModelLeavesThePresentOne) {
  const Ref<SceneObject> model = ServantDisplayGestureControl::current->Owner()->Child(0);
  player.Expect("4711");
  ServantDisplayGestureControl::SetGesture(4711);
  EXPECT_TRUE(model && model->ActiveInHierarchy());
  EXPECT_EQ(ServantDisplayGestureControl::current->currentID, 1);
}

// The parts

TEST(RevealPartsTest, AttributesHaveIconsAndNames) {
  Stagehand player;
  PropertyIconData& data = PropertyIconData::GetInstance();
  for (const auto& [kind, expected] : std::map<int, std::string>{{1, "Attribute_Icon_HP_01 Health: "},
                                                                 {13, "Attribute_Icon_MCMV_01 Magic critical damage: "},
                                                                 {0, "Attribute_Icon_Voice_01 New voice line: "},
                                                                 {14, "Attribute_Icon_Voice_01 New voice line: "}}) {
    const PropertyIconData& found = data.GetSpriteForProperty(kind);
    EXPECT_EQ(found.sprite_name + " " + found.property_label, expected);
  }
}

TEST(RevealPartsTest, TheRadarReachesFromASixthToTheTips) {
  Stagehand player;
  const Ref<PropertyRadar> radar = AddPart(player.Show(""), "UI/Prefab/Common/PropertyRadar")->Get<PropertyRadar>();
  radar->scale = 1;
  const auto corners = [&](int grade) {
    radar->Draw(grade, grade, grade, grade, grade, grade);
    const std::vector<Vec3>& points = radar->meshFilter->Shape()->vertices;
    return std::vector<Vec3>(points.begin() + 1, points.begin() + PropertyRadar::VERTICES_COUNT);
  };
  EXPECT_THAT(corners(1), ElementsAre(Vec3(72, 0, 1), Vec3(36, 63, 1), Vec3(-36, 63, 1), Vec3(-72, 0, 1),
                                      Vec3(-36, -63, 1), Vec3(36, -63, 1)));
  EXPECT_EQ(corners(6)[0], Vec3(12, 0, 1));
  EXPECT_EQ(radar->singleIcon->SpriteName(), "Attribute_Extent_D");
}

class GiftClothTest : public testing::Test {
 protected:
  GiftClothTest()
      : cloth(AddPart(player.Show(""), GetServantImagePanel::PREFAB_PATH)->GetInChildren<ServantGiftCloth>()) {}

  // The size and place of its backdrop.
  std::string Draw(int width, int height) {
    player.Resize(width, height);
    cloth->svImagePath.clear();
    cloth->SetData(std::make_shared<ServantGiftClothData>(1001, 2));
    const Vec3 place = cloth->bg->Owner()->LocalPosition();
    return fmt::format("{}x{} {},{}", cloth->bg->Width(), cloth->bg->Height(), place.x, place.y);
  }
  int Figures() const { return cloth->Owner()->FindChild("figure")->ChildCount(); }

  Stagehand player;
  Ref<ServantGiftCloth> cloth;
};

TEST_F(GiftClothTest, TheBackdropCoversScreensOfAnyShape) {
  EXPECT_EQ(Draw(1600, 900), "1334x750 0,0");
  EXPECT_EQ(Draw(2340, 1080), "1625x913 0,30") << "the centre of this servant's backdrops lies higher";
  EXPECT_EQ(Draw(1024, 768), "1779x1000 0,0");
}

TEST_F(GiftClothTest, DrawsAnOutfitOnceAndNothingForTheServantsOwn) {
  Draw(1334, 750);
  const Ref<SceneObject> figure = cloth->Owner()->FindChild("figure")->Child(0);
  cloth->UpdatePanel();
  EXPECT_TRUE(figure) << "the same outfit is drawn once";
  cloth->SetData(std::make_shared<ServantGiftClothData>(1001, 1));
  EXPECT_EQ(Figures(), 0);
  EXPECT_FALSE(cloth->bg->Picture());
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
