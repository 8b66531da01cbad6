#include "model/servants/ServantTable.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "engine/content/Resources.h"
#include "support/TestContent.h"

namespace Tolvane {
namespace {

TEST(ServantTableTest, ARankIsAColourAndAStep) {
  std::string ranks, named;
  for (int i = -1; i <= 11; ++i) {
    const ServantStat stat{.idx = i, .rank = i};
    ranks += fmt::format("{}{} ", stat.rankCol(), stat.rankValue());
    named += stat.ServantName().empty() ? '-' : '+';
  }
  EXPECT_EQ(ranks, "00 00 10 11 20 21 22 30 31 32 33 44 00 ");
  EXPECT_EQ(named, "--++-++++++--");
}

TEST(ServantTableTest, IsReadFromContentAndShared) {
  engine::TestContent content;
  content.Write("resources/sheets/servants.asset.json",
                R"({"type": "ServantTable", "servantList": [{"idx": 4, "attrSet": {"mAtk": 70}, "rank": 5}]})");
  ASSERT_EQ(content.Pack(), "");
  engine::World world({.data = content.Data()});
  const auto sheet = engine::Resources::Load<ServantTable>("sheets/servants");
  ASSERT_TRUE(sheet && sheet->servantList->size() == 1);
  EXPECT_EQ(sheet->servantList->at(0).attrSet.mAtk, 70);

  ServantTable(sheet->servantList).Add({.idx = 5});
  EXPECT_EQ(sheet->servantList->size(), 2);
}

}  // namespace
}  // namespace Tolvane
