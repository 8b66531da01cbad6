#include "config/retired/SqlQuery.h"

#include <gmock/gmock.h>
#include <sqlite3.h>

#include <filesystem>
#include <fstream>

#include "config/retired/SqlliteHelper.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/files/Files.h"
#include "support/TestContent.h"

namespace Tolvane::Mirel::Common::SqliteUtil {
namespace {

using engine::Files;
using Texts = SqlliteHelper::Texts;

// An installation that ships a database.
class SqlQueryTest : public testing::Test {
 protected:
  SqlQueryTest() {
    std::filesystem::create_directories(content_.Shipped());
    sqlite3* database = nullptr;
    sqlite3_open(content_.Shipped("client.db").c_str(), &database);
    EXPECT_EQ(sqlite3_exec(database, R"(
        pragma synchronous = off;
        create table Dictionary (ID integer, content_chinese text);
        insert into Dictionary values (71, 'Forest'), (72, 'Cave'), (73, 'Dark');
        create table InstanceSet (ID integer, instance_set_type integer, instance_set_chinesename integer, note integer);
        insert into InstanceSet values (1, 1, 71, 73), (2, 2, 72, 71);
        create table Mob (ID integer, developer_name text, model text, icon text);
        insert into Mob values (1, 'wolf', 'm1', 'i1'), (2, 'bear', 'm2', 'i2'), (3, 'O''Fox', 'm3', 'i3');)",
                           nullptr, nullptr, nullptr),
              SQLITE_OK)
        << sqlite3_errmsg(database);
    sqlite3_close(database);
  }
  static std::string All(SqliteReader rows, int columns) {
    std::string all;
    while (rows.Read()) {
      for (int i = 0; i < columns; ++i) all += rows.GetString(i) + " ";
    }
    return all;
  }

  engine::TestContent content_;
  engine::World world_{{.data = content_.Data()}};
};

TEST_F(SqlQueryTest, ReadsLevelSetsAndMonsters) {
  auto sets = SqlQuery::GetLevelSetList();
  ASSERT_EQ(sets.size(), 2u);
  EXPECT_EQ(sets[1].get(0) + sets[1].get(1) + sets[1].get(2), "Cavedaily2");

  auto mobs = SqlQuery::GetLevelMobDataList("3,1, 2,9", {5, 8});
  ASSERT_EQ(mobs.size(), 2u);
  EXPECT_EQ(mobs[0].mobName + mobs[1].mobName, "wolfO'Fox");
  EXPECT_EQ(mobs[1].currLv, 5);
  EXPECT_EQ(mobs[1].mobType, 1);

  EXPECT_EQ(SqlQuery::getField<std::string>("Mob", "model", "2"), "m2");
  EXPECT_EQ(SqlQuery::getField<int64_t>("Mob", "ID", "2"), "2");
  EXPECT_EQ(SqlQuery::getField<float>("Mob", "ID", "2"), "Wrong type");
  EXPECT_EQ(SqlQuery::getField<int>("Mob", "ID", "7"), "");
  EXPECT_EQ(SqlQuery::getField<int>("None", "ID", "1"), "no such table: None");
}

TEST_F(SqlQueryTest, ValuesAreComparedAsTheyStand) {
  SqlliteHelper database;
  EXPECT_EQ(All(database.SelectWhere("Mob", {"ID"}, {"developer_name"}, {"="}, {"O'Fox"}), 1), "3 ");
  EXPECT_EQ(All(database.SelectWhere("Mob", {"ID"}, {"developer_name"}, {"="}, {"' or '1'='1"}), 1), "");
  EXPECT_EQ(All(database.SelectWhereUnsafe("Mob", {"ID", "icon"}, {"ID", "model"}, {">", "<>"}, {"1", "m3"}), 2),
            "2 i2 ");
  OrderByInfo newestFirst{"ID", false};
  EXPECT_EQ(
      All(database.SelectWithDictInfo("InstanceSet", {"ID", "instance_set_type", "instance_set_chinesename", "note"},
                                      {3, 2}, "1,2,x", "ID", &newestFirst),
          4),
      "2 2 Cave Forest 1 1 Forest Dark ");
  EXPECT_THROW(database.SelectAll("Mob", {"ID from Mob; drop table Mob"}), SqliteError);
  EXPECT_THROW(database.SelectAll("Mob", {}), SqliteError);
  EXPECT_THROW(database.SelectWhere("Mob", {"ID"}, {"ID"}, {"="}, {}), SqliteError);
  database.CloseSqlConnection();
  database.CloseSqlConnection();
  EXPECT_THROW(database.ReadFullTable("Mob"), SqliteError);
}

TEST_F(SqlQueryTest, TheShippedDatabaseIsCopiedOnce) {
  std::string shipped = content_.Shipped("client.db"), copy = Files::PersistentPath() + "/client.db";
  std::filesystem::rename(shipped, shipped + "2");
  std::ofstream{shipped};
  EXPECT_TRUE(SqlQuery::GetLevelSetList().empty());
  EXPECT_FALSE(Files::Exists(copy)) << "an empty one is not kept";
  std::filesystem::rename(shipped + "2", shipped);
  EXPECT_EQ(SqlQuery::GetLevelSetList().size(), 2u);
  std::filesystem::remove(shipped);
  EXPECT_EQ(SqlQuery::GetLevelSetList().size(), 2u);
}

struct MonsterTableData {};

TEST_F(SqlQueryTest, ConvertsCells) {
  EXPECT_EQ(SqlQuery::ToLong({}) + SqlQuery::ToLong("5000000000"), 5000000000);
  EXPECT_EQ(SqlQuery::ToInt(7), 7);
  EXPECT_TRUE(SqlQuery::ToBoolean("True") && SqlQuery::ToBoolean(1) && !SqlQuery::ToBoolean(0));
  EXPECT_ANY_THROW(SqlQuery::ToBoolean({}));
  EXPECT_EQ(SqlQuery::GetTableName<MonsterTableData>(), "Monster");
}

}  // namespace
}  // namespace Tolvane::Mirel::Common::SqliteUtil
