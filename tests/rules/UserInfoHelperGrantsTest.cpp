#include <gmock/gmock.h>

#include "core/GlobalEnum.h"
#include "core/UtilLog.h"
#include "engine/app/World.h"
#include "engine/lua/Lua.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "model/servants/ServantCore.h"
#include "proto/loot_info.pb.h"
#include "rules/UserInfoHelper.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

using testing::UnorderedElementsAre;
using Kind = GlobalEnum::ResType;

// The player may see servant 1001 and its weapon 2001, but owns nothing.
class GrantsTest : public testing::Test {
 protected:
  using Rules = UserInfoHelper;

  GrantsTest() {
    UseTables({{"Constant",
                "ID,value3\nSERVANT_PIECE_WITH_WEAPON_SSR,50\nCHARACTER_MAX_LEVEL,9\nFAVORABILITY_VALUE,100\n"
                "ACTIVE_CURRENCY_MAX,1000"},
               {"CharacterLevelInfo", "ID,levelup_exp\n1,1000"},
               {"Vip", "ID,exp\n0,100"},
               {"Servant", "ID,can_see,image_info,image_num,item_id,favorability_level\n1001,1,1001,2,11,4"},
               {"ServantWeapon",
                "ID,servant_id,can_see,weapon_rare,decompose_item_id1,decompose_item_num1\n2001,1001,1,4,21,5"},
               {"Item",
                "ID,max_stack,item_sub_type,item_set_type1,item_set_id1,item_set_value1,item_set_num1,item_set_type15,"
                "item_set_id15,item_set_value15,item_set_num15\n"
                "11,999,0,,,,,,,,\n21,999,0,,,,,,,,\n31,999,0,,,,,,,,\n"
                "51,99,5,13,,100,,3,52,,1\n52,99,5,3,31,,2,3,51,,1"},  // each pack lies in the other
               {"ServantEquip", "ID,max_stack\n71,99"},
               {"MonthCard", "ID,days,buy_item_id\n1,30,52"},
               {"Head", "ID,channel_group\n5,0\n6,0"},
               {"HeadBox", "ID,channel_group\n5,0"},
               {"Title", "ID,channel_group\n5,0"},
               {"Interaction", "ID,channel_group\n5,0"},
               {"Kanban", "ID,channel_group\n5,0"}});
    info().SetServantInfo({});
    player().SetLevel(1);
    player().MonthCardDays() = {0};
    player().MonthCardSend() = {false};
  }
  static UserInfo& info() { return UserInfo::GetInstance(); }
  static ObservablePlayer& player() { return info().GetPlayer(); }
  static ObservableSingleServant& servant() { return *info().GetServantInfo().GetObservableServantsByID(1001); }
  static ObservableServantWeapon& weapon() { return *servant().ServantWeapons()[0]; }
  std::vector<std::pair<int64_t, int>> Bag() {
    std::vector<std::pair<int64_t, int>> items;
    for (const auto& item : info().GetPackage().ObservableItems()) items.emplace_back(item->ID(), item->Num());
    return items;
  }
  int Looks() {  // that are unlocked
    return player().GetHeadStateById(5) + player().GetHeadStateById(6) + player().GetHeadBoxStateById(5) +
           player().GetTitleById(5)->Unlock + player().GetActionById(5)->Unlock + player().GetBordActionById(5)->Unlock;
  }

  static int64_t Logged(const char* text) {
    return std::ranges::count(UtilLog::Logs(), text, &UIScreenLogInfo::myValue);
  }

  engine::World world_;
};

TEST_F(GrantsTest, GoodsReachTheirRecordAsOftenAsTheyWereBought) {
  const auto buy = [](Kind kind, int64_t id, int value, int num, int times) {
    Rules::AddShopGood(static_cast<int>(kind), id, value, num, times);
  };
  buy(Kind::Equip, 71, 0, 2, 3);
  buy(Kind::Item, 31, 0, 2, 3);
  buy(Kind::Gold, 0, 50, 0, 3);
  buy(Kind::VipPoint, 0, 7, 0, 2);
  buy(Kind::VipExp, 0, 70, 0, 2);
  buy(Kind::Diamond, 0, 8, 0, 2);
  buy(Kind::RealDiamond, 0, 9, 0, 2);
  for (Kind kind : {Kind::Avatar, Kind::AvatarFrame, Kind::Title, Kind::CharacterGesture, Kind::ServantDisplayGesture})
    buy(kind, 5, 6, 1, 1);
  EXPECT_EQ(Looks(), 5) << "shops name them by id";
  buy(Kind::Avatar, 0, 6, 1, 1);
  EXPECT_EQ(Looks(), 6) << "or by value, as replies do";
  buy(Kind::ServantStandPaint, 1001, 2, 1, 1);
  buy(Kind::ServantWeaponFashion, 2001, 2, 1, 3);

  EXPECT_EQ(info().GetPackage().GetItemOrEquipNum(71), 6);
  EXPECT_EQ(player().Gold(), 150);
  EXPECT_EQ(player().VipPoint(), 14);
  EXPECT_EQ(player().Vip(), 1);
  EXPECT_EQ(player().VipExp(), 40);
  EXPECT_EQ(player().Diamond(), 16);
  EXPECT_EQ(player().RealRmb(), 18);
  EXPECT_TRUE(servant().ChechServantImage(2));
  EXPECT_EQ(weapon().WpSkins(), 3);

  buy(Kind::ServantFashion, 1, 1, 1, 1);
  EXPECT_EQ(Logged("shop wrong type"), 0);
  for (Kind kind : {Kind::Stamina, Kind::Csc, Kind::Fashion, Kind::Undefine}) buy(kind, 1, 1, 1, 1);
  EXPECT_EQ(Logged("shop wrong type"), 4);
  buy(Kind::Servant, 1001, 1, 1, 1);
  EXPECT_FALSE(servant().IsExist());
  EXPECT_THAT(Bag(), UnorderedElementsAre(std::pair(31, 6)));
}

TEST_F(GrantsTest, PacksAreOpenedAtOnce) {
  Rules::AddShopGood(static_cast<int>(Kind::Item), 51, 0, 1, 2);
  EXPECT_EQ(player().Gold(), 200);
  EXPECT_THAT(Bag(), UnorderedElementsAre(std::pair(31, 4)));
  EXPECT_EQ(Logged("pack 51 lies in itself"), 1);
}

TEST_F(GrantsTest, AMonthCardCountsTodayAndBringsItsPack) {
  for (int days : {29, 59}) {
    Rules::AddShopGood(static_cast<int>(Kind::MonthCard), 1, 0, 1, 1);
    EXPECT_TRUE(player().GetMonthCardSendById(1));
    EXPECT_EQ(player().GetMonthCardDayById(1), days);
  }
  EXPECT_EQ(info().GetPackage().GetItemNum(31), 4);
  EXPECT_EQ(player().Gold(), 200);
}

TEST_F(GrantsTest, AWeaponBringsItsServant) {
  Rules::AddShopGood(static_cast<int>(Kind::Weapon), 2001, 0, 1, 1);
  EXPECT_TRUE(servant().IsExist() && weapon().IsUnLock());
  EXPECT_TRUE(Bag().empty());
  Rules::AddShopGood(static_cast<int>(Kind::Weapon), 2001, 0, 1, 9);
  EXPECT_THAT(Bag(), UnorderedElementsAre(std::pair(11, 50), std::pair(21, 5)));
  Rules::AddShopGood(static_cast<int>(Kind::Weapon), 2009, 0, 1, 1);
  EXPECT_EQ(Logged("the table ServantWeapon has no row 2009"), 1);
}

TEST_F(GrantsTest, AchievementsNameLooksByTheirValue) {
  UseTables({{"Achievement",
              "ID,attachment_type1,attachment_id1,attachment_value1,attachment_num1,attachment_type2,attachment_id2,"
              "attachment_value2,attachment_num2,attachment_type5,attachment_id5,attachment_value5,attachment_num5\n"
              "1,3,51,9,3,2,71,9,4,80,6,5,1\n2,14,0,11,0,15,0,12,0,26,0,13,0\n3,20,0,5,0,82,1,1,1,98,0,5,0\n"
              "4,85,1001,2,1,24,1001,150,0,10,0,99,0\n5,1,1001,1,1,4,2001,1,1,70,0,5,0"},
             {"Item", "ID,max_stack,item_sub_type,item_set_type1,item_set_value1\n51,99,5,13,100"},
             {"Constant", "ID,value3\nFAVORABILITY_VALUE,100\nCHARACTER_MAX_LEVEL,9\nACTIVE_CURRENCY_MAX,1000"},
             {"CharacterLevelInfo", "ID,levelup_exp\n1,1000"}});
  info().GetGuild().SetGuildState(1);
  for (int64_t id : {1, 2, 3, 4, 5, 6}) Rules::AddAchieveReward(id);

  EXPECT_THAT(Bag(), UnorderedElementsAre(std::pair(51, 3))) << "the player opens it himself";
  EXPECT_EQ(info().GetPackage().GetItemOrEquipNum(71), 4);
  EXPECT_TRUE(player().GetHeadStateById(5));
  EXPECT_EQ(Looks(), 1);
  EXPECT_EQ(player().CscCurrency(), 11);
  EXPECT_EQ(player().ActiveCurrencyRed(), 12);
  EXPECT_EQ(player().ActivityStoryCurrency(), 13);
  EXPECT_EQ(player().VipExp() + player().GetMonthCardDayById(1) + player().RealRmb(), 0) << "they come in other ways";
  EXPECT_EQ(Logged("任务成就不掉落月卡"), 1);
  EXPECT_TRUE(servant().ChechServantImage(2));
  EXPECT_EQ(servant().FavorabilityLevel(), 1);
  EXPECT_EQ(player().Exp(), 99);
  EXPECT_FALSE(servant().IsExist() || weapon().IsUnLock());
  EXPECT_EQ(info().GetGuild().GuildInfo()->Vitality, 5);
}

TEST_F(GrantsTest, ASpecialServiceGivesEachWeaponWithItsServant) {
  UseTables({{"SpecialService",
              "ID,result_type1,result_id1,result_value1,result_num1,result_type2,result_id2,result_num2\n"
              "1,13,0,500,0,4,2001,1\n2,4,2009,0,1,0,0,0"},
             {"ServantWeapon", "ID,servant_id\n2001,1001"}});
  const auto loots = Rules::GenerateLootObjectListBySpecialServiceID(1);
  ASSERT_EQ(loots.size(), 11);
  EXPECT_EQ(loots[0].value(), 500);
  EXPECT_EQ(loots[1].id(), 2001);
  EXPECT_EQ(loots[2].type(), 1);
  EXPECT_EQ(loots[2].id(), 1001);
  EXPECT_EQ(loots[10].type(), 0);
  EXPECT_THROW(Rules::GenerateLootObjectListBySpecialServiceID(2), std::runtime_error);
  EXPECT_TRUE(Rules::GenerateLootObjectListBySpecialServiceID(3).empty());

  // Scripts pass the list on without looking into it.
  EXPECT_THAT(engine::Lua().DoText(R"(
      local Entity = Tolvane.Mirel.Data.Entity
      local loots, list = Entity.UserInfoHelper.GenerateLootObjectListBySpecialServiceID(1), Entity.LootList()
      list:Parse(loots)
      return list.GoldInc, Entity.UserInfoHelper.DrawtListToDrawResultData(loots)[2][1].LootID)",
                                   "test"),
              testing::ElementsAre(Value(500.0), Value(2001.0)));
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
