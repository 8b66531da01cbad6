#include <gtest/gtest.h>

TEST(App, Runs) { EXPECT_TRUE(true); }
