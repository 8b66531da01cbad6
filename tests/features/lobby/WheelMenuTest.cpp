#include "features/lobby/WheelMenu.h"

#include <gtest/gtest.h>

#include "engine/ui/UiStage.h"
#include "ui/widgets/touch/ScrollViewBaseOnOffset.h"

namespace Tolvane {
namespace {

using WheelMenuTest = engine::UiStage;

TEST_F(WheelMenuTest, TurnsToATappedButton) {
  const Ref<SceneObject> menu = Place(root_, {});
  const auto panel = menu->Add<engine::Panel>();
  panel->SetClipMode(engine::Clipping::Soft);
  panel->SetBaseRegion({0, 0, 1300, 740});
  menu->Add<ScrollViewBaseOnOffset>();
  const auto wheel = menu->Add<Grid>();
  Step(30);
  ASSERT_EQ(menu->ChildCount(), 7);
  EXPECT_EQ(menu->Child(1)->LocalPosition(), Vec3(-80, 0, 0));
  Click(menu->Child(2)->LocalPosition());
  Step(90);
  EXPECT_EQ(wheel->chosenIndex(), 2);
  EXPECT_EQ(menu->Child(2)->LocalPosition(), Vec3(-80, 0, 0));
}

}  // namespace
}  // namespace Tolvane
