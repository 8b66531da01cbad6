#include "model/GameDataHelper.h"

#include <gmock/gmock.h>

#include "config/TypeCsvServantWeapon.h"
#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/DrawResultData.h"
#include "model/bag/LotteryLootData.h"
#include "model/bag/Package.h"
#include "model/guild/MercenaryServant.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ServantCore.h"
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
  EXPECT_EQ(GameDataHelper::GetFavorabilityPropertiesAdvanced(1001, 1, 3)[0], "5 + 7");
  EXPECT_EQ(GameDataHelper::GetFavorabilityPropertiesAdvanced(1001, 1, 3)[1], "6");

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
       {"InstanceSet",
        "ID,instance_set_type,instance_set_next,first_instance\n501,1,502,11\n502,1,503,0\n503,1,504,0\n601,2,0,31"},
       {"Instance",
        "ID,instance_set_attached,instance_type\n11,501,2\n12,501,3\n13,501,2\n14,501,2\n15,501,2\n21,502,2\n31,601,"
        "5\n41,701,2"},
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

  EXPECT_EQ(data.GetInstanceSetIndexByInstanceID(14), 0);
  EXPECT_EQ(data.GetInstanceSetIndexByInstanceID(21), 1);
  EXPECT_EQ(data.GetInstanceSetIndexByInstanceID(31), -3) << "no main chapter";
  EXPECT_EQ(data.GetInstanceSetIndexByInstanceID(41), -2);
  EXPECT_EQ(data.GetInstanceSetIndexByInstanceID(99), -1);
}

TEST(GameDataHelperTest, KnowsWhatLevelsMayBring) {
  engine::World world;
  UseTables(
      {{"Instance",
        "ID,instance_set_attached,instance_type,instance_loot_equip2,instance_loot_item1,instance_loot_item6\n"
        "11,501,2,7001,3001,3006\n12,501,1,7001,0,0\n3110007,501,4,7001,0,0\n13,502,2,7001,0,0"},
       {"InstanceSet", "ID\n501"},
       {"Challenge", "ID,diamond\n7,50"},
       {"CharacterLevelInfo", "ID,core_instance_loot1,core_instance_loot5,core_instance_loot_bonus1\n30,801,805,901"},
       {"CoreInstanceLootInfo", "ID,icon1,icon2,icon4\n801,3001,soon,3002"}});
  UserInfo::GetInstance().GetPlayer().SetLevel(30);
  EXPECT_EQ(GameDataHelper::GetCoreLootId(30, 5), 805);
  EXPECT_EQ(GameDataHelper::GetCoreLootId(30, 3), 901);
  EXPECT_EQ(GameDataHelper::GetCoreLootId(30, 16), 0);
  EXPECT_EQ(GameDataHelper::GetCoreLootId(31, 3), 0);

  auto loots = [](int64_t level) {
    std::vector<std::string> cells;
    for (const LotteryLootData& cell : GameDataHelper::GetInstanceLoots(level))
      cells.push_back(fmt::format("{} {} {}", cell.OriginID, static_cast<int>(cell.OriginType), cell.count));
    return cells;
  };
  EXPECT_THAT(loots(11), ElementsAre("7001 0 -1", "3001 0 -1", "3006 0 -1"));
  EXPECT_THAT(loots(12), ElementsAre("3001 0 -1", "3002 0 -1"));
  EXPECT_THAT(loots(3110007), ElementsAre("0 99 50"));
  EXPECT_THAT(loots(13), IsEmpty()) << "its chapter is missing";
  EXPECT_THAT(loots(99), IsEmpty());
}

TEST(GameDataHelperTest, ShowsEquipmentItemsAndRewards) {
  engine::World world;
  UseTables(
      {{"Achievement",
        "ID,attachment_type1,attachment_id1,attachment_num1,attachment_type3,attachment_value3\n1,3,3001,5,13,900"},
       {"Dictionary", "ID,content_chinese\n1,剑\n2,利剑"},
       {"Item", "ID,item_client_id,item_type\n3001,31,2\n3002,39,2"},
       {"ItemClient", "ID,item_name,item_icon,item_quality\n31,1,Item_1,4"},
       {"ServantEquip",
        "ID,client_id,compound_equip3,compound_item,compound_item_num\n7001,71,5,0,0\n7002,71,0,3001,8\n"
        "7003,71,0,0,0"},
       {"ServantEquipClient", "ID,name,description,icon,quality\n71,1,2,Equip_1,3"}});
  using Data = GameDataHelper;
  using Cells = Data::Cells;
  constexpr int64_t k0 = 0;
  const std::string sword = "剑", keen = "利剑", equipIcon = "Equip_1", itemIcon = "Item_1", none;
  EXPECT_EQ(Data::GetEquipDetailByID("7001", Data::GetPackageType(7001)),
            (Cells{std::string("7001"), sword, keen, equipIcon, 3}));
  EXPECT_EQ(Data::GetEquipDetailByID("3001", Data::GetPackageType(3001)),
            (Cells{std::string("3001"), sword, none, itemIcon, 4}));
  for (const char* id : {"3002", "3003", "", "x"}) EXPECT_EQ(Data::GetEquipDetailByID(id, 1), Cells()) << id;

  EXPECT_EQ(Data::GetEquipCompoundElements(7001), (Cells{k0, k0, int64_t{5}, k0, k0}));
  EXPECT_EQ(Data::GetEquipCompoundElements(7002), (Cells{int64_t{3001}, 8}));
  EXPECT_EQ(Data::GetEquipCompoundElements(7003), Cells());
  EXPECT_EQ(Data::GetAchieveRewardEquip(7001), (Cells{equipIcon, 3}));
  EXPECT_EQ(Data::GetAchieveRewardEquip(3001), Cells());
  EXPECT_EQ(Data::GetAchieveRewardItem(3001), (Cells{itemIcon, 4, 2}));
  EXPECT_THAT(Data::getAchievementOrQuestRewardList(1),
              ElementsAre(DrawResultData{.LootType = 3, .LootID = 3001, .Num = 5},
                          DrawResultData{.LootType = 13, .Value = 900}));

  Cells cells = {sword, {}, 5, {}};
  EXPECT_TRUE(Data::IsValid(&cells, 1));
  EXPECT_FALSE(Data::IsValid(&cells, 9));
  EXPECT_EQ(cells, (Cells{sword, 0, 5, 0}));
  EXPECT_TRUE(Data::IsValid(&cells, 0));
  EXPECT_FALSE(Data::IsValid(nullptr, 0));
}

TEST(GameDataHelperTest, AServantWearsWhatItsRankNeeds) {
  engine::World world;
  UseTables({{"Servant", "ID,rank_info\n1001,1001"},
             {"ServantRankInfo", "ID,equipment1,equipment2,equipment3\n100102,7001,7002,7003"}});
  UserInfo& info = UserInfo::GetInstance();
  info.GetServantInfo().AddObservableServant({.ServantCardID = 1001, .Rank = 2, .equipIDArr = {1}});
  info.GetPackage().UpdateEquip(7002, 1, 99);
  info.GetPackage().UpdateEquip(7003, 0, 99);
  struct Case {
    int64_t servant;
    int slot, answer;
  } cases[] = {{1001, 1, 1000}, {1001, 2, 0}, {1001, 3, 2000}, {1001, 4, 2000}, {1001, 7, 2000}, {1009, 2, 2000}};
  for (const Case& each : cases)
    EXPECT_EQ(GameDataHelper::CanEquipOn(each.servant, each.slot), each.answer) << each.slot;
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
