#include <gmock/gmock.h>

#include "engine/math/Shapes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/chapters/LevelDetailLeaderboard.h"
#include "features/chapters/leaderboard/LDL_Item.h"
#include "features/growth/weapons/WDP_SvIcon.h"
#include "features/growth/weapons/WeaponButtonItem.h"
#include "proto/rank.pb.h"
#include "support/Player.h"
#include "support/Road.h"
#include "support/TestMessage.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/ItemStage.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using testing::ElementsAre;
using testing::Pair;

TEST(LeaderboardTest, PairsEachWeaponWithItsServant) {
  Player player;
  player.EnterLobby();
  Road::OpenMap(player);
  Road::OpenLevel(player);
  player.Tap("info/leaderboard");
  player.WaitFor("Wren");
  const auto panel = engine::FindAll<LevelDetailLeaderboard>().at(0);
  std::vector<std::pair<int64_t, int64_t>> team;
  const auto first = panel->itemContainer->Children().at(0)->DataAs<LDL_ItemData>();
  for (const auto& pair : first->weaponAndSvDataList) team.emplace_back(pair->weapon->id, pair->servant->id);
  EXPECT_THAT(team, ElementsAre(Pair(2001, 1001), Pair(2301, 1003), Pair(2402, 1004)));

  // A weapon whose servant is missing is left out, and so is a level without a winner.
  const auto answer = [&](const char* reply) {
    panel->levelRankData = std::make_shared<rankmod::LevelRank>(MessageOf<rankmod::LevelRank>(reply));
    panel->UpdatePanel();
    return panel->itemContainer->Children().at(0)->DataAs<LDL_ItemData>();
  };
  const auto other = answer(
      "Data { ServantsInfo { ServantCardID: 1002 } WeaponsInfo { WeaponCardID: 2001 } WeaponsInfo { WeaponCardID: 2201 "
      "} }");
  EXPECT_EQ(other->weaponAndSvDataList.size(), 1u);
  player.Expect("levelRankData");
  EXPECT_EQ(answer(""), other);
  player.Tap("box/close");
  EXPECT_FALSE(panel->Owner()->ActiveInHierarchy());
}

TEST(LeaderboardTest, ARowShowsHowThePlayerFought) {
  Player player;
  player.EnterLobby();
  const Ref<SceneObject> stage = AddStage();
  const auto row = AddPart(stage, "UI/Prefab/Leaderboard/LDL_Item")->Get<LDL_Item>();
  row->SetData(std::make_shared<LDL_ItemData>(0, 5200.9, LDL_ItemData::Team(), 15, "[ff0000]Wren", 0.4567f, 0, 0));
  EXPECT_EQ(row->ceLabel->Text(), "5,200");
  EXPECT_EQ(row->hpLabel->Text(), "45.7%");
  EXPECT_FALSE(ScreenTools::IsShown(row->timeLabel));
  EXPECT_EQ(row->indexIcon->SpriteName(), "Ranking_NO_1");
  EXPECT_NE(row->nameLabel->Text(), "[ff0000]Wren");

  const auto pair = std::make_shared<LDL_WeaponAndSVIconData>(
      0, std::make_shared<WeaponButtonItemData>(2001, true, false, false, 1, false),
      std::make_shared<WDP_SvIconData>(1001, 25, 4, 4), false);
  row->SetData(std::make_shared<LDL_ItemData>(0, 0, LDL_ItemData::Team(4, pair), 1, "", 1, 0, 0));
  const float end = engine::Widget::Around(row->weaponAndSvContainer->Owner(), row->Owner()).max.x;
  EXPECT_LT(end, row->Owner()->Get<engine::Widget>()->Width() / 2) << "a full team has room";
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
