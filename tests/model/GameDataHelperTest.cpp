#include "model/GameDataHelper.h"

#include <gmock/gmock.h>

#include "config/TypeCsvServantWeapon.h"
#include "engine/app/World.h"
#include "model/ActivityPlay.h"
#include "model/MercenaryServant.h"
#include "model/UserInfo.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::UnorderedElementsAre;

TEST(GameDataHelperTest, TurnsTheTablesRound) {
  engine::World world;
  UseTables({{"AttributeValue", "attr_id,attr_value\n1,5000\n13,20000"},
             {"Servant", "ID,item_id\n1001,3001\n1002,3001"},
             {"ServantWeapon",
              "ID,servant_id,can_see,compose_item_id1,promote1_item1\n2002,1001,1,3001,3005\n2001,1001,0,3002,3005"},
             {"InstanceSet",
              "ID,instance_set_type,instance_set_next,front_instance\n501,1,502,50103\n502,1,0,50203\n"
              "503,2,504,50303"},
             {"ActivityGameData",
              "ID,add_attribute_type1,rule5_type1_confirm_buff,rule5_type_special_confirm_buff\n"
              "1,3,11,0\n2,1,0,16\n3,0,13,0\n4,2,0,0"}});
  const GameDataHelper& data = GameDataHelper::GetInstance();
  EXPECT_EQ(data.GetAttributeValues()[0], 0.5);
  EXPECT_EQ(data.GetAttributeValues()[12], 2);
  EXPECT_EQ(data.GetServantByPieceItemID(3001), 1001);
  ASSERT_EQ(data.GetServantWeaponByServantID(1001).size(), 1u);
  EXPECT_EQ(data.GetServantWeaponByServantID(1001)[0]->ID, 2002);
  EXPECT_THAT(data.GetServantWeaponByServantID(1002), IsEmpty());
  EXPECT_THAT(data.GetComposeServantWeaponNeedItem(), ElementsAre(3001, 0, 3002));
  EXPECT_THAT(data.InstanceSetToFrontInstance(), UnorderedElementsAre(Pair(502, 50103)));
  EXPECT_EQ(data.GetActivityAttrLevelMax(), 2);
  EXPECT_THAT(GameDataHelper::GetAP5ConfirmBuffByRoundType(1), ElementsAre(11, 13));
  EXPECT_THAT(GameDataHelper::GetAP5ConfirmBuffByRoundType(2), IsEmpty());
  EXPECT_THAT(GameDataHelper::GetAP5SpecialConfirmBuffe(), ElementsAre(16));
}

TEST(GameDataHelperTest, SumsWhatServantsGain) {
  engine::World world;
  UseTables({{"Constant", "ID,value3\nSPELL_UNLOCK_ACTIVE,2\nSPELL_UNLOCK_PASSIVE1,4"},
             {"Servant", "ID,spell_active,spell_passive1\n1001,4001,4002"},
             {"ServantEquip",
              "ID,attribute_type1,attribute_value1,attribute_type2,attribute_value2\n"
              "7001,1,30,102,5\n7002,1,4,103,9"},
             {"ServantFavorability", "ID,attribute_type,attribute_value\n100100,1,5\n100101,2,6\n100103,1,7"},
             {"ServantImage", "ID,servant,serial,attribute_type,attribute_rate,activity_game\n1,1001,2,1,5000,8"},
             {"Spell",
              "ID,is_attribute_type,attribute_type1,attribute_init_value1,attribute_grow_value1\n"
              "4001,1,1,10,2\n4002,1,5,3,1"}});
  auto equipment = GameDataHelper::GetEquipmentProperties({7001, 0, 7002, 7001, 9999});
  EXPECT_EQ(equipment[0], 64);
  EXPECT_EQ(equipment[101], 10);
  EXPECT_EQ(equipment[102], 0);

  auto favour = GameDataHelper::GetFavorabilityProperties(1001, 0, 2'000'000'000);
  EXPECT_EQ(favour[0], 12);
  EXPECT_EQ(favour[1], 6);

  EXPECT_THAT(GameDataHelper::GetServantSpellAddAttribute(1001, 1, 5, 5), Each(0));
  auto spells = GameDataHelper::GetServantSpellAddAttribute(1001, 4, 5, 6);
  EXPECT_EQ(spells[0], 20);
  EXPECT_EQ(spells[4], 9);

  MercenaryServant hired;
  hired.ServantCardID = 1001, hired.CurrentFashion = 2;
  EXPECT_THAT(GameDataHelper::GetMercenaryServantImageProperties(hired), Each(10000));
  ActivityPlay& play = UserInfo::GetInstance().getActivityPlay();
  play.SetIsOpen(true);
  play.SetSerial(8);
  EXPECT_THAT(GameDataHelper::GetMercenaryServantImageProperties(hired),
              ElementsAre(15000, 10000, 10000, 10000, 10000));
  EXPECT_THAT(GameDataHelper::GetSVImageProperties(1001), Each(10000));  // not in the roster
}

TEST(GameDataHelperTest, KnowsHowLevelsFollowEachOther) {
  engine::World world;
  UseTables(
      {{"Constant", "ID,value2\nFIRST_MAIN_INSTANCE_SET,501\nLAST_CAMPAIGN_INSTANCE_SET,503"},
       {"InstanceSet", "ID,instance_set_type,instance_set_next,first_instance\n501,1,502,11\n502,1,503,0\n503,1,504,0"},
       {"Instance",
        "ID,instance_set_attached,instance_type\n11,501,2\n12,501,3\n13,501,2\n14,501,2\n15,501,2\n21,502,2"},
       {"InstanceStructure", "ID,next_instance1,next_instance2\n11,12,13\n12,11,0\n13,14,0\n14,0,0"}});
  const GameDataHelper& data = GameDataHelper::GetInstance();
  struct Case {
    int64_t level;
    int place;
  } cases[] = {{11, 0}, {13, 1}, {14, 2}, {15, -3}, {21, -3}, {99, -1}};
  for (const Case& each : cases) EXPECT_EQ(data.GetInstanceIndexByInstanceID(each.level), each.place) << each.level;
  EXPECT_THAT(GameDataHelper::GetMainChapters(), ElementsAre(501, 502, 503));
  EXPECT_THAT(GameDataHelper::GetAccessableLevels(11), ElementsAre("12", "13"));
  EXPECT_THAT(GameDataHelper::GetAccessableMainTypeLevels(11), ElementsAre("13"));
  EXPECT_FALSE(GameDataHelper::HaveNextChapterProgress(501));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
