#include "battle/fx/Bezier.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"

namespace Tolvane {
namespace {

TEST(BezierTest, SamplesStopOneShortOfTheEnd) {
  engine::World world;
  Bezier2 curve({0, 0, 0}, {10, 0, 0}, {0, 10, 0}, 2);
  EXPECT_THAT(curve.GetPoints(), testing::ElementsAre(Vec3(0), Vec3(2.5f, 5, 0)));
  curve.SetControlPoint({5, 0, 0});
  curve.SetSplitCount(4);
  EXPECT_FLOAT_EQ(curve.GetDistanceBetweenPoints(), 2.5f);
  curve.SetSplitCount(-1);
  EXPECT_EQ(curve.GetDistanceBetweenPoints(), 0);

  const Bezier3 cubic({0, 0, 0}, {8, 0, 0}, {0, 8, 0}, {8, 8, 0}, 2);
  EXPECT_THAT(cubic.GetPoints(), testing::ElementsAre(Vec3(0), Vec3(4, 6, 0)));
}

}  // namespace
}  // namespace Tolvane
