#include <gmock/gmock.h>

#include "engine/ui/PopupList.h"
#include "features/gacha/DrawSystemManager.h"
#include "support/Player.h"
#include "support/Road.h"
#include "tools/debug/tests/QuickDrawPanel.h"
#include "tools/debug/tests/SmartWatch.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using testing::ElementsAre;

TEST(QuickDrawPanel, DrawsUntilItIsStopped) {
  Player player;
  player.EnterLobby();
  Road::OpenMap(player);
  Road::OpenLevel(player);
  const Ref<QuickDrawPanel> panel = QuickDrawPanel::GetInstance();
  panel->OpenPanel(nullptr);
  player.Settle();
  EXPECT_THAT(panel->popupList->Items(),
              ElementsAre("Gold", "Gold10", "Diamond", "Diamond10", "Activity", "Activity10"));
  panel->popupList->SetValue("Diamond10");
  EXPECT_EQ(panel->state, QuickDrawPanel::State::Diamond10);

  int draws = 0;
  const engine::Subscription count = panel->drawView->Model().DrawFinish.OnPublish([&] { ++draws; });
  player.Tap("draw");
  player.WaitUntil([&] { return draws == 2; }, "the second draw");
  EXPECT_EQ(panel->lootContainer->Children().size(), 10u);
  player.Tap("stop");
  player.Wait(4);
  EXPECT_EQ(draws, 2);
  player.Tap("close");
  EXPECT_FALSE(player.Sees("Quick draw"));
}

TEST(SmartWatch, SwingsItsButtonsOutAndBack) {
  Player player;
  player.EnterLobby();
  const Ref<SmartWatch> watch = SmartWatch::GetInstance();
  EXPECT_EQ(SmartWatch::GetInstance(), watch);
  watch->Owner()->SetActive(true);
  watch->startAngle = 0;
  watch->endAgnle = 240;
  watch->OpenPanel(nullptr);
  player.Wait(1 / 30.0f);
  EXPECT_NEAR(watch->buttonAngleOffset, -54, 0.01);
  player.Wait(3);
  ASSERT_EQ(watch->buttons.size(), 4u);
  const Vec3 second = watch->buttons[1]->Owner()->LocalPosition();
  EXPECT_NEAR(second.x, watch->radius / 2, 1) << "60 degrees";
  watch->OnButtonClick();
  player.Wait(3);
  EXPECT_NEAR(watch->buttonAngleOffset, -60, 0.1);
  EXPECT_TRUE(watch->Owner()->ActiveInHierarchy());
  watch->CloseComplete();
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
