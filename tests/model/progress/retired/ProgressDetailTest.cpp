#include "model/progress/retired/ProgressDetail.h"

#include <gtest/gtest.h>

#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// Chapter 50 has the levels 501, with a monster and rewards, and 502, without.
TEST(ProgressDetailTest, JoinsAReplyWithTheTables) {
  engine::World world;
  UseTables({{"InstanceSet", "ID,instance_set_chinesename,instance_set_prefab\n50,9001,Chapter1"},
             {"Instance",
              "ID,instance_name,instance_loot_equip2,instance_loot_item1,instance_loot_item6\n"
              "501,9011,71,99,31\n502,9012,0,0,0"},
             {"InstanceMobList", "ID,mob1,mob2,mob2_type\n501,0,61,3"},
             {"Mob", "ID,icon\n61,Mob_61"},
             {"Item", "ID,item_client_id,item_type\n31,32,4"},
             {"ItemClient", "ID,item_icon,item_quality\n32,Item_31,5"},
             {"ServantEquip", "ID,client_id,attribute_type5,attribute_value5,compound_equip1\n71,72,7,700,73"},
             {"ServantEquipClient", "ID,name,icon\n72,9071,Equip_71"}});
  const SingleProgress reply{.levelData = {{.ID = 501, .Stars = 1}, {.ID = 502}}, .chapterData = {50, 7}};
  ProgressDetail details;
  details.progressDetailList.emplace_back(reply);
  details.progressDetailList.emplace_back(SingleProgress{.levelData = {{.ID = 511}}, .chapterData = {51, 8}});
  EXPECT_EQ(details.GetProgressDetailByIndex(-1), nullptr);
  EXPECT_EQ(details.GetProgressDetailByIndex(2), nullptr);
  EXPECT_EQ(details.GetProgressDetailByIndex(1)->GetChapter().ChapterCount, 8);
  EXPECT_EQ(details.GetProgressDetailByIndex(1)->GetLength(), 0) << "the tables lack it";

  const SingleProgressDetail& chapter = *details.GetProgressDetailByIndex(0);
  EXPECT_EQ(chapter.GetInstanceSet().InstanceSetPrefab, "Chapter1");
  ASSERT_EQ(chapter.GetLength(), 2);
  EXPECT_EQ(chapter.GetLevelByIndex(0).Stars, 1);
  EXPECT_EQ(chapter.GetInstanceByIndex(1).InstanceName, 9012);
  EXPECT_THROW(chapter.GetInstanceByIndex(2), std::out_of_range);

  const auto& level = chapter.GetInstanceExtensionByIndex(0);
  ASSERT_EQ(level.enemiesInfo.size(), 1);
  EXPECT_EQ(level.enemiesInfo[0].icon, "Mob_61");
  EXPECT_EQ(level.enemiesInfo[0].enemyType, 3);
  ASSERT_EQ(level.itemsList.size(), 1);
  EXPECT_EQ(level.itemsList[0].ID, 31);
  EXPECT_EQ(level.itemClientsList[0].ItemQuality, 5);
  ASSERT_EQ(level.equipsList.size(), 1);
  EXPECT_EQ(level.equipsList[0].attributeValue[4], 700);
  EXPECT_EQ(level.equipClientsList[0].Name, 9071);

  const auto& other = chapter.GetInstanceExtensionByIndex(1);
  EXPECT_TRUE(other.enemiesInfo.empty() && other.itemsList.empty() && other.equipsList.empty());
  EXPECT_EQ(UtilLog::Logs().back().myValue, "InstanceMobListTable is null : 502");
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
