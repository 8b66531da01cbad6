// Older team panels, which nothing in the game opens.
#include <gtest/gtest.h>

#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "rules/ServantPropertyInfo.h"
#include "support/Player.h"
#include "ui/framework/ScreenTools.h"
#include "ui/teams/results/UIWinTeamInfo.h"
#include "ui/teams/selection/SelectCardPanelControl.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

TEST(OlderTeamPanelsTest, TheBestTeamsOfALevelHaveARowEach) {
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

TEST(OlderTeamPanelsTest, TheCompactPanelAddsFreshServantsToThePool) {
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

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
