/*
 * Packs a project file that names layers and checks the lookup in both directions.
 */
#include "engine/scene/Layers.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "support/TestContent.h"
#include "support/TestLog.h"

namespace engine {
namespace {

TEST(Layers, ComeFromTheProject) {
  TestContent content;
  // Ground is accepted. Beyond lies past the last layer, 31, and Odd has its number as text, so
  // both are left out and log one line each, which makes two.
  content.Write("files/project.json", R"({"layers": {"Ground": 9, "Beyond": 32, "Odd": "9"}})");
  ASSERT_EQ(content.Pack(), "");
  World world({.data = content.Data()});
  TestLog log;
  const std::pair<const char*, int> cases[] = {{"Default", 0}, {"UI", 8},   {"Ground", 9},
                                               {"Beyond", -1}, {"Odd", -1}, {"", -1}};
  for (const auto& [name, number] : cases) EXPECT_EQ(LayerNumber(name), number) << name;
  EXPECT_EQ(LayerName(9), "Ground");
  EXPECT_EQ(LayerName(10), "");
  EXPECT_EQ(LayerName(32), "");
  EXPECT_EQ(log.Count("needs a number"), 2);
}

}  // namespace
}  // namespace engine
