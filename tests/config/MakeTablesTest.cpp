// The tool by which the build completes the sample tables.
#include <gtest/gtest.h>

#include <array>
#include <cstdio>
#include <filesystem>

#include "engine/files/Files.h"
#include "support/TestContent.h"

namespace {

namespace fs = std::filesystem;

const fs::path kBuild = fs::read_symlink("/proc/self/exe").parent_path().parent_path();
const fs::path kTool = kBuild / "tests/src/config/make-tables";

struct Run {
  int result;
  std::string told;
};

Run MakeTables(const std::string& source, const std::string& target, const char* command = "samples") {
  std::string told;
  FILE* run = popen(fmt::format("{} {} {} {} 2>&1", kTool.string(), command, source, target).c_str(), "r");
  for (std::array<char, 256> part; std::fgets(part.data(), part.size(), run);) told += part.data();
  return {pclose(run), told};
}

TEST(MakeTablesTest, AMistakeIsToldWithItsPlace) {
  struct Case {
    const char *file, *table, *expected;
  };
  const Case cases[] = {
      {"Itm.csv", "ID\n5\n", "/Itm.csv: tables.txt has no table Itm"},
      {"Item/More.txt", "ID\n5\n", "/Item/More.txt: a table is a .csv file"},
      {"Item.csv", "ID,max_stak\n5,99\n", "/Item.csv:1: tables.txt gives Item no column \"max_stak\""},
      {"Item.csv", "max_stack\n99\n", "/Item.csv:1: it lacks the column ID, by which rows are found"},
      {"Item/More.csv", "ID,max_stack\n5\n",
       "/Item/More.csv:2: it has 1 cells and the first line 2; a comma ends a cell, also in quotes"},
      {"Item.csv", "ID,max_stack\n5,9O\n", "/Item.csv:2: max_stack is no int: \"9O\""},
      {"Item.csv", "ID,max_stack\n5,3000000000\n", "/Item.csv:2: max_stack is no int: \"3000000000\""},
      {"Item.csv", "ID,max_stack\n5,99\n5,9\n", "/Item.csv:3: there is a row 5 already"},
      {"Dictionary.csv", "ID,content_en\n7,Caf\xE9\n", "/Dictionary.csv: it is not written in UTF-8"},
      {"Dictionary.csv", "ID,content_chinese,content_en\n7,茶,\n",
       "/Dictionary.csv:2: it has no content_en, which other languages fall back on"},
  };
  for (const auto& [file, table, expected] : cases) {
    const engine::TestContent content;
    content.Write(std::string("tables/") + file, table);
    const std::string tables = fs::path(content.Data()).parent_path() / "content/tables";
    const auto [result, told] = MakeTables(tables, content.Data());
    EXPECT_NE(result, 0) << "the build goes on";
    EXPECT_EQ(told, tables + expected + "\n");
  }
}

TEST(MakeTablesTest, WhatATranslationLacksIsEnglish) {
  const engine::TestContent content;
  content.Write("tables/Dictionary.csv",
                "ID,content_chinese,content_en,content_jp\n7,茶,Tea,\n8,糕,Cake,ケーキ\n9,,Jam,\n");
  MakeTables(fs::path(content.Data()).parent_path() / "content/tables", content.Data());
  const std::string table = engine::Files::Read(content.Data() + "/Dictionary.csv").value_or("");
  EXPECT_TRUE(table.ends_with("\n7,茶,,Tea,Tea,Tea,\n8,糕,,ケーキ,Cake,Cake,\n9,Jam,,Jam,Jam,Jam,\n")) << table;
}

TEST(MakeTablesTest, ARowTypeGoesWithItsTable) {
  const engine::TestContent content;
  const std::string gone = content.Data() + "/TypeCsvGone.h", item = content.Data() + "/TypeCsvItem.h";
  engine::Files::Write(gone, "");
  EXPECT_EQ(MakeTables("", content.Data(), "rows").told, "");
  EXPECT_FALSE(fs::exists(gone));
  EXPECT_TRUE(fs::exists(item));
}

}  // namespace
