#include "features/lobby/retired/LobbyPanels.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "ui/widgets/text/TweenLabel.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;

class LobbyPanelsTest : public testing::Test {
 protected:
  template <class T>
  Ref<T> Make() {
    return SceneObject::Create("part")->Add<T>();
  }
  engine::World world;
};

TEST_F(LobbyPanelsTest, ACounterRollsToItsNewNumber) {
  const auto counter = Make<MPElement>();
  counter->tweenLabel = Make<TweenLabel>();
  counter->tweenLabel->uilabel = Make<engine::Label>();
  counter->tweenScale = Make<engine::TweenScale>();
  const auto panel = Make<MoneyPanelUI>();
  panel->gold = counter;
  panel->Owner()->SendMessage("GoldChange", {std::string("300")});  // as an event does
  world.Steps(60);
  EXPECT_EQ(counter->tweenLabel->uilabel->Text(), "300");
}

TEST_F(LobbyPanelsTest, OneOfFiveTipsIsShown) {
  const auto screen = Make<LoadingBackToMainUI>();
  screen->tipsContainer = SceneObject::Create("tips");
  for (int i = 0; i < 6; ++i) SceneObject::Create("tip", screen->tipsContainer);
  world.Steps(2);
  int shown = 0;
  for (int i = 0; i < 5; ++i) shown += screen->tipsContainer->Child(i)->ActiveSelf();
  EXPECT_EQ(shown, 1);
  EXPECT_TRUE(screen->tipsContainer->Child(5)->ActiveSelf());
  LoadingBackToMainUI::GetInstance()->Unload();
  EXPECT_FALSE(LoadingBackToMainUI::GetInstance());
}

TEST_F(LobbyPanelsTest, ALevelUpShowsTheLevelInDigitsAndThenItsParts) {
  const auto panel = Make<UserLevelUp>();
  for (Ref<engine::Label>* label :
       {&panel->servantLevelLimitLabel, &panel->vitLabel, &panel->vitLimitLabel, &panel->servantLevelLimitFakeLabel,
        &panel->vitFakeLabel, &panel->vitLimitFakeLabel, &panel->body2_text})
    *label = Make<engine::Label>();
  panel->box_title_level1 = Make<engine::Sprite>();
  panel->box_title_level2 = Make<engine::Sprite>();
  panel->body1 = SceneObject::Create("body1");
  panel->body1->SetActive(false);
  CurrentPlayer().SetLevel(10);
  panel->OpenPanel(std::make_shared<UserLevelUpData>(10, 40, 12345, 80, 9, 38, 70, 78, 1));
  EXPECT_EQ(panel->vitLabel->Text(), "12,345");
  EXPECT_EQ(panel->box_title_level1->SpriteName() + panel->box_title_level2->SpriteName(),
            "Level_Up_Num_1Level_Up_Num_0");
  EXPECT_FALSE(panel->body1->ActiveSelf());
  world.Steps(20);
  EXPECT_TRUE(panel->body1->ActiveSelf());
}

}  // namespace
}  // namespace Tolvane
