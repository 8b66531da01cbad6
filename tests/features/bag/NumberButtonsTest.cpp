#include "features/bag/NumberButtons.h"

#include <gtest/gtest.h>

#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "features/bag/ChangePanel.h"
#include "support/Stagehand.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

TEST(NumberButtonsTest, AQuantityStepsByClickAndRunsToItsLimitWhileHeld) {
  Stagehand player;
  player.Show(
      R"({"name": "a", "template": "ui/kit/area", "width": 200, "components": [{"type": "ChangePanel"}, {"type": "AddClick"}]})");
  const auto dialog = player.Part<ChangePanel>("a");
  dialog->ItemNumber = 30;
  player.Hold("a", 0.1f);
  EXPECT_EQ(dialog->NowNumber, 2);
  player.Hold("a", 2);
  player.Wait(1);
  EXPECT_EQ(dialog->NowNumber, 30);
  player.Part<AddClick>("a")->currentState = AddClick::state::minish;
  player.Hold("a", 3);
  EXPECT_EQ(dialog->NowNumber, 1);
}

TEST(NumberButtonsTest, TheSliderNeverExceedsTheNumberHeld) {
  Stagehand player;
  player.Show(R"({"name": "a", "components": [{"type": "Slider"}, {"type": "ChangePanel", "slider": "a"}]})");
  const auto dialog = player.Part<ChangePanel>("a");
  dialog->ItemNumber = 2'147'483'647;
  dialog->slider->SetValue(1);
  dialog->ChangeNowNumber();
  EXPECT_EQ(dialog->NowNumber, 2'147'483'647);
}

TEST(NumberButtonsTest, LabelsAndWheelsStayInTheirRange) {
  Stagehand player;
  player.Show(
      R"({"name": "count", "template": "ui/kit/text", "text": "1", "components": [{"type": "ChangeItemNumber", "Num": "count", "ItemNum": 2}]},
      {"name": "turn", "template": "ui/kit/button"},
      {"name": "wheel", "components": [{"type": "SelectNumItem", "centerArea": "wheel/slot", "prevButton": "turn"}], "children": [
        {"name": "slot", "components": [{"type": "Widget", "width": 40, "height": 40}]},
        {"name": "view", "components": [{"type": "Panel", "clipMode": "Soft", "baseRegion": [0, 0, 300, 100]}, {"type": "ScrollView", "restrictWithinPanel": false}],
         "children": [{"name": "list", "components": [{"type": "WrapList"}], "children": [{"name": "0", "template": "ui/kit/text", "width": 60}]}]}]})");
  const auto counter = player.Part<ChangeItemNumber>("count");
  for (int i = 0; i < 3; ++i) counter->AddNum();
  EXPECT_EQ(counter->Num->Text(), "2");
  counter->Num->SetText("many");
  counter->MinishNum();
  EXPECT_EQ(counter->Num->Text(), "many");

  const auto wheel = player.Part<SelectNumItem>("wheel");
  wheel->RebuildItem(3, 7);
  player.Wait(1);
  EXPECT_EQ(wheel->SelectItem()->Name(), "3");
  wheel->prevButton->InvokeOnClickEvent();
  player.Wait(1);
  EXPECT_EQ(wheel->SelectItem()->Name(), "7");
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
