#include "rules/UserCombatscoreHelper.h"

#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ServantCore.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

TEST(UserCombatscoreHelperTest, TheBestThirtyServantsCountByTheirPlace) {
  engine::World world;
  std::string servants = "ID,rank_info", ranks = "ID,base_hp,combat_score_modulus", places = "ID,servant_modulus";
  for (int i = 1; i <= 31; ++i) {
    servants += fmt::format("\n{},{}", 1000 + i, i);
    ranks += fmt::format("\n{}01,{},10000", i, i * 100);
    places += fmt::format("\n{},{}", i, i == 1 ? 10000 : i == 30 ? 5000 : i == 31 ? 10000 : 0);
  }
  UseTables({{"AttributeValue", "attr_id,attr_value\n1,10000\n2,1000"},
             {"Servant", servants},
             {"ServantRankInfo", ranks},
             {"ServantStarInfo", "ID\n0"},
             {"GuildModulus", places},
             {"CharacterLevelInfo", "ID,hp,physical_attack\n5,12,9"}});
  UserInfo& info = UserInfo::GetInstance();
  auto own = [&](int servant) {
    info.GetServantInfo().AddObservableServant({.ServantCardID = 1000 + servant, .Rank = 1, .IsExist = true});
  };
  EXPECT_EQ(UserCombatscoreHelper::GetTotalCombatscore(), 0);  // not even a level
  info.GetPlayer().SetLevel(5);
  EXPECT_EQ(UserCombatscoreHelper::GetTotalCombatscore(), 12);  // 12.9
  own(2);
  own(31);
  EXPECT_EQ(UserCombatscoreHelper::GetTotalCombatscore(), 3112);
  for (int i = 1; i <= 30; ++i) own(i);
  EXPECT_EQ(UserCombatscoreHelper::GetTotalCombatscore(), 3212);  // half of the last but one
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
