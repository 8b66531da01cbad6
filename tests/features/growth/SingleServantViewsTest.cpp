#include "features/growth/servant/SingleServantViews.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/types/TypeRegistry.h"
#include "features/growth/development/SpellPanelController.h"
#include "features/growth/retired/ServantParts.h"
#include "support/TestTables.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane {
namespace {

using namespace Mirel::View::Panel;

struct CountingPanel : SpellPanelController {
  int redraws = 0;
  void UpdatePanel() override { ++redraws; }
};

TEST(SingleServantViewsTest, TheSpellPanelFollowsTheLevelUnlessItsViewLeavesThatAlone) {
  engine::TypeRegistry::Instance().Add<CountingPanel>("Test.CountingSpellPanel");
  engine::World world;
  SingleServantViewModel servant;
  const auto panel = SceneObject::Create("Spells")->Add<CountingPanel>();
  SpellPanelController::current = panel;
  const auto view = panel->Owner()->Add<SingleServantSPellsView>();
  view->SetModel(servant);
  view->Model();
  panel->redraws = 0;
  servant.Lv = 7;
  servant.Lv = 7;
  EXPECT_EQ(panel->redraws, 1);

  view->unbind = {"Lv"};
  view->SetModel(servant);
  servant.Lv = 8;
  EXPECT_EQ(panel->redraws, 1);
}

// The servant can be developed from a screen that has neither panel.
TEST(SingleServantViewsTest, CommandsRunWithoutThePanelsThatShowTheirOutcome) {
  engine::World world;
  SingleServantViewModel servant;
  const auto object = SceneObject::Create("Screen");
  const auto equip = object->Add<SingleServantEquipView>();
  const auto forge = object->Add<SingleServantEquipComposeView>();
  for (const Ref<SingleServantViewBase>& view :
       {Ref<SingleServantViewBase>(equip), Ref<SingleServantViewBase>(forge)}) {
    view->SetModel(servant);
    view->ExecuteUseEuip(1);
    view->ExecuteEquipAll();
    view->ExecuteComposeEquip(7001);
  }
}

// No template carries these; older ones may.
TEST(UnusedServantPartsTest, TheVoicePanelIsEmptyForAServantWithoutVoices) {
  engine::World world;
  UseTables({});
  const auto panel = SceneObject::Create("Voices")->Add<VGU_CvPanel>();
  panel->soundItems = SceneObject::Create("Lines", panel->Owner())->Add<UIPanelSingleContainer>();
  panel->UpdatePanel();
  EXPECT_TRUE(panel->soundItems->Children().empty());
}

}  // namespace
}  // namespace Tolvane
