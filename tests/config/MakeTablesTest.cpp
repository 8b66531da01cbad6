// The tool by which the build completes the sample tables.
#include <gtest/gtest.h>

#include <array>
#include <cstdio>
#include <filesystem>

#include "support/TestContent.h"

namespace {

namespace fs = std::filesystem;

const fs::path kBuild = fs::read_symlink("/proc/self/exe").parent_path().parent_path();
const fs::path kTool = kBuild / "tests/src/config/make-tables";

TEST(MakeTablesTest, AMistakeIsToldWithItsFile) {
  struct Case {
    const char *file, *table, *expected;
  };
  const Case cases[] = {
      {"Itm.csv", "ID\n5\n", ": there is no table Itm"},
      {"Item.csv", "ID,max_stak\n5,99\n", "/Item.csv: tables.txt gives Item no column \"max_stak\""},
      {"Item/More.csv", "ID,max_stack\n5\n", "/Item/More.csv: the cells of ['5'] are not those of the first line"},
      {"Dictionary.csv", "ID,content_en\n7,Tea\n7,Cake\n", "/Dictionary.csv: 7 has a text already"},
  };
  for (const auto& [file, table, expected] : cases) {
    const engine::TestContent content;
    content.Write(std::string("tables/") + file, table);
    const fs::path tables = fs::path(content.Data()).parent_path() / "content/tables";
    std::string told;
    const std::string command = fmt::format("{} samples {} {} 2>&1", kTool.string(), tables.string(), content.Data());
    FILE* run = popen(command.c_str(), "r");
    for (std::array<char, 256> part; std::fgets(part.data(), part.size(), run);) told += part.data();
    EXPECT_NE(pclose(run), 0) << "the build goes on";
    EXPECT_EQ(told, tables.string() + expected + "\n");
  }
}

}  // namespace
