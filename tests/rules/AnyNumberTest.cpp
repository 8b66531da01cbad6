#include <gtest/gtest.h>

#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/progress/ObservableSingleChapter.h"
#include "model/progress/Progress.h"
#include "model/servants/ServantCore.h"
#include "model/servants/SingleServant.h"
#include "model/shop/ShopAllSets.h"
#include "proto/guild.pb.h"
#include "proto/shop.pb.h"
#include "rules/ExpDevelopInfo.h"
#include "rules/ServantInfoHelper.h"
#include "rules/UserInfoHelper.h"
#include "rules/WeaponDevelopInfo.h"
#include "rules/WeaponGrowth.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

// Replies and tables may hold any number. A sum that runs over ends the test program.
class AnyNumberTest : public testing::TestWithParam<bool> {
 protected:
  AnyNumberTest() {
    const std::string n = std::to_string(small);
    const auto constants = [&](auto... names) { return (("\n" + std::string(names) + "," + n) + ...); };
    UseTables({{"Constant", "ID,value3" +
                                constants("ASSOCIATION_IMPEACHMENT_TIME2", "ASSOCIATION_IMPEACHMENT_CONTINUE",
                                          "DRAW_TIMES_GOLD", "DRAW_TIMES_DIAMOND", "GUILD_BUFF_TIME") +
                                "\nCHARACTER_MAX_LEVEL,3\nCHARACTER_MAX_WEAPON_LEVEL,4"},
               {"CharacterLevelInfo", "ID,levelup_exp,levelup_stamina\n1," + n + "," + n + "\n2," + n + "," + n},
               {"Vip", "ID,exp\n0," + n + "\n1," + n},
               {"Item", "ID,weapon_value\n1," + n + "\n2," + n},
               {"Servant", "ID,rank_info,star_info,weapon_info\n1," + std::to_string(large) + ",1,1"},
               {"ServantWeapon", "ID,servant_id,can_see\n7,1,1"},
               {"ServantLevelInfo", "ID,levelup_exp\n1," + n + "\n2," + n},
               {"ServantWeaponAttr", "ID,min_level,levelup_exp,levelup_gold\n1001,1," + n + "," + n + "\n1002,5," + n +
                                         "," + n + "\n1003,5," + n + "," + n}});
    player.SetLevel(1);
  }

  const int small = GetParam() ? INT_MAX : INT_MIN;
  const int64_t large = GetParam() ? INT64_MAX : INT64_MIN;
  engine::World world_;
  UserInfo& info = UserInfo::GetInstance();
  ObservablePlayer& player = info.GetPlayer();
};

TEST_P(AnyNumberTest, InProgressAndGuild) {
  info.SetProgress(
      {{.levelData = {{.ID = 11, .BattleCount = small}}, .chapterData = {.ID = 50, .ChapterCount = small}}}, 0);
  EXPECT_EQ(info.GetProgress().GetProgressByChapterID(50)->Count(), small);

  guildmod::Guild guild;
  guildmod::UserGuild membership;
  membership.set_belongto("g");
  guild.set_president(1), guild.set_presidentlastonline(large);
  guild.set_buff(1), guild.set_lastbufftime(large);
  info.GetGuild().UpdateContent(&guild, &membership);
  EXPECT_EQ(info.GetGuild().CanRecallTime(), large);
  guild.set_recalltime(large), guild.set_recallmember(1);
  info.GetGuild().UpdateContent(&guild, &membership);
  EXPECT_EQ(info.GetGuild().RecallSuccessTime(), large);
}

TEST_P(AnyNumberTest, InThePlayersPurse) {
  player.SetDiamond(large), player.SetRealRmb(large), player.SetGold(large);
  EXPECT_EQ(player.TotalDiamond(), std::max<int64_t>(large, 0));
  UserInfoHelper::consumePriceCost(GlobalConstant::SHOP_PRICE_TYPE_GOLD, small, small, 1, 0);
  UserInfoHelper::consumePriceCost(GlobalConstant::SHOP_PRICE_TYPE_DIAMOND, small, small, 1, 0);

  player.SetExp(large);
  UserInfoHelper::AddExp(small);
  UserInfoHelper::AddVipExp(small);
  UserInfoHelper::GetTotalVipExp();
  player.SetFreeGoldDrawTime(-(small + 1)), player.SetFreeRMBDrawTime(-(small + 1));
  EXPECT_EQ(UserInfoHelper::FreeGoldDrawRemainTime(), small);
  EXPECT_EQ(UserInfoHelper::FreeRMBDrawRemainTime(), small);
}

TEST_P(AnyNumberTest, InTheGrowthOfServants) {
  player.SetLevel(5);
  info.GetServantInfo().AddObservableServant(
      {.ServantCardID = 1, .Level = 1, .Rank = small, .WeaponLv = 1, .WeaponExp = large});
  ServantInfoHelper::CanRankUp(1);
  ExpDevelopInfo growth;
  growth.ExpFake = large, growth.ExpLimitFake = small, growth.LevelFake = 1, growth.LevelLimit = 2;
  SvExpItemInfo book{1, INT_MAX, INT_MAX};
  ServantInfoHelper::ChageServantExpFake(growth, book, INT_MAX);

  WeaponDevelopInfo weapon(1);
  EXPECT_EQ(weapon.OverFlowExpMax, small);
  EXPECT_EQ(weapon.OverFlowCostGoldExpMax, small);
  for (int64_t item : {1, 2}) weapon.useItemArgus.Add(item, small);
  WeaponGrowth{weapon, large};
}

TEST_P(AnyNumberTest, InTheOutfitsOfWeapons) {
  info.GetServantInfo().AddObservableServant({.ServantCardID = 1, .WeaponCardIDs = {7}});
  ServantInfoHelper::UnlockWeaponFashion(7, small);
  EXPECT_TRUE(ServantInfoHelper::CheckWeaponFashion(7, small));
}

TEST_P(AnyNumberTest, InTheClockOfAShop) {
  ShopAllSets& sets = info.GetShopAllSets();
  sets.UpdateShopSets(101, INT64_MAX, true, true, 3, 0, 0, true, {}, 2);
  GUtilTime::SetServerTime(static_cast<double>(large));
  sets.GetShopSetByID(101)->CountDown();
  EXPECT_EQ(sets.GetShopSetByID(101)->TimeLeft, GetParam() ? 0 : INT64_MAX);
}

INSTANTIATE_TEST_SUITE_P(, AnyNumberTest, testing::Bool());

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
