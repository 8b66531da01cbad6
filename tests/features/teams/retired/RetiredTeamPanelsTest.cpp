// Older team panels, which nothing in the game opens.
#include <gtest/gtest.h>

#include "features/teams/retired/ReadyFightingControl.h"
#include "features/teams/retired/SelectCardPanelControl.h"
#include "features/teams/retired/SelectMercenarySvControl.h"
#include "features/teams/retired/UIWinTeamInfo.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "rules/ServantPropertyInfo.h"
#include "support/Player.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

TEST(RetiredTeamPanelsTest, TheBestTeamsOfALevelHaveARowEach) {
  Player player;
  player.EnterLobby();
  const auto window = SceneObject::Create("window");
  const auto row = SceneObject::Create("item", SceneObject::Create("Center", window));
  SceneObject::Create("labelName", row)->Add<engine::Label>();
  SceneObject::Create("labeBattleNum", row)->Add<engine::Label>();
  SceneObject::Create("icon", row);
  const auto panel = window->Add<UIWinTeamInfo>();
  for (int visit = 0; visit < 2; ++visit) {
    panel->OpenPanel(nullptr);
    player.Wait(1);
    ASSERT_EQ(panel->_itemView.size(), 3u);
  }
  const Ref<SceneObject> best = panel->_itemView[0];
  EXPECT_EQ(best->FindChild("labelName")->Get<engine::Label>()->Text(), "Orla");
  EXPECT_EQ(best->FindChild("labeBattleNum")->Get<engine::Label>()->Text(), "[ffff00]8420");
  EXPECT_TRUE(best->FindChild("icon_2"));
  EXPECT_EQ(panel->_itemView[1]->LocalPosition().y, -200);
  panel->close();
  EXPECT_TRUE(panel->_itemView.empty());
}

TEST(RetiredTeamPanelsTest, TheCompactPanelAddsFreshServantsToThePool) {
  Player player;
  player.EnterLobby();
  const auto panel = SceneObject::Create("panel")->Add<SelectCardPanelControl>();
  const int64_t servants[] = {1001, 0}, weapons[] = {2001, 0};
  const int pool = CurrentUser().GetExpedition().Hp();
  panel->ReSetHpUI(servants, weapons);
  const int own = SelectCardPanelControl::IsUsed(1001) ? 0 : ServantPropertyInfo(1001, 2001, false, false).SSVHP;
  EXPECT_EQ(panel->totalHp, pool + own);
  panel->ReSetFightingUI(servants, weapons);
  EXPECT_GT(panel->totalFighting, ServantPropertyInfo(1001, 2001, false, false).SVCS);
}

TEST(RetiredTeamPanelsTest, PicksForTheExpeditionAreConfirmedBeforeTheyAreSent) {
  Player player;
  player.EnterLobby();
  CurrentUser().GetExpedition().ServantCardIDGroup.assign(9, 1001);
  CurrentUser().GetGuild().GetHiredMercenaryListByMode(Data::Entity::ObservablePlayerGuild::kExpedition)->clear();
  const auto team = SceneObject::Create("team")->Add<ReadyFightingControl>();
  for (int i = 0; i < ReadyFightingControl::ReadyCount; ++i)
    team->selects.push_back(SceneObject::Create("place", team->Owner())->Add<ButtonEx>());
  team->OpenPanel(nullptr);
  EXPECT_EQ(team->SelectMercenaryCount(), 3);
  team->AddSaveServant(7, 1004, 50);
  team->AddSaveServant(7, 1005, 60);
  team->AddSaveServant(7, 1005, 60);  // takes him back
  team->AddSaveServant(0, 1002, 0);
  EXPECT_EQ(team->SelectServantCount(), 1);
  const auto list = SceneObject::Create("list")->Add<SelectMercenarySvControl>();
  list->myState = SelectMercenary::fighting;
  player.Expect("数据为空，不对");
  list->OnConfirm();
  EXPECT_EQ(team->argus.size(), 11u);
  EXPECT_EQ(team->argus[9].RoleID(), 7);
  EXPECT_TRUE(team->save_sids.empty());
  EXPECT_TRUE(list->IsSaveGuildServant(1004, 7));
  EXPECT_FALSE(list->IsSaveGuildServant(1004, 8));
  EXPECT_TRUE(list->IsExistGuildServant(1002)) << "he comes as an own one";
  EXPECT_TRUE(team->selects[10]->Owner()->ActiveSelf());
  EXPECT_FALSE(team->selects[11]->Owner()->ActiveSelf());
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
