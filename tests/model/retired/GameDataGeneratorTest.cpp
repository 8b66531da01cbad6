#include "model/retired/GameDataGenerator.h"

#include <gmock/gmock.h>

#include "engine/app/World.h"
#include "engine/files/Files.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using engine::Files;
using testing::ElementsAre;

struct ItemTableData {};

TEST(GameDataGeneratorTest, ReadsATableUpToABrokenLine) {
  engine::World world;
  const GameDataGenerator reader;
  const std::string path = Files::PersistentPath() + "/Sample_1.csv";
  Files::Write(path, "id,name,,\n3,abc,extra\n1,def\n2\n4,ghi\n");
  EXPECT_EQ(reader.GetFilePath("Sample_1"), path);
  const DataTable table = reader.OpenCSV(path);
  EXPECT_THAT(table.Columns, ElementsAre("id", "name"));
  EXPECT_THAT(table.Rows, ElementsAre(ElementsAre("3", "abc"), ElementsAre("1", "def")));
  EXPECT_THAT(table.DefaultView, ElementsAre(ElementsAre("1", "def"), ElementsAre("3", "abc")));

  for (const char* name : {"", "../Sample_1", "Missing"}) EXPECT_ANY_THROW(reader.GetFilePath(name)) << name;
  EXPECT_ANY_THROW(reader.OpenCSV(path + "x"));
  EXPECT_EQ(reader.GetTableName<ItemTableData>(), "Item");
}

TEST(GameDataGeneratorTest, ReadsCells) {
  const GameDataGenerator reader;
  EXPECT_EQ(reader.ToLong("  "), 0);
  EXPECT_EQ(reader.ToLong(" 5000000001"), 5'000'000'001);
  EXPECT_ANY_THROW(reader.ToInt("5000000001"));
  EXPECT_EQ(reader.ToString(" a "), " a ");
  EXPECT_TRUE(reader.ToBoolean("True"));
  EXPECT_ANY_THROW(reader.ToBoolean(""));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
