#include "config/UtilCsvReader.h"

#include <gtest/gtest.h>

#include <sstream>

#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "support/TestLog.h"

namespace Tolvane {
namespace {

struct Cells {
  int32_t whole = 7;
  int64_t large = 7;
  uint64_t natural = 7;
  float decimal = 7;
  bool flag = true;
  std::string text = "old";
  std::vector<int64_t> numbers = {7};
  std::vector<std::string> texts = {"old"};
  std::vector<std::vector<std::string>> groups = {{"old"}};

  static void Describe(engine::TypeInfo<Cells>& type) {
    FIELDS(whole, large, natural, decimal, flag, text, numbers, texts, groups);
  }
};

TEST(UtilCsvReaderTest, ReadsACellByTheKindOfItsField) {
  struct Case {
    const char *field, *cell, *value;
    bool fits = true;
  } cases[] = {
      {"whole", "", "0"},
      {"whole", "#", "0"},
      {"whole", "-12", "-12"},
      {"whole", "0012", "12"},
      {"whole", "abc", "7", false},
      {"whole", "1.5", "7", false},
      {"whole", "2147483648", "7", false},
      {"large", "2147483648", "2147483648"},
      {"large", "9223372036854775808", "7", false},
      {"natural", "12", "12"},
      {"natural", "-1", "7", false},
      {"decimal", "", "0"},
      {"decimal", "0.25", "0.25"},
      {"decimal", "0;25", "7", false},
      {"flag", "1", "True"},
      {"flag", "true", "False"},
      {"flag", "", "False"},
      {"text", "", ""},
      {"text", "#", "#"},
      {"text", " a|b ", " a|b "},
      {"numbers", "", "[]"},
      {"numbers", "#", "[]"},
      {"numbers", "3|0|12", "[3, 0, 12]"},
      {"numbers", "5||7", "[5, 0, 7]"},
      {"numbers", "5|x", "[7]", false},
      {"texts", "", "[]"},
      {"texts", "#", "[]"},
      {"texts", "1||2", "[1, , 2]"},
      {"groups", "", "[]"},
      {"groups", "#", "[]"},
      {"groups", "a|b#c", "[[a, b], [c]]"},
      {"groups", "a|##b|", "[[a, ], [b, ]]"},
  };
  const engine::Type& type = engine::TypeOfRecord<Cells>();
  for (const Case& each : cases) {
    engine::World world;
    UtilLog::SetOutFile(false);  // what players' consoles show
    engine::TestLog log;
    UtilCsvReader reader(fmt::format("other,{}\n-\n-\nx,{}", each.field, each.cell));
    Cells row = reader.getTableAndNew<Cells>().at(0);
    EXPECT_EQ(type.Get(&row, each.field)->Text(), each.value) << each.field << " " << each.cell;
    EXPECT_EQ(log.Count(fmt::format("Cells/{} = {}", each.field, each.cell)), each.fits ? 0 : 1)
        << each.field << " " << each.cell;
  }
}

struct Pair {
  std::string ID, name = "none";
  static void Describe(engine::TypeInfo<Pair>& type) { FIELDS(ID, name); }
};
std::string Text(const std::vector<Pair>& rows) {
  std::string text;
  for (const Pair& row : rows) text += row.ID + "=" + row.name + " ";
  return text;
}

TEST(UtilCsvReaderTest, FindsItsRowsInEveryFile) {
  struct Case {
    const char *text, *rows;
  } cases[] = {
      {"ID,name\n-\n-\n1,a\n2,b", "1=a 2=b "},
      {"ID,name\r\n-\r\n-\r\n1,a\r\n2,b\r\n", "1=a 2=b "},
      {"ID,name\r-\r-\r1,a\r2,b", "1=a 2=b "},
      {"\xEF\xBB\xBFID,name\n-\n-\n1,a", "1=a "},
      {"name,,ID\n-\n-\na,x,1", "1=a "},
      {"ID,name\n\n-\n-\n1,a", "1=a "},                 // a blank line between LFs is none
      {"ID,name\r\n\r\n-\r\n-\r\n1,a", "-=none 1=a "},  // between CR LFs it counts
      {"ID,name\n-\n-\n,,5,x\n,b\n\n3", "=b 3=none "},
      {"ID,name,ID\n-\n-\n1,a,2", "1=a "},
      {"ID,name\n-\n-", ""},
      {"ID,name", ""},
      {"", ""},
  };
  for (const Case& each : cases) {
    engine::World world;
    EXPECT_EQ(Text(UtilCsvReader(each.text).getTableAndNew<Pair>()), each.rows) << each.text;
  }
}

TEST(UtilCsvReaderTest, TellsWhatIsWrongWithATable) {
  engine::World world;
  UtilCsvReader("ID");
  UtilCsvReader("ID,name,ID\n-");
  UtilCsvReader("id,whole\n-\n-\n4,abc").getTableAndNew<Cells>();
  std::vector<std::string> lines;
  for (const UIScreenLogInfo& entry : UtilLog::Logs()) lines.push_back(entry.myValue);
  EXPECT_EQ(lines, (std::vector<std::string>{"表太短>>\n1", "ID", "表中有相同重复字段>>\nID,name,ID",
                                             "4//Cells/whole = abc"}));
}

TEST(UtilCsvReaderTest, SearchesByExactCells) {
  engine::World world;
  engine::TestLog log;
  UtilCsvReader reader("ID,group,name\n-\n-\n1,a,x\n0012,b,y\n12,b,z\n12,b\n3,b,");
  for (int again = 0; again < 2; ++again) {
    EXPECT_EQ(Text(reader.searchsT<Pair>({{"group", "b"}})), "0012=y 12=z 12=none 3= ");
    EXPECT_EQ(Text(reader.searchsT<Pair>({{"ID", 12}, {"name", "z"}})), "12=z ");
    EXPECT_EQ(reader.searchAndNew<Pair>({{"ID", int64_t(12)}})->name, "z");
    EXPECT_EQ(reader.searchAndNew<Pair>({{"ID", 5}}), std::nullopt);
    EXPECT_EQ(reader.searchs({}).size(), 0u);
    EXPECT_EQ(log.Count(), again);
    EXPECT_EQ(reader.searchs({{"ID", 1}, {"color", "red"}}).size(), 0u);
    EXPECT_EQ(log.Count("color"), again + 1);
  }
  UtilCsvReader::Row row = *reader.search({{"ID", 12}, {"group", "b"}});
  EXPECT_EQ(row, (UtilCsvReader::Row{{"ID", "12"}, {"group", "b"}, {"name", "z"}}));
  EXPECT_FALSE(reader.getTable()[3].Contains("name"));

  Pair kept{.name = "old"};
  EXPECT_FALSE(reader.searchAndSet(kept, {{"ID", 5}}));
  EXPECT_TRUE(reader.searchAndSet(kept, {{"ID", 1}}));
  EXPECT_EQ(kept.name, "x");
  reader.destroy();
  EXPECT_EQ(reader.getTable().size(), 0u);
}

TEST(UtilCsvReaderTest, ReadsFieldsFromColumnsWithAnEnding) {
  engine::World world;
  UtilCsvReader reader("ID,name,name1\n-\n-\n5,plain,other");
  reader.fieldNameEndStr = "1";
  EXPECT_EQ(Text(reader.getTableAndNew<Pair>()), "5=other ");
}

TEST(UtilCsvReaderTest, ReadsOneRecordFromAListOfItsFields) {
  engine::World world;
  std::istringstream file("key,value\n-\n-\nname,fox\nname,owl\nother,1\nID,5\nshort");
  UtilCsvReader reader(&file);
  EXPECT_EQ(Text({*reader.getAttribue<Pair>("key", "value")}), "5=fox ");
  EXPECT_EQ(reader.getAttribue<Pair>("key", "text"), std::nullopt);
  EXPECT_FALSE(UtilCsvReader(nullptr).IsTable());
}

}  // namespace
}  // namespace Tolvane
