#include "ui/widgets/UITool.h"

#include <gmock/gmock.h>

#include "config/ManagerCsv.h"
#include "config/TypeCsvRank.h"
#include "engine/app/World.h"
#include "engine/files/Options.h"
#include "model/bag/DrawResultData.h"
#include "model/bag/LotteryLootData.h"
#include "proto/loot_info.pb.h"
#include "support/SampleSession.h"
#include "support/TestLog.h"
#include "support/TestMessage.h"
#include "support/TestScripts.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using testing::ElementsAre;
using ResType = GlobalEnum::ResType;

// "kind:id*count"
std::vector<std::string> Listed(const UITool::LootCells& cells) {
  std::vector<std::string> texts;
  for (const LotteryLootData& cell : cells)
    texts.push_back(fmt::format("{}:{}*{}", static_cast<int>(cell.rawType), cell.rawID, cell.count));
  return texts;
}

TEST(UIToolTest, FormatsTimesNumbersRanksAndColours) {
  engine::World world;
  UseTables(
      {{"DictionaryStatic", "tag,content_chinese\nCE40644,d\nCE40645,h\nCE40646,m\nCE40647,s\nHelp_0,a\nHelp_2,b"},
       {"Dictionary", "ID,content_chinese\n10320,chest\n5,d1% d2% d1%"},
       {"Item", "ID,item_type,item_sub_type\n1,3,5\n2,3,9"},
       {"ActivityGamesBuff", "ID,desc,desc_argument1,desc_argument2\n1,5,x,y"}});
  ManagerCsv::SetLanguage(ManagerCsv::Language::cn);
  const std::pair<std::string, std::string> cases[] = {
      {UITool::GetTimeSpanStr(93'784), "1d2h"},
      {UITool::GetTimeSpanStr(3600), "1h0m"},
      {UITool::GetTimeSpanStr(125), "2m5s"},
      {UITool::GetTimeSpanStr(45), "45s"},
      {UITool::GetTimeSpanStr(-5), "0m0s"},
      {UITool::GetSimpleChineseNumText(20'304), "二万零三百零四"},
      {UITool::GetSimpleChineseNumText(100), "一百零零"},
      {UITool::GetNumText(3), "三"},
      {UITool::GetNumText(10), "10"},
      {UITool::GetRankIcon(0), "Common_Rank_000_00"},
      {UITool::GetRankIcon(3), "Common_Rank_001_02"},
      {UITool::GetRankIcon(10), "Common_Rank_003_04"},
      {UITool::GetRankNameIcon(15), "Name_Rank_004_05"},
      {UITool::GetRankPrepareHead(6), "Prepare_Head_3_1"},
      {UITool::GetRichText("abc", {1, 0, 0, 1}), "[FF0000FF]abc[-]"},
      {UITool::GetRichTextColorStart(UITool::GetRankLevelTextColor(4)), "[A9CFF1FF]"},
      {UITool::GetRichTextColorStart(UITool::ParseHex2Color("#12345g")), "[FFFFFFFF]"},
      {UITool::GetAttributeIcon(13, "a", "b"), "aMCMVb"},
      {UITool::GetAttributeIcon(14, "a", "b"), ""},
      {UITool::GetWeaponQulityBg(4), "Weapon_Qulity_SSR"},
      {UITool::GetWeaponQulityBg(6), ""},
      {UITool::GetItemTypeName(1), "chest"},
      {UITool::GetItemTypeName(2), ""},
      {UITool::GetActivityGamesDataDesc(1), "x y x"},
      {UITool::LoadHelpText("Help"), "a\nb\n"},
      {UITool::GetDateTime(20180305143000).Format("yyyy-MM-dd HH:mm"), "2018-03-05 14:30"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
  EXPECT_EQ(UITool::DateTime2TimeStamp(UITool::TimeStamp2DateTime(0).AddSeconds(0.5)), 0);
  EXPECT_EQ(UITool::DateTime2TimeStamp(UITool::TimeStamp2DateTime(0).AddSeconds(1.5)), 2);
}

// A rank reads "Rank 3" there, too, and not "Rank Num_3".
TEST(UIToolTest, TheJapaneseAndKoreanEditionsHaveATextForEachDigit) {
  for (const char* channel : {"70", "80"}) {
    engine::World world;
    engine::Options::Set("channelId", channel);
    for (int digit = 0; digit <= 9; ++digit) EXPECT_EQ(UITool::GetNumText(digit), std::to_string(digit));
  }
}

TEST(UIToolTest, AServantAndItsWeaponBecomeOneCellInTheServersOrder) {
  SampleSession session;
  const DrawResultData gold{.LootType = 13, .Value = 500};
  const std::vector<DrawResultData> loots = {gold, {.LootType = 1, .LootID = 1003}, gold};
  const std::vector<DrawResultData> weapons = {{.LootType = 4, .LootID = 2001},
                                               {.LootType = 4, .LootID = 2301, .HaveKnifeStone = true}};
  EXPECT_THAT(Listed(UITool::GetLootDataList(weapons, loots)), ElementsAre("13:13*500", "13:13*500", "1002:2301*0"));

  engine::TestLog log;
  const auto reply = MessageOf<lootmod::LootResult>(
      "lootObjects { Type: 4 id: 2301 } lootObjects { Type: 3 id: 9 } lootObjects { Type: 13 Value: 500 }");
  const UITool::LootCells cells = UITool::GetLootDataList(weapons, loots, &reply.lootobjects());
  ASSERT_THAT(Listed(cells), ElementsAre("1002:2301*0", "13:13*500"));
  EXPECT_EQ(log.Count("当前i值为1"), 1);

  EXPECT_EQ(cells[0].displayQuality, LotteryLootData::DisplayQuality::SSR);
  EXPECT_THAT(Listed(UITool::GetWeaponResolve(cells[0])), ElementsAre("3:3021*10", "3:3022*3"));
  EXPECT_GT(UITool::GetServantResolve(cells[0]).at(0).count, 0);
  int ends = 0;
  EXPECT_TRUE(UITool::TryPlayLootAnim(cells[0], [&] { ++ends; }));
  EXPECT_FALSE(UITool::TryPlayLootAnim(cells[1], [&] { ++ends; }));
}

TEST(UIToolTest, RewardsAreGraded) {
  using Grade = LotteryLootData::DisplayQuality;
  SampleSession session;
  EXPECT_EQ(LotteryLootData(1001, false, 2001, false, false).displayQuality, Grade::SR);
  EXPECT_EQ(LotteryLootData(1002, false, 2201, false, false).displayQuality, Grade::R);
  EXPECT_EQ(LotteryLootData(2, ResType::AvatarFrame, 1).displayQuality, Grade::SSR);
  EXPECT_EQ(LotteryLootData(3073, 1).displayQuality, Grade::R);
  EXPECT_EQ(LotteryLootData(1002, false, 2301, false, false).rawType, ResType::Undefine) << "not her weapon";
}

TEST(UIToolTest, LooksUpTables) {
  engine::World world;
  UseTables({{"Servant", "ID,client_id,image_num\n1,1,3"},
             {"ServantClient", "ID,serial,image\n1,7,A"},
             {"ServantWeapon", "ID,servant_id,weapon_type,weapon_prefab\n1203,1,2,w"},
             {"Constant", "ID,value3\nCHARACTER_MAX_LEVEL,3"},
             {"CharacterLevelInfo", "ID,levelup_exp\n1,10\n2,200\n3,3000"},
             {"ActivityGameData", "ID,add_attribute_type2,add_attribute_price2\n1,4,50"},
             {"Rank",
              "ID,activity_game_serial,rank_section,rank_reward_10_type2,rank_reward_10_value2\n1,1,1,,\n2,1,2,,\n3,1,"
              "1,13,50"}});
  EXPECT_EQ(UITool::GetServantImagePath(1, 1, ""), "UI/UIImage/Servant00_Image/A");
  EXPECT_EQ(UITool::GetServantImagePath(1, 3, "_bg"), "UI/UIImage/Servant00_02_Image/A_bg");
  EXPECT_EQ(UITool::GetServantImagePath(1, 4, ""), "");
  EXPECT_EQ(UITool::GetWeaponPrefab(1203, 2), "characters/unit_7/w_s/2_b_wr");
  EXPECT_EQ(UITool::GetWeaponPrefab(1203, 3), "");
  EXPECT_EQ(UITool::GetWeaponIndex(1203), 3);
  EXPECT_EQ(UITool::GetCharacterTotalExp(3, 40), 250);
  EXPECT_EQ(UITool::GetCharacterTotalExp(9, 40), 3210);
  EXPECT_EQ(UITool::GetActivityGameDataInfo(1, 2), (ActivityGameDataPropInfo{4, 50}));
  EXPECT_EQ(UITool::GetActivityGameDataInfo(0, 2), ActivityGameDataPropInfo{4});
  EXPECT_EQ(UITool::GetRankTD(1, 2, 1)->ID, 3);
  EXPECT_EQ(UITool::GetRankTD(1, 3, 1), nullptr);
  EXPECT_THAT(Listed(UITool::GetReward(3)), ElementsAre("13:13*50"));
}

TEST(UIToolTest, ScriptsReachTheToolAndTheRecords) {
  SampleSession session;
  StartScripts(session.world);
  RunScript("Panel = Tolvane.Mirel.View.Panel");
  EXPECT_EQ(RunScript("return Panel.UITool.GetTimeSpanStr(125)"), "2m 5s");
  EXPECT_EQ(RunScript("return Panel.UITool.GetItemSets(3041)[2].rawName"), "Training Manual");
  EXPECT_EQ(RunScript("return Panel.UITool.GetServantImageTableData(1001, 2).serial"), "2");
  EXPECT_EQ(RunScript("return Panel.UIRawResData(3003).rawIconSpriteName"), "Item00_003");
  EXPECT_EQ(RunScript("return Panel.UILootItemData(3003, 4).count"), "4");
  EXPECT_EQ(RunScript("return Panel.ClothUIData(7).ClothID"), "7");
  EXPECT_EQ(RunScript("return Panel.UITool.TryPlayLootAnim(LotteryLootData(0, 80, 1, 1, false)) and 'yes'"), "yes");
}

}  // namespace
}  // namespace Tolvane::Mirel::View::Panel
