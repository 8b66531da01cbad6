#include <gtest/gtest.h>

#include "engine/app/World.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ServantCore.h"
#include "rules/ServantInfoHelper.h"
#include "support/TestBattle.h"
#include "support/TestTables.h"

namespace Tolvane::Mirel::Data::Entity {
namespace {

TEST(ServantInfoHelperTeamTest, PlayerAndChosenServantsCount) {
  engine::World world;
  UseTables(
      {{"AttributeValue", "attr_id,attr_value\n1,5000\n2,10000\n3,20000\n4,30000\n5,40000"},
       {"CharacterLevelInfo",
        "ID,hp,physical_attack,magical_attack,physical_defense,magical_defense\n5,3,10,100,1000,10000"},
       {"Servant", "ID,rank_info\n1001,1001\n1002,1002\n1003,1003"},
       {"ServantRankInfo", "ID,base_hp,combat_score_modulus\n100101,20,10000\n100201,200,10000\n100301,2000,10000"},
       {"ServantStarInfo", "ID\n0"}});
  UserInfo& info = UserInfo::GetInstance();
  info.GetPlayer().SetLevel(5);
  for (int64_t id : {1001, 1002})
    info.GetServantInfo().AddObservableServant({.ServantCardID = id, .Rank = 1, .IsExist = true});
  MercenaryServant hired;
  hired.ServantCardID = 1003, hired.RID = 77, hired.Rank = 1;
  hired.ServantWeapons = std::make_shared<ObservableServantWeapon>(2003, 0, true, 1, 1, 1);
  info.GetGuild().HiredMercenaryList()[0] = {hired};

  constexpr int kPlayer = 43211;  // 1.5 + 10 + 200 + 3000 + 40000
  EXPECT_EQ(ServantInfoHelper::GetCombatscore(), kPlayer);
  auto battle = std::make_shared<TestBattle>();
  Playmode::PlayModeMngr::GetInstance().currPlayMode = battle;
  EXPECT_EQ(ServantInfoHelper::GetCombatscore(), kPlayer);
  battle->servants = {1001, 0, 1003, 1002}, battle->weapons = {2001, 0, 2003, 2002}, battle->owners = {0, 0, 77, 0};
  EXPECT_EQ(ServantInfoHelper::GetCombatscore(), kPlayer + 10 + 1000 + 100);
}

}  // namespace
}  // namespace Tolvane::Mirel::Data::Entity
