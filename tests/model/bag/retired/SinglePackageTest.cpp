#include "model/bag/retired/SinglePackage.h"

#include <gtest/gtest.h>

namespace Tolvane::Mirel::Data::Entity {

TEST(SinglePackageTest, AStackTakesNoMoreThanItsLimit) {
  SinglePackage stack(std::array<int64_t, 3>{31, 5, 10});
  EXPECT_EQ(stack.ID(), 31);
  stack.SetCount(11);
  EXPECT_EQ(stack.Count(), 10);
  stack.SetCount(-3);
  EXPECT_EQ(stack.Count(), -3);
}

}  // namespace Tolvane::Mirel::Data::Entity
