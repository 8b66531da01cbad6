#include "net/JasonUtil.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

using testing::Each;
using testing::ElementsAre;

TEST(JasonUtilTest, EquipmentComesAsBits) {
  engine::World world;
  EXPECT_THAT(JasonUtil::parseEquip(0), Each(0));
  EXPECT_THAT(JasonUtil::parseEquip(37), ElementsAre(1, 0, 1, 0, 0, 1));
  EXPECT_EQ(JasonUtil::CombineEquip(std::array{true, false, true, false, false, true}), 37);
  EXPECT_EQ(JasonUtil::CombineEquip(std::array{true, false}), 0);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::NetIO
