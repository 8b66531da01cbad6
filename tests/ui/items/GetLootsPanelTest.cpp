#include <gmock/gmock.h>

#include "engine/ui/Sprite.h"
#include "support/OnScreen.h"
#include "support/Player.h"
#include "support/QueuedAwards.h"
#include "ui/framework/UIWindowsManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/GetLootsPanel.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using ResType = GlobalEnum::ResType;

class GetLootsPanelTest : public testing::Test, public Player {
 protected:
  GetLootsPanelTest() {
    EnterLobby();
    panel = GetLootsPanel::GetInstance();
  }

  void Open(int count) {
    panel->OpenPanel(std::vector(count, LotteryLootData(ResType::Gold, 111)), [&] { ++closed; });
  }
  bool IsShown() const { return panel && panel->Owner()->ActiveInHierarchy(); }

  Ref<GetLootsPanel> panel;
  int closed = 0;
};

TEST_F(GetLootsPanelTest, TheWindowGrowsWithTheRewards) {
  const std::tuple<int, int, int> cases[] = {{0, 800, 350},  {1, 800, 350},  {4, 800, 350},   {5, 950, 350},
                                             {6, 1100, 350}, {7, 1100, 500}, {14, 1100, 650}, {20, 1100, 650}};
  for (const auto& [count, width, height] : cases) {
    Open(count);
    EXPECT_EQ(panel->box->Width(), width) << count;
    EXPECT_EQ(panel->box->Height(), height) << count;
    Wait(0.6f);
    EXPECT_EQ(panel->lootContainer->Children().size(), count);
    EXPECT_EQ(Sees("list/bar"), count == 20);
  }
}

TEST_F(GetLootsPanelTest, TwoTapsOnCloseActOnce) {
  const int backActions = UIWindowsManager::GetInstance().Count();
  Open(3);
  Wait(1);
  const Vec2 close = OnScreen::TapPointOf(panel->closeButton->Owner());
  for (int tap = 0; tap < 2; ++tap) {
    FingerDown(close);
    FingerUp(close);
  }
  EXPECT_EQ(UIWindowsManager::GetInstance().Count(), backActions);
  Wait(1);
  EXPECT_EQ(closed, 1);
  EXPECT_FALSE(IsShown());
}

TEST_F(GetLootsPanelTest, ClosingBeforeTheRevealEndsIt) {
  panel->OpenPanel({{0, ResType::Avatar, 2, 1, true}}, {});
  Wait(0.2f);
  panel->ClosePanel({});
  Wait(2);
  EXPECT_FALSE(Sees("Something new"));
  EXPECT_FALSE(IsShown());
}

TEST_F(GetLootsPanelTest, ALevelUpFollows) {
  QueuedAwards held;
  panel->OpenPanel({LotteryLootData(ResType::Gold, 111)}, {}, GetLootsPanel::LevelUpFigures{12, 13, 20, 80});
  Tap("Skip");
  Tap("Splendid");
  Wait(1);
  EXPECT_FALSE(panel);
  const auto last = MngrAntMethod::instance()->GetCurrPlayList().back();
  EXPECT_TRUE(dynamic_cast<MngrAntMethodData::IMngrAntMethod_ShowLevelUP*>(last.get()));
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
